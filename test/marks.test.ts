import { expect, test } from 'vitest';
import { findMarks, type MapKind } from '../src/world/views/marks';
import { newGame } from './game';

const kinds: MapKind[] = ['map', 'mini', 'pad'];

/** What stands one step to the right of the player, on each of the three maps. */
function marksOf(change: (data: ReturnType<typeof newGame>['data']) => void, isExplored = true) {
  const { data } = newGame();
  data.world.showMap = isExplored ? { '10,10': 1, '11,10': 1 } : { '10,10': 1 };
  change(data);
  return kinds.map((kind) => findMarks(kind).get('11,10'));
}

test('an exit shows from next door, but not through the dark', () => {
  expect(marksOf((data) => Object.assign(data, { nextPoint: [11, 10] }), false)).toEqual([
    undefined,
    undefined,
    'outer-map',
  ]);
  const inTheDark = { nextPoint: [11, 10], dlcKeepDark: true };
  expect(marksOf((data) => Object.assign(data, inTheDark), false)).toEqual([undefined, undefined, undefined]);
});

test('home is found in the dark', () => {
  const marks = marksOf((data) => {
    data.dlcKeepDark = true;
    data.world.home.location = [11, 10];
  }, false);
  expect(marks[2]).toBe('home-map');
});

test('only the map window forgets a destroyed temple and a dead end boss', () => {
  const temple = marksOf((data) => {
    data.temples[0] = { '11,10': null };
  });
  expect(temple).toEqual([undefined, 'temple-map-ele', 'temple-map-ele']);
  const marks = marksOf((data) => {
    data.world.endTerrain = '神座';
    data.endBoss = '11,10';
  });
  expect(marks).toEqual([undefined, 'outer-map', 'outer-map']);
});

test('a hunted myth monster outshines home, explored or not; a dead one shows nowhere', () => {
  const hunt = (location: [number, number]) => (data: ReturnType<typeof newGame>['data']) => {
    data.showMythDay = '10000301';
    data.world.home.location = [11, 10];
    data.world.mythMonster = [{ name: '扭曲邪物', location, day: null, deathTime: null }];
  };
  expect(marksOf(hunt([11, 10]), false)).toEqual(['myth-monster', 'myth-monster', 'myth-monster']);
  expect(marksOf(hunt([-1, -1]))).toEqual(['home-map', 'home-map', 'home-map']);
});
