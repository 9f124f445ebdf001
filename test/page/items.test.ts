/*
 * Covers the bag, the store and the workshop lists by touch. Much of it is about long lists, whose
 * tiles are drawn bit by bit as the player scrolls: the tests scroll until a piece exists, then
 * check that places, contents and filters stay right after turning the phone, closing a window or
 * moving things. Others tap where a button stood a moment ago, and expect nothing to be lost.
 * States are filled before toPage and afterwards serve to look up ids and names.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { elementCfgs } from '../../src/core/tables';
import { settleHome } from '../../src/home/home';
import { createPiece } from '../../src/items/piece';
import { newGame } from '../game';
import { drawn, facility, findFaults, hit, inOneRow, openPage, shut, tap, told } from './browser';

const openBag = (page: Page) => page.locator('.show-bag').tap();
const openWork = (page: Page) => page.locator('.show-work').tap();
/**
 * Matches part of the text, so amounts and additions to the name do no harm.
 */
const tile = (page: Page, name: string) => page.locator('.bag .bag-item', { hasText: name });
const text = (page: Page, where: string) => page.locator(where).innerText();

test('eat until full, put a spear on, and find it all again after a reload', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 烤肉: 9, 石矛: 1, 木材: 3 } });
  // Needs two pieces: one gives 15, which is short of 25, and the second fills him up. Of 9 pieces
  // 7 are left.
  play.data.hunger = play.data.maxHunger - 25;
  await play.toPage(page);
  await openBag(page);
  await tile(page, '烤肉').tap();
  await tap(page, '使用全部');
  await expect.poll(() => text(page, '.item-number')).toBe('7');
  await tap(page, '关闭');

  await page.getByRole('tab', { name: '其他' }).tap();
  await expect.poll(() => page.locator('.bag-item').count()).toBe(1);
  // Two tabs in the bag have this name. The last one filters the things; the first, used in the
  // next test, leads to the sets worn.
  await page.getByRole('tab', { name: '装备', exact: true }).last().tap();
  await tile(page, '石矛').tap();
  await tap(page, '装备');
  await expect.poll(() => page.locator('.bag .equiped').innerText()).toContain('石矛');
  await expect.poll(() => text(page, '.character')).toContain('(+2)');

  // Nothing is handed over again here, so what shows afterwards must have been saved by the page.
  await page.reload();
  await openBag(page);
  await expect.poll(() => page.locator('.bag .equiped').innerText()).toContain('石矛');
  expect(await tile(page, '烤肉').innerText()).toContain('x7');
});

test('a quick second tap just below the tab 装备 takes nothing off, though other sets have come there', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 石矛: 1 } });
  play.equip('石矛');
  await play.toPage(page);
  await openBag(page);
  const gear = page.locator('.bag').getByRole('tab', { name: '装备', exact: true }).first();
  const { x, y, width, height } = (await gear.boundingBox())!;
  await inOneRow(page, async () => {
    // The second tap falls 23 pixels below the first, where the sets have come by then. It must
    // neither choose another set nor take the spear off.
    await hit(page, x + width - 20, y + height - 5);
    await hit(page, x + width - 20, y + height + 18);
  });
  await page.getByRole('tab', { name: '装备1', selected: true }).waitFor();
});

test('a second tap on the same spot opens a lock again', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 烤肉: 9, 石矛: 1 } });
  play.use('石矛');
  await play.toPage(page);
  await openBag(page);
  for (const name of ['烤肉', '石矛']) {
    await tile(page, name).tap();
    const lock = page.locator('.item-lock');
    await page.evaluate(() => rest());
    const { x, y, width, height } = (await lock.boundingBox())!;
    // Both taps hit the same measured point: the first locks, the second unlocks. The lock must
    // therefore neither move nor swallow the second tap.
    for (const isLocked of ['true', 'false']) {
      await hit(page, x + width / 2, y + height / 2);
      expect(await lock.getAttribute('aria-pressed')).toBe(isLocked);
    }
    await tap(page, '关闭');
  }
});

