export type Friendliness = '冷漠' | '一般' | '友好' | '亲密';

export interface EduRole {
  id: string;
  name: string;
  hunger: number;
  water: number;
  friendliness: number;
  /** Up to when her hunger and thirst are charged. */
  eatDay: Date;
  /** From when the days without a talk are counted. */
  sayDay: Date;
  likeFood: string[];
  hateFood: string[];
  /** Her tastes, as far as the player has found them out. */
  knowLike: string[];
  knowHate: string[];
  /** The first meeting is still to come. */
  isInit: boolean;
  /** Presents received, each once, without those that she has used for amulets. */
  items: string[];
  /** Amulets she has made. */
  maked: string[];
  /** Null until she is first invited. */
  follow: boolean | null;
  saidNeedFood: boolean;
  saidNeedWater: boolean;
  /** Her story has ended well. */
  over: boolean;
  /** Game day of the last sanity gained from a talk at the Qixi festival, "yyyy-MM-dd". */
  qixiSay: string | null;
  /** The Qixi poem has been recited. */
  qixiGet: boolean;
}

/** Lines for any time, and for a season or a time of day. */
export type EduTell = Record<'common' | '春' | '夏' | '秋' | '冬' | '日' | '夜', string[]>;

/** What she says at one degree of friendliness. */
export interface EduSays {
  /** `noFollow` holds lines for while she stays at home. */
  tell: EduTell & { noFollow: EduTell };
  giveItem: string[];
  notFood: string[];
  notWater: string[];
  giveFood: string[];
  likeFood: string[];
  hateFood: string[];
}

/** An amulet that she makes. */
export interface EduMakeItem {
  friendliness: number;
  /** Presents that it takes. */
  items: string[];
  /** Chance in percent at each talk. */
  rate: number;
  /** Her note on it; "{name}" stands for her name. */
  text: string;
  says: string[];
}

export interface CompanionRecord {
  edu: EduRole | null;
  /** No companion can be called any more. */
  eduOver: boolean;
}
