/*
 * Covers life at home by touch: settling, storing, raising the level and cooking, then quick taps
 * and small screens. The tests with quick taps measure a box first and then hit fixed points near
 * its edge, because the layout changes under the thumb after the first tap. The last two fill the
 * home with long names and large numbers and look for what doesn't fit.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { settleHome } from '../../src/home/home';
import { createPiece } from '../../src/items/piece';
import { newGame } from '../game';
import { enlargeText, facility, findFaults, hit, inOneRow, openPage, tap, told } from './browser';

const side = (page: Page, name: string) => page.getByRole('region', { name, exact: true });

test('settle, put things away, raise the home and cook in its kitchen', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  await newGame({ bag: { 木材: 20, 纤维: 5, 石头: 5, 燧石: 1, 树枝: 3, 肉: 2 } }).toPage(page);
  await tap(page, '安家');
  await tap(page, '回家');

  await facility(page, '仓库');
  // The amount stays set for the taps that follow: of 20 pieces of wood, one tap moves 10.
  await tap(page, '移动10个');
  await side(page, '背包').getByText('木材').tap();
  await expect.poll(() => side(page, '仓库').innerText()).toMatch(/木材\s*x10/);
  await tap(page, '移动所有');
  await side(page, '背包').getByText('肉').tap();
  await expect.poll(() => side(page, '仓库').innerText()).toMatch(/肉\s*x2/);
  await page.locator('.store .win-close-title').tap();

  await tap(page, '升级');
  // The button that opened this window has the same label, so the search is kept inside the
  // window.
  await page.locator('.home-level-up').getByRole('button', { name: '升级', exact: true }).tap();
  await expect.poll(() => page.locator('.home h2').innerText()).toContain('家(等级1)');

  await facility(page, '厨房');
  await tap(page, /^烤肉/);
  const cook = page.getByRole('button', { name: '制造', exact: true });
  // Nothing can be cooked until the fire is lit, although the meat is there.
  expect(await cook.isDisabled()).toBe(true);
  await tap(page, /^点燃/);
  await tap(page, '制造');
  await told(page).toContain('制造了[烤肉]*1');
});

test('what is put away one after the other is heard, also where the thumb comes down close by', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 木材: 1, 石块: 1, 尖牙: 1, 铁片: 1 } });
  play.data.world.home.location = [10, 10];
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '仓库');
  const { x, y, height } = (await side(page, '背包').getByRole('button').first().boundingBox())!;
  await inOneRow(page, async () => {
    // The two points are 20 pixels apart: 8 above the lower edge of the first piece and 12 below
    // it, close enough to pass for one spot. Both taps must count, so two pieces end up in the
    // store.
    await hit(page, x + 40, y + height - 8);
    await hit(page, x + 40, y + height + 12);
  });
  await expect.poll(() => side(page, '仓库').getByRole('button').count()).toBe(2);
});

test('a quick second tap just below a recipe makes nothing, though the buttons that make it have come there', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await newGame({ bag: { 木材: 9 } }).toPage(page);
  await tap(page, '制作');
  const recipe = page.locator('.work-list .entry', { hasText: '树枝' });
  // Taken before the first tap, because the recipe opens buttons below itself. The second tap
  // lands 20 pixels under its old lower edge.
  const { x, y, height } = (await recipe.boundingBox())!;
  await inOneRow(page, async () => {
    await hit(page, x + 80, y + height - 7);
    await hit(page, x + 80, y + height + 20);
  });
  // Without this wait the test could pass before the buttons had come.
  await page.getByRole('button', { name: '制造', exact: true }).waitFor();
  // Reads the messages from a global of the page itself, so one that has already faded still
  // counts.
  expect(await page.evaluate(() => [...messages].join())).not.toContain('制造了');
});

const places = ['床', '仓库', '厨房', '虚空分解机', '虚空修复器', '传送门'];

test('a thumb can use the home on the smallest phone', async () => {
  const page = await openPage({ width: 320, height: 568 });
  const play = newGame({
    bag: { 石矛: 1, 微效治疗药剂: 3, 碎裂的红宝石: 12_345, 虚空粉尘: 1_234_567 },
    is: { weight: 12_345_678, maxWeight: 23_456_789, order: 2, orderPoint: 1 },
  });
  settleHome();
  const { home } = play.data.world;
  home.level = 5;
  home.store = [createPiece({ name: '石矛', showName: '无坚不摧之远古巨龙石矛', quality: 4 })];
  // A worn spear with a long name and two sockets, beside another one in the store, makes for
  // crowded tiles.
  Object.assign(play.held('石矛'), { showName: '无坚不摧之远古巨龙石矛', endurance: 1, hole: [null, null] });
  play.conf.homeNum = 3;
  await play.toPage(page);
  await tap(page, '回家');
  expect(await page.evaluate(findFaults)).toEqual([]);
  for (const place of places) {
    await facility(page, place);
    expect(await page.evaluate(findFaults), place).toEqual([]);
    await page.locator('.win:not([hidden]) .win-close-title').last().tap();
  }
});

test('the amounts of the store stand apart with letters twice as large', async () => {
  const page = await openPage({ width: 320, height: 568 });
  const play = newGame({ bag: { 木材: 12_345 } });
  settleHome();
  play.data.world.home.level = 9;
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '仓库');
  // Enlarged only once the window is open; the tiles and buttons then have to cope with the larger
  // letters.
  await enlargeText(page, 2);
  const cut = await page
    .locator('.store :is(.move-nums button, .bag-item)')
    .evaluateAll((list) => list.filter((one) => one.scrollWidth > one.clientWidth).length);
  expect(cut).toBe(0);
});
