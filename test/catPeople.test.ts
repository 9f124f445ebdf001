/*
 * Checks the cat races in battle: their bonus at night, the cloak of shadows, dodging, the dances
 * and the stones that only they can use. `cat` makes the player and `hunt` adds a wolf with fixed
 * values, so expected figures can be worked out by hand. `play.deal` lays out the random draws in
 * advance, in the order in which the fight asks for them, and has to come before the action that
 * uses them.
 */
import { describe, expect, test } from 'vitest';
import { battleUseItem } from '../src/battle/items';
import { startBattle } from '../src/battle/start';
import { addStatus, getStatuNum, getStatus, hasStatus } from '../src/battle/status';
import { getTiles } from '../src/battle/tiles';
import { qyjz } from '../src/battle/worldBoss';
import { initDate } from '../src/core/dates';
import { monsterSkillMapping } from '../src/core/tables';
import { getNumByBag } from '../src/items/bag';
import { getAtk } from '../src/items/piece';
import { newGame, type Play } from './game';

interface Scene {
  race: string;
  level?: number;
  isNight?: boolean;
  bag?: Record<string, number>;
}

/** A cat with an attack of 100, by day, and a wolf that neither dies nor kills. */
function cat({ race, level = 10, isNight = false, bag }: Scene) {
  const play = newGame({ race, level, bag, is: { atk: 100, def: 0, hp: 1e6, maxHp: 1e6 } });
  // Without its entry in the skill table the wolf has no skills from there that could disturb the
  // figures or the order of draws.
  monsterSkillMapping.delete('狼');
  // Fourteen hours after the first date of the game is night. It has to be set before the fight
  // starts, since the bonus is there as soon as the battle has begun.
  if (isNight) play.data.date = new Date(initDate.getTime() + 14 * 3_600_000);
  // The dodge tile is missing from the tiles while this setting is off.
  play.conf.showDodgeBtn = true;
  return play;
}
function hunt(scene: Scene) {
  const play = cat(scene);
  const wolf = play.fight('狼', { hp: 10_000, maxHp: 10_000, atk: 10, def: 0, atkSpd: 3 });
  return { play, wolf };
}
const useStone = (play: Play, skill: string) => battleUseItem(play.held(`技能石：${skill}`).id);
const dodgeTile = () => getTiles('全部').find(({ id }) => id === 'dodge');

// Race, attack by day, attack at night, and the note on the dodge tile. The night raises only the
// base of 100: the 猫人-刺客 gets 130 and then the 70 of the cloak (1.4 × level 10 × speed 5), so 200
// and not 221.
test.each([
  ['猫人', 100, 120, '50%概率闪避'],
  // The cloak of shadows: 1.4 and 4 times level and speed.
  ['猫人-刺客', 100 + 70, 130 + 70, '50%概率闪避'],
  ['猫人-见影', 100 + 240, 140 + 240, '50%概率闪避'],
  ['猫人-舞姬', 100, 120, '60%概率闪避'],
  ['猫人-翩跹', 100, 120, '70%概率闪避'],
  ['人类', 100, 100, '30%概率闪避'],
])('%s hunts with %d by day and %d at night', (race, byDay, atNight, promise) => {
  expect(hunt({ race }).play.data.atk).toBe(byDay);
  const { play } = hunt({ race, isNight: true });
  expect(play.data.atk).toBe(atNight);
  // The line with the moon is what tells the player of the bonus, so a human must not see it.
  expect(play.battleLog.some((line) => line.startsWith('🌙'))).toBe(race !== '人类');
  expect(dodgeTile()?.note).toBe(promise);
  play.conf.showDodgeBtn = false;
  expect(dodgeTile()).toBeUndefined();
});

test('the cloak comes after an ambush, hides its bearer for one blow, and is gone', () => {
  const play = cat({ race: '猫人-刺客' });
  // Started directly and not through `play.fight`, so that the wolf is the one that attacks.
  startBattle('狼');
  expect(play.battleLog.at(-1)).toMatch(/^狼对你发起了攻击/);
  expect(play.data.atk).toBe(170);
  // Raised after the start, so that a blow with an attack of 170 does not end the battle before
  // the enemy has had its turn.
  play.data.battleMonster!.hp = 10_000;
  // My blow, then the enemy's look for me.
  play.deal(50, 99);
  play.hit();
  expect(play.battleLog).toContain('狼没有击中你。');
  expect(play.data.atk).toBe(100);
});

