/*
 * Tests what a player can own on a cell: protection, a wall, buildings within it, farms with
 * serfs, and a warehouse. A case makes a new game, changes the area through the same functions
 * that the page calls, lets days pass with updateAreaTask, and then looks at the record, the log,
 * the floating messages and the questions asked. Answers to questions are queued with play.answer
 * before the call that asks; once the queue is empty, a question counts as answered with yes.
 * Plain objects such as allBuild and the warehouse are changed in place, so a reference taken
 * early shows later changes.
 */
import { describe, expect, test } from 'vitest';
import { cancelAreaTask, renderAreaWin, showArea, updateAreaTask } from '../src/areas/areas';
import { demolishAreaBuild, renameArea, startBuild } from '../src/areas/buildings';
import {
  addSerf,
  cancelFarmGrid,
  canRemoveSerf,
  getCultivableItemsFromBag,
  getCultivableItemsFromWarehouse,
  getFarms,
  plantFarmGrid,
  removeSerf,
  renderPlantSelect,
  toggleLockedGrids,
} from '../src/areas/farms';
import { getAreaBuilds, getAreaTasks, hasArea, hasWall, safeAreaAttrs } from '../src/areas/land';
import { emptyFarm } from '../src/areas/saved';
import type { AreaBuildName, AreaTask } from '../src/areas/types';
import {
  depositToWarehouse,
  getAreaWarehouse,
  getFarmable,
  transferToBag,
  transferToHomeStore,
} from '../src/areas/warehouse';
import { session } from '../src/core/session';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { getCellName } from '../src/world/travel';
import { newGame, plain } from './game';

/**
 * A building on which all its days are done: buildedDay equals needDay. Only a farm carries
 * farmData, made anew for each call so that two farms share no plots.
 */
const finished = (name: AreaBuildName) => ({
  name,
  buildedDay: 5,
  needDay: 5,
  buildEnd: true,
  farmData: name === '农场' ? emptyFarm() : null,
});

const pastureTask: AreaTask = { type: '建造', name: '建造牧场', buildName: '牧场' };

/** A walled cell with such buildings. */
function walled(bag: Record<string, number> = {}, ...builds: AreaBuildName[]) {
  // The game has to be made first: safeAreaAttrs is given no game and works on the cell of the
  // current one.
  const play = newGame({ bag });
  const { allBuild } = safeAreaAttrs();
  allBuild.城墙 = finished('城墙');
  for (const name of builds) allBuild[name] = finished(name);
  return play;
}

describe('protection', () => {
  test('adds up, keeps monsters away, and loses a day at midnight', () => {
    const play = newGame({
      bag: { '区域保护清理合约：5天': 1, '区域保护清理合约：10天': 1, 香甜药水: 1 },
      is: { sweetPotion: '1000-03-01' },
    });
    play.use('区域保护清理合约：5天');
    play.use('区域保护清理合约：10天');
    // The second contract adds to the first instead of making a second task: 5 + 10 = 15 days.
    expect(play.log).toContain('在草原(坐标：10,10)增加了10天的区域保护清理任务，当前剩余天数：15');
    expect(getAreaTasks()).toEqual([{ type: '区域保护清理', dayNum: 15 }]);
    // Looking once would prove little, so the cell is drawn twenty times.
    for (let look = 0; look < 20; look++) {
      renderMapElements();
      expect(play.data.world.mapElements['10,10'].monsterList).toEqual([]);
    }
    // The half hour stays within the day. The second lapse is 60 * 24 * 5 minutes, five days in
    // one go, yet takes off one day: 15 - 1 = 14.
    timeLapses(30);
    timeLapses(60 * 24 * 5);
    expect(getAreaTasks()).toMatchObject([{ dayNum: 14 }]);
  });

  test('is never refused, not even for a walled cell where something is built', () => {
    const play = walled({ '区域保护清理合约：30天': 1 });
    getAreaTasks().push(pastureTask);
    play.use('区域保护清理合约：30天');
    // The contract is spent, and the building task that was there keeps its place before the new
    // one.
    expect([play.data.bag, getAreaTasks()]).toEqual([
      [],
      [pastureTask, { type: '区域保护清理', dayNum: 30 }],
    ]);
  });

  test('contracts are kept in a dungeon', () => {
    const play = newGame({
      bag: { '区域保护清理合约：1天': 1, 城墙修建承包合约: 1 },
      is: { inDungeon: true },
    });
    play.use('区域保护清理合约：1天');
    play.use('城墙修建承包合约');
    // Both contracts are still in the bag, and the attempt has left no area behind on the cell.
    expect([play.data.bag.length, hasArea([10, 10])]).toEqual([2, false]);
  });
});

