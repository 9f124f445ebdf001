import { battleAddHp } from '../battle/damage';
import { addBattleLog, msg } from '../core/messages';
import { data } from '../core/record';
import { getNumByBag, reduceItem } from './bag';
import { getHp } from './piece';
import type { ElementInstance } from './types';

/** What the use hooks of several items share. */

/** To the game log and the battle log, in battle and outside. */
export function report(text: string): void {
  msg(text);
  addBattleLog(text);
}

/** Heals the player by what the piece heals; answers the amount to report, which the cap doesn't cut. */
export const heal = (piece: ElementInstance): number => battleAddHp(data, getHp(piece));

/** Takes all but one of the kind, which the use itself spends; answers how many there were. */
export function useAll(piece: ElementInstance): number {
  const count = getNumByBag(piece.name);
  if (count > 1) reduceItem(piece.name, count - 1);
  return count;
}
