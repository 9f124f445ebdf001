import { cellKey, data } from '../core/record';
import { save } from '../core/store';
import type { Location } from '../world/types';
import { emptyArea } from './saved';
import type { AreaBuild, AreaData, AreaTask } from './types';

const areaAt = (world: number, x: number, y: number): AreaData | undefined =>
  data.merchantData[world]?.[cellKey(x, y)];

/** The record of the area on the player's cell, which is made if there is none. */
export function safeAreaAttrs(): AreaData {
  const { merchantData, worldIndex, location } = data;
  merchantData[worldIndex] ??= {};
  merchantData[worldIndex][cellKey(...location)] ??= emptyArea();
  return merchantData[worldIndex][cellKey(...location)];
}

export const getAreaTasks = (world = data.worldIndex, [x, y]: Location = data.location): AreaTask[] =>
  areaAt(world, x, y)?.allTask ?? [];
export const getAreaBuilds = (
  world = data.worldIndex,
  [x, y]: Location = data.location,
): Record<string, AreaBuild> => areaAt(world, x, y)?.allBuild ?? {};

export const hasWall = (world: number, x: number, y: number): boolean =>
  Object.values(getAreaBuilds(world, [x, y])).some(({ name, buildEnd }) => name === '城墙' && buildEnd);

export const isProtected = (world: number, x: number, y: number): boolean =>
  getAreaTasks(world, [x, y]).some((task) => task.type === '区域保护清理' && task.dayNum > 0);

/** Whether no monsters appear on a cell: it has a wall, or mercenaries are paid to keep it clear. */
export const isGuarded = (world: number, x: number, y: number): boolean =>
  hasWall(world, x, y) || isProtected(world, x, y);

/** The player's own name for a cell; empty without one. */
export const getAreaName = (world: number, x: number, y: number): string =>
  areaAt(world, x, y)?.areaName ?? '';

export function setAreaName(world: number, x: number, y: number, name: string): void {
  const area = areaAt(world, x, y);
  if (!area) return;
  area.areaName = name.trim();
  save();
}

/** Whether a cell has tasks or buildings. */
export const hasArea = (world: number, x: number, y: number): boolean =>
  getAreaTasks(world, [x, y]).length > 0 || Object.keys(getAreaBuilds(world, [x, y])).length > 0;
