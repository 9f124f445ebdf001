import type { Page } from 'playwright-core';
import { elementCfgs } from '../../src/core/tables';
import { addItem, reduceItem } from '../../src/items/bag';
import { createPiece } from '../../src/items/piece';
import { newGame } from '../game';
import { headless, onPage } from './measure';

/** A bag of 1,000 kinds, in no order. */
function richGame() {
  const play = newGame();
  const names = [...elementCfgs.keys()].slice(0, 1000);
  play.data.bag = names.map((_, i) => createPiece({ name: names[(i * 7) % names.length], quantity: 9 }));
  return play;
}

const prepare = async (page: Page) => {
  await richGame().toPage(page);
  await page.locator('.show-bag').waitFor();
};
const openBag = async (page: Page) => {
  await prepare(page);
  await page.locator('.show-bag').click();
  await page.locator('.bag .bag-item').first().waitFor();
};

onPage('opening a bag of 1,000 kinds', 50, {
  prepare,
  async act(page) {
    await page.locator('.show-bag').click();
    await page.locator('.bag .bag-item').first().waitFor();
    await page.evaluate('clickBack4hide()');
  },
});

onPage('sorting a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act: (page) => page.getByRole('button', { name: '整理' }).click(),
});

let odd = false;
onPage('filtering a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act(page) {
    odd = !odd;
    return page.getByRole('tab', { name: odd ? '可使用' : '全部' }).click();
  },
});

const { data } = richGame();
const names = data.bag.map((piece) => piece.name);
let next = 0;
headless(
  'units put into a bag of 1,000 kinds and taken out',
  () => {
    const name = names[next++ % names.length];
    addItem(name, 1);
    reduceItem(name, 1);
  },
  100_000,
);