test.each([
  [390, 844],
  [320, 568],
])('a thumb that uses one thing after the other throws nothing away, on %i × %i', async (width, height) => {
  const page = await openPage({ width, height });
  await newGame({ bag: { 烤肉: 9, 木材: 3 }, is: { hunger: 10 } }).toPage(page);
  await openBag(page);
  await tile(page, '烤肉').tap();
  const use = page.getByRole('button', { name: /^使用\(/ });
  await use.waitFor();
  await page.evaluate(() => rest());
  // Remembers where the button for using stood, to tap there again once another window is open.
  const { x, y, width: wide } = (await use.boundingBox())!;
  await shut(page, 'item-use-win');
  await tile(page, '木材').tap();
  await page.getByRole('button', { name: '丢弃全部' }).waitFor();
  await page.evaluate(() => rest());
  // Four taps across the width of the old button, just under its upper edge. The wood has a button
  // to throw it away, and none of the taps may hit it.
  for (const share of [0.1, 0.4, 0.6, 0.9]) await page.touchscreen.tap(x + wide * share, y + 4);
  await drawn(page);
  expect(await tile(page, '木材').innerText()).toContain('x3');
});

test('a quick slot is filled in the bag and used from the main screen', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 烤肉: 2 }, is: { hunger: 10 } });
  await play.toPage(page);
  await openBag(page);
  // Slots count from 0 here, so this is the one the page calls 快捷键3.
  await page.locator('.bag .slot').nth(2).tap();
  await tap(page, '烤肉');
  await tap(page, '确定');
  await page.locator('.select-ks-win').waitFor({ state: 'hidden' });
  await tap(page, '关闭');
  await page.locator('.screen .slot').nth(2).tap();
  await tap(page, /^使用\(/);
  // One piece takes hunger from 10 to 25. The second uses up the supply, and the slot keeps its
  // place but says so.
  await expect.poll(() => text(page, '.vital.hunger')).toContain('25/');
  await tap(page, /^使用\(/);
  await page.getByRole('button', { name: '快捷键3：烤肉，已用完' }).waitFor();
});

test('a long bag stays where it was when the phone is turned, and turned back', async () => {
  const page = await openPage();
  const play = newGame();
  // Three hundred different things, so that a name finds its tile and the list is much longer than
  // the screen.
  play.data.bag = [...elementCfgs.keys()].slice(0, 300).map((name) => createPiece({ name }));
  await play.toPage(page);
  await openBag(page);
  const piece = tile(page, play.data.bag[40].name).first();
  // Bringing the end into sight makes the list draw more, until piece 40 exists.
  await page.locator('.bag .near-end').evaluate((end) => end.scrollIntoView());
  await expect.poll(() => piece.count()).toBe(1);
  await piece.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  for (const [width, height] of [
    [844, 390],
    [390, 844],
  ]) {
    // Until the thumb rests.
    await page.waitForTimeout(400);
    await page.setViewportSize({ width, height });
    // With 0 digits the difference may be just under 0.5, so any place between the top and the
    // bottom of the screen passes. The test asks whether the piece is still in sight, not for an
    // exact spot.
    await expect
      .poll(() => piece.evaluate((element) => element.getBoundingClientRect().top / innerHeight))
      .toBeCloseTo(0.5, 0);
  }
});

test('things of another kind are seen from the first, also from the end of a large bag', async () => {
  const page = await openPage();
  const play = newGame();
  play.data.bag = [...elementCfgs.keys()].slice(0, 300).map((name) => createPiece({ name }));
  const last = play.data.bag.at(-1)!;
  await play.toPage(page);
  await openBag(page);
  const tiles = page.locator('.bag .bag-item');
  // Scrolls again on each poll, because the end moves down as more tiles are drawn.
  const drawnToTheEnd = async () => {
    await page.locator('.bag .win-body').evaluate((body) => body.scrollTo(0, body.scrollHeight));
    return page.locator(`[data-id="${last.id}"]`).isVisible();
  };
  await expect.poll(drawnToTheEnd).toBe(true);
  expect(await tiles.count()).toBe(300);

  await page.getByRole('tab', { name: '可使用' }).tap();
  const belowTools = async () => {
    const [tools, first] = [
      await page.locator('.bag-tools').boundingBox(),
      await tiles.first().boundingBox(),
    ];
    // The gap between the tools and the first tile. Rounded to tens, it may be up to 5 pixels off
    // the expected 4; a list still scrolled down would give a large negative number.
    return first!.y - tools!.y - tools!.height;
  };
  await expect.poll(belowTools).toBeCloseTo(4, -1);
});

