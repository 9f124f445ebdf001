import type { Text } from '../core/markup';
import type { CustomSkillCfg } from '../races/types';

/** One possible drop or yield: how many is drawn between the bounds, and 0 or less gives nothing. */
export interface DropEntry {
  name: string;
  minNum: number;
  maxNum: number;
  /** Fields given to the new piece. */
  attr?: Partial<ElementInstance>;
  /** Shown in lists when the item's row has no shown name of its own. */
  showName?: string;
}

export interface RecipeCfg {
  items: Record<string, number>;
  /** 0 by hand, 1 at the workbench; 999 when a facility is needed. */
  level: number;
  /** The facility that must be used. */
  need: string | null;
  getNum: number;
}

export interface ForgeRecipeCfg {
  items: Record<string, number>;
  exp: number;
}

/** One thing that an affix gives: a value that grows with the level, life steal up to a limit, or a skill. */
export type VariationAttr =
  | { attr: 'atk' | 'def' | 'hp'; perLevel: number; text: Text }
  | { attr: 'suck'; most: number; text: Text }
  | { attr: 'skill'; name: string; recipes: RecipeCfg; text: Text };

/** A mutation affix: for monsters, and for equipment through enchanting. */
export interface Variation {
  name: string;
  /** Only for equipment, never for monsters. */
  onlyEquip?: boolean;
  equipTypes: ('武器' | '护甲')[];
  attrs: VariationAttr[];
}

/** A mutation affix put on a piece: its amounts, and the bounds they were drawn between. */
export interface Enhancement {
  name: string;
  hp?: number;
  hpMin?: number;
  hpMax?: number;
  atk?: number;
  atkMin?: number;
  atkMax?: number;
  def?: number;
  defMin?: number;
  defMax?: number;
  suck?: number;
  suckMin?: number;
  suckMax?: number;
  skills?: Record<string, RecipeCfg>;
}

/** The soul of a monster bound to a piece. */
export interface AttachSoulAttrs {
  name: string;
  atk?: number;
  def?: number;
  hp?: number;
  suck?: number;
}

export interface WarpAffix {
  attr: 'atk' | 'def' | 'suck' | 'defProp' | 'endurance' | 'hp';
  /** What it adds, and the bounds it was drawn between. */
  nums?: { value: number; min: number; max: number };
  /** What an old one adds, which has no `nums`. */
  num?: number;
}

/** What a use hook can tell its caller. */
export interface UseContext {
  /** Set when the hook has already decided whether the player dies of this. */
  deathDecided: boolean;
}

/** Fields that a row states and its pieces keep; each has a default (see `core/defaults`). */
export interface ElementFields {
  canUse: boolean;
  weight: number;
  endurance: number | null;
  maxEndurance: number | null;
  isWeapon: boolean;
  isArmor: boolean;
  isShield: boolean;
  isInlay: boolean;
  isAmulet: boolean;
  isMount: boolean;
  isMeat: boolean;
  isBow: boolean;
  isArrow: boolean;
  isBinder: boolean;
  /** Not stackable: one bag entry for each piece. */
  onlyOne: boolean;
  voidDust: number;
  text: Text;
  gold: number;
  /** Can be gathered by a sweep (扫荡), all of a cell at once. */
  mopUp: boolean;
  elemental: Record<string, number> | null;

  canGather: boolean;
  /** Minutes that one gather takes. */
  time: number;
  /** Gathers that one placed element allows. */
  num: number;
  /** Days until it grows back; only above 0. */
  day: number;
  needItem: string[];
  canHand: boolean;
  getItem: DropEntry[];

  hp: number;
  hunger: number;
  water: number;
  battleUse: boolean;
  /** A blueprint teaches the forging of this piece. */
  getForgeRate: string | null;

  weightUp: number;
  spd: number;
  /** While ridden, the mount takes the blows before its rider. */
  tdi: boolean;

  atk: number;
  def: number;
  /** Damage reduction, as a fraction. */
  defProp: number;
  atkNum: number;
  atkSpd: number;
  addWeight: number;
  /** Life steal in percent. */
  suck: number;
  noWear: boolean;
  fixNeedDust: number;
  quality: number;
  level: number;
  isThrow: boolean;
  enhancements: Enhancement | null;
  atkTags: { tag: string; rate: number }[];
  /** A top roll of the forge. */
  jp: boolean;
  /** How much it draws the Old Gods. */
  draw: number;