describe('building', () => {
  test('a wall comes first, and takes its materials from bag and home store, and twenty days under protection', () => {
    // The stone is 50,000 short of the 200,000 that a wall needs. Two contracts are there so that
    // one can be seen to remain.
    const play = newGame({ bag: { 城墙修建承包合约: 2, 石头: 150_000, 木材: 50_000, 纤维: 1_000_000 } });
    play.use('城墙修建承包合约');
    expect(session.say.pages).toEqual(['请先雇佣佣兵团保护该区域，才能执行城墙建筑任务']);
    expect(startBuild('农场')).toBe('需要先建造城墙');
    safeAreaAttrs().allTask.push({ type: '区域保护清理', dayNum: 20 });
    play.use('城墙修建承包合约');
    expect(plain(session.say.pages[0])).toContain('石头 : 150000 / 200000');
    // Now 150,000 + 60,000 = 210,000 stones are at hand. The bag is emptied first, so the 10,000
    // that are left over lie in the home store, and the one stack left in the bag is the second
    // contract.
    play.data.world.home.store.push({ ...play.held('石头'), quantity: 60_000 });
    play.use('城墙修建承包合约');
    expect([play.held('城墙修建承包合约').quantity, play.data.bag.length]).toEqual([1, 1]);
    expect(play.data.world.home.store).toMatchObject([{ quantity: 10_000 }]);

    // One day short of twenty the wall must not stand yet. The twentieth day finishes it and uses
    // up the protection too, which leaves no task.
    for (let days = 0; days < 19; days++) updateAreaTask();
    expect(hasWall([10, 10])).toBe(false);
    updateAreaTask();
    expect([hasWall([10, 10]), getAreaTasks()]).toEqual([true, []]);
    expect(play.log).toContain('在草原(坐标：10,10)完成了【城墙】的修建');
  });

  test('rests without protection', () => {
    const play = newGame();
    const { allBuild, allTask } = safeAreaAttrs();
    allBuild.城墙 = { ...finished('城墙'), buildedDay: 0, buildEnd: false };
    allTask.push({ type: '建造', name: '建造城墙', buildName: '城墙' }, { type: '区域保护清理', dayNum: 1 });
    // The first day builds and ends the protection. The second finds none, so buildedDay stays at
    // 1 while the building task waits.
    updateAreaTask();
    updateAreaTask();
    expect([allBuild.城墙.buildedDay, getAreaTasks()]).toMatchObject([1, [{ type: '建造' }]]);
    expect(play.log).toEqual(['在草原(坐标：10,10)的区域保护清理任务合约已到期']);
  });

  test('four farms and pastures fit within a wall, and none takes the place of another', () => {
    // Enough material for the farms and the pasture that follow, so that a refusal can only come
    // from the lack of space.
    const play = walled({ 石头: 299_000, 木材: 99_000, 纤维: 1_990_000 }, '农场');
    expect([startBuild('农场'), startBuild('农场')]).toEqual([null, null]);
    // This frees the name without a number, which the next farm takes again. The pasture is then
    // the fourth building within the wall, and a second one is refused.
    demolishAreaBuild('农场');
    expect([startBuild('农场'), startBuild('牧场'), startBuild('牧场')]).toEqual([
      null,
      null,
      '该区域已经没有空间了',
    ]);
    // Keys keep the order in which they were added, so the farm that was built again comes after
    // 农场2 and 农场3.
    expect(Object.keys(getAreaBuilds())).toEqual(['城墙', '农场2', '农场3', '农场', '牧场']);
    safeAreaAttrs().allTask.push({ type: '区域保护清理', dayNum: 1 });
    expect(startBuild('城墙')).toBe('不能重复修建城墙');
    session.floating = [];
    demolishAreaBuild('城墙');
    expect(play.floating).toEqual(['区域内还有其他建筑，无法拆除城墙']);

    renderAreaWin();
    const [task] = getAreaTasks();
    cancelAreaTask(task);
    expect(play.asked.at(-1)).toContain('【建造农场2】');
    cancelAreaTask(task);
    // Cancelling takes the unfinished 农场2 with it, from five buildings to four. The same task
    // object a second time is refused and takes nothing more.
    expect([Object.keys(getAreaBuilds()).length, play.floating.at(-1)]).toEqual([4, '任务不存在']);
    for (let days = 0; days < 5; days++) updateAreaTask();
    expect(getFarms().map(([name]) => name)).toEqual(['农场3', '农场']);
  });

  test('a task of another cell is cancelled after a question, and leaves the own one alone', () => {
    const play = newGame();
    safeAreaAttrs().allTask.push({ type: '区域保护清理', dayNum: 3 });
    // Each cell gets its own protection. The player then stays on [2, 2], so cancelling by the
    // player's position would hit the wrong task.
    play.data.location = [2, 2];
    safeAreaAttrs().allTask.push({ type: '区域保护清理', dayNum: 7 });
    showArea('区域任务', [10, 10]);
    const [task] = getAreaTasks([10, 10]);
    // The first question is answered with no and changes nothing; the second falls back on yes.
    // The protection was the only thing on [10, 10], so the area goes with it.
    play.answer(false);
    cancelAreaTask(task);
    expect([play.asked[0], hasArea([10, 10])]).toEqual([expect.stringContaining('当前剩余3天'), true]);
    cancelAreaTask(task);
    expect([hasArea([10, 10]), hasArea([2, 2])]).toEqual([false, true]);
  });

  test('a walled cell can have a name, which goes with the wall; what is stored does not', () => {
    const play = walled({}, '农场');
    // One answer for each renaming: the first loses its leading space and is taken, the second is
    // refused, and null stands for a cancelled question. The name stays 甲.
    play.answer(' 甲', '三个字', null);
    for (let time = 0; time < 3; time++) renameArea();
    getAreaWarehouse().草药 = 500;
    demolishAreaBuild('农场');
    play.answer(false);
    demolishAreaBuild('城墙');
    expect([getCellName([10, 10]), getAreaWarehouse(), hasArea([10, 10])]).toEqual([
      '甲',
      { 草药: 500 },
      true,
    ]);
    // This time the answer is yes: the name falls back to that of the terrain, and the 500 herbs
    // move from the warehouse to the bag.
    demolishAreaBuild('城墙');
    expect([getCellName([10, 10]), play.held('草药').quantity, hasArea([10, 10])]).toEqual([
      '草原',
      500,
      false,
    ]);
  });
});

