import type { Spread, StatusEntry } from '../battle/types';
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

/** What is special about a race with a rod in hand. */
interface Fishing {
  missesFish: boolean;
  /** There is always something on the hook. */
  isSure?: boolean;
  /** A rare thing comes with it. */
  findsTreasure?: boolean;
  /** Whatever can be found on the map may be what comes. */
  findsAll?: boolean;
  /** Times that one cast counts. */
  rounds?: number;
}

/** What a race is and does beyond its values. Always reached through the table by the race's name. */
export interface RaceHooks {
  getNoHunger?(): boolean;
  getAtkSpd?(): number;
  getLevelUpExp?(): number;
  /** Spirit that it can hold. */
  getMaxSpi?(): number;

  // Its life.

  /** A character takes this race afresh. */
  onCreate?(): void;
  /** A character awakens into this race. */
  onToRace?(): void;
  /** It turns back into its base race, and loses what it was given. */
  onLeaveRace?(): void;
  /** Its attributes were worked out anew. */
  onInitAttr?(): void;

  // Its days.

  /** Time costs it nothing. */
  isTimeless?: boolean;
  /** It needs no circle to be elsewhere. */
  teleports?: boolean;
  /** What it wears never wears out, and tempering stays as cheap as the first time. */
  sparesEquipment?: boolean;
  /** Portals take nothing from it. */
  crossesFree?: boolean;
  /** It forges with whatever is there. */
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
  /** A step of the clock was lived through, asleep or awake, for so much hunger. */
  onStep?(inBed: boolean, hunger: number): void;
  /** How much heavier it grows by each point of food beyond its hunger. */
  fattening?: number;
  /** How it fishes, where that differs. */
  fishing?: Fishing;
  /** Whether it uses such a piece at all; every race rides, and wields the soul's deterrent. */
  mayWear?(piece: ElementInstance): boolean;
  /** How much of a piece's defence it makes use of. */
  defFactor?: number;

  // Its battles, in their order.

  /** Whether such a monster never comes upon it unasked. */
  isSparedBy?(monster: string): boolean;
  /** A monster is there to be fought. Answers whether something else came of it. */
  onMeet?(monster: string): boolean;
  /** A battle begins; the equipment comes next. */
  onStartBattle?(enemy: BattleMonster): void;
  /** Day or night has its say, before each battle. */
  feelTheNight?(): void;
  /** Whether the enemy is beaten by the sight alone, when the player comes first. */
  overwhelms?(enemy: BattleMonster): boolean;
  /** It can't strike with its hands or what is in them. */
  cantStrike?: boolean;
  /** The attacks of the character, where they differ from the usual spread. */
  blow?(enemy: BattleMonster): Spread;
  /** The blows that the enemy lands on it, likewise. */
  suffers?: Spread;
  /** The usual spread in its battles, for both sides. */
  spread?: Spread;
  /** It gets away from every fight. */
  escapes?: boolean;
  /** The character falls in battle. Answers whether a power of the race saves it. */
  outlives?(): boolean;
  /** The enemy fell; it may have left its soul. */
  onWin?(enemy: BattleMonster, leavesSoul: boolean): void;

  // What it tells of itself.

  /** What it lives by besides food and blood, as its sheet shows it. */
  sheetNote?(): Text;
  /** What it fights with besides hit points. A mount that takes the blows may show its own instead. */
  battleNote?(mount?: string): string;

  // Its skills.

  /** It lives in the body of a monster, whose strength it gets here. */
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
  /** The armed revival mark. */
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
