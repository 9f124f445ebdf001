/*
 * Describes the codex's share of a record: blank values, made anew on each call, and readers for
 * both lists.
 */
import { type Share, texts } from '../core/reading';
import type { CodexRecord } from './types';

export const codexRecord: Share<CodexRecord> = {
  blank: () => ({
    achievement: [],
    selfAchievement: [],
    isOuHuang: false,
    isFeiQiu: false,
    maxUseVoidDust: 0,
  }),
  readers: {
    achievement: texts,
    selfAchievement: texts,
  },
};
