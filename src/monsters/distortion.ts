import type { DropEntry } from '../items/types';

/** The running enemy takes its distorted form. */
export function getDistortedMonster(_noPrefix = false): void {}
export const getDistortedItems = (): DropEntry[] => [];
