import { data } from '../core/record';
import type { Camp } from '../residents/types';

export const getPlayerCamp = (): Camp => (data.evil > 0 ? '邪恶' : data.evil < 0 ? '善良' : '中立');

/** Adds to the alignment, above 0 for evil; answers what it came to. */
export function addEvil(num: number): number {
  data.evil += num;
  return num;
}