  no: number | null;
  showName: string | null;
  skills: Record<string, RecipeCfg> | null;
  /** Uses allowed in one battle; null for no limit. */
  battleCanUseNum: number | null;
  /** Blows with this stone steal no life. */
  noSuck: boolean;
  /** A shield. */
  isDunpai: boolean;
  fromMonster: boolean;
  canFarm: boolean;
  farmHarvestNum: number;
  farmGrowthCycle: number;
  /** One of these is drawn at each harvest; empty yields the planted item. */
  farmHarvestItems: string[];
}

/** What an inlay or a rune word gives to the piece that bears it. */
export type InlayValues = Partial<
  Pick<ElementFields, 'hp' | 'endurance' | 'atk' | 'def' | 'suck' | 'noWear'>
>;

/** A word spelled by the runes in a piece's sockets. */
export interface RuneWord extends InlayValues {
  name: string;
  runes: string[];
}

/** What an item does. Always reached through the table by the piece's name, never kept on the piece. */
export interface ElementHooks {
  /** Whether the character's race can use it; where this is missing, every race can. */
  fitsRace?(): boolean;
  /** Its use, in the bag and in battle. Nothing or false refuses; 'win' ends the battle won. */
  func?(piece: ElementInstance, ctx: UseContext): boolean | 'win' | undefined;
  /** The attack in place of the piece's own. Asked for every tile: no side effects. */
  myAtk?(piece: ElementInstance): number;
  myHp?(piece: ElementInstance): number;
  /** Before an attack or a throw; nothing or false means no attack, no wear, no turn. */
  preFunc?(piece: ElementInstance): boolean | undefined;
  /** A throw, before its damage lands. */
  throwFunc?(piece: ElementInstance): void;
  /** After all blows of an attack that hit. */
  atkAfter?(piece: ElementInstance): void;
  getAtkNum?(piece: ElementInstance): number;
  onStartBattle?(piece: ElementInstance): void;
  /** After mounting (true) and dismounting (false). */
  changeEquip?(piece: ElementInstance, isEquip: boolean): void;
  /** When a mount that takes the blows breaks. */
  selfDes?(piece: ElementInstance): void;
  /** The damage that this does to its rider. */
  getBlast?(piece: ElementInstance): number;
}

/** A row of the item table. */
export interface ElementCfg extends ElementFields, ElementHooks {
  /** How many sockets a new piece has. */
  hole: number;
}

/** An item placed in the game: its own fields, and the class defaults for the rest. */
export interface ElementInstance extends ElementFields {
  id: string;
  /** Key of its row. */
  name: string;
  quantity: number;
  /** Sockets: empty, or the name of the inlay in it. */
  hole: (string | null)[];
  isLock: boolean;
  /** How many of a locked stack stay; null or 0: all. */
  lockNum: number | null;
  floatNum: Record<string, number> | null;
  attachSoulAttrs: AttachSoulAttrs | null;
  warpSmelter: WarpAffix[] | null;
  temperAttr: { endurance: number; atk: number; def: number } | null;
  temperFixName: string | null;
  temperNum: number;
  binder: { name: string; num: number; text: string } | null;
  washing: boolean;
  /** Game time in ms at which it was put on, for the rule set that wears equipment down. */
  timeLapses: number | null;
  /** The monster sealed in a scroll. */
  monster: { name: string; atk: number; def: number; hp: number } | null;
  /** The robot carries its bomb. */
  yzd: boolean;
  hasGold: number;
  hasItems: Record<string, number> | null;
  /** The player-designed skill of a transcended stone. */
  cfg: CustomSkillCfg | null;
  /** The companion who gave it. */
  roleId: string | null;
  /** Armour coating applied. */
  zjtc: boolean;
  /** Shadow addition applied. */
  ayfj: boolean;
}

export type EquipSlot = 'weapon' | 'armor' | 'bagEquip' | 'mount';
export type EquipSet = Record<EquipSlot, ElementInstance | null>;

export interface QualityAttr {
  name: string;
  /** Page class that colours the name. */
  color: string;
}

export interface Prefix {
  level: number;
  quality: number;
  attrs: Partial<Record<'atk' | 'def' | 'endurance', number>>;
}

export interface ItemsRecord extends EquipSet {
  bag: ElementInstance[];
  equipList: EquipSet[];
  selecEquip: number;
  /** Names in the seven quick slots, empty text for an empty one. */
  ks: string[];
  rubbish: string[];
  gold: number;
  /** Spent by enchanting. */
  variationNum: number;
  /** Buried explosives: world name → cell → item name → count. */
  buryExplosive: Record<string, Record<string, Record<string, number>>>;
  /** Potion name → remaining charges. */
  runStatus: Record<string, number>;
  getMonsterItemCount: Record<string, number>;
  /** The lucky scroll is armed for the next forge. */
  usedXyjz: boolean;
}
