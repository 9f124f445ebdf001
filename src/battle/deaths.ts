import { data, inBattle } from '../core/record';
import { session } from '../core/session';
import { die } from '../death/death';
import { preDie } from './damage';
import { enemyName } from './state';
import { battleWin } from './win';

/** Whether the battle goes on, against that enemy. Hooks, deaths and victories may have ended it. */
export const fightsOn = (enemy = data.battleMonster): boolean =>
  inBattle() && !session.isDie && data.battleMonster === enemy;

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
