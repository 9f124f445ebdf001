/*
 * Checks that a player is asked before an act whose passing time, fight or loss of sanity could
 * end him or his companion. foretell and getPeril work out what a span of time will do, mayEnd and
 * mayFight turn that into a question, and the acts go on only after a yes. The tests compare
 * forecast with outcome, make sure that a no leaves the record untouched, and count the questions,
 * because a small risk accepted once must not be asked about again and again.
 */
import { expect, test } from 'vitest';
import { startAutoKillMonster } from '../src/battle/autoKill';
import { mayFight, startBattle } from '../src/battle/start';
import { qyjz } from '../src/battle/worldBoss';
import { createEduRole } from '../src/companion/companion';
import type { GameData } from '../src/core/record';
import { session } from '../src/core/session';
import { races } from '../src/core/tables';
import { sleepInBed } from '../src/home/rest';
import { createPiece } from '../src/items/piece';
import { clickLeaveDungeon, leaveDungeon, toDungeon } from '../src/monsters/dungeons';
import { timeLapses } from '../src/world/clock';
import { foretell, getPeril, mayEnd } from '../src/world/forecast';
import { exploreCell, gatherElement } from '../src/world/gather';
import { contentsHere } from '../src/world/grid';
import { leap } from '../src/world/leap';
import { emptyContents } from '../src/world/saved';
import { mopUpElements } from '../src/world/sweep';
import { clickWorldExit, moveToNeighbour } from '../src/world/travel';
import { digTreasure } from '../src/world/treasure';
import { newGame } from './game';

const start = new Date('1000-07-01T08:07Z');

/** Dangers for a healthy character: a rule set, or something that he lacks. */
const lives: Record<string, Partial<GameData>> = {
  'in the dark': { dlcKeepDark: true, dlcAccDecay: true, rubbish: ['火把'] },
  'under lightning': { dlcDragonKnight: true },
  'long awake': { sleepTime: start.getTime() - 23 * 3_600_000 },
  'without food': { hunger: 0, water: 0 },
};

/** Taps that let time pass, each as long as it can get. */
const acts: Record<string, () => void> = {
  explore: exploreCell,
  // The step is short on the map; the load that live puts on the character is what makes it last.
  walk: () => moveToNeighbour('10,11'),
  sweep: () => mopUpElements('浆果丛'),
  sleep: () => sleepInBed(24),
  leap: () => leap('30天'),
  'leave the world': () => clickWorldExit(0),
};

/** A character under a load that makes a step last for days, whose companion waits for him elsewhere. */
function live(race: string, is: Partial<GameData>) {
  const play = newGame({ race, level: 10, bag: { 石矛: 1, 火把: 1 }, keepTables: true });
  const { data } = play;
  const here = { ...emptyContents(), elementList: [createPiece({ name: '浆果丛', num: 1000 })] };
  // A thousand bushes lie where the character stands, so that a sweep has work for a long time.
  data.world.mapElements['10,10'] = here;
  session.statusMin = data.race.challenge ? 10 : 15;
  Object.assign(data, {
    date: start,
    statusDate: start,
    sleepTime: start.getTime(),
    darkTime: start.getTime(),
  });
  // Set last, so that a life may override the healthy values above, as the one long awake does
  // with sleepTime.
  Object.assign(data, { weight: 40 * data.maxWeight, runStatus: { 力量药剂: 9 }, ...is });
  data.edu = { ...createEduRole(), isInit: false, eatDay: start, sayDay: start };
  return play;
}

test.each(Object.entries(lives))('%s, no tap is the end of anybody unasked', (_life, is) => {
  // Prepares the tables that the loops read; live then passes keepTables for the many games that
  // follow.
  newGame();
  // Failures are collected and compared at the end, so that one run names each race and act that
  // goes wrong.
  const lost: string[] = [];
  for (const race of races.keys()) {
    for (const [name, act] of Object.entries(acts)) {
      const play = live(race, is);
      // An act may raise more than one question, so more noes are queued than should be needed.
      // What still happens has happened unasked.
      play.answer(...Array(9).fill(false));
      act();
      const { edu } = play.data;
      if (play.conf.dieLog.length) lost.push(`${race}, ${name}: ${play.conf.dieLog[0]}`);
      else if (!edu || edu.hunger <= 0) lost.push(`${race}, ${name}: the companion`);
    }
  }
  expect(lost).toEqual([]);
});

