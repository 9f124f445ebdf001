/*
 * Moves items between the bag, the area's warehouse and the store at home. The warehouse keeps
 * only a count for each name, so nothing else about a piece survives being put in. Each transfer
 * makes its checks first and returns on a refusal before anything has changed; after that it
 * changes both sides, reports the move and saves.
 */
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { addItem, carriesByGod, getNumByBag, reduceItem } from '../items/bag';
import { put } from '../items/list';
import { createPiece } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { safeAreaAttrs } from './land';

/** Item name → count. */
type Warehouse = Record<string, number>;

/** The store that all buildings of the player's cell share. */
export const getAreaWarehouse = (): Warehouse => safeAreaAttrs().areaWarehouse;

/** Puts things in, or takes them out; what runs out leaves the list. */
export function changeStored(warehouse: Warehouse, name: string, num: number): void {
  // A name not yet stored counts as 0. Taking 5 from 5 leaves 0 and removes the entry, and so
  // would taking 8, so no zero or negative count stays behind.
  warehouse[name] = (warehouse[name] ?? 0) + num;
  if (warehouse[name] <= 0) delete warehouse[name];
}

export const canFarm = ({ name }: { name: string }): boolean => elementCfgs.row(name).canFarm;

/** What a farm takes, and so the only things that can be put in by hand. */
export const getFarmable = (): ElementInstance[] => data.bag.filter(canFarm);

export const hasHomeInCurrentMap = (): boolean => data.world.home.location.length > 0;

export const addItemToHomeStore = (name: string, num: number): void =>
  put(data.world.home.store, createPiece({ name, quantity: num }));

export function transferToHomeStore(name: string): void {
  if (!hasHomeInCurrentMap()) {
    refuse('当前地图没有家，无法存入家仓库');
    return;
  }
  const warehouse = getAreaWarehouse();
  const num = warehouse[name];
  if (!num) {
    refuse('仓库中该物品数量不足');
    return;
  }
  // The whole count moves without a question, unlike the transfers to and from the bag, so the
  // entry can simply be deleted.
  addItemToHomeStore(name, num);
  delete warehouse[name];
  winMsg(`已将${num}个${name}存入家仓库`);
  save();
}

/** How many more can be carried. */
function countRoom(name: string): number {
  // A missing or zero weight counts as 1, except for 命运硬币, which weighs nothing.
  const weight = elementCfgs.row(name).weight || (name === '命运硬币' ? 0 : 1);
  // Also keeps a weight of 0 out of the division below.
  if (!weight || carriesByGod()) return Number.POSITIVE_INFINITY;
  // With 7 of the limit free and a weight of 2, 3 pieces fit.
  return Math.trunc((data.maxWeight - data.weight) / weight);
}

/** Asks how many; 0 when the player thinks better of it. */
function askNum(question: string, most: number): number {
  const answer = host.prompt(`${question}（最大${most}）：`, String(most));
  if (answer === null) return 0;
  // With a maximum of 3, "10" becomes 3 and "2.9" becomes 2; text that doesn't start with a number
  // becomes 0 and is refused, as are negative numbers.
  const num = Math.min(Number.parseInt(answer, 10) || 0, most);
  if (num > 0) return num;
  refuse('请输入有效数量');
  return 0;
}

export function transferToBag(name: string): void {
  const warehouse = getAreaWarehouse();
  const stored = warehouse[name];
  if (!stored) {
    refuse('仓库中该物品数量不足');
    return;
  }
  // Comes before the item's own weight is considered, so a full bag refuses weightless things too.
  if (data.weight >= data.maxWeight && !carriesByGod()) {
    refuse('背包负重已满，无法取出物品');
    return;
  }
  const most = Math.min(stored, countRoom(name));
  // Reached when some room is left, but less than one piece needs.
  if (most <= 0) {
    refuse('无法取出该物品');
    return;
  }
  const num = askNum('请输入要转移的数量', most);
  if (!num) return;
  addItem(name, num);
  changeStored(warehouse, name, -num);
  winMsg(`已将${num}个${name}转移到背包`);
  save();
}

/**
 * Doesn't test whether a farm takes the item; that rests on the list from `getFarmable`, which the
 * window offers.
 */
export function depositToWarehouse(name: string): void {
  const held = getNumByBag(name);
  if (held < 1) {
    refuse('背包中该物品数量不足');
    return;
  }
  const num = askNum('请输入要存入的数量', held);
  if (!num) return;
  reduceItem(name, num);
  changeStored(getAreaWarehouse(), name, num);
  winMsg(`已将${num}个${name}存入区域仓库`);
  save();
}
