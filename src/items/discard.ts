import { host } from '../core/host';
import { markup } from '../core/markup';
import { msg, winMsg } from '../core/messages';
import { conf, data, here } from '../core/record';
import { close } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { lookAgain } from '../world/cell';
import { emptyContents } from '../world/saved';
import { getBagItemById, reduceItemById, weigh } from './bag';
import { put } from './list';
import { canLose, countFree } from './locks';
import { copyPiece, getShowName } from './piece';
import type { ElementInstance } from './types';

/** The dropped items on the player's cell. */
function getPile(): ElementInstance[] {
  const cells = data.world.mapElements;
  cells[here()] ??= emptyContents();
  return cells[here()].losts;
}

/** What is asked before a piece is thrown away; nothing for most. */
function getQuestion(piece: ElementInstance): string {
  if (piece.isWeapon || piece.isArmor) return '是否确认丢弃这件装备？';
  if (piece.isMount) return '是否确认丢弃这个坐骑？';
  return piece.quality === 4 ? '是否确认丢弃这个神话品质的物品？' : '';
}

/** Lays units of a bag entry down on the cell. */
export function discardItem(id: string, num: number): void {
  const piece = getBagItemById(id);
  if (!piece || !canLose(piece)) return;
  const count = Math.min(num, piece.quantity);
  const question = getQuestion(piece);
  if (question && !host.confirm(question)) return;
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

/** Marks a name as rubbish: from then on such items are thrown away whenever time passes. */
export function rubbish(name: string): void {
  const question = `是否将【${name}】标记为垃圾？标记后【${name}】一旦出现在背包中，时间流逝时就会被自动丢弃（未移动的情况下可以取消标记为垃圾后原地拾取）`;
  const warning = `严重警告：【${name}】为不可堆叠物品，自动丢弃后会直接消失，无法原地拾取，是否确定标记为垃圾？`;
  if (!host.confirm(question)) return;
  if (elementCfgs.row(name).onlyOne && !host.confirm(warning)) return;
  if (!data.rubbish.includes(name)) data.rubbish.push(name);
  save();
}

export function unRubbish(name: string): void {
  if (!host.confirm(`是否将【${name}】取消标记为垃圾？`)) return;
  data.rubbish = data.rubbish.filter((one) => one !== name);
  save();
}

/** Throws rubbish away: stacks onto the cell, other pieces for good, unless they are worn. */
export function autoDropRubbish(piece: ElementInstance): void {
  const { name, onlyOne } = piece;
  const num = countFree(piece);
  if (num <= 0) return;
  if (onlyOne && !canLose(piece)) return;
  const cell = data.world.mapElements[here()];
  if (cell && !onlyOne) put(cell.losts, copyPiece(piece, { quantity: num }));
  reduceItemById(piece.id, num);
  if (conf.autoLostNoMsg) return;
  let after = '';
  if (cell) after = onlyOne ? '不可堆叠物品自动丢弃后无法拾回。' : '你可以原地拾取回背包。';
  const link = markup`<a class="un-rubbish" role="button" tabindex="0" data-name="${name}">点击这里将[${name}]取消标记为垃圾</a>`;
  msg(markup`[${name}]因为被标记为垃圾，自动丢弃${num}个[${getShowName(piece)}]。${after}${link}`);
}
