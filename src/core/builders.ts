import type { DeityDemand } from '../deities/types';
import type { DropEntry, ElementCfg, ForgeRecipeCfg, RecipeCfg } from '../items/types';
import type { MonsterRow } from '../monsters/types';
import type { TerrainElementCfg } from '../world/types';

/** Small makers for rows; the only functions that run while a file of rows loads. */

/** One entry for each name: from a maker, or one row shared by all of them. */
export function getBatchItem<Row>(
  names: readonly (string | number)[],
  maker: Row | ((name: string) => Record<string, Row>),
): Record<string, Row> {
  const rows: Record<string, Row> = {};
  for (const name of names) {
    if (typeof maker === 'function') Object.assign(rows, (maker as (name: string) => object)(String(name)));
    else rows[name] = maker;
  }
  return rows;
}

/** A recipe: made by hand at level 0, at the workbench at level 1, or at the facility `need`. */
export const createRecipesCfg = (
  items: Record<string, number>,
  level = 0,
  need: string | null = null,
  getNum = 1,
): RecipeCfg => ({ items, level: need ? 999 : level, need, getNum });

/** The recipe of a skill stone, made by hand: one `material` gives `getNum` of them. */
export const stone = (material: string, getNum = 1): RecipeCfg =>
  createRecipesCfg({ [material]: 1 }, 0, null, getNum);

export const createForgeRecipesCfg = (items: Record<string, number>, exp = 0): ForgeRecipeCfg => ({
  items,
  exp,
});

/** A drop of `minNum` to `maxNum` pieces; a negative minimum makes it rarer. */
export const drop = (name: string, minNum = 1, maxNum = minNum): DropEntry => ({ name, minNum, maxNum });

/** How many of an element a new cell gets, and up to how many grow back. */
export const terrainElement = (
  name: string,
  num: [number, number],
  maxNum: number,
): Record<string, TerrainElementCfg> => ({ [name]: { num, maxNum } });

/** A monster: what is special about it, and what it drops. */
export const monster = (own: MonsterRow, ...items: DropEntry[]): MonsterRow => ({
  ...own,
  items,
});

/** A skill that a worn piece grants: one 纤维 makes `getNum` of its stones. */
export const grantSkill = (skill: string, getNum = 1): Record<string, RecipeCfg> => ({
  [skill]: createRecipesCfg({ 纤维: 1 }, 0, null, getNum),
});

export const weapon = (own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  isWeapon: true,
  onlyOne: true,
  ...own,
});
export const armour = (own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  isArmor: true,
  onlyOne: true,
  ...own,
});

/** A blueprint: using it teaches how to forge that piece. */
export const blueprint = (piece: string): Partial<ElementCfg> => ({
  canUse: true,
  getForgeRate: piece,
  text: '使用后在1级家的锻造台锻造',
});

/** What a deity asks for: `num` of any one of these items, for `favor` points of favour and as many of belief. */
export const demands = (names: string, num: number, favor: number): DeityDemand[] =>
  names.split(' ').map((name) => ({ name, num, godFavor: favor, belief: favor }));
