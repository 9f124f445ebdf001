/*
 * Measures the codex in a page: opening it, listing a type, reading an entry and searching in
 * vain. Each test shares `prepare`, which starts a new game and ends with the codex open. After
 * each measured act an `undo` brings back a state from which the same act has work to do again.
 */
import type { Page } from 'playwright-core';
import { newGame } from '../game';
import { nextFrame, onPage, tap, untilDrawn } from './measure';

const openCodex = (page: Page) => tap(page, '.world-line .button');
const chooseType = async (page: Page, name: string) => {
  await page.evaluate(
    (type) =>
      [...document.querySelectorAll<HTMLElement>('.cybernet .tab-head')]
        .find(({ textContent }) => textContent === type)!
        .click(),
    name,
  );
  // The click returns before its result is drawn, so what follows waits for a frame.
  await nextFrame(page);
};

/** Searches as a tap does: what the browser tool does to fill a field costs more than the search. */
const search = (page: Page, text: string) =>
  untilDrawn(
    page,
    (wanted) => {
      const field = document.querySelector<HTMLInputElement>('.cybernet .search-input')!;
      field.value = wanted;
      // A value set by script fires no event of its own; without this one the page wouldn't hear
      // of the new text.
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    },
    text,
  );

async function prepare(page: Page) {
  await newGame({ level: 12 }).toPage(page);
  await page.getByRole('button', { name: '系统' }).click();
  await page.waitForSelector('.world-line');
  await openCodex(page);
  await page.waitForSelector('.cybernet-item');
}

onPage('open the codex', 50, {
  prepare,
  undo: (page) => tap(page, '.cybernet .win-close-title'),
  act: openCodex,
});

for (const type of ['物品', '怪物', '说明']) {
  onPage(`list everything under ${type}`, 50, {
    prepare,
    act: (page) => chooseType(page, type),
    // Goes back to a type that isn't among the measured ones, so the next act really changes the
    // list.
    undo: (page) => chooseType(page, '种族'),
  });
}

// Pairs of a tab's exact label and an entry's name: for 怪物 and 史莱姆 the scene chooses the tab 怪物,
// searches for 史莱姆 and waits for that item, which the act then taps.
for (const [type, name] of [
  ['采集获得', '纤维'],
  ['怪物', '史莱姆'],
  ['说明', '次元交易所'],
  ['种族', '人类'],
]) {
  onPage(`read about ${name}`, 50, {
    prepare: async (page) => {
      await prepare(page);
      await chooseType(page, type);
      await search(page, name);
      await page.waitForSelector(`.cybernet-item[data-name="${name}"]`);
    },
    act: (page) => tap(page, `.cybernet-item[data-name="${name}"]`),
    undo: (page) => tap(page, '.cybernet .win-foot .button'),
  });
}

onPage('search a race that does not exist', 50, {
  prepare,
  act: (page) => search(page, '没有'),
  undo: (page) => search(page, ''),
});
