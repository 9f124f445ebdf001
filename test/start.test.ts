/*
 * Drives the start of a game through a harness: a test sets up a game, edits what is stored,
 * starts again and compares the result with what was there before. The usual path is newGame or
 * begin, then save, then alter on the stored record, then reload, after which play.data has to be
 * read afresh because an older reference still shows the state before the reload. Stored values
 * that are lost, malformed or out of range are expected to be mended one by one, while the rest of
 * the game stays. The session, the host and the config tables are shared module state, so what one
 * start sets must be set again by the next. The last group calls debugBag directly and checks what
 * a single pass corrects.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { battleEnd } from '../src/battle/end';
import { clearForBattle } from '../src/battle/state';
import { createEduRole } from '../src/companion/companion';
import { gameDay } from '../src/core/calendar';
import { addDay, formatDate } from '../src/core/dates';
import { writeRecords } from '../src/core/device';
import { host, isInSafari, setHost } from '../src/core/host';
import { msg, winMsg } from '../src/core/messages';
import { isOpen, resetScreen } from '../src/core/screen';
import { session } from '../src/core/session';
import { backupSaved } from '../src/core/store';
import { elementCfgs, monsterCfgs } from '../src/core/tables';
import { getNetDate } from '../src/festivals/gift';
import { addItem } from '../src/items/bag';
import { getWorn, selectEquip, takeOffAbove, toggleWorn } from '../src/items/equip';
import { createPiece } from '../src/items/piece';
import { toDungeon } from '../src/monsters/dungeons';
import { begin as openGame } from '../src/start/begin';
import { initGameData } from '../src/start/newGame';
import { startGame, startGuard } from '../src/start/play';
import { debugBag, getPlayTime } from '../src/start/watchdog';
import { restoreSaved } from '../src/system/slots';
import { timeLapses } from '../src/world/clock';
import { freshWorld } from '../src/world/generate';
import { contentsHere } from '../src/world/grid';
import { emptyContents } from '../src/world/saved';
import { toWorld } from '../src/world/travel';
import { newGame, type Play } from './game';

type Scene = Parameters<typeof newGame>[0];

/** A new game on an install that has seen this much. */
async function begin(scene: Scene & { race: string }, conf: object = {}) {
  // With playing switched off, the reload ends at the opening plot, where no race is chosen yet.
  // The settings are merged in at that point, after the reload and before initGameData, so that
  // they are in place when the race is applied.
  const play = newGame(scene);
  session.playing = false;
  await play.reload();
  expect(isOpen('init-plot')).toBe(true);
  Object.assign(play.conf, conf);
  await initGameData(scene.race, false);
  return play;
}

/**
 * Keyed by name, so two stacks of one name show the quantity of the later one. A name that is not
 * in the bag reads as undefined, which the gift test uses as a filter.
 */
const bag = (play: ReturnType<typeof newGame>) =>
  Object.fromEntries(play.data.bag.map(({ name, quantity }) => [name, quantity]));

test('the chosen race stands in a whole new world, which is still there after a reload', async () => {
  const play = await begin({ race: '史莱姆' }, { raceMaxOrder: { 人类: 3, 史莱姆: 1, 哥布林: 2 } });
  const { data } = play;
  expect(data).toMatchObject({ level: 1, hp: data.race.hp, maxWater: data.race.water, orderPoint: 2 });
  expect(data.world.map.flat()).toHaveLength(400);
  // Points are column first and maps are row first: a nextPoint of [5, 2] is looked up as
  // map[2][5]. The cell there carries the name of the following map.
  expect(data.maps[1].name).toBe(data.map[data.nextPoint![1]][data.nextPoint![0]]);
  expect(Object.values(data.deitys)).toEqual([
    { godFavor: 0, belief: 0 },
    { godFavor: 0, belief: 0 },
  ]);
  expect(play.conf).toMatchObject({
    hpWarning: true,
    hungerWarning: true,
    waterWarning: true,
    weightWarning: true,
    saveListNames: { 'mirenstride-1': '史莱姆' },
  });
  const { map, location, startTime } = data;
  play.wait(1000);
  // startTime is a running total of milliseconds played, not a fixed moment, so a second of
  // waiting adds 1000 to it.
  expect(data.startTime).toBe(startTime! + 1000);
  await play.reload();
  expect(play.data).toMatchObject({ map, location, race: { name: '史莱姆' } });
  expect(play.asked).toEqual([]);
});

