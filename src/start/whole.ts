import type { AreaBuild, AreaData, AreaTask, FarmData, FarmGrid } from '../areas/types';
import type { BattleSnapshot, StatusEntry } from '../battle/types';
import { createRace } from '../character/race';
import type { TempStatus } from '../character/types';
import type { EduRole } from '../companion/types';
import { getPassMin, initDate } from '../core/dates';
import { pieceDefaults, statusDefaults } from '../core/defaults';
import type { GameData } from '../core/record';
import type { Conf } from '../core/settings';
import { monsterCfgs } from '../core/tables';
import type { DeityStanding, Temple } from '../deities/types';
import type { MercenaryGuild, MercenaryTask } from '../guilds/types';
import type { FacilityEntry, Home } from '../home/types';
import { toPiece } from '../items/piece';
import type { DropEntry, ElementInstance, EquipSet } from '../items/types';
import { fromRow } from '../monsters/factory';
import type { BattleMonster } from '../monsters/types';
import type { CthulhuGodState, CthulhuSummon } from '../oldgods/types';
import type { CustomRole, CustomSkillCfg, SuperRaceCfg } from '../races/types';
import type { Npc, NpcTarget, NpcTask } from '../residents/types';
import type { Exchange, ExchangeGood, PointGood, Stock, StockCount, StockShare } from '../trade/types';
import { isInGrid } from '../world/grid';
import type { Location, MapCfg, MapElement, MythMonster, World } from '../world/types';
import { blankConf, blankRecord, blankWorld, emptyArea, emptyFarm, noHome } from './blank';

/**
 * A stored record may come from any version, or be damaged: it may lack any field or hold anything
 * in it. Here it becomes whole, and nobody else has to ask whether a field is there.
 */

/** Reads a stored value; undefined where it makes no sense, and the default takes its place. */
type Read<T> = (stored: unknown) => T | undefined;

type Plain = number | string | boolean;
/** Fields that say by their default what they hold need no reader. */
type Readers<T> = { [Field in keyof T as T[Field] extends Plain ? never : Field]: Read<T[Field]> } & {
  [Field in keyof T as T[Field] extends Plain ? Field : never]?: Read<T[Field]>;
};

export const isObject = (stored: unknown): stored is Record<string, unknown> =>
  typeof stored === 'object' && stored !== null && !Array.isArray(stored);

function number(stored: unknown): number | undefined {
  const value = typeof stored === 'string' && stored.trim() ? Number(stored) : stored;
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}
const text: Read<string> = (stored) => (typeof stored === 'string' ? stored : undefined);
const truth: Read<boolean> = (stored) => (typeof stored === 'boolean' ? stored : undefined);
function date(stored: unknown): Date | undefined {
  const value = new Date(typeof stored === 'string' || stored instanceof Date ? stored : Number.NaN);
  return Number.isNaN(value.getTime()) ? undefined : value;
}
/** Numbers that mean nothing at 0. */
const positive: Read<number> = (stored) => number(stored) || undefined;
/** Numbers that rules count up to, one by one. */
const count: Read<number> = (stored) => {
  const value = Math.trunc(number(stored) ?? 0);
  return value >= 1 ? Math.min(value, 10_000) : undefined;
};

/** A place in a list. */
const index: Read<number> = (stored) => {
  const value = number(stored);
  return value !== undefined && Number.isInteger(value) && value >= 0 ? value : undefined;
};

/** What cannot be read is left out. */
const list =
  <T>(read: Read<T>): Read<T[]> =>
  (stored) =>
    Array.isArray(stored)
      ? stored.map(read).filter((entry): entry is T & {} => entry !== undefined)
      : undefined;

const map =
  <T>(read: Read<T>): Read<Record<string, T>> =>
  (stored) => {
    if (!isObject(stored)) return undefined;
    const entries = Object.entries(stored).map(([key, value]) => [key, read(value)] as const);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined)) as Record<string, T>;
  };

