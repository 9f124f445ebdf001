import type { BattleStart } from '../battle/types';
import type { BattleMonster } from '../monsters/types';
import type { Text } from './markup';

/** Rules for files that lie beneath the rule's own and can't import it. `main` sets them once; all others import them. */
interface Game {
  startBattle(name: string, how?: Partial<BattleStart>): void;
  /** Answers whether the player survives. */
  die(cause: Text): boolean;
  createBattleMonster(
    name: string,
    how?: { isControl?: boolean; isPart?: boolean; order?: number },
  ): BattleMonster;
}

const unset = () => {
  throw new Error('the game is not put together yet');
};

export const game: Game = { startBattle: unset, die: unset, createBattleMonster: unset };
