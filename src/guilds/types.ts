export type MercenaryLevel = 'D' | 'C' | 'B' | 'A' | 'S';
export type HuntRank = '普通' | '精英' | '传说' | '神话';

export interface MercenaryLevelCfg {
  /** Multiple of the base price at which this grade surely takes an order. */
  goldRate: number;
  /** Kills a day, by the monster's rank. */
  effHunt: Record<HuntRank, [number, number]>;
  /** Items a day. */
  effCollect: [number, number];
}

export interface MercenaryTask {
  taskName: string;
  taskType: '狩猎' | '采集';
  targetName: string;
  /** The count ordered, in digits. */
  num: string;
  mercenaryLevel: MercenaryLevel;
  getedNum: number;
  /** What they have brought in so far. */
  items: Record<string, number>;
}

export interface MercenaryGuild {
  /** 0 while the player is no member. */
  level: number;
  /** Newest first. */
  logs: string[];
  /** World → the guild's cell; off the grid where it has no house. */
  locations: Record<number, [number, number]>;
  /** World → orders. */
  tasks: Record<number, MercenaryTask[]>;
}

export interface GuildsRecord {
  mercenaryGuild: MercenaryGuild;
}