test.each([true, false])('what a span will cost is what it costs, in bed: %s', (inBed) => {
  newGame();
  const wrong: string[] = [];
  for (const [life, is] of Object.entries(lives)) {
    // Lightning strikes by chance, so its cost cannot be foretold to the point.
    if (is.dlcDragonKnight) continue;
    for (const race of races.keys()) {
      const { data, conf } = live(race, is);
      // The forecast has to be taken first, as the same span then really passes. Its hp is a
      // change, added to the current value.
      const { hp } = foretell(601, { inBed });
      const left = data.hp + hp;
      timeLapses(601, { inBed });
      // For a survivor the forecast must match exactly. For the dead it is enough that it came to
      // 0 or less, since HP after death proves nothing.
      if (conf.dieLog.length ? left > 0 : left !== data.hp)
        wrong.push(`${race}, ${life}: ${left}, not ${data.hp}`);
    }
  }
  expect(wrong).toEqual([]);
});

/**
 * One HP and neither food nor water: the next time hunger strikes, he dies.
 */
const mortal = { is: { hp: 1, hunger: 0, water: 0 } };
const treasureMaps: GameData['treasureMaps'] = { 0: [{ map: 0, mapName: '孤岛', location: [10, 10] }] };

test.each<[string, Parameters<typeof newGame>[0], () => void]>([
  ['an exploration', mortal, exploreCell],
  ['a step', mortal, () => moveToNeighbour('10,11')],
  ['a tree', mortal, () => gatherElement(contentsHere()!.elementList[0].id)],
  ['a sweep under lightning', { is: { hp: 50, dlcDragonKnight: true } }, () => mopUpElements('树木')],
  [
    'a treasure',
    { is: { ...mortal.is, treasureMaps, statusDate: new Date('1000-03-01T07:50Z') } },
    digTreasure,
  ],
  ['a sleep', mortal, () => sleepInBed(8)],
  ['a leap', mortal, () => leap('30天')],
  ['a call for the boss', mortal, () => void qyjz()],
  [
    'a body for a brain spider',
    { race: '操脑蛛', level: 9 },
    () => startBattle('狼', { isPlayerFirst: true }),
  ],
])('a no to %s leaves the record as it was, guide tasks included', (_, scene, act) => {
  // The scene comes last and may replace the axe. Trees and boss are set up before the snapshot,
  // so a difference can only come from the refused act.
  const play = newGame({ bag: { 石斧: 1 }, ...scene });
  const trees = Array.from({ length: 9 }, () => createPiece({ name: '树木' }));
  play.data.world.mapElements['10,10'] = { ...emptyContents(), elementList: trees };
  play.data.world.finalBoss = '狼';
  const before = structuredClone(play.data);
  play.answer(false);
  act();
  // Exactly one question: a second one would mean that the act went on after the no.
  expect(play.asked).toHaveLength(1);
  expect(play.data).toEqual(before);
});

test.each([
  ['1小时', 1],
  ['1天', 24],
])('a leap of %s lets %i hours pass', (label, hours) => {
  const { data } = newGame();
  const before = data.date.getTime();
  leap(label);
  expect(data.date.getTime() - before).toBe(hours * 3_600_000);
});

test('one question names all that an act may cost', () => {
  const play = newGame(mortal);
  const { date } = play.data;
  play.data.edu = { ...createEduRole(), name: '缇雅', isInit: false, hunger: 1, eatDay: date, sayDay: date };
  moveToNeighbour('10,11');
  // Both losses stand in one sentence, so a single yes covers them together.
  expect(play.asked[0]).toBe(
    '你的饥饿或水分不足，花1小时走这一步将导致死亡；你没有照顾好缇雅，她会饿死，是否继续？',
  );
});

test('what is certain hides behind no small risk', () => {
  const play = newGame({ is: { dlcDragonKnight: true, hp: 60 } });
  const { date } = play.data;
  play.data.edu = { ...createEduRole(), isInit: false, hunger: 1, eatDay: date, sayDay: date };
  // The companion's hunger is certain and must outweigh the small chance of lightning. Once she is
  // gone, only that chance is left, below 5 percent.
  expect(getPeril(60)?.chance).toBe(1);
  play.data.edu = null;
  expect(getPeril(60)?.chance).toBeLessThan(0.05);
});

