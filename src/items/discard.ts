import { host } from '../core/host';
import { agrees, winMsg } from '../core/messages';
import { conf, data, here } from '../core/record';
import { close } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { lookAgain } from '../world/cell';
import { emptyContents } from '../world/saved';
import { getBagItemById, reduceItem, reduceItemById, weigh } from './bag';
import { canLose, isDear, mayPartWith } from './dear';
import { put } from './list';
import { copyPiece } from './piece';
import type { ElementInstance } from './types';

/** The dropped items on the player's cell. */
function getPile(): ElementInstance[] {
  const cells = data.world.mapElements;
  cells[here()] ??= emptyContents();
  return cells[here()].losts;
}

/** What the question calls a piece of a kind that is never thrown away unasked; empty for all others. */
function getKind(piece: ElementInstance): string {
  if (piece.isWeapon || piece.isArmor) return '这件装备';
  if (piece.isMount) return '这个坐骑';
  return piece.quality === 4 ? '这个神话品质的物品' : '';
}

/** Asks before equipment and what is dear is thrown away; about gear that is worn out or outgrown only until a yes. */
function mayDiscard(piece: ElementInstance, count: number): boolean {
  const kind = getKind(piece);
  if (!kind) return mayPartWith(piece, '丢弃', count);
  const question = `是否确认丢弃${kind}？离开这里后就无法找回`;
  return piece.isMount || isDear(piece) ? host.confirm(question) : agrees(question);
}

/** Lays units of a bag entry down on the cell. */
export function discardItem(id: string, num: number): void {
  const piece = getBagItemById(id);
  if (!piece || !canLose(piece)) return;
  const count = Math.min(num, piece.quantity);
  if (!mayDiscard(piece, count)) return;
  put(getPile(), copyPiece(piece, { quantity: count }));
  if (reduceItemById(id, count)) close('item-use-win');
  winMsg(`丢弃${count}个[${piece.name}]`);
  lookAgain();
  save();
}

/** Takes up everything that lies on the cell. */
export function pickUpLosts(): void {
  const pile = getPile();
  const lost = pile.splice(0);
  for (const piece of lost) put(data.bag, copyPiece(piece, { isLock: false, lockNum: null }));
  weigh();
  winMsg(`你拾取了：${lost.map(({ name, quantity }) => `${name}*${quantity}`).join('、')}`);
  lookAgain();
  save();
}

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

/** How many units of an entry may be stored, sold or thrown away: a lock keeps all, or as many as it names. */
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
