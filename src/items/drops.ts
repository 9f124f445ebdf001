import { randomNum } from '../core/chance';
import { conf, data } from '../core/record';
import type { DropEntry } from './types';

/** Luck in effect. */
export const getLuck = (): number =>
  conf.closeLuck ? 0 : data.effectiveLuck > 0 ? data.effectiveLuck : data.luck;

/** How many a drop gives; each point of luck raises the lower bound, or the upper one when they meet. */
export function rollDrop(drop: DropEntry, luck = 0): number {
  let { minNum, maxNum } = drop;
  for (let point = 0; point < luck; point++) {
    if (minNum < maxNum) minNum++;
    else maxNum++;
  }
  return randomNum(minNum, maxNum);
}
