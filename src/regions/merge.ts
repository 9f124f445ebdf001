import { blueprint, drop } from '../core/builders';
import type { Rows } from '../core/tables';
import type { ElementCfg } from '../items/types';
import type { MonsterRow, MonsterType } from '../monsters/types';
import type { RegionPack } from './types';

const blueprintOf = (piece: string) => `图纸：${piece}`;

/** Lower bound of a blueprint's drop: the lower, the rarer. Normal monsters seldom have one above their level. */
const leastNum: Record<MonsterType, number> = { '': -3, 精英: -3, 传说: 0, 神话: 0 };
const leastNumAbove = -8;

/** The pieces for which a monster drops some of the material. */
const getPiecesOf = ({ equip, forgeRecipes }: RegionPack, { items = [] }: MonsterRow): string[] =>
  Object.keys(equip).filter((piece) => items.some(({ name }) => name in forgeRecipes[piece]));

/** A region's monsters, who also drop the blueprints of what their materials are good for. */
export function getRegionMonsters(region: RegionPack): Record<string, MonsterRow> {
  const rows: Record<string, MonsterRow> = {};
  for (const [name, row] of Object.entries(region.monsters)) {
    const { type = '', level = 1, items = [] } = row;
    const blueprints = getPiecesOf(region, row).map((piece) => {
      const isAbove = !type && (region.equip[piece].level ?? 1) > level;
      return drop(blueprintOf(piece), isAbove ? leastNumAbove : leastNum[type], 1);
    });
    rows[name] = { ...row, items: [...items, ...blueprints] };
  }
  return rows;
}

/** The blueprints that a region's monsters drop. */
export function getRegionBlueprints(region: RegionPack): Rows<ElementCfg> {
  const dropped = new Set(Object.values(region.monsters).flatMap((row) => getPiecesOf(region, row)));
  const pieces = Object.keys(region.equip).filter((piece) => dropped.has(piece));
  return Object.fromEntries(pieces.map((piece) => [blueprintOf(piece), blueprint(piece)]));
}
