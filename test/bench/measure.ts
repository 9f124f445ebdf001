import type { Page } from 'playwright-core';
import { test } from 'vitest';
import type { newGame } from '../game';
import { openPage } from '../page/browser';
import { fixedWork, getSlowness } from './phone';
import { median, watchThread } from './thread';

/** How often each act is measured; the median counts. */
const rounds = 20;
const freshPages = 9;

interface Act {
  /** Sets the scene once; its time doesn't count. */
  prepare?: (page: Page) => Promise<unknown>;
  /** Ends when what came of it is drawn. */
  act: (page: Page) => Promise<unknown>;
  /** Makes the act possible again; its time doesn't count. */
  undo?: (page: Page) => Promise<unknown>;
}
export type Thread = Awaited<ReturnType<typeof watchThread>>;

/** Opens a fresh page with its scene. Its times are told as on a cheap phone. */
async function openOnPhone(prepare: Act['prepare']): Promise<[Page, Thread]> {
  const page = await openPage();
  await prepare?.(page);
  return [page, await watchThread(page)];
}

type Measure<Result = unknown> = (page: Page, thread: Thread) => Promise<Result>;

/** A test with a page as on a cheap phone, once its scene is set. */
export function onPhone(name: string, prepare: Act['prepare'], measure: Measure) {
  test(name, { timeout: 900_000 }, async () => {
    await measure(...(await openOnPhone(prepare)));
  });
}

/** Measures what happens only once in a page, in several pages one after the other. */
export function inFreshPages<Result>(
  name: string,
  prepare: Act['prepare'],
  measure: Measure<Result>,
  tell: (results: Result[]) => void,
) {
  test(name, { timeout: 900_000 }, async () => {
    const results: Result[] = [];
    for (let i = 0; i < freshPages; i++) {
      const [page, thread] = await openOnPhone(prepare);
      results.push(await measure(page, thread));
      await page.context().close();
    }
    tell(results);
  });
}

/** What the act costs the page's thread: the median, in ms. */
export async function costOf({ act, undo }: Act, page: Page, thread: Thread, times = rounds) {
  const costs: number[] = [];
  for (let round = 0; round < times; round++) {
    costs.push(await thread.busyDuring(() => act(page)));
    await undo?.(page);
  }
  return median(costs);
}

/** Prints what an act costs. */
export function onPage(name: string, budget: number, act: Act) {
  onPhone(name, act.prepare, async (page, thread) =>
    report(name, await costOf(act, page, thread), 'ms', atMost(budget, 'ms')),
  );
}

/** Counts how often a cheap phone could run a piece of play in a second, without a page; `least` is its budget. */
export function headless(name: string, play: () => unknown, least: number) {
  test(name, async () => {
    const rates: number[] = [];
    for (let round = 0; round < rounds; round++) {
      const begun = performance.now();
      fixedWork();
      const start = performance.now();
      let times = 0;
      for (; performance.now() - start < 100; times++) await play();
      rates.push((times / (performance.now() - start) / getSlowness(start - begun)) * 1000);
    }
    report(name, median(rates), 'a second', (rate) => [rate >= least, `wanted: ${least} or more`]);
  });
}

/**
 * Runs something in the page until what came of it is drawn, for which the browser may take two frames. All in one
 * message: a second one would cost as much as a small tap.
 */
export const untilDrawn = (page: Page, act: (given: string) => void, given: string) =>
  page.evaluate(`(${act})(${JSON.stringify(given)});
    new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(done))))`);

/** A tap of the page's own: the browser tool's search for what can be tapped would cost more than the act. */
export const tap = (page: Page, where: string) =>
  untilDrawn(page, (wanted) => document.querySelector<HTMLElement>(wanted)!.click(), where);

/** Taps what bears that label in the topmost window, or on the main screen, until it is drawn. */
export const tapLabel = (page: Page, label: string) =>
  untilDrawn(
    page,
    (wanted) => {
      const top =
        [...document.querySelectorAll('.win:not([hidden])')].at(-1) ?? document.querySelector('main')!;
      const buttons = [...top.querySelectorAll<HTMLElement>('button')].filter(
        (button) => button.getClientRects().length,
      );
      const button = buttons.find(({ textContent }) => textContent?.trim().startsWith(wanted));
      if (!button) throw new Error(`${wanted} isn't offered, but ${buttons.map((one) => one.textContent)}`);
      button.click();
    },
    label,
  );

/** Waits until an element can be tapped. The browser tool's own way of waiting would keep the page busy. */
export const untilShown = (page: Page, where: string) =>
  page.evaluate(
    (wanted) =>
      new Promise<void>((done) => {
        const isShown = (element: Element) => element.getClientRects().length > 0;
        const look = () =>
          [...document.querySelectorAll(wanted)].some(isShown) ? done() : requestAnimationFrame(look);
        look();
      }),
    where,
  );

/** Opens a scene in the page, until it can be played. */
export async function begin(play: ReturnType<typeof newGame>, page: Page) {
  await play.toPage(page);
  await untilShown(page, '.menu');
  await nextFrame(page);
}

/** Lets the game write what has changed: a save has figures of its own, and would add to any other. */
export const untilSaved = (page: Page) => page.waitForTimeout(3000);

export function nextFrame(page: Page) {
  return page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
}

type Goal = (value: number) => [isMet: boolean, text: string];
export const atMost =
  (budget: number, unit: string): Goal =>
  (value) => [value <= budget, `budget: ${budget} ${unit}`];

export function report(name: string, value: number, unit: string, goal?: Goal) {
  const figure = `${value.toFixed(value < 100 ? 1 : 0)} ${unit}`.padStart(16);
  const [isMet, text] = goal?.(value) ?? [];
  const mark = isMet === undefined ? ' ' : isMet ? '✓' : '✗';
  console.log(`${mark} ${figure}  ${name}${text ? ` (${text})` : ''}`);
}
