import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { findBrowser } from '../../scripts/setup.mjs';
import { newGame } from '../game';
import { fixDayAndChance } from './browser';

/** So many games at once, each killed so many times; `npm run stress` tries it more often. */
const games = 3;
const kills = process.env.STRESS ? 17 : 2;
/** What a kill may cost, in ms. */
const longestLoss = 2500;

declare global {
  /** The page's own time in ms: it stands still while a busy machine has none for the page. */
  var lived: number;
}

/** Runs in the page. */
function countTime() {
  globalThis.lived = 0;
  setInterval(() => {
    lived += 25;
  }, 25);
}

/** The game time shown, with all that the last tap brought, and the page's own. */
const look = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<[date: string, lived: number]>((seen) =>
        requestAnimationFrame(() => seen([document.querySelector('.date')!.textContent, lived])),
      ),
  );

interface Running {
  page: Page;
  program: ChildProcess;
}

/** A browser that can be killed: its storage outlives it. */
async function startBrowser(storage: string): Promise<Running> {
  const port = join(storage, 'DevToolsActivePort');
  await rm(port, { force: true });
  const program = spawn(
    findBrowser()!,
    [
      '--headless=new',
      '--no-sandbox',
      '--no-first-run',
      '--remote-debugging-port=0',
      `--user-data-dir=${storage}`,
      'about:blank',
    ],
    { detached: true, stdio: 'ignore' },
  );
  onTestFinished(() => kill(program));
  await expect.poll(() => readFile(port, 'utf8').catch(() => ''), { timeout: 20_000 }).toContain('\n');
  const browser = await chromium.connectOverCDP(
    `http://127.0.0.1:${(await readFile(port, 'utf8')).split('\n')[0]}`,
  );
  const [context] = browser.contexts();
  await fixDayAndChance(context);
  await context.addInitScript(countTime);
  const [page] = context.pages();
  page.on('dialog', (dialog) => void dialog.accept());
  await page.goto(inject('address'));
  return { page, program };
}

/** Ends all its processes at once. */
function kill({ pid, exitCode, signalCode }: ChildProcess): void {
  if (exitCode === null && signalCode === null) process.kill(-pid!, 'SIGKILL');
}

/** Plays for so long, is killed, and answers how much of that was lost, with the browser that was started anew. */
async function playAndKill({ page, program }: Running, storage: string, ms: number) {
  const times = [await look(page)];
  const end = times[0][1] + ms;
  while (times.at(-1)![1] < end) {
    await page.locator('.search').click();
    times.push(await look(page));
  }
  const killedAt = await page.evaluate(() => lived);
  const killed = new Promise((done) => program.once('exit', done));
  kill(program);
  await killed;
  const next = await startBrowser(storage);
  // Whether the notice was accepted is a flag, and flags reach the device seconds later.
  const accept = next.page.getByRole('button', { name: '同意' });
  await next.page.locator('.date').or(accept).filter({ visible: true }).first().waitFor();
  if (await accept.isVisible()) await accept.click();
  await next.page.locator('.date').waitFor();
  const [found] = await look(next.page);
  const place = times.map(([date]) => date).lastIndexOf(found);
  expect(place, `${found} is one of ${times.map(([date]) => date)}`).toBeGreaterThanOrEqual(0);
  return { next, loss: place === times.length - 1 ? 0 : killedAt - times[place + 1][1] };
}

test(
  'a kill at any instant costs the last moments of play and never the save',
  async () => {
    const storages = await Promise.all(
      Array.from({ length: games }, () => mkdtemp(join(tmpdir(), 'killed-'))),
    );
    onTestFinished(async () => {
      for (const storage of storages) await rm(storage, { recursive: true, force: true, maxRetries: 5 });
    });
    const play = newGame({
      terrain: '海洋',
      is: { hp: 1e6, maxHp: 1e6, hunger: 1e6, maxHunger: 1e6, water: 1e6, maxWater: 1e6 },
    });
    const started = await Promise.all(storages.map(startBrowser));
    for (const { page } of started) await play.toPage(page);

    const losses: number[] = [];
    const playOn = async (storage: string, game: number) => {
      let running = started[game];
      await running.page.locator('.date').waitFor();
      for (let round = 0; round < kills; round++) {
        // The instants lie evenly between the first moment and the second write.
        const ms = 300 + (4000 * (round * games + game)) / (kills * games);
        const { next, loss } = await playAndKill(running, storage, ms);
        running = next;
        losses.push(loss);
      }
    };
    await Promise.all(storages.map(playOn));
    console.log(`lost, in ms: ${losses}`);
    expect(Math.max(...losses)).toBeLessThan(longestLoss);
  },
  60_000 * kills * games,
);
