/*
 * Checks two keyboard cases on a desktop page: a key held down acts once, and Escape ends an
 * automatic attack for good. Both wait for the page to be drawn before they look.
 */
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { drawn, openPage } from './browser';

const desktop = { width: 1280, height: 800 };

test('a held key acts once', async () => {
  const page = await openPage(desktop);
  await newGame().toPage(page);
  const explore = page.getByRole('button', { name: /^探索/ });
  await explore.focus();
  for (const [key, time] of Object.entries({ r: '08:30', Enter: '09:00' })) {
    // Further downs without an up count as repeats of a held key. One action takes the clock to
    // 08:30, the next to 09:00; a repeat that acted would take it further.
    for (let i = 0; i < 5; i++) await page.keyboard.down(key);
    await page.keyboard.up(key);
    await drawn(page);
    expect(await page.locator('.date').innerText(), key).toContain(time);
  }
});

test('Escape ends an automatic attack', async () => {
  const page = await openPage(desktop);
  const play = newGame();
  play.conf.showAutoBattle = true;
  // With a million HP and no attack, the wolf neither dies nor wins before Escape is pressed.
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 0 });
  await play.toPage(page);
  await page.locator('[data-id=auto]').click();
  const stop = page.locator('.stop-auto-battle button');
  await stop.waitFor();
  await page.keyboard.press('Escape');
  await drawn(page);
  expect(await stop.isVisible()).toBe(false);
  const log = page.locator('.battle-log');
  const before = await log.innerText();
  // A hidden button alone proves little: the log must also stay the same for a while.
  await page.waitForTimeout(1500);
  expect(await log.innerText()).toBe(before);
});
