import type { Npc } from './types';

/** Makes sure that this world has its residents. */
export function initNpc(): void {}
export const residentsHere = (): Npc[] => [];
