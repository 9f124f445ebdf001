import { elementCfgs, mapConfig, terrainElements } from '../src/core/tables';
import { createPiece } from '../src/items/piece';
import { freshWorld } from '../src/world/generate';
import type { World } from '../src/world/types';
import { newGame } from './game';

/** A character of many months: nine worlds explored to the last cell, and 800 kinds in the bag. */
export function lateGame() {
  const play = newGame({ race: '人类', level: 95 });
  const { data } = play;
  data.maps = mapConfig.map(([map]) => ({ ...map }));
  data.worlds = data.maps.map((_map, tier) => explored(freshWorld(tier)));
  data.worldIndex = 8;
  data.world = data.worlds[8];
  data.map = data.world.map;
  data.bag = [...elementCfgs.keys()]
    .slice(0, 800)
    .map((name, i) => createPiece({ name, quantity: (i % 9) + 1 }));
  const [weapon, armor] = [data.bag.find((piece) => piece.isWeapon), data.bag.find((piece) => piece.isArmor)];
  Object.assign(data, { weapon: weapon ?? null, armor: armor ?? null, gold: 123_456 });
  data.world.home.location = [3, 4];
  data.world.home.store = data.bag.slice(0, 200).map(({ name }) => createPiece({ name, quantity: 5 }));
  for (const name of data.bag.slice(0, 300).map((piece) => piece.name)) data.gathered[name] = 12;
  data.logs = Array.from({ length: 100 }, (_, i) => `1003-05-01 08:00：第${i + 1}天，风平浪静`);
  return play;
}

function explored(world: World): World {
  for (const [y, row] of world.map.entries()) {
    for (const [x, terrain] of row.entries()) {
      const { elements, monster } = terrainElements.row(terrain);
      const names = Object.keys(elements);
      world.showMap[`${x},${y}`] = 1;
      world.mapElements[`${x},${y}`] = {
        elementList: names.map((name) => createPiece({ name, quantity: elements[name].num[1] || 1 })),
        monsterList: Object.keys(monster).slice(0, 4),
        renderDates: Object.fromEntries(names.map((name) => [name, new Date(0)])),
        losts: [],
      };
    }
  }
  return world;
}
