/*
 * Turns stored data of unknown quality into a world the game can work with, and does the same for
 * a map's configuration. Small readers for cells, homes, residents and trade are nested in
 * `world`, so one call walks the whole tree. Plain records pair a function that makes defaults
 * with readers for single fields, while residents and their tasks are checked by hand. The
 * constants are used as soon as the module loads, so a reader must stand above those that contain
 * it.
 */
import { getNewId } from '../core/store';
import { npcCfg } from '../core/tables';
import type { FacilityEntry, Home } from '../home/types';
import type { Npc, NpcTarget, NpcTask } from '../residents/types';
import type { Exchange, ExchangeGood, PointGood } from '../trade/types';
import { isInGrid } from '../world/grid';
import type { Location, MapCfg, MapElement, MythMonster, World } from '../world/types';
import { blankWorld, noHome } from './blank';
import { piece } from './pieces';
import {
  counts,
  date,
  isObject,
  list,
  location,
  map,
  number,
  oneOf,
  type Read,
  record,
  text,
} from './readers';

/** How stored worlds become whole again, with all that stands and lives there. */

/** A place within the world. */
export const place: Read<Location> = (stored) => {
  // A readable pair of numbers is not enough: one outside the grid is refused too, so callers can
  // use the result as a cell.
  const cell = location(stored);
  return cell && isInGrid(...cell) ? cell : undefined;
};
/**
 * Has the same shape as a location, two numbers, but is no place and so isn't checked against the
 * grid.
 */
const level: Read<[number, number]> = location;

/** One cell that can't be read must not cost the whole world. */
export const grid = list(list((stored) => text(stored) ?? ''));
const facilities = list<FacilityEntry>(record(() => ({ name: '', level: 0 }), {}));
const home: Read<Home> = record(noHome, {
  // An unreadable place becomes an empty list, so code that looks at the home finds a list and not
  // undefined.
  location: (stored) => location(stored) ?? [],
  facilitys: facilities,
  store: list(piece),
  kitchenFire: text,
});
/**
 * The defaults come from a function, so that two cells don't share one list and fill each other.
 */
const cell: Read<MapElement> = record(
  () => ({ elementList: [], monsterList: [], renderDates: {}, losts: [] }) as MapElement,
  { elementList: list(piece), monsterList: list(text), renderDates: map(date), losts: list(piece) },
);
const myth: Read<MythMonster> = record(
  () => ({ name: '', location: [0, 0], day: null, deathTime: null }) as MythMonster,
  { location, day: text, deathTime: number },
);
const npcTarget = record<NpcTarget>(() => ({ id: '', name: '', location: [0, 0] }), { location });
const errand = record(
  () => ({
    type: '收集',
    isLoopTask: false,
    index: 1,
    over: false,
    geted: false,
    need: 1,
    now: 0,
    exp: 0,
    gold: 0,
    evil: 0,
    text: '',
  }),
  {},
);
function npcTask(stored: unknown): NpcTask | undefined {
  if (!isObject(stored)) return undefined;
  // A task without a type is kept as a finished one, with no target or reward to read.
  if (stored.type === undefined) return { over: true };
  // Only 刺杀 aims at somebody with an id and a place; for other types the target is a text.
  const target = stored.type === '刺杀' ? npcTarget(stored.target) : text(stored.target);
  // Without a target, or with an empty text as one, the whole task is dropped. The target is set
  // after the spread, so the checked value replaces the stored one.
  return target ? ({ ...errand(stored), target } as NpcTask) : undefined;
}
/** Whoever has no place is gone. What older records don't say of a resident is drawn where he is met. */
const resident: Read<Npc> = (stored) => {
  // Fields not named below pass through unchanged by the spread; the named ones overwrite it. An
  // empty id is replaced like a missing one, whereas an empty name stays.
  if (!isObject(stored) || !place(stored.location)) return undefined;
  const { id, name, type, camp, character, gold, initGold, rank, profession, items, task, evil } = stored;
  return {
    ...stored,
    id: text(id) || getNewId(),
    name: text(name) ?? '',
    type: text(type) ?? '',
    camp: oneOf(...npcCfg.camps)(camp),
    character: oneOf(...Object.keys(npcCfg.characters))(character),
    gold: number(gold),
    initGold: number(initGold),
    rank: text(rank),
    text: text(stored.text) ?? '',
    profession: text(profession),
    location: place(stored.location),
    items: counts(items) ?? {},
    task: npcTask(task),
    evil: number(evil) ?? 0,
  } as Npc;
};
const exchange = record<Exchange>(() => ({ day: null, buyList: [] }), {
  day: text,
  buyList: list(record<ExchangeGood>(() => ({ name: '', num: 0, merchant: '', gold: 1 }), {})),
});
type Wanderer = NonNullable<World['WanderingMerchantShop']>;
const wanderer = record<Wanderer>(() => ({ date: '', goods: [] }), {
  goods: list(record<PointGood>(() => ({ name: '', point: 1 }), {})),
});
export const world: Read<World> = record(blankWorld, {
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
export const mapRow: Read<MapCfg> = record(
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
