import { areasRecord } from '../areas/saved';
import { battleRecord } from '../battle/saved';
import { characterRecord } from '../character/saved';
import { codexRecord } from '../codex/saved';
import { companionRecord } from '../companion/saved';
import type { GameData } from '../core/record';
import type { Conf } from '../core/settings';
import { deitiesRecord } from '../deities/saved';
import { festivalsRecord } from '../festivals/saved';
import { guildsRecord } from '../guilds/saved';
import { homeRecord } from '../home/saved';
import { itemsRecord } from '../items/saved';
import { monstersRecord } from '../monsters/saved';
import { oldgodsRecord } from '../oldgods/saved';
import { racesRecord } from '../races/saved';
import { systemRecord } from '../system/saved';
import { tasksRecord } from '../tasks/saved';
import { tradeRecord } from '../trade/saved';
import { worldRecord } from '../world/saved';

/** Every field of a game with the value that it has before anything happened. */
export const blankRecord = (): GameData => ({
  ...systemRecord.blank(),
  ...characterRecord.blank(),
  ...itemsRecord.blank(),
  ...worldRecord.blank(),
  ...battleRecord.blank(),
  ...monstersRecord.blank(),
  ...racesRecord.blank(),
  ...homeRecord.blank(),
  ...tasksRecord.blank(),
  ...companionRecord.blank(),
  ...guildsRecord.blank(),
  ...areasRecord.blank(),
  ...tradeRecord.blank(),
  ...deitiesRecord.blank(),
  ...oldgodsRecord.blank(),
  ...festivalsRecord.blank(),
  ...codexRecord.blank(),
});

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
