import type { Rows } from '../core/tables';
import type { DeityDemand, DeityName } from '../deities/types';
import type { ElementCfg, RecipeCfg } from '../items/types';
import type { MonsterRow } from '../monsters/types';
import type { GoodsCategory } from '../trade/types';
import type { MapCfg, TerrainRow } from '../world/types';

/** A map with everything that it needs. Names in one text have a space between them. */
export interface RegionPack {
  /** Tier whose maps it joins. */
  index: number;
  map: Partial<MapCfg> & { name: string };
  /** The terrains of its cells: its own, then those that other maps have as well. */
  palette: string;
  /** Its own terrains → what may stand below them and to their right. */
  joins: Record<string, string>;
  /** Terrains of other maps → what may stand there besides. */
  moreJoins: Record<string, string>;
  colors: Record<string, string>;
  /** What grows and prowls; on terrains of other maps, besides what does already. */
  terrainElements: Record<string, TerrainRow>;
  monsters: Record<string, MonsterRow>;
  /** What is gathered, and what is made of it. */
  elements: Rows<ElementCfg>;
  monsterItems: Rows<ElementCfg>;
  equip: Rows<ElementCfg>;
  /** What forging each piece takes; monsters that drop some of it drop the blueprint as well. */
  forgeRecipes: Record<string, RecipeCfg['items']>;
  deity: Record<DeityName, { hates: DeityDemand[]; likes: DeityDemand[] }>;
  shop: Partial<Record<GoodsCategory, string>>;
}
