/*
 * Checks region content against fixed numbers: the map and drop tables, battle items, a pair of
 * equipped pieces and the special moves of certain monsters. Most battle tests start from `duel`,
 * which gives both sides so much HP that the fight outlasts the turns played. They then use an
 * item or call `monsterAtk` once per enemy turn, and read player, enemy and battle log. Scripted
 * rolls are used up in order, so they must be queued before the turn that needs them.
 */
import { describe, expect, test } from 'vitest';
import { battleUseItem, throwAtk } from '../src/battle/items';
import { addStatus, getStatuNum, getStatus, hasStatus } from '../src/battle/status';
import { monsterAtk } from '../src/battle/turn';
import { mapConfig, monsterCfgs } from '../src/core/tables';
import { getNumByBag } from '../src/items/bag';
import { getAtk } from '../src/items/piece';
import { newGame, type Play } from './game';

test('three tiers have one more map to draw', () => {
  newGame();
  expect(mapConfig.map((tier) => tier.length)).toEqual([1, 2, 2, 2, 2, 1, 1, 1, 1]);
});

test.each<[string, Record<string, number>]>([
  ['土狼', { 鳞刀: -3, 齿甲: -3, 山脉皮甲: -8 }],
  ['岩雀', { 鳞刀: -3, 狼牙棒: -3, 山脉皮甲: -3 }],
  ['山岭巨人', { 山岭重锤: -3 }],
  ['重瞳魔猿', { 山岭重锤: 0, 山脉之心: 0 }],
])(
  '%s drops the blueprints of what its materials are good for, as its rank and level allow',
  (monster, least) => {
    newGame();
    const found = monsterCfgs.row(monster).items.filter(({ name }) => name.startsWith('图纸：'));
    // `toEqual` compares arrays in order, so the pieces in each row above must stand in the order
    // of the monster's drop table. From -3 to 1 there are five whole numbers, of which only 1 is
    // positive; from 0 to 1 there are two.
    expect(found).toEqual(
      Object.entries(least).map(([piece, minNum]) => ({ name: `图纸：${piece}`, minNum, maxNum: 1 })),
    );
  },
);

/** A fight that neither side can lose soon. */
function duel(bag: Record<string, number>, monster = '狼', scene: Parameters<typeof newGame>[0] = {}) {
  // `bag` follows the spread and so replaces one given in `scene`, whereas a level or single `is`
  // values from `scene` win over the defaults.
  const play = newGame({
    level: 90,
    ...scene,
    bag,
    is: { hp: 100_000, maxHp: 100_000, atk: 1000, def: 500, ...scene.is },
  });
  play.deal(100);
  const enemy = play.fight(monster, { hp: 1_000_000, maxHp: 1_000_000 });
  return { play, enemy, player: play.data };
}
const useInBattle = (play: Play, name: string) => battleUseItem(play.held(name).id);

