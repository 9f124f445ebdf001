/*
 * Drives the game in a browser page by keyboard and mouse, and checks where a key press ends up:
 * with a command, a field, a window or a sheet. A test builds a state with `newGame`, loads it
 * with `toPage`, and from then on sees what the page shows. Much rests on the focus, so tests wait
 * for `:focus` before they press the next key. The clock serves as a counter of commands, since a
 * search moves it by half an hour.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { drawn, inOneRow, openPage } from './browser';

const desktop = { width: 1280, height: 800 };
/**
 * Hands back a poll, not a text: the matcher called on it repeats until the clock fits, so it has
 * to be awaited.
 */
const time = (page: Page) => expect.poll(() => page.locator('.date').innerText());

test('a held key acts once, also under a dialogue, and none in a field', async () => {
  const page = await openPage(desktop);
  const monthType = { name: '平凡之月', text: '没有任何效果', month: '03' };
  await newGame({ is: { dlcFateMonth: true, monthType } }).toPage(page);
  const hold = async (key: string) => {
    // Repeated `down` without `up` is what a held key sends: after the first, the browser marks
    // them as repeats.
    for (let i = 0; i < 5; i++) await page.keyboard.down(key);
    await page.keyboard.up(key);
    await drawn(page);
  };
  await time(page).toContain('08:00');
  await hold('r');
  await time(page).toContain('08:30');
  // A focused button is clicked by the browser itself for repeats of Enter too, so five could pass
  // here; from 08:30 to 09:00 is one.
  await page.getByRole('button', { name: /^探索/ }).focus();
  await hold('Enter');
  await time(page).toContain('09:00');

  await page.locator('.map-name button').click();
  await expect.poll(() => page.locator('.alert-win').innerText()).toContain('本月为');
  await hold('r');
  await time(page).toContain('09:30');
  await page.keyboard.press('Escape');

  // A field keeps its letters, however long they are held, until the player is done with it.
  const filter = page.getByRole('searchbox', { name: '过滤名称' });
  for (const key of ['Enter', 'Escape']) {
    // `fill` also puts the focus back into the field, which the round before has left.
    await filter.fill('');
    await hold('r');
    expect(await filter.inputValue()).toBe('rrrrr');
    await page.keyboard.press(key);
    await hold('r');
  }
  // Each round ends with one held key outside the field: 09:30 plus twice 30 minutes.
  await time(page).toContain('10:30');
});

test('keys scroll a window that has just opened', async () => {
  // So low a page that the window's content has more than 100 px to scroll.
  const page = await openPage({ width: 700, height: 450 });
  await newGame().toPage(page);
  await page.getByRole('button', { name: /^系统/ }).click();
  // Until the window has the focus, PageDown would go to something else.
  await page.locator('.system:focus').waitFor();
  await page.keyboard.press('PageDown');
  await expect
    .poll(() => page.locator('.system .win-body').evaluate((body) => body.scrollTop))
    .toBeGreaterThan(100);
});

/** The bag on a computer, with one thing in it. */
async function openBag() {
  const page = await openPage(desktop);
  await newGame({ bag: { 浆果: 2 } }).toPage(page);
  await page.getByRole('button', { name: /^物品/ }).click();
  return page;
}

test('a mouse that is let go beside a sheet leaves it open', async () => {
  const page = await openBag();
  await page.locator('.bag-item').click();
  const sheet = page.locator('.item-use-win');
  const { x, y } = (await sheet.boundingBox())!;
  await page.mouse.move(x + 50, y + 80);
  await page.mouse.down();
  // The press began inside the sheet and ends 50 px above it. Browsers then send the click to an
  // element around both places, which looks like a click beside the sheet.
  await page.mouse.move(x + 50, y - 50, { steps: 3 });
  await page.mouse.up();
  await drawn(page);
  expect(await sheet.isVisible()).toBe(true);
  // The counterpart: pressed and let go at that same place, the mouse does close it.
  await page.mouse.click(x + 50, y - 50);
  await sheet.waitFor({ state: 'hidden' });
});

test('who strikes by key begins no other fight when he has won, unless he moves on to it', async () => {
  const page = await openPage(desktop);
  // One blow wins, and the second monster is there to receive the focus afterwards.
  await newGame({ is: { atk: 1e6 }, here: ['史莱姆', '史莱姆'] }).toPage(page);
  await page.locator('.thing.monster').first().click();
  await page.locator('.battle-tile.hand').focus();
  await inOneRow(page, async () => {
    await page.keyboard.press('Enter');
    await page.locator('.thing.monster:focus').waitFor();
    await page.keyboard.press('Enter');
    await drawn(page);
    expect(await page.locator('.battle').isVisible()).toBe(false);
    // Leaving the monster and coming back makes the next Enter a deliberate one.
    for (const key of ['Tab', 'Shift+Tab', 'Enter']) await page.keyboard.press(key);
    await page.locator('.battle').waitFor();
  });
});

test('whoever has closed a sheet by key opens it again at once', async () => {
  const page = await openBag();
  await page.locator('.bag-item').focus();
  const sheet = page.locator('.item-use-win');
  await inOneRow(page, async () => {
    await page.keyboard.press('Enter');
    await sheet.waitFor();
    await page.keyboard.press('Escape');
    // The focus must be back on the item, or the Enter that follows would have nothing to open.
    await page.locator('.bag-item:focus').waitFor();
    await page.keyboard.press('Enter');
  });
  await sheet.waitFor();
});

test('Escape ends an automatic attack', async () => {
  const page = await openPage(desktop);
  const play = newGame();
  play.conf.showAutoBattle = true;
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 0 });
  await play.toPage(page);
  await page.locator('[data-id=auto]').click();
  const stop = page.locator('.stop-auto-battle');
  await stop.waitFor();
  await page.keyboard.press('Escape');
  await stop.waitFor({ state: 'hidden' });
  const log = page.locator('.battle-log');
  const before = await log.innerText();
  // That nothing more happens can't be waited for, so a second passes in which further blows would
  // lengthen the log.
  await page.waitForTimeout(1000);
  expect(await log.innerText()).toBe(before);
});
