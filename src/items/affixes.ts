import type { Enhancement } from './types';

/** A mutation affix rolled at that level. */
export const rollAffix = (_level: number): Enhancement | null => null;