describe('in battle', () => {
  test('the heart of the earth protects for longer when used again, but no better', () => {
    const { play, player } = duel({ 大地之心: 2 });
    useInBattle(play, '大地之心');
    useInBattle(play, '大地之心');
    expect(player.def).toBe(550);
    // Two uses add 5 each and 2 have run off by now. The 8 turns left are just what the loop plays
    // before def is back at 500.
    expect(getStatuNum(player, '大地之心')).toBe(5 + 5 - 2);
    for (let turn = 0; turn < 8; turn++) monsterAtk();
    expect(player.def).toBe(500);
  });

  test('stone armour is conjured once a battle, by whatever race', () => {
    const { play, player } = duel({ '技能石：石甲术': 2 }, '狼', { race: '史莱姆' });
    useInBattle(play, '技能石：石甲术');
    useInBattle(play, '技能石：石甲术');
    expect(player).toMatchObject({ def: 650, atkSpd: -1 });
    expect(getNumByBag('技能石：石甲术')).toBe(1);
    expect(play.floating.at(-1)).toBe('每场战斗只能使用一次');
  });

  test('fury heals, strengthens and is followed by weakness; until then there is no more of it', () => {
    const { play, player } = duel({ 狂暴心脉精华: 2 });
    // With 1 HP and a huge def the healing can be read off exactly: 1 + 300 = 301. 灾难 is already
    // on the player, so 300 is the amount under that status.
    Object.assign(player, { hp: 1, maxHp: 4000, def: 10_000 });
    addStatus(player, getStatus('灾难'));
    useInBattle(play, '狂暴心脉精华');
    expect(play.battleLog.join()).toContain('使用了狂暴心脉精华，恢复300HP，获得狂暴状态');
    expect(player).toMatchObject({ atk: 1100, hp: 301 });
    for (let turn = 0; turn < 9; turn++) monsterAtk();
    expect(player).toMatchObject({ atk: 850, def: 9950 });
    useInBattle(play, '狂暴心脉精华');
    expect(play.floating.at(-1)).toBe('没有狂暴和虚弱状态时才能使用');
    expect(getNumByBag('狂暴心脉精华')).toBe(1);
  });

  test('the blood curse doubles nothing but its price, turn after turn, and nothing lifts it', () => {
    const { play, player } = duel({ 血咒: 1, '护身符：秩序真理': 1 });
    useInBattle(play, '血咒');
    for (let turn = 0; turn < 5; turn++) monsterAtk();
    expect(player.atk).toBe(1500);
    // Six payments, one from the use and five from the loop. Each is 1.2 times the last, shown
    // whole: 150, 180, 216, 259. Sorting makes the check independent of the order of the log.
    const paid = play.battleLog.flatMap((line) => line.match(/血咒状态，受到(\d+)点/)?.[1] ?? []);
    expect(paid.map(Number).sort((a, b) => a - b)).toEqual([150, 180, 216, 259, 311, 373]);
  });

  test('a dart poisons whatever it hits', () => {
    const { play, enemy } = duel({ 病毒吹箭: 1 });
    enemy.def = 10_000;
    throwAtk(play.held('病毒吹箭').id);
    expect(enemy.hp).toBe(1_000_000 - 300);
    expect(getStatuNum(enemy, '中毒')).toBe(2);
  });

  test('hammer and heart of the mountains belong together', () => {
    const play = newGame({ level: 90, bag: { 山岭重锤: 1, 山脉之心: 1 } });
    const hammer = play.equip('山岭重锤');
    const { atk } = hammer;
    expect(getAtk(hammer)).toBe(atk);
    play.equip('山脉之心');
    expect(getAtk(hammer)).toBe(Math.trunc(atk * 1.3));
  });

  test('no poison reaches who wears the roar of the dragon-men', () => {
    const play = newGame({ level: 90, bag: { 龙人咆哮: 1 } });
    play.equip('龙人咆哮');
    play.fight('绿尾蛇');
    monsterAtk();
    expect(hasStatus(play.data, '中毒')).toBe(false);
    // The log proves that the poison was tried; a missing status alone would also fit a snake that
    // merely bit.
    expect(play.battleLog.join()).toContain('你免疫了中毒状态');
  });
});

const taken = 0; // the lowest number of any roll
const missed = 0.999;

describe('their monsters', () => {
  test('a giant who swings misses his next turn, whether he hit or not', () => {
    const { play } = duel({}, '山岭巨人');
    // The first roll makes the giant choose his special blow, the second makes it miss.
    play.draw(taken, missed);
    monsterAtk();
    monsterAtk();
    const log = play.battleLog.join();
    expect(log).toContain('山岭巨人使用了山岭重拳，但是打偏了');
    expect(log).toContain('山岭巨人正处于僵直状态，无法行动');
    expect(play.data.status).toEqual([]);
  });

  test('a hurt turtle hides and heals, and comes out when it feels better', () => {
    const { play, enemy } = duel({}, '赤土龙龟');
    // Just under half of its HP. Each turn heals 20,000, so 15 turns give 499,000 + 300,000 =
    // 799,000, and the sixteenth passes 800,000 and takes the extra 100 def away again.
    Object.assign(enemy, { hp: 499_000, def: 80 });
    play.draw(taken);
    monsterAtk();
    expect(enemy).toMatchObject({ def: 180, hp: 519_000 });
    for (let turn = 0; turn < 14; turn++) monsterAtk();
    expect(enemy.hp).toBe(799_000);
    monsterAtk();
    expect(enemy).toMatchObject({ def: 80, hp: 819_000 });
  });

  test('the lizard titan grows with every step', () => {
    const { enemy } = duel({}, '泰坦蜥');
    monsterAtk();
    expect(enemy).toMatchObject({ atk: 165, def: 90 });
    monsterAtk();
    expect(enemy).toMatchObject({ atk: 181, def: 100 });
  });

  test('disaster falls once, and halves what heals', () => {
    const { enemy, player } = duel({}, '灾祸之灵');
    enemy.hp = 499_999;
    monsterAtk();
    expect(getStatuNum(player, '灾难')).toBe(1);
    expect(player.hp).toBe(95_000);
    // Clearing the status by hand shows that the next turn does not bring it back, though the
    // enemy is still under half HP.
    player.status = [];
    monsterAtk();
    expect(hasStatus(player, '灾难')).toBe(false);
  });
});
