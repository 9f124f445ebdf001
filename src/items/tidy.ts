import { host } from '../core/host';
import { markup } from '../core/markup';
import { msg, winMsg } from '../core/messages';
import { conf, data, here } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { reduceItemById, weigh } from './bag';
import { isBetterThanItsKind, isSpare } from './dear';
import { countFree } from './discard';
import { isWorn } from './equip';
import { put } from './list';
import { copyPiece, getShowName } from './piece';
import type { ElementInstance } from './types';

export const itemTypes = ['全部', '装备', '可使用', '其他'] as const;
export type ItemType = (typeof itemTypes)[number];

const isOfType: Record<ItemType, (piece: ElementInstance) => unknown> = {
  全部: () => true,
  装备: (piece) => piece.isWeapon || piece.isArmor || piece.isShield || piece.addWeight || piece.isMount,
  可使用: (piece) => piece.canUse,
  其他: (piece) => !piece.isWeapon && !piece.isArmor && !piece.isShield && !piece.canUse,
};

/** The pieces of a list that match a type tab and a search text. */
export function filterPieces(list: ElementInstance[], type: ItemType, search: string): ElementInstance[] {
  const wanted = search.trim();
  return list.filter(
    (piece) => isOfType[type](piece) && (piece.name.includes(wanted) || piece.showName?.includes(wanted)),
  );
}

/** Sorted as the item table is; equal names stay as they were. */
export const sortByTable = (list: ElementInstance[]): ElementInstance[] =>
  list.toSorted((a, b) => elementCfgs.place(a.name) - elementCfgs.place(b.name));

/** What is locked or worn first, then the rest. */
export function sortBag(): void {
  const isKept = (piece: ElementInstance) => piece.isLock || isWorn(piece);
  const kept = data.bag.filter(isKept);
  const rest = data.bag.filter((piece) => !isKept(piece));
  data.bag = [...sortByTable(kept), ...sortByTable(rest)];
  save();
}

/** Marks a name as rubbish: from then on such items are thrown away whenever time passes. */
export function rubbish(name: string): void {
  const { onlyOne } = elementCfgs.row(name);
  const wayBack = onlyOne ? '' : '（未移动的情况下可以取消标记为垃圾后原地拾取）';
  const question = `是否将【${name}】标记为垃圾？标记后【${name}】一旦出现在背包中，时间流逝时就会被自动丢弃${wayBack}`;
  const warning = `严重警告：【${name}】为不可堆叠物品，自动丢弃后会直接消失，无法原地拾取，是否确定标记为垃圾？`;
  if (!host.confirm(question)) return;
  if (onlyOne && !host.confirm(warning)) return;
  if (!data.rubbish.includes(name)) data.rubbish.push(name);
  save();
}

export function unRubbish(name: string): void {
  if (!host.confirm(`是否将【${name}】取消标记为垃圾？`)) return;
  data.rubbish = data.rubbish.filter((one) => one !== name);
  save();
}

/** Throws rubbish away: stacks onto the cell, other pieces for good, unless they are in a set or worth more. */
export function autoDropRubbish(piece: ElementInstance): void {
  const { name, onlyOne } = piece;
  const num = countFree(piece);
  if (num <= 0) return;
  if (onlyOne && (!isSpare(piece) || isBetterThanItsKind(piece))) return;
  const cell = data.world.mapElements[here()];
  if (cell && !onlyOne) put(cell.losts, copyPiece(piece, { quantity: num }));
  reduceItemById(piece.id, num);
  if (conf.autoLostNoMsg) return;
  let after = '';
  if (cell) after = onlyOne ? '不可堆叠物品自动丢弃后无法拾回。' : '你可以原地拾取回背包。';
  const link = markup`<a class="un-rubbish" role="button" tabindex="0" data-name="${name}">点击这里将[${name}]取消标记为垃圾</a>`;
  msg(markup`[${name}]因为被标记为垃圾，自动丢弃${num}个[${getShowName(piece)}]。${after}${link}`);
}

/** The row of every attack stone that a player designed; each shows a name of its own. */
export const customStone = '技能石：超脱攻击技能';

/** Merges single skill stones of one kind: the first takes over the durability of the others. */
export function skillMerge(): void {
  const kinds = new Map<string, ElementInstance[]>();
  for (const piece of data.bag) {
    if (!piece.onlyOne || !piece.name.startsWith('技能石：')) continue;
    // Each skill that a player designed is a kind of its own.
    const kind = piece.name === customStone ? getShowName(piece) : piece.name;
    const same = kinds.get(kind);
    if (same) same.push(piece);
    else kinds.set(kind, [piece]);
  }
  const merged = new Set<ElementInstance>();
  for (const [first, ...others] of kinds.values()) {
    for (const other of others) {
      first.endurance = (first.endurance ?? 0) + (other.endurance ?? 0);
      first.isLock ||= other.isLock;
      merged.add(other);
    }
    const row = elementCfgs.row(first.name);
    first.weight = Math.ceil((first.endurance ?? 0) / (row.endurance || 1)) * row.weight;
  }
  data.bag = data.bag.filter((piece) => !merged.has(piece));
  weigh();
  save();
  winMsg('你的技能石已经合并完成');
}
