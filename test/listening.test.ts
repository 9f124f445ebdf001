/*
 * Checks the lines queued in session.unspoken, which stand for what a screen reader says next.
 * Each test acts through the game's own functions and then calls `heard`, which empties the queue
 * as it reads, so a call returns just what was added since the one before. That makes the order of
 * calls part of each check.
 */
import { expect, test } from 'vitest';
import { callAutoBattle } from '../src/battle/moves';
import { addAttrPoint } from '../src/character/level';
import { session } from '../src/core/session';
import { depositItem, storage, storeAll, takeAllFromStore } from '../src/home/storage';
import { createPiece } from '../src/items/piece';
import { exploreCell, gatherElement } from '../src/world/gather';
import { contentsHere } from '../src/world/grid';
import { emptyContents } from '../src/world/saved';
import { moveToNeighbour } from '../src/world/travel';
import { newGame, plain } from './game';

/** What a screen reader reads out next. */
const heard = () => session.unspoken.splice(0).map(plain);

/**
 * Calls contentsHere after the exploration, since whoever comes is known only then. The matcher is
 * tied to the first monster of the list.
 */
const findsHere = () => {
  const { monsterList } = contentsHere()!;
  return monsterList.length ? expect.stringMatching(`^这里有${monsterList[0]}`) : '没有新的发现';
};

test('who only listens is told who comes, and what stands where he arrives', () => {
  const play = newGame({ level: 30 });
  play.data.safeRun = true;
  const bush = createPiece({ name: '草丛' });
  play.data.world.mapElements['10,10'] = { ...emptyContents(), elementList: [bush] };
  const seen = new Set<unknown>();
  for (let times = 0; times < 20; times++) {
    exploreCell();
    const finds = findsHere();
    expect(heard().at(-1)).toEqual(finds);
    // The type is 'object' for the matcher and 'string' for the plain sentence, so two entries
    // prove that both outcomes occurred.
    seen.add(typeof finds);
  }
  // Somebody came, and nobody did.
  expect(seen.size).toBe(2);

  gatherElement(bush.id);
  expect(heard().join()).not.toMatch(/这里有.*草丛/);
  moveToNeighbour('11,10');
  expect(heard().at(-1)).toMatch(/^这里有.*草丛/);
});

test('each value that gets low is told once, and again after it was well', () => {
  // An exploration costs 2 of each value. Hunger goes 21, 19 and is told at once; water goes 23,
  // 21, 19 and is told at the third.
  const play = newGame({ is: { hunger: 21, water: 25 } });
  play.data.safeRun = true;
  const warnings = () => heard().filter((line) => line.startsWith('注意'));
  exploreCell();
  expect(warnings()).toEqual(['注意：饥饿 19']);
  exploreCell();
  expect(warnings()).toEqual([]);
  exploreCell();
  expect(warnings()).toEqual(['注意：水分 19']);
  play.data.hunger = 23;
  exploreCell();
  expect(warnings()).toEqual([]);
  exploreCell();
  expect(warnings()).toEqual(['注意：饥饿 19']);
});

test('what the eye sees change is answered in a line', () => {
  const play = newGame({ bag: { 燧石: 12, 草药: 3 }, is: { attrPoint: 3 } });
  // Ten of the 12 flints go first, so the 2 left and the herbs still make two kinds for storeAll.
  storage.moveNum = 10;
  depositItem(play.held('燧石').id);
  storeAll();
  takeAllFromStore();
  addAttrPoint('weight');
  expect(heard()).toEqual([
    '存入10个[燧石]',
    '存入2种物品',
    '取出2种物品',
    `负重 ${play.data.maxWeight}，属性点 2`,
  ]);
});

test('a fight is read out, but not while it goes on by itself', () => {
  const play = newGame();
  play.conf.keepAtk = true;
  // So many hit points and no attack keep the fight from ending while the blows are counted.
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 0 });
  const blows = (act: () => void) => {
    act();
    play.wait(1000);
    return heard().filter((line) => line.startsWith('你使用')).length;
  };
  expect([play.hit, () => callAutoBattle('hand'), () => play.tap('auto')].map(blows)).toEqual([1, 0, 0]);
});
