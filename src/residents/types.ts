import type { MonsterType } from '../monsters/types';

export type Camp = '善良' | '中立' | '邪恶';
export type NpcCharacter = '谨慎' | '普通' | '大意';
export type NpcTaskType = '收集' | '狩猎' | '刺杀';

/** The resident to be killed; its place is kept up to date as it walks. */
export interface NpcTarget {
  id: string;
  name: string;
  location: [number, number];
}

interface NpcTaskFields {
  isLoopTask: boolean;
  /** Round of the loop, from 1. */
  index: number;
  /** Finished for good, or refused. */
  over: boolean;
  /** Accepted by the player. */
  geted: boolean;
  need: number;
  /** Progress; what is to be collected is counted in the bag instead. */
  now: number;
  exp: number;
  gold: number;
  /** Camp reward: below 0 good, above 0 evil. */
  evil: number;
  text: string;
}

export interface NpcItemTask extends NpcTaskFields {
  type: '收集' | '狩猎';
  /** An item to collect, or a monster to hunt. */
  target: string;
}

export interface NpcKillTask extends NpcTaskFields {
  type: '刺杀';
  target: NpcTarget;
}

/** All that a resident without a task holds. */
export interface NoNpcTask {
  over: true;
  geted?: undefined;
  type?: undefined;
  isLoopTask?: undefined;
  index?: undefined;
}

export type NpcTask = NpcItemTask | NpcKillTask | NoNpcTask;

export interface Npc {
  id: string;
  name: string;
  /** Key of its kind, or of the unique residents. */
  type: string;
  camp: Camp;
  character: NpcCharacter;
  gold: number;
  /** Its gold when it came, from which rewards are worked out. */
  initGold: number;
  rank: MonsterType;
  text: string;
  /** The monster whose skills it fights with. */
  profession: string;
  location: [number, number];
  items: Record<string, number>;
  task: NpcTask;
  /** Good points that the player earned with it, as a number of 0 or less. */
  evil: number;
  /** It knows the player's camp and will not look again. */
  seeYouCamp?: boolean;
  /** The player sees its camp. */
  showCamp?: boolean;
  /** The player sees it on the map. */
  showMapLocation?: boolean;
}

export interface ResidentsWorld {
  /** Null where nobody lives, or nobody has been met yet. */
  npcs: Npc[] | null;
  /** Game day of their last step, "yyyy-MM-dd". */
  npcDate: string | null;
}

export interface NpcTypeCfg {
  /** Least and most that one carries in the first world. */
  gold: [number, number];
  profession: string[];
  /** What one may say. */
  textList: string[];
}

export interface NpcCharacterCfg {
  /** How many scrolls that tell a camp it carries; 0 or less is none. */
  hasCampDetection: [number, number];
  /** Chance in percent that it uses one on the player. */
  useCampDetection: number;
}

/** A resident of whom each world has one. */
export interface SoleNpcCfg {
  name: string;
  camp: Camp;
  text: string;
  /** What players of another camp are told. */
  hateText: string;
  profession: string;
  /** Goods and their price in camp points. */
  shop: Record<string, number>;
}

export interface NpcTaskCfg {
  /** Kinds of residents who ask for it. */
  type: string[];
  camp: Camp[];
  /** "{name}" stands for the target. */
  texts: string[];
}

/** All that residents are made of and measured by. */
export interface NpcCfg {
  /** Fewest and most in a world. */
  minNum: number;
  maxNum: number;
  /** Chances in percent: that one leaves or comes on a day, has a task, and that the task is a loop. */
  leaveEnterRate: number;
  taskRate: number;
  loopTaskRate: number;
  /** Rounds of a loop after which its rewards rise, and after which it ends with a prize. */
  loopTaskPower: number;
  loopTaskMax: number;
  loopTaskOverItems: string[];
  loopTaskOnceItems: string[];
  /** Amulets that one may carry. */
  initItems: string[];
  camps: Camp[];
  characters: Record<NpcCharacter, NpcCharacterCfg>;
  npcTaskCfg: Record<NpcTaskType, NpcTaskCfg>;
  types: Record<string, NpcTypeCfg>;
  /** Those of whom each world has one. */
  sole: Record<string, SoleNpcCfg>;
  /** Given names; those of players first. */
  npcNames: string[];
  playerNames: string[];
}
