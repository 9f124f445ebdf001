/*
 * Checks which mark findMarks puts on the cell next to the player, who stands at 10,10. `marksOf`
 * starts a new game, sets what is explored, lets the test change the data and only then asks for
 * the marks. Each result holds three answers, in the order of `kinds`.
 */
import { expect, test } from 'vitest';
import { createNewNpc } from '../src/residents/people';
import { lookAgain } from '../src/world/cell';
import { findMarks, type MapKind } from '../src/world/views/marks';
import { newGame } from './game';

/**
 * This order is that of every expected array: the map window first, the pad last.
 */
const kinds: MapKind[] = ['map', 'mini', 'pad'];

/** What stands one step to the right of the player, on each of the three maps. */
function marksOf(change: (data: ReturnType<typeof newGame>['data']) => void, isExplored = true) {
  const { data } = newGame();
  data.world.showMap = isExplored ? { '10,10': 1, '11,10': 1 } : { '10,10': 1 };
  change(data);
  return kinds.map((kind) => findMarks(kind).get('11,10'));
}

test('an exit shows from next door, but not through the dark', () => {
  // The neighbour is unexplored here, and the pad alone shows the exit.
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
  // The null entry is the destroyed temple; the key has the same "x,y" form as those of showMap.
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

test('a hunted myth monster outshines home, explored or not; a dead one shows nowhere, and none on the next day', () => {
  const hunt =
    (location: [number, number], day = '10000301') =>
    (data: ReturnType<typeof newGame>['data']) => {
      data.showMythDay = day;
      data.world.home.location = [11, 10];
      // deathTime stays null in all three cases, so a dead monster is told by its location alone:
      // -1,-1 lies on no cell.
      data.world.mythMonster = [{ name: '扭曲邪物', location, day: null, deathTime: null }];
    };
  expect(marksOf(hunt([11, 10]), false)).toEqual(['myth-monster', 'myth-monster', 'myth-monster']);
  expect(marksOf(hunt([-1, -1]))).toEqual(['home-map', 'home-map', 'home-map']);
  expect(marksOf(hunt([11, 10], '10000228'))).toEqual(['home-map', 'home-map', 'home-map']);
});

test('the shop of a camp is found by who has once stood there', () => {
  const hasFound = (location: [number, number]) =>
    marksOf((data) => {
      data.world.npcs = [{ ...createNewNpc('善良商店'), location: [11, 10] }];
      data.location = location;
      // lookAgain has to run while the player is at the tested place. He then returns to 10,10, so
      // both cases look at the same neighbour and differ just in where he has stood.
      lookAgain();
      data.location = [10, 10];
    });
  expect(hasFound([11, 10])).toEqual(['map-cap-shop', 'map-cap-shop', 'map-cap-shop']);
  expect(hasFound([9, 10])).toEqual([undefined, undefined, undefined]);
});
