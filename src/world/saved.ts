import { initDate } from '../core/dates';
import {
  counts,
  date,
  index,
  list,
  location,
  map,
  number,
  type Read,
  record,
  type Share,
  text,
} from '../core/reading';
import { facilities, home, noHome } from '../home/saved';
import { piece } from '../items/saved';
import { resident } from '../residents/saved';
import { exchange, wanderer } from '../trade/saved';
import { isInGrid } from '../world/grid';
import type { Location, MapCfg, MapElement, MythMonster, World } from '../world/types';
import type { WorldRecord } from './types';

/** How stored worlds become whole again, with all that stands and lives there. */

/** A place within the world. */
const place: Read<Location> = (stored) => {
  const cell = location(stored);
  return cell && isInGrid(...cell) ? cell : undefined;
};
const level: Read<[number, number]> = location;

/** One cell that can't be read must not cost the whole world. */
const grid = list(list((stored) => text(stored) ?? ''));
const cell: Read<MapElement> = record(
  () => ({ elementList: [], monsterList: [], renderDates: {}, losts: [] }) as MapElement,
  { elementList: list(piece), monsterList: list(text), renderDates: map(date), losts: list(piece) },
);
const myth: Read<MythMonster> = record(
  () => ({ name: '', location: [0, 0], day: null, deathTime: null }) as MythMonster,
  { location, day: text, deathTime: number },
);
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
  home: noHome(),
  myFacilitys: null,
  nextPoint: null,
  prePoint: null,
  pass: false,
  mythMonster: [],
  mapFlags: {},
  bossHp: 0,
  npcs: null,
  npcDate: null,
  exchange: null,
  WanderingMerchantShop: null,
});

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

type Treasure = WorldRecord['treasureMaps'][number][number];

export const worldRecord: Share<WorldRecord> = {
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
    noBed: (stored) => stored === true,
    worldIndex: index,
    maps: (stored) => (Array.isArray(stored) ? stored.map((row) => mapRow(row) ?? mapRow({})!) : undefined),
    world,
    worlds: list(world),
    map: grid,
    location: place,
    nextPoint: location,
    prePoint: location,
    endBoss: text,
    gathered: counts,
    showMythDay: text,
    treasureMaps: map(
      list(record<Treasure>(() => ({ map: 0, mapName: '', location: [0, 0] }), { location })),
    ),
    sweetPotion: text,
  },
};
