/*
 * Pins down the rules that change a character, from experience and points to alignment, sanity,
 * the record of deaths and the warnings for low values. A test puts a game together with newGame,
 * calls a source function that takes no game argument, and reads the outcome from play.data,
 * play.conf or play.log. So newGame has to come first, and a second call within a test moves these
 * functions on to the new game.
 */
import { describe, expect, test } from 'vitest';
import { addStatus, getStatus } from '../src/battle/status';
import { initAttr } from '../src/character/attributes';
import { addEvil, getPlayerCamp } from '../src/character/camp';
import {
  addAttrPoint,
  addExp,
  changeAddAttrPointNum,
  level,
  type PointAttr,
  spending,
} from '../src/character/level';
import { getAtkSpd } from '../src/character/race';
import {
  getVitals,
  isInDanger,
  isNearlyOverloaded,
  reduceObjMaxSan,
  reduceObjSan,
} from '../src/character/vitals';
import { addMin } from '../src/core/dates';
import { session } from '../src/core/session';
import { addDieLog } from '../src/death/log';
import { newGame } from './game';

describe('experience', () => {
  // At level 50 a monster 19 levels below still brings 5 of 100, one 20 below nothing; 学习药剂 lifts
  // that nothing to 50. Among equals 经验药剂 doubles 100 to 200, and 笨拙药剂 takes it all.
  test.each([
    ['人类', 30, 45, {}, 200],
    ['魅魔', 45, 50, {}, 100],
    ['人类', 50, 31, {}, 5],
    ['人类', 50, 30, {}, 0],
    ['人类', 50, 30, { 学习药剂: 1 }, 50],
    ['人类', 30, 30, { 经验药剂: 1 }, 200],
    ['人类', 30, 30, { 笨拙药剂: 1 }, 0],
  ])('%s of level %d kills level %d with %o: %d of 100', (race, own, monster, runStatus, gain) => {
    const play = newGame({ race, level: own, is: { runStatus: { ...runStatus } } });
    expect(addExp(100, monster)).toBe(gain);
    expect(Object.values(play.data.runStatus).every((left) => left === 0)).toBe(true);
  });

  test('each kill takes a charge of every potion, whatever it brings', () => {
    const play = newGame({ level: 50, is: { runStatus: { 学习药剂: 3, 笨拙药剂: 1, 经验药剂: 3 } } });
    // 笨拙药剂 spoils the first kill, a gap of 40 levels the second. The charges go from 3, 1, 3 to 1,
    // 0, 1, and the kill above the experience limit takes the last; an empty potion stays at 0.
    expect([addExp(100, 50), addExp(100, 10)]).toEqual([0, 0]);
    play.data.exp = 1e9;
    expect(addExp(100, 50)).toBe(0);
    expect(play.data.runStatus).toEqual({ 学习药剂: 0, 笨拙药剂: 0, 经验药剂: 0 });
  });

  test('the bonus counts as far as the player wants it', () => {
    const play = newGame({ level: 30, is: { expAddition: 50, exp: 89_000 } });
    expect(addExp(100, 30)).toBe(150);
    play.data.effectiveExp = 10;
    expect(addExp(100, 30)).toBe(110);
    play.conf.closeExp = true;
    expect(addExp(100, 30)).toBe(100);
    // Level 30 needs 10 × 30² = 9000, and ten times that is the limit. Reaching it exactly already
    // stops the gain.
    play.data.exp = 90_000;
    expect([addExp(100, 30), play.log[0]]).toEqual([0, '你的当前经验已达升级经验的10倍，无法获取经验']);
  });

  test.each([
    ['勤奋之月', 150],
    ['懒惰之月', 50],
  ])('in %s a kill that is worth 100 brings %d', (name, gain) => {
    newGame({ is: { dlcFateMonth: true, monthType: { name, text: '', month: '03' } } });
    expect(addExp(100, 1)).toBe(gain);
  });

  test('levels rise while the experience suffices, a hundred at most, told once', () => {
    const play = newGame({ is: { exp: 1e9 } });
    level();
    // A hundred levels from 1 cost about 3.4 million, far less than the billion at hand, so it is
    // the cap of one call that ends the climb.
    expect(play.data.level).toBe(101);
    expect(play.log).toEqual(['等级提升！']);
  });

  test('a level costs what it needs, and the rest counts for the next', () => {
    // Level n costs 10 × n²: 10 leads from 1 to 2, 40 from 2 to 3, and 3 are left over.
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
  test('one raises what it is spent on, and nothing else', () => {
    const play = newGame();
    const before = {
      attrPoint: 0,
      atk: 3,
      def: 3,
      hp: 50,
      maxHp: 100,
      hunger: 50,
      maxHunger: 100,
      water: 50,
      maxWater: 100,
      maxWeight: 100,
    };
    const spendOn = (attr: PointAttr) => {
      // Puts all values back, so that one gain does not show in the next check. The returned
      // object is the live one, so each result is compared before the next call.
      Object.assign(play.data, before, { attrPoint: 1 });
      addAttrPoint(attr);
      return play.data;
    };
    expect(spendOn('hp')).toMatchObject({ ...before, hp: 60, maxHp: 110 });
    expect(spendOn('hunger')).toMatchObject({ ...before, hunger: 60, maxHunger: 110 });
    expect(spendOn('water')).toMatchObject({ ...before, water: 60, maxWater: 110 });
    expect(spendOn('weight')).toMatchObject({ ...before, maxWeight: 110 });
    expect(spendOn('atk')).toMatchObject({ ...before, atk: 4 });
    expect(spendOn('def')).toMatchObject({ ...before, def: 4 });
  });

  test('a tap spends ten times as many after each switch, and 1 again after a million', () => {
    spending.atOnce = 1;
    const amounts = Array.from({ length: 7 }, () => {
      changeAddAttrPointNum();
      return spending.atOnce;
    });
    expect(amounts).toEqual([10, 100, 1000, 10_000, 100_000, 1_000_000, 1]);
  });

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
    // Asking for 1000 at once spends the 21 there are. They bring 220 in total, ten more than 21
    // times 10.
    play.data.attrPoint = 21;
    addAttrPoint('hp');
    expect(play.data).toMatchObject({ attrPoint: 0, maxHp: maxHp + 20 * 10 + 20 });
    play.data.attrPoint = 3;
    spending.atOnce = 1;
    addAttrPoint('atk');
    addAttrPoint('weight');
    // The 21 and 3 points were written straight into data. initAttr still ends at the old
    // attrPoint, so it cannot simply refund what was spent.
    initAttr();
    expect(play.data).toMatchObject(before);
  });

  test('consumed points stay lost; newcomers get two more a level', () => {
    const play = newGame({ level: 10, diff: '新人难度', is: { consumePoint: 4, exp: 1000 } });
    const perLevel = play.data.race.attrPoint + 2;
    initAttr();
    // Level 10 has nine level-ups behind it, and 1000 experience pays for exactly one more: ten
    // times perLevel, with the 4 still missing.
    expect(play.data.attrPoint).toBe(9 * perLevel - 4);
    level();
    expect(play.data.attrPoint).toBe(10 * perLevel - 4);
  });

  test('who owes some can spend none', () => {
    const play = newGame({ is: { consumePoint: 3 } });
    // Level 1 has earned nothing yet, so the 3 consumed leave a balance of -3, and a negative
    // count has to stop the spending just as 0 would.
    initAttr();
    const { atk } = play.data;
    addAttrPoint('atk');
    expect(play.data).toMatchObject({ atk, attrPoint: -3 });
  });
});

