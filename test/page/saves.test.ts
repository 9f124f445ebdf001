/*
 * Checks that a game outlives what happens to its page and its storage: reloads, cleared data, a
 * second open page, a move to another phone, missing characters and damaged records. A game is
 * built with newGame, brought to the browser with toPage and then played through the page itself;
 * a reload shows what had really been stored. At sea the date serves as the measure, since an
 * exploration there moves it half an hour on, so that a lost or outdated save shows as an earlier
 * time.
 */
import type { Page } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import { setDiff } from '../../src/core/record';
import { diffName } from '../../src/core/slots';
import { damage, dice } from '../damage';
import { newGame } from '../game';
import { drawn, findFaults, openPage, readStored, tap, told } from './browser';

/** `npm run stress` tries many more. */
const damagedRecords = process.env.STRESS ? 1000 : 20;

/** Runs in the page: the browser may begin the next one before it tells this one that it is hidden. */
function hideTooLate() {
  // Capturing listeners on the window come before those on the document, and as an init script
  // this is registered before the page's own code. Stopping the events there keeps the page from
  // hearing either of them.
  for (const event of ['pagehide', 'visibilitychange'])
    window.addEventListener(event, (late) => late.stopImmediatePropagation(), true);
}

test('whoever leaves right after a tap finds it done', async () => {
  const page = await openPage();
  await newGame({ terrain: '海洋' }).toPage(page);
  const date = page.locator('.date');
  for (const time of ['08:30', '09:00', '09:30', '10:00']) {
    await page.locator('.search').click();
    await expect.poll(() => date.innerText()).toContain(time);
    // An init script works from the next load on. The reload at 09:00 still leaves a page that
    // hears the events; those at 09:30 and 10:00 leave one that doesn't, so the game must have
    // been stored without them.
    if (time === '09:00') await page.addInitScript(hideTooLate);
    await page.reload();
    await expect.poll(() => date.innerText()).toContain(time);
  }
});

test('the browser asks who saves by hand before he leaves the page without a save, and only then', async () => {
  const page = await openPage();
  const asked: string[] = [];
  page.on('dialog', (dialog) => {
    asked.push(dialog.type());
    void dialog.dismiss();
  });
  await newGame({ terrain: '海洋', is: { dlcHandSave: true } }).toPage(page);
  const date = page.locator('.date');
  await date.waitFor();
  // What the first start unlocks is written at once, and the game with it.
  await page.reload();
  await page.locator('.search').tap();
  await expect.poll(() => date.innerText()).toContain('08:30');
  // The timer lets evaluate return before the reload begins, which the question would otherwise
  // hold up. Dismissing that question means staying, so the unsaved 08:30 is still shown below.
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await expect.poll(() => asked).toEqual(['beforeunload']);
  await drawn(page);
  expect(await date.innerText()).toContain('08:30');

  await tap(page, '保存');
  await told(page).toContain('游戏已保存');
  await page.reload();
  await expect.poll(() => date.innerText()).toContain('08:30');
  expect(asked).toHaveLength(1);
});

/** Clears the browser's data, and waits until a page has noticed. */
async function clearData(page: Page) {
  const tools = await page.context().newCDPSession(page);
  const { origin } = new URL(page.url());
  await tools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
  // Clearing leaves no database, so a count of one means that the open page has made its own anew.
  await expect.poll(() => page.evaluate(async () => (await indexedDB.databases()).length)).toBe(1);
  // The database is there a moment before the page knows that it is a new one. Then it writes the difficulty first.
  await expect.poll(() => readStored(page, diffName)).not.toBeNull();
}

test("who clears the browser's data and then closes the game without another tap keeps his character", async () => {
  const page = await openPage();
  await newGame({ level: 12 }).toPage(page);
  await page.locator('.level').waitFor();
  // From here the open page alone holds the character. No tap follows, so it has to write the game
  // back by itself before the reload.
  await clearData(page);
  await page.reload();
  await tap(page, '同意');
  await expect.poll(() => page.locator('.level').innerText()).toContain('12');
});

/** The same game in two pages, the older one first. Nobody lives at sea: exploring takes its time, and no more. */
async function openTwice(): Promise<[Page, Page]> {
  const first = await openPage();
  await newGame({ terrain: '海洋' }).toPage(first);
  await first.locator('.date').waitFor();
  const second = await first.context().newPage();
  await second.goto(inject('address'));
  return [first, second];
}

test('of two open pages, the one that the player turns to goes on with the latest game', async () => {
  const [first, second] = await openTwice();
  await second.locator('.search').click();
  await second.reload();
  await expect.poll(() => second.locator('.date').innerText()).toContain('08:30');
  // The event stands in for the player's turning to this page, which still shows the time before
  // the exploration.
  await first.evaluate(() => dispatchEvent(new Event('focus')));
  await expect.poll(() => first.locator('.date').innerText()).toContain('08:30');
});

test("of two open pages, the older one writes nothing once the browser's data were cleared", async () => {
  const [first, second] = await openTwice();
  // The second page gets ahead to 09:00. Had the first one written after the clearing, its single
  // exploration would have left 08:30 at most for the reload to find.
  for (const time of ['08:30', '09:00']) {
    await second.locator('.search').click();
    await expect.poll(() => second.locator('.date').innerText()).toContain(time);
  }
  await clearData(second);
  await first.locator('.search').click();
  await expect.poll(() => first.locator('.alert-win').innerText()).toContain('另一个页面');
  await second.reload();
  await tap(second, '同意');
  await expect.poll(() => second.locator('.date').innerText()).toContain('09:00');
});

