import type { BattleStart } from '../battle/types';
import type { BattleMonster } from '../monsters/types';

/** The few rules that lower floors call upwards. `main` sets them once; whoever stands above imports the owner. */
interface Game {
  startBattle(name: string, how?: Partial<BattleStart>): void;
  /** Whether the player lives on. */
  die(): boolean;
  createBattleMonster(
    name: string,
    how?: { isControl?: boolean; isPart?: boolean; order?: number },
  ): BattleMonster;
}

const unset = () => {
  throw new Error('the game is not put together yet');
};

export const game: Game = { startBattle: unset, die: unset, createBattleMonster: unset };