/** State that its own subject makes sense of. */
const any = <T>(stored: unknown) => (isObject(stored) ? (stored as T) : undefined);
const orNull =
  <T>(read: Read<T>): Read<T | null> =>
  (stored) =>
    stored === null ? null : read(stored);

const counts = map(number);
const texts = list(text);

const readers: Partial<Record<string, Read<unknown>>> = { number, string: text, boolean: truth };

/** Every field of `blank`, from the stored record where it makes sense there. */
function fields<T extends object>(stored: object, blank: T, special: Readers<T>): T {
  const whole = { ...stored } as Record<string, unknown>;
  for (const [field, fallback] of Object.entries(blank)) {
    const read = (special as Record<string, Read<unknown>>)[field] ?? readers[typeof fallback]!;
    const value = read(whole[field]);
    whole[field] = value === undefined ? fallback : value;
  }
  return whole as T;
}
const record =
  <T extends object>(blank: () => T, special: Readers<T>): Read<T> =>
  (stored) =>
    isObject(stored) ? fields(stored, blank(), special) : undefined;

const location: Read<Location> = (stored) => {
  if (!Array.isArray(stored) || stored.length !== 2) return undefined;
  const [x, y] = stored.map(number);
  return Number.isInteger(x) && Number.isInteger(y) ? [x as number, y as number] : undefined;
};
/** Where the player stands; somewhere, in any case. */
const standing: Read<Location> = (stored) => {
  const cell = location(stored);
  return cell && isInGrid(...cell) ? cell : undefined;
};
const level: Read<[number, number]> = location;

function piece(stored: unknown): ElementInstance | undefined {
  if (!isObject(stored) || typeof stored.name !== 'string') return undefined;
  const own: Record<string, unknown> = { ...stored };
  for (const [field, value] of Object.entries(own)) {
    const usual = (pieceDefaults as Record<string, unknown>)[field];
    if (usual === undefined || usual === null || value === null) continue;
    if (typeof value !== typeof usual || Array.isArray(value) !== Array.isArray(usual)) delete own[field];
  }
  if (typeof own.id !== 'string') delete own.id;
  if (!Array.isArray(own.hole)) delete own.hole;
  return toPiece(own as { name: string });
}

/** One cell that can't be read must not cost the whole world. */
const grid = list(list((stored) => text(stored) ?? ''));
const facilities = list<FacilityEntry>(record(() => ({ name: '', level: 0 }), {}));
const home: Read<Home> = record(noHome, {
  location: (stored) => location(stored) ?? [],
  facilitys: facilities,
  store: list(piece),
  kitchenFire: text,
});
const cell: Read<MapElement> = record(
  () => ({ elementList: [], monsterList: [], renderDates: {}, losts: [] }) as MapElement,
  { elementList: list(piece), monsterList: list(text), renderDates: map(date), losts: list(piece) },
);
const myth: Read<MythMonster> = record(
  () => ({ name: '', location: [0, 0], day: null, deathTime: null }) as MythMonster,
  { location, day: text, deathTime: number },
);
const npcTarget = record<NpcTarget>(() => ({ id: '', name: '', location: [0, 0] }), { location });
function npcTask(stored: unknown): NpcTask | undefined {
  if (!isObject(stored)) return undefined;
  if (stored.type === undefined) return { over: true };
  const target = stored.type === '刺杀' ? npcTarget(stored.target) : text(stored.target);
  return target ? ({ now: 0, gold: 0, ...stored, target } as NpcTask) : undefined;
}
/** Whoever has no place is gone. What older records don't say of a resident is drawn where he is met. */
const resident: Read<Npc> = (stored) => {
  const place = isObject(stored) && location(stored.location);
  if (!place) return undefined;
  const { gold, initGold, items, task, evil } = stored;
  return {
    ...stored,
    location: place,
    gold: number(gold),
    initGold: number(initGold),
    items: counts(items) ?? {},
    task: npcTask(task),
    evil: number(evil) ?? 0,
  } as Npc;
};
const exchange = record<Exchange>(() => ({ day: null, buyList: [] }), {
  day: text,
  buyList: list(any<ExchangeGood>),
});
type Wanderer = NonNullable<World['WanderingMerchantShop']>;
const wanderer = record<Wanderer>(() => ({ date: '', goods: [] }), { goods: list(any<PointGood>) });
const world: Read<World> = record(blankWorld, {
  level,
  endTerrain: text,
  endBoss: text,
  map: grid,
  showMap: map(number),
  mapElements: map(cell),
  home,
  myFacilitys: facilities,
  nextPoint: location,
  prePoint: location,
  mythMonster: list(myth),
  mapFlags: map(text),
  npcs: list(resident),
  npcDate: text,
  exchange,
  WanderingMerchantShop: wanderer,
});
const mapRow: Read<MapCfg> = record(
  () =>
    ({
      name: '',
      level: [1, 1],
      worldBoss: '',
      mythMonster: [],
      finalBoss: '',
      endTerrain: null,
      endBoss: null,
    }) as MapCfg,
  { level, mythMonster: list(text), endTerrain: text, endBoss: text },
);
const equipSet: Read<EquipSet> = record(
  () => ({ weapon: null, armor: null, bagEquip: null, mount: null }) as EquipSet,
  { weapon: piece, armor: piece, bagEquip: piece, mount: piece },
);
type Bind = NonNullable<GameData['bind']>;
type Treasure = GameData['treasureMaps'][number][number];