test('a new character has done nothing yet, and automatic fights are to stop before they harm him', () => {
  // Compares with true itself, so filled strings, objects and numbers above 0 do not count. The
  // list below is in field order, and a new field that starts as true has to be added to it.
  const isTrue = ([, value]: [string, unknown]) => value === true;
  const found = Object.entries(newGame().data).filter(isTrue);
  expect(found.map(([field]) => field)).toEqual([
    'noBed',
    'hungerStopAutoKill',
    'waterStopAutoKill',
    'cthulhuStopAutoKill',
  ]);
});

test('a game is after a reload what it was, field by field, and so it is in a dungeon', async () => {
  const play = await begin({ race: '人类' }, { raceMaxOrder: { 人类: 1 }, bgOpacity: '0.25' });
  const { data } = play;
  for (const name of ['石矛', '石矛', '草甲', '背篓', '坐骑：独角兽']) addItem(name);
  for (const name of ['石矛', '草甲', '坐骑：独角兽']) play.equip(name);
  selectEquip(1);
  // There are two spears in the bag and the first is already worn in the set used before
  // selectEquip(1). Toggling the second one gives the two sets different weapons, so a mix-up
  // between sets would show after the reload.
  toggleWorn(data.bag.filter(({ name }) => name === '石矛')[1]);
  data.safeRun = true;
  timeLapses(900);
  data.worlds.push(freshWorld(1));
  data.edu = { ...createEduRole(), isInit: false, hunger: 40 };
  const showMythDay = gameDay();
  Object.assign(data, { level: 20, hp: 12, hunger: 34, water: 56, san: 78, maxSan: 90, showMythDay });
  const comesBackWhole = async () => {
    // The snapshot has to be a deep copy. Plain references could change along with the live game
    // and would then compare equal to themselves.
    const before = structuredClone([play.data, play.conf]);
    await play.reload();
    expect([play.data, play.conf]).toEqual(before);
  };
  await comesBackWhole();
  toDungeon('深渊');
  await comesBackWhole();
});

// A row without statusMin expects 15, and noAchievement is expected to be true for the other
// values, so 10 and 60 both imply it. Gifts must be listed in the order of the names array in the
// body, since filtering keeps that order.
test.each([
  { race: '人类', gifts: ['成就礼包'] },
  { race: '教学种族', gifts: ['成就礼包'], statusMin: 10 },
  { race: '教学种族', diff: '新人难度' as const, gifts: ['成就礼包'], statusMin: 60 },
  { race: '踏荒人', gifts: [], statusMin: 10 },
  {
    race: '踏荒人',
    diff: '扩展难度' as const,
    gifts: ['水之神殿感应器', '狩猎神殿感应器', '地图出口感应器'],
    statusMin: 10,
  },
])('$race starts with $gifts', async ({ race, diff, gifts, statusMin = 15 }) => {
  const play = await begin({ race, diff }, { achievement: ['某成就'] });
  const names = ['成就礼包', '水之神殿感应器', '狩猎神殿感应器', '地图出口感应器'];
  expect(names.filter((name) => bag(play)[name])).toEqual(gifts);
  expect(session).toMatchObject({ statusMin, noAchievement: statusMin !== 15 });
});

test('round the crow every monster is awake all day, after each start anew', async () => {
  const play = await begin({ race: '栖鸦' });
  await play.reload();
  expect(
    [...monsterCfgs.values()].every(({ atkTime, atkProb }) => atkTime === '全天' && atkProb === 10),
  ).toBe(true);
  // The monster table outlives a single game, so a start with another race has to put the changed
  // rows back. One monster with a different atkProb is enough to make the check false.
  newGame({ race: '人类' });
  await startGame();
  expect([...monsterCfgs.values()].every(({ atkProb }) => atkProb === 10)).toBe(false);
});

test('a slime that may evolve is given its stone once, not at each start', async () => {
  // The permission to evolve comes from the races in the settings, which are still there at each
  // later start. The two reloads would therefore bring the quantity to 3 if the stone were handed
  // out each time.
  const play = await begin({ race: '史莱姆' }, { races: ['神性史莱姆'] });
  await play.reload();
  await play.reload();
  expect(bag(play).史莱姆进化石).toBe(1);
});

