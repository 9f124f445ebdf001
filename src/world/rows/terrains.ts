import type { TerrainCfg } from '../types';

/** What grows and prowls on each terrain; run once the monsters are in their table. */
export const terrains = (): Record<string, TerrainCfg> => ({});
