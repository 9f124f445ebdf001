/*
 * Works through the benches of a home: forging, punching, inlaying, mixing, enchanting, tempering
 * and reforging. smithy supplies a state with a home and known recipes; a test adds its pieces to
 * the bag before toPage, goes home and opens a bench. Besides the results, the tests measure
 * boxes, because a list that shifts or a button that appears under the thumb would turn a tap into
 * something else.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { createPiece } from '../../src/items/piece';
import { newGame } from '../game';
import { drawn, facility, findFaults, hit, inOneRow, openPage, tap, told } from './browser';

/**
 * Takes the first of several pieces with the same name, and passes over those in hidden windows.
 */
const piece = (page: Page, name: string) =>
  page.locator('.bag-item:visible', { hasText: name }).first().tap();
/**
 * Of several open windows the last one in the document is shut.
 */
const shut = (page: Page) => page.locator('.win:not([hidden]) .win-close-title').last().tap();

/** At home, where everything can be made better. */
function smithy(bag: Record<string, number>) {
  // The home is written into the state by hand, so no test has to settle or raise it first. The
  // bag stays open to additions until toPage.
  const play = newGame({ level: 20, bag });
  Object.assign(play.data.world.home, { location: [10, 10], level: 5 });
  play.data.forgeRecipes = ['利齿匕首', '亚龙之咬'];
  return play;
}

test('forge a dagger, punch it, and spell a word into it', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  // Enough for one dagger: after the first forging no enabled button may be left. The two runes
  // are for the word spelled at the end.
  const play = smithy({ 尖牙: 5, 铁片: 5, 铜锭: 1, bel: 1, ta: 1 });
  // Starts with one socket; the punch makes it two, which the {2} below shows.
  const dagger = createPiece({ name: '利齿匕首', hole: [null] });
  play.data.bag.push(dagger, createPiece({ name: '10级武器打孔石' }));
  await play.toPage(page);
  await tap(page, '回家');

  await facility(page, '锻造台');
  await page.locator('.forge-can-make:enabled').tap();
  await told(page).toMatch(/锻造获得\[.*利齿匕首\]/);
  await expect.poll(() => page.locator('.forge-can-make:enabled').count()).toBe(0);
  await shut(page);

  await facility(page, '装备打孔器');
  const list = page.locator('.equip-add-hole .bench-list');
  // Measured before anything is chosen, to compare with the place after the punch.
  const before = await list.boundingBox();
  await piece(page, '利齿匕首');
  await tap(page, '打孔石');
  await expect.poll(() => page.locator('.equip-add-hole .bag-item.active').innerText()).toContain('{2}');
  expect((await list.boundingBox())!.y, 'the list keeps still').toBe(before!.y);
  await shut(page);

  await facility(page, '镶嵌台');
  await piece(page, '利齿匕首');
  await tap(page, '查询符文之语');
  await page.locator('.rune-word', { hasText: '力量' }).getByRole('button', { name: '选择' }).tap();
  await tap(page, '镶嵌');
  await told(page).toContain('镶嵌成功');
  await expect.poll(() => page.locator('.inlay .bag-item').first().innerText()).toContain('利齿匕首：力量');
});

test('mix elements, and find the mixture again', async () => {
  const page = await openPage();
  await smithy({ 石头: 20, 红水晶: 4, 魔晶石: 2 }).toPage(page);
  await tap(page, '回家');
  await facility(page, '元素实验室');
  // One tap adds one piece. The bag holds twice these amounts, so after the first mixture 10, 2
  // and 1 are left, just enough to make it again from the record.
  for (const [name, num] of [
    ['石头', 10],
    ['红水晶', 2],
    ['魔晶石', 1],
  ] as const) {
    for (let i = 0; i < num; i++) await piece(page, name);
  }
  await tap(page, '元素调和');
  await told(page).toContain('调和成功，你获得了[力量药剂*1]');
  await tap(page, '已记录配方');
  await tap(page, '选择');
  await expect
    .poll(() => page.locator('.element-sums').innerText())
    .toMatch(/金\(20\)\s*土\(10\)\s*火\(10\)\s*极\(2\)/);
  await tap(page, '配方研究');
  await told(page).toContain('研究成功，你获得了[力量药剂*1]');
});

/**
 * The last column selects the lines that show what a try gave.
 */
const tables: [place: string, button: RegExp, gift: string][] = [
  ['附魔台', /^附魔$/, '.enchantment'],
  ['锤炼台', /^确认锤炼/, '.tempering'],
];