test('a game of an early version is brought up to date', async () => {
  const play = await begin({ race: '人类' });
  const date = addDay(play.data.date, 400);
  // date and statusDate move together, so the 400 days do not look like time that still has to be
  // charged.
  Object.assign(play.data, { level: 60, bag: [], date, statusDate: date });
  await play.save();
  await play.alter((game) => {
    // The fields are deleted from the stored record after saving, because a save from the running
    // game would write them again.
    const later = ['version', 'deitys', 'temples', 'maps', 'equipList', 'maxSan', 'startTime', 'sleepTime'];
    for (const field of later) delete game[field];
    Object.assign(game, { hp: 123.7, maxHp: 10_200, mount: createPiece({ name: '坐骑：水之女神' }) });
    game.ks = ['a', 'b', 'c', 'd', 'e'];
    game.bag = [{ name: '早已没有的东西' }, { name: '木材', quantity: 3 }];
  });
  await play.reload();
  const { data } = play;
  // Each value shows one repair: hp 123.7 loses its fraction, maxHp 10200 comes back as 200 with
  // the mount gone, sleepTime is filled from the date, and the five entries of ks are padded to
  // seven with empty strings. Further down, the bag keeps its 3 wood and loses the item whose name
  // is unknown.
  expect(data).toMatchObject({
    hp: 123,
    maxHp: 200,
    mount: null,
    maxSan: 100,
    startTime: null,
    sleepTime: date.getTime(),
    ks: ['a', 'b', 'c', 'd', 'e', '', ''],
  });
  expect(data.maps.map(({ name }) => name).slice(0, 2)).toEqual(['孤岛', '地底']);
  expect(Object.values(data.temples[0])).toHaveLength(2);
  expect(bag(play)).toEqual({ 木材: 3 });
  expect(play.conf.races).toContain('戏命师');
});

test('worlds of an early version get back their exits, and a record of their own', async () => {
  const play = await begin({ race: '人类' });
  toWorld(1, { takesTime: false });
  const look = () => play.data.worlds.map(({ name, prePoint, nextPoint }) => [name, prePoint, nextPoint]);
  const before = look();
  const { prePoint, nextPoint } = play.data;
  await play.alter((game, worlds) => {
    for (const lost of [game, game.world, ...worlds])
      Object.assign(lost, { prePoint: null, nextPoint: null });
    game.worlds = worlds;
  });
  // The worlds now lie inside the game record, so their separate record is removed. Otherwise the
  // start could read them from there and the old layout would not be tried.
  await writeRecords({ 'mirenstride-1-worlds': null });
  // The first round has to find the worlds inside the game and work out their exits. The second
  // starts from what the first has written, which is why each round ends by letting 3000 ms pass.
  for (let start = 0; start < 2; start++) {
    await play.reload({ killed: true });
    expect([session.playing, look()]).toEqual([true, before]);
    expect(play.data).toMatchObject({ prePoint, nextPoint });
    await play.settle(3000);
  }
});

test('a game of a newer version is neither opened nor changed', async () => {
  const play = newGame({ level: 7 });
  await play.alter((game) => {
    game.race.name = '将来的种族';
  });
  const stored = await play.stored();
  await play.reload({ killed: true });
  expect(session.alertText).toContain('你的种族[将来的种族]在本游戏中不存在，请先更新游戏');
  expect([session.playing, isOpen('system')]).toEqual([false, true]);
  // A save while no game is playing must leave the record alone. Without that, a refused game
  // would be overwritten by whatever is in memory.
  await play.save();
  expect(await play.stored()).toEqual(stored);
});

test.each<[string, (play: Play) => Promise<unknown>]>([
  [
    'has lost a world',
    async (play) => {
      await writeRecords({ 'mirenstride-1-worlds': '[{}, null]' });
      await play.reload({ killed: true });
    },
  ],
  [
    'has hung the page',
    async (play) => {
      await writeRecords({ 'mirenstride-1-starts': '2 page' });
      play.answer(false);
      await play.reload({ killed: true });
    },
  ],
  [
    'cannot be begun',
    () =>
      startGuard(() => {
        // The error has to end inside startGuard. If it came out, the awaited fail call would
        // reject and the test would stop before restoreSaved.
        throw new Error('half repaired');
      }),
  ],
])('a newcomer whose game %s can go back to its backup', async (_, fail) => {
  const play = newGame();
  // The order matters: the sound game is saved, then backed up, and the pending work settles
  // before anything is broken, so the backup holds a state worth going back to.
  await play.save();
  backupSaved();
  await play.settle();
  await fail(play);
  await restoreSaved();
  expect(session.alertText).toContain('2秒后将进入还原后的存档');
});

