import type { DropEntry } from '../items/types';

/** Rolls a list of drops into the bag; answers what was won, in words. */
export const addKillMonsterItems = (_drops: DropEntry[], _own: string[]): string => '';
/** Kills several monsters at a stroke, with experience and loot. */
export function batchKillMonster(_names: string[]): void {}
