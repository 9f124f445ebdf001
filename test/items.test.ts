import { expect, test } from 'vitest';
import { addItem, getNumByBag, reduceItem, reduceItemByAll } from '../src/items/bag';
import { newGame } from './game';

test('units join their kind, single pieces stay apart', () => {
  const play = newGame({ bag: { 木材: 3, 石矛: 3 } });
  addItem('木材', 2);
  expect(play.data.bag.map(({ name, quantity }) => `${name}${quantity}`)).toEqual([
    '木材5',
    '石矛1',
    '石矛1',
    '石矛1',
  ]);
  expect(getNumByBag('石矛')).toBe(1);
  expect(reduceItem('石矛', 2)).toBe(true);
  expect(getNumByBag('石矛')).toBe(0);
  reduceItemByAll('木材', 5);
  expect(play.data.bag).toEqual([]);
});