test('what a fault has left below 0 is worked out anew', async () => {
  const play = newGame({ bag: { 草甲: 1 } });
  play.held('草甲').defProp = 0.1;
  play.equip('草甲');
  // Read after equipping, so the expected values include what the armour gives. A repair that
  // merely raised the negative numbers to 0 would lose the reduction from defProp.
  const { maxWeight, reduceHart } = play.data;
  await play.alter((game) => {
    Object.assign(game, { maxWeight: -5, reduceHart: -0.3 });
  });
  await play.reload({ killed: true });
  expect(play.data).toMatchObject({ maxWeight, reduceHart });
});

test.each([
  ['a world not reached yet', 7, false],
  ['a world of this playthrough', 0, true],
])('a revival mark that leads to %s', async (_, index, stays) => {
  const play = await begin({ race: '巫妖' });
  const bind = { index, location: [19, 19] as [number, number], race: '巫妖命匣' };
  // Differs from the [19, 19] of the mark, so the result tells which place was used. Index 7 has
  // no world, so the mark moves to world 0 at [2, 3] and keeps its race; index 0 exists and the
  // mark stays as it was.
  play.data.location = [2, 3];
  play.data.bind = bind;
  await play.reload();
  expect(play.data.bind).toEqual(stays ? bind : { ...bind, index: 0, location: [2, 3] });
});

test('the active set of an older version is what is worn, not what was when the player last changed sets', async () => {
  const play = await begin({ race: '人类' });
  addItem('石矛', 2);
  const [worn, old] = play.data.bag.filter(({ name }) => name === '石矛');
  toggleWorn(worn);
  await play.save();
  await play.alter((game) => {
    game.equipList[0] = { weapon: old, armor: old };
  });
  await play.reload();
  expect(play.data.equipList[0]).toEqual(getWorn());
  // Identity matters here, not just equal content. Reading a stored record yields separate copies
  // of the same piece, and wear on one would not reach the other unless the set is tied to the
  // worn weapon again.
  expect(play.data.equipList[0].weapon).toBe(play.data.weapon);
  takeOffAbove(0);
  await play.reload();
  // The opposite case: the weapon slot is empty while the set still names its spear. Bringing the
  // set in line with what is worn must not wipe an entry because its slot is empty.
  expect([play.data.weapon, play.data.equipList[0].weapon?.name]).toEqual([null, '石矛']);
});

test('damaged maps are made anew, and homes and beaten gatekeepers stay', async () => {
  const play = await begin({ race: '人类' });
  const { data } = play;
  data.world.pass = true;
  data.world.home = {
    ...data.world.home,
    location: [3, 4],
    store: [createPiece({ name: '木材', quantity: 7 })],
  };
  await play.save();
  await play.alter((game, worlds) => {
    // Twelve entries, one with an unknown name and eleven repeats of the same map, which come back
    // as a fresh list of nine. The worldIndex of 5 points past the stored worlds and returns to 0.
    game.maps = [{ name: '早已没有的地图' }, ...Array(11).fill(game.maps[1])];
    game.worldIndex = 5;
    // An older copy: the running world counts.
    worlds[0].home.store = [];
    // A second copy of the same world with its gate closed. One world is expected afterwards, with
    // pass still true, so the copy must neither stay in the list nor win over the running world.
    worlds.push({ ...worlds[0], pass: false });
  });
  await play.reload();
  expect(play.asked.at(-1)).toContain('检测到你的地图已损坏');
  expect(play.data).toMatchObject({ worldIndex: 0, worlds: [{ pass: true, home: { location: [3, 4] } }] });
  expect(play.data.maps).toHaveLength(9);
  expect(play.data.world.home.store).toMatchObject([{ name: '木材', quantity: 7 }]);
  expect(play.data.map.flat()).toContain(play.data.maps[1].name);
  expect(play.data.map.flat().filter((terrain) => terrain === '神殿')).toHaveLength(2);
});

