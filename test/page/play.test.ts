/*
 * Plays through whole scenes in the browser: the start of a game, the ways to close windows, input
 * by composing keyboards, the log and the floating messages. Tests mostly prepare a state with
 * `newGame`, bring it in with `toPage`, act through `press`, `back` or plain taps, and read the
 * page. `titles` tells which windows are open, and `listen` gathers what system dialogues said.
 * Changes are polled for; where nothing may change, the page is first given time to draw, because
 * a poll would pass at once.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { settleHome } from '../../src/home/home';
import { newGame } from '../game';
import { drawn, hit, inOneRow, openPage } from './browser';

/**
 * A string matches any button whose name contains it, an expression can tie it to the beginning.
 * Several matches make the click fail.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
const titles = (page: Page) => page.locator('.win:visible h2').allInnerTexts();
/**
 * Calls the page's own function by its global name, without a key or a history step.
 */
const back = (page: Page) => page.evaluate('clickBack4hide()');

/** Answers the system's dialogues and keeps what they said. */
function listen(page: Page) {
  // The caller gets this same array, so dialogues that come later still appear in it.
  const said: string[] = [];
  page.on('dialog', (dialog) => {
    said.push(dialog.message());
    // Once there is a listener, Playwright no longer dismisses dialogues itself: an unanswered one
    // would block the page.
    void dialog.accept();
  });
  return said;
}

test('a newcomer gets from the notice into the world, and finds it again', async () => {
  const page = await openPage();
  const said = listen(page);
  await press(page, '同意');
  await press(page, /^正常难度/);
  await press(page, /^确认/);

  // First a race that can't be chosen yet: it shows how to unlock it, and the button to confirm
  // stays disabled until another is picked.
  await press(page, /^巨龙/);
  await expect.poll(() => page.locator('.race-info').innerText()).toContain('解锁方式');
  expect(await page.getByRole('button', { name: /^确认/ }).isDisabled(), 'a locked race').toBe(true);
  await press(page, '人类');
  await press(page, /^确认/);
  await press(page, '下一步');
  await expect.poll(() => page.locator('.map-name').innerText()).toContain('孤岛');
  const place = await page.locator('.map-name').innerText();

  // The place stands for the whole save here: if nothing had been stored, the reload would not
  // lead back to it.
  await page.reload();
  await expect.poll(() => page.locator('.map-name').innerText()).toBe(place);
  // Only the app around the page needs a permission to save.
  expect(said).toEqual([]);
});

test('back closes what lies on top, and asks before it leaves the game', async () => {
  const page = await openPage();
  const said = listen(page);
  // Init scripts run before the page's own, so this has to be set before the game is loaded.
  // `exit` leaves a mark that the end of the test reads.
  await page.addInitScript('window.phoneShell = { exit: () => { window.left = true } }');
  await newGame({ bag: { 浆果: 2 } }).toPage(page);
  await press(page, '物品');
  await page.locator('.bag .bag-item').first().click();
  await expect.poll(() => page.locator('.win:visible').count()).toBe(2);
  await back(page);
  await expect.poll(() => titles(page)).toEqual(['物品']);
  await back(page);
  await expect.poll(() => titles(page)).toEqual([]);
  // Two steps back closed two windows without a question; the third finds none open.
  expect(said).toEqual([]);
  await back(page);
  expect(said.join()).toContain('是否确认退出游戏？');
  await expect.poll(() => page.evaluate('window.left')).toBe(true);
});

test('back closes the codex over a fight, and only then asks', async () => {
  const page = await openPage();
  const said = listen(page);
  await page.addInitScript('window.phoneShell = { exit: () => {} }');
  const play = newGame();
  // The fight itself is nothing that back closes: with the codex gone, the next step already asks.
  play.fight('狼');
  await play.toPage(page);
  await page.locator('.battle .to-cybernet').first().tap();
  await page.locator('.cybernet').waitFor();
  await back(page);
  await page.locator('.cybernet').waitFor({ state: 'hidden' });
  expect(said).toEqual([]);
  await back(page);
  await expect.poll(() => said.join()).toContain('是否确认退出游戏？');
});

