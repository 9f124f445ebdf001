import { expect, test } from 'vitest';
import { newGame } from './game';

test('a fight with bare hands, from the first tap to the loot', () => {
  const play = newGame({ level: 10 });
  Object.assign(play.data, { atk: 20, hp: 200 });
  const enemy = play.fight('狼');
  for (let i = 0; i < 50 && play.data.battleMonster; i++) play.hit();
    play.battleLog.reverse().join('\n'),
    play.log,
    play.data.hp,
    play.data.exp,
    play.data.bag.length,
  );
  expect(play.data.battleMonster).toBe(null);
});
