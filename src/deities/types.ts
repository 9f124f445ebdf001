import type { CellKey } from '../world/types';

export type DeityName = '水之女神' | '狩猎之神';

/** A monster that a deity wants dead, or an item that it wants; what it gives for them. */
export interface DeityDemand {
  name: string;
  num: number;
  godFavor: number;
  belief: number;
}

export interface DeityGood {
  name: string;
  /** Favour that the buyer must have; it is not spent. */
  godFavor: number;
  /** Price of one piece. */
  belief: number;
}

export interface Deity {
  /** Monsters. */
  hates: DeityDemand[];
  /** Items. */
  likes: DeityDemand[];
  sells: DeityGood[];
}

export interface DeityStanding {
  godFavor: number;
  belief: number;
}

interface OracleTaskFields {
  name: string;
  num: number;
  godFavor: number;
  belief: number;
}

export interface OracleKillTask extends OracleTaskFields {
  type: 'kill';
  monster: string;
  killed: number;
}

export interface OracleGetTask extends OracleTaskFields {
  type: 'get';
  item: string;
}

export type OracleTask = OracleKillTask | OracleGetTask;

export interface Temple {
  id: string;
  name: string;
  deity: string;
  task: OracleTask;
  divinity: number;
}

export interface DeitiesRecord {
  /** World → cell → temple; null where one was destroyed. */
  temples: Record<number, Record<CellKey, Temple | null>>;
  deitys: Record<string, DeityStanding>;
}
