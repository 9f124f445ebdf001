/*
 * Checks what passing time does to the player and the world, from hunger and sleep to ambushes,
 * decay, the companion and the change of day. A typical test sets up a game with at, adjusts
 * play.data or the tables, lets timeLapses run for a span in minutes and compares the state.
 * Random outcomes are fixed beforehand with play.deal or play.draw, in the order in which the code
 * will use them. session carries state next to the game, such as floating hints and the running
 * festival.
 */
import { describe, expect, test } from 'vitest';
import { getAreaTasks, safeAreaAttrs } from '../src/areas/land';
import { createRace } from '../src/character/race';
import { getDayOrNight, getSeason } from '../src/core/calendar';
import { isOpen, open } from '../src/core/screen';
import { session } from '../src/core/session';
import { dungeonEggs, festivals, mapConfig, monsterCfgs } from '../src/core/tables';
import { sleepInBed } from '../src/home/rest';
import { addItem, getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { initStock } from '../src/trade/stock';
import { ambush } from '../src/world/ambush';
import { timeLapses } from '../src/world/clock';
import { selectExplosive } from '../src/world/explosives';
import { strikeLightning } from '../src/world/hazards';
import { getNeedWaterAndHungerByMin } from '../src/world/survival';
import { newGame } from './game';

/**
 * Months count from 1 here and from 0 in Date.UTC, hence the subtraction. UTC keeps the hours the
 * same in whatever time zone the tests run.
 */
const date = (month: number, day = 1, hour = 8, min = 0) =>
  new Date(Date.UTC(1000, month - 1, day, hour, min));

/** A game at that time, in a place where nobody attacks. */
function at(when: Date, scene: Parameters<typeof newGame>[0] = {}) {
  // Status date and last sleep equal the clock, so no unpaid step and no waking hour is carried
  // into a test. The is written here would replace the one spread from scene, so that one is
  // merged back last, where it can still override a date.
  const play = newGame({
    terrain: '末地',
    ...scene,
    is: { date: when, statusDate: when, sleepTime: when.getTime(), ...scene.is },
  });
  return play;
}

describe('hunger and water', () => {
  // A step is 15 minutes: 150 make ten, 14 make none. A 食人魔 pays 2 hunger a step, a 墨岩翁 6 for four
  // steps, thus one and a half, and a 树人 in June three water.
  test.each([
    ['人类', 3, 150, 10, 10],
    ['人类', 6, 14, 0, 0],
    ['树人', 6, 150, 10, 30],
    ['食人魔', 3, 30, 4, 2],
    ['墨岩翁', 3, 60, 6, 4],
    ['星灵', 6, 600, 0, 0],
  ])('a %s loses in month %i over %i minutes', (race, month, minutes, hunger, water) => {
    const { data } = at(date(month), { race });
    const before = { hunger: data.hunger, water: data.water };
    timeLapses(minutes);
    expect([before.hunger - data.hunger, before.water - data.water]).toEqual([hunger, water]);
  });

  test('a 墨岩翁 pays half a point more a step while awake', () => {
    at(date(3), { race: '墨岩翁' });
    session.statusMin = 10;
    expect(getNeedWaterAndHungerByMin(60)).toEqual({ hunger: 9, water: 6 });
    expect(getNeedWaterAndHungerByMin(60, { inBed: true })).toEqual({ hunger: 6, water: 6 });
  });

  test('short spans add up to a step', () => {
    const { data } = at(date(3));
    timeLapses(5);
    timeLapses(5);
    expect(data.hunger).toBe(data.maxHunger);
    timeLapses(5);
    expect(data.hunger).toBe(data.maxHunger - 1);
  });

  test('deified races live without food, unless the player wants it otherwise', () => {
    const { data, conf } = at(date(3));
    conf.godRaces = ['人类'];
    timeLapses(30);
    expect(data.hunger).toBe(data.maxHunger);
    // Only the 30 minutes after the switch are charged, two steps for 2 points; the half hour
    // lived without food is not made up for.
    conf.godNeedEat = true;
    timeLapses(30);
    expect(data.hunger).toBe(data.maxHunger - 2);
  });

  test('a good sleep heals by the step; one point short, and it only hurts', () => {
    const { data } = at(date(3));
    data.hp = 100;
    // Eight hours are 32 steps. Each heals 2, or 3 with 护身符：沉眠: 100 + 64 = 164 and 20 + 96 = 116.
    // The night also costs 32 hunger, so 31 is one short, and then nothing heals and 2 hp are
    // lost. Near the top the healing stops at maxHp.
    timeLapses(8 * 60, { inBed: true });
    expect(data.hp).toBe(164);
    addItem('护身符：沉眠');
    Object.assign(data, { hp: 20, hunger: 100, water: 100 });
    timeLapses(8 * 60, { inBed: true });
    expect(data.hp).toBe(116);
    Object.assign(data, { hp: 100, hunger: 31, water: 100 });
    timeLapses(8 * 60, { inBed: true });
    expect(data.hp).toBe(98);
    const { maxHp, san } = data;
    Object.assign(data, { hp: maxHp - 1, hunger: 100, water: 100 });
    timeLapses(8 * 60, { inBed: true });
    expect([data.hp, data.san]).toEqual([maxHp, san]);
  });

  test('steps wait while there is no life to charge them to', () => {
    const { data } = at(date(3));
    data.hp = 0;
    timeLapses(60);
    expect(data.statusDate).toEqual(date(3));
  });
});

test.each([
  [date(3, 1, 5), '春', '夜'],
  [date(3, 1, 6), '春', '日'],
  [date(6, 1, 5), '夏', '日'],
  [date(12, 1, 7), '冬', '日'],
  [date(12, 1, 18), '冬', '夜'],
])('%s is %s and %s', (when, season, half) => {
  at(when);
  expect([getSeason(), getDayOrNight()]).toEqual([season, half]);
});

test('no time at all: the checks run, and the clock stands still', () => {
  const play = at(date(3), { bag: { 木材: 30, 石头: 1, 石矛: 2 } });
  const { data } = play;
  const spear = play.equip('石矛');
  data.rubbish = ['木材', '石矛'];
  data.spd = 50;
  // A span of 0 still clears rubbish and opens races: the wood goes whole, of two spears the worn
  // one stays, and a speed of 50 opens 半人马. The empty mapElements shows that nothing grew
  // meanwhile.
  timeLapses(0);
  expect(data.date).toEqual(date(3));
  // Of what is rubbish only the worn spear is left.
  expect(data.bag).toEqual([play.held('石头'), spear]);
  expect(play.conf.races).toContain('半人马');
  expect(data.world.mapElements).toEqual({});
});

test('races open to who has deified three others, is very good or evil, or holds all seven amulets', () => {
  const amulets = ['渔夫', '打捞者', '透明人', '鹰眼', '沉眠', '铁匠', '逃离'].map(
    (name) => `护身符：${name}`,
  );
  // One short on each count: six of seven amulets, evil at -999 and two deified races. Nothing may
  // open until these are completed below.
  const bag = Object.fromEntries(amulets.slice(1).map((name) => [name, 1]));
  const { data, conf } = newGame({ bag, is: { evil: -999 } });
  conf.godRaces = ['树人', '星灵'];
  const known = [...conf.races];
  timeLapses(0);
  expect(conf.races).toEqual(known);
  conf.godRaces.push('巨龙');
  data.evil = -1000;
  addItem(amulets[0]);
  timeLapses(0);
  expect(conf.races).toEqual([...known, '超维精灵', '天使', '收藏家']);
});

test.each(['san', 'maxSan'])('who has no %s left dies of madness before any time passes', (lost) => {
  const { data, conf } = at(date(3), { is: { [lost]: 0 } });
  timeLapses(60);
  expect(conf.dieLog[0]).toContain('陷入了永恒的疯狂');
  expect(data.date).toEqual(date(3));
});

test('each month has a fate of its own, which is told if the player wants it', () => {
  const monthType = { name: '平静之月', text: '', month: '03' };
  // From 22:00 on the 31st the first hour stays in March; the second ends at midnight in April,
  // where the new fate is chosen and announced.
  const { data, conf } = at(date(3, 31, 22), { is: { dlcFateMonth: true, monthType } });
  conf.showFateMonth = true;
  timeLapses(60);
  expect([data.monthType, session.alertText]).toEqual([monthType, '']);
  timeLapses(60);
  expect(data.monthType?.month).toBe('04');
  expect(session.alertText).toContain(`本月为[${data.monthType?.name}]`);
});

test('what falls low stops the player once, and then only floats until it was well again', () => {
  const play = newGame();
  Object.assign(play.conf, { hpWarning: true, hungerWarning: true, waterWarning: true });
  // Applies a change, forgets what was told so far, lets a minute pass and counts the warnings:
  // first those that stop the player, then those that float by. Values persist between calls, so
  // hp 12 still counts as low and just floats, while a recovery to maxHp makes the next fall stop
  // him again.
  const pass = (change: object) => {
    Object.assign(play.data, change);
    play.asked.length = 0;
    session.floating = [];
    timeLapses(1);
    const told = (texts: string[]) => texts.filter((text) => text.includes('请注意')).length;
    return [told(play.asked), told(play.floating)];
  };
  const { maxHp } = play.data;
  expect(pass({ hp: 10 })).toEqual([1, 0]);
  expect(pass({ hp: 12 })).toEqual([0, 1]);
  expect(pass({ hunger: 0 })).toEqual([1, 1]);
  expect(pass({ water: 0 })).toEqual([1, 1]);
  expect(pass({ hunger: 50 })).toEqual([0, 2]);
  expect(pass({ hp: maxHp, water: 50 })).toEqual([0, 0]);
  expect(pass({ hp: 10 })).toEqual([1, 0]);
  // The map hides the red frame, and says it in words.
  open('map-win');
  expect(pass({})).toEqual([1, 1]);
  expect(pass({})).toEqual([0, 2]);
});

test('the way out of a crowded bag is told once a start, the guide tasks until their window was opened', () => {
  const play = newGame();
  // A thousand pieces bring no hint yet, one more does. The hint for the tasks keeps coming until
  // seedTask is set; the other is not repeated, though the bag stays as full.
  play.data.bag = Array.from({ length: 1000 }, () => createPiece({ name: '石头' }));
  const isTold = () => {
    session.floating = [];
    timeLapses(1);
    return ['防卡死销毁', '任务页面'].map((hint) => play.floating.some((text) => text.includes(hint)));
  };
  expect(isTold()).toEqual([false, true]);
  play.data.bag.push(createPiece({ name: '石头' }));
  expect(isTold()).toEqual([true, true]);
  play.conf.seedTask = true;
  expect(isTold()).toEqual([false, false]);
});

test('the sweet potion lasts to the end of the first span that begins on another day', () => {
  const { data } = at(date(3, 1, 23, 50));
  data.sweetPotion = '1000-03-01';
  // The potion is checked against the day on which a span begins. This one starts at 23:50 and
  // ends on the 2nd, yet still counts as the 1st; the next ten minutes begin on the 2nd and clear
  // it.
  timeLapses(30);
  expect(data.sweetPotion).toBe('1000-03-01');
  timeLapses(10);
  expect(data.sweetPotion).toBeNull();
});

test('a 墨岩翁 who never sleeps pays for it with his health, until he goes to bed', () => {
  const { data } = at(date(3), { race: '墨岩翁' });
  // Awake for 14 hours at the start: at 14.5 nothing happens, at 15 the health drops by 30. The
  // hour in bed has to reset this count, or the last half hour would cost health as well.
  data.sleepTime = date(3, 1, 8).getTime() - 14 * 3_600_000;
  const { hp } = data;
  timeLapses(30);
  expect(data.hp).toBe(hp);
  timeLapses(30);
  expect(data.hp).toBe(hp - 30);
  timeLapses(60, { inBed: true });
  const rested = data.hp;
  timeLapses(30);
  expect(data.hp).toBe(rested);
});

test.each([
  [19, true],
  [20, false],
])('a 墨岩翁 awake for 30 hours who draws %i drops dead: %s', (draw, isDead) => {
  const sleepTime = date(3).getTime() - 29 * 3_600_000;
  const play = at(date(3), { race: '墨岩翁', is: { sleepTime } });
  play.deal(draw);
  timeLapses(60);
  expect(play.conf.dieLog.some((line) => line.includes('猝死'))).toBe(isDead);
});

test('a life without a bed is remembered, until the first night in one', async () => {
  const play = at(date(3));
  await play.save();
  await play.reload();
  expect(play.data.noBed).toBe(true);
  timeLapses(60, { inBed: true });
  expect(play.data.noBed).toBe(false);
});

test('who drops dead for want of sleep is revived in no fight, and the world has had its day', () => {
  const awake = { sleepTime: date(3).getTime() };
  const { data, conf } = at(date(3, 9), { race: '墨岩翁', diff: '简单难度', terrain: '草原', is: awake });
  // Every monster would now attack at any hour, so the missing fight shows that the ambush is left
  // out after the death. The day itself still runs to its end: dayNum falls from 9 to 8.
  for (const row of monsterCfgs.values()) Object.assign(row, { atkTime: '全天', atkProb: 100 });
  safeAreaAttrs().allTask = [{ type: '区域保护清理', dayNum: 9 }];
  timeLapses(24 * 60);
  expect(conf.dieLog[0]).toContain('猝死');
  expect(data.battleMonster).toBeNull();
  expect(getAreaTasks()).toMatchObject([{ dayNum: 8 }]);
});

describe('an ambush', () => {
  /** A cell where these prowl; the first draws are for them. */
  function among(...names: string[]) {
    const play = at(date(3), { level: 1, here: names });
    for (const name of names)
      Object.assign(monsterCfgs.row(name), { atkTime: '全天', atkProb: 40, level: 1 });
    return play;
  }

  test('comes from the first who is awake and dares, and from nobody else', () => {
    const play = among('狼', '史莱姆', '哥布林', '巨鼠');
    monsterCfgs.row('狼').atkTime = '夜';
    monsterCfgs.row('哥布林').atkTime = '日';
    // 狼 is not about at 8 in the morning and takes no draw. 史莱姆 gets 41, one above its 40; 哥布林
    // gets 40 and attacks. The 1 would let 巨鼠 attack too if the search went on.
    play.deal(41, 40, 1);
    ambush(false);
    expect(play.data.battleMonster?.name).toBe('哥布林');
  });

  test.each([
    [50, '狼'],
    [51, undefined],
  ])('on a bearer of 护身符：透明人 needs a second draw: %i', (draw, enemy) => {
    const play = among('狼');
    addItem('护身符：透明人');
    play.deal(1, draw);
    ambush(false);
    expect(play.data.battleMonster?.name).toBe(enemy);
  });

  test('never ends a battle that already runs, nor does a prank', () => {
    const play = among('狼');
    play.fight('史莱姆');
    const enemy = play.data.battleMonster;
    session.festival = festivals.row('万圣节活动');
    // Lowest draws throughout, so that an ambush or a prank would have its chance if the running
    // battle did not forbid it. toBe compares identity, so a new monster of the same name would
    // fail too.
    play.deal(1, 1, 1);
    ambush(false);
    expect(play.data.battleMonster).toBe(enemy);
    play.draw(...Array(1000).fill(0));
    timeLapses(10);
    expect(play.data.battleMonster).toBe(enemy);
  });

  // The base chance is 40: 暴动之月 adds 10, 平静之月 takes 10 away, 踏荒人 adds 10 of its own, and 丰饶之月
  // leaves it alone.
  test.each([
    ['暴动之月', '人类', 50],
    ['平静之月', '人类', 30],
    ['平静之月', '踏荒人', 40],
    ['丰饶之月', '人类', 40],
  ])('in the %s comes upon a %s up to a draw of %i', (name, race, most) => {
    for (const [draw, enemy] of [
      [most + 1, undefined],
      [most, '狼'],
    ] as const) {
      const play = among('狼');
      play.data.race = createRace(race);
      Object.assign(play.data, { dlcFateMonth: true, monthType: { name, text: '', month: '03' } });
      play.deal(draw, 1);
      ambush(false);
      expect(play.data.battleMonster?.name).toBe(enemy);
    }
  });

  test('does not come upon the dead', () => {
    const play = among('狼');
    play.data.maxSan = 0;
    timeLapses(0);
    play.deal(1, 1);
    ambush(false);
    expect(play.log[0]).toContain('永远地死亡了');
    expect(play.data.battleMonster).toBeNull();
  });

  test.each([
    ['in bed', true, {}],
    ['after a safe flight', false, { safeRun: true }],
    ['on one who is far above them', false, { level: 7 }],
    ['in a dungeon', false, { inDungeon: true }],
  ])('does not happen %s', (_case, inBed, change) => {
    const play = among('狼');
    Object.assign(play.data, change);
    play.deal(1, 1);
    ambush(inBed);
    expect(play.data.battleMonster).toBeNull();
  });

  test('is drawn by the companion at any level, until her story has ended', () => {
    const play = among('狼');
    // At level 50 the wolf would keep away, as it does at 7. With over set the companion no longer
    // draws it; once that is unset, the same wolf attacks.
    Object.assign(play.data, { level: 50, edu: { follow: true, over: true } });
    play.deal(1, 1);
    ambush(false);
    expect(play.data.battleMonster).toBeNull();
    play.data.edu!.over = false;
    ambush(false);
    expect(play.data.battleMonster?.name).toBe('狼');
  });
});

describe('a roaming myth monster', () => {
  const myth = (play: ReturnType<typeof newGame>) => play.data.world.mythMonster[0];

  test('takes one step a day, however long the span, and never onto an exit', () => {
    const play = at(date(3));
    timeLapses(60);
    expect(play.data.world.mythMonster.map(({ name }) => name)).toEqual(mapConfig[0][0].mythMonster);
    Object.assign(myth(play), { location: [0, 0], day: null });
    // From the corner [0, 0] two ways lead on, and [1, 0] is now an exit, so the step goes to [0,
    // 1]. Three days in one span make one step, a further hour on the same day none. Once prePoint
    // closes the other cell too, the monster stays where it is.
    play.data.nextPoint = [1, 0];
    timeLapses(3 * 24 * 60);
    expect(myth(play).location).toEqual([0, 1]);
    timeLapses(60);
    expect(myth(play).location).toEqual([0, 1]);
    Object.assign(myth(play), { location: [0, 0], day: null });
    play.data.prePoint = [0, 1];
    timeLapses(60);
    expect(myth(play).location).toEqual([0, 0]);
  });

  test('that was killed is gone, and comes back after ten days', () => {
    const play = at(date(3));
    timeLapses(60);
    const died = play.data.date.getTime();
    play.fight(myth(play).name, { hp: 1 });
    play.data.atk = 1e9;
    play.hit();
    // Plenty of hp, so that ten days without food cannot kill the player before the monster
    // returns.
    Object.assign(play.data, { hp: 1e9, maxHp: 50 });
    expect(myth(play).deathTime).toBe(died);
    timeLapses(10 * 24 * 60 - 1);
    expect(myth(play).location).toEqual([-1, -1]);
    timeLapses(1);
    expect(myth(play)).toMatchObject({ deathTime: null });
    expect(myth(play).location).not.toEqual([-1, -1]);
  });

  test('does not come into a dungeon', () => {
    const { data } = at(date(3));
    data.inDungeon = true;
    timeLapses(60);
    expect(data.world.mythMonster).toEqual([]);
  });
});

describe('by its rule set', () => {
  test('darkness takes a torch, or blood, for each hour that is over', () => {
    const play = at(date(3), { bag: { 火把: 1 } });
    const { data } = play;
    // darkTime marks the start of the unpaid hour. After 60 minutes nothing is due, at 61 one of
    // the torch's 2 endurance is gone, at 121 the torch itself. At 181 no torch is left, and the
    // hour costs 30 hp.
    Object.assign(data, { dlcKeepDark: true, darkTime: data.date.getTime(), maxHp: 100, hp: 100 });
    play.held('火把').endurance = 2;
    timeLapses(60);
    expect(play.held('火把').endurance).toBe(2);
    timeLapses(1);
    expect(play.held('火把').endurance).toBe(1);
    timeLapses(60);
    expect([getNumByBag('火把'), data.hp]).toEqual([0, 100]);
    timeLapses(60);
    expect(data.hp).toBe(70);
  });

  test('what is worn decays by the hour, and what is made to last by the half day', () => {
    const play = at(date(3), { level: 20, bag: { 石斧: 1 } });
    play.data.dlcAccDecay = true;
    const axe = play.held('石斧');
    Object.assign(axe, { endurance: 20, noWear: false });
    play.data.weapon = axe;
    // 90 and 30 minutes add up to two hours and cost 2, so the half hour left over is kept. With
    // noWear eleven hours cost nothing, and the twelfth takes 1.
    timeLapses(90);
    timeLapses(30);
    expect(axe.endurance).toBe(18);
    axe.noWear = true;
    timeLapses(11 * 60);
    expect(axe.endurance).toBe(18);
    timeLapses(60);
    expect(axe.endurance).toBe(17);
    axe.noWear = false;
    Object.assign(play.data, { hunger: 100, water: 100 });
    session.stopAutoKillMonster = false;
    // 17 hours use up the 17 endurance left, and the broken axe comes off. They are also 68 steps
    // of hunger, which the 100 filled in just before can cover.
    timeLapses(17 * 60);
    expect(play.data.weapon).toBeNull();
    expect(play.floating.slice(-2)).toEqual(['因为武器耐久不足停止自动打怪', '石斧因腐朽而损坏，已自动卸下']);
    expect(session.stopAutoKillMonster).toBe(true);
  });

  test('lightning needs ten minutes, and may leave an egg where it strikes', () => {
    const play = at(date(3));
    const { data } = play;
    Object.assign(data, { dlcDragonKnight: true, worldIndex: 2, maps: mapConfig.map(([map]) => map) });
    Object.assign(data, { temples: { 2: {} }, reduceHart: 0.25, def: 10 });
    // Two flashes on the player's cell and one elsewhere, then the egg.
    play.draw(...Array(4).fill(0.5), 0, 0, 0.105, 0);
    timeLapses(30);
    // Two of the three flashes hit. Each does 80, less a quarter by reduceHart and 10 by def,
    // which makes 50.
    expect(data.hp).toBe(data.maxHp - 2 * (80 * 0.75 - 10));
    expect(getNumByBag(dungeonEggs[0])).toBe(1);
    play.draw(0.5, 0.5, 0.065);
    timeLapses(10);
    expect(getNumByBag(dungeonEggs[0])).toBe(1);
  });

  test.each([
    ['may kill', true, 0],
    ['kills nobody in automatic fights, which ask nothing', false, 1],
  ])('lightning %s', (_, stopAutoKillMonster, left) => {
    const play = at(date(3), { is: { dlcDragonKnight: true, hp: 60 } });
    play.draw(0.5, 0.5);
    session.stopAutoKillMonster = stopAutoKillMonster;
    strikeLightning(10);
    expect([play.data.hp, isOpen('say-win')]).toEqual([left, stopAutoKillMonster]);
  });
});

test('explosives can be buried bit by bit, and go off by one percent a piece, once', () => {
  const play = at(date(3), { bag: { 魔晶炸药: 31 } });
  const { id } = play.held('魔晶炸药');
  // Ten and twenty add up in the same cell, and 1 of 31 stays in the bag. Thirty pieces mean 30
  // percent: a draw of 31 leaves them lying, a draw of 30 sets them off and empties the cell.
  for (const num of [10, 20]) selectExplosive(id, num);
  expect(play.held('魔晶炸药').quantity).toBe(1);
  play.deal(31);
  timeLapses(5);
  expect(play.data.buryExplosive.孤岛['10,10']).toEqual({ 魔晶炸药: 30 });
  play.deal(30);
  timeLapses(5);
  expect(play.data.buryExplosive.孤岛['10,10']).toEqual({});
});

describe('the companion', () => {
  const companion = {
    name: '安娜',
    hunger: 100,
    water: 100,
    friendliness: 200,
    likeFood: ['浆果'],
    hateFood: [],
    follow: true,
    over: true,
  };

  function together(when: Date, own = {}) {
    const play = at(when);
    const known = { knowLike: [], knowHate: [] };
    const edu = { ...companion, ...known, eatDay: when, sayDay: when, ...own };
    play.data.edu = edu as unknown as typeof play.data.edu;
    return play;
  }

  test('gets hungry, thirstier in summer, and lonely after a day without a word', () => {
    const { data } = together(date(6));
    // Three hours take 3 hunger and, in June, 6 water. Her friendliness holds through exactly 24
    // hours and drops with the minute after.
    timeLapses(180);
    expect(data.edu).toMatchObject({ hunger: 97, water: 94, friendliness: 200 });
    timeLapses(21 * 60);
    expect(data.edu?.friendliness).toBe(200);
    timeLapses(1);
    expect(data.edu?.friendliness).toBe(199);
  });

  test('feeds the player from the quick slots, as much as there is room for, and helps herself', () => {
    const play = together(date(3), { hunger: 60 });
    const { data } = play;
    data.bag = [createPiece({ name: '浆果', quantity: 5, hunger: 30, water: 0 })];
    data.ks[0] = '浆果';
    data.hunger = 30;
    // Two berries of 30 take the player from 30 to 90, and a third has no room. Of the remaining
    // three she eats one, which brings her to 100 and her friendliness up by 5; two are left.
    timeLapses(5);
    expect(data.hunger).toBe(90);
    expect(play.log).toContain('安娜喂你吃了2个浆果');
    expect(data.edu).toMatchObject({ hunger: 100, friendliness: 205 });
    expect(getNumByBag('浆果')).toBe(2);
  });

  test('eats nothing that the player has just eaten up', () => {
    const play = together(date(3), { hunger: 60 });
    const { data } = play;
    data.bag = [createPiece({ name: '浆果', quantity: 2, hunger: 30, water: 0 })];
    // Three slots name the same food, but there are just two berries. The player needs both, so
    // neither the third slot nor the companion may use one again.
    data.ks.fill('浆果', 0, 3);
    data.hunger = 10;
    timeLapses(5);
    expect(data.edu).toMatchObject({ hunger: 60, friendliness: 200 });
  });

  test('dies of thirst in a long summer night, but not unasked', () => {
    const play = together(date(6), { water: 41, over: false });
    // First no, then yes: 24 hours in summer take 48 water, and she has 41. Refusing leaves her
    // water as it was; agreeing lets her die.
    play.answer(false, true);
    sleepInBed(24);
    expect([play.data.edu?.water, play.asked]).toEqual([41, [expect.stringContaining('会渴死')]]);
    sleepInBed(24);
    expect(play.data.edu).toBeNull();
  });

  test('is found dead once by who let her starve', () => {
    const play = together(date(3), { hunger: 0 });
    timeLapses(5);
    expect(play.data.edu).toBeNull();
    expect(session.say.pages.join()).toContain('饿死了');
  });
});

test('a day that begins within a span begins once, and the world with its prices goes on', () => {
  const { data } = at(date(3));
  initStock();
  data.cthulhuData.gods = {
    伊格: { interest: 100, belief: false, summon: { worldIndex: 0, location: [1, 1] } },
    哈斯塔: { interest: 100, belief: false, summon: null },
  };
  Object.assign(data, { hp: 1e6, maxHp: 50, dlcWorldEnd: true, doomsday: '1000-03-01' });
  // Two midnights pass within the 48 hours, yet worldReallyNum ends at 1, not 2, while stock and
  // doomsday both reach the 3rd. The million hp carries the player through.
  timeLapses(48 * 60);
  expect(data.worldReallyNum).toBe(1);
  expect([data.stock!.day, data.doomsday]).toEqual(['1000-03-03', '1000-03-03']);
});
