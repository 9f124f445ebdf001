import { addObjHp } from '../character/vitals';
import { host } from '../core/host';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { getBagItemById, reduceItemById } from '../items/bag';
import { isWorn, toggleWorn } from '../items/equip';
import { copyPiece, isSkillStone } from '../items/piece';
import type { ElementInstance } from '../items/types';

/** Parts of the body that lizardmen enchant: claws with a weapon, scales with an armour. */
export type BodyPart = '利爪' | '鳞片';
const slots = { 利爪: 'patriarchEnchantWeapon', 鳞片: 'patriarchEnchantArmor' } as const;

export const getEnchantment = (part: BodyPart): ElementInstance | null => data[slots[part]];

function apply(piece: ElementInstance, sign: 1 | -1): void {
  data.atk += sign * piece.atk;
  data.def += sign * piece.def;
  data.reduceHart += sign * piece.defProp;
  data.maxHp += sign * piece.hp;
  data.suck += sign * piece.suck;
}

export function loseEnchantment(part: BodyPart): void {
  const piece = getEnchantment(part);
  if (piece) apply(piece, -1);
  data[slots[part]] = null;
}

/** Takes both enchantments away, with the attributes that they gave. */
export function loseEnchantments(): void {
  loseEnchantment('利爪');
  loseEnchantment('鳞片');
}

/** The end of a question about what takes the enchantments away; empty without any. */
export const tellEnchantmentLoss = (): string =>
  getEnchantment('利爪') || getEnchantment('鳞片') ? '，利爪和鳞片的附魔消失' : '';

/** The pieces of the bag that can enchant that part. */
export const getEnchantables = (part: BodyPart): ElementInstance[] =>
  data.bag.filter((piece) => {
    if (isSkillStone(piece) || piece.level > data.level) return false;
    const { isWeapon, isArmor } = elementCfgs.row(piece.name);
    if (part === '利爪') return isWeapon;
    return isArmor || (isWeapon && data.race.name === '蜥蜴人-卡格拉玛');
  });

/** Enchants a part with a piece, which is used up. It replaces an earlier enchantment. */
function enchant(part: BodyPart, id: string): void {
  const piece = getBagItemById(id);
  if (!piece) {
    winMsg('请先选择装备');
    return;
  }
  if (!host.confirm(`是否确认附魔${part}？原本的${part}附魔将会被覆盖`)) return;
  if (isWorn(piece)) toggleWorn(piece);
  loseEnchantment(part);
  apply(piece, 1);
  addObjHp(data, 0);
  data[slots[part]] = copyPiece(piece);
  reduceItemById(piece.id);
  save();
}

export const enchantClaw = (id: string): void => enchant('利爪', id);
export const enchantScale = (id: string): void => enchant('鳞片', id);