test.each(tables)(
  '%s: a piece stays chosen, and in its place, and shows what each try gave it',
  async (place, button, gift) => {
    const page = await openPage({ width: 360, height: 640 });
    const play = smithy({ 神圣重锤: 9 });
    const hole = Array(6).fill(null);
    // Thirteen daggers make the list longer than this screen, so the last has to be scrolled to.
    // The numbers in their names tell them apart.
    for (let i = 1; i <= 13; i++) {
      play.data.bag.push(
        createPiece({ name: '利齿匕首', showName: `匕首${i}`, level: 100, quality: 1, hole }),
      );
    }
    Object.assign(play.data, { order: 2, variationNum: 9999 });
    await play.toPage(page);
    await tap(page, '回家');
    await facility(page, place);
    const dagger = page.locator('.bag-item:visible', { hasText: '匕首13' });
    await dagger.scrollIntoViewIfNeeded();
    const before = await dagger.boundingBox();
    await dagger.tap();
    await drawn(page);
    // One number for each socket, in reading order: the row counts first, then the column. A
    // socket at top 40 and left 12 gives 40012. This holds while left stays below 1000, as it does
    // on a page 360 wide.
    const sockets = await page
      .locator('.socket:visible')
      .evaluateAll((list: HTMLElement[]) => list.map((one) => one.offsetTop * 1000 + one.offsetLeft));
    expect(sockets, 'in their order').toEqual([...sockets].sort((a, b) => a - b));
    for (let i = 0; i < 2; i++) {
      await page.getByRole('button', { name: button }).tap();
      await expect.poll(() => page.locator('.bag-item.active:visible').innerText()).toContain('匕首13');
      const shows = () =>
        page.locator(`.bench-piece:visible ${gift}`).evaluate((lines) => {
          // The lines must lie wholly inside the box of the piece, or the player would have to
          // scroll to see the result.
          const box = lines.closest('.bench-piece')!.getBoundingClientRect();
          const { top, bottom } = lines.getBoundingClientRect();
          return top >= box.top && bottom <= box.bottom;
        });
      await expect.poll(shows).toBe(true);
    }
    // After two tries the dagger stands exactly where it stood before it was chosen.
    await expect.poll(() => dagger.boundingBox()).toEqual(before);
  },
);

test('who reforges pieces with souls sees the name of what the last one has become', async () => {
  const page = await openPage({ width: 360, height: 640 });
  const play = smithy({ 尖牙: 99, 铁片: 99, 铜锭: 99 });
  play.data.order = 2;
  play.data.bag.push(createPiece({ name: '利齿匕首' }));
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '锻造台');
  await tap(page, '重铸', 'tab');
  await piece(page, '利齿匕首');
  for (let i = 0; i < 3; i++) await tap(page, '重铸');
  // The mark has to occur twice in one message: for the soul that is gone and for the one that
  // came.
  await told(page).toMatch(/你重铸了.*【附灵：.*【附灵：/);
  const message = (await page.locator('.on-top .msg').last().boundingBox())!;
  const name = (await page.locator('.bench-piece h2').boundingBox())!;
  // The lower edge of the message must lie above the name, or it would cover it.
  expect(message.y + message.height).toBeLessThan(name.y);
});

test.each(['quick', 'slow'])('a %s second tap low in the list reforges no piece', async (pace) => {
  const page = await openPage();
  const play = smithy({ 尖牙: 5, 铁片: 5, 铜锭: 1 });
  // The spear goes to the front, where it can be tapped without scrolling; the 40 daggers fill the
  // list down to its lower edge.
  play.data.bag.unshift(createPiece({ name: '石矛' }));
  for (let i = 0; i < 40; i++) play.data.bag.push(createPiece({ name: '利齿匕首', quality: 3 }));
  await play.toPage(page);
  await tap(page, '回家');
  await facility(page, '锻造台');
  await tap(page, '重铸', 'tab');
  const button = page.getByRole('button', { name: '重铸' });
  // Nothing forges a spear anew.
  await tap(page, /^石矛/);
  await button.waitFor({ state: 'hidden' });
  // Measured while the button is hidden. The first tap, 20 pixels above the lower edge, chooses a
  // dagger and brings the button; the second comes down on the same spot.
  const { x, y, width, height } = (await page.locator('.forge .bench-list').boundingBox())!;
  const tapTwice = () => hit(page, x + width / 2, y + height - 20, 2);
  await (pace === 'quick' ? inOneRow(page, tapTwice) : tapTwice());
  await button.waitFor();
  // All 5 are still there, so nothing was spent. Waiting for the button first makes sure that a
  // dagger was chosen at all.
  await expect.poll(() => page.locator('.forge .win-foot').innerText()).toContain('5/5');
});

const places = [
  '锻造台',
  '附魔台',
  '镶嵌台',
  '符文法阵',
  '装备打孔器',
  '溶解室',
  '洗涤室',
  '元素实验室',
  '锤炼台',
  '欺诈工作台',
];

test('a thumb can use every place on the smallest phone', async () => {
  const page = await openPage({ width: 320, height: 568 });
  const play = smithy({ 欺诈宝石: 1, 神性结晶: 12_345, la: 123, 碎裂的红宝石: 12_345 });
  // Twelve sockets, a long name and large numbers take up the most room on the narrow screen.
  const hole = Array(12).fill(null);
  const showName = '无坚不摧之远古巨龙利齿匕首';
  play.data.bag.push(createPiece({ name: '利齿匕首', hole, showName, level: 2 }));
  play.data.variationNum = 123_456_789;
  play.conf.homeNum = 3;
  await play.toPage(page);
  await tap(page, '回家');
  for (const place of places) {
    await facility(page, place);
    // Looked over twice: as the place opens, and again with a piece chosen, which brings more into
    // the window.
    expect(await page.evaluate(findFaults), place).toEqual([]);
    // The pieces to choose from are under this tab, while the other places show theirs at once.
    if (place === '锻造台') await page.getByRole('tab', { name: '重铸' }).tap();
    await page.locator('.win:not([hidden]) .bag-item').last().tap();
    expect(await page.evaluate(findFaults), place).toEqual([]);
    await shut(page);
  }
});
