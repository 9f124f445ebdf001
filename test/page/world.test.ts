/*
 * Tests the main screen and the map with real taps at real places, on screens from small phones to
 * a desktop. grassland builds a quiet cell whose contents the tests change before toPage hands the
 * game over. One group measures a spot, taps it several times within inOneRow, and reads the clock
 * to learn whether a tap slipped onto something else. The other group uses findOutOfReach to list
 * the buttons that are covered, cut off or outside the screen, first on the plain screen and then
 * with more of it unfolded.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { mapConfig } from '../../src/core/tables';
import { createPiece } from '../../src/items/piece';
import { setShowMap } from '../../src/world/grid';
import { newGame } from '../game';
import { enlargeText, hit, inOneRow, letAllCome, openPage } from './browser';

/** A grassland with grass to gather, the way to the next world one step to the right, and nobody who dares to attack. */
function grassland() {
  const play = newGame({ level: 30 });
  const { data } = play;
  // The game's own time, not that of the computer. It dates the resources below as fresh, 浆果丛 too,
  // though none stands here.
  const now = data.date.getTime();
  data.world.mapElements['10,10'] = {
    elementList: ['草丛', '草丛', '石块'].map((name) => createPiece({ name })),
    monsterList: [],
    renderDates: { 草丛: now, 浆果丛: now, 石块: now },
    losts: [],
  };
  // The way out is kept twice, in the world and in the game itself; whoever moves it has to set
  // both.
  Object.assign(data.world, { pass: true, nextPoint: [11, 10] });
  data.nextPoint = [11, 10];
  data.maps[1] = mapConfig[1][0];
  // The row comes first here, then the column: this is the place [11, 10], to the right of the
  // player at [10, 10].
  data.map[10][11] = '地底';
  setShowMap();
  // Makes one more place known, which the test of the flag selects on the map.
  data.world.showMap['11,9'] = 1;
  return play;
}

/** Taps as a finger does: on something large enough that nothing covers. */
async function tap(target: Locator) {
  await target.waitFor();
  const room = async () => {
    const { width, height } = (await target.boundingBox())!;
    return Math.min(width, height);
  };
  // The shorter side counts: a button of 200 × 30 has room for 30 and fails. The half pixel below
  // 44 allows for rounding.
  await expect.poll(room, { message: `finger's room on ${target}` }).toBeGreaterThanOrEqual(43.5);
  await target.tap();
}

const read = (page: Page, name: string) => expect.poll(() => page.locator(name).first().innerText());

test('a thumb explores, gathers, sweeps, walks, and leaves for the next world', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  await read(page, '.date').toContain('08:00');
  await tap(page.locator('.search'));
  await read(page, '.date').toContain('08:30');

  await read(page, '.cell').toContain('缺木镐');
  await tap(page.locator('.element').first());
  await read(page, '.body-log').toMatch(/^采集草丛,获得：纤维/);
  await read(page, '.element').toContain('草丛(2)');
  await tap(page.locator('.gather-all'));
  await tap(page.getByRole('button', { name: '草丛(10分钟)' }));
  // Half an hour to explore, 2 minutes for the grass gathered by hand and 10 for the rest make
  // 08:42.
  await read(page, '.date').toContain('08:42');
  await tap(page.locator('.mop-up .win-close-title'));
  expect(await page.locator('.cell').innerText()).not.toContain('草丛');

  await tap(page.locator('.map-btn-box'));
  await tap(page.locator('.move-keys .left'));
  await read(page, '.map-name').toContain('[9,10]');
  // Two steps, from [9,10] back over the start to [11,10], where the way out lies.
  await tap(page.locator('.move-keys .right'));
  await tap(page.locator('.move-keys .right'));
  await tap(page.getByRole('button', { name: '前往地底' }));
  await read(page, '.map-name').toMatch(/^地底/);
});

