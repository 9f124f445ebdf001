/*
 * Defines how the areas' part of a saved game starts out and how it is read back. The readers nest
 * as the data does: worlds hold cells, a cell holds tasks and buildings, and a farm holds plots.
 * The building and task readers answer undefined for what they can't accept.
 */
import {
  counts,
  fields,
  isObject,
  list,
  map,
  number,
  oneOf,
  type Read,
  record,
  type Share,
  text,
} from '../core/reading';
import type { AreaBuild, AreaBuildName, AreaData, AreasRecord, AreaTask, FarmData, FarmGrid } from './types';

/**
 * A function, so that each farm gets an array of its own. The twelve must agree with `plots` in
 * farms.ts.
 */
export const emptyFarm = (): FarmData => ({ grids: Array(12).fill(null), serfs: 0 });
export const emptyArea = (): AreaData => ({ allTask: [], allBuild: {}, areaWarehouse: {}, areaName: '' });

const plot = record<FarmGrid>(
  () => ({ itemName: '', growthTime: 0, growthCycle: 1, harvestNum: 1, autoPlant: false }),
  {},
);
const farm = record<FarmData>(emptyFarm, {
  // Goes through the twelve places of an empty farm, not through the stored array, so the result
  // has twelve entries whatever was stored: a thirteenth is dropped.
  grids: (stored) =>
    Array.isArray(stored) ? emptyFarm().grids.map((_, place) => plot(stored[place]) ?? null) : undefined,
});
const buildName = oneOf<AreaBuildName>('城墙', '农场', '牧场');
/**
 * The kind is checked first because it decides about `farmData`: a farm gets the farm reader,
 * others get null whatever was stored.
 */
const build: Read<AreaBuild> = (stored) => {
  if (!isObject(stored) || !buildName(stored.name)) return undefined;
  const isFarm = stored.name === '农场';
  return fields<AreaBuild>(
    stored,
    { name: '农场', buildedDay: 0, needDay: 1, buildEnd: false, farmData: isFarm ? emptyFarm() : null },
    { farmData: isFarm ? farm : () => null },
  );
};
/**
 * A protection task may have 0 days but not lack the number; a building task needs both texts, and
 * neither may be empty.
 */
const areaTask: Read<AreaTask> = (stored) => {
  if (!isObject(stored)) return undefined;
  const [dayNum, name, buildName] = [number(stored.dayNum), text(stored.name), text(stored.buildName)];
  if (stored.type === '区域保护清理') return dayNum === undefined ? undefined : { type: stored.type, dayNum };
  return stored.type === '建造' && name && buildName ? { type: stored.type, name, buildName } : undefined;
};
const area = record<AreaData>(emptyArea, {
  allTask: list(areaTask),
  allBuild: map(build),
  areaWarehouse: counts,
});

export const areasRecord: Share<AreasRecord> = {
  blank: () => ({
    merchantData: {},
    serfs: 0,
    hideLockedGrids: false,
  }),
  readers: {
    merchantData: map(map(area)),
  },
};