test('everything made of a cell is there again the next day', async () => {
  const play = walled({ 浆果: 1 }, '农场');
  addSerf('农场');
  // Chooses the plot, by its index, that the following plantFarmGrid fills.
  renderPlantSelect('农场', 3);
  plantFarmGrid('浆果', '背包');
  getAreaWarehouse().草药 = 5;
  getAreaBuilds().牧场 = { ...finished('牧场'), buildedDay: 2, buildEnd: false };
  getAreaTasks().push(pastureTask, { type: '区域保护清理', dayNum: 3 });
  toggleLockedGrids();
  // A deep copy, because the record goes on living while it is saved and loaded.
  const before = structuredClone(play.data.merchantData);
  await play.save();
  await play.reload();
  expect([play.data.merchantData, play.data.hideLockedGrids]).toEqual([before, true]);
});

describe('farms', () => {
  test('serfs open plots, and leave only empty ones', () => {
    const play = walled({ 农奴契约: 7, 浆果: 1 }, '农场');
    play.use('农奴契约');
    expect([play.data.serfs, play.data.bag.length]).toEqual([7, 1]);
    // Seven serfs for seven calls; the eighth has nobody left to assign.
    for (let serf = 0; serf < 7; serf++) addSerf('农场');
    session.floating = [];
    addSerf('农场');
    expect(play.floating).toEqual(['没有足够的农奴可以分配']);
    const [[, farm]] = getFarms();
    expect([farm.serfs, play.data.serfs]).toEqual([7, 0]);

    // One growing plot holds one serf back, so six of the seven can leave and the next is refused.
    renderPlantSelect('农场', 2);
    plantFarmGrid('浆果', '背包');
    for (let serf = 0; serf < 6; serf++) removeSerf('农场');
    expect([farm.serfs, play.data.serfs, canRemoveSerf(farm)]).toEqual([1, 6, false]);
    session.floating = [];
    removeSerf('农场');
    expect(play.floating[0]).toBe('农奴数量不能少于正在耕种的格子数量（当前耕种：1格）');
    // Two fingers press it before the page is drawn.
    for (let finger = 0; finger < 2; finger++) demolishAreaBuild('农场');
    // The six free serfs and the last one of the farm. A second demolition that gave him back
    // again would make eight.
    expect(play.data.serfs).toBe(7);
  });

  test('a farm has work for twelve serfs', () => {
    const play = walled({}, '农场');
    play.data.serfs = 13;
    for (let serf = 0; serf < 13; serf++) addSerf('农场');
    expect([getFarms()[0][1].serfs, play.data.serfs]).toEqual([12, 1]);
    expect(play.floating.at(-1)).toBe('每个农场最多分配12个农奴');
  });

  test('a plot takes what can grow, from the bag or the warehouse, and is cleared after a question', () => {
    const play = walled({ 木材: 1, 浆果: 1 }, '农场');
    const warehouse = getAreaWarehouse();
    Object.assign(warehouse, { 百叶花: 1, 草药: 2 });
    // Neither 木材 nor 百叶花 can be sown; the latter grows from its seeds.
    expect(getCultivableItemsFromBag().map(({ name }) => name)).toEqual(['浆果']);
    expect(getCultivableItemsFromWarehouse()).toEqual([{ name: '草药', quantity: 2 }]);
    renderPlantSelect('农场', 0);
    plantFarmGrid('草药', '背包');
    expect(play.floating.at(-1)).toBe('背包中该物品数量不足');
    plantFarmGrid('草药', '区域仓库');
    expect(warehouse).toEqual({ 百叶花: 1, 草药: 1 });
    // The grids are the live array, so the two looks below see what cancelFarmGrid did to the
    // plot.
    const [[, { grids }]] = getFarms();
    play.answer(false);
    cancelFarmGrid('农场', 0);
    expect(grids[0]).toMatchObject({ itemName: '草药' });
    cancelFarmGrid('农场', 0);
    expect(grids[0]).toBeNull();
  });

  test('crops ripen outside winter, fill the warehouse and are sown again from it', () => {
    const play = walled({ 浆果: 1, 百叶花种子: 3 }, '农场');
    const [[, farm]] = getFarms();
    renderPlantSelect('农场', 0);
    plantFarmGrid('浆果', '背包');
    // Two fingers choose from the list before it is gone.
    for (let finger = 0; finger < 2; finger++) {
      renderPlantSelect('农场', 1);
      plantFarmGrid('百叶花种子', '背包');
    }
    // Two of the three seeds go to the warehouse, which shows that the second finger used up none.
    depositToWarehouse('百叶花种子');
    const grow = (days: number) => {
      for (let each = 0; each < days; each++) updateAreaTask();
    };
    // Nine winter days bring no growth. If they counted, the warehouse would hold more than one
    // harvest after the next two days.
    play.data.dlcKeepWinter = true;
    grow(9);
    play.data.dlcKeepWinter = false;
    grow(2);
    expect(getAreaWarehouse()).toEqual({ 百叶花种子: 2, 浆果: 2 });
    // Fifteen days outside winter in all. Berries ripen every second day and leave two after
    // sowing again: seven harvests make 14, and the new plants are one day old. Three seeds give
    // three 百叶花, and then the plot is empty.
    grow(13);
    expect(getAreaWarehouse()).toEqual({ 浆果: 14, 百叶花: 3 });
    expect(farm.grids.slice(0, 3)).toMatchObject([{ itemName: '浆果', growthTime: 1 }, null, null]);
  });
});

