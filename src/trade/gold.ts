import { data } from '../core/record';
import { parseFloat2Fiexd } from '../core/texts';

/** Puts gold into the player's purse, or takes it out. */
export function addGold(gold: number): void {
  data.gold = parseFloat2Fiexd(data.gold + gold);
}

/** How many the purse pays for. */
export const countPayable = (price: number): number => Math.max(Math.trunc(data.gold / price), 0);
