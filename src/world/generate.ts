import { gameDay } from '../core/calendar';
import { getRandom } from '../core/chance';
import { cellKey, data } from '../core/record';
import { deitys, mapConfig, terrainJoinTerrain } from '../core/tables';
import { createTemple } from '../deities/temples';
import {
  getPalette,
  mapNum,
  outerTerrains,
  randomCell,
  randomLocation,
  setTerrain,
  xnum,
  ynum,
} from './grid';
import { blankWorld } from './saved';
import type { MapCfg, TerrainGrid, World } from './types';

/** A tier's map, chosen by chance when it is first needed. */
function getMap(tier: number): MapCfg {
  data.maps[tier] ??= { ...getRandom(mapConfig[tier])! };
  return data.maps[tier];
}

type Exits = Pick<World, 'nextPoint' | 'prePoint'>;

/** A new grid for a tier, and the exits on it. */
function createMap(tier: number): Exits & Pick<World, 'map'> {
  const palette = getPalette(tier);
  if (!palette.length) throw new Error(`no terrains for ${getMap(tier).name}`);
  let grid = fillGrid(palette);
  while (!grid) grid = fillGrid(palette);

  const exits = placeExits(tier, grid);
  if (Object.keys(data.temples[tier] ?? {}).length < deitys.size) placeTemples(tier, grid);
  const { endTerrain } = getMap(tier);
  const end = endTerrain && randomCell(grid, (terrain) => palette.includes(terrain));
  if (end) {
    grid[end[1]][end[0]] = endTerrain;
    data.endBoss = cellKey(...end);
  }
  return { map: grid, ...exits };
}

/** Row by row, each cell next to what may join it; null when it runs into a cell where nothing fits. */
function fillGrid(palette: string[]): TerrainGrid | null {
  const grid: TerrainGrid = [];
  for (let y = 0; y < ynum; y++) {
    grid.push([]);
    for (let x = 0; x < xnum; x++) {
      const neighbours = [grid[y - 1]?.[x], grid[y][x - 1]].filter(Boolean);
      const joins = neighbours.map((terrain) => terrainJoinTerrain.get(terrain) ?? palette);
      const candidates = palette.filter((terrain) => joins.every((join) => join.includes(terrain)));
      const isEdge = x === 0 || y === 0 || x === xnum - 1 || y === ynum - 1;
      const terrain = pickTerrain(candidates, isEdge);
      if (!terrain) return null;
      grid[y].push(terrain);
    }
  }
  return grid;
}

function pickTerrain(candidates: string[], isEdge: boolean): string | undefined {
  const terrain = getRandom(candidates);
  if (isEdge || !terrain || !outerTerrains.includes(terrain) || candidates.length === 1) return terrain;
  return pickTerrain(
    candidates.filter((other) => other !== terrain),
    isEdge,
  );
}

function placeExits(tier: number, grid: TerrainGrid): Exits {
  const next = randomLocation();
  const exits: Exits = { nextPoint: null, prePoint: null };
  if (tier < mapNum - 1) {
    grid[next[1]][next[0]] = getMap(tier + 1).name;
    exits.nextPoint = next;
  }
  if (tier > 0) {
    const previous = randomCell(grid, (_terrain, x, y) => cellKey(x, y) !== next.join())!;
    grid[previous[1]][previous[0]] = getMap(tier - 1).name;
    exits.prePoint = previous;
  }
  return exits;
}

/** Places a temple for each deity on the grid and lists it in the record, as long as there are free cells. */
export function placeTemples(tier: number, grid: TerrainGrid, deities = [...deitys.keys()]): void {
  const palette = getPalette(tier);
  data.temples[tier] ??= {};
  for (const deity of deities) {
    data.deitys[deity] ??= { godFavor: 0, belief: 0 };
    const cell = randomCell(grid, (terrain) => palette.includes(terrain));
    if (!cell) continue;
    setTerrain(...cell, '神殿', grid);
    data.temples[tier][cellKey(...cell)] = createTemple(deity, tier);
  }
}

/** Temples for the current world, if it never had any. */
export function placeMissingTemples(): void {
  if (!data.inDungeon && !data.temples[data.worldIndex]) placeTemples(data.worldIndex, data.world.map);
}

/** A world with a new grid on the map of its tier. */
export function freshWorld(tier: number): World {
  const { name, level, worldBoss, finalBoss, endTerrain, endBoss, mythMonster } = getMap(tier);
  return {
    ...blankWorld(),
    ...createMap(tier),
    name,
    level,
    worldBoss,
    finalBoss,
    endTerrain,
    endBoss,
    // In the first world they take their first step on the next day, elsewhere as soon as time passes.
    mythMonster: mythMonster.map((myth) => ({
      name: myth,
      location: randomLocation(),
      day: tier ? null : gameDay(),
      deathTime: null,
    })),
  };
}
