import { host } from '../core/host';
import { data } from '../core/record';
import { elementCfgs } from '../core/tables';
import { isEquipment, isInSet } from './equip';
import { getShowName, isSkillStone } from './piece';
import { isAlwaysTop, qualityAttr } from './quality';
import type { ElementInstance } from './types';

const legendary = 3;
/** In gold. From here on it is a pity to get less for a piece than a sale would pay. */
const costly = 50_000;
/** Sockets that make a piece the base of a rune word. */
const manySockets = 6;

/** Whether a piece may leave the player for good: thrown away, sold, melted down, given away. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isInSet(piece);

/** Whether a piece has got as many sockets as its kind doesn't begin with. */
const hasManySockets = ({ name, hole }: ElementInstance) =>
  hole.length >= manySockets && hole.length > elementCfgs.row(name).hole;

/** Whether a piece is a top roll, which is nothing special where all are. */
const isRare = (piece: ElementInstance) => piece.jp && !isAlwaysTop(piece);

const isWarped = ({ warpSmelter }: ElementInstance) => Boolean(warpSmelter?.length);

/** Whether a piece has inlays or many sockets, is enchanted, warped or a rare top roll. */
const isWorkedOn = (piece: ElementInstance) =>
  piece.hole.some(Boolean) ||
  hasManySockets(piece) ||
  piece.enhancements !== null ||
  isWarped(piece) ||
  isRare(piece);

/** Whether the present companion made a piece. */
const isKeepsake = ({ roleId }: ElementInstance) => Boolean(roleId) && roleId === data.edu?.id;

/** Whether the player is asked before he gives a piece up. */
export const isDear = (piece: ElementInstance): boolean =>
  piece.quality >= legendary || isWorkedOn(piece) || isKeepsake(piece);

/** Whether the player named a piece. One that was forged with an affix still ends in its own name. */
const isRenamed = (piece: ElementInstance): boolean =>
  isEquipment(piece) && !isSkillStone(piece) && !getShowName(piece).endsWith(piece.name);

/**
 * Whether a piece is worth more than others of its name: who marks that name as rubbish doesn't mean the one that he
 * has forged in a high quality, enchanted, set with inlays, washed, tempered, coated or named.
 */
export const isBetterThanItsKind = (piece: ElementInstance): boolean =>
  isWorkedOn(piece) ||
  piece.washing ||
  piece.temperNum > 0 ||
  piece.zjtc ||
  piece.ayfj ||
  isRenamed(piece) ||
  (piece.quality >= legendary && piece.quality > elementCfgs.row(piece.name).quality);

/** Asks before a valuable piece is gone for good; answers true at once for all others. */
export function mayPartWith(piece: ElementInstance, act: '出售' | '分解' | '赠送', count = 1): boolean {
  const { gold } = elementCfgs.row(piece.name);
  const isCostly = act !== '出售' && gold >= costly;
  if (!isDear(piece) && !isCostly) return true;
  const { quality, hole, enhancements } = piece;
  const reasons = [
    quality >= legendary && `${qualityAttr[quality].name}品质`,
    isRare(piece) && '极品',
    hasManySockets(piece) && `${hole.length}孔`,
    hole.some(Boolean) && '有镶嵌物',
    enhancements && '附过魔',
    isWarped(piece) && '有扭曲词条',
    isCostly && `价值${gold}金币`,
    isKeepsake(piece) && `是${data.edu!.name}亲手做的`,
  ];
  const what = `[${getShowName(piece)}]${count > 1 ? `*${count}` : ''}`;
  return host.confirm(`是否确认${act}${what}？${reasons.filter(Boolean).join('，')}，${act}后无法找回`);
}
