import { data, isRace } from '../core/record';
import type { Camp } from '../residents/types';

export const getPlayerCamp = (): Camp => (data.evil > 0 ? '邪恶' : data.evil < 0 ? '善良' : '中立');

/** Adds to the alignment, above 0 for evil; answers what it came to. */
export function addEvil(num: number): number {
  if (isRace('天使-混沌', '天使-伪神')) {
    // A deed against the side on which they stand makes them change it.
    if (data.evil * num < 0) {
      data.evil = -data.evil;
      return num;
    }
    num *= isRace('天使-伪神') ? 3 : 2;
  }
  data.evil += num;
  return num;
}
