import { getRandom, randomNum } from '../core/chance';
import { cellKey, data, here } from '../core/record';
import { terrainArray } from '../core/tables';
import { getBagItemByName } from '../items/bag';
import type { Location, MapElement, TerrainGrid, World } from './types';

/** How many worlds there are, and how many columns and rows each has. */
export const mapNum = 9;
export const xnum = 20;
export const ynum = 20;

/** Terrains for the edge of the grid; inside it they stand only where nothing else fits. */
export const outerTerrains = ['海滩', '海崖'];

/** The terrains that a tier's map is made of; exits, temples and ruins are none of them. */
export const getPalette = (tier = data.worldIndex): string[] =>
  terrainArray.get(data.maps[tier]?.name ?? '') ?? [];

/** Makes a world the current one, with its grid and its exits. */
export function moveInto(world: World): void {
  const { map, nextPoint, prePoint } = world;
  Object.assign(data, { world, map, nextPoint, prePoint });
}

/** Changes a cell's terrain; on the current world in `data.map` as well. */
export function setTerrain(x: number, y: number, terrain: string, grid = data.world.map): void {
  grid[y][x] = terrain;
  if (grid === data.world.map) data.map[y][x] = terrain;
}

export const terrainAt = ([x, y]: Location): string => data.map[y]?.[x] ?? '';
export const terrainHere = (): string => terrainAt(data.location);

export const isInGrid = (x: number, y: number) => x >= 0 && y >= 0 && x < xnum && y < ynum;
export const isAt = (place: readonly number[] | null | undefined, [x, y]: Location = data.location) =>
  place?.[0] === x && place[1] === y;
export const isExit = (x: number, y: number) => isAt(data.nextPoint, [x, y]) || isAt(data.prePoint, [x, y]);

/** A cell of the grid whose terrain fits; none where no cell does. */
export function randomCell(grid: TerrainGrid, fits: (terrain: string, x: number, y: number) => boolean) {
  const cells: Location[] = [];
  grid.forEach((row, y) => {
    row.forEach((terrain, x) => {
      if (fits(terrain, x, y)) cells.push([x, y]);
    });
  });
  return getRandom(cells);
}

export const randomLocation = (): Location => [randomNum(0, xnum - 1), randomNum(0, ynum - 1)];

/** A random neighbour of a cell: first the axis, then the cell. The cell itself if all of them are barred. */
export function getMoveLocation([x, y]: Location, isBarred = (_x: number, _y: number) => false): Location {
  const free = (cells: Location[]) => cells.filter((cell) => isInGrid(...cell) && !isBarred(...cell));
  const across = free([
    [x - 1, y],
    [x + 1, y],
  ]);
  const along = free([
    [x, y - 1],
    [x, y + 1],
  ]);
  const [first, second] = randomNum(1, 2) === 1 ? [across, along] : [along, across];
  return getRandom(first) ?? getRandom(second) ?? [x, y];
}

/** What lies and prowls on the player's cell; nothing before it is first seen. */
export const contentsHere = (): MapElement | undefined => data.world.mapElements[here()];
/** The name of a monster in the cell's list, without the level that endless dungeons add to it. */
export const withoutLevel = (entry: string) => entry.split('(')[0];

/** Every cell within so many steps, itself excepted; off the grid too. */
function getAllPoint(x: number, y: number, radius: number): Location[] {
  const cells: Location[] = [];
  for (let dx = -radius; dx <= radius; dx++) {
    const rest = radius - Math.abs(dx);
    for (let dy = -rest; dy <= rest; dy++) if (dx || dy) cells.push([x + dx, y + dy]);
  }
  return cells;
}

export const isExplored = (x: number, y: number) => Boolean(data.world.showMap[cellKey(x, y)]);

/** Marks a cell explored, and what the player sees from where he stands. */
export function setShowMap(point: Location = data.location): void {
  const { showMap } = data.world;
  showMap[cellKey(...point)] = 1;
  if (data.dlcKeepDark) return;
  const sight = getBagItemByName('护身符：鹰眼') ? 2 : 1;
  for (const [x, y] of getAllPoint(...data.location, sight)) if (isInGrid(x, y)) showMap[cellKey(x, y)] = 1;
}

export function showAllMap(): void {
  for (let y = 0; y < ynum; y++) for (let x = 0; x < xnum; x++) data.world.showMap[cellKey(x, y)] = 1;
}