// The same 5 counts twice for 天使-混沌 at 10 and three times for 天使-伪神. From -40 the former ends at
// 40, its start with the sign turned, while a 人类 merely moves to -35.
test.each([
  ['天使-混沌', -40, 5, 5, 40, '邪恶'],
  ['天使-混沌', 10, 5, 10, 20, '邪恶'],
  ['天使-伪神', 0, 5, 15, 15, '邪恶'],
  ['人类', -40, 5, 5, -35, '善良'],
  ['人类', -5, 5, 5, 0, '中立'],
])('%s at %d does evil of %d: %d counts, which makes %d, %s', (race, evil, num, applied, sum, camp) => {
  const play = newGame({ race, is: { evil } });
  expect([addEvil(num), play.data.evil, getPlayerCamp()]).toEqual([applied, sum, camp]);
});

test('a light weapon is faster than the bare hand, a heavy one slower', () => {
  const play = newGame({ level: 13, bag: { 利齿匕首: 1, 重锤: 1 } });
  const speeds = ['利齿匕首', '重锤'].map((name) => play.equip(name) && getAtkSpd());
  expect(speeds).toEqual([play.data.race.atkSpd + 1, play.data.race.atkSpd - 1]);
});

test('sanity ends in madness, but never for the polluted', () => {
  const polluted = newGame({ race: '污染者' });
  reduceObjSan(1000);
  expect([polluted.data.san, polluted.data.hp > 0]).toEqual([1, true]);
  const play = newGame();
  // Lowering the maximum to 40 pulls the current value down with it; taking those 40 then leaves
  // 0, which costs all hp and writes exactly one record.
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

test('an inverted mind pays with its life for what it should never have known', () => {
  const play = newGame({ is: { hp: 1000, maxHp: 1000 } });
  addStatus(play.data, getStatus('逆转思维'));
  // Two points of maximum sanity are paid with 200 hp and maxHp instead; the current sanity still
  // drops by 2.
  reduceObjMaxSan(2);
  expect(play.data).toMatchObject({ san: 98, maxSan: 100, hp: 800, maxHp: 800 });
});

test('the page warns of what the player asked for, and never of hunger those who do not eat', () => {
  const play = newGame({ is: { maxHp: 100, maxWeight: 100 } });
  const edges = () =>
    [{ hp: 19 }, { hunger: 19 }, { water: 19 }, { weight: 101 }, { weight: 80 }, {}].map((low) => {
      // Each case starts from values just inside the limits and moves one of them over: 19 for 20,
      // 101 above the maximum weight, or 80, where orange begins. The empty case shows that the
      // limits themselves stay quiet.
      Object.assign(play.data, { hp: 20, hunger: 20, water: 20, weight: 79, ...low });
      return isInDanger() ? 'red' : isNearlyOverloaded() ? 'orange' : '';
    });
  expect(edges().join('')).toBe('');
  Object.assign(play.conf, { hpWarning: true, hungerWarning: true, waterWarning: true, weightWarning: true });
  expect(edges()).toEqual(['red', 'red', 'red', 'red', 'orange', '']);
  play.data.race.noHunger = true;
  expect(edges()).toEqual(['red', '', '', 'red', 'orange', '']);
});

test('a 墨岩翁 is always warned after ten hours without sleep', () => {
  const play = newGame({ race: '墨岩翁' });
  play.data.date = addMin(play.data.date, 599);
  expect(isInDanger()).toBe(false);
  play.data.date = addMin(play.data.date, 1);
  expect(isInDanger()).toBe(true);
});

test('each value shows red when it is low, and the load when it is too high', () => {
  const play = newGame({
    is: { hp: 20, maxHp: 100, san: 20, hunger: 20, water: 20, weight: 100, maxWeight: 100 },
  });
  const red = () => getVitals().flatMap(({ isBad, name }) => (isBad ? name : []));
  expect(red()).toEqual([]);
  Object.assign(play.data, { hp: 19, san: 19, hunger: 19, water: 19, weight: 101 });
  expect(red()).toEqual(['san', 'hp', 'hunger', 'water', 'weight']);
});
