import { isInHome } from '../core/record';
import { getNumByAll, getNumByBag, reduceItemByAll } from './bag';
import type { RecipeCfg } from './types';

/** What something costs: item name → count. */
export type Bill = RecipeCfg['items'];

/** How many of an item can be spent here: at home, the store's too. */
export const getHeld = (name: string) => (isInHome() ? getNumByAll : getNumByBag)(name);

/** How often it can be paid. */
export const countAffordable = (bill: Bill): number =>
  Math.max(0, Math.min(...Object.entries(bill).map(([name, need]) => Math.trunc(getHeld(name) / need))));

export const canPay = (bill: Bill, times = 1): boolean =>
  times > 0 && Object.entries(bill).every(([name, need]) => getHeld(name) >= need * times);

/** Takes what it costs, from the bag first, then from the home store. All of it, or nothing. */
export function pay(bill: Bill, times = 1): boolean {
  if (!canPay(bill, times)) return false;
  for (const [name, need] of Object.entries(bill)) reduceItemByAll(name, need * times);
  return true;
}
