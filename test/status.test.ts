/*
 * Gives statuses to the player's shared `data` or to a monster, lets them run down or takes them
 * away, and compares what is left. The tests begin with newGame, because `give`, `held` and `tick`
 * work on that one record and would otherwise meet the statuses of the test before. `give` passes
 * through getStatus and addStatus, `tick` takes counts off through reduceStatusNum, and `held`
 * joins names and counts into one string, so that a single comparison covers order, names and
 * counts.
 */
import { expect, test } from 'vitest';
import {
  addStatus,
  getStatuNum,
  getStatus,
  getStatusHarm,
  isSeal,
  reduceStatusNum,
  removeAllBuff,
  removeAllDebuff,
  removeStatus,
  riseFormula,
} from '../src/battle/status';
import { data } from '../src/core/record';
import { status } from '../src/core/tables';
import { newGame } from './game';

type Given = Parameters<typeof getStatus>;
const give = (...list: Given[]) => {
  for (const given of list) addStatus(data, getStatus(...given));
};
const held = () => data.status.map(({ name, num }) => `${name}${num}`).join();
const tick = (name: string, times = 1) => {
  for (let i = 0; i < times; i++) reduceStatusNum(data, name);
};

// 燃烧 given without a count has 3, so two of them make 6, while the harm stays at 20 and does not
// become 30. In the last case a second immunity with a count of 9 leaves the first at 1.
test.each<[string, Given[], string, number]>([
  [
    'counts add up, and the higher damage stays',
    [
      ['燃烧', { harm: 20 }],
      ['燃烧', { harm: 10 }],
    ],
    '燃烧6',
    20,
  ],
  [
    'what does not stack rises to the larger count',
    [
      ['封印', { num: 1 }],
      ['封印', { num: 3 }],
      ['封印', { num: 2 }],
    ],
    '封印3',
    0,
  ],
  ['damage below nothing is none', [['燃烧', { harm: -5 }]], '燃烧3', 0],
  [
    'the immune take no poison',
    [['毒素免疫'], ['中毒'], ['尸毒'], ['毒素免疫', { num: 9 }], ['燃烧']],
    '毒素免疫1,燃烧3',
    0,
  ],
])('giving a status: %s', (_name, given, expected, harm) => {
  newGame();
  give(...given);
  expect(held()).toBe(expected);
  // Looks at the first status of the list, which is the immunity in the last case.
  expect(data.status[0].harm).toBe(harm);
});

test('a rage ends in weakness, and weakness in what was before', () => {
  newGame();
  Object.assign(data, { atk: 200, def: 60 });
  give(['狂暴'], ['狂暴']);
  // The rage was given twice, yet atk rises once, from 200 to 300.
  expect(data.atk).toBe(300);
  tick('狂暴', 10);
  expect([held(), data.atk, data.def]).toEqual(['虚弱5', 50, 10]);
  tick('虚弱', 5);
  expect([held(), data.atk, data.def]).toEqual(['', 200, 60]);
});

test('goodness keeps death away as long as it can pay', () => {
  newGame();
  data.evil = -50;
  give(['不灭']);
  // Four ticks raise evil from -50 to -10, ten at a time, and leave the count at 1. The fifth uses
  // up the last ten, and the status goes with it.
  tick('不灭', 4);
  expect([held(), data.evil]).toEqual(['不灭1', -10]);
  tick('不灭');
  expect([held(), data.evil]).toEqual(['', 0]);
});

test('cleansing leaves buffs and what nothing clears, and runs what a loss brings', () => {
  newGame();
  data.atkSpd = 5;
  give(['粘液'], ['血咒'], ['狂热'], ['眩晕'], ['极光']);
  // Still 5 here, so the 2 that are added below come from the removal and not from the giving.
  expect(data.atkSpd).toBe(5);
  removeAllDebuff(data);
  expect([held(), data.atkSpd]).toEqual(['血咒1,狂热1,极光1', 7]);
  removeAllBuff(data);
  expect([held(), data.atkSpd]).toEqual(['血咒1,极光1', 7]);
});

test('a growing curse is worked out from its factor; nothing else of a stored text counts', () => {
  newGame();
  give(['寄生', { baseHarm: 100, calcStr: riseFormula(1.2) }]);
  // The harm is read before the tick, so the first value is the base of 100; then come 100 × 1.2 =
  // 120 and 120 × 1.2 = 144.
  const harms = [1, 2, 3].map(() => {
    const harm = getStatusHarm(data.status[0]);
    tick('寄生');
    return harm;
  });
  expect(harms).toEqual([100, 120, 144]);
  // Were this text run as code, it would leave a global behind. The harm falls back to the base of
  // 7, whatever the count of 5.
  const forged = getStatus('寄生', { baseHarm: 7, num: 5, calcStr: 'globalThis.harmed = true' });
  expect(getStatusHarm(forged)).toBe(7);
  expect(globalThis).not.toHaveProperty('harmed');
});

test('an Old God is never sealed', () => {
  const play = newGame();
  const wolf = play.fight('狼');
  addStatus(wolf, getStatus('封印'));
  expect(isSeal(wolf)).toBe(true);
  // The seal itself stays in the list; the tag alone turns the answer.
  wolf.tags.push('克系神');
  expect(isSeal(wolf)).toBe(false);
});

test('a potion of fury that is taken away takes the strength with it', () => {
  newGame();
  // Half of 101 would give 151.5, so this number also shows that atk is rounded down.
  data.atk = 101;
  data.tempStatus = [{ name: '狂化', attr: {}, useMin: '1000-03-01 08:00', keepMin: 1440, text: '' }];
  give(['狂化']);
  expect(data.atk).toBe(151);
  removeStatus(data, '狂化');
  expect(data).toMatchObject({ atk: 30, tempStatus: [] });
});

test('statuses are saved as plain data', () => {
  newGame();
  give(['狂暴'], ['极光']);
  // A function inside a status would be lost in the round trip and make the two lists differ.
  expect(JSON.parse(JSON.stringify(data.status))).toEqual(data.status);
  expect(getStatuNum(null, '狂暴')).toBe(0);
});

test('the codex finds every status in its order, with a text', () => {
  newGame();
  const names = [...status.keys()];
  expect(names.slice(0, 2)).toEqual(['攻速积累', '冰冻']);
  expect(names.slice(names.indexOf('心悸'), names.indexOf('冷静') + 1)).toHaveLength(13);
  // Collects names instead of counting, so that a failure tells which statuses lack a text.
  expect([...status].filter(([, row]) => !row.text).map(([name]) => name)).toEqual([]);
});
