import type { DropEntry, RecipeCfg } from '../items/types';
import type { MonsterRow, MonsterSkill } from '../monsters/types';
import type { TerrainRow } from '../world/types';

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
  skills: (Partial<MonsterSkill> & { name: string })[];
}

export interface Festival {
  name: string;
  dateText: string;
  /** A note at the end of its page; empty for none. */
  text: string;
  /** In the order in which they are tried. */
  giftDate: GiftDay[];
  /** First and last day, "MMdd"; the year may turn between them. */
  date: [first: string, last: string];
  dateType: FestivalDateType;
  recipes: Record<string, RecipeCfg>;
  monsters: Record<string, ActivityMonster>;
  /** Good → its price in items. */
  shop: Record<string, RecipeCfg['items']>;
  terrainElements: Record<string, Partial<TerrainRow>>;
  /** Monsters found only where `terrainElements` or a rule puts them. */
  festivalMonsters: Record<string, MonsterRow>;
  /** Dropped by every monster while it lasts. */
  monsterItems: DropEntry[];
  /** The least percentage of its values that a forged piece gets; the usual one if this is missing. */
  leastFloat?: number;
  /** Whenever time has passed. */
  onTimePassed?(): void;
  /** After each gathering, with the minutes that it takes with a tool. */
  onGathered?(minutes: number): void;
}

export interface FestivalsRecord {
  /** Real days on which a gift was taken, "yyyy-MM-dd". */
  getedGift: string[];
}
