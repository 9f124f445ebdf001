import { monsterCfgs, terrainElements } from '../core/tables';
import type { TerrainMonsterCfg } from '../monsters/types';
import type { TerrainRow } from './types';

/** A monster on a terrain, with what its row says now; later changes to that row don't reach it. */
export function terrainMonster(name: string, prob: number): TerrainMonsterCfg {
  const { atkTime, atkProb, level, type } = monsterCfgs.row(name);
  return { prob, atkTime, atkProb, level, type };
}

/** Adds what a terrain's row says to what lives there already. A monster without a row is left out. */
export function addSpawns(terrain: string, row: TerrainRow): void {
  const known = terrainElements.get(terrain);
  const monster = { ...known?.monster };
  for (const [name, prob] of Object.entries(row.monster)) {
    if (monsterCfgs.has(name)) monster[name] = terrainMonster(name, prob);
  }
  terrainElements.fill({ [terrain]: { monster, elements: { ...known?.elements, ...row.elements } } });
}
