/*
 * Plays dungeons from entry to exit and checks what the player brings home. Each test starts at
 * atHome, enters with toDungeon and then fights, dies, resets, reloads or leaves, and most results
 * are read from play.data, the record that these calls change. Prepared draws and answers are used
 * up in order, so they have to be queued before the call that needs them.
 */
import { expect, test } from 'vitest';
import { battleWin } from '../src/battle/win';
import { getPassMin } from '../src/core/dates';
import { session } from '../src/core/session';
import { monsterCfgs, terrainElements } from '../src/core/tables';
import { die } from '../src/death/death';
import { getNumByBag } from '../src/items/bag';
import { getMonsterRunes } from '../src/items/inlays';
import { clickLeaveDungeon, leaveDungeon, reloadDungeon, toDungeon } from '../src/monsters/dungeons';
import { timeLapses } from '../src/world/clock';
import { contentsHere } from '../src/world/grid';
import { newGame } from './game';

/** A home on the first world, from which dungeons are entered. */
function atHome(scene: Parameters<typeof newGame>[0] = {}) {
  const play = newGame(scene);
  const { world } = play.data;
  Object.assign(world, { nextPoint: [0, 0], home: { ...world.home, location: [3, 4] } });
  play.data.location = [3, 4];
  return play;
}

/** Beats a monster, with the time that a victory takes. */
function beat(play: ReturnType<typeof newGame>, name: string) {
  play.fight(name);
  battleWin();
  play.wait(100);
}

test('an endless dungeon keeps to its first monster, and pays when the player leaves', () => {
  const play = atHome({ level: 90 });
  const { world } = play.data;
  toDungeon('后院');
  expect(play.data).toMatchObject({ inDungeon: true, location: [0, 0], map: [['花园']] });
  const bag = play.data.bag.length;
  // Four victories raise the dungeon from level 1 to 5, which the LV5 further down confirms. The
  // bag must not grow meanwhile, because the drops are paid out on leaving.
  for (const _ of '1234') beat(play, '赤土龙龟');
  expect(play.data.bag).toHaveLength(bag);
  expect(contentsHere()?.monsterList).toEqual(['赤土龙龟(LV5)']);

  // With 1 HP left, the later comparison with maxHp proves that leaving heals.
  Object.assign(play.data, { hp: 1, luck: 0 });
  // Luck with its own drops and with runes and gems, not with the scrap that comes last.
  const lucky = [...monsterCfgs.row('赤土龙龟').items, ...getMonsterRunes('神话', 45)];
  // One high draw is queued for each possible drop. It also picks the top of a range, so the
  // shells come to 5 + 6 = 11.
  play.draw(...lucky.map(() => 0.999));
  leaveDungeon();
  expect(play.data).toMatchObject({ inDungeon: false, dungeonKilled: [], dungeonLevel: 1, location: [3, 4] });
  // toBe compares identity: the player returns to the very world object that he left, not to a
  // copy.
  expect(play.data.world).toBe(world);
  expect(play.data.hp).toBe(play.data.maxHp);
  expect(play.data.killedLevels).toEqual({ 赤土龙龟: 4 });
  // 2 to 5 shells, and 6 more for the three levels above the first.
  expect(getNumByBag('龙龟碎壳')).toBe(11);
  const told = play.log.find((line) => line.startsWith('你在后院中获得了：'));
  expect(told).toContain('龙龟碎壳*11');
  // Gems of level 45, from a monster of level 30.
  expect(told).toContain('完美的红宝石*1');
  expect(told).not.toMatch(/\*(0|-)/);
});

