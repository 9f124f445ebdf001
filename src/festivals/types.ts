import type { DropEntry, ElementCfg, RecipeCfg } from '../items/types';
import type { MonsterCfg, MonsterSkill, TerrainMonsterCfg } from '../monsters/types';
import type { TerrainElementCfg } from '../world/types';

/** '1' counts by the solar calendar, '2' by the lunar one. */
export type FestivalDateType = '1' | '2';

export interface GiftDay {
  dateType: FestivalDateType;
  /** "MMdd" */
  date: string;
  /** The greeting. */
  text: string;
  dateText: string;
  gifts: Record<string, number>;
}

/** A monster that appears on every terrain, once for each map's level. */
export interface ActivityMonster {
  tags: string[];
  items: DropEntry[];
  skills: Partial<MonsterSkill>[];
}

export interface FestivalTerrain {
  elements: Record<string, TerrainElementCfg>;
  monster: Record<string, Partial<TerrainMonsterCfg>>;
}

export interface Festival {
  name: string;
  dateText: string;
  text?: string;
  giftDate: GiftDay[];
  /** Every day of it, "MMdd". */
  date: string[];
  dateType: FestivalDateType;
  recipes: Record<string, RecipeCfg>;
  elements: Record<string, Partial<ElementCfg>>;
  monsters: Record<string, ActivityMonster>;
  /** Good → its price in items. */
  shop: Record<string, Record<string, number>>;
  terrainElements: Record<string, FestivalTerrain>;
  /** Monsters found only where `terrainElements` or a rule puts them. */
  festivalMonsters?: Record<string, Partial<MonsterCfg>>;
  /** Dropped by every monster while it lasts. */
  monsterItems?: DropEntry[];
}

export interface FestivalsRecord {
  /** Real days on which a gift was taken, "yyyy-MM-dd". */
  getedGift: string[];
}