test("in a phone's browser back closes one window after the other, and then leaves", async () => {
  const page = await openPage();
  await newGame({ bag: { 浆果: 2 } }).toPage(page);
  const openTwo = async () => {
    await press(page, '物品');
    await page.locator('.bag .bag-item').first().click();
    await expect.poll(() => titles(page)).toHaveLength(2);
    // The history follows the windows with a delay. Going back before both entries exist would
    // leave the game instead of closing a window.
    await expect.poll(() => page.evaluate('history.state?.depth')).toBe(2);
  };
  await openTwo();
  await page.goBack();
  await expect.poll(() => titles(page)).toEqual(['物品']);
  await page.goBack();
  await expect.poll(() => titles(page)).toEqual([]);

  // Windows closed by their own button leave nothing that the back key would have to close.
  await openTwo();
  // The sheet goes first, since it lies over the bag.
  for (const name of ['item-use-win', 'bag']) await page.locator(`.${name} .win-close-title`).click();
  await expect.poll(() => page.evaluate('history.state')).toBe(null);
  await page.goBack();
  // The blank page came before the game, so a single step that reaches it proves that no entry of
  // a window was left over.
  expect(page.url()).toBe('about:blank');
});

test('a tap beside a sheet closes it and presses nothing there, unless it holds what was set', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 浆果: 2 }, is: { luck: 5, effectiveLuck: 3 } });
  await play.toPage(page);
  await press(page, '物品');
  // Measured while nothing covers the bag. The same point later lies beside the sheet, and on the
  // bag's close button once the sheet is gone.
  const close = (await page.locator('.bag .win-close-title').boundingBox())!;
  const tapBeside = () => page.touchscreen.tap(close.x + 20, close.y + 20);
  await page.locator('.bag .bag-item').first().tap();
  await expect.poll(() => titles(page)).toHaveLength(2);
  await tapBeside();
  // The bag is still open, so the tap closed the sheet without reaching the button under it.
  await expect.poll(() => titles(page)).toEqual(['物品']);
  // Keys go on where the sheet came from.
  await expect.poll(() => page.evaluate(() => document.activeElement?.matches('.bag-item'))).toBe(true);
  await tapBeside();
  await expect.poll(() => titles(page)).toEqual([]);

  // However quickly: what closes one after the other is heard, but no second tap closes what the first has opened.
  await press(page, '物品');
  const piece = (await page.locator('.bag .bag-item').first().boundingBox())!;
  // The first hit opens the sheet, and the second falls beside or on it at the same point; both
  // windows must remain.
  await inOneRow(page, () => hit(page, piece.x + 20, piece.y + 20, 2));
  expect(await titles(page)).toHaveLength(2);
  // Here both hits count: one closes the sheet, the other presses the bag's close button.
  await inOneRow(page, () => hit(page, close.x + 20, close.y + 20, 2));
  expect(await titles(page)).toEqual([]);

  // What shows beside the sheet has only to be tapped again.
  await press(page, '物品');
  await page.locator('.bag .bag-item').first().tap();
  const { x, y } = (await page.locator('.bag').getByRole('tab', { name: '装备' }).first().boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 20, 2));
  // The first hit was spent on closing the sheet, the second chose the tab.
  await page.locator('.bag').getByRole('tab', { name: '装备', selected: true }).first().waitFor();
  await page.locator('.bag .win-close-title').tap();

  await press(page, '系统');
  await page.getByRole('tab', { name: '设置' }).tap();
  await press(page, /^设置有效幸运值/);
  await expect.poll(() => titles(page)).toHaveLength(2);
  // The slider starts from `effectiveLuck`, 3, and not from `luck`, 5.
  expect(await page.getByRole('slider').inputValue()).toBe('3');
  await tapBeside();
  // Gives a wrongly closed sheet the time to vanish before the windows are counted.
  await drawn(page);
  expect(await titles(page)).toHaveLength(2);
});

test('on a computer a tap on the game closes what stands beside it, and does nothing else', async () => {
  const page = await openPage({ width: 1280, height: 800 });
  const play = newGame({ bag: { 浆果: 2 }, is: { hunger: 10 } });
  await play.toPage(page);
  const hunger = () => page.locator('.vital.hunger').innerText();
  // A point of the game's own area that the windows leave free at this width.
  const tapGame = () => page.locator('.screen').click({ position: { x: 100, y: 720 } });
  await press(page, '物品');
  await page.locator('.bag .bag-item').first().click();
  await press(page, '使用(2)');
  // The berry has been eaten, so the sheet was in use and still closes with a tap.
  await expect.poll(hunger).not.toContain('10/');
  await tapGame();
  await expect.poll(() => titles(page)).toEqual(['物品']);
  await tapGame();
  await expect.poll(() => titles(page)).toEqual([]);
  // Had one of the two taps also pressed something that takes time, the clock would have moved on.
  expect(await page.locator('.date').innerText()).toContain('08:00');

  play.fight('狼');
  await play.toPage(page);
  await page.locator('.battle').waitFor();
  // A battle is not among the things that such a tap closes.
  await tapGame();
  expect(await page.locator('.battle').isVisible()).toBe(true);
});

