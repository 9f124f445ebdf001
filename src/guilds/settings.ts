import type { HuntRank, MercenaryLevel, MercenaryLevelCfg } from './types';

const baseGold = 10_000;

/** What the mercenary guild takes, and what its people do for it. */
export const mercenaryGuildCfg = {
  levels: [1, 2, 3, 4, 5, 6, 7, 8, 9],
  baseGold,
  /** Paid once, on joining or moving up. */
  needGold: (level: number) => level ** 2 * baseGold,
  monthNeedGold: (level: number) => (level ** 2 * baseGold) / 5,
  /** Open orders on one world. */
  maxTask: (level: number) => level,
  /** How much one order may ask for. */
  maxHuntTarget: (level: number) => level ** 2 * 5,
  maxCollectTarget: (level: number) => level ** 2 * 50,

  /** What an order costs at least, as a multiple of what it brings. */
  gatherRate: 5,
  huntRate: { 普通: 1, 精英: 2, 传说: 3, 神话: 5 } satisfies Record<HuntRank, number>,
  mercenaryLevels: {
    D: {
      goldRate: 1,
      effHunt: { 普通: [1, 2], 精英: [-1, 1], 传说: [-10, 1], 神话: [-20, 1] },
      effCollect: [5, 8],
    },
    C: {
      goldRate: 2,
      effHunt: { 普通: [2, 4], 精英: [0, 1], 传说: [-5, 1], 神话: [-10, 1] },
      effCollect: [10, 15],
    },
    B: {
      goldRate: 4,
      effHunt: { 普通: [5, 8], 精英: [1, 2], 传说: [0, 1], 神话: [-5, 1] },
      effCollect: [20, 30],
    },
    A: {
      goldRate: 7,
      effHunt: { 普通: [10, 15], 精英: [3, 8], 传说: [2, 5], 神话: [0, 1] },
      effCollect: [50, 100],
    },
    S: {
      goldRate: 10,
      effHunt: { 普通: [20, 50], 精英: [8, 15], 传说: [5, 8], 神话: [2, 4] },
      effCollect: [300, 500],
    },
  } as Record<MercenaryLevel, MercenaryLevelCfg>,
};
