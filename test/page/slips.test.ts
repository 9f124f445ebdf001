/*
 * Checks that taps and key presses beyond the one that was meant do nothing unwanted when the page
 * changes beneath them: a window opens, a list moves up, a fight begins or ends. A test sets up a
 * game, brings it to a page and sends the surplus input with drum, or with hit inside inOneRow
 * where the pace matters. hit takes coordinates measured beforehand, so that later taps fall on
 * whatever has come to lie there. Several tests then tap or press once more outside the row to
 * show that deliberate input still works.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { settleHome } from '../../src/home/home';
import { createNewNpc } from '../../src/residents/people';
import { freshWorld } from '../../src/world/generate';
import { newGame } from '../game';
import { drawn, drum, facility, hit, inOneRow, letAllCome, openPage, shut, tap } from './browser';

/**
 * The last visible match in document order, looked up anew whenever the locator is used. exact
 * holds for strings; a regular expression matches as it is written.
 */
const named = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();
const text = (page: Page, where: string) => page.locator(where).innerText();

test('a thumb that taps too often does once what it meant, and nothing else', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame({
    bag: { 虚空粉尘: 2000, 石头: 9, 木斧: 1, 石斧: 1, 时空粉尘: 9, 赐福神力: 3, 神性结晶: 10, 弑神之证: 1 },
  });
  settleHome();
  const { data } = play;
  data.world.home.level = 3;
  const next = freshWorld(1);
  next.home.location = [3, 3];
  data.worlds.push(next);
  for (const axe of ['木斧', '石斧']) play.held(axe).endurance = 1;
  await play.toPage(page);

  await tap(page, '回家');
  // The first three taps leave the level at 3 and the next three raise it by one, not by two or
  // three.
  await drum(named(page, '升级'), 3);
  expect(await text(page, '.home h2')).toContain('家(等级3)');
  await drum(named(page, '升级'), 3);
  expect(await text(page, '.home h2')).toContain('家(等级4)');

  await facility(page, '虚空修复器');
  await drum(named(page, '修复').first(), 3);
  expect(await text(page, '.void-fix')).toContain('已修复');
  // Both axes were worn down to 1. One button must be left for the other axe, which a second tap
  // that counted would have mended as well.
  expect(await page.locator('.void-fix').getByRole('button', { name: '修复', exact: true }).count()).toBe(1);
  await shut(page, 'void-fix');

  await facility(page, '仓库');
  await tap(page, '移动所有');
  await drum(page.locator('.store-side .bag-item').first(), 3);
  expect(await page.getByRole('region', { name: '仓库' }).locator('.bag-item:visible').count()).toBe(1);
  await shut(page, 'store');

  await facility(page, '元素实验室');
  // Here every tap is meant: four taps put in four.
  await drum(page.locator('.elemental-win .bag-item').first(), 4);
  expect(await text(page, '.portion')).toContain('*4');
  await shut(page, 'elemental-win');

  await facility(page, '传送门');
  await drum(page.locator('.portal .entry').first(), 3);
  // One journey and no more: the player stands at the other world's home, half an hour has gone
  // by, and no tap has opened a window there.
  expect(await text(page, '.map-name')).toContain('[3,3]');
  expect(await text(page, '.date')).toContain('08:30');
  expect(await page.locator('.win:visible').count()).toBe(0);
});

// The tile, the milliseconds between taps, and how many taps after the win must do nothing: 5 at
// 200 ms and 2 at 500 ms both fill a second.
test.each([
  ['空手', 200, 5],
  ['空手', 500, 2],
  // It may be over before the last tap in it.
  ['自动攻击', 500, 1],
])(
  'who fights by %s and taps every %i ms does nothing to what lies beneath for a second after he has won',
  async (tile, apart, leftOver) => {
    const page = await openPage();
    const play = newGame({ level: 30, is: { atk: 2 }, here: ['史莱姆'] });
    play.conf.showAutoBattle = true;
    await play.toPage(page);
    await page.locator('.thing.monster').tap();
    const { x, y } = (await page.locator('.battle-tile', { hasText: tile }).boundingBox())!;
    const tapOn = async () => {
      // Taps by place, as the tile goes with the fight and the same spot then belongs to the page
      // beneath.
      while (await page.locator('.battle').isVisible()) await hit(page, x + 20, y + 20);
      await expect.poll(() => text(page, '.date')).toContain('08:20');
      const see = async () => [await text(page, '.date'), await page.locator('.win:visible').count()];
      const won = await see();
      await hit(page, x + 20, y + 20, leftOver);
      expect(await see()).toEqual(won);
      // The pause ends too: at least one of two more taps has to change the date or open a window.
      await hit(page, x + 20, y + 20, 2);
      expect(await see()).not.toEqual(won);
    };
    await inOneRow(page, tapOn, apart);
  },
);

