import { data, inBattle } from '../core/record';
import { session } from '../core/session';
import { die } from '../death/death';
import { preDie } from './damage';
import { enemyName } from './state';
import { getStatuNum } from './status';
import { battleWin } from './win';

/** Whether the battle goes on, against that enemy. Hooks, deaths and victories may have ended it. */
export const fightsOn = (enemy = data.battleMonster): boolean =>
  inBattle() && !session.isDie && data.battleMonster === enemy;

/** Layers of 制造旧日 at which nothing fights on by itself: the tenth may cost all sanity, and flight takes a turn or two. */
const nearlyMade = 8;
/** Whether the enemy may soon take all sanity at once, however healthy the player is: nothing fights on for him then. */
export const isDoomNear = (): boolean => getStatuNum(data.battleMonster, '制造旧日') >= nearlyMade;

/**
 * Lets each side without hit points die, unless something saves it. Answers whether the battle goes on.
 * `write` puts the log lines gathered so far in their place before the battle closes.
 */
export function settleDeaths(write = () => {}): boolean {
  const enemy = data.battleMonster;
  if (enemy && enemy.hp <= 0) {
    write();
    preDie(enemy);
    if (enemy.hp <= 0) battleWin();
  }

  if (data.hp <= 0 && !session.isDie) {
    write();
    preDie(data);
    if (data.hp <= 0) die(`${enemyName()}杀死了你`);
  }
  return fightsOn(enemy);
}
