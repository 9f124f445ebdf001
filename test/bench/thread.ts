import type { CDPSession, Page } from 'playwright-core';
import { fixedWork, getSlowness } from './phone';

interface Task {
  name: string;
  /** Microseconds that the thread itself worked. */
  tdur?: number;
}

/**
 * What the page's thread is busy with, script, style, layout and painting, after an `await` too. It counts
 * the thread's own time, in ms, and tells it as on a cheap phone. The browser could slow the page itself, but then the
 * same page gives twice as many different figures.
 */
export async function watchThread(page: Page, tools?: Pick<CDPSession, 'send'>) {
  const devTools = tools ?? (await page.context().newCDPSession(page));
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const read = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    const metric = (wanted: string) => metrics.find(({ name }) => name === wanted)!.value;
    return {
      busy: metric('TaskDuration') * 1000,
      loadedAt: metric('NavigationStart'),
      nodes: metric('Nodes'),
      memory: metric('JSHeapUsedSize') / 2 ** 20,
    };
  };
  const time = async (act: () => Promise<unknown>) => {
    const before = await read();
    await act();
    const after = await read();
    // A page that was loaded anew counts from zero.
    return after.loadedAt === before.loadedAt ? after.busy - before.busy : after.busy;
  };
  /** What the browser tool's question costs by itself, and how slow this machine is just now. */
  const gauge = async () => {
    const asking = await time(() => page.evaluate(() => {}));
    return { asking, slowness: getSlowness((await time(() => page.evaluate(fixedWork))) - asking) };
  };
  return {
    async busyDuring(act: () => Promise<unknown>) {
      const { asking, slowness } = await gauge();
      return ((await time(act)) - asking) * slowness;
    },
    /** The longest piece of work during which the page answers nobody. */
    async longestDuring(act: () => Promise<unknown>) {
      const { slowness } = await gauge();
      const browser = page.context().browser()!;
      await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline'] });
      await act();
      const trace = JSON.parse(String(await browser.stopTracing())) as { traceEvents: Task[] };
      const tasks = trace.traceEvents.filter(({ name }) => name === 'RunTask');
      return (Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000) * slowness;
    },
    /** What is still held once the browser has thrown away what it can. */
    async held() {
      await devTools.send('HeapProfiler.collectGarbage');
      const { nodes, memory } = await read();
      return { nodes, memory };
    },
  };
}

export function median(values: number[]) {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length / 2;
  return (sorted[Math.floor(middle)] + sorted[Math.ceil(middle) - 1]) / 2;
}