test('the boss that the scroll calls meets the same hunter, and does not strike first', () => {
  const play = cat({ race: '猫人-见影', isNight: true });
  play.data.world.finalBoss = '巨神飞鱼';
  expect(qyjz({ asks: false })).toBe(true);
  // 140 at night and 240 from the cloak make 380. The full 1e6 hit points show that the boss has
  // not struck yet.
  expect(play.data).toMatchObject({ atk: 380, hp: 1e6 });
  expect(hasStatus(play.data.battleMonster!, '丢失目标')).toBe(true);
});

test.each([
  ['猫人', 49, 50],
  ['猫人-舞姬', 59, 60],
  ['猫人-翩跹', 79, 80],
])('%s dodges a blow at a draw of %d, not at %d', (race, lucky, unlucky) => {
  // A dodge succeeds when the draw lies below the chance: with 50 %, 49 is lucky and 50 is not.
  // Each draw gets a game of its own, so no status is carried over.
  for (const draw of [lucky, unlucky]) {
    const { play, wolf } = hunt({ race });
    play.deal(draw);
    play.tap('dodge');
    expect(play.battleLog.includes('狼没有击中你。')).toBe(draw === lucky);
    expect(hasStatus(wolf, '闪避')).toBe(false);
    // Only the dancers find a weak spot by dodging, and only when the dodge succeeds.
    expect(getStatuNum(play.data, '弱点侦破')).toBe(draw === lucky && race !== '猫人' ? 1 : 0);
  }
});

test('a weak spot that was found is struck, and has to be found again', () => {
  const { play, wolf } = hunt({ race: '猫人-舞姬', bag: { '技能石：弱点刺杀': 1 } });
  const stab = play.held('技能石：弱点刺杀');
  expect(getAtk(stab)).toBe(200);
  // With no weak spot found yet the stab turns into a dodge. The low draw makes it succeed, which
  // finds the spot, while the wolf and the stone's endurance stay untouched.
  play.deal(1);
  play.tap(stab.id);
  expect(play.battleLog).toContain('你正在进行闪避');
  expect([wolf.hp, stab.endurance]).toEqual([10_000, 1000]);
  play.deal(50);
  play.tap(stab.id);
  expect(wolf.hp).toBeLessThan(10_000);
  expect(hasStatus(play.data, '弱点侦破')).toBe(false);
});

describe('the dances', () => {
  const dancer = (race: string) =>
    hunt({ race, bag: { '技能石：风之舞': 9, '技能石：花之舞': 9, '技能石：雪·月': 1 } });

  test('take turns, and each rests after its own', () => {
    const { play } = dancer('猫人-翩跹');
    // One bad status and one good one: the dance of flowers wipes out both.
    for (const name of ['中毒', '弱点侦破']) addStatus(play.data, getStatus(name, { num: 9 }));
    useStone(play, '花之舞');
    expect(['中毒', '弱点侦破'].filter((name) => hasStatus(play.data, name))).toEqual([]);
    // Compared loosely, because adding a fraction and taking it off again need not give back
    // exactly the same number. The 0.2 goes when the other dance takes over.
    expect(play.data.reduceHart).toBeCloseTo(0.2);
    useStone(play, '风之舞');
    expect(play.data.reduceHart).toBeCloseTo(0);
    // Speed 4 + 2 at level 10, times 1.4.
    expect(play.data).toMatchObject({ atk: 184, atkSpd: 2, dodge: 90 });
    expect(dodgeTile()?.note).toBe('90%概率闪避');
    // Both uses are refused, each for its own reason: this dance is still going on, and the other
    // one is resting since it was replaced.
    useStone(play, '风之舞');
    useStone(play, '花之舞');
    expect(play.floating.slice(-2)).toEqual(['你已经是风之舞状态了', '花之舞冷却中']);
    // Enough turns for the dance to run out, after which the attack, speed and dodge it lent must
    // be gone completely.
    for (let turn = 0; turn < 20; turn++) play.tap('dodge');
    expect(hasStatus(play.data, '风之舞')).toBe(false);
    expect(play.data).toMatchObject({ atk: 100, atkSpd: 0, dodge: 70 });
  });

  test('rest less under an eclipse on both sides', () => {
    const { play, wolf } = dancer('猫人-翩跹');
    useStone(play, '花之舞');
    const before = getStatuNum(play.data, '花之舞冷却中');
    useStone(play, '雪·月');
    // The stone takes three turns off the rest at once. The attack of 120 is the one this race has
    // at night, although it is day.
    expect(before - getStatuNum(play.data, '花之舞冷却中')).toBe(3);
    expect(play.data.atk).toBe(120);
    expect(wolf.hp).toBe(9900);
    expect(play.battleLog.join()).toContain('狼正处于冰冻状态，无法行动。');
  });
});

