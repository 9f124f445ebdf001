/*
 * Measures the passing of game time in a late game twice: headless, as calls of `timeLapses(30)`,
 * and in a page, as a tap on `.search` until it is drawn.
 */
import type { Page } from 'playwright-core';
import { timeLapses } from '../../src/world/clock';
import { lateGame } from '../lateGame';
import { headless, onPage, tap } from './measure';

const { data } = lateGame();
const fed = { hunger: 1e9, water: 1e9, maxHunger: 1e9, maxWater: 1e9, hp: 1e9, maxHp: 1e9 };

/** Steps that find the character fed, and nobody who attacks. */
const step = () => {
  // Set anew before each step, so that what thousands of steps use up can't add up.
  Object.assign(data, fed, { safeRun: true });
  timeLapses(30);
};
headless('clock steps of a late game', step, 20_000);

onPage('an explore step', 33, {
  async prepare(page: Page) {
    const play = lateGame();
    Object.assign(play.data, fed, { safeRun: true });
    await play.toPage(page);
    await page.locator('.search').waitFor();
  },
  act: (page) => tap(page, '.search'),
});
