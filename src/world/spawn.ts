import { monsterCfgs } from '../core/tables';
import type { TerrainCfg, TerrainRow } from './types';

/**
 * A terrain's row with what its monsters' rows say now; later changes to those rows don't reach it.
 * A monster without a row is left out.
 */
export function spawnRow({ elements = {}, monster }: TerrainRow): TerrainCfg {
  const known: TerrainCfg['monster'] = {};
  for (const [name, prob] of Object.entries(monster)) {
    const row = monsterCfgs.get(name);
    if (!row) continue;
    const { atkTime, atkProb, level, type } = row;
    known[name] = { prob, atkTime, atkProb, level, type };
  }
  return { monster: known, elements: { ...elements } };
}
