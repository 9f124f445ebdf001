/*
 * Measures how long a start takes up to the first thing to tap, and what saving a late game costs.
 * A start is a reload of a page that may have been given a game before; a save is a tap on the
 * hand-save button, repeated in fresh pages, with medians taken over the pages.
 */
import type { Page } from 'playwright-core';
import { test } from 'vitest';
import { lateGame } from '../lateGame';
import { openPage } from '../page/browser';
import { openBare } from './bare';
import { atMost, begin, costOf, inFreshPages, report, tap, untilShown } from './measure';
import { median, watchThread } from './thread';

function starting(name: string, budget: number, shown: string, prepare?: (page: Page) => Promise<unknown>) {
  test(name, { timeout: 900_000 }, async () => {
    const known = await openPage();
    const { page, devTools } = await openBare(known);
    // Runs before the reloads, which discard the page's memory: only what the page has stored by
    // then reaches the measured start.
    await prepare?.(page);
    const thread = await watchThread(page, devTools);
    const act = async () => {
      await page.reload();
      await untilShown(page, shown);
    };
    report(name, await costOf({ act }, page, thread), 'ms', atMost(budget, 'ms'));
  });
}

starting('start to first tap', 400, 'button');
starting('start to first tap of a late game', 800, '.menu', (page) => begin(lateGame(), page));

/** The button that writes the game record, and nothing else. */
async function save(page: Page) {
  await tap(page, '.hand-save-btn');
  // The wait belongs to the measured span, so work that follows the tap within a second is counted
  // too.
  await page.waitForTimeout(1000);
}

inFreshPages(
  'saves',
  async (page) => {
    const play = lateGame();
    play.data.dlcHandSave = true;
    await begin(play, page);
  },
  async (page, thread) => {
    const longest: number[] = [];
    for (let round = 0; round < 4; round++) longest.push(await thread.longestDuring(() => save(page)));
    // The first save is kept apart from the other three: 40, 20, 30 and 22 give a first of 40 and
    // a later of 22. The total comes from a fifth save.
    return {
      first: longest[0],
      later: median(longest.slice(1)),
      all: await thread.busyDuring(() => save(page)),
    };
  },
  (pages) => {
    const first = median(pages.map((page) => page.first));
    report('the first save of a late game, longest piece', first, 'ms', atMost(33, 'ms'));
    const later = median(pages.map((page) => page.later));
    report('a save of a late game, longest piece', later, 'ms', atMost(33, 'ms'));
    report('a save of a late game, all of it', median(pages.map(({ all }) => all)), 'ms');
  },
);
