/*
 * Plays through shops, stock market, farm and guilds with a game that is rich enough to open them
 * all. richGame and toMerchant build the game in this process, and it must be complete before
 * toPage hands it over. The tests then go from window to window with tap, tab, use and back.
 * Several measure a place first and tap there again after the page has changed, to see that a
 * quick second tap hits nothing else.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { safeAreaAttrs } from '../../src/areas/land';
import { emptyFarm } from '../../src/areas/saved';
import type { AreaBuildName } from '../../src/areas/types';
import { settleHome } from '../../src/home/home';
import { updateWanderingMerchant } from '../../src/trade/pointShops';
import { newGame } from '../game';
import { facility, findFaults, hit, inOneRow, openPage, tap } from './browser';

const tab = (page: Page, name: string) => tap(page, name, 'tab');

/**
 * Needs the bag to be open already, and leaves it open beneath whatever the item opens.
 */
async function use(page: Page, item: string) {
  await page.locator('.bag-item', { hasText: item }).tap();
  await tap(page, /^使用/);
}

/**
 * Closes the window that was opened last and waits until fewer are open than before. Without that
 * wait, a second call could tap the window that is just going away.
 */
async function back(page: Page) {
  const open = page.locator('.win:not([hidden]) .win-close-title');
  const count = await open.count();
  await open.last().tap();
  await expect.poll(() => open.count()).toBeLessThan(count);
}

/**
 * A building whose days are all done, 5 of 5. A farm also gets its fields and two serfs, other
 * buildings null.
 */
const finished = (name: AreaBuildName) => ({
  name,
  buildedDay: 5,
  needDay: 5,
  buildEnd: true,
  farmData: name === '农场' ? { ...emptyFarm(), serfs: 2 } : null,
});

/** Somebody who has come far: a home, a walled cell with a farm, a membership, and money. */
function richGame() {
  const play = newGame({
    level: 50,
    bag: {
      草药: 120,
      浆果: 3,
      欧伦斯城商会通讯器: 1,
      佣兵大厅远程联络器: 1,
      狂化药剂: 1,
    },
  });
  // Takes no game as an argument but works on the current one, so it has to follow newGame.
  settleHome();
  const { data } = play;
  data.world.home.level = 5;
  // Months count from 0, so this is 10 April of the year 1000, 09:00 UTC.
  data.date = new Date(Date.UTC(1000, 3, 10, 9));
  Object.assign(data, { gold: 12_345_678.25, worldPower: 1_234_567, orderPoint: 15, maxWeight: 999 });
  Object.assign(data.mercenaryGuild, { level: 9 });
  const { allBuild, allTask, areaWarehouse } = safeAreaAttrs();
  areaWarehouse.浆果 = 5;
  for (const name of ['城墙', '农场'] as const) allBuild[name] = finished(name);
  // Its serf works elsewhere now.
  allBuild.农场.farmData!.grids[7] = {
    itemName: '牧草',
    growthTime: 1,
    growthCycle: 5,
    harvestNum: 100,
    autoPlant: true,
  };
  // A second farm with 1 of 5 days built; the task pushed below is the one that builds it.
  allBuild.农场2 = { ...finished('农场'), buildedDay: 1, buildEnd: false };
  allTask.push({ type: '建造', name: '建造农场2', buildName: '农场2' });
  return play;
}

