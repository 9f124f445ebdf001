import type { Page } from 'playwright-core';
import { test } from 'vitest';
import { openPage } from '../page/browser';

const rounds = 20;
/** A cheap phone is about this much slower than the machine that measures. */
const slowdown = 4;

interface Act {
  /** Sets the scene once; its time doesn't count. */
  prepare?: (page: Page) => Promise<unknown>;
  act: (page: Page) => Promise<unknown>;
  /** Makes the act possible again; its time doesn't count. */
  undo?: (page: Page) => Promise<unknown>;
}

/** Measures what an act costs the page's thread, on a page slowed like a cheap phone: the median, in ms. */
export function onPage(name: string, budget: number, { prepare, act, undo }: Act) {
  test(name, { timeout: 180_000 }, async () => {
    const page = await openPage();
    await prepare?.(page);
    const threadTime = await slowDown(page);
    const times: number[] = [];
    for (let round = 0; round < rounds; round++) {
      const before = await threadTime();
      await act(page);
      await nextFrame(page);
      const after = await threadTime();
      // A page that was loaded anew counts from zero.
      times.push(after.loadedAt === before.loadedAt ? after.spent - before.spent : after.spent);
      await undo?.(page);
    }
    const spent = median(times);
    report(name, spent, 'ms', { isMet: spent <= budget, text: `budget: ${budget} ms` });
  });
}

/** Counts how often a piece of play runs in a second, without a page; `least` times, if it is to be that fast. */
export function headless(name: string, play: () => unknown, least?: number) {
  test(name, async () => {
    await play();
    const start = performance.now();
    let times = 0;
    for (; performance.now() - start < 1000; times++) await play();
    const rate = (times / (performance.now() - start)) * 1000;
    const wanted = least && { isMet: rate >= least, text: `wanted: ${least} or more` };
    report(name, rate, 'a second', wanted || undefined);
  });
}

/** A tap of the page's own: the browser tool's search for what can be tapped would cost more than the act. */
export const tap = (page: Page, where: string) => page.evaluate(`document.querySelector('${where}').click()`);

/** Slows the page, and answers what its thread has spent on script, style and layout so far, in ms. */
async function slowDown(page: Page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await devTools.send('Performance.enable');
  return async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    const metric = (wanted: string) => metrics.find(({ name }) => name === wanted)!.value;
    return {
      spent: (metric('ScriptDuration') + metric('LayoutDuration') + metric('RecalcStyleDuration')) * 1000,
      loadedAt: metric('NavigationStart'),
    };
  };
}

function nextFrame(page: Page) {
  return page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
}

function median(values: number[]) {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length / 2;
  return (sorted[Math.floor(middle)] + sorted[Math.ceil(middle) - 1]) / 2;
}

function report(name: string, value: number, unit: string, goal?: { isMet: boolean; text: string }) {
  const figure = `${value.toFixed(value < 100 ? 1 : 0)} ${unit}`.padStart(16);
  const mark = !goal ? ' ' : goal.isMet ? '✓' : '✗';
  console.log(`${mark} ${figure}  ${name}${goal ? ` (${goal.text})` : ''}`);
}
