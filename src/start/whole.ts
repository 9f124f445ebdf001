import type { AreaBuild, AreaBuildName, AreaData, AreaTask, FarmData, FarmGrid } from '../areas/types';
import type { AutoKillMonsterCfg, BattleSnapshot, StatusEntry } from '../battle/types';
import { createRace } from '../character/race';
import type { TempStatus } from '../character/types';
import type { EduRole } from '../companion/types';
import { getPassMin, initDate } from '../core/dates';
import { statusDefaults } from '../core/defaults';
import { logLines } from '../core/messages';
import type { GameData } from '../core/record';
import type { Conf } from '../core/settings';
import { deitys, monsterCfgs } from '../core/tables';
import type { DeityStanding, OracleTask, Temple } from '../deities/types';
import { mercenaryGuildCfg } from '../guilds/settings';
import type { MercenaryGuild, MercenaryTask } from '../guilds/types';
import type { EquipSet } from '../items/types';
import { fromRow } from '../monsters/factory';
import type { BattleMonster, StartAttrs } from '../monsters/types';
import type { CthulhuGodState, CthulhuSummon } from '../oldgods/types';
import type { CustomRole, SuperRaceCfg } from '../races/types';
import type { Stock, StockCount, StockShare } from '../trade/types';
import { blankConf, blankRecord, emptyArea, emptyFarm } from './blank';
import { drop, piece, skill } from './pieces';
import {
  count,
  counts,
  date,
  fields,
  index,
  isObject,
  list,
  location,
  map,
  number,
  oneOf,
  orNull,
  positive,
  type Read,
  type Readers,
  record,
  text,
  texts,
  truth,
} from './readers';
import { grid, mapRow, place, world } from './worlds';

/**
 * A stored record may come from any version, or be damaged: it may lack any field or hold anything
 * in it. Here it becomes whole, and nobody else has to ask whether a field is there.
 */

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

