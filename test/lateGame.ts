import { addDay } from '../src/core/dates';
import { conf } from '../src/core/record';
import { elementCfgs, mapConfig, terrainElements } from '../src/core/tables';
import { createPiece } from '../src/items/piece';
import { createResource } from '../src/world/cell';
import { freshWorld } from '../src/world/generate';
import { moveInto } from '../src/world/grid';
import type { World } from '../src/world/types';
import { newGame } from './game';

/** Days played, and those since the player last came through. */
const played = 1000;
const away = 60;

/**
 * A character of many months: nine worlds explored to the last cell, where all that he used up grows back;
 * 1,000 kinds in the bag and 1,000 in the store, and a home with every facility, on whose cell he stands.
 */
export function lateGame() {
  const play = newGame({ race: '人类', level: 95 });
  const { data } = play;
  // He has long looked into his tasks.
  conf.seedTask = true;
  data.date = addDay(data.date, played);
  data.statusDate = data.date;
  data.sleepTime = data.date.getTime();
  Object.assign(data, { order: 2, orderPoint: 9, maxWeight: 1e9, gold: 123_456 });

  data.maps = mapConfig.map(([map]) => ({ ...map }));
  data.worlds = data.maps.map((_map, tier) => explored(freshWorld(tier), addDay(data.date, -away)));
  data.worldIndex = 8;
  moveInto(data.worlds[8]);

  const names = [...elementCfgs.keys()];
  // In no order, as things were found.
  const kinds = (from: number) =>
    Array.from({ length: 1000 }, (_, i) =>
      createPiece({ name: names[(from + i * 11) % names.length], quantity: (i % 9) + 1 }),
    );
  data.bag = kinds(0);
  const [weapon, armor] = [data.bag.find((piece) => piece.isWeapon), data.bag.find((piece) => piece.isArmor)];
  Object.assign(data, { weapon: weapon ?? null, armor: armor ?? null });
  Object.assign(data.world.home, { location: [...data.location], level: 5, store: kinds(3) });
  for (const { name } of data.bag.slice(0, 300)) data.gathered[name] = 12;
  data.logs = Array.from({ length: 100 }, (_, i) => `1003-05-01 08:00：第${i + 1}天，风平浪静`);
  return play;
}

function explored(world: World, lastVisit: Date): World {
  for (const [y, row] of world.map.entries()) {
    for (const [x, terrain] of row.entries()) {
      const { elements, monster } = terrainElements.row(terrain);
      const names = Object.keys(elements);
      world.showMap[`${x},${y}`] = 1;
      world.mapElements[`${x},${y}`] = {
        elementList: names.flatMap((name) =>
          Array.from({ length: Math.max(elements[name].num[1], 1) }, () => createResource(name)),
        ),
        monsterList: Object.keys(monster).slice(0, 4),
        renderDates: Object.fromEntries(names.map((name) => [name, lastVisit.getTime()])),
        losts: [],
      };
    }
  }
  return world;
}
