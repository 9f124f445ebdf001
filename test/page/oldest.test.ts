/*
 * Plays the beginning of the game in an old browser, and checks that a reload restores place, time
 * and bag. Elements are tapped through `findSpot`, which looks for a point where the element
 * really lies on top, and `tap`, which waits for such a point and touches it. A second test runs
 * the same expressions in that browser and in Node and compares the results. Without such a
 * browser both tests are skipped.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { findOldestBrowser } from '../../scripts/oldest.mjs';
import { drawn, openPage } from './browser';

/**
 * Awaited before the tests are declared, because `skipIf` needs the answer at that moment.
 */
const oldest = await findOldestBrowser();
const testThere = test.skipIf(!oldest);

/** Where a finger can hit such an element, the last one of several; runs in the page. */
function findSpot([selector, text]: [string, string]) {
  for (const element of [...document.querySelectorAll<HTMLElement>(selector)].reverse()) {
    if (!element.textContent.includes(text)) continue;
    const { x, y, width, height } = element.getBoundingClientRect();
    const spot = [x + width / 2, y + height / 2] as const;
    // The topmost element at the middle must be this one or lie within it, so whatever is covered,
    // hidden or out of sight is passed over. A box at 10, 20 of 100 by 40 is probed at 60, 40.
    if (element.contains(document.elementFromPoint(...spot))) return spot;
  }
  return null;
}

const find = (page: Page, selector: string, text = '') =>
  page.evaluate(findSpot, [selector, text] as [string, string]);

/** The tests' own taps ask the page for what this browser doesn't know. */
async function tap(page: Page, selector: string, text = '') {
  const look = () => find(page, selector, text);
  await expect.poll(look, { message: `${selector} ${text}` }).not.toBeNull();
  // Asked anew, since the element may have moved after the poll found it.
  await page.touchscreen.tap(...(await look())!);
  await drawn(page);
}

const texts = (page: Page, selector: string) => page.locator(selector).allInnerTexts();
const fights = async (page: Page) => (await page.locator('.battle:not([hidden])').count()) > 0;

/** What must outlive a reload. */
async function look(page: Page) {
  await tap(page, '.menu button', '物品');
  // The bag's content is read below without waiting, so it has to be there first.
  await expect.poll(() => page.locator('.bag .bag-item').count()).toBeGreaterThan(0);
  const seen = [await texts(page, '.map-name'), await texts(page, '.date'), await texts(page, '.bag')];
  await tap(page, '.bag .win-close-title');
  return seen;
}

testThere('the first minutes, and a reload brings all of it back', async () => {
  const page = await openPage({ old: oldest, fromFile: true });
  page.on('dialog', (dialog) => void dialog.accept());
  for (const choice of ['同意', '正常难度', '确认', '人类', '确认', '下一步'])
    await tap(page, 'button', choice);

  // Monsters come and go, and some don't wait to be attacked.
  while (!(await fights(page))) {
    // Without a monster in sight a search may bring one; the loop ends as soon as a fight is on,
    // whoever began it.
    const monsters = await page.locator('.thing.monster').count();
    await tap(page, monsters ? '.thing.monster' : '.command.search');
  }
  await tap(page, '.battle .weapon', '空手');
  await expect.poll(() => texts(page, '.battle-log')).not.toEqual(['']);
  // An escape may fail, so it is tried until no battle shows.
  while (await fights(page)) await tap(page, '.battle .weapon', '逃跑');

  const before = await look(page);
  // Time must have passed, or a fresh game after the reload could look the same as the restored
  // one.
  expect(before.join()).not.toContain('08:00');
  await page.reload();
  expect(await look(page)).toEqual(before);

  // What lies under a sheet takes no tap, and no key leads there.
  await tap(page, '.menu button', '物品');
  expect(await find(page, '.bag .tabs button')).not.toBeNull();
  await tap(page, '.bag .bag-item');
  // The same button as before, now without a point that a finger could hit.
  expect(await find(page, '.bag .tabs button')).toBeNull();
  for (let presses = 0; presses < 20; presses++) {
    await page.keyboard.press('Tab');
    // `undefined` means that the focus is neither in the bag nor in the main part of the page.
    expect(
      await page.evaluate(() => document.activeElement?.closest('.bag, main')?.className),
    ).toBeUndefined();
  }
});

/** Lists, copies and signals, as the game uses them. */
const useStandIns = () => [
  [3, 1, 2].toSorted(),
  [1, 2, 3].toReversed(),
  [1, 2, 3].toSpliced(1, 1, 8, 9),
  [1, 2, 3].findLast((number) => number < 3),
  [1, 2, 3].at(-1),
  'abc'.at(-2),
  Object.hasOwn({ own: undefined }, 'own'),
  Object.hasOwn({}, 'toString'),
  structuredClone({ list: [1, { deep: null }] }),
  AbortSignal.timeout(60_000).aborted,
];

testThere('what stands in for younger functions does what they do', async () => {
  const page = await openPage({ old: oldest });
  // The function travels to the page as source and runs there, while Node's own result is the
  // measure: `toSpliced` gives 1, 8, 9, 3, for instance, and `findLast` gives 2.
  expect(await page.evaluate(useStandIns)).toEqual(useStandIns());
});
