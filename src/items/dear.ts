import { host } from '../core/host';
import { elementCfgs } from '../core/tables';
import { isInSet } from './equip';
import { getShowName } from './piece';
import { qualityAttr } from './quality';
import type { ElementInstance } from './types';

const legendary = 3;

/** Whether a piece may leave the player for good: thrown away, sold, melted down, given away. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isInSet(piece);

/** Whether a piece has inlays or is enchanted. */
const isWorkedOn = ({ hole, enhancements }: ElementInstance) => hole.some(Boolean) || enhancements !== null;

/** Whether the player is asked before he gives a piece up. */
const isDear = (piece: ElementInstance): boolean => piece.quality >= legendary || isWorkedOn(piece);

/**
 * Whether a piece is worth more than others of its name: who marks that name as rubbish doesn't mean the one that he
 * has forged in a high quality, enchanted or set with inlays.
 */
export const isBetterThanItsKind = (piece: ElementInstance): boolean =>
  isWorkedOn(piece) || (piece.quality >= legendary && piece.quality > elementCfgs.row(piece.name).quality);

/** Asks before a valuable piece is gone for good; answers true at once for all others. */
export function mayPartWith(piece: ElementInstance, act: string, count = 1): boolean {
  if (!isDear(piece)) return true;
  const { quality, hole, enhancements } = piece;
  const reasons = [
    quality >= legendary && `${qualityAttr[quality].name}品质`,
    hole.some(Boolean) && '有镶嵌物',
    enhancements && '附过魔',
  ];
  const what = `[${getShowName(piece)}]${count > 1 ? `*${count}` : ''}`;
  return host.confirm(`是否确认${act}${what}？${reasons.filter(Boolean).join('，')}，${act}后无法找回`);
}
