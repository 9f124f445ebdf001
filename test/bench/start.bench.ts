import type { Page } from 'playwright-core';
import { lateGame } from '../lateGame';
import { atMost, begin, onPage, onPhone, report, tap, untilShown } from './measure';
import { median } from './thread';

onPage('start to first tap', 400, {
  act: async (page) => {
    await page.reload();
    await untilShown(page, 'button');
  },
});

onPage('start to first tap of a late game', 800, {
  prepare: (page) => begin(lateGame(), page),
  act: async (page) => {
    await page.reload();
    await untilShown(page, '.menu');
  },
});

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
