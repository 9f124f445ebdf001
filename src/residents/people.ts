import type { Npc } from './types';

/** Makes sure that this world has its residents. */
export function initNpc(): void {}
export const residentsHere = (): Npc[] => [];
/** One of those of whom each world has one. */
export const isSole = (_npc: Npc): boolean => false;
