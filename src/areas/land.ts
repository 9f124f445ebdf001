import { cellKey, data } from '../core/record';
import { save } from '../core/store';
import type { Location } from '../world/types';
import { emptyArea } from './saved';
import type { AreaBuild, AreaData, AreaTask } from './types';

/** Each of these is about the player's cell and world, unless it is given others. */

const areaAt = ([x, y]: Location, world: number): AreaData | undefined =>
  data.merchantData[world]?.[cellKey(x, y)];

/** The record of the area on the player's cell, which is made if there is none. */
export function safeAreaAttrs(): AreaData {
  const { merchantData, worldIndex, location } = data;
  merchantData[worldIndex] ??= {};
  merchantData[worldIndex][cellKey(...location)] ??= emptyArea();
  return merchantData[worldIndex][cellKey(...location)];
}

export const getAreaTasks = (cell = data.location, world = data.worldIndex): AreaTask[] =>
  areaAt(cell, world)?.allTask ?? [];
export const getAreaBuilds = (cell = data.location, world = data.worldIndex): Record<string, AreaBuild> =>
  areaAt(cell, world)?.allBuild ?? {};

export const hasWall = (cell?: Location, world?: number): boolean =>
  Object.values(getAreaBuilds(cell, world)).some(({ name, buildEnd }) => name === '城墙' && buildEnd);

export const isProtected = (cell?: Location, world?: number): boolean =>
  getAreaTasks(cell, world).some((task) => task.type === '区域保护清理' && task.dayNum > 0);

/** Whether no monsters appear on a cell: it has a wall, or mercenaries are paid to keep it clear. */
export const isGuarded = (cell?: Location, world?: number): boolean =>
  hasWall(cell, world) || isProtected(cell, world);

/** The player's own name for a cell; empty without one. */
export const getAreaName = (cell = data.location): string => areaAt(cell, data.worldIndex)?.areaName ?? '';

export function setAreaName(name: string): void {
  const area = areaAt(data.location, data.worldIndex);
  if (!area) return;
  area.areaName = name.trim();
  save();
}

/** Whether a cell has tasks or buildings. */
export const hasArea = (cell?: Location): boolean =>
  getAreaTasks(cell).length > 0 || Object.keys(getAreaBuilds(cell)).length > 0;
