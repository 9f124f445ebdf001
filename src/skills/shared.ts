import { getBaseAtk } from '../battle/damage';
import { addStatus, getStatus, hasStatus, removeStatus } from '../battle/status';
import { monsterAtk } from '../battle/turn';
import type { StatusEntry } from '../battle/types';
import { addBattleLog, refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { getNumByBag } from '../items/bag';

/** The words in which the rows of skill stones are written. */

/** The player's attack with the weapon's, times `rate`. */
export const strike = (rate = 1) => getBaseAtk({ rate });

/** Puts a status on the enemy. */
export const afflict = (name: string, own?: Partial<StatusEntry>) =>
  addStatus(data.battleMonster, getStatus(name, own));
/** Puts a status on the player. */
export const gain = (name: string, own?: Partial<StatusEntry>) => addStatus(data, getStatus(name, own));

/** Whether the bag lacks an item; refuses if so. */
export const lacks = (name: string, num = 1): boolean => getNumByBag(name) < num && !refuse(`${name}不足`);

/** A floating message, which both logs keep. */
export function announce(text: string): void {
  winMsg(text);
  addBattleLog(text);
}

/** A spell takes two turns: one to chant, then its effect. Answers whether this is the second one. */
export function chant(): boolean {
  if (hasStatus(data, '念咒')) {
    removeStatus(data, '念咒');
    return true;
  }
  gain('念咒');
  addBattleLog('你开始念咒');
  monsterAtk();
  return false;
}
