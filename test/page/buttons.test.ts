/*
 * Plays the game by touch in a browser page and reads what comes of it. In each test a game is
 * built with newGame, adjusted in memory and handed over with toPage, so whatever the page should
 * load must be set before that call. The first two tests are long runs in which a step counts on
 * the ones before, down to how many pieces are left in the bag. The last one looks past the page,
 * at what the device has stored.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { unpack } from '../../src/core/device';
import { addItem } from '../../src/items/bag';
import { createPiece } from '../../src/items/piece';
import { createNewNpc } from '../../src/residents/people';
import { newGame } from '../game';
import { facility, openPage, readStored, shut, tap, told } from './browser';

/**
 * The text matches as a substring, and offers that are hidden are left out. The locator searches
 * anew at each use, so a row found by '石矛 * 4' is gone once the count has changed.
 */
const row = (page: Page, name: string) => page.locator('.offer:visible', { hasText: name });
/**
 * Hands back a poll, not a string: the matcher chained to it must be awaited, and it reads the
 * text again until it fits or time runs out.
 */
const text = (page: Page, where: string) => expect.poll(() => page.locator(where).innerText());

/** What the device holds of the running game. */
const stored = async (page: Page) =>
  (await unpack((await readStored(page, 'mirenstride-1'))!)) as { location: [number, number] };

test('a button does what it says: in the bag, at home, on the map', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept('好地方'));
  const play = newGame({
    level: 30,
    bag: { 石头: 100, 木材: 100, 石矛: 4 },
    is: { attrPoint: 9, maxWeight: 999 },
  });
  // Two pieces of one name with different endurance: sorting the bag must not merge them, which
  // the count of 2 below checks.
  for (const endurance of [5, 6]) addItem('技能石：火球术', 1, { onlyOne: true, endurance });
  Object.assign(play.data.world.home, { location: [10, 10], level: 5 });
  await play.toPage(page);

  await tap(page, '物品');
  // all() below counts the lines once and then finds them by position. A line whose button became
  // disabled would drop out of this filter and shift the ones after it, so the points must last
  // for the whole loop.
  const raised = page.locator('.attr').filter({ has: page.locator('.add-attr:enabled') });
  for (const line of await raised.all()) {
    const before = await line.innerText();
    await line.locator('.add-attr').tap();
    await expect.poll(() => line.innerText(), { message: before }).not.toBe(before);
  }
  await tap(page, '整理');
  expect(await page.locator('.bag .bag-item', { hasText: '火球术' }).count()).toBe(2);
  await shut(page, 'bag');

  await tap(page, '系统');
  await tap(page, /^防卡死销毁物品/);
  await row(page, '石矛 * 4').getByText('丢1个').tap();
  await row(page, '石矛 * 3').waitFor();
  await shut(page, 'anti-jamming');
  await shut(page, 'system');

  await tap(page, '回家');
  await facility(page, '虚空分解机');
  await row(page, '石头').getByText('10个').tap();
  await expect.poll(() => row(page, '石头').innerText()).toContain('*90');
  await shut(page, 'resolve-machine');
  await facility(page, '工作台');
  // The wheel acts on whatever lies under the mouse, so the pointer goes over the list first. The
  // scrolling may come later than the event, hence the poll.
  await page.locator('.work .win-body').hover();
  await page.mouse.wheel(0, 500);
  await expect
    .poll(() => page.locator('.work .win-body').evaluate((body) => body.scrollTop))
    .toBeGreaterThan(0);
  await tap(page, /^树枝/);
  await tap(page, /^批量/);
  await told(page).toMatch(/制造了\[树枝\]\*30/);
  await shut(page, 'work');
  await facility(page, '锻造台');
  const destroyed = page.getByRole('group', { name: '自动销毁' });
  await destroyed.getByRole('button').first().tap();
  await expect.poll(() => destroyed.locator('.active').allInnerTexts()).toEqual(['普通']);
  await shut(page, 'forge');
  await shut(page, 'home');

  await tap(page, '地图');
  await tap(page, '标记当前位置🚩');
  await tap(page, '查看当前位置🚩');
  await shut(page, 'map-win');
  await page.getByRole('button', { name: /^上：/ }).tap();
  await text(page, '.map-name').toContain('[10,9]');
  await page.getByRole('button', { name: /^下：/ }).tap();
  await text(page, '.map-name').toContain('[10,10]');
});

