import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { findBrowser } from '../../scripts/setup.mjs';
import { damage, dice } from '../damage';
import { newGame } from '../game';
import { openPage, tap } from './browser';

/** `npm run stress` tries much longer. */
const isLong = Boolean(process.env.STRESS);
const damagedRecords = isLong ? 1000 : 20;
const kills = isLong ? 50 : 5;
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
  const page = browser.contexts()[0].pages()[0];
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

test('whoever leaves right after a tap finds it done', async () => {
  const page = await openPage();
  await newGame({ terrain: '海洋' }).toPage(page);
  const date = page.locator('.date');
  for (const time of ['08:30', '09:00', '09:30']) {
    await page.locator('.search').click();
    await expect.poll(() => date.innerText()).toContain(time);
    await page.reload();
    await expect.poll(() => date.innerText()).toContain(time);
  }
});

test('of two open pages, the one that the player turns to goes on with the latest game', async () => {
  const first = await openPage();
  await newGame({ terrain: '海洋' }).toPage(first);
  await first.locator('.date').waitFor();
  const second = await first.context().newPage();
  await second.goto(inject('address'));
  await second.locator('.search').click();
  await second.reload();
  await expect.poll(() => second.locator('.date').innerText()).toContain('08:30');
  await first.evaluate(() => dispatchEvent(new Event('focus')));
  await expect.poll(() => first.locator('.date').innerText()).toContain('08:30');
});

test('a save goes to another phone as a file', async () => {
  const first = await openPage();
  await newGame({ race: '史莱姆', level: 12 }).toPage(first);
  await tap(first, /^系统/);
  const download = first.waitForEvent('download');
  await tap(first, /^上传存档/);
  const file = await (await download).path();

  const second = await openPage();
  await newGame().toPage(second);
  await tap(second, /^系统/);
  const slot = second.getByRole('button', { name: '存档2', exact: true });
  await tap(second, /^切换存档/);
  // In the first two seconds it is refused.
  while (!(await slot.isVisible())) {
    await tap(second, '确定');
    await tap(second, /^切换存档/);
  }
  await slot.tap();
  const chooser = second.waitForEvent('filechooser');
  await tap(second, '读取存档文件');
  await (await chooser).setFiles(file);
  await expect.poll(() => second.locator('.save-preview').innerText()).toContain('史莱姆');
  await tap(second, /^确认切换/);
  await expect.poll(() => second.locator('.vital.level').innerText(), { timeout: 20_000 }).toContain('12');
});

test('a game of a race that is no more can be deleted, and the slot offers the races', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame();
  await play.save();
  await play.alter((game) => {
    game.race.name = '<b>月人</b>';
  });
  await play.toPage(page);
  await expect.poll(() => page.locator('.alert-win').innerText()).toContain('你的种族[<b>月人</b>]');
  await page.locator('.alert-win').getByRole('button').click();
  await page.locator('.system').getByRole('button', { name: '删号重玩' }).click();
  await page.locator('.race-list').waitFor();
});

test(
  'a damaged record starts, repaired, or the player is told',
  async () => {
    const page = await openPage();
    page.on('dialog', (dialog) => void dialog.accept());
    const play = newGame({ bag: { 浆果: 2, 石斧: 1 } });
    await play.save();
    let whole = '';
    await play.alter((...records) => {
      whole = JSON.stringify(records);
    });
    for (let seed = 1; seed <= damagedRecords; seed++) {
      let what: string[] = [];
      await play.alter((game, worlds) => {
        const [wholeGame, wholeWorlds] = JSON.parse(whole);
        Object.assign(game, wholeGame);
        worlds.splice(0, worlds.length, ...wholeWorlds);
        what = damage(seed % 3 ? game : worlds, dice(seed));
      });
      await play.toPage(page);
      const told = page.locator('.start-warning, .system, .alert-win');
      await page.locator('.menu').or(told).filter({ visible: true }).first().waitFor();
      await page.waitForTimeout(50);
      expect(await page.locator('.say-win:visible').allInnerTexts(), `${seed}: ${what}`).toEqual([]);
    }
  },
  5000 * damagedRecords,
);
