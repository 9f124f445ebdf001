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

/** What a fate month may change, by a number of its own. */
export interface MonthShifts {
  /** Both bounds of what an element gives. */
  gathered: number;
  /** Both bounds of what is a monster's own to drop. */
  loot: number;
  /** Percent, for each monster, to be met at all. */
  monsters: number;
  /** Percent, for each monster, to attack of its own accord. */
  ambush: number;
  /** Share of its strength by which a blow may fall further from it, either way. */
  spread: number;
  /** Share of the experience for a kill. */
  exp: number;
}

export interface FateMonth extends Partial<MonthShifts> {
  name: string;
  text: string;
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
  /** The playthrough in which somebody else handed the game on; 0 for the player's own. What it had reached is not his. */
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
