import { refuse } from '../core/messages';
import type { Npc } from './types';

/** Makes sure that this world has its residents. */
export function initNpc(): void {}
export const residentsHere = (): Npc[] => [];
/** One of those of whom each world has one. */
export const isSole = (_npc: Npc): boolean => false;
/** A resident of any kind comes to the player's cell with a loop task that is accepted already. */
export const bringTaskNpc = (): boolean => refuse('还没有居民响应悬赏');
