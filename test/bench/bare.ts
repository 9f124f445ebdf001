/*
 * Opens a second copy of a page in a browser context of its own and drives it through raw DevTools
 * messages. Commands go out as text over one browser session, each with a number, and answers come
 * back as events that are matched by that number. On top stands an object with `reload` and
 * `evaluate` alone, cast to `Page`, so other calls on it fail at run time.
 */
import type { CDPSession, Page } from 'playwright-core';

type Tools = Pick<CDPSession, 'send'>;
interface Answer {
  id?: number;
  result: never;
  error?: { message: string };
}

/**
 * The same page once more, unknown to the browser tool: of its own pages the tool keeps all that they receive and
 * reads it a second time, a fifth of a start for which no player waits. It can be loaded, and run functions.
 */
export async function openBare(known: Page): Promise<{ page: Page; devTools: Tools }> {
  const browser = await known.context().browser()!.newBrowserCDPSession();
  const { browserContextId } = await browser.send('Target.createBrowserContext');
  const { targetId } = await browser.send('Target.createTarget', { url: known.url(), browserContextId });
  const { sessionId } = await browser.send('Target.attachToTarget', { targetId });

  const waiting = new Map<number, (answer: Answer) => void>();
  let loaded = () => {};
  browser.on('Target.receivedMessageFromTarget', ({ message }) => {
    const answer = JSON.parse(message) as Answer & { method?: string };
    // Answers bear the id of their call and events bear none. Ids start at 1, so this test for
    // truth misses no answer.
    if (answer.id) waiting.get(answer.id)?.(answer);
    else if (answer.method === 'Page.loadEventFired') loaded();
  });
  let calls = 0;
  const send = (async (method: string, params: object = {}) => {
    const id = ++calls;
    // Registered before the message is sent: an answer may arrive while the sending is still
    // awaited.
    const answered = new Promise<Answer>((done) => waiting.set(id, done));
    await browser.send('Target.sendMessageToTarget', {
      sessionId,
      message: JSON.stringify({ id, method, params }),
    });
    const { result, error } = await answered;
    waiting.delete(id);
    if (error) throw new Error(`${method}: ${error.message}`);
    return result;
  }) as Tools['send'];

  const page = {
    async reload() {
      // Also set up before its command, or an early load event would find the old `loaded` and the
      // wait would never end.
      const isLoaded = new Promise<void>((done) => {
        loaded = done;
      });
      await send('Page.reload');
      await isLoaded;
    },
    async evaluate(run: (given: unknown) => unknown, given: unknown) {
      // The function travels as source text, so it can't use variables from around it: `(n) => n +
      // 1` with 2 becomes `((n) => n + 1)(2)`.
      const expression = `(${run})(${JSON.stringify(given)})`;
      const answer = await send('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
      if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.exception?.description);
      return answer.result.value;
    },
  } as unknown as Page;
  // Until this is sent the page reports no load events, and `reload` would hang.
  await send('Page.enable');
  const screen = { width: 390, height: 844, deviceScaleFactor: 2, mobile: true };
  await send('Emulation.setDeviceMetricsOverride', screen);
  return { page, devTools: { send } };
}
