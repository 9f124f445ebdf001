import { describe, expect, test } from 'vitest';
import { initAttr } from '../src/character/attributes';
import { addEvil } from '../src/character/camp';
import { addAttrPoint, addExp, level, spending } from '../src/character/level';
import { isInDanger, reduceObjMaxSan, reduceObjSan } from '../src/character/vitals';
import { session } from '../src/core/session';
import { addDieLog } from '../src/death/log';
import { newGame } from './game';

describe('experience', () => {
  test.each([
    ['人类', 30, 45, {}, 200],
    ['魅魔', 45, 50, {}, 100],
    ['人类', 50, 31, {}, 5],
    ['人类', 50, 30, {}, 0],
    ['人类', 50, 30, { 学习药剂: 1 }, 50],
    ['人类', 30, 30, { 经验药剂: 1 }, 200],
    ['人类', 30, 30, { 笨拙药剂: 1 }, 0],
  ])('%s of level %d kills level %d with %o: %d of 100', (race, own, monster, runStatus, gain) => {
    const play = newGame({ race, level: own, is: { runStatus } });
    expect(addExp(100, monster)).toBe(gain);
    expect(Object.values(play.data.runStatus).every((left) => left === 0)).toBe(true);
  });

  test('each kill takes a charge of every potion, whatever it brings', () => {
    const play = newGame({ level: 50, is: { runStatus: { 学习药剂: 3, 笨拙药剂: 1, 经验药剂: 3 } } });
    expect([addExp(100, 50), addExp(100, 10)]).toEqual([0, 0]);
    play.data.exp = 1e9;
    expect(addExp(100, 50)).toBe(0);
    expect(play.data.runStatus).toEqual({ 学习药剂: 0, 笨拙药剂: 0, 经验药剂: 0 });
  });

  test('the bonus counts as far as the player wants it', () => {
    const play = newGame({ level: 30, is: { expAddition: 50 } });
    expect(addExp(100, 30)).toBe(150);
    play.data.effectiveExp = 10;
    expect(addExp(100, 30)).toBe(110);
    play.conf.closeExp = true;
    expect(addExp(100, 30)).toBe(100);
    play.data.exp = 90_000;
    expect([addExp(100, 30), play.log[0]]).toEqual([0, '你的当前经验已达升级经验的10倍，无法获取经验']);
  });

  test('levels rise while the experience suffices, a hundred at most, told once', () => {
    const play = newGame({ is: { exp: 1e9 } });
    level();
    expect(play.data.level).toBe(101);
    expect(play.log).toEqual(['等级提升！']);
  });

  test('a level costs what it needs, and the rest counts for the next', () => {
    const play = newGame({ is: { exp: 10 + 40 + 3 } });
    level();
    expect(play.data).toMatchObject({ level: 3, exp: 3 });
  });

  test('a lich rises by hand only, one level at a time', () => {
    const play = newGame({ race: '巫妖', is: { exp: 1e6 } });
    level();
    expect(play.data.level).toBe(1);
    addAttrPoint('level');
    expect(play.data.level).toBe(2);
    play.fight('狼');
    addAttrPoint('level');
    play.tap('run');
    expect(play.data).toMatchObject({ battleMonster: null, level: 3 });
  });
});

describe('points', () => {
  test('they are spent as many as there are, and a respec leaves what levels and armour gave', () => {
    const play = newGame({ bag: { 石矛: 1, 草甲: 1 } });
    play.equip('草甲');
    play.data.exp = 5060;
    level();
    expect(play.data).toMatchObject({ level: 12, exp: 0 });
    const { maxHp, maxHunger, maxWater, maxWeight, atk, def, attrPoint } = play.data;
    const before = { maxHp, maxHunger, maxWater, maxWeight, atk, def, attrPoint };
    expect(maxHp).toBe(play.data.race.hp + 130 + play.held('草甲').hp);
    spending.atOnce = 1000;
    play.data.attrPoint = 21;
    addAttrPoint('hp');
    expect(play.data).toMatchObject({ attrPoint: 0, maxHp: maxHp + 20 * 10 + 20 });
    play.data.attrPoint = 3;
    spending.atOnce = 1;
    addAttrPoint('atk');
    addAttrPoint('weight');
    initAttr();
    expect(play.data).toMatchObject(before);
  });

  test('consumed points stay lost; newcomers get two more a level', () => {
    const play = newGame({ level: 10, diff: '新人难度', is: { consumePoint: 4 } });
    initAttr();
    expect(play.data.attrPoint).toBe(9 * (play.data.race.attrPoint + 2) - 4);
  });
});

test.each([
  ['天使-混沌', -40, 5, 5, 40],
  ['天使-混沌', 10, 5, 10, 20],
  ['天使-伪神', 0, 5, 15, 15],
  ['人类', -40, 5, 5, -35],
])('%s at %d does evil of %d: %d counts, which makes %d', (race, evil, num, applied, sum) => {
  const play = newGame({ race, is: { evil } });
  expect([addEvil(num), play.data.evil]).toEqual([applied, sum]);
});

test('sanity ends in madness, but never for the polluted', () => {
  const polluted = newGame({ race: '污染者' });
  reduceObjSan(1000);
  expect([polluted.data.san, polluted.data.hp > 0]).toEqual([1, true]);
  const play = newGame();
  reduceObjMaxSan(60);
  expect(play.data).toMatchObject({ san: 40, maxSan: 40 });
  reduceObjSan(40);
  expect([play.data.hp, session.isDie, play.conf.dieLog.length]).toEqual([0, true, 1]);
  expect(play.conf.dieLog[0]).toContain('人类LV1</h5>你的理智降为0');
});

test('the log of deaths keeps the newest hundred of all slots', () => {
  const play = newGame();
  for (let i = 1; i <= 101; i++) addDieLog(`第${i}次`);
  expect([play.conf.dieLog.length, play.conf.dieLog[0].endsWith('第101次')]).toEqual([100, true]);
});

test('the page warns of what the player asked for, and never of hunger those who do not eat', () => {
  const play = newGame({ is: { hunger: 19 } });
  expect(isInDanger()).toBe(false);
  play.conf.hungerWarning = true;
  expect(isInDanger()).toBe(true);
  play.data.race.noHunger = true;
  expect(isInDanger()).toBe(false);
});
