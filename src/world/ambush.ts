import { raceRow } from '../character/race';
import { getDayOrNight, getMonthShift } from '../core/calendar';
import { randomNum } from '../core/chance';
import { game } from '../core/game';
import { msg } from '../core/messages';
import { data, inBattle } from '../core/record';
import { session } from '../core/session';
import { monsterCfgs } from '../core/tables';
import { getNumByBag } from '../items/bag';
import { contentsHere, withoutLevel } from './grid';
import { mythsHere } from './myths';

/** A monster doesn't attack a player who is more than so many levels above it. */
const respect = 5;

/** Whether a monster may come upon the player. A second battle would end the first, so there is none. */
export const canBeSurprised = () => !inBattle() && !session.dying && !session.isDie;

/** Monsters of the cell may attack, one at most. */
export function ambush(inBed: boolean): void {
  if (inBed || data.inDungeon || data.safeRun || !canBeSurprised()) return;
  const bonus = getMonthBonus();
  const listed = contentsHere()?.monsterList ?? [];
  const monsters = [...listed.map((entry) => withoutLevel(entry)), ...mythsHere().map(({ name }) => name)];
  const attacker = monsters.find((name) => !raceRow().isSparedBy?.(name) && attacks(name, bonus));
  if (!attacker) return;
  msg(`你被${attacker}攻击了`);
  game.startBattle(attacker);
}

/** What the month adds to the chance of an attack; challenge races get no calmer month. */
function getMonthBonus(): number {
  const shift = getMonthShift('ambush');
  return data.race.challenge ? Math.max(shift, 0) : shift;
}

function attacks(name: string, bonus: number): boolean {
  const row = monsterCfgs.get(name);
  if (!row) return false;
  // Until her story has ended, the companion draws them near at any hour.
  const isDrawn = Boolean(data.edu?.follow && !data.edu.over);
  const isAwake = row.atkTime === '全天' || row.atkTime === getDayOrNight();
  if (!isDrawn && (!isAwake || data.level - row.level > respect)) return false;
  return randomNum() <= row.atkProb + bonus && randomNum() <= (getNumByBag('护身符：透明人') ? 50 : 100);
}