describe('the warehouse', () => {
  test('gives the bag what it can carry, and the home store everything', () => {
    const play = walled({ 木材: 30 });
    const warehouse = getAreaWarehouse();
    Object.assign(warehouse, { 草药: 37, 浆果: 5 });
    transferToHomeStore('浆果');
    expect(play.floating.at(-1)).toBe('当前地图没有家，无法存入家仓库');
    // The first answer is no number and is refused. The second is above the limit and is cut to
    // the ten that the bag can still carry: 37 - 10 = 27 remain.
    play.answer('很多', '50');
    transferToBag('草药');
    expect(play.floating.at(-1)).toBe('请输入有效数量');
    transferToBag('草药');
    expect([play.held('草药').quantity, warehouse.草药, play.asked[0]]).toEqual([
      10,
      27,
      '请输入要转移的数量（最大10）：',
    ]);
    transferToBag('草药');
    expect(play.floating.at(-1)).toBe('背包负重已满，无法取出物品');

    // The home need not be on the player's cell; it is enough that this map has one.
    play.data.world.home.location = [1, 1];
    transferToHomeStore('草药');
    transferToHomeStore('浆果');
    expect(play.data.world.home.store).toMatchObject([
      { name: '草药', quantity: 27 },
      { name: '浆果', quantity: 5 },
    ]);
    expect(getFarmable().map(({ name }) => name)).toEqual(['草药']);
    // Again more than there is: the ten herbs in the bag are moved, and the wood stays.
    play.answer('99');
    depositToWarehouse('草药');
    expect([warehouse, play.data.bag]).toEqual([{ 草药: 10 }, [play.held('木材')]]);
  });

  test('gives all at once to whoever wears 神力背包', () => {
    const play = walled({ 神力背包: 1 });
    play.equip('神力背包');
    getAreaWarehouse().草药 = 9999;
    // No answer is queued and none is needed: the whole stock moves at once, whatever it weighs.
    transferToBag('草药');
    expect(play.held('草药').quantity).toBe(9999);
  });
});
