/*
 * Tests the world and what a player does in it: how maps are generated, what a cell holds and
 * shows, steps and journeys between worlds, saving and loading, the destruction of land, and
 * gathering with its sweeps. The tests start either from the plain world of newGame or, through
 * onIsland, from a generated one that is also entered in data.worlds. Locations are [x, y] pairs
 * and turn into keys such as 10,11, while the grid is read row first as map[y][x]. Chance is fixed
 * with play.draw for raw draws and play.deal for rolls, so the order in which the code draws is
 * part of what is tested; elsewhere many repetitions take its place.
 */
import { describe, expect, onTestFinished, test } from 'vitest';
import { createRace } from '../src/character/race';
import { addMin } from '../src/core/dates';
import { session } from '../src/core/session';
import {
  elementCfgs,
  mapConfig,
  races,
  terrainArray,
  terrainElements,
  terrainJoinTerrain,
} from '../src/core/tables';
import { createTemple } from '../src/deities/temples';
import { addItem, getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { createNewNpc } from '../src/residents/people';
import { addMapFlag, clickMapCell, openWorldMap } from '../src/world/atlas';
import { cellFilter, lookAgain, renderMapElements } from '../src/world/cell';
import { entriesHere } from '../src/world/entries';
import { missFish } from '../src/world/fishing';
import { gatherElement } from '../src/world/gather';
import { freshWorld, placeMissingTemples } from '../src/world/generate';
import {
  contentsHere,
  getMoveLocation,
  moveInto,
  setShowMap,
  setTerrain,
  terrainHere,
} from '../src/world/grid';
import { nuclearExplosion, setWorldEndMap, tellRuin } from '../src/world/ruin';
import { emptyContents } from '../src/world/saved';
import { canMopUp, getMopUpList, mopUpElements } from '../src/world/sweep';
import {
  changeMap,
  clickWorldExit,
  dazaibian,
  moveToNeighbour,
  teleportTo,
  toWorld,
} from '../src/world/travel';
import { digTreasure, getTreasures } from '../src/world/treasure';
import { newGame, plain } from './game';

/**
 * Months count from 1 here, unlike in Date.UTC.
 */
const date = (month: number, day: number, hour = 8) => new Date(Date.UTC(1000, month - 1, day, hour));

/** A game that stands in a real world of the first map. */
function onIsland(scene: Parameters<typeof newGame>[0] = {}) {
  const play = newGame(scene);
  moveInto(freshWorld(0));
  // The very same object must stand in both places. Travel leaves the current world and finds it
  // again through worlds, so a copy would lose what happens in it.
  play.data.worlds = [play.data.world];
  play.data.safeRun = true;
  return play;
}

/** A game month with this theme. */
const inMonth = (name: string) => ({ dlcFateMonth: true, monthType: { name, text: '', month: '03' } });

/** A known treasure in the middle row of a map. */
const treasure = (x: number, map = 0) => ({ map, mapName: '孤岛', location: [x, 10] as [number, number] });

/** What lies and prowls on the player's cell, made by hand. */
function placeHere(play: ReturnType<typeof newGame>, name: string, count = 1) {
  // Replaces everything the cell held before, so calling it again also resets what an earlier part
  // of a test left there.
  const contents = emptyContents();
  contents.elementList = Array.from({ length: count }, () => createPiece({ name }));
  play.data.world.mapElements[play.data.location.join()] = contents;
  return contents;
}

describe('a new world', () => {
  // Fills the tables for the names below, which are read before the first test runs.
  newGame();
  test.each(mapConfig.flatMap((maps, tier) => maps.map((map) => [map.name, tier] as const)))(
    '%s is whole',
    (name, tier) => {
      const { data } = newGame();
      // A playthrough has one map for each tier. The named one takes its own tier, the first
      // choice fills the others.
      data.maps = mapConfig.map((maps) => maps.find((map) => map.name === name) ?? maps[0]);
      const palette = terrainArray.get(name)!;
      for (let time = 0; time < 20; time++) {
        // An entry for a tier counts as placed, so the record is emptied for each new world to get
        // its temples.
        data.temples = {};
        const { map, nextPoint, prePoint } = freshWorld(tier);
        // Everything that does not belong to the palette was put there on purpose, and must match
        // the wanted list exactly, neither more nor less.
        const special = map.flat().filter((terrain) => !palette.includes(terrain));
        const wanted = [
          '神殿',
          '神殿',
          data.maps[tier + 1]?.name,
          data.maps[tier - 1]?.name,
          data.maps[tier].endTerrain,
        ];
        // The filter drops what does not exist for this tier: no map before the first, none after
        // the last, and no end terrain where the map names none.
        expect(special.sort()).toEqual(wanted.filter(Boolean).sort());
        expect([nextPoint, prePoint].map(Boolean)).toEqual([tier < 8, tier > 0]);
        // Looking up and to the left is enough, as the cell on the other side of each border does
        // the rest. Beyond the edge the neighbour is undefined, which is in no palette and so
        // allows everything.
        const isJoined = (x: number, y: number) =>
          [map[y - 1]?.[x], map[y][x - 1]].every(
            // A terrain without a list of its own lets everything stand beside it.
            (before) =>
              !palette.includes(before) || (terrainJoinTerrain.get(before)?.includes(map[y][x]) ?? true),
          );
        const cells = map.flatMap((row, y) => row.map((terrain, x) => ({ terrain, x, y })));
        const loose = cells.filter(({ terrain, x, y }) => palette.includes(terrain) && !isJoined(x, y));
        expect(loose).toEqual([]);
      }
    },
  );

  test('the way back never takes the place of the way on', () => {
    const play = newGame();
    play.data.maps = mapConfig.map(([map]) => map);
    // One draw for each cell, then each exit would come to lie on the first one.
    play.draw(...Array(20 * 20 + 3).fill(0));
    const { nextPoint, prePoint } = freshWorld(1);
    // Both exits draw position 0. The way on gets the first cell, and the way back takes the first
    // of those that are left, which is x 1 in the same row.
    expect([nextPoint, prePoint]).toEqual([
      [0, 0],
      [1, 0],
    ]);
  });

  test('the last worlds have a throne, and its cell is known', () => {
    const { data } = newGame();
    data.maps = mapConfig.map(([map]) => map);
    const { map } = freshWorld(8);
    // Stored as x,y in one string, so it is turned round to read the grid.
    const [x, y] = data.endBoss!.split(',').map(Number);
    expect(map[y][x]).toBe('神座');
  });

  test('temples are placed once, not in a dungeon, and not where no land is left', () => {
    const { data } = newGame({ terrain: '末地' });
    data.temples = {};
    data.inDungeon = true;
    placeMissingTemples();
    renderMapElements();
    expect(data.temples).toEqual({});
    data.inDungeon = false;
    placeMissingTemples();
    // No cell was fit, but the empty entry stays and marks the tier as done. That is why it is
    // deleted before the next try.
    expect(data.temples).toEqual({ 0: {} });
    delete data.temples[0];
    data.map[3][4] = '草原';
    placeMissingTemples();
    // The single cell of grassland gets a temple although a world wants two: what finds no land is
    // left out. Row 3 and column 4 make the key 4,3.
    expect(Object.keys(data.temples[0])).toEqual(['4,3']);
  });
});

test('a cell that changes its terrain changes it in both grids', () => {
  const { data } = newGame();
  // Makes the two grids separate objects. If they were one and the same, writing to either would
  // satisfy the test.
  data.map = structuredClone(data.world.map);
  setTerrain(2, 3, '遗址');
  expect([data.map[3][2], data.world.map[3][2]]).toEqual(['遗址', '遗址']);
});

test('whoever stands between two exits stays, and others step aside', () => {
  newGame();
  // The function answers true for a cell that may not be entered. If that holds for all
  // neighbours, the starting point comes back.
  expect(getMoveLocation([0, 0], () => true)).toEqual([0, 0]);
  // The corner has two neighbours, 1,0 and 0,1. The first is barred, so the answer must be the
  // second, however the draw falls.
  for (let time = 0; time < 20; time++) expect(getMoveLocation([0, 0], (x) => x === 1)).toEqual([0, 1]);
  // Fifty tries make it next to impossible to miss one of the four directions by chance.
  const reached = new Set(Array.from({ length: 50 }, () => getMoveLocation([5, 5]).join()));
  expect([...reached].sort()).toEqual(['4,5', '5,4', '5,6', '6,5']);
});

describe('a cell', () => {
  const monsters = () => contentsHere()!.monsterList;

  const june = 6;
  // The last two columns are what has grown and by how many days the stored date moves. A period
  // lasts two days: after seven days three have grown and the date moves six, so the odd day
  // counts towards the next one. In spring a single day is enough, but the date still moves by two
  // and then lies ahead of the clock.
  test.each([
    ['summer, a day short of the period', june, 1, 23, 0, 0],
    ['summer, one period', june, 2, 0, 1, 2],
    ['summer, three periods and a half', june, 7, 0, 3, 6],
    ['spring, half a period', 3, 1, 0, 1, 2],
    ['spring, a period', 3, 2, 0, 1, 2],
    ['winter, many periods', 12, 20, 0, 0, 0],
  ])('grows back: %s', (_case, month, days, hours, grown, dateMoves) => {
    const { data } = newGame();
    const stored = date(month, 2);
    data.date = new Date(stored.getTime() + (days * 24 + hours) * 3_600_000);
    const contents = emptyContents();
    contents.renderDates = { 草丛: stored.getTime() };
    data.world.mapElements['10,10'] = contents;
    lookAgain();
    expect(contents.elementList.filter(({ name }) => name === '草丛')).toHaveLength(grown);
    expect(contents.renderDates.草丛).toBe(stored.getTime() + dateMoves * 86_400_000);
  });

  test('grows one above its cap, and not further', () => {
    const play = newGame();
    const contents = placeHere(play, '草丛', 5);
    // A tree on the same cell must not count towards the cap of the grass.
    contents.elementList.push(createPiece({ name: '树木' }));
    contents.renderDates = { 草丛: play.data.date.getTime() };
    play.data.date = date(6, 20);
    lookAgain();
    expect(contents.elementList.filter(({ name }) => name === '草丛')).toHaveLength(6);
    // At the cap the date jumps to the present instead of moving by periods. Otherwise the long
    // wait would be paid out as soon as something is gathered.
    expect(contents.renderDates.草丛).toBe(play.data.date.getTime());
  });

  test('a redraw that takes no time changes nothing', () => {
    const { data } = newGame({ terrain: '山脉' });
    renderMapElements();
    const before = JSON.stringify(data);
    lookAgain();
    expect(JSON.stringify(data)).toBe(before);
  });

  test('holds monsters of its world only, rare ones from ten levels below too', () => {
    const { data } = newGame({ terrain: '森林' });
    const levels = () => {
      const names = new Set<string>();
      // Which monsters appear is left to chance, so the names of many draws are collected.
      for (let time = 0; time < 300; time++) {
        renderMapElements();
        for (const name of data.world.mapElements['10,10'].monsterList) names.add(name);
      }
      return [...names].map((name) => terrainElements.row('森林').monster[name]);
    };
    data.world.level = [21, 30];
    const rolled = levels();
    // The loop below would pass on an empty list, so there must be something to check.
    expect(rolled.length).toBeGreaterThan(3);
    for (const { level, type } of rolled) {
      expect(level).toBeLessThanOrEqual(30);
      // With a world of 21 to 30, a common monster starts at 21 and a rare one, whose type is not
      // 0, at 11.
      expect(level).toBeGreaterThanOrEqual(type ? 11 : 21);
    }
  });

  test('some dungeons keep their dead, others don’t, and one without an end keeps to its first', () => {
    const { data } = newGame({ terrain: '血战', is: { inDungeon: true, dungeonKilled: ['扭曲邪物'] } });
    // The range is wide enough that no monster is kept away by its level.
    Object.assign(data.world, { name: '深渊', level: [1, 999_999_999_999] });
    renderMapElements();
    expect(monsters()).toContain('扭曲晶魂');
    expect(monsters()).not.toContain('扭曲邪物');
    data.world.name = '旧日';
    renderMapElements();
    expect(monsters()).toContain('扭曲邪物');
    Object.assign(data, { dungeonKilled: ['神性史莱姆', '幽灵龙'], dungeonLevel: 3 });
    data.world.name = '后院';
    renderMapElements();
    // Both monsters named here are dead, yet the first one comes again. The level is written into
    // the stored name and taken apart again by entriesHere.
    expect(monsters()).toEqual(['神性史莱姆(LV3)']);
    expect(entriesHere().map(({ kind, label, level }) => [kind, label, level])).toEqual([
      ['leave-dungeon', '离开', undefined],
      ['reload-dungeon', '重置', undefined],
      ['monster', '神性史莱姆', 3],
    ]);
  });

  // The last column is the highest roll that still brings a slime. The usual limit of 80 shows in
  // the third row, since a month does not reach into a dungeon; the others lie ten above or below
  // it. The potion counts on the day it names.
  test.each([
    ['骚动之月', {}, 90],
    ['休眠之月', {}, 70],
    ['休眠之月', { inDungeon: true }, 80],
    ['丰饶之月', { sweetPotion: '1000-03-01' }, 90],
  ])('in the %s with %o has slimes up to a draw of %i', (name, change, most) => {
    const play = newGame({ here: [], is: { ...inMonth(name), ...change } });
    for (const [draw, isThere] of [
      [most, true],
      [most + 1, false],
    ] as const) {
      play.deal(draw);
      renderMapElements();
      expect(monsters().includes('史莱姆')).toBe(isThere);
    }
  });

  test('is left by its monsters at the hours when they sleep, under the rule set 作息时间', () => {
    const play = newGame({ here: [] });
    const meet = (hour: number, dlcSleepTime: boolean) => {
      Object.assign(play.data, { date: date(3, 1, hour), dlcSleepTime });
      // A draw of 0 lets every monster of the terrain appear, so those that are absent were kept
      // away by the hour.
      play.draw(...Object.keys(terrainElements.row('草原').monster).map(() => 0));
      renderMapElements();
      return monsters();
    };
    expect(meet(12, false)).toEqual(['史莱姆', '哥布林', '哥布林巨人', '狼', '巨鼠']);
    expect(meet(12, true)).toEqual(['史莱姆']);
    expect(meet(22, true)).toEqual(['哥布林', '哥布林巨人', '狼', '巨鼠']);
  });

  test('lists first the monsters that were killed most, if the player wants it so', () => {
    const play = newGame({
      here: ['狼', '史莱姆', '哥布林'],
      is: { killedMonster: { 史莱姆: 1, 哥布林: 3 } },
    });
    lookAgain();
    expect(monsters()).toEqual(['狼', '史莱姆', '哥布林']);
    play.conf.monsterSort = true;
    lookAgain();
    // Kills of 3, 1 and none. A monster without a count comes last.
    expect(monsters()).toEqual(['哥布林', '史莱姆', '狼']);
  });

  test('shows all that stands there, and only there', () => {
    const { data } = newGame({ terrain: '末地' });
    const [location, key] = [data.location, '10,10'];
    const temple = createTemple('水之女神', 0);
    const hunter = createNewNpc('猎人', { hasLoopTask: true });
    setTerrain(...location, '神座');
    // Each kind of entry is stored in its own way: temples by tier and cell, explosives by map
    // name and cell, others with a location of their own. All of them have to meet on this one
    // cell.
    data.temples[0] = { [key]: temple };
    data.buryExplosive = { 孤岛: { [key]: { 魔晶炸药: 3 } } };
    data.cthulhuData.gods = { 伊格: { interest: 1, belief: false, summon: { worldIndex: 0, location } } };
    data.treasureMaps = { 0: [treasure(10)] };
    Object.assign(data.world, {
      endTerrain: '神座',
      endBoss: '生命之神',
      mythMonster: [{ name: '扭曲邪物', location, day: null, deathTime: null }],
      npcs: [hunter],
      WanderingMerchantShop: { date: '1000-03-10', goods: [] },
    });
    // The home lies here too but is not part of the expected list.
    data.world.home.location = location;
    expect(entriesHere().map(({ label, hasTask }) => (hasTask ? `${label}!` : label))).toEqual([
      temple.name,
      '魔晶炸药*3',
      '伊格',
      '扭曲邪物',
      '生命之神',
      '流浪商人',
      '宝藏',
      `${hunter.name}!`,
    ]);
    data.location = [10, 11];
    expect(entriesHere()).toEqual([]);
  });

  test('may stir who knows of the Old Gods, until he looks again', () => {
    const play = newGame({ terrain: '末地', here: [], is: { maxSan: 50 } });
    play.conf.insMsg = true;
    const isStirred = () => entriesHere().some(({ label }) => label === '灵感触动');
    // The two digits of a roll of 1.
    play.draw(0, 0.15);
    renderMapElements();
    expect([isStirred(), session.alertText]).toEqual([true, '你的灵感被触动']);
    lookAgain();
    expect(isStirred()).toBe(false);
  });

  test.each([
    [{}, ''],
    [{ mythMsg: true }, '发现神话怪'],
    [{ npcAlert: true }, '发现NPC'],
  ])('alerts the player only to what he has asked for: %o', (asked, alert) => {
    const { data, conf } = newGame({ terrain: '末地' });
    data.world.mythMonster = [{ name: '扭曲邪物', location: [10, 10], day: null, deathTime: null }];
    data.world.npcs = [createNewNpc('猎人', { hasLoopTask: true })];
    Object.assign(conf, asked);
    lookAgain();
    expect(session.alertText).toBe(alert);
  });

  test('shows what the player looks for, unless it is dark; the gatekeeper stands in the way until he is beaten', () => {
    const play = onIsland();
    const { data, conf } = play;
    // A copy, so that the player and the exit do not share one array.
    data.location = [...data.nextPoint!];
    data.world.mythMonster[0].location = [...data.location];
    placeHere(play, '草丛').monsterList = ['史莱姆', '狼', '哥布林'];
    const labels = () => entriesHere().map(({ label }) => label);
    expect(labels()).toEqual(['草丛', '史莱姆', '狼', '哥布林', '哥布林英雄', '神性史莱姆']);
    // The filter is shared by all tests of the file and has to be put back even if one of the
    // checks here fails.
    onTestFinished(() => void Object.assign(cellFilter, { 怪物: true, names: '' }));
    cellFilter.怪物 = false;
    expect(labels()).toEqual(['草丛']);
    cellFilter.怪物 = true;
    cellFilter.names = '狼';
    // The gatekeeper passes the filter for names, since the way on depends on him. Switching
    // monsters off altogether hides him as well.
    expect(labels()).toEqual(['狼', '哥布林英雄']);
    cellFilter.names = '狼，史莱';
    // From here on he is beaten, and the exit takes his place. The second term is only a part of a
    // name and finds both slimes.
    data.world.pass = true;
    const wayOn = `前往${data.maps[1].name}`;
    expect(labels()).toEqual(['史莱姆', '狼', wayOn, '神性史莱姆']);
    expect(entriesHere()[2].key).toBe('1');
    cellFilter.怪物 = false;
    conf.showEleFilter = false;
    // With the filter switched off, the settings left in cellFilter must have no effect.
    expect(labels()).toEqual(expect.arrayContaining(['草丛', '狼', '哥布林']));
    data.dlcKeepDark = true;
    // Darkness hides what lies on the cell, whatever the filter says, but the exit can still be
    // found.
    expect(labels()).toEqual([wayOn]);
    data.dlcKeepDark = false;
    conf.showEleFilter = true;
    expect(labels()).not.toContain('狼');
  });

  test('newcomers get no further than the second world, not even through the void', () => {
    const play = newGame({ diff: '新人难度', bag: { 虚空行走: 2 }, is: { nextPoint: [0, 0] } });
    play.use('虚空行走');
    play.use('虚空行走');
    // The second use is refused at the border and costs nothing, so one of the two remains.
    expect([play.data.worldIndex, play.held('虚空行走').quantity]).toEqual([1, 1]);
    expect(session.say.pages[0]).toContain('新人难度不能进入第三个地图');
  });

  test('the wandering merchant calls for one day a month', () => {
    const { data } = newGame();
    data.date = date(4, 10);
    renderMapElements();
    expect(data.world.WanderingMerchantShop?.goods).toHaveLength(10);
    data.date = date(4, 11);
    renderMapElements();
    expect(data.world.WanderingMerchantShop).toBeNull();
  });
});

describe('a step', () => {
  // Speed divides the base time and the result is rounded down: 60 / 1.33 gives 45, 60 / 0.7 gives
  // 85, and 120 / 1.5 gives 80.
  test.each([
    ['人类', 0, 60],
    ['树人', 0, 120],
    ['人类', 33, 45],
    ['人类', -30, 85],
    ['树人', 50, 80],
    ['亡灵族', 50, 30],
  ])('of a %s with speed %i takes %i minutes', (race, spd, minutes) => {
    const { data } = onIsland({ race });
    data.spd = spd;
    const start = data.date.getTime();
    moveToNeighbour('10,11');
    expect((data.date.getTime() - start) / 60_000).toBe(minutes);
    expect(data.location).toEqual([10, 11]);
  });

  test('is too much for who carries too much, unless a potion or a bag of the gods helps, or he is a 星灵', () => {
    const play = onIsland();
    const { data } = play;
    data.weight = data.maxWeight * 2.5;
    moveToNeighbour('10,11');
    expect(data.location).toEqual([10, 10]);
    expect(play.floating).toContain('太重了，无法移动');
    data.runStatus = { 力量药剂: 1, 敏捷药剂: 1 };
    const start = data.date.getTime();
    moveToNeighbour('10,11');
    expect((data.date.getTime() - start) / 60_000).toBe(90);
    // Both are used up by this one step, so the next one succeeds by the bag alone, and the last,
    // with the bag taken off, by the race alone.
    expect(data.runStatus).toEqual({ 力量药剂: 0, 敏捷药剂: 0 });
    data.bagEquip = createPiece({ name: '神力背包' });
    moveToNeighbour('10,12');
    expect(data.location).toEqual([10, 12]);
    Object.assign(data, { bagEquip: null, race: createRace('星灵') });
    moveToNeighbour('10,13');
    expect(data.location).toEqual([10, 13]);
  });

  test('leads neither over the edge of the world nor out of a dungeon', () => {
    const { data } = onIsland();
    const { date, location } = data;
    // An empty key stands for a neighbour beyond the edge. The second try has a real neighbour,
    // and only the dungeon forbids it.
    moveToNeighbour('');
    data.inDungeon = true;
    moveToNeighbour('10,11');
    expect([data.date, data.location]).toEqual([date, location]);
  });

  test('loses what lay on the cell of arrival; a teleport, what lies on the cell of departure', () => {
    const play = onIsland({ bag: { 小型传送阵: 2 } });
    const { mapElements } = play.data.world;
    const drop = (cell: string) => {
      mapElements[cell] = { ...emptyContents(), losts: [createPiece({ name: '木材' })] };
    };
    drop('10,10');
    drop('10,11');
    moveToNeighbour('10,11');
    expect(mapElements['10,10'].losts).toHaveLength(1);
    expect(mapElements['10,11'].losts).toHaveLength(0);
    drop('10,11');
    teleportTo('10,10');
    expect(play.data.location).toEqual([10, 10]);
    expect(mapElements['10,10'].losts).toHaveLength(1);
    expect(mapElements['10,11'].losts).toHaveLength(0);
    teleportTo('0,0');
    expect(play.floating).toContain('只能传送已显示的地图');
    // The refused teleport costs nothing: one of two was spent on the journey before.
    expect(getNumByBag('小型传送阵')).toBe(1);
  });
});

test('a teleport takes a 小型传送阵, and one in a hundred opens the race 断肠人', () => {
  const play = onIsland({ bag: { 小型传送阵: 2 } });
  // Only cells already shown can be reached by teleport, so the surroundings are uncovered first.
  setShowMap();
  play.deal(2);
  teleportTo('10,11');
  expect(play.conf.races).not.toContain('断肠人');
  play.data.world.showMap['3,3'] = 1;
  play.deal(1);
  teleportTo('3,3');
  // Arriving uncovers the neighbours of the new cell. Only 3,3 itself had been marked by hand.
  expect(play.data.world.showMap['3,4']).toBe(1);
  expect(play.conf.races).toContain('断肠人');
  teleportTo('10,11');
  expect(play.data.location).toEqual([3, 3]);
  expect(play.floating).toContain('需要消耗1个小型传送阵');
});

test('a treasure is dug up once, where it lies, and luck decides what comes with it', () => {
  const treasureMaps = { 0: [treasure(9), treasure(10)] };
  const play = newGame({ terrain: '末地', is: { luck: 10, treasureMaps } });
  // By his luck each chance is ten higher; a second draw chooses between two items.
  play.deal(11, 51, 15, 50, 21, 30, 61);
  const start = play.data.date;
  digTreasure();
  digTreasure();
  // Only the first of the two calls finds something, so five minutes pass once.
  expect(play.data.date).toEqual(addMin(start, 5));
  expect(play.data.bag.map(({ name, quantity }) => `${name}*${quantity}`)).toEqual([
    '护甲固化卷轴*1',
    '万能武器打孔石*1',
    '溶解药水*1',
    '牵引卷轴*1',
  ]);
  expect(play.data.treasureMaps[0]).toEqual([treasure(9)]);
});

test('treasures are listed from left to right, those of this map apart from all others', () => {
  const play = onIsland();
  play.data.treasureMaps = { 0: [treasure(7), treasure(1)], 3: [treasure(5, 3)], 2: [treasure(9, 2)] };
  const columns = (isLocal: boolean) => getTreasures(isLocal).map(({ location: [x] }) => x);
  // The order from left to right holds within one map. Among the others the map comes first, so
  // column 9 of map 2 stands before column 5 of map 3.
  expect([columns(true), columns(false)]).toEqual([
    [1, 7],
    [9, 5],
  ]);
});

test('on the map a tap steps to a neighbour or chooses a cell, which keeps its flag until the text is emptied', () => {
  const play = onIsland();
  const { data } = play;
  clickMapCell('10,11');
  expect(data.location).toEqual([10, 11]);
  clickMapCell('15,15');
  expect(data.location).toEqual([10, 11]);
  play.answer('宝藏<b>');
  // Without a cell given, the flag goes to the one chosen by the last tap. The null that follows
  // is a cancelled question and leaves the text alone.
  addMapFlag();
  play.answer(null);
  addMapFlag('15,15');
  // Now he accepts the text that stands there.
  addMapFlag('15,15');
  expect(data.world.mapFlags).toEqual({ '15,15': '宝藏<b>' });
  play.answer('');
  addMapFlag('15,15');
  expect(data.world.mapFlags).toEqual({});
  data.race.name = '星灵';
  clickMapCell('10,10');
  clickMapCell('10,10');
  expect(data.location).toEqual([10, 10]);
});

test('the map writes into the log where the places are that matter, each time', () => {
  const { data } = newGame({ race: '栖鸦' });
  data.world.home.location = [3, 4];
  // A killed one waits off the map for its return.
  data.world.mythMonster = [{ name: '扭曲邪物', location: [-1, -1], day: null, deathTime: 0 }];
  // Opening the map fulfils task 202. Marked as done beforehand, it adds no line of its own to the
  // log.
  data.overTask.push('202');
  data.world.npcs = [{ ...createNewNpc('善良商店'), location: [6, 5] }];
  // The temple at 7,5 isn't explored yet.
  for (const [x, terrain] of ['神殿', '末地', '神殿'].entries()) setTerrain(x + 5, 5, terrain);
  data.world.showMap = { '5,5': 1, '6,5': 1 };
  openWorldMap();
  openWorldMap();
  const lines = ['扭曲邪物的坐标为：-1,-1', '家的坐标为：3,4', '神圣选民为：6,5', '神殿的坐标位于：5,5'];
  expect(session.bodyLog.map(plain)).toEqual([...lines, ...lines]);
});

test('a hunt tells where the living myth monsters are, also in the next world that is entered that day', () => {
  const play = onIsland({ bag: { 灵魂追猎: 1 } });
  const [alive, dead] = play.data.world.mythMonster;
  // Only null means alive. 0 is a time of death like any other, although it counts as false in a
  // condition.
  dead.deathTime = 0;
  play.use('灵魂追猎');
  toWorld(1);
  const tell = ({ name, location }: typeof alive) => `${name}：坐标${location.join()}`;
  // Compares a whole message, so it also proves that the dead one was not appended to it.
  expect(play.floating).toContain(tell(alive));
  expect(play.floating).toContain(play.data.world.mythMonster.map(tell).join('，'));
});

test('one sees a step far, two with the eagle amulet, and nothing in the dark', () => {
  const { data } = newGame();
  const seen = () => Object.keys(data.world.showMap).length;
  setShowMap();
  // The cell itself and four neighbours make 5; everything within two steps makes 1 + 4 + 8 = 13.
  expect(seen()).toBe(5);
  addItem('护身符：鹰眼');
  setShowMap();
  expect(seen()).toBe(13);
  Object.assign(data, { dlcKeepDark: true });
  // What was seen stays seen, so the record must be emptied before the dark can show that it
  // uncovers only the player's own cell.
  data.world.showMap = {};
  setShowMap();
  expect(seen()).toBe(1);
});

describe('between worlds', () => {
  test('one arrives where the way back begins, and comes back to the exit', () => {
    const { data } = onIsland();
    toWorld(1);
    expect(data.world.name).toBe(data.maps[1].name);
    expect(data.location).toEqual(data.world.prePoint);
    expect(data.worlds[1]).toBe(data.world);
    data.safeRun = true;
    const wayBack = entriesHere().find(({ kind }) => kind === 'to-world')!;
    expect(wayBack.label).toBe(`前往${data.maps[0].name}`);
    clickWorldExit(Number(wayBack.key));
    expect(data.worldIndex).toBe(0);
    expect(data.location).toEqual(data.world.nextPoint);
  });

  test('the deities of the next world remember the player', () => {
    const { data } = onIsland();
    data.deitys.水之女神 = { godFavor: 5, belief: 7 };
    toWorld(1);
    expect(data.deitys.水之女神).toEqual({ godFavor: 5, belief: 7 });
  });

  test.each([
    ['新人难度', 0],
    ['正常难度', 2],
  ] as const)(
    'newcomers stay on the first two maps: on %s an exit to the third leads to %i',
    (diff, tier) => {
      const { data } = onIsland({ diff });
      clickWorldExit(2);
      expect(data.worldIndex).toBe(tier);
    },
  );

  test('who leaves a dungeon for another world is out of it', () => {
    const { data } = onIsland();
    const [island] = data.worlds;
    Object.assign(data, { inDungeon: true, dungeonKilled: ['狼'], dungeonLevel: 7 });
    // A dungeon is a world that stands in data.world but not in data.worlds. The journey back must
    // find the untouched original there.
    data.world = { ...island, name: '深渊' };
    toWorld(0, { takesTime: false });
    expect(data).toMatchObject({ inDungeon: false, dungeonKilled: [], dungeonLevel: 1 });
    expect(data.world).toBe(island);
  });

  test('a failed journey leaves everything as it was', () => {
    const play = onIsland();
    const { data } = play;
    Object.assign(data, { inDungeon: true, dungeonLevel: 7 });
    // The two lists are copied one by one, because a spread keeps references and would hide a
    // change made inside them.
    const before = { ...data, worlds: [...data.worlds], maps: [...data.maps] };
    // Without its palette the second map cannot be generated, so the journey fails on the way.
    terrainArray.delete(data.maps[1].name);
    expect(toWorld(1)).toBe(false);
    const { logs: _log, ...rest } = before;
    expect(data).toMatchObject(rest);
    expect(data.worlds).toHaveLength(1);
  });

  test('once time has passed there, nothing is turned back, and both worlds are kept', async () => {
    const play = onIsland();
    await play.save();
    await play.reload();
    const { data } = play;
    data.world.home.store.push(createPiece({ name: '木材' }));
    // The clock asks for this while time passes on the journey, which places the fault after the
    // arrival. Then the new world has to stay and be saved together with the old one.
    races.row('人类').getNoHunger = () => {
      throw new Error('a fault of the clock');
    };
    expect(toWorld(1)).toBe(true);
    expect(data.worldIndex).toBe(1);
    expect(session.say.pages.join()).toContain('报错了');
    await play.reload();
    expect(play.data.worlds).toHaveLength(2);
    expect(play.data.worlds[0].home.store).toHaveLength(1);
  });

  test('a land made anew keeps home, explored cells and residents of myth, and has its two temples', () => {
    const { data } = onIsland();
    const { home, mythMonster, showMap } = data.world;
    home.location = [1, 1];
    showMap['5,5'] = 1;
    data.world.mapElements['5,5'] = emptyContents();
    dazaibian();
    // The explored cells remain known, but what had lain on them is gone with the old land.
    expect(data.world).toMatchObject({ home, mythMonster, showMap, mapElements: {} });
    expect(data.map).toBe(data.world.map);
    expect(data.map.flat().filter((terrain) => terrain === '神殿')).toHaveLength(2);
  });

  test('what is stored at home after the map was changed is there after a restart', async () => {
    const play = onIsland();
    toWorld(1, { takesTime: false });
    toWorld(2, { takesTime: false });
    // Ends in the middle world, with both neighbours already generated, because their exits carry
    // its name and must be renamed with it.
    toWorld(1, { takesTime: false });
    await play.save();
    await play.reload();
    const other = play.data.world.name === '地底' ? '海脊' : '地底';
    // Among all maps of this tier the same one would be drawn again.
    play.draw(other === '海脊' ? 0 : 0.99);
    const land = play.data.map;
    changeMap();
    expect(play.data.map).not.toEqual(land);
    play.data.world.home.location = [2, 2];
    play.data.world.home.store.push(createPiece({ name: '木材', quantity: 5 }));
    await play.reload();
    const { world, worlds, map } = play.data;
    expect(world.name).toBe(other);
    expect(world.home.store).toMatchObject([{ name: '木材', quantity: 5 }]);
    // After loading, the current world must again be the entry in the list. Two separate copies
    // would drift apart, and things stored at home would be lost.
    expect(worlds[1]).toBe(world);
    expect(map).toBe(world.map);
    for (const [tier, exit] of [
      [0, worlds[0].nextPoint],
      [2, worlds[2].prePoint],
    ] as const) {
      // The exit is an x,y pair. Its terrain in both neighbouring worlds is the name of the map it
      // leads to.
      expect(worlds[tier].map[exit![1]][exit![0]]).toBe(other);
    }
  });

  test('what the great explosion destroyed stays destroyed', async () => {
    const play = onIsland();
    const [cell] = Object.keys(play.data.temples[0]);
    play.data.location = cell.split(',').map(Number) as [number, number];
    nuclearExplosion();
    const left = Object.keys(play.data.temples[0]);
    expect(left).not.toContain(cell);
    await play.save();
    await play.reload();
    // Loading looks for missing temples and must not take destroyed ones for those.
    expect(Object.keys(play.data.temples[0])).toEqual(left);
    expect(terrainHere()).toBe('废土');
  });

  test('a damaged game goes on, on a cell of the world and with what is known there', async () => {
    const play = onIsland();
    await play.alter((game) => {
      // Columns end at 19. One bad coordinate discards the whole location, so the player stands on
      // 0,0 and not on 0,3.
      game.location = [20, 3];
      game.world.mapElements['0,0'] = { elementList: [{ num: 3 }, { name: '草丛' }, null] };
    });
    await play.reload();
    expect(play.data.location).toEqual([0, 0]);
    // Entries without a name and the null are dropped, while the one that can be recognised is
    // kept.
    expect(play.data.world.mapElements['0,0'].elementList.map(({ name }) => name)).toEqual(['草丛']);
  });

  test('the great explosion spares the throne, without which nobody could end the playthrough', () => {
    const { data } = onIsland();
    toWorld(8);
    data.location = data.endBoss!.split(',').map(Number) as [number, number];
    nuclearExplosion();
    expect(terrainHere()).toBe('神座');
    expect(entriesHere()).toMatchObject([{ label: '生命之神' }]);
  });

  test('who lights the great explosion hears what ends with it; in a dungeon nothing does', () => {
    const { data } = onIsland({ is: { location: [10, 10] } });
    const [near, far, stranger] = Array.from({ length: 3 }, () =>
      createNewNpc('猎人', { hasLoopTask: true }),
    );
    far.location = [13, 10];
    // His task is already over. He dies like the first one, but no task is lost with him, so the
    // warning does not mention him.
    stranger.task = { over: true };
    data.world.npcs = [near, far, stranger];
    const [temple] = Object.values(data.temples[0]);
    // The blast reaches two cells in both directions, as a square: 11,8 lies inside and 10,13
    // outside. The null is a temple entry without a temple and must not be announced.
    data.temples[0] = { '11,8': temple, '10,13': temple, '10,9': null };
    // Two columns and two rows away is still inside, at the corner of the square.
    data.world.home.location = [8, 12];
    data.world.mythMonster = [11, 13].map((x) => ({
      name: '扭曲邪物',
      location: [x, 10],
      day: null,
      deathTime: null,
    }));
    expect(tellRuin()).toEqual([
      '你的家和仓库里的所有东西会被摧毁',
      `${temple!.name}会被摧毁`,
      `${near.name}会死，你会失去他委托的任务`,
    ]);
    data.inDungeon = true;
    nuclearExplosion();
    expect(data.world.npcs).toHaveLength(3);
    data.inDungeon = false;
    nuclearExplosion();
    expect(data.world.npcs[0]).toBe(far);
    // An empty location means that there is no home.
    expect(data.world.home.location).toEqual([]);
    expect(data.world.mythMonster.map(({ deathTime }) => deathTime)).toEqual([data.date.getTime(), null]);
  });

  test('the world ends by a cell a day, and stops when none is left', () => {
    const play = onIsland();
    const { data } = play;
    Object.assign(data, { dlcWorldEnd: true, doomsday: '1000-03-01', date: date(3, 4) });
    setWorldEndMap();
    setWorldEndMap();
    // Three days since the doomsday take three cells, and the second call on the same day takes
    // none.
    expect(data.map.flat().filter((terrain) => terrain === '末地')).toHaveLength(3);
    expect(play.log).toEqual(Array(3).fill(expect.stringMatching(/^[^[]+\[\d+,\d+\]毁灭了$/)));
    data.date = new Date(Date.UTC(1003, 0, 1));
    setWorldEndMap();
    expect(data.doomsday).toBe('1003-01-01');
    // Of 20 * 20 cells three are left standing, as many as the two temples and the way on. The
    // date still catches up, although there was less land than days.
    expect(data.map.flat().filter((terrain) => terrain === '末地').length).toBe(397);
  });
});

describe('gathering', () => {
  const gather = (play: ReturnType<typeof newGame>) => {
    const [element] = play.data.world.mapElements['10,10'].elementList;
    const start = play.data.date.getTime();
    gatherElement(element.id);
    // The result is the time in minutes that the gathering took, and 0 means that it was refused.
    return (play.data.date.getTime() - start) / 60_000;
  };

  test('may bring a medal while work is celebrated, the likelier the longer it takes', () => {
    const play = newGame({ festival: '劳动节活动' });
    const { time, getItem, needItem } = elementCfgs.row('树木');
    // The tool keeps the time at its plain value, which is also the chance of a medal in a
    // thousand.
    addItem(needItem[0]);
    for (const [draw, medals] of [
      [time + 1, 0],
      [time, 1],
    ]) {
      placeHere(play, '树木');
      // One draw goes to each possible yield before the one for the medal. The half puts it in the
      // middle of its step: a tree's time still wins, one more does not.
      play.draw(...getItem.map(() => 0), (draw - 0.5) / 1000);
      gather(play);
      expect(getNumByBag('劳动奖章')).toBe(medals);
    }
  });

  test('what is used up goes, and its like stay', () => {
    const play = newGame();
    const { elementList } = placeHere(play, '草丛', 3);
    elementList[1].num = 1;
    gatherElement(elementList[1].id);
    const left = play.data.world.mapElements['10,10'].elementList;
    expect(left.map(({ id }) => id)).toEqual([elementList[0].id, elementList[2].id]);
  });

  test('a tree takes twice as long by hand; a rock can wait for a tool', () => {
    const play = newGame();
    placeHere(play, '树木');
    const { time, needItem } = elementCfgs.row('树木');
    expect(gather(play)).toBe(time * 2);
    addItem(needItem[0]);
    expect(gather(play)).toBe(time);
    const ore = placeHere(play, '铁矿石').elementList[0].num;
    expect(gather(play)).toBe(0);
    expect(play.log[0]).toContain('缺少工具');
    expect(play.data.world.mapElements['10,10'].elementList[0].num).toBe(ore);
  });

  test.each([
    ['丰饶之月', 2, 4],
    ['平静之月', 1, 3],
    ['贫瘠之月', 0, 2],
  ])('in the %s picks %i to %i berries', (name, least, most) => {
    const play = newGame({ terrain: '末地', is: inMonth(name) });
    for (const [draw, picked] of [
      [1, least],
      [100, least + most],
    ]) {
      placeHere(play, '浆果丛');
      play.deal(draw);
      gather(play);
      // The bag is not emptied between the picks, so after the second one it holds the fewest and
      // the most together: 2 + 4 = 6 in the first row.
      expect(getNumByBag('浆果')).toBe(picked);
    }
  });

  test('a thousand berry bushes open the race 精灵, and nothing else does', () => {
    const play = newGame({ terrain: '末地', is: { gathered: { 草丛: 999, 浆果丛: 998 } } });
    const opened = ['草丛', '浆果丛', '浆果丛'].map((name) => {
      // Counted is what has been used up, so one unit is left in each. The grass also reaches 1000
      // but opens nothing, and the bushes get there with the second one.
      placeHere(play, name).elementList[0].num = 1;
      gather(play);
      return play.conf.races.includes('精灵');
    });
    expect(opened).toEqual([false, false, true]);
  });

  /** Throws the rod out once, with these draws. */
  const cast = (play: ReturnType<typeof newGame>, draws: number[]) => {
    placeHere(play, '鱼群');
    play.deal(...draws);
    gather(play);
  };

  // Draws: how many fish, and whether they bite; if not, an explosive, junk, how rare, of which kind, which item.
  // 护身符：渔夫 draws before them all.
  test.each<[string, string, number[], Record<string, number>?]>([
    ['a fish', '采集鱼群,获得：鱼*1', [100, 50]],
    ['nothing, as the fish gets away', '什么也没采集到', [100, 51, 2, 31]],
    ['what things are made of', '采集鱼群,获得：纤维*1', [1, 2, 30, 60, 1, 1]],
    ['a meal', '采集鱼群,获得：烤肉*1', [1, 2, 30, 61, 1, 1]],
    ['a rarity', '采集鱼群,获得：技能石：重击*1', [1, 2, 30, 96, 1, 1]],
    ['an explosive', '采集鱼群,获得：潮湿的爆炸物*1', [1, 1]],
    ['two fish, by an amulet', '采集鱼群,获得：鱼*2', [20, 100, 50], { '护身符：渔夫': 1 }],
    ['junk more often, by an amulet', '采集鱼群,获得：纤维*1', [1, 2, 40, 60, 1, 1], { '护身符：打捞者': 1 }],
  ])('a cast may bring %s', (_what, line, draws, amulet = {}) => {
    // A first draw of 1 means no fish, and the bite is not drawn at all. Otherwise 50 still bites
    // and 51 does not. Then 1 is an explosive and 2 is none, and junk goes up to 30, or to 40 with
    // the amulet. Of the junk, 60 is a material, 61 a meal and 96 a rarity.
    const play = newGame({ terrain: '末地', bag: { 鱼竿: 1, ...amulet } });
    cast(play, draws);
    expect(play.log).toContain(line);
  });

  test('five casts in a row without a fish make an angler', () => {
    const play = newGame({ terrain: '末地', bag: { 鱼竿: 1 }, is: { noFish: 4 } });
    placeHere(play, '草丛');
    gather(play);
    // Picking grass is no cast and leaves the count alone.
    expect(play.data.noFish).toBe(4);
    const caught = [100, 50];
    // No fish, no explosive, no junk.
    const missed = [1, 50, 99];
    const isAngler = [caught, missed, missed, missed, missed, missed].map((draws) => {
      cast(play, draws);
      return play.conf.races.includes('钓鱼佬');
    });
    // The fish sets the count back to 0, so it takes five misses from there. Had the four from the
    // start remained, the first miss would have been enough.
    expect(isAngler).toEqual([false, false, false, false, false, true]);
  });

  test('the guide counts a tree, a pick and a bush that is used up, each by itself', () => {
    const play = newGame({ terrain: '末地', bag: { 石斧: 1, 石镐: 1 } });
    const counted = (name: string, num: number) => {
      // Emptied before each gathering, so the result shows what this one alone has fulfilled.
      play.data.overTask = [];
      placeHere(play, name).elementList[0].num = num;
      gather(play);
      return play.data.overTask.join();
    };
    expect([counted('浆果丛', 1), counted('草丛', 2), counted('草丛', 1)]).toEqual(['', '', '103']);
    expect([counted('树木', 9), counted('铁矿石', 9)]).toEqual(['104', '105']);
  });

  test('a sweep is open to who is more than five levels above the map, which rises with each playthrough', () => {
    const { data } = newGame();
    const isOpen = (level: number, order = 1) => {
      Object.assign(data, { level, order });
      return canMopUp();
    };
    // The limit is exclusive: five above 10 is 15, and in the second playthrough five above 100 is
    // 105.
    expect([isOpen(15), isOpen(16), isOpen(105, 2), isOpen(106, 2)]).toEqual([false, true, false, true]);
    data.inDungeon = true;
    expect(isOpen(99)).toBe(false);
  });

  test('a sweep offers what the tools at hand can take, with the minutes for all of it', () => {
    const play = newGame({ bag: { 石镐: 1 } });
    const { elementList } = placeHere(play, '浆果丛', 2);
    elementList[1].num = 3;
    // Trees need an axe, and fish can't be swept.
    elementList.push(...['树木', '鱼群', '铁矿石'].map((name) => createPiece({ name })));
    expect(getMopUpList()).toEqual([
      { name: '浆果丛', minutes: 8 * 5 },
      { name: '铁矿石', minutes: 10 * 30 },
    ]);
  });

  test('a sweep ends with the last tool, and what is left stays', () => {
    const play = newGame({ terrain: '末地', bag: { 石斧: 1 } });
    const { elementList } = placeHere(play, '树木');
    play.held('石斧').endurance = 2;
    mopUpElements('树木');
    // Two uses remain in the axe, so the tree goes from 10 to 8 and the broken axe leaves the bag.
    expect([elementList[0].num, getNumByBag('石斧')]).toEqual([8, 0]);
    expect(play.floating).toContain('你没有工具了');
  });

  test('a sweep takes all, at once, but leaves the character alive', () => {
    const play = newGame({ level: 20 });
    const { data } = play;
    placeHere(play, '浆果丛', 3).elementList.push(createPiece({ name: '草丛' }));
    const start = data.date.getTime();
    const { time, num } = elementCfgs.row('浆果丛');
    mopUpElements('浆果丛');
    expect((data.date.getTime() - start) / 60_000).toBe(time * num * 3);
    expect(data.gathered).toEqual({ 浆果丛: 3 });
    // Only a lower bound, since each pick brings one to three berries.
    expect(getNumByBag('浆果')).toBeGreaterThanOrEqual(num * 3);
    expect(play.floating).toContain(`你扫荡了浆果丛，获得：浆果*${getNumByBag('浆果')}`);
    for (const scarce of ['hunger', 'water'] as const) {
      Object.assign(data, { hunger: 100, water: 100, [scarce]: 10 });
      placeHere(play, '浆果丛', 9);
      session.floating = [];
      mopUpElements('浆果丛');
      // The sweep stops before it eats into what is already scarce. Hunger and water count what is
      // left, not what is lacking.
      expect(data[scarce]).toBe(10);
      expect(play.floating.join()).toContain('采集中止');
    }
  });

  test.each([
    [60, 50],
    [59, 59],
  ])('who never eats needs a fifth of his health for a sweep, which leaves 50: %i become %i', (hp, left) => {
    const play = newGame({ race: '亡灵族', terrain: '末地', is: { hp } });
    placeHere(play, '浆果丛', 9);
    mopUpElements('浆果丛');
    expect(play.data.hp).toBe(left);
  });

  test('a sweep goes on in the dark, which is no lack of food', () => {
    const night = new Date('1000-03-01T22:00Z');
    // All clocks start at the same moment, so no lack of sleep and no time in the dark has built
    // up before the sweep.
    const times = { date: night, statusDate: night, sleepTime: night.getTime(), darkTime: night.getTime() };
    const play = newGame({ is: { hp: 160, dlcKeepDark: true, ...times } });
    placeHere(play, '浆果丛', 6);
    mopUpElements('浆果丛');
    // All six bushes are done, although the darkness costs 120 health on the way.
    expect([play.data.gathered.浆果丛, play.data.hp]).toEqual([6, 40]);
  });

  test('a sweep asks once about a small risk, then takes all in spite of it', () => {
    const play = newGame({ is: { dlcDragonKnight: true, hp: 50 } });
    placeHere(play, '浆果丛', 3);
    const before = structuredClone(play.data);
    play.answer(false);
    mopUpElements('浆果丛');
    // Refusing leaves the whole record as it was: no time passes and nothing is gathered.
    expect(play.data).toEqual(before);
    mopUpElements('浆果丛');
    placeHere(play, '浆果丛', 3);
    mopUpElements('浆果丛');
    expect(play.data.gathered.浆果丛).toBe(6);
    // Asked at the refused sweep and at the next one. Once accepted, the third sweep no longer
    // asks.
    expect(play.asked).toEqual(Array(2).fill('你的血量挡不住雷电，继续行动可能会被雷劈死，是否继续？'));
  });
});

test.each(['钓鱼佬-不走空', '钓鱼佬-比鱼好啊'])('%s always pulls something out, on every map', (race) => {
  const { data } = newGame({ race });
  for (const [tier, choices] of mapConfig.entries()) {
    for (const map of choices) {
      // Every choice of every tier gets its turn while the other tiers keep their first map,
      // because what is pulled out depends on the map.
      data.maps = mapConfig.map((others, i) => ({ ...(i === tier ? map : others[0]) }));
      data.worldIndex = tier;
      moveInto(freshWorld(tier));
      for (let i = 0; i < 100; i++) expect(missFish()).not.toEqual([]);
    }
  }
});

test('钓鱼佬-啥没见过 also pulls out what grows on the map and what its monsters drop', () => {
  const play = onIsland({ race: '钓鱼佬-啥没见过' });
  const found = Array.from({ length: 200 }, (_, i) => {
    // No explosive, but junk, of the map's resources: each of them once.
    play.deal(2, 30, 60, 1);
    // The draw walks through the list in even steps of 0.005, so the outcome does not hang on luck
    // as long as the list is no longer than 200.
    play.draw(i / 200);
    return missFish()[0];
  });
  expect(found).toEqual(expect.arrayContaining(['金矿*1', '图纸：利齿匕首*1', '位面坐标：深渊*1']));
  expect(found).not.toContain('图纸：战刀*1');
});
