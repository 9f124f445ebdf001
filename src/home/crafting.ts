import type { RecipeCfg } from '../items/types';

/** What can be made by hand (0), at the workbench (1), or at a facility. */
export const getWorkList = (_level: number, _need: string | null = null): [string, RecipeCfg][] => [];
export function make(_key: string, _times = 1): void {}