test('a long list opens again where it was left, whatever was opened meanwhile', async () => {
  const page = await openPage();
  const play = newGame();
  settleHome();
  const { home } = play.data.world;
  const names = [...elementCfgs.keys()];
  play.data.bag = names.slice(0, 300).map((name) => createPiece({ name }));
  home.store = names.slice(0, 300).map((name) => createPiece({ name }));
  await play.toPage(page);

  /** Scrolls to a piece far down the list, and tells where it stands from then on. */
  const goTo = async (list: string, { id }: { id: string }) => {
    const piece = page.locator(`${list} [data-id="${id}"]`);
    // One poll is one step: if the piece isn't there yet, scroll to the present end and ask again.
    const isReached = async () => {
      if (await piece.count()) return true;
      await page.locator(list).evaluate((box) => box.scrollTo(0, box.scrollHeight));
      return false;
    };
    await expect.poll(isReached).toBe(true);
    await piece.evaluate((element) => element.scrollIntoView({ block: 'center' }));
    await drawn(page);
    // Measures anew at each call, so the same function serves before the window is shut and after
    // it is opened again.
    return async () => (await piece.boundingBox())?.y;
  };

  await openBag(page);
  const inBag = await goTo('.bag .win-body', play.data.bag[200]);
  const before = await inBag();
  await shut(page, 'bag');
  await openBag(page);
  // Compares to within 5 pixels.
  await expect.poll(inBag).toBeCloseTo(before!, -1);
  await shut(page, 'bag');

  await tap(page, '回家');
  await facility(page, '仓库');
  const inStore = await goTo('.store-side[aria-label="仓库"] .store-list', home.store[200]);
  const stood = await inStore();
  await shut(page, 'store');
  // Another store with nothing in it opens in between. Its empty list must not wipe out the place
  // kept for the first one.
  await facility(page, '镶嵌物仓库');
  await expect.poll(() => page.locator('.store-side .empty:visible').count()).toBeGreaterThan(0);
  await shut(page, 'store');
  await facility(page, '仓库');
  await expect.poll(inStore).toBeCloseTo(stood!, -1);
});

test('what comes into sight without scrolling is drawn, too', async () => {
  const page = await openPage({ height: 932 });
  const play = newGame();
  play.data.bag = [...elementCfgs.keys()].slice(0, 300).map((name) => createPiece({ name }));
  await play.toPage(page);
  await openBag(page);
  const scrollTo = (y: number) => page.locator('.bag .win-body').evaluate((box, y) => box.scrollTo(0, y), y);
  const tiles = page.locator('.bag .bag-item');
  await scrollTo(600);
  // Shows that scrolling draws more than 24 tiles. Back at the top and opened again, the list has
  // to get there without any scrolling.
  await expect.poll(() => tiles.count()).toBeGreaterThan(24);
  await scrollTo(0);
  await drawn(page);
  await tap(page, '整理');
  await shut(page, 'bag');
  await openBag(page);
  // A second tap on the open tab folds the attributes away, and the list moves up.
  await tap(page, '属性', 'tab');
  await drawn(page);
  // Counts from 0, so this is the 25th tile.
  expect(await tiles.nth(24).evaluate((one) => one.checkVisibility())).toBe(true);
});

