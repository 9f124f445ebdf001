/*
 * Says how the record of taken gifts starts, with an empty list, and that texts reads it back.
 */
import { type Share, texts } from '../core/reading';
import type { FestivalsRecord } from './types';

export const festivalsRecord: Share<FestivalsRecord> = {
  blank: () => ({
    getedGift: [],
  }),
  readers: {
    getedGift: texts,
  },
};
