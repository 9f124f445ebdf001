import { data } from '../core/record';
import { terrainArray, terrainElements } from '../core/tables';

/** Every monster of a map's terrains, once for each terrain it lives on. */
export const getMonsterListByMapName = (map = data.world.name): string[] =>
  (terrainArray.get(map) ?? []).flatMap((terrain) => Object.keys(terrainElements.row(terrain).monster));
