import type { DeityDemand } from '../deities/types';
import type { ElementCfg, ForgeRecipeCfg } from '../items/types';
import type { MonsterCfg, MonsterSkill } from '../monsters/types';
import type { GoodsCategory } from '../trade/types';
import type { MapCfg, TerrainElementCfg } from '../world/types';

/** A monster's skill: one that exists, a copy of one under a new name, or a new one. */
export type MonsterSkillEntry = string | { name: string; extend: string } | Partial<MonsterSkill>;

/** A map with everything that it needs. */
export interface RegionPack {
  /** Tier whose maps it joins. */
  index: number;
  map: Partial<MapCfg> & { name: string };
  palette: string[];
  joins: Record<string, string[]>;
  /** Added to the join rows of terrains that exist. */
  moreJoins: Record<string, string[]>;
  colors: Record<string, string>;
  elements: Record<string, Partial<ElementCfg>>;
  monsters: Record<string, Partial<MonsterCfg>>;
  monsterItems: Record<string, Partial<ElementCfg>>;
  monsterSkill: Record<string, MonsterSkillEntry[]>;
  terrainElements: Record<
    string,
    { monster: Record<string, number>; elements: Record<string, TerrainElementCfg> }
  >;
  deity: Record<string, { hates: DeityDemand[]; likes: DeityDemand[] }>;
  equip: Record<string, Partial<ElementCfg>>;
  shop: Partial<Record<GoodsCategory, string[]>>;
  forgeRecipes: Record<string, ForgeRecipeCfg>;
}