const companion = record<EduRole>(
  () => ({
    id: '',
    name: '',
    hunger: 100,
    water: 100,
    friendliness: 0,
    eatDay: initDate,
    sayDay: initDate,
    likeFood: [],
    hateFood: [],
    knowLike: [],
    knowHate: [],
    isInit: false,
    items: [],
    maked: [],
    follow: null,
    saidNeedFood: false,
    saidNeedWater: false,
    over: false,
    qixiSay: null,
    qixiGet: false,
  }),
  {
    eatDay: date,
    sayDay: date,
    likeFood: texts,
    hateFood: texts,
    knowLike: texts,
    knowHate: texts,
    items: texts,
    maked: texts,
    follow: truth,
    qixiSay: text,
  },
);

const role: Readers<CustomRole> = { attrChange: counts, skills: list(any<CustomSkillCfg>) };
const design = record<SuperRaceCfg>(
  () => ({ id: '', superName: null, usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
  { ...role, superName: text },
);

const { text: _text, ...statusFields } = statusDefaults;
const status = list<StatusEntry>(record(() => ({ ...statusFields }), {}));
/** Half an enemy is none: its numbers would decide the fight. */
const monster: Read<BattleMonster> = (stored) => {
  if (!isObject(stored) || !text(stored.name) || number(stored.maxHp) === undefined) return undefined;
  const { name } = stored as { name: string };
  return fields<BattleMonster>(stored, fromRow(name, monsterCfgs.row(name)), {
    tags: texts,
    items: list(any<DropEntry>),
    reallyItems: list(any<DropEntry>),
    text: any,
    showName: text,
    status,
    startAttrs: any,
    distortedObjs: texts,
    affixes: counts,
    weapon: piece,
    armor: piece,
    npcId: text,
    hasItems: texts,
    used: counts,
    marks: counts,
    customUsed: counts,
    oldAttrs: any,
  });
};
/** So it is with the attributes that return after the battle. */
const snapshot: Read<BattleSnapshot> = (stored) =>
  isObject(stored) && Object.values(stored).every((value) => number(value) !== undefined)
    ? (stored as unknown as BattleSnapshot)
    : undefined;

/** A potion without its time has none left. */
const potion: Read<TempStatus> = (stored) => {
  const own = any<TempStatus>(stored);
  return own?.useMin && own.keepMin ? own : undefined;
};

const farm = record<FarmData>(emptyFarm, {
  grids: (stored) =>
    Array.isArray(stored)
      ? emptyFarm().grids.map((_, place) => any<FarmGrid>(stored[place]) ?? null)
      : undefined,
});
const build: Read<AreaBuild> = (stored) => {
  const own = any<AreaBuild>(stored);
  return own && { ...own, farmData: own.name === '农场' ? (farm(own.farmData) ?? emptyFarm()) : null };
};
const area = record<AreaData>(emptyArea, {
  allTask: list(any<AreaTask>),
  allBuild: map(build),
  areaWarehouse: counts,
});

const share = record<StockShare>(() => ({ price: 1, min: 1, max: 1, has: 0, cost: 0, float: 0 }), {});
const market: Read<Stock> = (stored) => {
  const shares = isObject(stored) && map(share)(stored.金币);
  if (!shares || !Object.keys(shares).length) return undefined;
  const count = record<StockCount>(() => ({ buyAllMoney: 0, hasValue: 0 }), {});
  const sums = isObject(stored.count) && stored.count.金币;
  return { day: text(stored.day) ?? '', count: { 金币: count(isObject(sums) ? sums : {})! }, 金币: shares };
};

/** The game record as it was stored, without its worlds. */
const game = record<GameData>(blankRecord, {
  version: (stored) => text(stored) || undefined,
  startTime: (stored) => number(stored) ?? null,
  logs: texts,
  monthType: record(() => ({ name: '', text: '', month: '' }), {}),
  doomsday: text,

  race: (stored) => createRace((isObject(stored) && text(stored.name)) || '人类'),
  level: count,
  status,
  tempStatus: list(potion),
  blood: list(any<GameData['blood'][number]>),
  preBag: text,
  preMount: text,
  control: monster,
  usedGems: counts,
  bind: record<Bind>(() => ({ index: 0, location: [0, 0], race: '' }), { location }),
  patriarchEnchantWeapon: piece,
  patriarchEnchantArmor: piece,

  bag: list(piece),
  weapon: piece,
  armor: piece,
  bagEquip: piece,
  mount: piece,
  equipList: list(equipSet),
  ks: texts,
  rubbish: texts,
  buryExplosive: map(map(counts)),
  runStatus: counts,
  getMonsterItemCount: counts,

  date,
  statusDate: date,
  noBed: (stored) => stored === true,
  maps: (stored) => (Array.isArray(stored) ? stored.map((row) => mapRow(row) ?? mapRow({})!) : undefined),
  world,
  worlds: list(world),
  map: grid,
  location: standing,
  worldIndex: index,
  nextPoint: location,
  prePoint: location,
  endBoss: text,
  gathered: counts,
  showMythDay: text,
  treasureMaps: map(list(record<Treasure>(() => ({ map: 0, mapName: '', location: [0, 0] }), { location }))),
  sweetPotion: text,

  selfAttrs: snapshot,
  autoKillMonsterCfg: any,
  autoKillMonsterSpd: positive,

  battleMonster: monster,
  killedMonster: counts,
  killedMyth: texts,
  dungeon: texts,
  dungeonKilled: texts,
  dungeonLevel: count,
  killedLevels: counts,

  order: count,
  superRaceCfg: design,
  customRole: record<CustomRole>(
    () => ({ usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
    role,
  ),

  forgeRecipes: texts,
  forgeCount: any,
  autoDestroyEquip: texts,
  overTask: texts,
  getAwardTask: texts,
  edu: companion,
  mercenaryGuild: record<MercenaryGuild>(() => ({ level: 0, logs: [], locations: {}, tasks: {} }), {
    logs: texts,
    locations: map(location),
    tasks: map(list(any<MercenaryTask>)),
  }),
  merchantData: map(map(area)),
  stock: market,
  temples: map(map(orNull(any<Temple>))),
  deitys: map<DeityStanding>(record(() => ({ godFavor: 0, belief: 0 }), {})),
  cthulhuData: record(() => ({ ritual: [], gods: {} }) as GameData['cthulhuData'], {
    ritual: texts,
    gods: map(
      record<CthulhuGodState>(() => ({ interest: 0, belief: false, summon: null }), {
        summon: record<CthulhuSummon>(() => ({ worldIndex: 0, location: [0, 0] }), { location }),
      }),
    ),
  }),
  getedGift: texts,
  achievement: texts,
  selfAchievement: texts,
});

/** Whether this is a game at all. None was ever written without its version, nor without its race; half of it is still one. */
export const isGame = (stored: unknown): stored is Record<string, unknown> =>
  isObject(stored) && Boolean(stored.version || (isObject(stored.race) && stored.race.name));
/** Whether a game can go on in these worlds. */
export const areWorlds = (stored: unknown): stored is object[] =>
  Array.isArray(stored) && stored.length > 0 && stored.every(isObject);

/** Minutes; no sleep and no journey takes that long. */
const longestDebt = 60 * 24 * 30;

/** Attributes that only a new spread of all points can replace. */
const basic = ['maxHp', 'maxHunger', 'maxWater', 'maxWeight', 'atk', 'def'] as const;
export const lacksAttributes = (stored: object) =>
  basic.some((field) => number((stored as Partial<GameData>)[field]) === undefined);

/** The whole record of a stored game. What was stored twice is one thing again. */
export function wholeGame(stored: object, storedWorlds: unknown): GameData {
  const whole = game({ ...stored, worlds: storedWorlds })!;
  const own = stored as Partial<Record<keyof GameData, unknown>>;
  // Hunger and thirst are charged from here on, step by step.
  if (Math.abs(getPassMin(whole.statusDate, whole.date)) > longestDebt) whole.statusDate = whole.date;
  if (number(own.sleepTime) === undefined) whole.sleepTime = whole.date.getTime();
  if (number(own.darkTime) === undefined) whole.darkTime = whole.date.getTime();
  if (number(own.maxSan) === undefined) whole.san = 100;
  if (number(own.hp) === undefined) whole.hp = whole.maxHp;
  whole.ks = Array.from({ length: 7 }, (_, place) => whole.ks[place] ?? '');
  whole.equipList = Array.from({ length: 3 }, (_, place) => whole.equipList[place] ?? equipSet({}));
  if (!whole.equipList[whole.selecEquip]) whole.selecEquip = 0;
  joinWorn(whole);
  joinWorlds(whole);
  return whole;
}

/** A worn piece is the bag's own. */
function joinWorn(whole: GameData): void {
  const bag = new Map(whole.bag.map((entry) => [entry.id, entry]));
  for (const set of [whole, ...whole.equipList]) {
    for (const slot of ['weapon', 'armor', 'bagEquip', 'mount'] as const) {
      const worn = set[slot];
      if (worn) set[slot] = bag.get(worn.id) ?? worn;
    }
  }
}

/** The current world is the one among the worlds, and the grid is its grid. In a dungeon it is a world apart. */
function joinWorlds(whole: GameData): void {
  if (!whole.world.map.length) whole.world.map = whole.map;
  whole.map = whole.world.map;
  if (whole.worlds[whole.worldIndex] && !whole.inDungeon) whole.worlds[whole.worldIndex] = whole.world;
}

/** Nought is a gap here, not a choice. */
const opacity: Read<string> = (stored) =>
  typeof stored === 'string' && stored && Number.isFinite(Number(stored))
    ? stored
    : number(stored)?.toFixed(2);

const settings = record<Conf>(blankConf, {
  savedName: (stored) => (/^mirenstride-\d+$/.test(String(stored)) ? String(stored) : undefined),
  saveListNames: map(text),
  races: texts,
  maxOrder: positive,
  raceMaxOrder: counts,
  bestPassTime: counts,
  achievement: texts,
  dieLog: texts,
  elementalRecipes: map(list(any<Record<string, number>>)),
  godRaces: texts,
  superRaces: texts,
  superRaceCfg: map(design),
  runesStore: list(piece),
  hpWarningHpPer: positive,
  bgOpacity: (stored) => (stored === 0 ? undefined : opacity(stored)),
  homeNum: positive,
});

export const wholeConf = (stored: unknown): Conf => settings(stored) ?? blankConf();
