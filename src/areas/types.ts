import type { CellKey } from '../world/types';

export type AreaBuildName = '城墙' | '农场' | '牧场';

/** A planted plot; numbers are those of the day of planting. */
export interface FarmGrid {
  itemName: string;
  /** Days grown. */
  growthTime: number;
  /** Days to ripen. */
  growthCycle: number;
  harvestNum: number;
  autoPlant: boolean;
}

export interface FarmData {
  /** Twelve plots, null where nothing grows. */
  grids: (FarmGrid | null)[];
  /** Serfs at work here; each opens one plot. */
  serfs: number;
}

export interface AreaBuild {
  name: AreaBuildName;
  buildedDay: number;
  needDay: number;
  buildEnd: boolean;
  /** Null for all buildings but farms. */
  farmData: FarmData | null;
}

export type AreaTask =
  | { type: '区域保护清理'; dayNum: number }
  /** `buildName` is the key of its building. */
  | { type: '建造'; name: string; buildName: string };

export interface AreaData {
  allTask: AreaTask[];
  /** By key: 农场, 农场2, 农场3… */
  allBuild: Record<string, AreaBuild>;
  areaWarehouse: Record<string, number>;
  /** Empty while the cell goes by its terrain. */
  areaName: string;
}

export interface AreasRecord {
  /** World → cell → what the player made of it. */
  merchantData: Record<number, Record<CellKey, AreaData>>;
  /** Serfs without a farm. */
  serfs: number;
  /** The farm window leaves out locked plots. */
  hideLockedGrids: boolean;
}
