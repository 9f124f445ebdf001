import { host } from '../core/host';
import { conf, data } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { getBagItemById, reduceItem } from './bag';
import { isWorn } from './equip';
import type { ElementInstance } from './types';

const lockQuestion =
  '请输入要锁定的数量，只有输入大于0的数字才会生效，锁定数量功能只在存入仓库时和标记为垃圾自动丢弃时生效';

/** How many of a stack stay when the rest may go: 0 for all, null for no answer. */
function askLockNum(piece: ElementInstance): number | null {
  if (!conf.lockItemNum || elementCfgs.row(piece.name).onlyOne) return 0;
  const answer = Number.parseInt(host.prompt(lockQuestion) ?? '', 10);
  return Number.isNaN(answer) ? null : answer;
}

export function toggleItemLock(id: string): void {
  taskOver('108');
  const piece = getBagItemById(id);
  if (!piece) return;
  piece.lockNum = piece.isLock ? null : askLockNum(piece);
  piece.isLock = !piece.isLock;
  save();
}

/** Whether a piece may go for good: be thrown away, sold, melted down. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isWorn(piece);

/** How many units of an entry may be stored, absorbed or go as rubbish: a lock keeps all, or as many as it names. */
export function countFree({ isLock, lockNum, quantity }: ElementInstance): number {
  if (!isLock) return quantity;
  return lockNum && lockNum > 0 ? Math.max(0, quantity - lockNum) : 0;
}

/** Takes all units of that name that no lock keeps; answers how many. */
export function takeFree(name: string): number {
  const free = data.bag.filter((piece) => piece.name === name).map(countFree);
  const num = free.reduce((sum, count) => sum + count, 0);
  if (num) reduceItem(name, num);
  return num;
}
