/*
 * Turns stored data back into the world part of the game record, by small readers built into
 * larger ones: resources and dropped pieces into cells, cells into worlds, worlds into the record.
 * Blank makers supply the values of a new world or game, and readers say how stored fields are
 * checked. The current world is read whole, while those in `worlds` put off their cells until
 * someone asks for them.
 */
import { initDate } from '../core/dates';
import {
  counts,
  date,
  index,
  isObject,
  list,
  location,
  map,
  number,
  type Read,
  readLater,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { getNewId } from '../core/store';
import { elementCfgs, mapDefaults } from '../core/tables';
import { homeWorld } from '../home/saved';
import { piece } from '../items/saved';
import { residentsWorld } from '../residents/saved';
import { tradeWorld } from '../trade/saved';
import { isInGrid } from './grid';
import type {
  Location,
  MapCfg,
  MapElement,
  MythMonster,
  Resource,
  TreasureEntry,
  World,
  WorldRecord,
} from './types';

/** How stored worlds become whole again, with all that stands and lives there. */

/** A place within the world. */
const place: Read<Location> = (stored) => {
  // Only the player's own location is held to the grid; exits go through plain `location`.
  const cell = location(stored);
  return cell && isInGrid(...cell) ? cell : undefined;
};
/**
 * A lowest and a highest level are a pair of numbers like a location, so the same reader serves.
 */
const level: Read<[number, number]> = location;

/** One cell that can't be read must not cost the whole world. */
const grid = list(list((stored) => text(stored) ?? ''));
/**
 * Makes new lists on each call, since callers store the result in a cell and two cells must not
 * share one.
 */
export const emptyContents = (): MapElement => ({
  elementList: [],
  monsterList: [],
  renderDates: {},
  losts: [],
});
/** Older games also stored what the element's row says; that is left out. */
const resource: Read<Resource> = (stored) => {
  // The name finds the element's row, so a resource without one is given up.
  const name = isObject(stored) ? text(stored.name) : undefined;
  if (!isObject(stored) || name === undefined) return undefined;
  return {
    id: text(stored.id) || getNewId(),
    name,
    quantity: number(stored.quantity) ?? 1,
    num: number(stored.num) ?? elementCfgs.row(name).num,
  };
};
const cell = record<MapElement>(emptyContents, {
  elementList: list(resource),
  monsterList: texts,
  // Older games kept them as dates.
  renderDates: map((stored) => number(stored) ?? date(stored)?.getTime()),
  losts: list(piece),
});
/**
 * A `deathTime` of null means that the myth monster lives; otherwise it is the game time of its
 * death in milliseconds.
 */
const myth = record<MythMonster>(() => ({ name: '', location: [0, 0], day: null, deathTime: null }), {
  location,
  day: text,
  deathTime: number,
});

/**
 * Home, residents and trade add their own fields here, and their readers in `world` below; keep
 * both spreads in step.
 */
export const blankWorld = (): World => ({
  name: '',
  level: [1, 10],
  worldBoss: '',
  finalBoss: '',
  endTerrain: null,
  endBoss: null,
  map: [],
  showMap: {},
  mapElements: {},
  ...homeWorld.blank(),
  nextPoint: null,
  prePoint: null,
  pass: false,
  mythMonster: [],
  mapFlags: {},
  bossHp: 0,
  ...residentsWorld.blank(),
  ...tradeWorld.blank(),
});

const cells = map(cell);
const world = record<World>(blankWorld, {
  level,
  endTerrain: text,
  endBoss: text,
  map: grid,
  showMap: map(number),
  mapElements: cells,
  ...homeWorld.readers,
  nextPoint: location,
  prePoint: location,
  mythMonster: list(myth),
  mapFlags: map(text),
  ...residentsWorld.readers,
  ...tradeWorld.readers,
});
/** Reads the cells of a distant world only when they are needed: nine worlds have thousands. */
const distantWorld: Read<World> = (stored) => {
  // Blanking `mapElements` keeps this call from reading the cells; `stored` itself still has them
  // for the later read.
  const whole = isObject(stored) && world({ ...stored, mapElements: undefined });
  return whole ? readLater(whole, 'mapElements', () => cells(stored.mapElements) ?? {}) : undefined;
};
/**
 * The new `mythMonster` list keeps rows from sharing the one in `mapDefaults`.
 */
const mapRow = record<MapCfg>(() => ({ ...mapDefaults, mythMonster: [] }), {
  level,
  mythMonster: texts,
  endTerrain: text,
  endBoss: text,
});

export const worldRecord: Share<WorldRecord> = {
  // `date` and `statusDate` start equal, so no step of hunger or water is due at first.
  blank: () => ({
    date: initDate,
    statusDate: initDate,
    sleepTime: initDate.getTime(),
    noBed: true,
    worldIndex: 0,
    maps: [],
    world: blankWorld(),
    worlds: [],
    map: [],
    location: [0, 0],
    nextPoint: null,
    prePoint: null,
    endBoss: null,
    passAll: false,
    gathered: {},
    noFish: 0,
    showMythDay: null,
    treasureMaps: {},
    sweetPotion: null,
    guozhiTime: initDate.getTime(),
    hasSoul: false,
  }),
  readers: {
    date,
    statusDate: date,
    // Anything but a stored true becomes false, although a new game starts with true.
    noBed: (stored) => stored === true,
    worldIndex: index,
    // The position in this list is the tier, so an unreadable row becomes a default one instead of
    // dropping out: if row 1 of three is broken, row 2 still belongs to tier 2.
    maps: (stored) => (Array.isArray(stored) ? stored.map((row) => mapRow(row) ?? mapRow({})!) : undefined),
    world,
    worlds: list(distantWorld),
    map: grid,
    location: place,
    nextPoint: location,
    prePoint: location,
    endBoss: text,
    gathered: counts,
    showMythDay: text,
    treasureMaps: map(
      list(record<TreasureEntry>(() => ({ map: 0, mapName: '', location: [0, 0] }), { location })),
    ),
    sweetPotion: text,
  },
};
