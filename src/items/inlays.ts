import type { MonsterType } from '../monsters/types';
import type { DropEntry } from './types';

/** The five gems of a level's grade, as drops. */
export const getGemByLevel = (_level: number): DropEntry[] => [];
/** Runes and gems that a monster of that rank may drop. */
export const getMonsterRunes = (_type: MonsterType, _level: number, _tags: string[]): DropEntry[] => [];
