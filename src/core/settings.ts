/*
 * Describes the settings that all slots share and builds a new install's values for them. The
 * running copy is `conf` in `record.ts`, which `setConf` replaces as a whole; a change to a field
 * stays in memory until the 'conf' part is written, for which `saveConf` asks. Since `blankConf`
 * is typed as `Conf`, a required field added here won't compile until it has a default there, and
 * each call makes new lists and maps, so no two records share them.
 */
import type { ElementalMixture } from '../home/types';
import type { ElementInstance } from '../items/types';
import type { SuperRaceCfg } from '../races/types';

/** The settings record: one for the whole install, shared by every slot and difficulty. */
export interface Conf {
  /** The slot played now, "mirenstride-1" to "-300". */
  savedName: string;
  /** Storage name of the slot → race played there last. */
  saveListNames: Record<string, string>;
  /** Races unlocked besides those that need no unlocking. */
  races: string[];
  maxOrder: number;
  /**
   * Empty at first: a key that was never noted gives undefined, although the type promises a
   * number. The same holds for `bestPassTime`.
   */
  raceMaxOrder: Record<string, number>;
  bestPassTime: Record<string, number>;
  achievement: string[];
  dieLog: string[];
  drawNum: number;
  /**
   * Each key holds a list of its own, which must be created before the first mixture can be pushed
   * to it.
   */
  elementalRecipes: Record<string, ElementalMixture[]>;
  godRaces: string[];
  superRaces: string[];
  superRaceCfg: Record<string, SuperRaceCfg>;
  /**
   * Whole pieces, not names. One that moves between this list and a game changes two records, so
   * both must be written, and the game's backup as well; `saveExchange` asks for all three.
   */
  runesStore: ElementInstance[];
  /** The task window has been opened once. */
  seedTask: boolean;

  mythMsg: boolean;
  legendMsg: boolean;
  eliteMsg: boolean;
  insMsg: boolean;
  npcAlert: boolean;
  hpWarning: boolean;
  hungerWarning: boolean;
  waterWarning: boolean;
  weightWarning: boolean;
  /**
   * The only number among these switches: 0.2 in a new install, while the switches around it start
   * as false.
   */
  hpWarningHpPer: number;
  showFateMonth: boolean;
  showVerification: boolean;
  autoLostNoMsg: boolean;
  noAlert6Hole: boolean;

  showAutoBattle: boolean;
  keepAtk: boolean;
  showDodgeBtn: boolean;
  runConfirm: boolean;
  showUsed: boolean;
  distortedKeepAutoBattle: boolean;
  hideEquipColor: boolean;
  noAutoKillMonsterCount: boolean;

  darkModel: boolean;
  isBottomWin: boolean;
  /** Text with two decimals: "0.00" is the player's choice, where the number 0 would count as missing. */
  bgOpacity: string;
  homeNum: number;
  homeOrder: boolean;
  monsterSort: boolean;
  /**
   * This switch and the next three start as true, as does `makeShowBugNum`; all others start as
   * false. For these five a missing value isn't the same as the default, since undefined would act
   * as false.
   */
  showMonsterLevel: boolean;
  showSeasonDayNight: boolean;
  showMythStatus: boolean;
  showEleFilter: boolean;
  showDayNightBack: boolean;
  itemWinHeight: boolean;
  showItemImg: boolean;
  hideGodPreName: boolean;
  godColorFirst: boolean;
  numberFormat: boolean;
  splitAttrBar: boolean;
  hideNoGetAchievement: boolean;
  hideMapBtnBox: boolean;
  makeShowBugNum: boolean;
  eduFirst: boolean;
  hideTreasure: boolean;
  hideUseAll: boolean;
  hideBagSearch: boolean;
  lockItemNum: boolean;
  hideDieLog: boolean;

  closeFestival: boolean;
  closeLuck: boolean;
  closeExp: boolean;
  closeSanSee: boolean;
  godNeedEat: boolean;
  autoUseFuhuo: boolean;
}

/** The settings of a new install. */
export const blankConf = (): Conf => ({
  savedName: 'mirenstride-1',
  saveListNames: {},
  races: [],
  maxOrder: 1,
  raceMaxOrder: {},
  bestPassTime: {},
  achievement: [],
  dieLog: [],
  drawNum: 0,
  elementalRecipes: {},
  godRaces: [],
  superRaces: [],
  superRaceCfg: {},
  runesStore: [],
  seedTask: false,
  mythMsg: false,
  legendMsg: false,
  eliteMsg: false,
  insMsg: false,
  npcAlert: false,
  hpWarning: false,
  hungerWarning: false,
  waterWarning: false,
  weightWarning: false,
  hpWarningHpPer: 0.2,
  showFateMonth: false,
  showVerification: false,
  autoLostNoMsg: false,
  noAlert6Hole: false,
  showAutoBattle: false,
  keepAtk: false,
  showDodgeBtn: false,
  runConfirm: false,
  showUsed: false,
  distortedKeepAutoBattle: false,
  hideEquipColor: false,
  noAutoKillMonsterCount: false,
  darkModel: false,
  isBottomWin: false,
  bgOpacity: '0.40',
  homeNum: 1,
  homeOrder: false,
  monsterSort: false,
  showMonsterLevel: true,
  showSeasonDayNight: true,
  showMythStatus: true,
  showEleFilter: true,
  showDayNightBack: false,
  itemWinHeight: false,
  showItemImg: false,
  hideGodPreName: false,
  godColorFirst: false,
  numberFormat: false,
  splitAttrBar: false,
  hideNoGetAchievement: false,
  hideMapBtnBox: false,
  makeShowBugNum: true,
  eduFirst: false,
  hideTreasure: false,
  hideUseAll: false,
  hideBagSearch: false,
  lockItemNum: false,
  hideDieLog: false,
  closeFestival: false,
  closeLuck: false,
  closeExp: false,
  closeSanSee: false,
  godNeedEat: false,
  autoUseFuhuo: false,
});