test.each<[string, (world: object) => object]>([
  ['without its cells', (world) => ({ map: [], world: { ...world, map: [] } })],
  ['lost', () => ({ world: undefined })],
  ['without its cells and its place', (world) => ({ map: [], world: { ...world, map: [] }, worldIndex: 5 })],
])('a current world that is %s comes back with its home', async (_what, damage) => {
  const play = await begin({ race: '人类' });
  const { home } = play.data.world;
  Object.assign(home, { location: [3, 4], store: [createPiece({ name: '木材', quantity: 7 })] });
  await play.save();
  // The damage is merged over the stored game alone. A world set to undefined drops out when the
  // record is written as JSON, so its home has to come back from the separately stored worlds.
  await play.alter((game) => void Object.assign(game, damage(game.world)));
  await play.reload({ killed: true });
  expect(play.data.worlds).toHaveLength(1);
  expect(play.data.map.flat()).toHaveLength(400);
  expect(play.data.world.home).toMatchObject({ location: [3, 4], store: [{ name: '木材', quantity: 7 }] });
});

test('one cell that cannot be read does not cost the world', async () => {
  const play = await begin({ race: '人类' });
  const { map } = play.data;
  await play.save();
  await play.alter((game) => {
    game.world.map[3][4] = null;
  });
  await play.reload({ killed: true });
  expect(play.asked).toEqual([]);
  // The neighbour in the same row must be unchanged, which shows that the map was kept and not
  // generated again. The count below shows that the unreadable cell still takes up its place.
  expect(play.data.map[3][5]).toBe(map[3][5]);
  expect(play.data.map.flat()).toHaveLength(400);
});

test('a damaged field costs no more than itself, and time goes on', async () => {
  const play = await begin({ race: '人类' });
  const { data } = play;
  data.bag = [
    createPiece({ name: '石矛', quantity: 1, quality: 3 }),
    createPiece({ name: '石头', quantity: 4 }),
  ];
  data.date = addDay(data.date, 400);
  // These fields agree with the date before the date itself is lost. After the reload the clock
  // must go on from that moment, so a lapse of 30 minutes gives the old date plus 30 * 60000 ms.
  Object.assign(data, { statusDate: data.date, sleepTime: data.date.getTime() });
  data.tempStatus = ['狂化', '钢铁皮肤'].map((name) => ({
    name,
    attr: {},
    useMin: formatDate(data.date),
    keepMin: 1440,
    text: '',
  }));
  data.logs = ['走了一步', '又走了一步'];
  data.location = [3, 4];
  data.world.mapElements['3,4'] = { ...emptyContents(), elementList: [createPiece({ name: '树木' })] };
  data.edu = { ...createEduRole(), isInit: false };
  // Puts the attributes aside as a battle does, so that the stored game has a selfAttrs to damage.
  // battleEnd later puts them back, and neither the null maxHp nor the bag of 7 may reach the
  // character then.
  clearForBattle();
  await play.save();
  await play.alter((game) => {
    // What is no number, or no date, is stored as `null`.
    Object.assign(game, { date: null, hp: null, hunger: null, water: null });
    Object.assign(game.selfAttrs, { maxHp: null, bag: 7 });
    Object.assign(game.edu, { friendliness: null });
    // The piece itself survives and its bad values fall back one by one: quality 9 becomes 0, the
    // null tag is dropped, the skills text becomes null, and the endurance is filled up to its
    // maximum.
    Object.assign(game.bag[0], { quality: 9, atkTags: [null], skills: '技能', endurance: null });
    game.bag[1].quality = null;
    game.tempStatus[0].useMin = 7;
    game.logs[0] = '长'.repeat(1e6);
    game.world.mapElements['3,4'].elementList[0].num = null;
    game.world.npcs[0].profession = [];
    game.world.nextPoint[0] = null;
    game.nextPoint = null;
  });
  await play.reload({ killed: true });
  // It was stored with all that its row says, as older games did.
  const { num } = elementCfgs.row('树木');
  expect(contentsHere()?.elementList).toEqual([{ id: expect.any(String), name: '树木', quantity: 1, num }]);
  expect([play.data.nextPoint, play.data.world.nextPoint]).toEqual([data.nextPoint, data.nextPoint]);
  battleEnd();
  expect(play.data).toMatchObject({ hp: data.maxHp, hunger: data.maxHunger, water: data.maxWater });
  timeLapses(30);
  expect(play.data.date.getTime()).toBe(data.date.getTime() + 30 * 60_000);
  expect(play.data.edu).toMatchObject({ friendliness: 200 });
  expect(play.data.bag).toMatchObject([
    { name: '石矛', quality: 0, atkTags: [], skills: null, endurance: data.bag[0].maxEndurance },
    { name: '石头', quality: 0, quantity: 4 },
  ]);
  // The status whose useMin is the number 7 is dropped. The other one lasts 1440 minutes, so the
  // lapse of 30 does not end it.
  expect(play.data.tempStatus).toMatchObject([{ name: '钢铁皮肤' }]);
  expect(Math.max(...play.log.map((line) => line.length))).toBeLessThan(1000);
});

