/*
 * Runs the farms on the player's cell: serfs move between the common pool and a farm, crops are
 * planted from the bag or the area's warehouse, and a daily step ripens and harvests them.
 * `renderPlantSelect` has to come before `plantFarmGrid`, because it notes in `planting` which
 * plot the chosen crop is for. What the player does in the farm windows is checked first, then
 * carried out, reported and saved. The daily step and `hireSerfs` don't save by themselves.
 */
import { getSeason } from '../core/calendar';
import { getRandom } from '../core/chance';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { getNumByBag, reduceItem } from '../items/bag';
import { getAreaBuilds } from './land';
import type { AreaData, FarmData, FarmGrid } from './types';
import { canFarm, changeStored, getAreaWarehouse } from './warehouse';

/** A farm's plots, and so the serfs that find work there. */
const plots = 12;

/** The plot that is being planted. */
const planting = { farm: '', index: 0 };

export const isWinter = (): boolean => getSeason() === '冬';

export const renderFarmManageWin = (): void => open('farm-manage-win');

/** The finished farms of the player's cell. */
export const getFarms = (): [name: string, farm: FarmData][] =>
  Object.entries(getAreaBuilds()).flatMap(([name, { buildEnd, farmData }]) =>
    buildEnd && farmData ? [[name, farmData]] : [],
  );

/**
 * The key must name a farm on the player's cell. An unknown key throws, and a wall or pasture
 * gives null in spite of the type.
 */
const getFarm = (name: string) => getAreaBuilds()[name].farmData!;

const countPlanted = ({ grids }: FarmData): number => grids.filter(Boolean).length;

export function toggleLockedGrids(): void {
  data.hideLockedGrids = !data.hideLockedGrids;
  save();
}

export const canAddSerf = ({ serfs }: FarmData): boolean => serfs < plots && data.serfs > 0;
/**
 * Only serfs beyond the planted plots can leave: with 5 serfs and 3 planted plots two can go, and
 * the next is refused. Without serfs it is false as well.
 */
export const canRemoveSerf = (farm: FarmData): boolean => farm.serfs > countPlanted(farm);

export function addSerf(name: string): void {
  const farm = getFarm(name);
  if (!canAddSerf(farm)) {
    // If the farm still has room, the pool of free serfs must be what is empty.
    refuse(farm.serfs < plots ? '没有足够的农奴可以分配' : '每个农场最多分配12个农奴');
    return;
  }
  farm.serfs++;
  data.serfs--;
  winMsg(`已为${name}分配1个农奴，当前分配：${farm.serfs}个，剩余农奴：${data.serfs}个`);
  save();
}

/** Takes a serf off a farm. The plot that this locks may be a planted one; it goes on growing. */
export function removeSerf(name: string): void {
  const farm = getFarm(name);
  if (!canRemoveSerf(farm)) {
    const planted = countPlanted(farm);
    refuse(farm.serfs ? `农奴数量不能少于正在耕种的格子数量（当前耕种：${planted}格）` : '没有可减少的农奴');
    return;
  }
  farm.serfs--;
  data.serfs++;
  winMsg(`已从${name}减少1个农奴，当前分配：${farm.serfs}个，剩余农奴：${data.serfs}个`);
  save();
}

export function renderPlantSelect(farm: string, index: number): void {
  Object.assign(planting, { farm, index });
  open('plant-select');
}

export interface Crop {
  name: string;
  quantity: number;
}

export const getCultivableItemsFromBag = (): Crop[] => data.bag.filter(canFarm);
export const getCultivableItemsFromWarehouse = (): Crop[] =>
  Object.entries(getAreaWarehouse())
    .map(([name, quantity]) => ({ name, quantity }))
    .filter(canFarm);

/**
 * Copies days and yield from the table into the plot, so the daily step takes them from there and
 * looks up only the harvest items again.
 */
function plant(itemName: string): FarmGrid {
  const { farmGrowthCycle, farmHarvestNum } = elementCfgs.row(itemName);
  return {
    itemName,
    growthTime: 0,
    growthCycle: farmGrowthCycle,
    harvestNum: farmHarvestNum,
    autoPlant: true,
  };
}

/**
 * All checks come before the seed is taken, so a refusal costs nothing.
 */
export function plantFarmGrid(name: string, from: '背包' | '区域仓库'): void {
  const warehouse = getAreaWarehouse();
  const { grids } = getFarm(planting.farm);
  // A second finger may have chosen a crop before the list went.
  if (grids[planting.index]) return;
  if (!canFarm({ name })) {
    refuse('该物品不可耕种');
    return;
  }
  // A crop that the warehouse has no entry for gives undefined, and is refused just like a count
  // of zero.
  if (!(from === '背包' ? getNumByBag(name) : warehouse[name])) {
    refuse(`${from}中该物品数量不足`);
    return;
  }
  if (from === '背包') reduceItem(name);
  else changeStored(warehouse, name, -1);
  const grid = plant(name);
  grids[planting.index] = grid;
  winMsg(`开始耕种${name}，需要${grid.growthCycle}天成熟`);
  close('plant-select');
  save();
}

export function cancelFarmGrid(farm: string, index: number): void {
  const { grids } = getFarm(farm);
  const name = grids[index]?.itemName;
  // An empty plot has no name, so nothing is asked. The seed is not given back.
  if (!name || !host.confirm(`确定要取消耕种${name}吗？当前生长进度将丢失。`)) return;
  grids[index] = null;
  winMsg(`已取消耕种${name}`);
  save();
}

/** A day on the farms of a cell. What is ripe goes into the warehouse, and is sown again from there. */
export function updateFarmGrowthSingle({ allBuild, areaWarehouse }: AreaData): void {
  // In winter the plots stand still: they keep the days they have grown and go on afterwards.
  if (isWinter()) return;
  for (const [farm, { buildEnd, farmData }] of Object.entries(allBuild)) {
    if (!buildEnd || !farmData) continue;
    farmData.grids.forEach((grid, index) => {
      // The day is added before it is compared: with a cycle of 3, a plot at 2 becomes 3 and is
      // ripe today.
      if (!grid || ++grid.growthTime < grid.growthCycle) return;
      const { itemName: seed, harvestNum: num, autoPlant } = grid;
      // The harvest may be another item than the seed; the seed itself stands in when the draw
      // yields none.
      const crop = getRandom(elementCfgs.row(seed).farmHarvestItems) ?? seed;
      changeStored(areaWarehouse, crop, num);
      // Asked after the harvest is stored, so a crop can be sown from its own yield: with none in
      // store and a harvest of 3, one is sown and 2 remain. A seed without an entry compares as
      // false, and the plot falls empty.
      const isSown = autoPlant && areaWarehouse[seed] > 0;
      farmData.grids[index] = isSown ? { ...grid, growthTime: 0 } : null;
      if (isSown) changeStored(areaWarehouse, seed, -1);
      winMsg(`${farm}的${seed}成熟了，收获${num}个${crop}`);
    });
  }
}

/** Turns all serf contracts in the bag into serfs. */
export function hireSerfs(): boolean {
  const num = getNumByBag('农奴契约');
  if (!num) return refuse('背包中没有农奴契约');
  data.serfs += num;
  reduceItem('农奴契约', num);
  winMsg(`使用了${num}个农奴契约，获得${num}个农奴，当前农奴数量：${data.serfs}`);
  return true;
}
