import { expect, test } from 'vitest';
import { newGame } from './game';

test('a saved game comes back as it was', async () => {
  const play = newGame({ race: '史莱姆', level: 12 });
  play.data.gold = 345;
  await play.save();
  play.data.gold = 0;
  await play.reload();
  expect(play.asked).toEqual([]);
  expect(play.data).toMatchObject({ level: 12, gold: 345, race: { name: '史莱姆' } });
  expect(play.data.world).toBe(play.data.worlds[0]);
});