test('a save goes to another phone as a file', async () => {
  const first = await openPage();
  await newGame({ race: '史莱姆', level: 12 }).toPage(first);
  await tap(first, /^系统/);
  // Waited for before the tap, as the download could begin before a later call listens. The file
  // chooser below is handled the same way.
  const download = first.waitForEvent('download');
  await tap(first, /^上传存档/);
  const file = await (await download).path();

  const second = await openPage({ width: 320, height: 568 });
  const asked: string[] = [];
  second.on('dialog', (dialog) => {
    asked.push(dialog.message());
    void dialog.accept();
  });
  await newGame().toPage(second);
  await tap(second, /^系统/);
  const slot = second.getByRole('button', { name: '存档2', exact: true });
  await tap(second, /^切换存档/);
  // In the first two seconds it is refused.
  while (!(await slot.isVisible())) {
    await tap(second, '确定');
    await tap(second, /^切换存档/);
  }
  const foot = second.locator('.saves .win-foot');
  const place = await foot.boundingBox();
  await slot.tap();
  const chooser = second.waitForEvent('filechooser');
  await tap(second, '读取存档文件');
  await (await chooser).setFiles(file);
  await expect.poll(() => second.locator('.save-preview').innerText()).toContain('史莱姆');
  // What is told of a game comes up over no slot: the button that deletes it would lie under the thumb.
  expect(await foot.boundingBox()).toEqual(place);
  expect(asked).toEqual([expect.stringContaining('这是你自己的存档吗')]);
  await tap(second, /^确认切换/);
  await expect.poll(() => second.locator('.level').innerText(), { timeout: 20_000 }).toContain('12');
});

const isAtRaces = (page: Page) => page.getByRole('heading', { name: '选择种族' }).waitFor();

async function choose(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await tap(page, name);
}

test('from the races, without a character, a way leads back to the old game', async () => {
  const page = await openPage({ width: 320, height: 568 });
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame({ level: 12 });
  // Saved first, while slot 1 and the normal difficulty are still in force. The lines after it
  // point the page at slot 2 and the hard difficulty, where there is no character, so that it
  // starts with the races.
  await play.save();
  play.conf.savedName = 'mirenstride-2';
  play.conf.saveListNames = { 'mirenstride-1': '人类' };
  setDiff('硬核难度');
  await play.toPage(page);
  await isAtRaces(page);
  await page.evaluate("localStorage.setItem('mirenstride-1-hash', '1')");
  expect(await page.evaluate(findFaults)).toEqual([]);

  await choose(page, '切换难度');
  await choose(page, /^正常难度/, /^确认/);
  await isAtRaces(page);
  expect(await page.locator('.race-info').innerText()).toContain('你在正常难度还有角色：存档1');
  await choose(page, '切换存档', /人类/, /^确认切换/);
  await page.locator('.level', { hasText: '12' }).filter({ visible: true }).waitFor();
});

test('a game of a race that is no more can be deleted, and the slot offers the races', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame();
  await play.save();
  await play.alter((game) => {
    // The tags must be shown as plain text: read as markup, they would be missing from the
    // innerText compared below.
    game.race.name = '<b>月人</b>';
  });
  await play.toPage(page);
  await expect.poll(() => page.locator('.alert-win').innerText()).toContain('你的种族[<b>月人</b>]');
  await page.locator('.alert-win').getByRole('button').click();
  await page.locator('.system').getByRole('button', { name: '删号重玩' }).click();
  await page.locator('.race-list').waitFor();
});

test(
  'a damaged record starts, repaired, or the player is told',
  async () => {
    const page = await openPage();
    page.on('dialog', (dialog) => void dialog.accept());
    const play = newGame({ bag: { 浆果: 2, 石斧: 1 } });
    await play.save();
    // A copy of the undamaged records as text, parsed afresh in each round so that damage doesn't
    // add up from one seed to the next.
    let whole = '';
    await play.alter((...records) => {
      whole = JSON.stringify(records);
    });
    for (let seed = 1; seed <= damagedRecords; seed++) {
      let what: string[] = [];
      await play.alter((game, worlds) => {
        const [wholeGame, wholeWorlds] = JSON.parse(whole);
        Object.assign(game, wholeGame);
        // Refilled in place, since assigning to the parameter would change nothing outside this
        // callback.
        worlds.splice(0, worlds.length, ...wholeWorlds);
        // Seeds that divide by three damage the worlds, the others the game: of 20 seeds, 6 and
        // 14.
        what = damage(seed % 3 ? game : worlds, dice(seed));
      });
      await play.toPage(page);
      const told = page.locator('.start-warning, .system, .alert-win');
      // Either the menu or a message has to come up; a page that shows neither fails here by
      // running out of time.
      await page.locator('.menu').or(told).filter({ visible: true }).first().waitFor();
      await drawn(page);
      expect(await page.locator('.say-win:visible').allInnerTexts(), `${seed}: ${what}`).toEqual([]);
    }
  },
  5000 * damagedRecords,
);
