import { refuse } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { getBagItemByName } from './bag';
import { clickBagItem } from './use';

/** The two characters that a quick slot has room for. */
export const getSlotLabel = (name: string) => name.replace(/^技能石：/, '').slice(0, 2) || '空';

/** Shows what a slot holds, from the main screen. */
export function openQuickSlot(index: number): void {
  const name = data.ks[index];
  const piece = getBagItemByName(name);
  if (piece) clickBagItem(piece);
  else if (name) refuse('背包中没有该物品');
}

/** Puts an item's name into a slot; an empty text empties it. */
export function setQuickSlot(index: number, name: string): void {
  data.ks[index] = name;
  save();
}
