import type { HomeWorld } from '../home/types';
import type { ElementInstance } from '../items/types';
import type { MonsterType, TerrainMonsterCfg } from '../monsters/types';
import type { ResidentsWorld } from '../residents/types';
import type { TradeWorld } from '../trade/types';

/** A cell: column x, row y. */
export type Location = [number, number];
/** "x,y" */
export type CellKey = string;
/** Read [y][x]. */
export type TerrainGrid = string[][];

export interface MapCfg {
  name: string;
  level: [number, number];
  /** Guards the exit to the next world. */
  worldBoss: string;
  mythMonster: string[];
  finalBoss: string;
  endTerrain: string | null;
  endBoss: string | null;
}

export interface TerrainElementCfg {
  num: [number, number];
  /** Regrowth adds one while no more than this stand. */
  maxNum: number;
}

export interface TerrainCfg {
  monster: Record<string, TerrainMonsterCfg>;
  elements: Record<string, TerrainElementCfg>;
}

/** A terrain as its row states it: monsters with their chance in percent. */
export interface TerrainRow {
  monster: Record<string, number>;
  /** Dungeons have none. */
  elements?: Record<string, TerrainElementCfg>;
}

export interface MythMonster {
  name: string;
  location: Location;
  /** Game day of its last move, "yyyyMMdd"; null moves at the next passage of time. */
  day: string | null;
  /** Game time in ms; null while it lives. */
  deathTime: number | null;
}

/** A treasure that waits to be dug up. */
export interface TreasureEntry {
  map: number;
  mapName: string;
  location: Location;
}

/** Something that can be gathered from; all else about it stands in its row. */
export type Resource = Pick<ElementInstance, 'id' | 'name' | 'quantity' | 'num'>;

export interface MapElement {
  elementList: Resource[];
  monsterList: string[];
  /** Game time in ms from which each element's next regrowth is counted. */
  renderDates: Record<string, number>;
  /** What was dropped here. */
  losts: ElementInstance[];
}

/** Something that stands on the player's cell, by the class of its entry. */
export interface CellEntry {
  kind:
    | 'explosive'
    | 'edu'
    | 'element'
    | 'monster'
    | 'leave-dungeon'
    | 'reload-dungeon'
    | 'to-world'
    | 'temple-map'
    | 'mercenary-guild-obj'
    | 'cthulhu-god'
    | 'wandering-merchant'
    | 'inspiration-struck'
    | 'excavate'
    | 'npc';
  label: string;
  /** What the label begins with, if that can stand on a line of its own: a resident's trade, the deity of a temple. */
  firstPart?: string;
  /** What a tap needs: the id of an element or a resident, the name of a monster or a god, the tier of an exit. */
  key: string;
  /** How often an element can still be gathered from. */
  uses?: number;
  /** A monster's level, if the player has chosen to see it. */
  level?: number;
  rank?: MonsterType;
  /** A resident whose task is accepted and not finished. */
  hasTask?: boolean;
}

export interface World extends HomeWorld, ResidentsWorld, TradeWorld {
  name: string;
  level: [number, number];
  worldBoss: string;
  finalBoss: string;
  endTerrain: string | null;
  endBoss: string | null;
  map: TerrainGrid;
  /** Explored cells. */
  showMap: Record<CellKey, number>;
  mapElements: Record<CellKey, MapElement>;
  nextPoint: Location | null;
  prePoint: Location | null;
  /** The gatekeeper is beaten. */
  pass: boolean;
  mythMonster: MythMonster[];
  mapFlags: Record<CellKey, string>;
  /** Hit points that its boss has left from the last fight; 0 while it is whole. */
  bossHp: number;
}

/** What the theme of a month may change; each number is added to the usual value. */
export interface MonthShifts {
  /** Pieces, on both bounds of what a resource gives. */
  gathered: number;
  /** Pieces, on both bounds of a monster's own drops. */
  loot: number;
  /** Percent, on the chance of each monster to appear. */
  monsters: number;
  /** Percent, on the chance of each monster to attack first. */
  ambush: number;
  /** Share of the attack by which the range of damage grows at both ends. */
  spread: number;
  /** Share of the experience for a kill that comes on top. */
  exp: number;
}

export interface FateMonth extends Partial<MonthShifts> {
  name: string;
  text: string;
}

export interface WorldRecord {
  /** Game time; moves only when the player acts. */
  date: Date;
  /** Up to when hunger and water are charged. */
  statusDate: Date;
  /** Game time in ms of the last sleep. */
  sleepTime: number;
  noBed: boolean;
  worldIndex: number;
  maps: MapCfg[];
  world: World;
  worlds: World[];
  map: TerrainGrid;
  location: Location;
  nextPoint: Location | null;
  prePoint: Location | null;
  /** Cell of the end terrain. */
  endBoss: CellKey | null;
  /** The end boss is dead. */
  passAll: boolean;
  gathered: Record<string, number>;
  /** Casts in a row that caught nothing. */
  noFish: number;
  showMythDay: string | null;
  treasureMaps: Record<number, TreasureEntry[]>;
  sweetPotion: string | null;
  guozhiTime: number;
  hasSoul: boolean;
}
