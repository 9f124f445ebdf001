/*
 * Builds the blank old-gods record, and supplies readers for its nested part alone: the learned
 * rituals as texts, and a map of god states whose blank has no interest, no belief and no summon.
 */
import { location, map, record, type Share, texts } from '../core/reading';
import type { CthulhuData, CthulhuGodState, CthulhuSummon, OldGodsRecord } from './types';

export const oldgodsRecord: Share<OldGodsRecord> = {
  blank: () => ({
    cthulhuData: { ritual: [], gods: {} },
    worldReallyNum: 0,
    drawNum: 0,
  }),
  readers: {
    cthulhuData: record<CthulhuData>(() => ({ ritual: [], gods: {} }), {
      ritual: texts,
      gods: map(
        record<CthulhuGodState>(() => ({ interest: 0, belief: false, summon: null }), {
          summon: record<CthulhuSummon>(() => ({ worldIndex: 0, location: [0, 0] }), { location }),
        }),
      ),
    }),
  },
};
