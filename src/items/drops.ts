import { randomNum } from '../core/chance';
import { conf, data } from '../core/record';
import type { DropEntry } from './types';

/** Luck in effect. */
export const getLuck = (): number =>
  conf.closeLuck ? 0 : data.effectiveLuck > 0 ? data.effectiveLuck : data.luck;

/**
 * A drop with its bounds raised by luck. Each point raises the lower bound while it is below the upper one, else the
 * upper one: once they have met, they rise in turns.
 */
export function addLuck(drop: DropEntry, luck: number): DropEntry {
  const { minNum, maxNum } = drop;
  const toMeet = Math.min(luck, Math.max(0, maxNum - minNum));
  const rest = luck - toMeet;
  return { ...drop, minNum: minNum + toMeet + Math.floor(rest / 2), maxNum: maxNum + Math.ceil(rest / 2) };
}

/** How many a drop gives. */
export function rollDrop(drop: DropEntry, luck: number): number {
  const { minNum, maxNum } = addLuck(drop, luck);
  return randomNum(minNum, maxNum);
}
