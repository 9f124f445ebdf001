import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { cellKey, data, readCell } from '../core/record';
import { save } from '../core/store';
import { addItem, getNumByAll, reduceItemByAll } from '../items/bag';
import type { Bill } from '../items/pay';
import type { CellKey } from '../world/types';
import { getAreaBuilds, getAreaName, hasWall, isProtected, safeAreaAttrs, setAreaName } from './land';
import { emptyFarm } from './saved';
import type { AreaBuildName } from './types';
import { addItemToHomeStore, hasHomeInCurrentMap } from './warehouse';

/** How much room for buildings a cell has. */
export const roomOfCell = 4;

interface BuildingCfg {
  materials: Bill;
  /** Days of work. */
  days: number;
  /** Room that it takes up on its cell. */
  space: number;
}

export const buildings: Record<AreaBuildName, BuildingCfg> = {
  城墙: { materials: { 石头: 200_000, 木材: 50_000, 纤维: 1_000_000 }, days: 20, space: 0 },
  农场: { materials: { 石头: 1000, 木材: 5000, 纤维: 24_000 }, days: 5, space: 1 },
  牧场: { materials: { 石头: 2000, 木材: 4000, 纤维: 24_000 }, days: 5, space: 1 },
};

export const getUsedSpace = (): number =>
  Object.values(getAreaBuilds()).reduce((sum, { name }) => sum + buildings[name].space, 0);

/** A cell of some world as messages call it. */
export const placeName = (world: number, cell: CellKey): string => {
  const [x, y] = readCell(cell);
  return `${data.worlds[world]?.map[y]?.[x] ?? ''}(坐标：${x},${y})`;
};
const placeHere = () => placeName(data.worldIndex, cellKey(...data.location));

/** Adds days without monsters on the player's cell; a day that has begun counts whole. */
export function addProtection(days: number): true {
  const { allTask } = safeAreaAttrs();
  let task = allTask.find((one) => one.type === '区域保护清理');
  if (!task) {
    task = { type: '区域保护清理', dayNum: 0 };
    allTask.push(task);
  }
  task.dayNum += days;
  winMsg(`在${placeHere()}增加了${days}天的区域保护清理任务，当前剩余天数：${task.dayNum}`);
  return true;
}

/** Why nothing of the kind can be built on the player's cell; null when it can. */
function findObstacle(kind: AreaBuildName): string | null {
  if (kind === '城墙' && !isProtected()) return '请先雇佣佣兵团保护该区域，才能执行城墙建筑任务';
  if (kind !== '城墙' && !hasWall()) return '需要先建造城墙';
  if (getUsedSpace() + buildings[kind].space > roomOfCell) {
    return '该区域已经没有空间了';
  }
  const bill = Object.entries(buildings[kind].materials).map(([name, need]) => ({
    name,
    need,
    held: getNumByAll(name),
  }));
  if (bill.some(({ held, need }) => held < need)) {
    const lines = bill.map(({ name, held, need }) => `${name} : ${held} / ${need}`);
    return ['材料不足，需要材料：', ...lines].join('\n');
  }
  return kind === '城墙' && getAreaBuilds().城墙 ? '不能重复修建城墙' : null;
}

/** 农场, 农场2, 农场3…: the first that is free. */
function findKey(kind: AreaBuildName): string {
  const builds = getAreaBuilds();
  let key: string = kind;
  for (let number = 2; builds[key]; number++) key = `${kind}${number}`;
  return key;
}

/** Has the guild build on the player's cell; answers why it won't. */
export function startBuild(kind: AreaBuildName): string | null {
  const obstacle = findObstacle(kind);
  if (obstacle) return obstacle;
  for (const [name, need] of Object.entries(buildings[kind].materials)) reduceItemByAll(name, need);
  const { allBuild, allTask } = safeAreaAttrs();
  const key = findKey(kind);
  allBuild[key] = {
    name: kind,
    buildedDay: 0,
    needDay: buildings[kind].days,
    buildEnd: false,
    farmData: kind === '农场' ? emptyFarm() : null,
  };
  allTask.push({ type: '建造', name: `建造${key}`, buildName: key });
  winMsg(`在${placeHere()}开始修建${kind}`);
  return null;
}

/** The warehouse goes with the wall: moves what it holds into the home store, or else into the bag. */
function clearOut(): void {
  const area = safeAreaAttrs();
  const isHome = hasHomeInCurrentMap();
  for (const [name, num] of Object.entries(area.areaWarehouse))
    (isHome ? addItemToHomeStore : addItem)(name, num);
  Object.assign(area, { areaWarehouse: {}, areaName: '' });
  winMsg(`城墙已拆除，区域仓库物品已存入${isHome ? '家仓库' : '背包'}`);
}

export function demolishAreaBuild(key: string): void {
  const builds = getAreaBuilds();
  // A second finger may have pressed the button before it went.
  if (!builds[key]) return;
  const { name, farmData } = builds[key];
  if (name === '城墙' && Object.keys(builds).length > 1) {
    refuse('区域内还有其他建筑，无法拆除城墙');
    return;
  }
  if (!host.confirm(`确定要拆除 ${key} 吗？拆除后将无法恢复。`)) return;
  if (farmData?.serfs) {
    data.serfs += farmData.serfs;
    winMsg(`已返还${farmData.serfs}个农奴`);
  }
  if (name === '城墙') clearOut();
  delete builds[key];
  winMsg(`已拆除 ${key}`);
  save();
}

const longestName = 2;

export function renameArea(): void {
  const name = host.prompt('请输入地块名称（最多2个字，清空点确定则恢复默认名字）：', getAreaName());
  if (name === null) return;
  if (name.length > longestName) {
    refuse('名称不能超过2个字');
    return;
  }
  setAreaName(name);
  winMsg('地块名称已更新');
}

/** How far a building is, in whole percent. */
export const getProgress = (part: number, whole: number): number => Math.trunc((part / whole) * 100) || 0;
