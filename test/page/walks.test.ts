/*
 * Follows a player through bag, fight, home, map and saves, with several windows in each test. A
 * game is set up here and handed to the page, and what one tap did is read from the text of the
 * whole page further on. That text is polled, so a step needs no wait of its own before it is
 * checked.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { getCanRenderMonster } from '../../src/battle/autoKill';
import { settleHome } from '../../src/home/home';
import { newGame } from '../game';
import { facility, openPage, tap } from './browser';

/** Walks through several windows, as an evening of play takes them; what a tap did shows in the next one. */

/** All that stands on the page, waited for. */
const read = (page: Page) => expect.poll(() => page.locator('body').innerText());
/**
 * Takes the last of the visible buttons, as a window beneath may hold one of the same name. A
 * string must match the whole name, a pattern need not.
 */
const find = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();

test('spend a point, lock the food, lay some down and pick it up', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 烤肉: 30 }, is: { attrPoint: 2, atk: 3 } });
  await play.toPage(page);
  await tap(page, '物品');
  await page.locator('[data-attr="atk"]').tap();
  // One of the two points is spent, and the attack goes from 3 to 4.
  await read(page).toMatch(/属性点：\s*1\s.*攻击：\s*4\s/s);

  await tap(page, /^烤肉/);
  // Gives back the poll itself, so the caller says which state to wait for.
  const isOffered = () => expect.poll(() => find(page, '丢10').isVisible());
  await isOffered().toBe(true);
  // The label ends in the same sign whether the food is locked or not, so one pattern serves for
  // both taps.
  await find(page, /锁$/).tap();
  await isOffered().toBe(false);
  await find(page, /锁$/).tap();
  await tap(page, '丢10');
  await read(page).toMatch(/数量：20/);
  await tap(page, '关闭');
  await tap(page, '关闭');
  await tap(page, '拾取');
  await tap(page, '物品');
  await read(page).toMatch(/烤肉\s.*x30/s);
});

test('a fight begins with two quick taps, outlasts the back key, and takes a potion and a grenade', async () => {
  const page = await openPage();
  const play = newGame({
    bag: { 微效治疗药剂: 3, 火焰爆弹: 2 },
    is: { hp: 500, maxHp: 1000, def: 1000 },
    here: ['荒原狼'],
  });
  await play.toPage(page);
  // Both arrive before the page can draw.
  await find(page, /^荒原狼/).evaluate((wolf: HTMLElement) => {
    wolf.click();
    wolf.click();
  });
  await find(page, /^微效治疗药剂/).waitFor();
  // Calls the page's own function for the back key. The fight must still be there, or the potion
  // below can't be tapped.
  await page.evaluate('clickBack4hide()');
  await tap(page, /^微效治疗药剂/);
  await read(page).toContain('恢复20HP');
  await read(page).not.toContain('[微效治疗药剂]进行攻击');
  await tap(page, /^火焰爆弹/);
  await read(page).toContain('你使用[火焰爆弹]进行攻击');
  // One of each is used up: 2 grenades become 1, 3 potions become 2.
  await read(page).toMatch(/火焰爆弹\s*\(1\).*微效治疗药剂\s*\(2\)/s);
});

test('sleep eight hours, store all, and fly over the map', async () => {
  const page = await openPage();
  const play = newGame({
    bag: { 木材: 20, 石头: 5, 小型传送阵: 1 },
    is: { hunger: 1000, maxHunger: 1000, water: 1000, maxWater: 1000 },
  });
  settleHome();
  // Only places that are already known are listed here; the flight below goes to the second one.
  play.data.world.showMap = { '10,10': 1, '13,10': 1 };
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '床');
  await tap(page, /^休息8小时/);
  await facility(page, '仓库');
  await tap(page, '全部存入');
  await read(page).toContain('没有可以存入的物品');
  await tap(page, '关闭');
  await tap(page, '关闭');
  // Eight hours of sleep from 08:00; storing everything added no time.
  await read(page).toContain('16:00');

  await tap(page, '地图');
  // The first tap brings the map closer.
  await page.locator('.map-div').tap();
  await page.locator('[point="13,10"]').tap();
  await tap(page, '传送');
  await tap(page, '关闭');
  await read(page).toContain('[13,10]');
});

test('save by hand, lose what came later, and change the slot', async () => {
  const page = await openPage();
  const play = newGame({ terrain: '海洋', is: { dlcHandSave: true } });
  await play.toPage(page);
  await tap(page, /^探索/);
  await read(page).toContain('08:30');
  await tap(page, '保存');
  await tap(page, /^探索/);
  await read(page).toContain('09:00');
  await page.reload();
  // The save was made at 08:30, so the half hour explored after it is gone.
  await read(page).toContain('08:30');

  await tap(page, '系统');
  // Refused for the first moments of a game.
  const openSlots = async () => {
    await tap(page, /^切换存档/);
    const refusal = find(page, '确定');
    if (await refusal.isVisible()) await refusal.tap();
    return page.getByText('存档7', { exact: true }).isVisible();
  };
  await expect.poll(openSlots).toBe(true);
  await tap(page, '存档7');
  await tap(page, /^确认切换/);
  await page.getByRole('heading', { name: '选择种族' }).waitFor();
});

test('the automatic fight begins from its window', async () => {
  const page = await openPage();
  const play = newGame({ is: { atk: 1000, def: 1000, dlcAutoKillMonster: true }, here: ['狼'] });
  // Read from the game while it is still in this process. The first name is left out, and the
  // others are tapped one by one in the window.
  const [, ...monsters] = getCanRenderMonster();
  await play.toPage(page);
  await tap(page, '自动');
  for (const monster of monsters) await tap(page, monster);
  await tap(page, '普通攻击');
  await tap(page, '确定');
  await read(page).toMatch(/本次自动打怪统计.*狼/s);
});