test.each([
  ['missing', undefined],
  ['far back', '0001-01-01T00:00:00.000Z'],
  ['far ahead', '9999-12-31T00:00:00.000Z'],
])('time since a date that is %s is charged to nobody', async (_, stored) => {
  const play = newGame({ is: { dlcKeepDark: true, hunger: 50, water: 50, safeRun: true } });
  play.data.date = addDay(play.data.date, 20);
  play.data.edu = { ...createEduRole(), isInit: false, follow: true };
  await play.save();
  await play.alter((game) => {
    // The guard keeps the missing case missing: undefined is passed on as it is, and both keys
    // then drop out of the stored record. The other cases store a date text and its milliseconds.
    Object.assign(game, { statusDate: stored, darkTime: stored && Date.parse(stored) });
    Object.assign(game.edu, { eatDay: stored, sayDay: stored });
  });
  await play.reload({ killed: true });
  timeLapses(60);
  // The hour that really passes is still charged: 60 minutes take hunger and water from 50 to 46,
  // one point for each 15 minutes. A gap reckoned from the stored dates would show up as a far
  // greater loss.
  expect(play.data).toMatchObject({ hp: play.data.maxHp, hunger: 46, water: 46 });
  expect(play.data.edu).toMatchObject({ hunger: 99, water: 99, friendliness: 200 });
});

test('a world made anew keeps its home and its open gate, and is still whole the next time', async () => {
  const play = await begin({ race: '人类' });
  const other = freshWorld(1);
  other.home = { ...other.home, location: [3, 4], store: [createPiece({ name: '木材', quantity: 7 })] };
  play.data.worlds.push({ ...other, pass: true });
  await play.save();
  await play.alter((_game, worlds) => {
    worlds[1].map = [];
  });
  await play.reload({ killed: true });
  const { map } = play.data.worlds[1];
  // Gives the rebuilt world time to be written. If it were not stored, the second start would find
  // the empty map again, ask a second time and draw another map.
  await play.settle(3000);
  await play.reload({ killed: true });
  expect(play.asked.filter((text) => text.includes('地图已损坏'))).toHaveLength(1);
  expect(play.data.worlds[1]).toMatchObject({
    map,
    pass: true,
    home: { location: [3, 4], store: [{ name: '木材', quantity: 7 }] },
  });
});

// An answer can be a login page instead of JSON, or JSON whose time is no date, and both give null
// instead of an error. The valid time has no zone and is read as local time, like the expected
// Date.
test.each([
  ['{"sysTime2":"2027-02-06 10:00:00"}', new Date('2027-02-06T10:00:00')],
  ['<html>请登录无线网络</html>', null],
  ['{"sysTime2":"not yet"}', null],
])('the time service answers %s', async (answer, date) => {
  newGame();
  setHost({ ...host, get: () => Promise.resolve(answer) });
  expect(await getNetDate()).toEqual(date);
});

test('the log begins with how to save and where to read, above what happened before', async () => {
  const play = newGame();
  msg('走了一步');
  await play.save();
  await play.reload();
  // The whole list is compared, so an extra or repeated line fails too. The older entry carries
  // the game's own date and comes after the fresh opening lines.
  expect(play.log).toEqual([
    '当前难度：正常难度',
    expect.stringContaining('安全退出'),
    expect.stringContaining('自动存档'),
    expect.stringContaining('欢迎'),
    '1000-03-01 08:00：走了一步',
  ]);
  play.data.dlcHandSave = true;
  await startGame();
  expect(play.log[1]).toContain('只有点“保存”');
});

test.each([
  ['no more', '早已没有的怪物'],
  ['lost', null],
])('a stored battle goes on, unless its monster is %s', async (_, gone) => {
  const play = newGame();
  const { atk } = play.data;
  const { name, hp } = play.fight('狼');
  // A gain made during the fight. While the battle can go on it is kept, but when the monster
  // cannot be found the battle is dropped and atk returns to its value from before the fight,
  // without the 50.
  play.data.atk += 50;
  await play.save();
  await play.reload();
  expect(play.data.battleMonster).toMatchObject({ name, hp });
  expect(isOpen('battle')).toBe(true);
  await play.alter((game) => {
    game.battleMonster.name = gone;
  });
  await play.reload({ killed: true });
  expect(play.data).toMatchObject({ atk, battleMonster: null, selfAttrs: null });
});