test('who is out of his mind is asked once a visit whether he goes among monsters', () => {
  const play = newGame({ is: { san: 20 } });
  // Counts all questions about madness since the start of the test, not just those of this call.
  // The 1 expected throughout means that no later step adds another.
  const explore = (times: number) => {
    for (let i = 0; i < times; i++) exploreCell();
    return play.asked.filter((text) => text.includes('疯狂')).length;
  };
  // Now lightning could kill him, too. He is asked about each danger, but only once.
  Object.assign(play.data, { dlcDragonKnight: true, hp: 50 });
  expect(explore(3)).toBe(1);
  expect(play.asked.filter((text) => text.includes('雷劈死'))).toHaveLength(1);
  play.data.dlcDragonKnight = false;
  sleepInBed(1);
  play.data.world.nextPoint = [0, 0];
  toDungeon('后院');
  explore(1);
  leaveDungeon();
  expect(explore(1)).toBe(1);
  // Even a short recovery above 20 does not bring the question back.
  play.data.san = 21;
  explore(1);
  play.data.san = 20;
  expect(explore(1)).toBe(1);
});

test('whoever the sight of a monster could end is asked before he attacks it, and never meets it unasked', () => {
  const play = newGame({ is: { san: 7 } });
  play.data.world.nextPoint = [0, 0];
  toDungeon('旧日');
  // Nobody comes upon him here.
  exploreCell();
  expect(play.asked).toEqual([]);
  // At 7 sanity this monster can be faced without a question; at 6 the same sight could use up the
  // rest.
  expect(mayFight('妖鬼')).toBe(true);
  play.data.san = 6;
  expect(mayFight('狼')).toBe(true);
  expect(mayFight('狼')).toBe(true);
  // The second call for the wolf adds nothing, as the first yes still holds.
  expect(play.asked).toEqual(['你的理智太低，继续行动可能会在疯狂中被怪物杀死，是否继续？']);
  play.answer(false);
  expect(mayFight('妖鬼')).toBe(false);
  expect(play.asked.at(-1)).toBe('你的理智只剩6，继续行动可能会陷入永恒的疯狂并死亡，是否继续？');
  // Automatic fights do not ask but stop with a message, and sanity stays at 6 because the monster
  // is never met.
  startAutoKillMonster({ selectMonster: ['妖鬼'], selectSkill: '普通攻击' });
  play.wait(1000);
  expect(play.data.san).toBe(6);
  expect(play.floating.at(-1)).toBe('因为妖鬼可能会耗尽你的理智停止自动打怪');
});

test('a monster that comes distorted ends automatic fights before it is struck, unless the player wants them to go on', () => {
  for (const cthulhuStopAutoKill of [true, false]) {
    const play = newGame({ here: ['狼'], is: { worldReallyNum: 100, cthulhuStopAutoKill } });
    startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
    // Checked without any waiting, so the stop must be set as soon as the first battle opens.
    expect(play.data.battleMonster?.distorted).toBe(true);
    expect(session.stopAutoKillMonster).toBe(cthulhuStopAutoKill);
  }
});

test('as the world becomes real, any monster may come distorted, and automatic fights risk no mind that it could end', () => {
  for (const [worldReallyNum, stops] of [
    [0, false],
    [5, true],
  ] as const) {
    const play = newGame({ here: ['狼'], is: { san: 6, worldReallyNum } });
    startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
    // At 0 the wolf cannot come distorted and 6 sanity will do; from 5 on it might, and the fights
    // stop beforehand.
    expect(play.floating.includes('因为狼可能会耗尽你的理智停止自动打怪')).toBe(stops);
  }
});

test.each([
  [121, 0],
  [120, 1],
])('under lightning that takes 60 HP, a sleep of 8 hours with %i HP is asked about %i times', (hp, times) => {
  const play = newGame({ is: { dlcDragonKnight: true, hp } });
  sleepInBed(8);
  // Two strokes take 2 * 60 = 120 HP. With 121 he outlives them by one point and is not asked,
  // with 120 he would not.
  expect(play.asked.filter((text) => text.includes('雷劈死'))).toHaveLength(times);
});

