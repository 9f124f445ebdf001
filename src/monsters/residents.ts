import type { BattleMonster } from './types';

/** A resident as an enemy; null when there is none of that id. */
export const createBattleNpc = (_id: string, _playerAtkMonster: boolean): BattleMonster | null => null;
