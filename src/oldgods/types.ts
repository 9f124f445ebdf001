import type { Location } from '../world/types';

export type RitualType = '献祭' | '召唤';

export interface Ritual {
  /** The god for whom it is held. */
  god: string;
  type: RitualType;
  need: Record<string, number>;
}

export interface CthulhuGodConfig {
  /** Items of which a grace gives one. */
  grace: string[];
}

/** Where a god stands in the world. */
export interface CthulhuSummon {
  worldIndex: number;
  location: Location;
}

export interface CthulhuGodState {
  interest: number;
  /** The player believes in it. */
  belief: boolean;
  summon: CthulhuSummon | null;
}

export interface CthulhuData {
  /** Rituals learned. */
  ritual: string[];
  gods: Record<string, CthulhuGodState>;
}

export interface InspirationReward {
  name: string;
  /** Scholarship that it takes to find it. */
  inspiration: number;
  /** Sanity that the find costs. */
  reduceSan: number;
}

export interface OldGodsRecord {
  cthulhuData: CthulhuData;
  /** How real the world has become, in percent. */
  worldReallyNum: number;
  /** Attraction points of this save alone, for those who don't share them. */
  drawNum: number;
}