test('a thumb that gathers in one place never slips to something else; once it rests, gaps close', async () => {
  const page = await openPage();
  const play = grassland();
  // With the juice goes a line above.
  play.data.guozhiTime = play.data.date.getTime() + 5 * 60_000;
  await play.toPage(page);
  const stones = page.locator('.element', { hasText: '石块' });
  const place = await stones.boundingBox();
  const first = (await page.locator('.element').first().boundingBox())!;
  await read(page, '.times').toContain('5分钟');
  await inOneRow(page, async () => {
    await hit(page, first.x + 20, first.y + 20, 8);
    await expect.poll(() => page.locator('.element').count()).toBe(1);
    // All the grass takes 12 minutes, well past the end of the juice. Taps that are left over hit
    // the empty place.
    await read(page, '.date').toContain('08:12');
    await read(page, '.times').not.toContain('🍺');
    // Grass and juice line are both gone, yet the stones haven't moved. Only after the row do they
    // go up to where the grass began.
    expect(await stones.boundingBox()).toEqual(place);
  });
  await expect.poll(() => stones.boundingBox()).toEqual(first);
});

test('who has read back in the log sees what his next tap brings', async () => {
  const page = await openPage({ height: 640 });
  await grassland().toPage(page);
  await read(page, '.body-log').toContain('欢迎');
  const log = page.locator('.body-log');
  await log.evaluate((box) => box.scrollTo(0, box.scrollHeight));
  await tap(page.locator('.search'));
  await read(page, '.date').toContain('08:30');
  // The newest entry stands at the top, so the log must have gone back there from its end.
  await expect.poll(() => log.evaluate((box) => box.scrollTop)).toBe(0);
});

test('a second tap where the large pad was folded explores nothing', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  await tap(page.locator('.map-btn-box'));
  const { x, y } = (await page.locator('.shrink').boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 20, 2));
  await read(page, '.date').toContain('08:00');
  // The same spot tapped later does explore. This proves that the button lies there, and that the
  // second quick tap was held back.
  await hit(page, x + 20, y + 20);
  await read(page, '.date').toContain('08:30');
});

test('two quick taps on the world beside a sheet only close it', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  // Measured before the sheet opens, since the taps are meant for the grass that lies beside it.
  const grass = (await page.locator('.element').first().boundingBox())!;
  await tap(page.locator('.gather-all'));
  await page.locator('.mop-up').waitFor();
  await inOneRow(page, () => hit(page, grass.x + 20, grass.y + 20, 2));
  await page.locator('.mop-up').waitFor({ state: 'hidden' });
  // The first tap closes the sheet; had the second reached the grass, the clock would have moved.
  await read(page, '.date').toContain('08:00');
});

test('two quick taps on a filter that moves away begin no fight with the monster beneath it', async () => {
  const page = await openPage({ width: 360, height: 640 });
  const play = grassland();
  play.data.world.mapElements['10,10'].monsterList = Array(14).fill('狼');
  await play.toPage(page);
  const people = page.locator('.cell-filter').getByText('NPC');
  await people.tap();
  await page.locator('.met').evaluate((list) => list.scrollTo(0, 0));
  // Measured after the list was scrolled back to its top, because scrolling moves the filter too.
  const { x, y } = (await people.boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 15, 2));
  await read(page, '.date').toContain('08:00');
  expect(await page.locator('.battle').isVisible()).toBe(false);
});

test('two quick taps on 拾取 do not lead home, though that takes its place', async () => {
  const page = await openPage();
  const play = grassland();
  // With the home on this very cell, its button takes the place of 拾取 as soon as the wood is
  // picked up.
  play.data.world.home.location = [10, 10];
  play.data.world.mapElements['10,10'].losts = [createPiece({ name: '木材' })];
  await play.toPage(page);
  await tap(page.locator('.map-btn-box'));
  const { x, y } = (await page.locator('.move-keys .get-losts').boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 20, 2));
  expect(await page.locator('.move-keys .get-losts').count()).toBe(0);
  expect(await page.locator('.home').isVisible()).toBe(false);
  // A single tap later opens the home, so its button was under the thumb all along.
  await hit(page, x + 20, y + 20);
  await page.locator('.home').waitFor();
});