const role: Readers<CustomRole> = { attrChange: counts, skills: list(skill) };
const design = record<SuperRaceCfg>(
  () => ({ id: '', superName: null, usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
  { ...role, superName: text },
);

const { text: _text, ...statusFields } = statusDefaults;
const status = list<StatusEntry>(record(() => ({ ...statusFields }), {}));
const startAttrs = record<StartAttrs>(() => ({ maxHp: 1, atk: 0, def: 0, atkSpd: 0 }), {});
/** Half an enemy is none: its numbers would decide the fight. */
const monster: Read<BattleMonster> = (stored) => {
  if (!isObject(stored) || !text(stored.name) || number(stored.maxHp) === undefined) return undefined;
  const { name } = stored as { name: string };
  return fields<BattleMonster>(stored, fromRow(name, monsterCfgs.row(name)), {
    tags: texts,
    items: list(drop),
    reallyItems: list(drop),
    text: () => undefined,
    showName: text,
    status,
    startAttrs,
    distortedObjs: texts,
    affixes: counts,
    weapon: piece,
    armor: piece,
    npcId: text,
    hasItems: texts,
    used: counts,
    marks: counts,
    customUsed: counts,
    oldAttrs: map(counts),
  });
};
/** So it is with the attributes that return after the battle. */
const snapshot: Read<BattleSnapshot> = (stored) =>
  isObject(stored) && Object.values(stored).every((value) => number(value) !== undefined)
    ? (stored as unknown as BattleSnapshot)
    : undefined;

/** A potion without its time has none left. */
const potion: Read<TempStatus> = (stored) => {
  const own = record<TempStatus>(() => ({ name: '', attr: {}, useMin: '', keepMin: 0, text: '' }), {
    attr: counts,
  })(stored);
  return own?.useMin && own.keepMin ? own : undefined;
};

const plot = record<FarmGrid>(
  () => ({ itemName: '', growthTime: 0, growthCycle: 1, harvestNum: 1, autoPlant: false }),
  {},
);
const farm = record<FarmData>(emptyFarm, {
  grids: (stored) =>
    Array.isArray(stored) ? emptyFarm().grids.map((_, place) => plot(stored[place]) ?? null) : undefined,
});
const buildName = oneOf<AreaBuildName>('城墙', '农场', '牧场');
const build: Read<AreaBuild> = (stored) => {
  if (!isObject(stored) || !buildName(stored.name)) return undefined;
  const isFarm = stored.name === '农场';
  return fields<AreaBuild>(
    stored,
    { name: '农场', buildedDay: 0, needDay: 1, buildEnd: false, farmData: isFarm ? emptyFarm() : null },
    { farmData: isFarm ? farm : () => null },
  );
};
const areaTask: Read<AreaTask> = (stored) => {
  if (!isObject(stored)) return undefined;
  const [dayNum, name, buildName] = [number(stored.dayNum), text(stored.name), text(stored.buildName)];
  if (stored.type === '区域保护清理') return dayNum === undefined ? undefined : { type: stored.type, dayNum };
  return stored.type === '建造' && name && buildName ? { type: stored.type, name, buildName } : undefined;
};
const area = record<AreaData>(emptyArea, {
  allTask: list(areaTask),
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

const oracle: Read<OracleTask> = (stored) => {
  if (!isObject(stored)) return undefined;
  const terms = { name: '', num: 1, godFavor: 0, belief: 0 };
  if (stored.type === 'kill' && text(stored.monster))
    return fields<OracleTask>(stored, { type: 'kill', ...terms, monster: '', killed: 0 }, {});
  return stored.type === 'get' && text(stored.item)
    ? fields<OracleTask>(stored, { type: 'get', ...terms, item: '' }, {})
    : undefined;
};
/** One of no deity, or that asks for nothing, is no temple: another one takes its place. */
const temple: Read<Temple> = (stored) => {
  const task = isObject(stored) && deitys.has(String(stored.deity)) && oracle(stored.task);
  return task
    ? fields<Temple>(stored, { id: '', name: '', deity: '', task, divinity: 0 }, { task: () => task })
    : undefined;
};

const order: Read<MercenaryTask> = (stored) => {
  if (!isObject(stored) || !text(stored.targetName) || !number(stored.num)) return undefined;
  const grades = Object.keys(mercenaryGuildCfg.mercenaryLevels);
  return {
    ...stored,
    taskName: text(stored.taskName) ?? '',
    taskType: stored.taskType === '狩猎' ? '狩猎' : '采集',
    num: String(stored.num),
    mercenaryLevel: oneOf(...grades)(stored.mercenaryLevel) ?? 'D',
    getedNum: number(stored.getedNum) ?? 0,
    items: counts(stored.items) ?? {},
  } as MercenaryTask;
};

const autoKill: Read<AutoKillMonsterCfg> = (stored) =>
  isObject(stored)
    ? {
        selectMonster: texts(stored.selectMonster),
        selectSkill: text(stored.selectSkill),
        selectHpItem: text(stored.selectHpItem),
        selectHungerItem: text(stored.selectHungerItem),
        selectWaterItem: text(stored.selectWaterItem),
        run: truth(stored.run),
      }
    : undefined;

/** The game record as it was stored, without its worlds. */
const game = record<GameData>(blankRecord, {
  version: (stored) => text(stored) || undefined,
  startTime: (stored) => number(stored) ?? null,
  logs: (stored) => texts(stored)?.slice(0, logLines),
  monthType: record(() => ({ name: '', text: '', month: '' }), {}),
  doomsday: text,

  race: (stored) => createRace((isObject(stored) && text(stored.name)) || '人类'),
  level: count(10_000),
  status,
  tempStatus: list(potion),
  blood: list(record(() => ({ name: '', num: 0 }), {})),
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
  location: place,
  worldIndex: index,
  nextPoint: location,
  prePoint: location,
  endBoss: text,
  gathered: counts,
  showMythDay: text,
  treasureMaps: map(list(record<Treasure>(() => ({ map: 0, mapName: '', location: [0, 0] }), { location }))),
  sweetPotion: text,

  selfAttrs: snapshot,
  autoKillMonsterCfg: autoKill,
  autoKillMonsterSpd: positive,

  battleMonster: monster,
  killedMonster: counts,
  killedMyth: texts,
  dungeon: texts,
  dungeonKilled: texts,
  dungeonLevel: count(10_000),
  killedLevels: counts,

  order: count(1_000),
  superRaceCfg: design,
  customRole: record<CustomRole>(
    () => ({ usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
    role,
  ),

  forgeRecipes: texts,
  forgeCount: map((stored) => (isObject(stored) ? counts(stored) : number(stored))),
  autoDestroyEquip: texts,
  overTask: texts,
  getAwardTask: texts,
  edu: companion,
  mercenaryGuild: record<MercenaryGuild>(() => ({ level: 0, logs: [], locations: {}, tasks: {} }), {
    logs: texts,
    locations: map(location),
    tasks: map(list(order)),
  }),
  merchantData: map(map(area)),
  stock: market,
  temples: map(map(orNull(temple))),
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
  const known = whole.inDungeon ? undefined : whole.worlds[whole.worldIndex];
  // One that was lost is still there as the last journey left it.
  if (known && !whole.world.name) whole.world = known;
  if (!whole.world.map.length) whole.world.map = whole.map;
  whole.map = whole.world.map;
  if (known) whole.worlds[whole.worldIndex] = whole.world;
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
  elementalRecipes: map(list(counts)),
  godRaces: texts,
  superRaces: texts,
  superRaceCfg: map(design),
  runesStore: list(piece),
  hpWarningHpPer: positive,
  bgOpacity: (stored) => (stored === 0 ? undefined : opacity(stored)),
  homeNum: positive,
});

export const wholeConf = (stored: unknown): Conf => settings(stored) ?? blankConf();
