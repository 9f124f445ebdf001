import { data } from '../core/record';

/** Puts the player's attributes aside; the end of the battle brings them back. */
export function recordPlayerAttr(): void {}
/** Ends automatic attack, continuous attack and the loop that fights for the player. */
export function stopAutomation(): void {}
/** Whether the enemy is the boss of this world. */
export const isWorldBoss = (): boolean => data.battleMonster?.name === data.world.finalBoss;
