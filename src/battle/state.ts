import { host } from '../core/host';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import type { BattleSnapshot, Combatant } from './types';

export const isPlayer = (who: object): boolean => who === data;

/** What the log calls the enemy. */
export const enemyName = (): string => data.battleMonster?.showName ?? data.battleMonster?.name ?? '';
export const nameOf = (who: Combatant): string => (isPlayer(who) ? '你' : enemyName());

/** The boss of this map; a dungeon has none. */
export const worldBossName = (): string => (data.inDungeon ? '' : data.world.finalBoss);
/** Whether the enemy is the boss of this world. */
export const isWorldBoss = (): boolean => {
  const boss = worldBossName();
  return boss !== '' && data.battleMonster?.name === boss;
};

/** What a battle may change about the player, and its end brings back. */
export const getOwnAttrs = (player: BattleSnapshot): BattleSnapshot => {
  const { level, maxHunger, maxHp, atk, def, reduceHart, atkSpd, suck, spd, dodge } = player;
  return { level, maxHunger, maxHp, atk, def, reduceHart, atkSpd, suck, spd, dodge };
};

/**
 * Begins a battle on the player's side: puts his attributes aside, which its end brings back, and clears what the last
 * one has left.
 */
export function clearForBattle(): void {
  data.selfAttrs = getOwnAttrs(data);
  Object.assign(data, { shield: 0, otherReduceHart: 0, cnReduceHart: 0 });
  session.battleLog = [];
}

/** Called after each move: hit points beyond the maximum are lost. */
export function renderBattlePage(): void {
  data.hp = Math.min(data.hp, data.maxHp);
}

/** Ends the automatic and the continuous attack. */
export function stopAttacking(): void {
  for (const timer of [session.autoBattle, session.autoBattleId]) if (timer !== null) host.cancel(timer);
  session.autoBattle = null;
  session.autoBattleId = null;
  close('stop-auto-battle');
}

/** Ends everything that fights by itself; the reason is told when the loop was running. */
export function stopAutomation(reason = ''): void {
  stopAttacking();
  if (session.stopAutoKillMonster) return;
  session.stopAutoKillMonster = true;
  if (reason) winMsg(reason);
}