test('on a computer no scrollbar stands beside what is seen as a whole', async () => {
  const page = await openPage({ width: 1280, height: 720 });
  await newGame({ here: ['狼'] }).toPage(page);
  const getHidden = (place: string) =>
    page.locator(place).evaluate((box) => box.scrollHeight - box.clientHeight);
  // Messages take part in the layout that is measured, so they must have appeared.
  await page.locator('.over-log .msg').first().waitFor();
  // The height of the content less the visible height is what one would have to scroll for; zero
  // needs no scrollbar.
  expect([await getHidden('.screen'), await getHidden('.met')]).toEqual([0, 0]);
  await press(page, /^地图/);
  expect(await getHidden('.map-area')).toBe(0);
});

test('a keyboard that composes keeps its letters and its keys to itself', async () => {
  const page = await openPage({ width: 1280 });
  await newGame({ bag: { 浆果: 2, 草药: 1 } }).toPage(page);
  await press(page, '物品');
  await page.locator('.bag input').click();
  // Playwright's keyboard can't compose, so the browser's debugging protocol sets the unfinished
  // text.
  const keyboard = await page.context().newCDPSession(page);
  const items = () => page.locator('.bag .bag-item:visible').count();
  await keyboard.send('Input.imeSetComposition', { text: 'cao', selectionStart: 3, selectionEnd: 3 });
  // Such an Escape belongs to the composing keyboard, which would drop its letters with it; the
  // window must not take it as its own.
  await page.locator('.bag input').dispatchEvent('keydown', { key: 'Escape', isComposing: true });
  await drawn(page);
  expect(await page.locator('.bag input').inputValue()).toBe('cao');
  // Unfinished letters don't filter either: "cao" fits neither item, yet both still show.
  expect([await titles(page), await items()]).toEqual([['物品'], 2]);
  await keyboard.send('Input.insertText', { text: '草' });
  // The finished sign filters: 草药 remains, 浆果 goes.
  await expect.poll(items).toBe(1);
  await page.keyboard.press('Escape');
  await expect.poll(() => titles(page)).toEqual([]);
});

test('a word that a tap ends while the keyboard composes it is sent, and leaves the field empty', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await press(page, '功能');
  await press(page, '关键字搜索');
  const keyboard = await page.context().newCDPSession(page);
  const field = page.getByPlaceholder('请输入关键字');
  // The second word shows that the field works on after the first was sent in the midst of
  // composing.
  for (const text of ['死亡', '安家']) {
    await field.tap();
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: 2, selectionEnd: 2 });
    await press(page, '发送');
    await expect.poll(() => field.inputValue()).toBe('');
  }
  // The newest stands first, hence the reversed order.
  expect(await page.locator('.player-say').allInnerTexts()).toEqual(['安家', '死亡']);
});

test('a desktop has its keys and the right mouse button', async () => {
  const page = await openPage({ width: 1280 });
  const play = newGame({ bag: { 浆果: 2 } });
  settleHome();
  await play.toPage(page);
  const time = page.locator('.date');
  await expect.poll(() => time.innerText()).toContain('08:00');
  // With Control the letter is no command: both presses together move the clock by one half hour,
  // which is that of the plain key.
  await page.keyboard.press('Control+r');
  await page.keyboard.press('r');
  await expect.poll(() => time.innerText()).toContain('08:30');
  await page.keyboard.press('B');
  await expect.poll(() => titles(page)).toEqual(['物品']);
  // With the bag open the key must do nothing; the clock is compared after the bag has closed.
  await page.keyboard.press('r');
  await page.locator('.bag').click({ button: 'right', position: { x: 200, y: 20 } });
  await expect.poll(() => titles(page)).toEqual([]);
  expect(await time.innerText()).toContain('08:30');

  // The commands that the large pad covers no longer belong to this place.
  await press(page, '移动键盘');
  await page.locator('.move-keys .left').click();
  // A step to the left costs an hour here, from 08:30 to 09:30.
  await expect.poll(() => time.innerText()).toContain('09:30');
  await page.keyboard.press('h');
  await drawn(page);
  expect(await titles(page)).toEqual([]);
});