test('what has changed far down a list is right when the player gets there', async () => {
  const page = await openPage();
  const play = newGame();
  settleHome();
  const { home } = play.data.world;
  const names = [...elementCfgs.keys()].slice(0, 100);
  play.data.bag = names.map((name) => createPiece({ name, quantity: 5 }));
  home.store = names.map((name) => createPiece({ name, quantity: 5 }));
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '仓库');
  await page.getByRole('button', { name: '移动1个' }).tap();

  const piece = (side: string, { id }: { id: string }) =>
    page.locator(`.store-side[aria-label="${side}"] [data-id="${id}"]`);
  const scroll = (side: string, way: 'top' | 'end') =>
    page
      .locator(`.store-side[aria-label="${side}"] .store-list`)
      .evaluate((box, way) => box.scrollTo(0, way === 'top' ? 0 : box.scrollHeight), way);
  // Draws both lists to the end first, so that the last piece on either side exists before
  // anything is moved.
  for (const side of ['背包', '仓库']) {
    const last = piece(side, (side === '背包' ? play.data.bag : home.store).at(-1)!);
    await expect.poll(() => scroll(side, 'end').then(() => last.isVisible())).toBe(true);
  }
  // The store is scrolled away from its last piece, so that the piece changes while it is out of
  // sight.
  await scroll('仓库', 'top');
  await drawn(page);
  await piece('背包', play.data.bag.at(-1)!).tap();
  await expect.poll(() => piece('背包', play.data.bag.at(-1)!).innerText()).toContain('x4');
  await scroll('仓库', 'end');
  // At once: sooner or later something else would have it drawn.
  for (let frame = 0; frame < 4; frame++) await page.evaluate(() => new Promise(requestAnimationFrame));
  // One of 5 went over, which makes 4 in the bag and 6 here. There is no poll, since the number
  // must already be right.
  expect(await piece('仓库', home.store.at(-1)!).innerText()).toContain('x6');
});

test('a workshop stays where its next piece is chosen, however far from the last one', async () => {
  const page = await openPage();
  const play = newGame();
  settleHome();
  play.data.world.home.level = 5;
  play.data.bag = Array.from({ length: 200 }, () => createPiece({ name: '石矛' }));
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '附魔台');
  const pieces = page.locator('.enhancements .bag-item');
  const list = page.locator('.enhancements .bench-list');
  // Scrolls until all 200 tiles are drawn; after that the height of the list no longer grows and
  // positions can be compared.
  const isAtEnd = () =>
    list.evaluate((box) => {
      box.scrollTo(0, box.scrollHeight);
      return box.querySelectorAll('.bag-item').length === 200;
    });
  await expect.poll(isAtEnd).toBe(true);
  await pieces.nth(60).tap();
  await list.evaluate((box) => box.scrollTo(0, box.scrollHeight));
  await drawn(page);
  // Taken with piece 60 chosen and the list at its end. Choosing the last piece must not scroll
  // back towards the old choice, not even by a pixel.
  const place = await list.evaluate((box) => box.scrollTop);
  await pieces.last().tap();
  await drawn(page);
  expect(await list.evaluate((box) => box.scrollTop)).toBe(place);
});

test('a newcomer makes an axe from what the cell gave', async () => {
  const page = await openPage();
  // Enough for one axe and no more, so the button has to be disabled afterwards.
  await newGame({ bag: { 树枝: 1, 纤维: 2, 木材: 2 } }).toPage(page);
  await openWork(page);
  await tap(page, /^木斧/);
  await tap(page, '制造');
  await told(page).toContain('制造了[木斧]*1');
  await expect.poll(() => page.getByRole('button', { name: '制造', exact: true }).isDisabled()).toBe(true);
});

test.each(['bag', 'item', 'work'])('a thumb can use the window %s on the smallest phone', async (name) => {
  const page = await openPage({ width: 320, height: 568 });
  const play = newGame({
    bag: { 石矛: 1, 微效治疗药剂: 3, 碎裂的红宝石: 12_345 },
    is: { attrPoint: 3, maxHp: 12_345_678, hp: 12_345_678 },
  });
  Object.assign(play.held('石矛'), { showName: '无坚不摧之远古巨龙石矛', quality: 4, hole: [null, null] });
  await play.toPage(page);
  // The window of an item is reached through the bag, so that case opens the bag first and then
  // taps the spear.
  await (name === 'work' ? openWork : openBag)(page);
  if (name === 'work') await tap(page, /^木斧/);
  if (name === 'item') await tile(page, '石矛').tap();
  expect(await page.evaluate(findFaults)).toEqual([]);
});
