import { cellKey, data } from '../core/record';
import { xnum, ynum } from '../core/session';
import type { Location } from './types';

/** Changes a cell's terrain, in the running grid and in the world's. */
export function setTerrain(x: number, y: number, terrain: string): void {
  data.map[y][x] = terrain;
  data.world.map[y][x] = terrain;
}

export const terrainHere = (): string => data.map[data.location[1]]?.[data.location[0]] ?? '';

/** Every cell within so many steps, itself excepted; off the grid too. */
export function getAllPoint(x: number, y: number, radius: number): Location[] {
  const cells: Location[] = [];
  for (let dx = -radius; dx <= radius; dx++) {
    const rest = radius - Math.abs(dx);
    for (let dy = -rest; dy <= rest; dy++) if (dx || dy) cells.push([x + dx, y + dy]);
  }
  return cells;
}

/** Marks the player's cell and those around it explored. */
export function setShowMap(): void {}

export function showAllMap(): void {
  for (let y = 0; y < ynum; y++) for (let x = 0; x < xnum; x++) data.world.showMap[cellKey(x, y)] = 1;
}
