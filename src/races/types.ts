/** Attributes of a race that a design may raise. */
export type DesignAttr =
  | 'hp'
  | 'hunger'
  | 'water'
  | 'weight'
  | 'atk'
  | 'def'
  | 'hpUp'
  | 'hungerUp'
  | 'waterUp'
  | 'weightUp'
  | 'atkUp'
  | 'defUp'
  | 'attrPoint'
  | 'atkSpd'
  | 'noHunger';

/** An option raised step by step. */
export interface NumberOption {
  name: string;
  type: 'number';
  step: number;
  /** Points that one step costs. */
  need: number;
}

export interface SwitchOption {
  name: string;
  type: 'switch';
  default: boolean;
  /** Points that the other choice costs. */
  need: number;
}

export interface SkillNumberOption extends NumberOption {
  default: number;
  /** An option held at its default while this one is raised. */
  lock?: string;
  /** It works outside battle too. */
  canUse?: boolean;
}

export type AttrOptionCfg = NumberOption | SwitchOption;
export type SkillOptionCfg = SkillNumberOption | SwitchOption;

interface CustomSkillFields {
  name: string;
  /** Points spent on it. */
  useNum: number;
}

export interface CustomAttackSkill extends CustomSkillFields {
  type: '攻击类';
  /** True if its attacks do steal life, despite the name. */
  noSuck: boolean;
  atkNum: number;
  playerAtk: boolean;
  weaponAtk: boolean;
  /** Ignores defence. */
  dd: boolean;
  rate: number;
}

export interface CustomEffectSkill extends CustomSkillFields {
  type: '效果类';
  /** Once a battle. */
  onlyOne: boolean;
  atkUpRate: number;
  defUpRate: number;
  levelUpAtk: number;
  levelUpDef: number;
  atkAddHp: number;
  levelAddHp: number;
  addReduceHarm: number;
  addAtkSpd: number;
  stopPer: number;
  stopNum: number;
  shutUpPer: number;
  shutUpNum: number;
  monsterDefDown: number;
  levelMonsterDefDown: number;
}

/** Its kind is still to be chosen. */
export interface EmptyCustomSkill extends CustomSkillFields {
  type: null;
}

export type CustomSkillCfg = CustomAttackSkill | CustomEffectSkill | EmptyCustomSkill;

/** A transcended design in the making. */
export interface CustomRole {
  usedAttrNum: number;
  /** Steps bought; 1 for a switch that is on. */
  attrChange: Partial<Record<DesignAttr, number>>;
  skills: CustomSkillCfg[];
  usedSkillNum: number;
}

/** A published design. */
export interface SuperRaceCfg extends CustomRole {
  id: string;
  /** Stands before the race's name; null reads "超". */
  superName: string | null;
}

export interface RacesRecord {
  /** Number of the playthrough, from 1. */
  order: number;
  /** Playthrough points, spent in their own shop. */
  orderPoint: number;
  /** Rebirths within this playthrough. */
  useOrder: number;
  /** The character came here from an earlier playthrough. */
  orderRole: boolean;
  /** The design that this character lives by. */
  superRaceCfg: SuperRaceCfg | null;
  customRole: CustomRole | null;
}
