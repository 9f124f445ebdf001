import type { StatusCfg } from '../battle/types';
import type { AchievementCfg } from '../codex/types';
import type { EduMakeItem, EduSays, Friendliness } from '../companion/types';
import type { Deity } from '../deities/types';
import type { Festival } from '../festivals/types';
import type { ElementalRecipe, FacilityOpener } from '../home/types';
import type { ElementCfg, ForgeRecipeCfg, Prefix, RecipeCfg, RuneWord, Variation } from '../items/types';
import type { DungeonCfg, MonsterCfg, MonsterSkill } from '../monsters/types';
import type { CthulhuGodConfig, Ritual } from '../oldgods/types';
import type { RaceCfg } from '../races/types';
import type { NpcCfg } from '../residents/types';
import type { GuideTask } from '../tasks/types';
import type { MapGoods } from '../trade/types';
import type { FateMonth, MapCfg, TerrainCfg } from '../world/types';
import {
  elementDefaults,
  monsterDefaults,
  monsterSkillDefaults,
  raceDefaults,
  statusDefaults,
} from './defaults';
import type { Text } from './markup';

/** What a file of rows exports: each row says only what is special about it. */
export type Rows<Row> = Record<string, Partial<Row>>;

/** Names that were asked for and have no row. The tests print them; the list only gets shorter. */
export const missingRows = new Set<string>();

/**
 * What exists, by its Chinese name, in the order of first appearance. That order is part of the
 * game: it sorts the bag and the codex. A later row of the same name takes the earlier one's place.
 */
class Table<Row extends object> extends Map<string, Row> {
  private places: Map<string, number> | null = null;

  constructor(
    readonly title: string,
    private readonly defaults: Row,
  ) {
    super();
  }

  /** Adds rows, each copied once; a row that stands under several names stays one row. */
  fill(rows: Rows<Row>): void {
    const copies = new Map<object, Row>();
    for (const [name, own] of Object.entries(rows)) {
      const copy = copies.get(own) ?? this.complete(own);
      copies.set(own, copy);
      this.set(name, copy);
    }
  }

  override set(name: string, row: Row): this {
    this.places = null;
    return super.set(name, row);
  }

  override clear(): void {
    this.places = null;
    super.clear();
  }

  /** A row that reads the defaults where it says nothing, and owns its lists. */
  private complete(own: Partial<Row>): Row {
    const row = Object.create(this.defaults);
    for (const [field, value] of Object.entries(own))
      row[field] = Array.isArray(value) ? copyList(value) : value;
    return row;
  }

  /** Always answers: a name without a row reads the defaults. */
  row(name: string): Row {
    const row = this.get(name);
    if (row) return row;
    missingRows.add(`${this.title}：${name}`);
    return this.defaults;
  }

  /** Its place in the order; -1 for a name without a row. */
  place(name: string): number {
    this.places ??= new Map([...this.keys()].map((key, i) => [key, i]));
    return this.places.get(name) ?? -1;
  }
}

const copyList = (list: unknown[]) =>
  list.map((entry) => (entry && typeof entry === 'object' && !Array.isArray(entry) ? { ...entry } : entry));

export const elementCfgs = new Table<ElementCfg>('物品', elementDefaults);
export const races = new Table<RaceCfg>('种族', raceDefaults);
export const monsterCfgs = new Table<MonsterCfg>('怪物', monsterDefaults);
export const monsterSkills = new Table<MonsterSkill>('怪物技能', monsterSkillDefaults);
/** Monster → its skills, in the order in which equal priorities are tried. */
export const monsterSkillMapping = new Map<string, string[]>();
/** Tag → the skills of every monster that has it. */
export const tagSkills = new Map<string, string[]>();
/** Items that monsters carry under their rule set. */
export const monsterItemDlcSkills = new Table<MonsterSkill>('怪物物品', monsterSkillDefaults);
/** Names of the bosses that players designed for the arena. */
export const playerCustomBoss = new Set<string>();
export const dungeons = new Map<string, DungeonCfg>();
/** Map → what it trades. */
export const goods = new Map<string, MapGoods>();
export const status = new Table<StatusCfg>('状态', statusDefaults);
export const terrainElements = new Table<TerrainCfg>('地形', { monster: {}, elements: {} });

