import { data } from '../core/record';
import type { Camp } from '../residents/types';
import { raceRow } from './race';

export const getPlayerCamp = (): Camp => (data.evil > 0 ? '邪恶' : data.evil < 0 ? '善良' : '中立');

/** Changes the alignment, towards evil above 0; answers by how much. */
export function addEvil(num: number): number {
  const { campFactor } = raceRow();
  if (campFactor && data.evil * num < 0) {
    data.evil = -data.evil;
    return num;
  }
  const counted = num * (campFactor ?? 1);
  data.evil += counted;
  return counted;
}
