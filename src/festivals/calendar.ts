import type { Festival } from './types';

/** The festival of today. */
export const getFestival = (): Festival | null => null;
/** Today's gift, unless it was taken. */
export const getFestivalGift = (_date: Date): { text: string; gifts: Record<string, number> } | null => null;
/** Lets the player choose the festival that is held. Answers whether the choice opened. */
export const openFestivalChoice = (): boolean => false;
/** Tells what a festival brings. */
export function seeFestival(_name: string): void {}
