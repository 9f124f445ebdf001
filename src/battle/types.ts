import type { Text } from '../core/markup';

export interface StatusFields {
  name: string;
  /**
   * Turns left, or stacks for one that doesn't count down. The running turn counts: what the enemy gives for one turn has
   * gone before the player strikes.
   */
  num: number;
  /** 'buff' helps, 'rise' is a growing curse, empty harms. */
  type: '' | 'buff' | 'rise';
  canAddNum: boolean;
  keep: boolean;
  /** The holder cannot act. */
  sleep: boolean;
  noClear: boolean;
  harm: number;
  returnHarm: number;
  reduceHitRate: number;
  reduceRecover: number;
  addHp: number;
  seal: boolean;
  noDie: boolean;
  revive: boolean;
  baseHarm: number;
  /** The growth of a 'rise' status as text; only its factor is read. */
  calcStr: string;
}

/** A status held by either side: plain data. */
export type StatusEntry = StatusFields;

/** What a status does; reached through the table by its name. */
export interface StatusHooks {
  onGet?(holder: Combatant): void;
  lost?(holder: Combatant): void;
  /** True: no countdown this time. */
  getKeep?(holder: Combatant): boolean;
  onReduce?(holder: Combatant): void;
  getReviveHp?(holder: Combatant): number;
}

export interface StatusCfg extends StatusFields, StatusHooks {
  text: Text;
}

/** Either side of a battle, as far as both are alike. */
export interface Combatant {
  hp: number;
  maxHp: number;
  atk: number;
  def: number;
  suck: number;
  atkSpd: number;
  shield: number;
  status: StatusEntry[];
}

/** What undoes the player's death once it is called; undefined if nothing can now. */
export type Rescue = (() => void) | undefined;

/** The player's attributes as they were when the battle began; they return at its end. */
export interface BattleSnapshot {
  level: number;
  maxHunger: number;
  maxHp: number;
  atk: number;
  def: number;
  reduceHart: number;
  atkSpd: number;
  suck: number;
  spd: number;
  dodge: number;
}

/** The player's choices for the automatic fights; items by id. */
export interface AutoKillMonsterCfg {
  selectMonster?: string[];
  /** "普通攻击", "立即逃跑", or an item. */
  selectSkill?: string;
  selectHpItem?: string;
  selectHungerItem?: string;
  selectWaterItem?: string;
  run?: boolean;
}

/** Between which shares of its strength a blow lies. */
export type Spread = [low: number, high: number];

/** How a battle begins. */
export interface BattleStart {
  /** The player moves first. */
  isPlayerFirst: boolean;
  /** No rule may settle the battle before it is fought. */
  mustAtk: boolean;
  /** The resident who is the enemy. */
  id: string | null;
  /** The monster comes as it is: no god in its place, no punishment, no curse. */
  isControl: boolean;
}

export interface BattleRecord {
  selfAttrs: BattleSnapshot | null;
  shield: number;
  otherReduceHart: number;
  cnReduceHart: number;
  safeRun: boolean;
  autoKillMonsterCfg: AutoKillMonsterCfg;
  autoKillMonsterSpd: number;
  hungerStopAutoKill: boolean;
  waterStopAutoKill: boolean;
  cthulhuStopAutoKill: boolean;
  /** Share of the hit points below which automation stops. */
  dlcAutoKillMonsterHpPer: number;
  keepAtkLog: boolean;
}