test('two quick taps on the whole map only bring it closer; there they take two steps', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await grassland().toPage(page);
  await tap(page.locator('.map-menu-btn'));
  const place = () => page.locator('.map.location-map').getAttribute('point');
  const map = (await page.locator('.map-div').boundingBox())!;
  // The whole map shows 20 columns. The point at 9.5 and 10.5 cells is the middle of [9,10], just
  // left of the player.
  const size = map.width / 20;
  await inOneRow(page, () => hit(page, map.x + 9.5 * size, map.y + 10.5 * size, 2));
  expect(await place()).toBe('10,10');
  const left = (await page.locator('[point="9,10"]').boundingBox())!;
  await hit(page, left.x + 20, left.y + 20);
  // The map has moved along with the first step, so the same spot now shows the next cell to the
  // left, and the second step ends at [8,10].
  await inOneRow(page, () => hit(page, left.x + 20, left.y + 20));
  expect(await place()).toBe('8,10');
});

test('two quick taps lead to the next world, and the second does nothing there', async () => {
  const page = await openPage();
  await letAllCome(page);
  const play = grassland();
  // Puts the way out under the player's feet, so its button is there without a step.
  play.data.nextPoint = play.data.world.nextPoint = [10, 10];
  play.data.world.mapElements['10,10'].elementList = [];
  await play.toPage(page);
  const { x, y } = (await page.getByRole('button', { name: /^前往/ }).boundingBox())!;
  await inOneRow(page, async () => {
    await hit(page, x + 20, y + 20);
    await page.locator('.loading').waitFor({ state: 'hidden' });
    // The journey takes half an hour. The second tap comes only after the new world has been
    // drawn, still within the same row.
    await read(page, '.date').toContain('08:30');
    await hit(page, x + 20, y + 20);
  });
  await read(page, '.date').toContain('08:30');
});

/** The lowest resource that a finger can reach: where it lies, at its foot. Runs in the page. */
function findLowest() {
  // The function is sent to the browser as text, so it can use nothing that is defined outside it.
  const spots = [...document.querySelectorAll('.element')].map((element) => {
    const { left, width, bottom } = element.getBoundingClientRect();
    return { element, x: left + width / 2, y: bottom - 4 };
  });
  // Goes from the last resource backwards and takes the first whose spot, 4 pixels above its foot,
  // isn't covered. The one lowest in the document may lie outside the screen.
  const { x, y } = spots.findLast(({ element, x, y }) => element.contains(document.elementFromPoint(x, y)))!;
  return { x, y };
}

test.each([
  [320, 568],
  [360, 640],
  [375, 667],
])('at %i × %i px a thumb that gathers starts no fight, whoever comes', async (width, height) => {
  const page = await openPage({ width, height });
  await letAllCome(page);
  const play = grassland();
  const cell = play.data.world.mapElements['10,10'];
  cell.elementList = Array.from({ length: 9 }, () => createPiece({ name: '浆果丛' }));
  await play.toPage(page);
  await page.locator('.element').first().waitFor();
  for (let times = 0; times < 3; times++) {
    // Looked up again for each round, since the taps before it have changed the list.
    const { x, y } = await page.evaluate(findLowest);
    await inOneRow(page, () => hit(page, x, y, 8));
    // Monsters must have come, or the absence of a fight would prove nothing.
    expect(await page.locator('.thing.monster').count()).toBeGreaterThan(0);
    expect(await page.locator('.win:visible').count()).toBe(0);
  }
});

