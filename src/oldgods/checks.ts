import { data } from '../core/record';
import type { BattleMonster } from '../monsters/types';

/** An Old God in person, the enemy by default. */
export const isCthulhuGod = (who: Pick<BattleMonster, 'tags'> | null = data.battleMonster): boolean =>
  Boolean(who?.tags.includes('克系神'));
/** The Old God in whom the player believes. */
export const getCthulhuGodBelief = (): string | null => null;
export const getCthulhuGodSummoned = (): boolean => false;
export const getCthulhuGodInterest = (): boolean => false;
/** The attack with what lost sanity adds to it. */
export const getSanAtk = (atk = 0): number => atk;
/** A percentile check. */
export const verification = (_printLog = true, _attr = 0): boolean => false;
