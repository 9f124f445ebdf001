import { level } from '../character/level';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { addItem, getBagItemById, reduceItemById } from '../items/bag';
import { canLose } from '../items/locks';
import { getHeld, pay } from '../items/pay';
import { getShowName, isSkillStone } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { taskOver } from '../tasks/guide';

const dust = '虚空粉尘';
const oil = '装备保养油';
/** Experience in a unit of void dust. */
const dustExp = 10;

/** What the void decomposer turns into dust. */
export const getResolvable = (): ElementInstance[] =>
  data.bag.filter(
    (piece) => canLose(piece) && piece.name !== dust && elementCfgs.row(piece.name).voidDust > 0,
  );

export function resolveItem(id: string, num: number): void {
  const piece = getBagItemById(id);
  if (!piece || !canLose(piece)) return;
  const count = Math.min(num, piece.quantity);
  const gain = piece.voidDust * count;
  addItem(dust, gain);
  reduceItemById(id, count);
  taskOver('403');
  winMsg(`分解[${getShowName(piece)}]*${count}，获得[${dust}]*${gain}`);
  save();
}

const getMaxEndurance = (piece: ElementInstance): number =>
  piece.maxEndurance || elementCfgs.row(piece.name).maxEndurance || 0;
const getWear = (piece: ElementInstance) => getMaxEndurance(piece) - (piece.endurance ?? 0);

/** Equipment and tools that have worn down. */
export const getRepairable = (): ElementInstance[] =>
  data.bag.filter((piece) => piece.onlyOne && !isSkillStone(piece) && getWear(piece) > 0);

/** Dust for each point of endurance. Old pieces that have no price of their own take that of their row. */
const getDustRate = (piece: ElementInstance): number =>
  Object.hasOwn(piece, 'fixNeedDust') ? piece.fixNeedDust : elementCfgs.row(piece.name).fixNeedDust;

export const getRepairCost = (piece: ElementInstance): number => getDustRate(piece) * getWear(piece);
export const getDust = () => getHeld(dust);
export const getOil = () => getHeld(oil);

/** Makes a piece as good as new; the next repair costs twice as much for each point. */
export function repairEquip(id: string): void {
  const piece = getBagItemById(id);
  const restored = piece ? getWear(piece) : 0;
  if (!piece || restored <= 0) return;
  const cost = getRepairCost(piece);
  if (!pay({ [dust]: cost })) {
    winMsg('虚空粉尘数量不足');
    return;
  }
  piece.endurance = getMaxEndurance(piece);
  piece.fixNeedDust = getDustRate(piece) * 2;
  data.maxUseVoidDust = Math.max(data.maxUseVoidDust, cost);
  taskOver('404');
  winMsg(`你消耗${cost}个粉尘，修复了[${getShowName(piece)}]${restored}点耐久度`);
  save();
}

/** Brings the price of repairs back to what it was at first. */
export function maintainEquip(id: string): void {
  const piece = getBagItemById(id);
  if (!piece || getWear(piece) <= 0) return;
  if (!pay({ [oil]: 1 })) {
    refuse('装备保养油不足');
    return;
  }
  piece.fixNeedDust = elementCfgs.row(piece.name).fixNeedDust;
  winMsg(`你的装备[${getShowName(piece)}]已保养完成`);
  save();
}

/** The experience extractor: the id of the bag entry chosen in it. */
export const extractor = { chosen: '' };

export const getExtractable = (): ElementInstance[] =>
  data.bag.filter((piece) => canLose(piece) && piece.voidDust > 0);

/** Experience in one unit. */
export const getUnitExp = (piece: ElementInstance): number => piece.voidDust * dustExp;

export function extractExp(num: number): void {
  const piece = getBagItemById(extractor.chosen);
  // It may have been locked or put on since it was chosen.
  if (!piece || !canLose(piece)) {
    winMsg('请先选择物品');
    return;
  }
  const count = Math.min(num, piece.quantity);
  const exp = getUnitExp(piece) * count;
  data.exp += exp;
  winMsg(`分解${getShowName(piece)}*${count}，获得经验${exp}`);
  level({ showWin: true });
  const left = piece.quantity - count;
  reduceItemById(piece.id, count);
  // It stays chosen only while more are left than were just extracted.
  if (left <= count) extractor.chosen = '';
  save();
}
