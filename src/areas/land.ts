import { cellKey, data } from '../core/record';

const areaAt = (world: number, x: number, y: number) => data.merchantData[world]?.[cellKey(x, y)];

export const hasWall = (world: number, x: number, y: number): boolean =>
  Object.values(areaAt(world, x, y)?.allBuild ?? {}).some(
    ({ name, buildEnd }) => name === '城墙' && buildEnd,
  );

/** No monster dares to come: a wall stands there, or somebody is paid to clear the land. */
export const isGuarded = (world: number, x: number, y: number): boolean =>
  hasWall(world, x, y) ||
  Boolean(areaAt(world, x, y)?.allTask.some((task) => task.type === '区域保护清理' && task.dayNum > 0));

/** The player's own name for a cell; empty without one. */
export const getAreaName = (world: number, x: number, y: number): string =>
  areaAt(world, x, y)?.areaName ?? '';

/** Somebody works on the cell, or something is built there. */
export function hasArea(world: number, x: number, y: number): boolean {
  const area = areaAt(world, x, y);
  return Boolean(area && (area.allTask.length || Object.keys(area.allBuild).length));
}
