import { data } from '../core/record';
import type { Camp } from '../residents/types';
import { raceRow } from './race';

export const getPlayerCamp = (): Camp => (data.evil > 0 ? '邪恶' : data.evil < 0 ? '善良' : '中立');

/**
 * What an evil deed costs a good character who changes sides by it. Hardly any way leads back: good deeds are done for
 * residents, who now attack or leave.
 */
export const tellFall = (): string =>
  raceRow().campFactor && data.evil < 0 ? `你的${-data.evil}点善良值会变为邪恶值，` : '';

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
