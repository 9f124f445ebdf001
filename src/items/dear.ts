import { isInSet, isWorn } from './equip';
import type { ElementInstance } from './types';

/** Sockets that few pieces have, and that long rune words need. */
const manySockets = 6;

/** Whether the player may give that very piece away for good: throw it away, sell it, melt it down. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isWorn(piece);

/** Whether a piece may go with others, or by itself, though the player didn't choose that very one. */
export const isSpare = (piece: ElementInstance): boolean => !piece.isLock && !isInSet(piece);

/** Whether a piece can bear a long rune word, which only plain ones can. */
export const isRuneBase = ({ quality, hole }: ElementInstance): boolean =>
  !quality && hole.length >= manySockets;
