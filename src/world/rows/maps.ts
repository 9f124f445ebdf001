import type { MapCfg } from '../types';

/** Tier → the maps that it may draw. */
export const maps: MapCfg[][] = [];
/** Map → the terrains of its cells. */
export const palettes: Record<string, string[]> = {};
/** Terrain → what may stand below it and to its right. */
export const joins: Record<string, string[]> = {};
export const colors: Record<string, string> = {};
