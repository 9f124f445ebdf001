import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { expect, inject, onTestFinished } from 'vitest';
import { oldArguments, oldestChromium } from '../../scripts/oldest.mjs';
import { findBrowser } from '../../scripts/setup.mjs';
import { database, table } from '../../src/core/device';
import { plainDay } from '../game';

export interface Screen {
  width?: number;
  height?: number;
  dark?: boolean;
  /** Opens the page from its file, as a phone's web view does. */
  fromFile?: boolean;
  /** Day of the real world, "yyyy-MM-dd"; one without a festival by default. */
  today?: string;
  /** For tests that provoke errors. */
  mayFail?: boolean;
  /** The program of an old browser. */
  old?: string;
}

/** The game recognises a phone by its user agent. */
const phone = 'Mozilla/5.0 (Linux; Android 13) AppleWebKit/537.36 Chrome/130.0.0.0 Mobile Safari/537.36';

/** One browser of a kind serves all tests of this process, and ends with it. */
const browsers = new Map<string | undefined, Promise<Browser>>();

function startBrowser(old?: string): Promise<Browser> {
  const started =
    browsers.get(old) ??
    chromium.launch({
      executablePath: old ?? findBrowser(),
      args: old ? [...oldArguments, `--user-agent=${phone.replace('130', `${oldestChromium}`)}`] : [],
    });
  browsers.set(old, started);
  return started;
}

/** Opens the built page as a new player finds it, with nothing stored. An error on the page fails the test. */
export async function openPage({
  width = 390,
  height = 844,
  dark = false,
  fromFile,
  today,
  mayFail,
  old,
}: Screen = {}): Promise<Page> {
  const isPhone = width < 800;
  const context = await (await startBrowser(old)).newContext({
    viewport: { width, height },
    hasTouch: isPhone,
    isMobile: isPhone,
    userAgent: isPhone && !old ? phone : undefined,
    deviceScaleFactor: isPhone ? 2 : 1,
    colorScheme: dark ? 'dark' : 'light',
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
  });
  const errors: string[] = [];
  onTestFinished(async () => {
    await context.close();
    if (!mayFail) expect(errors, 'errors on the page').toEqual([]);
  });
  context.on('weberror', (error) => errors.push(String(error.error().stack)));
  context.on('console', (message) => {
    if (message.type() === 'error' && !isNoAnswer(message.text())) errors.push(message.text());
  });
  await fixDayAndChance(context, today);
  await context.addInitScript(holdTime);
  await context.addInitScript(noteMessages);
  await context.addInitScript(defineRest);
  const page = await context.newPage();
  // What a tap changes can be tapped or waited for once it is drawn: before, something else stands there.
  if (!old) await page.addLocatorHandler(page.locator('html'), () => drawn(page), { noWaitAfter: true });
  await page.goto(inject(fromFile ? 'fileAddress' : 'address'));
  return page;
}

/**
 * Sets the page's date, by default to a day without a festival, whose gift would cover the game, and gives it the
 * same chance in each run. Its clock goes on, after a reload too.
 */
export async function fixDayAndChance(context: BrowserContext, today = plainDay): Promise<void> {
  const noon = new Date(`${today}T12:00+08:00`).getTime();
  await context.addInitScript(shiftDates, noon - Date.now());
  await context.addInitScript(dealEvenly);
  await context.route('**/time.json', (route) => route.fulfill({ json: { sysTime2: `${today} 12:00:00` } }));
}

