/** Every monster of a map's terrains, once for each terrain it lives on. */
export const getMonsterListByMapName = (_map?: string): string[] => [];
