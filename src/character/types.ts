import type { StatusEntry } from '../battle/types';
import type { ElementInstance } from '../items/types';
import type { BattleMonster } from '../monsters/types';
import type { RaceFields } from '../races/types';

/** The character's own race: the row's values and what a transcended design adds to them. */
export interface Race extends RaceFields {
  /** Id of the design already applied to this object. */
  usedSuperCfg: string | null;
}

export interface TempStatus {
  name: string;
  /** Changes to the battle status that it gives. */
  attr: Record<string, number>;
  /** Game time of the drink, "yyyy-MM-dd hh:mm". */
  useMin: string;
  keepMin: number;
  text: string;
}

export interface CharacterRecord {
  race: Race;
  level: number;
  exp: number;
  attrPoint: number;
  /** Attribute points lost for ever. */
  consumePoint: number;
  /** Attribute points spent on hit points so far. */
  addHpPoint: number;
  atk: number;
  def: number;
  hp: number;
  maxHp: number;
  hunger: number;
  maxHunger: number;
  water: number;
  maxWater: number;
  weight: number;
  maxWeight: number;
  san: number;
  maxSan: number;
  /** Spirit, what mages cast with. */
  spi: number;
  divinity: number;
  soul: number;
  mucus: number;
  /** Damage reduction, a fraction. */
  reduceHart: number;
  /** Life steal in percent. */
  suck: number;
  spd: number;
  atkSpd: number;
  luck: number;
  /** The part of the luck in effect; 0 for all. */
  effectiveLuck: number;
  expAddition: number;
  effectiveExp: number;
  /** Above 0 evil, below 0 good. */
  evil: number;
  status: StatusEntry[];
  tempStatus: TempStatus[];
  worldPower: number;

  bodyWeight: number;
  soulName: string;
  merit: number;
  karma: number;
  /** Essences absorbed by the succubi: a share of each monster. */
  blood: { name: string; num: number }[];
  /** Ids of bag and mount worn before a brain spider took over a monster. */
  preBag: string | null;
  preMount: string | null;
  /** The monster that a brain spider controls. */
  control: BattleMonster | null;
  usedGems: Record<string, number>;
  useEmbs: number;
  reviveNum: number;
  /** The revival mark that is set; null for none. */
  bind: { index: number; location: [number, number]; race: string } | null;
  /** The race was changed in a way that bars transcending. */
  changeRace: boolean;
  patriarchEnchantWeapon: ElementInstance | null;
  patriarchEnchantArmor: ElementInstance | null;
  dodge: number;
  eatGyt: number;
  eatGoblinHart: number;
  /** A slime race has its evolution mark. */
  getJhky: boolean;
  hasSlmjhs: boolean;
  dcrNqhbFlag: boolean;
  dcrRaceFlag: boolean;
  /** Drunk, for the sword immortal. */
  zhc: boolean;
}