/** Runs in the page. */
function dealEvenly() {
  let seed = 1;
  Math.random = () => {
    seed = (seed * 16_807) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
}

/** Makes each draw of chance so low that all monsters and resources of a terrain appear, and stay. */
export const letAllCome = (page: Page) =>
  page.addInitScript(() => {
    const { random } = Math;
    Math.random = () => random() / 100;
  });

/** Runs in the page. */
function shiftDates(ms: number) {
  const now = Date.now.bind(Date);
  globalThis.Date = new Proxy(Date, {
    construct: (real, values) => Reflect.construct(real, values.length ? values : [now() + ms]),
    get: (real, field) => (field === 'now' ? () => now() + ms : Reflect.get(real, field)),
  });
}

declare global {
  /** A thumb taps on without a rest. */
  var inRow: boolean;
  /** What floating messages have said since the page was loaded. */
  var messages: Set<string>;
  /** Waits until the page is drawn and nothing on it moves, so that positions can be measured. */
  var rest: () => Promise<void>;
}

/**
 * Runs in the page. A test taps faster than anybody reads, and means each tap: so the time of its taps runs faster, too.
 * Within `inOneRow` the thumb never rests: that time stands still, and long timers wait until its end.
 */
function holdTime() {
  let now = 0;
  // A test may stop the page's own clock.
  const clock = performance.now.bind(performance);
  const getTime = () => (now = globalThis.inRow ? now : clock() * 100);
  Object.defineProperty(Event.prototype, 'timeStamp', { get: getTime });
  const { setTimeout } = window;
  const wait = (run: () => void) => void setTimeout(() => (globalThis.inRow ? wait(run) : run()), 50);
  const later = (run: () => void, ms = 0) =>
    setTimeout(() => (ms >= 1000 && globalThis.inRow ? wait(run) : run()), ms);
  Object.assign(window, { setTimeout: later });
}

/** Makes the taps of `act` follow each other without a rest, however busy the machine is. */
export async function inOneRow(page: Page, act: () => Promise<unknown>): Promise<void> {
  const tapOn = (inRow: boolean) => page.evaluate((inRow) => void Object.assign(window, { inRow }), inRow);
  await tapOn(true);
  await act();
  await tapOn(false);
}

/** Runs in the page. */
function defineRest() {
  const isMoving = (effect: KeyframeEffect) =>
    // Under a window that covers it a movement halts, for as long as that is open.
    effect.getTiming().iterations === 1 && effect.target?.checkVisibility();
  globalThis.rest = async () => {
    // A button stays pressed for a moment after the finger has left it, and only then moves back.
    do await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    while (document.querySelector('button:active'));
    const moving = document.getAnimations().filter(({ effect }) => isMoving(effect as KeyframeEffect));
    await Promise.allSettled(moving.map(({ finished }) => finished));
  };
}

/** Taps a spot so often, whatever comes to stand there, and has each tap drawn. */
export async function hit(page: Page, x: number, y: number, times = 1) {
  for (let i = 0; i < times; i++) {
    await page.touchscreen.tap(x, y);
    await drawn(page);
  }
}

/** A request without an answer is part of play: the phone may be offline, and a file never gets one. */
function isNoAnswer(text: string) {
  return /^Failed to load resource|blocked by CORS policy|^Fetch API cannot load file:/.test(text);
}

/** Until the page has drawn what the last tap changed, or is gone. */
export const drawn = (page: Page) =>
  page
    .evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
    .catch(() => {});

/** Taps the button of that name in the topmost window, and waits for what comes of it. */
export async function tap(page: Page, name: string | RegExp, role: 'button' | 'tab' = 'button') {
  await page.getByRole(role, { name, exact: true }).filter({ visible: true }).last().tap();
  await drawn(page);
}

/** Runs in the page. Messages go after seconds, which a busy machine lets pass between two looks. */
function noteMessages() {
  globalThis.messages = new Set();
  new MutationObserver(() => {
    for (const { textContent } of document.querySelectorAll('.msg-list > *')) messages.add(textContent!);
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

/** What the floating messages have said, wherever they lay. */
export const told = (page: Page) => expect.poll(() => page.evaluate(() => [...messages].join('\n')));

/** A record of the device's store; null where there is none. */
export const readStored = (page: Page, name: string): Promise<string | null> =>
  page.evaluate(
    ({ database, table, name }) =>
      new Promise((done) => {
        const opening = indexedDB.open(database);
        opening.onsuccess = () => {
          const reading = opening.result.transaction(table).objectStore(table).get(name);
          reading.onsuccess = () => {
            opening.result.close();
            done(reading.result ?? null);
          };
        };
      }),
    { database, table, name },
  );

/** Closes a window by its name. */
export async function shut(page: Page, name: string) {
  await page.locator(`.${name} .win-close-title`).tap();
  await drawn(page);
}

/** Taps a facility of the home. */
export async function facility(page: Page, name: string) {
  await page.locator('.facility', { has: page.getByText(name, { exact: true }) }).tap();
  await drawn(page);
}

/** Enlarges all text, as phones do for owners who want large letters. */
export const enlargeText = (page: Page, factor: number) =>
  page.evaluate((factor) => {
    const { body } = document;
    body.style.fontSize = `${Number.parseFloat(getComputedStyle(body).fontSize) * factor}px`;
    const enlarge = (rule: CSSRule) => {
      if (rule instanceof CSSMediaRule) for (const inner of rule.cssRules) enlarge(inner);
      if (!(rule instanceof CSSStyleRule) || !rule.style.fontSize.endsWith('px')) return;
      rule.style.fontSize = `${Number.parseFloat(rule.style.fontSize) * factor}px`;
    };
    for (const sheet of document.styleSheets) for (const rule of sheet.cssRules) enlarge(rule);
  }, factor);

/** What a finger can't hit, what can't be read, and what sticks out of the open windows; runs in the page. */
export const findFaults = async () => {
  await rest();
  const faults: string[] = [];
  for (const element of document.querySelectorAll<HTMLElement>('.win:not([hidden], .covered) *')) {
    const { width, height, left, right } = element.getBoundingClientRect();
    if (!width || !height) continue;
    const name = `${element.className} ${element.textContent?.slice(0, 12)}`;
    if (left < 0 || right > innerWidth + 0.5) faults.push(`sticks out: ${name}`);
    const isText = [...element.childNodes].some((node) => node.nodeType === 3 && node.textContent?.trim());
    if (isText && Number.parseFloat(getComputedStyle(element).fontSize) < 13)
      faults.push(`small text: ${name}`);
    if (element.matches('button:not(.hint)') && Math.min(width, height) < 43.5)
      faults.push(`small: ${name} ${width}x${height}`);
  }
  return faults;
};