/** Whatever the player does next, he is ambushed. Then his weapon lies above the end of 探索, where `explore` taps. */
async function openAmbush() {
  const page = await openPage();
  await letAllCome(page);
  const play = newGame({ is: { atk: 0 } });
  await play.alter((game) => {
    game.safeRun = false;
  });
  await play.toPage(page);
  const { x, y, width, height } = (await page.locator('.search').boundingBox())!;
  const explore = (times = 1) => hit(page, x + width - 30, y + height / 2, times);
  const countBlows = () => page.locator('.battle-log p', { hasText: '你使用' }).count();
  return { page, explore, countBlows };
}

test.each([200, 500])('who taps every %i ms strikes a second after an ambush', async (apart) => {
  const { page, explore, countBlows } = await openAmbush();
  const tapOn = async () => {
    // At 200 ms these are 6 taps, at 500 ms 3: the first meets the ambush, and those of the
    // following second must strike no blow. The next one must.
    await explore(1 + Math.floor(1000 / apart));
    expect([await page.locator('.battle').isVisible(), await countBlows()]).toEqual([true, 0]);
    await explore();
    expect(await countBlows()).toBe(1);
  };
  await inOneRow(page, tapOn, apart);
});

test('who is ambushed on a step and taps on elsewhere does nothing in a fight that he has not seen yet', async () => {
  const { page, explore, countBlows } = await openAmbush();
  const step = (await page.locator('.to-map .left').boundingBox())!;
  const goOn = async () => {
    // The step brings on the ambush; the tap 300 ms later falls where the weapon now lies and must
    // not strike.
    await hit(page, step.x + 20, step.y + 20);
    await explore();
    expect([await page.locator('.battle').isVisible(), await countBlows()]).toEqual([true, 0]);
  };
  await inOneRow(page, goOn, 300);
  await explore();
  await expect.poll(countBlows).toBe(1);
});

test('when one thumb wins, the other does nothing to what lies beneath', async () => {
  const page = await openPage();
  const play = newGame({ is: { atk: 1e6 } });
  play.fight('狼');
  await play.toPage(page);
  const { x, y } = (await named(page, /^空手/).boundingBox())!;
  const strike = async () => {
    await hit(page, x + 20, y + 20);
    await page.locator('.battle').waitFor({ state: 'hidden' });
    const search = (await page.locator('.search').boundingBox())!;
    await hit(page, search.x + 20, search.y + 20);
  };
  await inOneRow(page, strike, 300);
  // 08:20 is the time after the fight alone; an exploration would have moved it on.
  expect(await text(page, '.date')).toContain('08:20');
});

test('who taps the same spot of the map walks on with each tap, as far as its edge', async () => {
  const page = await openPage();
  const play = newGame();
  play.data.location = [11, 10];
  await play.toPage(page);
  await tap(page, '地图');
  const { x, y, width } = (await page.locator('.map-div').boundingBox())!;
  // The map has twenty columns. x 12 is the thirteenth, with its middle at 12.5 cells; y counts
  // from the bottom, so that y 10 is the tenth row from the top, with its middle at 9.5.
  const cell = width / 20;
  // A finger misses its cell from afar.
  await page.touchscreen.tap(x + 12.5 * cell, y + 9.5 * cell);
  const right = (await page.locator('[point="12,10"]').boundingBox())!;
  // Twice four taps: eight steps from 11 reach 19, the last column.
  for (const apart of [333, 500]) await inOneRow(page, () => hit(page, right.x + 20, right.y + 20, 4), apart);
  await shut(page, 'map-win');
  expect(await text(page, '.map-name')).toContain('[19,10]');
});

test.each(['.to-map', '.move-keys'])('who walks by %s goes on over any terrain', async (pad) => {
  const page = await openPage();
  const play = newGame();
  // Columns alternate between grassland and forest, so every step to the left enters another
  // terrain.
  for (const row of play.data.map) for (const x of row.keys()) row[x] = x % 2 ? '森林' : '草原';
  await play.toPage(page);
  if (pad === '.move-keys') await tap(page, '移动键盘');
  await drum(page.locator(`${pad} .left`), 4);
  expect(await text(page, '.map-name')).toContain('[6,10]');
});