export const mapDefaults: MapCfg = {
  name: '',
  level: [1, 1],
  worldBoss: '',
  mythMonster: [],
  finalBoss: '',
  endTerrain: null,
  endBoss: null,
};
/** Every map, tier by tier. */
export const allMapList = new Table<MapCfg>('地图', mapDefaults);
/** Tier → the maps that it may draw. */
export const mapConfig: MapCfg[][] = [];
/** Map → the terrains that its cells may have. */
export const terrainArray = new Map<string, string[]>();
/** Terrain → what may stand below it and to its right. */
export const terrainJoinTerrain = new Map<string, string[]>();
export const terrainColor = new Map<string, string>();

export const dlcFateMonths: FateMonth[] = [];
/** Topics of the codex: how the game works. Each page is written when it is read. */
export const explains = new Map<string, () => Text>();
/** Rule set → what it changes, at length. */
export const dlcTexts = new Map<string, () => Text>();
export const achievements = new Map<string, AchievementCfg>();

/** In the order in which they are tried: the first that suits the day is held. */
export const festivals = new Table<Festival>('节日', {
  name: '',
  dateText: '',
  text: '',
  giftDate: [],
  date: ['', ''],
  dateType: '1',
  recipes: {},
  monsters: {},
  shop: {},
  terrainElements: {},
  festivalMonsters: {},
  monsterItems: [],
});

/** Guide tasks by their ids, chapter after chapter. */
export const tasks = new Map<string, GuideTask>();
/** What the companion says, by how close she is. */
export const eduSays = new Map<Friendliness, EduSays>();
/** What she tells at the turns of her story; "{name}" stands for her name. */
export const eduStory = new Map<string, string[]>();
/** The amulets that she makes, in that order. */
export const eduMakeItems = new Map<string, EduMakeItem>();

/** The gods of the temples. */
export const deitys = new Map<string, Deity>();
export const rituals = new Map<string, Ritual>();
/** The Old Gods who can be called. */
export const cthulhuGodCfg = new Map<string, CthulhuGodConfig>();

/** Who lives in a world, and what they ask for. */
export const npcCfg = {} as NpcCfg;

export const recipes = new Map<string, RecipeCfg>();
export const forgeRecipes = new Map<string, ForgeRecipeCfg>();
/** Potion → the element sums that make it, in the order in which they are tried. */
export const elementalRecipes = new Map<string, ElementalRecipe>();
/** Home level → the facilities that it brings. */
export const homeLevelFacility: string[][] = [];
/** Facility → what a tap on it does. */
export const facilityFunction = new Map<string, FacilityOpener>();
export const prefixs = new Map<string, Prefix>();
/** Mutation affixes, of monsters and of equipment. */
export const variations = new Map<string, Variation>();
/** Runes in the order of the sockets, joined → the word that they form. */
export const runeWord = new Map<string, RuneWord>();

/** Names of every mount without "坐骑：", and of every dragon egg. */
export const mountList: string[] = [];
export const dungeonEggs: string[] = [];

/** Empties the tables before they are filled anew. */
export function clearTables(): void {
  for (const table of [
    elementCfgs,
    races,
    monsterCfgs,
    monsterSkills,
    monsterSkillMapping,
    tagSkills,
    monsterItemDlcSkills,
    playerCustomBoss,
    dungeons,
    goods,
    status,
    terrainElements,
    allMapList,
    terrainArray,
    terrainJoinTerrain,
    terrainColor,
    recipes,
    forgeRecipes,
    elementalRecipes,
    prefixs,
    variations,
    runeWord,
    explains,
    dlcTexts,
    achievements,
    festivals,
    tasks,
    eduSays,
    eduStory,
    eduMakeItems,
    deitys,
    rituals,
    cthulhuGodCfg,
  ]) {
    table.clear();
  }
  for (const list of [dlcFateMonths, mapConfig, homeLevelFacility, mountList, dungeonEggs]) list.length = 0;
}
