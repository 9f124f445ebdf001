import type { Page } from 'playwright-core';
import { inject, test } from 'vitest';
import { lateGame } from '../lateGame';
import { openPage } from '../page/browser';
import { openBare } from './bare';
import { atMost, begin, costOf, onPhone, report, tap, untilShown } from './measure';
import { median, watchThread } from './thread';

function starting(name: string, budget: number, shown: string, prepare?: (page: Page) => Promise<unknown>) {
  test(name, { timeout: 900_000 }, async () => {
    const { page, devTools } = await openBare(await openPage());
    await prepare?.(page);
    const thread = await watchThread(page, devTools);
    await thread.slowDown(inject('slowdown'));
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
  await page.waitForTimeout(1000);
}

onPhone(
  'saves',
  async (page) => {
    const play = lateGame();
    play.data.dlcHandSave = true;
    await begin(play, page);
  },
  async (page, thread) => {
    const first = await thread.longestDuring(() => save(page));
    report('the first save of a late game, longest piece', first, 'ms', atMost(33, 'ms'));
    const longest: number[] = [];
    for (let round = 0; round < 10; round++) longest.push(await thread.longestDuring(() => save(page)));
    report('a save of a late game, longest piece', median(longest), 'ms', atMost(33, 'ms'));
    report('a save of a late game, all of it', await thread.busyDuring(() => save(page)), 'ms');
  },
);
