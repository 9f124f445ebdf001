import type { StatusEntry } from '../battle/types';
import type { Text } from '../core/markup';
import type { DropEntry, ElementInstance } from '../items/types';

/** Tier of a monster; empty for a normal one. */
export type MonsterType = '' | '精英' | '传说' | '神话';
export type AtkTime = '日' | '夜' | '全天';

/** A row of the monster table. */
export interface MonsterCfg {
  tags: string[];
  /** When it attacks of its own accord, and how likely (0: never). */
  atkTime: AtkTime;
  atkProb: number;
  level: number;
  hp: number;
  atk: number;
  def: number;
  exp: number;
  atkSpd: number;
  type: MonsterType;
  items: DropEntry[];
  /** Dropped only while the world's reality is full. */
  reallyItems: DropEntry[];
  /** Life steal in percent. */
  suck: number;
  text: Text;
  /** Cannot be killed outright. */
  noOneKill: boolean;
  human: boolean;
  notRun: boolean;
  noTouqie: boolean;
  firstAtk: boolean;
  /** Its attributes are never changed when it is made. */
  keepAttr: boolean;
  cthulhuMonster: boolean;
  isFestival: boolean;
  isNpc: boolean;
}

/** A monster on a terrain: its chance, and what its row said while the tables were filled. */
export interface TerrainMonsterCfg {
  prob: number;
  atkTime: AtkTime;
  atkProb: number;
  level: number;
  type: MonsterType;
}

export interface StartAttrs {
  maxHp: number;
  atk: number;
  def: number;
  atkSpd: number;
}

/** The living enemy: a copy of its row, grown by the state of the game. */
export interface BattleMonster extends MonsterCfg {
  name: string;
  showName: string | null;
  maxHp: number;
  shield: number;
  status: StatusEntry[];
  startAttrs: StartAttrs | null;
  distorted: boolean;
  /** The monsters merged into an extremely distorted one, itself first. */
  distortedObjs: string[] | null;
  /** Affixes that later playthroughs have stacked on it, with their counts. */
  affixes: Record<string, number> | null;
  /** Carries a mutation affix. */
  variation: boolean;
  weapon: ElementInstance | null;
  armor: ElementInstance | null;
  npcId: string | null;
  playerAtkMonster: boolean;
  /** Items carried under the rule set; null until they are rolled. */
  hasItems: string[] | null;
  /** It has acted once. */
  seePlayer: boolean;
  runFail: number;
  /** Item name → uses in this battle. */
  used: Record<string, number>;
  /** What skills and items remember for this battle, by a name of their own; absent reads 0. */
  marks: Record<string, number>;
  /** Uses of player-named skills, apart from everything else. */
  customUsed: Record<string, number>;
  /** Attributes put aside by a skill, by that skill's name. */
  oldAttrs: Record<string, Partial<StartAttrs> & { hp?: number; suck?: number }>;
}

export type MonsterSkillType = 'atk' | 'recover' | 'berserk' | 'start' | 'every';

/** What a skill's hooks are told: its name in battle and the strength drawn for this turn. */
export interface SkillCast {
  name: string;
  num: number;
}

export interface MonsterSkill {
  name: string;
  type: MonsterSkillType;
  priority: number;
  /** First playthrough in which monsters have it. */
  order: number;
  /** Takes the place of the plain attack; all that a sealed monster may use. */
  normalAtk: boolean;
  /** Chance in percent; 0 always succeeds. */
  atr: number;
  text: Text;
  /** Lowest monster level that may carry the item. */
  level: number;
  /** Whether to use it now; `use` is false while the battle start only asks. */
  check(cast: SkillCast, use: boolean): boolean;
  getNum?(cast: SkillCast): number;
  getStatus?(cast: SkillCast): StatusEntry | null | undefined;
  use?(cast: SkillCast): void;
}

/** A skill that exists, one that exists once more under a new name, or a new one. */
export type MonsterSkillEntry =
  string | { name: string; extend: string } | (Partial<MonsterSkill> & { name: string });

/** What is special about a monster, and its skills in the order in which equal priorities are tried. */
export interface MonsterRow extends Partial<MonsterCfg> {
  skills?: MonsterSkillEntry[];
}

/** The skill that the enemy uses this turn. */
export interface MonsterSkillChoice extends SkillCast {
  skill: MonsterSkill;
}

export interface DungeonCfg {
  /** 1: each monster at most once a visit; 2: endless; 3: monsters come back. */
  type: 1 | 2 | 3;
  /** Terrain of its only cell. */
  map: string;
}

export interface MonstersRecord {
  battleMonster: BattleMonster | null;
  killedMonster: Record<string, number>;
  killedMyth: string[];
  /** The myth curse is armed for the next monster. */
  mythCurse: boolean;
  /** Dungeons known for teleporting. */
  dungeon: string[];
  inDungeon: boolean;
  dungeonKilled: string[];
  dungeonLevel: number;
  dungeonLog: boolean;
  killedLevels: Record<string, number>;
}
