import type { BattleMonster } from './types';

/** Raises the monster table for the playthrough and the difficulty. */
export function renderMonster(): void {}
/** Strengthens a monster for a later playthrough. */
export function orderUp(_monster: BattleMonster, _order: number, _isControl: boolean): void {}
