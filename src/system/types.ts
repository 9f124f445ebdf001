/** The optional rule sets. */
export interface RuleSets {
  dlcMonsterEquip: boolean;
  dlcMonsterItem: boolean;
  dlcFateMonth: boolean;
  dlcWorldEnd: boolean;
  dlcLastMagic: boolean;
  dlcOriginal: boolean;
  dlcDragonKnight: boolean;
  dlcSleepTime: boolean;
  dlcKeepDark: boolean;
  dlcKeepWinter: boolean;
  dlcAccDecay: boolean;
  dlcHandSave: boolean;
  dlcAutoKillMonster: boolean;
  dlcMonsterAllSkill: boolean;
}

export interface RuleSetCfg {
  label: string;
  flag: keyof RuleSets;
  /** What it changes, in a few words. */
  text: string;
  /** Runs after every switch, on or off. */
  open?(): void;
}

export interface SystemRecord extends RuleSets {
  /** Marks the record as a game. */
  version: string;
  /** The game began with the transcended design of its race. */
  useSuper: boolean;
  /** Real time played, in ms; null for old saves, which never counted it. */
  startTime: number | null;
  /** Newest first. */
  logs: string[];
  /** How often a backup was restored. */
  restoreNum: number;
  /** For a game from another player, the playthrough in which it came: up to then it unlocks nothing. 0 for own games. */
  lentOrder: number;
  /** The rule sets were opened by a voucher. */
  dlcExperience: boolean;
  /** The theme in force, and the game month that drew it, "MM". */
  monthType: { name: string; text: string; month: string } | null;
  /** From when the hours of darkness are counted: game time in ms. */
  darkTime: number;
  /** The first torches were given. */
  getHuoba: boolean;
  /** Day on which the world began to end, "yyyy-MM-dd". */
  doomsday: string | null;
  /** Lightning strikes without a dialogue. */
  hideLeipiAlert: boolean;
}