test('the map comes closer, keeps a flag, and takes the player along', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  page.on('dialog', (dialog) => void dialog.accept('好草'));
  const cell = (key: string) => page.locator(`.map[point="${key}"]`);

  await tap(page.locator('.map-menu-btn'));
  const whole = (await page.locator('.map-div').boundingBox())!;
  expect(whole.width, 'the whole map in sight').toBeLessThanOrEqual(390);
  await page.locator('.map-div').tap();
  // Possible only once the map is closer: on the whole map a cell is too small for the finger's
  // room that tap demands.
  await tap(cell('11,9'));
  await read(page, '.map-point').toBe('坐标：11,9');
  await tap(page.getByRole('button', { name: '标记选中位置' }));
  await expect.poll(() => cell('11,9').getAttribute('class')).toContain('flag');
  const size = await page.locator('.map-area').boundingBox();
  await tap(cell('11,9'));
  await tap(page.getByRole('button', { name: '查看选中位置' }));
  // Selecting the flagged place offers another button; the map must keep both its place and its
  // size.
  expect(await page.locator('.map-area').boundingBox(), 'no button more moves the map').toEqual(size);
  await tap(cell('10,9'));
  await expect.poll(() => cell('10,9').getAttribute('class')).toContain('location-map');
  await tap(page.locator('.map-win .win-close-title'));
  await read(page, '.map-name').toContain('[10,9]');
  await read(page, '.date').toContain('09:00');
});

/**
 * The buttons of the main screen's visible sections, without the list of what lies in the place,
 * which may be longer than the screen.
 */
const always = '.screen > section:not([hidden], .cell) button';
/** Which of these buttons a finger can't reach or the eye can't read, with or without scrolling. */
const findOutOfReach = (page: Page, buttons: string, scrolls = false) =>
  page.evaluate(
    ([buttons, scrolls]) => {
      const isReached = (button: Element) => {
        if (scrolls) button.scrollIntoView({ block: 'center' });
        const { left, right, top, bottom } = button.getBoundingClientRect();
        // What a finger would hit in the middle of the button. Outside the screen this is null,
        // which no button contains, so buttons above or below the edge fail as well.
        const hit = document.elementFromPoint((left + right) / 2, (top + bottom) / 2);
        // A label wider than its button is cut off; that counts as a fault even if the finger gets
        // there.
        return (
          left >= 0 && right <= innerWidth && button.contains(hit) && button.scrollWidth <= button.clientWidth
        );
      };
      return [...document.querySelectorAll(buttons)]
        .filter((button) => !isReached(button))
        .map((button) => button.textContent);
    },
    [buttons, scrolls] as const,
  );

test.each([
  [320, 568, 1.3],
  [360, 640, 1.3],
  [568, 320, 1.3],
  [320, 568, 2],
  [390, 844, 2],
])(
  '%i × %i px and letters %f times as large leave in reach what is always at hand, and a row of the place',
  async (width, height, factor) => {
    const page = await openPage({ width, height });
    const play = grassland();
    Object.assign(play.data, {
      dlcAutoKillMonster: true,
      dlcHandSave: true,
      hunger: 1,
      water: 1,
      weight: 98_765,
    });
    play.data.world.home.location = [10, 10];
    play.data.world.mythMonster = [{ name: '五首龙神', location: [3, 3], day: null, deathTime: null }];
    const cell = play.data.world.mapElements['10,10'];
    cell.elementList = Array.from({ length: 24 }, () => createPiece({ name: '草丛' }));
    cell.monsterList = ['史莱姆', '狼'];
    cell.losts = [createPiece({ name: '木材' })];
    await play.toPage(page);
    await page.locator('.search').waitFor();
    // Enlarged only after the screen stands, so there is text to enlarge.
    await enlargeText(page, factor);
    const buttons =
      ':is(.menu, .ks, .commands, .to-map, .move-keys):not([hidden]) button, .taken .thing:first-child';
    // Letters 1.3 times as large must leave everything in reach as it is; at twice the size the
    // player may scroll.
    expect(await findOutOfReach(page, buttons, factor > 1.5)).toEqual([]);
    // The same buttons are checked twice more, with the small map open and then with the large
    // pad, as each takes room from the rest.
    await page.locator('.show-mini-map').filter({ visible: true }).click();
    expect(await findOutOfReach(page, buttons, factor > 1.5)).toEqual([]);
    await page.locator('.map-btn-box').click();
    await page.locator('.move-keys').waitFor();
    expect(await findOutOfReach(page, buttons, factor > 1.5)).toEqual([]);
  },
);