test('a tap too many opens no keyboard', async () => {
  const page = await openPage();
  const play = newGame({ bag: { 木材: 5 }, is: { attrPoint: 2 } });
  play.conf.splitAttrBar = true;
  await play.toPage(page);
  // On a phone the keyboard comes up when an input gets the focus, so the focus is what is tested.
  const isTyping = () => page.evaluate(() => document.activeElement?.tagName === 'INPUT');
  await drum(named(page, /^制作/), 2);
  expect(await isTyping()).toBe(false);
  await shut(page, 'work');
  await tap(page, '物品');
  await drum(page.locator('[data-attr="atk"]'), 3);
  expect(await isTyping()).toBe(false);
  // A tap on purpose does reach the input, which shows that isTyping can tell the difference.
  await page.locator('.bag input').tap();
  expect(await isTyping()).toBe(true);
});

test('a sheet that shrinks under a thumb that taps too often stays open', async () => {
  const page = await openPage();
  await newGame({ bag: { 浆果: 2 } }).toPage(page);
  await tap(page, '物品');
  await page.locator('.bag-item').tap();
  await drum(named(page, '上锁'), 3, { x: 20, y: 18 });
  expect(await page.locator('.item-use-win').isVisible()).toBe(true);
});

test('a tap too many on a name in the codex presses nothing on its page', async () => {
  const page = await openPage();
  const asked: string[] = [];
  page.on('dialog', (dialog) => {
    asked.push(dialog.message());
    void dialog.dismiss();
  });
  await newGame().toPage(page);
  await tap(page, '系统');
  await tap(page, '图鉴');
  await tap(page, '物品', 'tab');
  // There the page offers to have all such things thrown away.
  await drum(page.locator('.cybernet-item').nth(3), 3, { x: 130, y: 30 });
  expect(asked).toEqual([]);
});

test('a tap too many on a task of the guide opens no other, although its text moves the list', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await tap(page, /^任务/);
  await tap(page, /^第1章/, 'tab');
  await drum(named(page, '常见问题'), 3, { x: 40, y: 32 });
  expect(await text(page, '.guide-detail h3')).toContain('常见问题');
});

test('who accepts an errand with a tap too many keeps what it asks for', async () => {
  // Just the three herbs that the errand needs, so it could be handed in at once. The reward
  // button comes up where 领取任务 was; the surplus taps must not press it, and it must still be there
  // at the end.
  const page = await openPage();
  const play = newGame({ bag: { 草药: 3 } });
  const npc = createNewNpc('冒险者');
  const errand = {
    type: '收集',
    target: '草药',
    need: 3,
    now: 0,
    exp: 9,
    gold: 9,
    evil: 0,
    text: '',
    index: 1,
  };
  const state = { isLoopTask: false, over: false, geted: false };
  Object.assign(npc, { name: '冒险者玛莎', location: [10, 10], task: { ...errand, ...state } });
  play.data.world.npcs = [npc];
  await play.toPage(page);
  await tap(page, '冒险者玛莎');
  await tap(page, '任务');
  await drum(named(page, '领取任务'), 3);
  expect(await named(page, '领取奖励').isVisible()).toBe(true);
});

test('an automatic attack ends for a thumb that taps on, and then that can run', async () => {
  const page = await openPage();
  const play = newGame();
  play.conf.showAutoBattle = true;
  // Health of 1e6 and no attack keep the wolf from dying or killing the player before he runs.
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 0 });
  await play.toPage(page);
  const attacks = page.locator('.stop-auto-battle');
  const tapOn = async (tile: string, until: () => Promise<unknown>) => {
    const { x, y } = (await page.locator('.battle-tile', { hasText: tile }).boundingBox())!;
    // Looks before each tap and gives up after 30, so that the expectation behind it fails instead
    // of the loop running on.
    for (let taps = 0; taps < 30 && !(await until()); taps++) await hit(page, x + 20, y + 20);
  };
  await inOneRow(
    page,
    async () => {
      await tapOn('自动攻击', () => attacks.isVisible());
      await tapOn('自动攻击', () => attacks.isHidden());
      expect(await attacks.isVisible()).toBe(false);
      await tapOn('自动攻击', () => attacks.isVisible());
      // The attack has been started again, so the taps on 逃跑 meet it while it runs.
      await tapOn('逃跑', () => page.locator('.battle').isHidden());
      expect(await page.locator('.battle').isVisible()).toBe(false);
    },
    350,
  );
});

