import type { Rescue, Spread } from '../battle/types';
import type { Text } from '../core/markup';
import type { ElementInstance, RecipeCfg } from '../items/types';
import type { BattleMonster } from '../monsters/types';

/** What a race states about a character. */
export interface RaceFields {
  name: string;
  challenge: boolean;
  hp: number;
  hunger: number;
  water: number;
  weight: number;
  atk: number;
  def: number;
  hpUp: number;
  hungerUp: number;
  waterUp: number;
  weightUp: number;
  atkUp: number;
  defUp: number;
  attrPoint: number;
  atkSpd: number;
  /** Neither eats nor drinks. */
  noHunger: boolean;
}

/** How a race fishes. */
interface Fishing {
  missesFish: boolean;
  /** Where it misses a fish, it always pulls out something else. */
  isSure?: boolean;
  /** It also gets a rare good of the map each time. */
  findsTreasure?: boolean;
  /** It may pull out anything that the map's resources and monsters give. */
  findsAll?: boolean;
  /** Times that one cast counts. */
  rounds?: number;
}

/** What a race is and does beyond its values. Always reached through the table by the race's name. */
export interface RaceHooks {
  getNoHunger?(): boolean;
  getLevelUpExp?(): number;
  /** The most spirit that it can hold. */
  getMaxSpi?(): number;

  // Its life.

  /** A character begins with this race: new, reborn, or turned back into it. */
  onCreate?(): void;
  /** A character awakens into this race. */
  onToRace?(): void;
  /** It turns back into its base race, and loses what it was given. */
  onLeaveRace?(): void;
  /** Its attributes were worked out anew. */
  onInitAttr?(): void;

  // Its days.

  /** Passing time costs it neither food nor water, and sleep doesn't heal it. */
  isTimeless?: boolean;
  /** It teleports without a 小型传送阵, and walks with any load. */
  teleports?: boolean;
  /** What it wears never wears out, and tempering stays as cheap as the first time. */
  sparesEquipment?: boolean;
  /** Portals take nothing from it. */
  crossesFree?: boolean;
  /** It can forge even where materials are missing. */
  forgesFromNothing?: boolean;
  /** Enchanting takes no points from it. */
  enchantsFree?: boolean;
  /** It suffers without sleep. */
  needsSleep?: boolean;
  /** Speed of its own, in percent, whatever it rides. */
  ownSpeed?: number;
  /** Damage reduction of its own, whatever it wears. */
  ownReduction?: number;
  /** A deed against its camp makes it change sides; any other counts so many times. */
  campFactor?: number;
  /** It never loses its mind. */
  staysSane?: boolean;
  /** What each step of the clock costs besides the usual hunger and water. */
  getNeeds?(inBed: boolean): { hunger?: number; water?: number };
  /** Runs after each step in which hunger and water fall; `hunger` is how much it cost. */
  onStep?(inBed: boolean, hunger: number): void;
  /** Body weight that it gains by each point of food beyond its hunger. */
  fattening?: number;
  /** How it fishes, where that differs. */
  fishing?: Fishing;
  /** Whether it can wear a piece. Not asked for mounts and 灵魂威慑, which every race can use. */
  mayWear?(piece: ElementInstance): boolean;
  /** The share of a piece's defence that it gets. */
  defFactor?: number;

  // Its battles, in their order.

  /** Whether that monster never ambushes it. */
  isSparedBy?(monster: string): boolean;
  /** Runs before a battle with a monster; true where the race does something else instead of fighting. */
  onMeet?(monster: string): boolean;
  /** Runs when a battle begins, before the hooks of the equipment. */
  onStartBattle?(enemy: BattleMonster): void;
  /** Applies what day or night changes about it, before each battle. */
  feelTheNight?(): void;
  /** Whether an enemy that the player attacks is beaten at once, without a fight. */
  overwhelms?(enemy: BattleMonster): boolean;
  /** It can't strike with its hands or what is in them. */
  cantStrike?: boolean;
  /** The range of the character's damage, where it differs from the usual one. */
  blow?(enemy: BattleMonster): Spread;
  /** The range of the enemy's damage to it, likewise. */
  suffers?: Spread;
  /** The usual range of damage in its battles, for both sides. */
  spread?: Spread;
  /** It gets away from every fight. */
  escapes?: boolean;
  /** The power of the race that saves a character who falls in battle. */
  outlives?(): Rescue;
  /** The enemy fell; it may have left its soul. */
  onWin?(enemy: BattleMonster, leavesSoul: boolean): void;

  // What it tells of itself.

  /** A note behind its level on the character sheet, such as how many souls it has. */
  sheetNote?(): Text;
  /** A note behind its name in battle, likewise. `mount` is that of a mount that takes the blows. */
  battleNote?(mount?: string): string;

  // Its skills.

  /** For a race that lives in the body of a monster: takes over the monster's values. */
  control?(): void;
  /** The twin souls change places. */
  changeSoul?(): void;
}

/** A row of the race table. */
export interface RaceCfg extends RaceFields, RaceHooks {
  text: Text;
  initItems: { name: string; num: number }[];
  recipes: Record<string, RecipeCfg>;
  skills: Record<string, RecipeCfg>;
  /**
   * What the player reads of how it is unlocked; empty for races with a general rule. Who may choose it stands in
   * `initRaces` of `character/race`, or where something calls `unlockRace`.
   */
  get: string;
  deity: { name: string; godFavor: number; belief: number } | null;
  /** The second awakening; '-1' where none is reached by awakening. */
  godRace: string | null;
  maxBodyWeightRate: number;
  says: Record<string, string[]> | null;
}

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
