import type { RecipeCfg } from './types';

/** What something costs: item name → count. */
export type Bill = RecipeCfg['items'];

export const canPay = (_bill: Bill, _times = 1): boolean => false;
/** Takes what it costs, from the bag first, then from the home store. All of it, or nothing. */
export const pay = (_bill: Bill, _times = 1): boolean => false;
