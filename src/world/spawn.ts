import { monsterCfgs, terrainElements } from '../core/tables';
import type { MonsterCfg, TerrainMonsterCfg } from '../monsters/types';
import type { TerrainRow } from './types';

/** How many levels below its map an 精英, 传说 or 神话 monster may be. */
const rankReach = 10;

/** Whether a monster belongs to these levels, such as those of a map. */
export const fitsLevels = (
  { level, type }: Pick<MonsterCfg, 'level' | 'type'>,
  [lowest, highest]: readonly number[],
): boolean => level >= lowest - (type ? rankReach : 0) && level <= highest;

/** A monster on a terrain, with what its row says now; later changes to that row don't reach it. */
function terrainMonster(name: string, prob: number): TerrainMonsterCfg {
  const { atkTime, atkProb, level, type } = monsterCfgs.row(name);
  return { prob, atkTime, atkProb, level, type };
}

/** Adds what a terrain's row says to what lives there already. A monster without a row is left out. */
export function addSpawns(terrain: string, row: TerrainRow): void {
  const known = terrainElements.get(terrain);
  const names = Object.keys(row.monster).filter((name) => monsterCfgs.has(name));
  // Made in one go: if it grew name by name, each step of the clock would take many times as long to go through it.
  const monster = {
    ...known?.monster,
    ...Object.fromEntries(names.map((name) => [name, terrainMonster(name, row.monster[name])])),
  };
  terrainElements.fill({ [terrain]: { monster, elements: { ...known?.elements, ...row.elements } } });
}
