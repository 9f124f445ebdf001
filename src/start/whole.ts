import { areasRecord } from '../areas/saved';
import { battleRecord } from '../battle/saved';
import { getOwnAttrs } from '../battle/state';
import { characterRecord } from '../character/saved';
import { codexRecord } from '../codex/saved';
import { firstNeeds } from '../companion/companion';
import { companionRecord } from '../companion/saved';
import { getPassMin } from '../core/dates';
import {
  counts,
  date,
  isObject,
  list,
  map,
  number,
  positive,
  type Read,
  record,
  text,
  texts,
} from '../core/reading';
import type { GameData } from '../core/record';
import { blankConf, type Conf } from '../core/settings';
import { deitiesRecord } from '../deities/saved';
import { festivalsRecord } from '../festivals/saved';
import { guildsRecord } from '../guilds/saved';
import { homeRecord } from '../home/saved';
import { itemsRecord, piece } from '../items/saved';
import { monstersRecord } from '../monsters/saved';
import { oldgodsRecord } from '../oldgods/saved';
import { design, racesRecord } from '../races/saved';
import { systemRecord } from '../system/saved';
import { tasksRecord } from '../tasks/saved';
import { tradeRecord } from '../trade/saved';
import { worldRecord } from '../world/saved';
import { blankRecord } from './blank';

/**
 * A stored record may come from any version, or be damaged: it may lack any field or hold anything
 * in it. Here it becomes whole, and nobody else has to ask whether a field is there.
 */

/** The game record as it was stored, without its worlds. */
const game = record<GameData>(blankRecord, {
  ...systemRecord.readers,
  ...characterRecord.readers,
  ...itemsRecord.readers,
  ...worldRecord.readers,
  ...battleRecord.readers,
  ...monstersRecord.readers,
  ...racesRecord.readers,
  ...homeRecord.readers,
  ...tasksRecord.readers,
  ...companionRecord.readers,
  ...guildsRecord.readers,
  ...areasRecord.readers,
  ...tradeRecord.readers,
  ...deitiesRecord.readers,
  ...oldgodsRecord.readers,
  ...festivalsRecord.readers,
  ...codexRecord.readers,
});

type Stored = Record<string, unknown>;

/** Whether this is a game, even a damaged one: each was written with a version and a race, and one of them is enough. */
export const isGame = (stored: unknown): stored is Stored =>
  isObject(stored) && Boolean(stored.version || (isObject(stored.race) && stored.race.name));
/** The name of its race, which this version may not know. */
export const getRace = (stored: Stored): string =>
  String((isObject(stored.race) && stored.race.name) || '人类');
/** Whether a game can go on in these worlds. */
export const areWorlds = (stored: unknown): stored is object[] =>
  Array.isArray(stored) && stored.length > 0 && stored.every(isObject);

/** Minutes; no sleep and no journey takes that long. */
const longestDebt = 60 * 24 * 30;

/** Until when the costs of passing time were paid. If that is missing or makes no sense, nothing is owed. */
const owedSince = <Time extends Date | number>(stored: Time | undefined, now: Time): Time =>
  stored === undefined || Math.abs(getPassMin(stored, now)) > longestDebt ? now : stored;

/** Attributes that only a new spread of all points can replace. */
const basic = ['maxHp', 'maxHunger', 'maxWater', 'maxWeight', 'atk', 'def'];
export const lacksAttributes = (stored: Stored) => basic.some((field) => number(stored[field]) === undefined);

/** The whole record of a stored game. Objects that are stored in two places become one object again. */
export function wholeGame(stored: Stored, storedWorlds: unknown): GameData {
  const whole = game({ ...stored, worlds: storedWorlds })!;
  // All that grows back or returns is dated: under a calendar that began anew it would take years.
  whole.date = date(stored.date) ?? date(stored.statusDate) ?? whole.date;
  whole.statusDate = owedSince(date(stored.statusDate), whole.date);
  whole.darkTime = owedSince(number(stored.darkTime), whole.date.getTime());
  if (whole.edu) {
    const { eatDay, sayDay } = stored.edu as Stored;
    whole.edu.eatDay = owedSince(date(eatDay), whole.date);
    whole.edu.sayDay = owedSince(date(sayDay), whole.date);
    // Earlier versions let her go hungry before the player had met her.
    if (whole.edu.isInit) Object.assign(whole.edu, firstNeeds);
  }
  if (number(stored.sleepTime) === undefined) whole.sleepTime = whole.date.getTime();
  if (number(stored.maxSan) === undefined) whole.san = 100;
  if (number(stored.hp) === undefined) whole.hp = whole.maxHp;
  if (number(stored.hunger) === undefined) whole.hunger = whole.maxHunger;
  if (number(stored.water) === undefined) whole.water = whole.maxWater;
  // Without a maximum to go back to he would drop dead at the end of the battle.
  const before = counts(stored.selfAttrs);
  if (before) whole.selfAttrs = getOwnAttrs({ ...whole, ...before });
  if (!whole.equipList[whole.selecEquip]) whole.selecEquip = 0;
  joinWorn(whole);
  joinWorlds(whole);
  return whole;
}

/** Makes each worn piece the same object as its entry in the bag. */
function joinWorn(whole: GameData): void {
  const bag = new Map(whole.bag.map((entry) => [entry.id, entry]));
  const slots = ['weapon', 'armor', 'bagEquip', 'mount'] as const;
  for (const set of [whole, ...whole.equipList]) {
    for (const slot of slots) {
      const worn = set[slot];
      if (worn) set[slot] = bag.get(worn.id) ?? worn;
    }
  }
  // Older versions brought the active set up to date only when the player left it.
  const active = whole.equipList[whole.selecEquip];
  const isOld = slots.some((slot) => whole[slot] && whole[slot] !== active[slot]);
  if (isOld) for (const slot of slots) active[slot] = whole[slot];
}

/** Makes the current world the same object as its entry among the worlds, which never hold a dungeon's. */
function joinWorlds(whole: GameData): void {
  const known = whole.inDungeon ? undefined : whole.worlds[whole.worldIndex];
  // A lost current world is replaced by its copy in the worlds record, which is as old as the last journey.
  if (known && !whole.world.name) whole.world = known;
  if (!whole.world.map.length) whole.world.map = whole.map;
  whole.map = whole.world.map;
  if (known) whole.worlds[whole.worldIndex] = whole.world;
}

/** The opacity as text with two decimals, even if a number was stored; but the number 0 counts as missing. */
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
