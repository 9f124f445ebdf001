import { host } from '../core/host';
import { elementCfgs } from '../core/tables';
import { isInSet } from './equip';
import { getShowName } from './piece';
import { qualityAttr } from './quality';
import type { ElementInstance } from './types';

const legendary = 3;

/** Whether a piece may leave the player for good: thrown away, sold, melted down, given away. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isInSet(piece);

/** Whether there is more in a piece than its kind brings along. */
const isWorkedOn = ({ hole, enhancements }: ElementInstance) => hole.some(Boolean) || enhancements !== null;

/** What nobody gives up by a slip of the thumb. */
const isDear = (piece: ElementInstance): boolean => piece.quality >= legendary || isWorkedOn(piece);

/**
 * Whether a piece is dearer than its kind: who marks a kind as rubbish doesn't mean the one that he forged,
 * filled or enchanted himself.
 */
export const isBetterThanItsKind = (piece: ElementInstance): boolean =>
  isWorkedOn(piece) || (piece.quality >= legendary && piece.quality > elementCfgs.row(piece.name).quality);

/** Asks before something dear is gone for good; all else goes at a tap. */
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