test('a button does what it says: with stores, merchants and sets, and in automatic fights', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame({
    race: '超维精灵',
    level: 30,
    bag: { 石头: 9, 木材: 9, 石矛: 1, 肉干: 9, 虚空粉尘: 999, 装备保养油: 2, '技能石：自动战斗': 1 },
    is: { maxWeight: 999, hunger: 50, atk: 999, def: 999 },
  });
  play.equip('石矛');
  Object.assign(play.held('石矛'), { endurance: 5, fixNeedDust: 99 });
  const { world } = play.data;
  // The store already holds 木材 and no 石头. Storing what is already there must therefore empty the
  // bag of 木材 and leave the 石头.
  Object.assign(world.home, { location: [10, 10], level: 5, store: [createPiece({ name: '木材' })] });
  world.npcs = [{ ...createNewNpc('冒险者'), name: '克里斯蒂娜', location: [10, 10], gold: 999 }];
  await play.toPage(page);

  await tap(page, '回家');
  await facility(page, '虚空修复器');
  await row(page, '石矛').getByText(/^保养/).tap();
  await told(page).toContain('你的装备[石矛]已保养完成');
  expect(await row(page, '石矛').innerText()).toContain('5/');
  await shut(page, 'void-fix');
  await facility(page, '次元交易所');
  await tap(page, '出售', 'tab');
  // Without exact, '1个' would also match inside a longer label such as '11个'. From here the 石头 go
  // from 9 to 8, and to 7 with the merchant.
  await row(page, '石头').getByText('1个', { exact: true }).tap();
  await expect.poll(() => row(page, '石头').innerText()).toContain('*8');
  await shut(page, 'exchange');
  await facility(page, '仓库');
  await tap(page, '存入已有');
  await expect.poll(() => page.getByRole('region', { name: '背包' }).innerText()).not.toContain('木材');
  expect(await page.getByRole('region', { name: '背包' }).innerText()).toContain('石头');
  await shut(page, 'store');
  await shut(page, 'home');

  await tap(page, '克里斯蒂娜');
  await tap(page, '交易');
  await tap(page, '出售', 'tab');
  await row(page, '石头').getByText('卖1个').tap();
  await expect.poll(() => row(page, '石头').innerText()).toContain('* 7');
  await shut(page, 'npc-shop-win');
  await tap(page, '关闭');

  await tap(page, '物品');
  await page.locator('.bag').getByRole('tab', { name: '装备', exact: true }).first().tap();
  await tap(page, '装备3', 'tab');
  await expect.poll(() => page.getByRole('tab', { selected: true }).allInnerTexts()).toContain('装备3');
  await tap(page, '装备1', 'tab');
  await text(page, '.bag').toMatch(/武器：\s*石矛/);

  await page.locator('.bag .bag-item', { hasText: '自动战斗' }).tap();
  await tap(page, /^使用/);
  for (const choice of ['狼', '普通攻击', /^肉干/, '确定']) await tap(page, choice);
  await expect.poll(() => page.locator('body').textContent()).toContain('使用了[肉干]');
});

test('a page that goes to the background is saved at once', async () => {
  const page = await openPage();
  await newGame({ terrain: '海洋' }).toPage(page);
  await text(page, '.map-name').toContain('[10,10]');
  // Phones stop the timers of a hidden page, or end it.
  await page.evaluate(() => {
    // From here on no new timer fires, so a save put off with setTimeout can't be what the last
    // check finds. This has to come before the step.
    window.setTimeout = (() => 0) as never;
  });
  await page.getByRole('button', { name: /^上：/ }).tap();
  await text(page, '.map-name').toContain('[10,9]');
  await page.evaluate(() => {
    // An own property hides the getter of the same name on the prototype. It must stand before the
    // event goes out, as listeners run during dispatchEvent and may read it.
    Object.defineProperty(document, 'hidden', { value: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await expect.poll(async () => (await stored(page)).location).toEqual([10, 9]);
});