test('a small risk is asked about once, until the player has been safe from it', () => {
  const play = newGame({ is: { dlcDragonKnight: true, hunger: 1e4, water: 1e4 } });
  for (const [act, hp] of [
    [() => sleepInBed(8), 120],
    [exploreCell, 50],
    [exploreCell, 200],
    [exploreCell, 50],
    [() => sleepInBed(8), 120],
  ] as const) {
    for (let time = 0; time < 3; time++) {
      // HP is set anew before each try, so a stroke in one try does not change the next.
      Object.assign(play.data, { hp, safeRun: true });
      act();
    }
  }
  // Fifteen acts lead to four questions. Sleeping and exploring are remembered apart, and the
  // tries with 200 HP, where lightning is no threat, make both questions due again.
  expect(play.asked.filter((text) => text.includes('可能'))).toEqual([
    '你的血量挡不住雷电，休息这么久可能会被几道雷劈死，是否要休息？',
    '你的血量挡不住雷电，继续行动可能会被雷劈死，是否继续？',
    '你的血量挡不住雷电，继续行动可能会被雷劈死，是否继续？',
    '你的血量挡不住雷电，休息这么久可能会被几道雷劈死，是否要休息？',
  ]);
});

test('whoever would not outlive the end of a battle is asked until he accepts it', () => {
  const play = newGame();
  play.fight('狼');
  Object.assign(play.data, mortal.is);
  play.answer(false, true);
  const answers = Array.from({ length: 3 }, () => mayEnd(60, '逃跑'));
  // The no is asked again; the yes holds for the third call, which raises no question.
  expect(answers).toEqual([false, true, true]);
  expect(play.asked).toEqual(Array(2).fill('你的饥饿或水分不足，逃跑将导致死亡，是否继续？'));
});

test('in an endless dungeon, where nobody dies, a failing mind is no reason to ask', () => {
  const play = newGame({ is: { san: 20 } });
  play.data.world.nextPoint = [0, 0];
  toDungeon('后院');
  // Drops whatever was asked on the way in, so that only the fight is counted.
  play.asked.length = 0;
  expect([mayFight('狼'), play.asked]).toEqual([true, []]);
  leaveDungeon();
  expect([mayFight('狼'), play.asked.length]).toEqual([true, 1]);
});

test('who may collapse is asked once, until he has slept, and each time once it has become likely', () => {
  const play = newGame({ race: '墨岩翁' });
  const explore = (hoursAwake: number) => {
    Object.assign(play.data, { hp: 1e6, maxHp: 1e6, hunger: 99, water: 99, safeRun: true });
    play.deal(100);
    // Moves the last sleep back from the current game time, which goes on with each exploration.
    play.data.sleepTime = play.data.date.getTime() - hoursAwake * 3_600_000;
    exploreCell();
    return play.asked.filter((text) => text.includes('猝死')).length;
  };
  // The numbers add up: 24 hours awake ask once, and not again until the 1 shows that he has
  // slept. At 30 hours a collapse is likely, and both tries ask.
  expect([24, 24, 1, 24, 30, 30].map(explore)).toEqual([1, 1, 1, 2, 3, 4]);
});

test('who would only be brought home from an endless dungeon is asked nothing there', () => {
  const play = newGame({ is: { hunger: 0, water: 0 } });
  play.data.world.nextPoint = [0, 0];
  toDungeon('后院');
  play.data.hp = 1;
  clickLeaveDungeon();
  toDungeon('后院');
  play.data.hp = 1;
  // Time would kill him here, but the endless dungeon sends him home instead, so no question about
  // death may appear.
  exploreCell();
  expect(play.data).toMatchObject({ inDungeon: false });
  expect(play.asked.filter((text) => text.includes('死亡'))).toEqual([]);
});

test.each([
  ['人类', exploreCell, '你的饥饿或水分不足，继续行动将导致死亡，是否继续？'],
  ['亡灵族', exploreCell, '你的血量不足，继续行动将导致死亡，是否继续？'],
  ['星灵', () => sleepInBed(8), '你的火把不足，休息这么久将导致死亡，是否要休息？'],
])('%s reads what he lacks', (race, act, question) => {
  // Only the third race plays under the rule about darkness, so its question names torches where
  // the others name food or HP.
  const play = newGame({ race, is: { hp: 1, hunger: 0, water: 0, dlcKeepDark: race === '星灵' } });
  play.data.darkTime = play.data.date.getTime();
  act();
  expect(play.asked).toEqual([question]);
});