test('the poisoned claw: at most ten times the level a turn, and four points of defence', () => {
  const { play, wolf } = hunt({ race: '猫人-刺客', level: 20, bag: { '技能石：绝命毒抓': 1 } });
  // `hunt` gives the wolf no defence; it needs some for the loss of four points to show. The
  // poison is capped at 10 × level 20 = 200.
  wolf.def = 50;
  // Poison, then four claws.
  play.deal(44, 50, 50, 50, 50);
  play.tap(play.held('技能石：绝命毒抓').id);
  expect(play.battleLog.filter((line) => line.startsWith('你使用[技能石：绝命毒抓]'))).toHaveLength(4);
  expect(play.battleLog.join()).toContain('狼正处于中毒状态，受到200点伤害');
  expect(wolf.def).toBe(46);
});

test('the devoured shadow counts for both, until the battle ends', () => {
  const { play, wolf } = hunt({ race: '猫人-见影', bag: { '技能石：噬影': 2 } });
  // A fifth of 999 is 199.8, and 199 changes hands: the wolf keeps 800 and the player's maximum
  // grows by 199. The odd number shows how the fraction is dropped.
  Object.assign(wolf, { hp: 999, maxHp: 999 });
  useStone(play, '噬影');
  expect(wolf).toMatchObject({ hp: 800, maxHp: 800 });
  expect(play.data.maxHp).toBe(1e6 + 199);
  // The second stone is there so that the refusal comes from the limit for a battle and not from
  // an empty bag.
  useStone(play, '噬影');
  expect(play.floating.at(-1)).toBe('每场战斗只能使用一次');
});

test('the stones are for cats, and the awakening for grown ones', () => {
  const { play } = hunt({ race: '人类', bag: { '技能石：噬影': 1, '技能石：高速连抓': 1 } });
  expect(getAtk(play.held('技能石：高速连抓'))).toBe(0);
  useStone(play, '噬影');
  expect(play.floating.at(-1)).toBe('你的种族不能使用该技能');
  const kitten = newGame({ race: '猫人', level: 59, bag: { '猫人-刺客': 1 } });
  kitten.use('猫人-刺客');
  expect(kitten.floating.at(-1)).toBe('至少60级才可以使用！');
  // The same single item serves again, so the refusal at level 59 has not spent it.
  kitten.data.level = 60;
  kitten.use('猫人-刺客');
  expect(kitten.data.race).toMatchObject({ name: '猫人-刺客', atkSpd: 5 });
  expect(getNumByBag('猫人-刺客')).toBe(0);
});

test('the first chieftain of the beastfolk that falls opens the race, after all other news', () => {
  const play = newGame();
  for (let kill = 0; kill < 2; kill++) {
    Object.assign(play.data, { atk: 1e6, def: 1e6, hp: 1e6 });
    play.fight('兽人酋长');
    play.deal(50);
    play.hit();
    // Right after the first kill the race is still locked; it opens only once `play.wait(0)` has
    // let the waiting work run. On the second round it is already there and must not be announced
    // again.
    expect(play.conf.races).toEqual(kill ? ['猫人'] : []);
    play.wait(0);
  }
  expect(play.conf.races).toEqual(['猫人']);
  expect(play.log.filter((line) => line.includes('恭喜你解锁了猫人！'))).toHaveLength(1);
});
