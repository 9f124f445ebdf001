/*
 * Measures how the game copes with a bag of 1,000 kinds: opening, sorting and filtering it in a
 * page, and moving units in and out headless. `richGame` builds the bag for both; the page tests
 * build a fresh one in their scene, the headless one uses the game made at the end.
 */
import type { Page } from 'playwright-core';
import { elementCfgs } from '../../src/core/tables';
import { addItem, reduceItem } from '../../src/items/bag';
import { createPiece } from '../../src/items/piece';
import { newGame } from '../game';
import { headless, onPage, tap } from './measure';

/** A bag of 1,000 kinds, in no order. */
function richGame() {
  const play = newGame();
  const names = [...elementCfgs.keys()].slice(0, 1000);
  // Steps of 7 through 1,000 names meet each one once, as 7 and 1,000 share no factor: 0, 7, 14
  // and so on, until i = 143 gives 1001 % 1000 = 1.
  play.data.bag = names.map((_, i) => createPiece({ name: names[(i * 7) % names.length], quantity: 9 }));
  return play;
}

const prepare = async (page: Page) => {
  await richGame().toPage(page);
  await page.locator('.show-bag').waitFor();
};
const openBag = async (page: Page) => {
  await prepare(page);
  await tap(page, '.show-bag');
  await page.locator('.bag .bag-item').first().waitFor();
};

onPage('opening a bag of 1,000 kinds', 50, {
  prepare,
  act: (page) => tap(page, '.show-bag'),
  async undo(page) {
    await page.evaluate('clickBack4hide()');
    await page.locator('.bag').waitFor({ state: 'hidden' });
  },
});

onPage('sorting a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act: (page) => tap(page, '.bag-tools .button'),
});

let isOdd = false;
onPage('filtering a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act(page) {
    // Needs no `undo`: the acts take turns between the third tab and the first, so each one
    // changes the filter.
    isOdd = !isOdd;
    return tap(page, `.bag .win-foot .tab-head:nth-child(${isOdd ? 3 : 1})`);
  },
});

const { data } = richGame();
const names = data.bag.map((piece) => piece.name);
let next = 0;
headless(
  'units put into a bag of 1,000 kinds and taken out',
  () => {
    // `next` runs on through all rounds, so the lookups spread over the whole bag instead of
    // hitting one place.
    const name = names[next++ % names.length];
    addItem(name, 1);
    reduceItem(name, 1);
  },
  100_000,
);