test('attributes that were lost in a battle are still there after it', async () => {
  const play = newGame();
  const { maxHp } = play.data;
  play.fight('狼');
  await play.alter((game) => {
    game.maxHp = null;
    // Both copies are gone, the current value and the one put aside for after the battle, so
    // neither can mend the other. maxHp has to be worked out anew before battleEnd restores the
    // attributes.
    game.selfAttrs.maxHp = null;
  });
  await play.reload({ killed: true });
  battleEnd();
  expect(play.data).toMatchObject({ hp: maxHp, maxHp });
});

test.each([
  ['a plain day', undefined, false, 0],
  ['a day with a gift', '2025-12-25', false, 1],
  ['a day whose festival is switched off', '2025-12-25', true, 0],
])('on %s nobody waits for the network', async (_, today, closeFestival, requests) => {
  const play = newGame({ today });
  play.conf.closeFestival = closeFestival;
  await play.save();
  // This promise never settles, so a start that waited for it would not get as far as playing. The
  // call count tells a request that is left running from one that was not made.
  const get = vi.fn(() => new Promise<string>(() => {}));
  setHost({ ...host, get });
  await play.reload({ killed: true });
  expect([session.playing, get.mock.calls.length]).toEqual([true, requests]);
});

test('where the browser threw all saves away, that is said first, and once', async () => {
  const play = newGame({ diff: '简单难度' });
  await play.save();
  await writeRecords({ conf: null });
  play.flags.set('isOk4Install', '1').set('giveGrantMsg', 'true').set('lastWrite', '{"number":1e9}');
  for (const told of [[expect.stringContaining('简单难度存档1已损坏')], []]) {
    // Emptied in place so that the harness can go on adding to the same array. The screen is reset
    // as well, or the poll in the second round would be satisfied by the first round's dialog. The
    // lastWrite flag is gone after the first start, so the second has nothing to report.
    play.asked.length = 0;
    resetScreen();
    openGame();
    await expect.poll(() => isOpen('select-diff')).toBe(true);
    expect(play.asked).toEqual(told);
    expect(play.flags.has('lastWrite')).toBe(false);
  }
});

test('where the settings alone are gone, no save is called lost', async () => {
  const play = newGame({ diff: '简单难度' });
  await play.save();
  await play.save();
  await writeRecords({ conf: null });
  play.flags.set('isOk4Install', '1').set('giveGrantMsg', 'true');
  openGame();
  await expect.poll(() => isOpen('select-diff')).toBe(true);
  expect(play.asked).toEqual([]);
  expect(play.flags.has('简单难度mirenstride-1-hash')).toBe(true);
});

test.each([
  ['an app', {}, [expect.stringContaining('外部存储权限')]],
  ['a browser', null, []],
])('only where there is a permission to give is it asked for: %s', async (_, shell, told) => {
  const play = newGame();
  setHost({ ...host, shell: () => shell });
  await play.save();
  await writeRecords({ diff: null });
  // giveGrantMsg stays unset here, while the two tests above set it to keep the permission message
  // out of their lists. The shell may be an empty object: its presence is what separates an app
  // from a browser.
  play.flags.set('isOk4Install', '1');
  resetScreen();
  openGame();
  await expect.poll(() => isOpen('select-diff')).toBe(true);
  expect(play.asked).toEqual(told);
});

const iPhone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)';
// The endings differ in the signs that count: another browser names CriOS instead of Version, an
// embedded page has no Safari part, and the home screen has the same agent as Safari and differs
// in standalone alone. A browser without that property gives undefined, which must not be taken
// for false.
test.each([
  ['Safari', 'Version/17.5 Mobile/15E148 Safari/604.1', false, true],
  ['the home screen', 'Version/17.5 Mobile/15E148 Safari/604.1', true, false],
  ['another browser', 'CriOS/126.0 Mobile/15E148 Safari/604.1', false, false],
  ['an app', 'Mobile/15E148 MicroMessenger/8.0', false, false],
  ['another phone', 'Version/17.5 Mobile Safari/604.1', undefined, false],
])('only Safari itself tells how to keep the saves: %s', async (_, agent, standalone, isTold) => {
  vi.stubGlobal('navigator', { userAgent: `${iPhone} ${agent}`, standalone, maxTouchPoints: 5 });
  // Registered before the first check, so the real navigator comes back even when the test fails.
  onTestFinished(() => void vi.unstubAllGlobals());
  const play = newGame();
  setHost({ ...host, isInSafari });
  await play.save();
  await play.reload();
  expect(play.log.filter((line) => line.includes('添加到主屏幕'))).toHaveLength(isTold ? 1 : 0);
});