test('who dies in an endless dungeon leaves it, rewarded, healed and mounted; elsewhere death is death', () => {
  const play = atHome({ bag: { '坐骑：独角兽': 1 } });
  play.data.mount = play.held('坐骑：独角兽');
  play.data.mount.quality = 3;
  toDungeon('自制');
  play.fight('狼');
  // The maximum is spoilt as well, so the 200 HP expected below cannot come from filling up to the
  // stored maxHp.
  Object.assign(play.data, { hp: -50, maxHp: -50, san: 0 });
  expect(die('狼杀死了你')).toBe(false);
  expect(play.conf.dieLog).toEqual([]);
  expect(play.data).toMatchObject({ inDungeon: false, battleMonster: null, hp: 200 });
  expect(play.data.killedLevels).toEqual({});
  expect(play.data.mount).toBe(play.held('坐骑：独角兽'));
  timeLapses(30);
  expect(session.isDie).toBe(false);
  toDungeon('自制');
  Object.assign(play.data, { hunger: 0, water: 0, hp: 1 });
  // Here death comes from hunger as time passes, without a direct call of die, and must lead home
  // just the same.
  timeLapses(600);
  expect(play.conf.dieLog).toEqual([]);
  expect(play.data.inDungeon).toBe(false);
  // The counterpart: in this dungeon a death does not carry the player out, so inDungeon stays
  // true.
  toDungeon('深渊');
  play.data.hp = 0;
  die('狼杀死了你');
  expect(play.data.inDungeon).toBe(true);
});

test('a dungeon starts anew for one shard from the bag, as if the player had gone home and back', () => {
  const play = atHome({ bag: { 时空碎片: 1 } });
  toDungeon('深渊');
  beat(play, '扭曲邪物');
  expect(contentsHere()?.monsterList).not.toContain('扭曲邪物');
  const { date } = play.data;
  // The no is used up by the first reset, which must cost nothing. The second reset goes through
  // and spends the only shard, so the third one fails for lack of it.
  play.answer(false);
  reloadDungeon();
  expect(getNumByBag('时空碎片')).toBe(1);
  play.data.hp = 50;
  reloadDungeon();
  // Unlike leaving an endless dungeon, a reset does not heal.
  expect(play.data.hp).toBe(50);
  expect(contentsHere()?.monsterList).toContain('扭曲邪物');
  expect(getPassMin(date, play.data.date)).toBe(10);
  expect(play.data.worlds.map(({ name }) => name)).toEqual(['孤岛']);
  reloadDungeon();
  expect(play.floating.at(-1)).toBe('缺少时空碎片');
});

test.each([
  ['leaves', clickLeaveDungeon],
  ['resets', reloadDungeon],
])('who %s a dungeon is asked where the way would kill him', (_, act) => {
  // The shard makes sure that the reset stops at the question and not at a missing price.
  const play = atHome({ bag: { 时空碎片: 1 } });
  toDungeon('深渊');
  // Hunger strikes every 15 minutes: once more before he is home.
  timeLapses(5);
  Object.assign(play.data, { hp: 1, hunger: 0, water: 0 });
  const before = structuredClone(play.data);
  play.answer(false);
  act();
  expect(play.asked).toEqual([expect.stringContaining('将导致死亡')]);
  expect(play.data).toEqual(before);
});

test.each([
  [['后院'], true],
  [['深渊', '后院'], false],
])('whoever enters %j is told of endless dungeons: %s', (names, isTold) => {
  atHome();
  for (const name of names) {
    toDungeon(name);
    // The last dungeon is not left, so the pages read below are those the player sees on entering
    // it. In the second row the same endless dungeon is entered after another one, and nothing is
    // told.
    if (name !== names.at(-1)) leaveDungeon();
  }
  expect(session.say.pages.some((page) => page.includes('无限副本'))).toBe(isTold);
});

test('a game that was left in a dungeon goes on there, and the way home is open', async () => {
  const play = atHome();
  toDungeon('深渊');
  await play.save();
  await play.reload();
  expect(play.data).toMatchObject({ inDungeon: true, map: [['血战']], location: [0, 0] });
  // Leaving right after a reload works only if the way back was saved along with the dungeon.
  leaveDungeon();
  expect(play.data).toMatchObject({ inDungeon: false, location: [3, 4] });
  expect(play.data.world).toMatchObject({ name: '孤岛', home: { location: [3, 4] } });
}, 20_000);

test('the bosses of the stage come a second after the game has opened', () => {
  const play = atHome();
  // The stage is still empty at this moment, so the dungeon must not be entered before the second
  // has passed.
  expect(terrainElements.row('舞台').monster).toEqual({});
  play.wait(1000);
  toDungeon('自制');
  expect(contentsHere()?.monsterList).toEqual(
    ['永恒史莱姆', '星辰之神', '时间之神', '大魔术师', '财阀哥布林'].map((name) => `${name}(LV1)`),
  );
});
