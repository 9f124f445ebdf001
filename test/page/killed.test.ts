import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { findBrowser } from '../../scripts/setup.mjs';
import { newGame } from '../game';
import { fixDayAndChance } from './browser';

/** `npm run stress` tries it more often. */
const kills = process.env.STRESS ? 50 : 5;
/** What a kill may cost, in ms. */
const longestLoss = 2500;

/** A browser that can be killed: its storage outlives it. */
async function startBrowser(storage: string): Promise<{ page: Page; program: ChildProcess }> {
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
  await expect.poll(() => readFile(port, 'utf8').catch(() => ''), { timeout: 20_000 }).toContain('\n');
  const browser = await chromium.connectOverCDP(
    `http://127.0.0.1:${(await readFile(port, 'utf8')).split('\n')[0]}`,
  );
  const [context] = browser.contexts();
  await fixDayAndChance(context);
  const [page] = context.pages();
  page.on('dialog', (dialog) => void dialog.accept());
  await page.goto(inject('address'));
  return { page, program };
}

/** Ends all its processes at once. */
function kill({ pid, exitCode, signalCode }: ChildProcess): void {
  if (exitCode === null && signalCode === null) process.kill(-pid!, 'SIGKILL');
}

test(
  'a kill at any instant costs the last moments of play and never the save',
  async () => {
    const storage = await mkdtemp(join(tmpdir(), 'killed-'));
    let running = await startBrowser(storage);
    onTestFinished(async () => {
      kill(running.program);
      await rm(storage, { recursive: true, force: true, maxRetries: 5 });
    });
    const play = newGame({
      terrain: '海洋',
      is: { hp: 1e6, maxHp: 1e6, hunger: 1e6, maxHunger: 1e6, water: 1e6, maxWater: 1e6 },
    });
    await play.toPage(running.page);

    const losses: number[] = [];
    for (let round = 0; round < kills; round++) {
      const { page, program } = running;
      const time = page.locator('.date');
      await time.waitFor();
      // The game time shown, and when it came.
      const times: [string, number][] = [[await time.innerText(), performance.now()]];
      const end = performance.now() + 300 + Math.random() * 4000;
      while (performance.now() < end) {
        await page.locator('.search').click();
        // What the tap brought shows from the next frame on.
        await page.evaluate(() => new Promise(requestAnimationFrame));
        times.push([await time.innerText(), performance.now()]);
      }
      const killedAt = performance.now();
      await kill(program);
      await new Promise((done) => program.once('exit', done));
      running = await startBrowser(storage);
      // Whether the notice was accepted is a flag, and flags reach the device seconds later.
      const date = running.page.locator('.date');
      const accept = running.page.getByRole('button', { name: '同意' });
      await date.or(accept).filter({ visible: true }).first().waitFor();
      if (await accept.isVisible()) await accept.click();
      const found = await date.innerText();
      const place = times.map(([shown]) => shown).lastIndexOf(found);
      expect(place, `${found} is one of ${times.map(([shown]) => shown)}`).toBeGreaterThanOrEqual(0);
      losses.push(place === times.length - 1 ? 0 : killedAt - times[place + 1][1]);
    }
    console.log(`lost, in ms: ${losses.map(Math.round)}`);
    expect(Math.max(...losses)).toBeLessThan(longestLoss);
  },
  60_000 * kills,
);
