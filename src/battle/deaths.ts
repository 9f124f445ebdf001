import { addDieLog } from '../character/vitals';
import { data, inBattle } from '../core/record';
import { open } from '../core/screen';
import { session } from '../core/session';
import { die } from '../death/death';
import { inEndlessDungeon } from '../monsters/scaling';
import { preDie } from './damage';
import { enemyName } from './state';
import { battleWin } from './win';

/** Whether the battle goes on, against that enemy. Hooks, deaths and victories may have ended it. */
export const fightsOn = (enemy = data.battleMonster): boolean =>
  inBattle() && !session.isDie && data.battleMonster === enemy;

/**
 * Whoever has no hit points left dies, unless something saves it. Answers whether the battle goes on.
 * `write` puts the log lines gathered so far in their place before the battle closes.
 */
export function settleDeaths(write = () => {}): boolean {
  // Both are gone once somebody has died: the enemy with the battle, the dungeon with the player.
  const killer = enemyName();
  const isEndless = inEndlessDungeon();

  const enemy = data.battleMonster;
  if (enemy && enemy.hp <= 0) {
    preDie(enemy);
    if (enemy.hp <= 0) {
      write();
      battleWin();
    }
  }

  if (data.hp <= 0 && !session.isDie) {
    preDie(data);
    if (data.hp <= 0 && !die()) {
      addDieLog(`${killer}杀死了你`, isEndless);
      write();
      // The battle's log stays in sight behind the end.
      if (session.isDie) open('battle');
    }
  }
  return fightsOn(enemy);
}
