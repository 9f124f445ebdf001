/*
 * Tests the windows for settings, search, questions and saves as a player meets them. Most tests
 * prepare a game in this process with newGame, hand it over with toPage, and from then on touch
 * only the page. What the page shows after a press is mostly polled, because it may be drawn later
 * than the press returns. The backup test also writes to the browser's database behind the page's
 * back.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { database, table } from '../../src/core/device';
import { backupSaved } from '../../src/core/store';
import { elementCfgs } from '../../src/core/tables';
import { addItem } from '../../src/items/bag';
import { newGame } from '../game';
import { drawn, openPage, tap } from './browser';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
const knob = (page: Page, name: string) => page.getByRole('switch', { name });
const isOn = (page: Page, name: string) => knob(page, name).getAttribute('aria-checked');

test('a switch shows the state that holds, after a refused question and after a reload', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await press(page, '功能');
  // The answer must be in place before the press that asks. It serves one question, so the next
  // press can get another answer.
  page.once('dialog', (dialog) => void dialog.dismiss());
  await knob(page, '血量提醒').click();
  // Waiting for false by a poll would prove little, since the state from before the press could
  // satisfy it.
  await drawn(page);
  expect(await isOn(page, '血量提醒')).toBe('false');
  page.once('dialog', (dialog) => void dialog.accept('50'));
  await knob(page, '血量提醒').click();
  await expect.poll(() => isOn(page, '血量提醒')).toBe('true');

  await knob(page, '夜间模式').click();
  await expect.poll(() => page.locator('html.night-mode').count()).toBe(1);
  await page.reload();
  await press(page, '功能');
  expect([await isOn(page, '血量提醒'), await isOn(page, '夜间模式')]).toEqual(['true', 'true']);
  expect(await page.locator('html.night-mode').count()).toBe(1);
});

test('night colours follow the phone until they are turned off', async () => {
  const page = await openPage({ dark: true });
  await newGame().toPage(page);
  await press(page, '功能');
  expect(await isOn(page, '夜间模式')).toBe('true');
  await knob(page, '夜间模式').click();
  await expect.poll(() => page.locator('html.night-mode').count()).toBe(0);
  await page.reload();
  await press(page, '功能');
  expect(await isOn(page, '夜间模式')).toBe('false');
  expect(await page.locator('html.night-mode').count()).toBe(0);
});

test('windows and their pages open at the top, and only the bag where it was left', async () => {
  const page = await openPage({ height: 640 });
  const play = newGame();
  // One each of 90 different things makes the bag longer than its window.
  for (const name of [...elementCfgs.keys()].slice(0, 90)) addItem(name, 1);
  await play.toPage(page);
  // Looked up anew at each use, so the same locator serves one window after the other, as long as
  // a single one is open.
  const body = page.locator('.win:not([hidden]) .win-body');
  const toEnd = () => body.evaluate((box) => box.scrollTo(0, box.scrollHeight));
  const scrolled = () => body.evaluate((box) => box.scrollTop > 0);
  for (const [name, isKept] of [
    ['功能', false],
    ['系统', false],
    ['物品', true],
  ] as const) {
    await press(page, name);
    await toEnd();
    // Makes sure that the window did scroll; in one that is too short the check after reopening
    // would prove nothing.
    expect(await scrolled(), name).toBe(true);
    await press(page, '关闭');
    await press(page, name);
    expect(await scrolled(), name).toBe(isKept);
    if (name === '系统') {
      await toEnd();
      await page.getByRole('tab', { name: '记录' }).click();
      expect(await scrolled()).toBe(false);
    }
    await press(page, '关闭');
  }
});

test('what is searched for is shown to the letter', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await press(page, '功能');
  await press(page, '关键字搜索');
  for (const word of ['<b>狼</b>', '史莱姆']) {
    await page.getByPlaceholder('请输入关键字').fill(word);
    await press(page, '发送');
  }
  // The newest question stands first. Had the tags been taken as markup, the text would read 狼
  // without them.
  await expect.poll(() => page.locator('.player-say').allInnerTexts()).toEqual(['史莱姆', '<b>狼</b>']);
  expect(await page.locator('.ai-chat-box').innerText()).toContain('图鉴/怪物/史莱姆');
  await expect.poll(() => page.getByPlaceholder('请输入关键字').inputValue()).toBe('');
});

test('the answer to the last question shows on a small phone', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await newGame().toPage(page);
  await press(page, '功能');
  await press(page, '常见问题');
  await page.locator('.ask').last().tap();
  const getEnd = async () => {
    const box = await page.locator('.answer').last().boundingBox();
    // The foot of the answer, such as 500 + 120 = 620 on a screen 640 high. While there is no box
    // this gives null, which fails the comparison, and the poll asks again.
    return box && box.y + box.height;
  };
  await expect.poll(getEnd).toBeLessThanOrEqual(640);
});

test('windows are closed where the player wants it', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await press(page, '系统');
  const getTop = async () => (await page.locator('.system .win-close-title').boundingBox())!.y;
  expect(await getTop()).toBeLessThan(100);
  await page.getByRole('tab', { name: '设置' }).click();
  await press(page, /关闭按钮位置/);
  await expect.poll(getTop).toBeGreaterThan(700);
});

test('a slot that can no longer be read goes back to its backup, and so does a game by its button', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame({ level: 37 });
  await play.save();
  // Backed up after the save and before anything else happens, so both restores below lead to
  // level 37 at 08:00.
  backupSaved();
  await play.settle();
  await play.toPage(page);
  await expect.poll(() => page.locator('.map-name').innerText()).toContain('孤岛');
  await page.evaluate(
    ({ database, table }) =>
      new Promise<void>((done) => {
        // Set before the slot is spoiled, to keep the open page from writing its good game over
        // it.
        localStorage.setItem('page', 'this one writes no more');
        const opening = indexedDB.open(database);
        opening.onsuccess = () => {
          const transaction = opening.result.transaction(table, 'readwrite');
          transaction.objectStore(table).put('no game', 'mirenstride-1');
          // Resolves once the transaction is complete; a reload before that could still find the
          // old game.
          transaction.oncomplete = () => done();
        };
      }),
    { database, table },
  );
  await page.reload();
  await press(page, '存档还原');
  await expect.poll(() => page.locator('.level').innerText(), { timeout: 8000 }).toContain('37');
  // Moves the clock to 08:30, so that 08:00 further down can come only from the backup.
  await page.locator('.search').click();
  await expect.poll(() => page.locator('.date').innerText()).toContain('08:30');
  await press(page, '系统');
  await press(page, '存档还原');
  await expect.poll(() => page.locator('.date').innerText(), { timeout: 8000 }).toContain('08:00');
});

test('a slot that is tapped low in the list stays in sight', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await newGame().toPage(page);
  await press(page, '系统');
  const slot = page.locator('.save', { hasText: '存档22' });
  await tap(page, /^切换存档/);
  // In the first two seconds it is refused.
  while (!(await slot.isVisible())) {
    await tap(page, '确定');
    await tap(page, /^切换存档/);
  }
  await slot.tap();
  await page.getByRole('button', { name: '读取存档文件' }).waitFor();
  // How many pixels of the chosen slot lie under the bar at the foot: a slot ending at 580 with
  // the bar beginning at 560 gives 20. Less than 1 leaves room for rounding.
  const hidden = () =>
    page.evaluate(() => {
      const { bottom } = document.querySelector('.save.active')!.getBoundingClientRect();
      return bottom - document.querySelector('.saves .win-foot')!.getBoundingClientRect().top;
    });
  await expect.poll(hidden).toBeLessThan(1);
});
