import { host } from '../core/host';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { weigh } from './bag';
import { canLose } from './locks';
import { getShowName } from './piece';
import type { ElementInstance } from './types';

/** The places where pieces that don't stack may pile up until the game gets slow. */
export type CrowdedPlace = '背包' | '仓库';

const getList = (place: CrowdedPlace) => (place === '背包' ? data.bag : data.world.home.store);

const isClutter = (piece: ElementInstance) => piece.onlyOne && canLose(piece);

/** Shown name → how many pieces of it could be destroyed: those that don't stack, aren't locked and aren't worn. */
export function getClutter(place: CrowdedPlace): Map<string, number> {
  const counts = new Map<string, number>();
  for (const piece of getList(place).filter(isClutter)) {
    const name = getShowName(piece);
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  return counts;
}

/** Sockets, inlays and an enchantment: what the player has made of a piece. */
const countWork = ({ hole, enhancements }: ElementInstance) =>
  hole.length + hole.filter(Boolean).length + (enhancements ? 1 : 0);

/** The plain ones first, then what is worn out: a merged skill stone bears the durability of many. */
const byWorth = (one: ElementInstance, other: ElementInstance) =>
  countWork(one) - countWork(other) || (one.endurance ?? 0) - (other.endurance ?? 0);

/** Destroys so many of a shown name, the plain and the worn ones first; nothing brings them back. */
export function destroyClutter(place: CrowdedPlace, name: string, num: number): void {
  const list = getList(place);
  const found = list.filter((piece) => isClutter(piece) && getShowName(piece) === name);
  const doomed = new Set(found.toSorted(byWorth).slice(0, num));
  if (!host.confirm(`是否确认丢弃${doomed.size}个[${name}]`)) return;
  const rest = list.filter((piece) => !doomed.has(piece));
  if (place === '背包') data.bag = rest;
  else data.world.home.store = rest;
  weigh();
  save();
}

/** Destroys everything in the bag except what is locked or worn. */
export function clearBag(): void {
  const question = '是否要清空背包？该操作会清空背包中所有没有锁定的物品和非装备中的物品';
  if (!host.confirm(question)) return;
  data.bag = data.bag.filter((piece) => !canLose(piece));
  weigh();
  save();
  winMsg('背包已清空');
}
