import { hasWall } from '../../areas/land';
import { getPlayerCamp } from '../../character/camp';
import { data, isRace, readCell } from '../../core/record';
import { terrainColor } from '../../core/tables';
import { getGuildHouse } from '../../guilds/membership';
import { ink } from '../../page/ink';
import { isSole } from '../../residents/people';
import { isExplored, isInGrid, terrainAt } from '../grid';
import { seesMyths } from '../myths';
import type { CellKey, Location } from '../types';

/** What a cell can be marked as, from the weakest to the strongest: only the strongest is seen. */
const marks = {
  'home-map': '家',
  'outer-map': '出口',
  'temple-map-ele': '神殿',
  'deity-water': '水之女神神殿',
  'mercenary-guild': '佣兵工会',
  'tianshi-map-npc': '同阵营居民',
  'map-npc': '居民',
  'map-cap-shop': '阵营商店',
  'myth-monster': '神话怪',
  'location-map': '你',
};
export type Mark = keyof typeof marks;
const order = Object.keys(marks) as Mark[];

/** What a mark stands for, in words. */
export const getMeaning = (mark: Mark): string => marks[mark];

/** The map window, the mini map around the player, and the move pad differ in what they give away. */
export type MapKind = 'map' | 'mini' | 'pad';

/** Marks that show on cells where the player has not been yet. */
const shownEarly: Record<MapKind, (mark: Mark) => boolean> = {
  map: (mark) => order.indexOf(mark) > order.indexOf('mercenary-guild'),
  mini: (mark) => mark === 'myth-monster',
  pad: (mark) =>
    ['home-map', 'map-npc', 'map-cap-shop'].includes(mark) ||
    (!data.dlcKeepDark && mark !== 'mercenary-guild'),
};

/** Every marked cell of this world with its strongest mark. */
export function findMarks(kind: MapKind): Map<CellKey, Mark> {
  const found = new Map<CellKey, Mark>();
  const put = (cell: readonly number[] | null | undefined, mark: Mark) => {
    if (!cell?.length || !isInGrid(cell[0], cell[1])) return;
    const key = cell.join();
    const known = found.get(key);
    if (known && order.indexOf(known) > order.indexOf(mark)) return;
    if (isExplored(cell[0], cell[1]) || shownEarly[kind](mark)) found.set(key, mark);
  };
  const { world, worldIndex } = data;
  // The map window goes by what stands there now, the others remember what stood there.
  const stands = (cell: Location, terrain: string | null) => kind !== 'map' || terrainAt(cell) === terrain;

  put(world.home.location, 'home-map');
  put(data.nextPoint, 'outer-map');
  put(data.prePoint, 'outer-map');
  const end = world.endTerrain && data.endBoss ? readCell(data.endBoss) : null;
  if (end && stands(end, world.endTerrain)) put(end, 'outer-map');
  for (const [key, temple] of data.inDungeon ? [] : Object.entries(data.temples[worldIndex] ?? {})) {
    const cell = readCell(key);
    if (stands(cell, '神殿')) put(cell, temple?.deity === '水之女神' ? 'deity-water' : 'temple-map-ele');
  }
  if (!data.inDungeon) put(getGuildHouse(), 'mercenary-guild');
  markResidents(kind, put);
  if (seesMyths()) for (const { location } of world.mythMonster) put(location, 'myth-monster');
  if (kind !== 'pad') put(data.location, 'location-map');
  return found;
}

/** Residents show once the player has found them; to angels those of their own camp show at once. */
function markResidents(kind: MapKind, put: (cell: Location, mark: Mark) => void): void {
  const residents = data.world.npcs ?? [];
  const isFriend = (camp: string) => kind !== 'pad' && isRace('天使') && camp === getPlayerCamp();
  const friends = residents.filter(({ camp }) => isFriend(camp));
  for (const npc of residents) {
    const { camp, location, showMapLocation } = npc;
    if (!showMapLocation && !isFriend(camp)) continue;
    const isAmongFriends =
      kind === 'map' && friends.some((friend) => friend.location.join() === location.join());
    if (isSole(npc) && (showMapLocation || kind === 'mini')) put(location, 'map-cap-shop');
    else put(location, isFriend(camp) || isAmongFriends ? 'tianshi-map-npc' : 'map-npc');
  }
}

/** The marks in use, with their meaning. */
export const getLegend = (found: Map<CellKey, Mark>) => {
  const used = new Set(found.values());
  return order.filter((mark) => used.has(mark)).map((mark) => ({ mark, meaning: marks[mark] }));
};

/** The colour of a cell's terrain. */
export const colorOf = (cell: Location) => terrainColor.get(terrainAt(cell)) ?? 'gray';
/** The same for a style attribute, for the classes "ink" and "land". */
export const inkOf = (cell: Location) => ink(colorOf(cell));

const sides = { top: [0, -1], bottom: [0, 1], left: [-1, 0], right: [1, 0] } as const;

/** The walled cells of this world, each with its sides on which no wall goes on, as classes. */
export function findWalls(): Map<CellKey, string> {
  const { merchantData, worldIndex } = data;
  const walls = Object.keys((!data.inDungeon && merchantData[worldIndex]) || {})
    .map(readCell)
    .filter((cell) => hasWall(cell));
  const openSides = ([x, y]: Location) =>
    Object.entries(sides)
      .filter(([, [dx, dy]]) => !hasWall([x + dx, y + dy]))
      .map(([side]) => `wall-${side}`);
  return new Map(walls.map((cell) => [cell.join(), openSides(cell).join(' ')]));
}