describe('the watchdog', () => {
  // The change is made after the game is set up and just before a single debugBag call, so the
  // expected numbers show the effect of one pass.
  const watch = (scene: Scene, change: (play: ReturnType<typeof newGame>) => void) => {
    const play = newGame(scene);
    change(play);
    debugBag();
    return play;
  };

  test('turns cores into points, counts weight and time, and clears the bag of nothing', () => {
    const play = watch({ bag: { 变异核心: 3, 木材: 2, 石头: 1, 草药: 1 } }, ({ data }) => {
      // The three cores add 3 to these 500 and leave the bag. The indices below follow the order
      // of the scene: the stone at 0 is removed, while the herb with no valid quantity stays as 1.
      data.variationNum = 500;
      data.gold = Number.NaN;
      data.bag[2].quantity = 0;
      data.bag[3].quantity = Number.NaN;
    });
    expect(play.data).toMatchObject({ variationNum: 503, gold: 0, startTime: 1001 });
    expect(bag(play)).toEqual({ 木材: 2, 草药: 1 });
    expect(play.data.weight).toBe(
      play.data.bag.reduce((sum, { quantity, weight }) => sum + quantity * weight, 0),
    );
    // One pass has brought startTime to 1001 ms, which is shown in whole seconds as 1.
    expect(getPlayTime()).toBe('游戏时长（正常难度）：0小时0分1秒');
  });

  test('takes back what a lost piece had given', () => {
    const play = newGame({ bag: { 草甲: 1 } });
    const { def, maxHp } = play.data;
    play.equip('草甲');
    expect(play.data.def).toBeGreaterThan(def);
    // The armour is still worn but no longer in the bag. The pass must empty the slot and also
    // take back its bonuses, so def returns to the value read before equipping.
    play.data.bag = [];
    debugBag();
    expect(play.data).toMatchObject({ armor: null, def, maxHp });
  });

  // -30 is the lower limit for this mount: -31 is raised to it, a speed that is no number lands on
  // it, and 20 is left alone.
  test.each([
    [-30, -30],
    [-31, -30],
    [Number.NaN, -30],
    [20, 20],
  ])('a rider of the thunder lizard at speed %d goes on at %d', (spd, after) => {
    const play = watch({ bag: { '坐骑：雷霆巨蜥': 1 } }, ({ equip, data }) => {
      equip('坐骑：雷霆巨蜥');
      data.spd = spd;
    });
    expect(play.data.spd).toBe(after);
  });

  test('tells at once what automatic fights have killed, whatever else is being told', () => {
    const play = watch({}, () => {
      session.autoKillMonsterCount = { 狼: 3, 蛇: 1 };
      session.stopAutoKillMonster = false;
    });
    expect(play.floating).toEqual([]);
    session.stopAutoKillMonster = true;
    // Another message is raised before the pass, and the tally must still come out as the newest
    // floating text. While the fights were running the same counts were held back, and once told
    // they are emptied so that they are not told twice.
    winMsg('因为手动点击了任意位置所以停止自动打怪');
    debugBag();
    expect(play.floating.at(-1)).toBe('本次自动打怪统计：狼*3、蛇*1');
    expect(session.autoKillMonsterCount).toEqual({});
  });

  test('lets damage reduction come from armour alone, but not during a battle', () => {
    const scene = (fights: boolean) =>
      watch({ bag: { 草甲: 1 } }, ({ data, equip, fight }) => {
        equip('草甲').defProp = 0.1;
        if (fights) fight('狼');
        // Set last, so that neither equipping nor the start of the fight can replace it before the
        // pass. Outside a battle it falls back to the 0.1 of the armour; during one the 0.5 stays.
        data.reduceHart = 0.5;
      });
    expect([scene(false).data.reduceHart, scene(true).data.reduceHart]).toEqual([0.1, 0.5]);
  });
});
