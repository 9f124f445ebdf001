import type { MapCfg, TerrainGrid, World } from './types';

/** A new grid for that tier; its exits stand in the record afterwards. */
export const createMap = (_tier: number, _addNext = true): TerrainGrid => [];
/** A world built on a map, with a new grid. */
export const freshWorld = (_tier: number, _map: MapCfg): World => {
  throw new Error('no world yet');
};
