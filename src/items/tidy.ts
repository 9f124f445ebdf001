import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { customStone } from '../races/design';
import { weigh } from './bag';
import { isWorn } from './equip';
import { getShowName } from './piece';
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
