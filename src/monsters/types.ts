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
  /** Dropped only while 世界真实度 is 100%. */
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

/**
 * What is remembered until the battle ends, under the names that saves know: 1 for what has happened, or a
 * count. What is absent hasn't happened yet.
 */
export interface BattleMarks {
  /** The player has confirmed his flight. */
  confirmRun?: number;
  /** The player ends the battle though the time that this takes is his death. */
  acceptsDeath?: number;
  /** 创世神 has come back to life, and has spoken of it. */
  reLife?: number;
  /** 水晶徽章, which the companion gave, has healed the player. */
  xlsh?: number;
  /** 死亡主宰 has risen from his death. */
  wyswzz?: number;
  /** One of 双仙 has taken the deadly blow. */
  dcrsx?: number;
  /** 护身符：超越灵魂 has saved the player. */
  hsfzzzl?: number;

  /** 南瓜灯 shows the attributes of both sides. */
  ngd?: number;
  /** The first dumpling, which strengthens, is eaten. */
  cjz?: number;
  /** A ring that the companion accepted has worked. */
  syjz?: number;
  /** 灵魂出窍 is in effect. */
  lhcq?: number;
  /** 传承药剂 has raised the life steal. */
  ccyj?: number;
  /** Times that 风暴号角 has sealed the enemy. */
  fbhjNum?: number;
  /** The player has drunk the blood of a monster. */
  xykc?: number;
  /** 威吓: the chance that it fails, in percent. */
  wh?: number;
  /** 虚幻的现实: the hit points to return to. */
  rememberHp?: number;
  /** 虚幻的现实 has led back to them. */
  xhdxs?: number;

  /** Times that a brain spider has strengthened this body. */
  upNum?: number;
  /** Cards in a poker man's hand. */
  poker?: number;
  /** 方片 or 重置 has filled that hand: from now on 方片 costs a card. */
  noFirst?: number;
  /** 黑桃 has raised the defence: within a combination it gives a shield from now on. */
  ht?: number;
  /** 命运之眼 is used. */
  lookFate?: number;
  /** 命运连线 is used. */
  fateLine?: number;
  /** 拨动命运 is used. */
  changeFate?: number;
  /** 纳米装甲 is used. */
  nmzj?: number;
  /** 机械神降 is used. */
  jxsj?: number;
  /** 暴走 is in effect. */
  bz?: number;
  /** 恶魔变身 is in effect. */
  embs?: number;
  /** Times that 虚空低语 was used. */
  nqyj?: number;
  /** The enemy is in 深海. */
  sh?: number;
  /** Times that 幽灵虫 was called. */
  ylc?: number;
  /** Times that 王者护卫 was called. */
  wzhw?: number;
  /** Attack that 影遁 has added, and takes back. */
  increaseAtkYd?: number;
  /** Attack speed that 风之舞 has added, and takes back. */
  increaseAtkSpd?: number;
  /** Attack that 风之舞 has added, and takes back. */
  increaseAtk?: number;
  /** Dodge that 风之舞 has added, and takes back. */
  increaseDodge?: number;
  /** Damage reduction that 花之舞 has added, and takes back. */
  increaseReduceHart?: number;

  /** The enemy's first action is over, and with it the skills for that. */
  noFirstAtk?: number;
  /** The enemy has used 狂化. */
  kh?: number;
  /** The enemy has used 拔剑. */
  bj?: number;
  /** The enemy has used 回忆. */
  hy?: number;
  /** The enemy has used 祈祷之语. */
  berserk?: number;
  /** The enemy has used 替换身体. */
  thst?: number;
  /** The enemy has used 众星归位. */
  zxgw?: number;
  /** The enemy has used 灾难降临. */
  灾难降临?: number;
  /** Gold that the enemy has paid the player. */
  addPlayerGold?: number;
  /** Gifts that a monster of a festival has dropped. */
  sendItem?: number;
  /** The enemy has used that item, which it carried. */
  [item: `${string}_mk`]: number;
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
  /** Items that it carries (rule set `dlcMonsterItem`); null until they are rolled. */
  hasItems: string[] | null;
  /** It has acted once: from now on running away may fail. */
  seePlayer: boolean;
  runFail: number;
  /** Item name → uses in this battle. */
  used: Record<string, number>;
  marks: BattleMarks;
  /** Uses of skills that players designed; kept apart, for their names may be those of items. */
  customUsed: Record<string, number>;
  /** Attributes put aside by a skill, by that skill's name. */
  oldAttrs: Record<string, Partial<StartAttrs> & { hp?: number; suck?: number }>;
}

/**
 * In the enemy's turn 'atk' strikes with `getNum`, 'recover' heals by it, and 'berserk' calls `use` in place of a blow.
 * 'start' calls `use` as the battle opens, 'every' then and after each turn. The others never call it.
 */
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

/** The name of a skill, a copy of one under a new name, or a new skill. */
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