test.each([
  [320, 568],
  [360, 640],
])(
  'at %i × %i px the small map leaves in sight what happens, and what hides somebody',
  async (width, height) => {
    const page = await openPage({ width, height });
    await grassland().toPage(page);
    await page.getByRole('checkbox', { name: '怪物' }).tap();
    await page.locator('.show-mini-map').filter({ visible: true }).tap();
    // The first one brings an achievement.
    for (let time = 0; time < 2; time++) await page.locator('.element').first().tap();
    await read(page, '.mini-map .newest').toContain('采集草丛');
    // The filter has to stay in reach while monsters are hidden, or the player couldn't bring them
    // back.
    expect(await findOutOfReach(page, '.mini-map > button, .cell-filter button')).toEqual([]);
    await page.getByRole('checkbox', { name: '怪物' }).tap();
    // With nothing hidden any more, the filter goes away in this quiet place.
    await expect.poll(() => page.locator('.cell-filter').count()).toBe(0);
  },
);

test('letters wider than the cells of the far map give way to its colours', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  await page.locator('.search').waitFor();
  await enlargeText(page, 2);
  await tap(page.locator('.map-menu-btn'));
  await expect
    .poll(() =>
      page
        .locator('.far > div')
        .first()
        .evaluate((row) => getComputedStyle(row).color),
    )
    .toBe('rgba(0, 0, 0, 0)');
});

test('each sign of the far map stands in its cell, with large letters too', async () => {
  const page = await openPage();
  await grassland().toPage(page);
  await page.locator('.search').waitFor();
  await enlargeText(page, 1.3);
  await tap(page.locator('.map-menu-btn'));
  await page.locator('.far').waitFor();
  const farthest = await page.locator('.far > div').evaluateAll((rows) =>
    rows.map((row) => {
      // A range around the twentieth sign of the row, at offset 19, because a single letter in a
      // text has no element that could be measured.
      const sign = document.createRange();
      sign.setStart(row.lastChild!, 19);
      sign.setEnd(row.lastChild!, 20);
      const { left, width } = row.getBoundingClientRect();
      // The distance in cells: in a row 360 pixels wide a cell has 18, and a sign that begins at
      // 342 gives 19. Letters that run too wide or too narrow add up to the largest error here, at
      // the end of the row.
      return (sign.getBoundingClientRect().left - left) / (width / 20);
    }),
  );
  expect(farthest).toHaveLength(20);
  for (const column of farthest) expect(Math.round(column)).toBe(19);
});

test.each([
  [320, 568],
  [375, 667],
  [390, 750],
  [480, 844],
  [780, 360],
  [1280, 800],
])('%i × %i px hold the whole main screen, and a monster beside much grass', async (width, height) => {
  const page = await openPage({ width, height });
  const play = grassland();
  Object.assign(play.data, { dlcAutoKillMonster: true, dlcHandSave: true });
  const cell = play.data.world.mapElements['10,10'];
  cell.elementList = Array.from({ length: 24 }, () => createPiece({ name: '草丛' }));
  cell.monsterList = ['史莱姆'];
  await play.toPage(page);
  await page.locator('.search').waitFor();
  // Further selectors are appended with their own comma; without them only the buttons that are
  // always there are checked.
  const faults = (others = '') => findOutOfReach(page, `${always}${others}`);
  // Counted first, because a monster that is missing would not show up among the faults.
  expect(await page.locator('.thing.monster').count()).toBe(1);
  expect(await faults(', .thing.monster')).toEqual([]);
  await page.locator('.show-mini-map').filter({ visible: true }).click();
  await page.locator('.mini-map').waitFor();
  expect(await faults()).toEqual([]);
  await page.locator('.map-btn-box').click();
  await page.locator('.move-keys').waitFor();
  expect(await faults()).toEqual([]);
});