test('trade at home, plant two plots and send out the mercenaries', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  await richGame().toPage(page);
  await tap(page, '回家');

  await facility(page, '次元交易所');
  await page.getByPlaceholder('可输入多个名字').fill('草药，浆果');
  await tab(page, '出售');
  await tap(page, '所有');
  // The sale brings 3 gold: 12345678.25 becomes 12345681.25. The 120 草药 stay for the farm below,
  // and of the 浆果 the 5 in the warehouse are left.
  await expect.poll(() => page.locator('.exchange').innerText()).toContain('持有：12345681.25金币');
  await back(page);

  await facility(page, '次元金融所');
  await tap(page, '确定');
  await tap(page, /^购买 /);
  await tap(page, '+10');
  await tap(page, '确定交易');
  const held = page.locator('.stock-share').first();
  await expect.poll(() => held.innerText()).toMatch(/持有\s*10/);
  await expect.poll(async () => (await held.boundingBox())!.y).toBeGreaterThan(0);
  await back(page);
  await back(page);

  await tap(page, '区域');
  await tab(page, '区域建筑');
  await tap(page, '管理');
  // The eighth plot stays locked with two serfs, although something was planted there.
  await expect.poll(() => page.locator('.farm-plot').nth(7).innerText()).toContain('未解锁');
  await page.getByRole('button', { name: '耕种', exact: true }).first().tap();
  await tap(page, /^草药 x120/);
  await expect.poll(() => page.locator('.farm-plot').first().innerText()).toContain('生长进度：0% (0/3天)');
  // The first plot has lost this button by now, so the first one left belongs to the next free
  // plot.
  await page.getByRole('button', { name: '耕种', exact: true }).first().tap();
  await tap(page, /^浆果 x5/);
  await expect.poll(() => page.locator('.farm-manage-win').innerText()).toContain('浆果 x4');
  await back(page);
  await back(page);

  await tap(page, '物品');
  await use(page, '佣兵大厅远程联络器');
  await tap(page, '发布任务');
  await tap(page, '采集');
  // The second tap doesn't hit the steps that come to lie there.
  const target = (await page.getByRole('button', { name: '铁矿', exact: true }).boundingBox())!;
  await inOneRow(page, () => hit(page, target.x + target.width / 2, target.y + target.height / 2, 2));
  // The last of these buttons sets the rank, which ends at S; the quantity stays 1, as the order's
  // text shows.
  await page.getByRole('button', { name: '最大', exact: true }).last().tap();
  await tap(page, '发布任务');
  await expect
    .poll(() => page.locator('.mercenary-guild-win').innerText())
    .toMatch(/采集：铁矿x1\n[\s\S]*S级/);
});

test('a thumb can use every market, guild and farm on the smallest phone', async () => {
  const page = await openPage({ width: 320, height: 568, dark: true });
  await richGame().toPage(page);
  /** `amounts` stand in this order, from left to right. */
  const check = async (window: string, amounts = '') => {
    await expect.poll(() => page.locator(`.${window}`).isVisible(), { message: window }).toBe(true);
    expect(await page.evaluate(findFaults), window).toEqual([]);
    const shown = await page.locator(`.${window} :is(.offer-choices, .steps)`).evaluateAll(([row]) => {
      const getLeft = (button: Element) => button.getBoundingClientRect().left;
      // Sorted by the left edge, since the order in the document need not be the order on the
      // screen. Without a row the list is empty.
      return [...(row?.children ?? [])].sort((a, b) => getLeft(a) - getLeft(b)).map((one) => one.textContent);
    });
    if (amounts) expect(shown.join(' ')).toBe(amounts);
  };
  await tap(page, '流浪商人');
  await check('wandering-merchant-shop', '买1个 买10个 买100个 买1000个');
  await back(page);
  await tap(page, '回家');
  for (const [name, window, amounts] of [
    ['次元交易所', 'exchange', '买1个 买10个 买100个 全买'],
    ['虚空分解机', 'resolve-machine', '所有 10个 1个'],
    ['种族周目商店', 'order-shop', '买1个 买10个'],
    ['次元金融所', 'stock-win'],
  ]) {
    await facility(page, name);
    await check(window, amounts);
    // The stock window stays open, because the next steps sell from it.
    if (window !== 'stock-win') await back(page);
  }
  await tap(page, '确定');
  await tap(page, /^出售 /);
  await check('stock-deal-win');
  for (let window = 0; window < 3; window++) await back(page);

  await tap(page, '区域');
  await check('area-win');
  await tab(page, '区域建筑');
  await tap(page, '管理');
  await check('farm-manage-win');
  await back(page);
  await back(page);

  await tap(page, '物品');
  await use(page, '欧伦斯城商会通讯器');
  await tap(page, '种植工会');
  await check('merchant-guild-shop', '买1个 买10个');
  // Closes three windows and leaves the bag open, from which the next item is used.
  for (let window = 0; window < 3; window++) await back(page);
  await use(page, '佣兵大厅远程联络器');
  await tab(page, '会员');
  await check('mercenary-guild-win');
  await tab(page, '任务');
  await tap(page, '发布任务');
  await tap(page, '狩猎');
  await check('mercenary-guild-task-win', '-10 -1 +1 +10 最小 最大');
});