test.each([1, 2])('a tap too late to stop an attack that %i taps began strikes no more', async (taps) => {
  const page = await openPage();
  const play = newGame({ is: { atk: 50, hp: 1000, maxHp: 1000 } });
  play.conf.showAutoBattle = true;
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 50 });
  await play.toPage(page);
  const tile = page.locator('.battle-tile.hand');
  const { x, y } = (await tile.boundingBox())!;
  const auto = (await page.locator('.battle-tile', { hasText: '自动攻击' }).boundingBox())!;
  const enemy = () => text(page, '.battle-enemy');
  const tooLate = async () => {
    await hit(page, auto.x + 20, auto.y + 20, taps);
    // The log line tells that the attack has ended. A tap that was still meant to stop it now
    // falls on the weapon 300 ms later and must leave the enemy's display unchanged.
    await page.locator('.battle-log p', { hasText: '停止自动攻击' }).waitFor();
    const before = await enemy();
    await hit(page, x + 20, y + 20);
    expect(await enemy()).toBe(before);
  };
  await inOneRow(page, tooLate, 300);
  const before = await enemy();
  await tile.tap();
  await expect.poll(enemy).not.toBe(before);
});

test('what opens under a thumb that taps twice a second takes none of its taps', async () => {
  const page = await openPage();
  const play = newGame();
  settleHome();
  play.data.world.home.level = 6;
  await play.toPage(page);
  const { x, y } = (await named(page, /^回家/).boundingBox())!;
  // The first tap opens the home, and the other two, at 500 and 1000 ms, land on what has opened.
  await inOneRow(page, () => hit(page, x + 20, y + 20, 3), 500);
  expect(await page.locator('.win:visible h2').allInnerTexts()).toEqual(['家(等级6)']);
  // Who has looked meanwhile is heard.
  await page.touchscreen.tap(x + 20, y + 20);
  await expect.poll(() => page.locator('.win:visible').count()).toBe(2);
});

test('what covers the page while a save is read takes no tap before it can be seen', async () => {
  const page = await openPage();
  const isVisible = await page.evaluate(async () => {
    const cover = document.querySelector<HTMLElement>('.start-warning')!;
    cover.hidden = false;
    // Visibility counts, not the hidden attribute: an element whose visibility is hidden takes no
    // taps even when it is laid out.
    const isShown = () => getComputedStyle(cover).visibility === 'visible';
    const atOnce = isShown();
    await Promise.all(cover.getAnimations().map((animation) => animation.finished));
    return [atOnce, isShown()];
  });
  expect(isVisible).toEqual([false, true]);
});

test('a key that is pressed too often does nothing to what comes into focus by itself', async () => {
  const page = await openPage({ width: 1000 });
  await newGame({ bag: { 木材: 5, 石头: 5 } }).toPage(page);
  await named(page, /^物品/).click();
  await named(page, /^木材/).click();
  await named(page, '丢弃全部').focus();
  await inOneRow(page, async () => {
    // The first press throws the wood away and the focus moves to the stones by itself; the other
    // eleven must not open them, so one window stays.
    for (let presses = 0; presses < 12; presses++) {
      await page.keyboard.press('Enter');
      await drawn(page);
    }
  });
  await expect.poll(() => page.locator(':focus').innerText()).toContain('石头');
  expect(await page.locator('.win:visible').count()).toBe(1);
});

test('who strikes by key begins no other fight when he has won', async () => {
  const page = await openPage({ width: 1000 });
  await newGame({ is: { atk: 1e6 }, here: ['史莱姆'] }).toPage(page);
  await page.locator('.thing.monster').first().click();
  await named(page, /^空手/).focus();
  const strike = async () => {
    await page.keyboard.press('Enter');
    // The win puts the focus on the next slime. The two presses that follow fall on it within the
    // row and must not start a fight.
    await expect.poll(() => page.locator(':focus').innerText()).toContain('史莱姆');
    await page.keyboard.press('Enter');
    await drawn(page);
    await page.keyboard.press('Enter');
    await drawn(page);
    expect(await page.locator('.battle').isVisible()).toBe(false);
  };
  await inOneRow(page, strike, 500);
  // After the row, the same key on the same slime does begin one.
  await page.keyboard.press('Enter');
  await page.locator('.battle').waitFor();
});
