import { enemyName } from '../battle/state';
import { addStatus, getStatuNum, getStatus, hasStatus } from '../battle/status';
import type { StatusEntry } from '../battle/types';
import { getAtkSpd } from '../character/race';
import { randomNum } from '../core/chance';
import { addBattleLog } from '../core/messages';
import { data } from '../core/record';
import type { BattleMonster, SkillCast } from './types';

/** The few words in which the rows of monster skills are written. */

/** The enemy, who uses the skill: skills only run during a battle. */
export const enemy = (): BattleMonster => data.battleMonster!;

export const always = () => true;
export const chance = (percent: number) => randomNum() <= percent;
export const oneIn = (times: number) => randomNum(1, times) === 1;

/** A blow of so many times the attack. */
export const blow = (rate: number) => () => enemy().atk * rate;
/** The same plus the player's defence, which will be taken off: so it has no effect. */
export const piercing = (rate: number) => () => enemy().atk * rate + Math.max(data.def, 0);

export const isBelow = (share: number) => enemy().hp < enemy().maxHp * share;

export const holds = (name: string) => hasStatus(data, name);
export const count = (name: string) => getStatuNum(data, name);
export const ownCount = (name: string) => getStatuNum(enemy(), name);
/** Puts a status on the player without a line in the log. */
export const put = (name: string, own?: Partial<StatusEntry>) => addStatus(data, getStatus(name, own));
export const putOnSelf = (name: string, own?: Partial<StatusEntry>) =>
  addStatus(enemy(), getStatus(name, own));

/** For `getStatus`: gives the status in so many percent of the cases. */
export const sometimes =
  (percent: number, name: string, own?: (cast: SkillCast) => Partial<StatusEntry>) => (cast: SkillCast) =>
    chance(percent) ? getStatus(name, own?.(cast)) : null;

export const tell = ({ name }: SkillCast, what: string) =>
  addBattleLog(`${enemyName()}使用了${name}${what && `，${what}`}`);

/** Raises the enemy's attack and defence by a share, but by 10 at least. World bosses do this with each attack. */
export function worldBossAddAttr(atkRate = 0.1, defRate = 0.05): void {
  const monster = data.battleMonster;
  if (!monster) return;
  monster.atk += Math.max(Math.trunc(monster.atk * atkRate), 10);
  monster.def += Math.max(Math.trunc(monster.def * defRate), 10);
}

/** Lowers the player's maximum hit points, which no protection prevents. */
export function drainMaxHp(num: number): void {
  data.maxHp -= num;
  data.hp = Math.min(data.hp, data.maxHp);
}

/** Cuts the player's attributes to those with which the Old God began the battle; he acts slower than it. */
export function lookDown(): void {
  const { atkSpd, atk, def, maxHp } = enemy().startAttrs!;
  const speed = getAtkSpd();
  if (speed >= atkSpd) data.atkSpd = -(speed - atkSpd + 1);
  data.atk = Math.min(data.atk, atk);
  data.def = Math.min(data.def, def);
  data.maxHp = Math.min(data.maxHp, maxHp);
  data.hp = Math.min(data.hp, data.maxHp);
}

/** Whether the enemy has used this transformation already, which puts the skill's name before its own. */
export const isChanged = ({ name }: SkillCast) => enemyName().startsWith(name);

/** Whether the enemy acts for the first time. Only with `use` is its first action over then. */
export function isFirstAction(_cast: SkillCast, use: boolean): boolean {
  const { marks } = enemy();
  if (marks.noFirstAtk) return false;
  if (use) marks.noFirstAtk = 1;
  return true;
}