test('who collects one order after the other ends none that is still running', async () => {
  const page = await openPage({ width: 320, height: 568 });
  page.on('dialog', (dialog) => void dialog.accept());
  const play = richGame();
  const order = (target: string, num: number, got: number) => ({
    taskName: `采集：${target}x${num}`,
    taskType: '采集' as const,
    targetName: target,
    num: String(num),
    mercenaryLevel: 'S' as const,
    getedNum: got,
    items: { [target]: got },
  });
  // Two orders are complete with 9 of 9; the third has 9 of 99 and can only be ended early.
  play.data.mercenaryGuild.tasks = { 0: [order('木材', 9, 9), order('石头', 9, 9), order('铁矿', 99, 9)] };
  await play.toPage(page);
  await tap(page, '物品');
  await use(page, '佣兵大厅远程联络器');
  const collect = page.getByRole('button', { name: '领取收获', exact: true });
  // Where the second button lies before the first order is collected. The second tap goes to this
  // old place, whatever has moved there.
  const second = (await collect.nth(1).boundingBox())!;
  await inOneRow(page, async () => {
    await collect.first().tap();
    await hit(page, second.x + 20, second.y + 20);
  });
  await expect.poll(() => page.getByRole('button', { name: '已领取' }).count()).toBe(2);
  expect(await page.getByRole('button', { name: '提前终止' }).count()).toBe(1);
});

/** The wandering merchant's shop, for somebody who can pay. */
async function toMerchant(page: Page) {
  const play = newGame({ is: { worldPower: 200_000, date: new Date('1000-03-10T08:00Z') } });
  settleHome();
  // Like settleHome it works on the current game, so the merchant is there before the game goes to
  // the page.
  updateWanderingMerchant();
  await play.toPage(page);
  await tap(page, /^流浪商人/);
}

test('who buys one thing after the other sees what he has left', async () => {
  const page = await openPage();
  await toMerchant(page);
  for (const good of ['牵引卷轴', '世界药剂']) {
    await page.locator('.offer', { hasText: good }).getByText('买1个').tap();
  }
  const purse = page.locator('.wandering-merchant-shop .purse b');
  // Two goods at 1 each leave 199998 of 200000.
  await expect.poll(() => purse.innerText()).toBe('199998');
  const messages = page.locator('.on-top .msg');
  const ends = await messages.evaluateAll((list) => list.map((one) => one.getBoundingClientRect().bottom));
  // The lowest foot of the messages lies above the purse, so none of them hides the number.
  expect(Math.max(...ends)).toBeLessThan((await purse.boundingBox())!.y);
});

test('what the wandering merchant has sold out keeps its place under the thumb', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await toMerchant(page);
  const last = page
    .locator('.wandering-merchant-shop')
    .getByRole('button', { name: /^买10个/ })
    .last();
  await last.scrollIntoViewIfNeeded();
  const { x, y } = (await last.boundingBox())!;
  // All three taps go to one fixed point. If the offers closed up after a sale, a later tap would
  // buy something else and the purse would not stop at 100000.
  await hit(page, x + 10, y + 10, 3);
  await expect.poll(() => page.locator('.wandering-merchant-shop .purse').innerText()).toContain('100000');
});