test('markup in a stored log shows its words and never runs', async () => {
  // The browser reports what it refused to run while the text was being cleaned.
  const page = await openPage({ mayFail: true });
  const play = newGame();
  // Two ways to run a script, by a picture that fails to load and by a link; the line below adds a
  // third, by a click.
  const attack = '<img src=x onerror="window.ran=1"><a href="javascript:ran=1">岩</a>';
  play.data.logs = [
    `1000-03-01 08:00：<b class="win" style="color:red;position:fixed" onclick="ran=1">山</b>${attack}`,
  ];
  await play.toPage(page);
  await expect.poll(() => page.locator('.body-log').innerText()).toContain('山岩');
  // The class `win` has to go as well, since the page's real windows carry it, and `position`
  // could lay the text over other things.
  expect(await page.locator('.body-log').innerHTML()).not.toMatch(/onerror|onclick|href|position|<img|win/);
  // A handler that had survived would run now and set `ran`.
  await page.locator('.body-log b').click();
  expect(await page.evaluate('"ran" in window')).toBe(false);
});

test('new lines of a log leave the others as they stand, and nothing of those that go', async () => {
  const page = await openPage();
  const play = newGame();
  // Newest first: index 0 is day 100 and index 99 is day 1.
  play.data.logs = Array.from({ length: 100 }, (_, i) => `第${100 - i}天，风平浪静`);
  await play.toPage(page);
  await expect.poll(() => page.locator('.body-log').innerText()).toContain('第100天');
  // A handle holds this very node. Had the log been drawn anew with the same words, the node would
  // no longer be connected.
  const newest = await page.locator('.body-log p', { hasText: '第100天' }).elementHandle();
  // `childNodes` counts text and comment nodes too, so remains of removed lines would show in the
  // number.
  const countNodes = () => page.locator('.long-log').evaluate((log) => log.childNodes.length);
  const nodes = await countNodes();
  for (let time = 0; time < 3; time++) await press(page, /^探索/);
  const lines = page.locator('.body-log p');
  await expect.poll(() => lines.first().innerText()).not.toContain('第100天');
  expect(await newest!.evaluate((line) => line.isConnected && line.textContent)).toBe('第100天，风平浪静');
  // Lines were added and the count is the same, so as many nodes left at the old end as came in.
  expect(await countNodes()).toBe(nodes);
});

test('floating messages leave place, state, the newest line and the close button in sight', async () => {
  const page = await openPage();
  // No message goes while the test still looks for it.
  await page.addInitScript(() => {
    // A clock that stands still never reaches the end of a message's time.
    performance.now = () => 0;
  });
  const play = newGame();
  play.fight('狼');
  await play.toPage(page);
  const message = page.locator('.msg:visible').first();
  const isWithin = async (place: string) => {
    const [inner, outer] = [await message.boundingBox(), await page.locator(place).boundingBox()];
    // Leaves 30 px free at the top for the newest line. In a box from 100 to 300 a message must
    // begin below 130 and end above 300; a box that isn't there counts as no.
    return inner && outer && inner.y > outer.y + 30 && inner.y + inner.height < outer.y + outer.height;
  };
  await expect.poll(() => isWithin('.battle-log')).toBe(true);

  // Without a monster the reloaded game shows the ordinary log, where the same rule holds.
  play.data.battleMonster = null;
  await play.toPage(page);
  await expect.poll(() => isWithin('.body-log')).toBe(true);

  await press(page, '小地图');
  const isAboveNewest = async () => {
    const [box, newest] = [
      await message.boundingBox(),
      await page.locator('.mini-map .newest').boundingBox(),
    ];
    // The lower edge of the message may touch the newest line but not reach into it.
    return box && newest && box.y + box.height <= newest.y;
  };
  await expect.poll(isAboveNewest).toBe(true);
  await press(page, '关闭小地图');

  await press(page, /^地图/);
  // Over the map the message moves to the upper edge, within 20 px of it.
  await expect.poll(() => message.boundingBox().then((box) => box && box.y < 20)).toBe(true);
  await page.locator('.map-win .win-close-title').tap();
  await expect.poll(() => titles(page)).toEqual([]);

  // What a window says itself doesn't lie over it, nor over what comes to light when it closes.
  await press(page, /^系统/);
  await page.getByRole('tab', { name: '记录' }).tap();
  await press(page, '查看未击杀神话');
  await expect.poll(() => page.locator('.common-win').innerText()).toContain('你未击杀过的神话怪');
  await page.locator('.common-win .win-close-title').tap();
  await expect.poll(() => titles(page)).toEqual(['系统']);
  // Looks into the page's own list of messages, because one that is merely covered would not be
  // noticed on the screen.
  expect(await page.evaluate(() => [...messages].join())).not.toContain('你未击杀过的神话怪');
});
