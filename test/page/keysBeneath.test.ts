/*
 * Lays a dialogue over the game and checks that a letter key moves no time beneath it, and does so
 * again once Escape has closed it.
 */
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { drawn, openPage } from './browser';

test('letters press nothing beneath a dialogue', async () => {
  const page = await openPage({ width: 1280 });
  const month = { name: '平凡之月', text: '没有任何效果', month: '03' };
  const play = newGame({ is: { dlcFateMonth: true, monthType: month } });
  await play.toPage(page);
  await page.locator('.map-name button').click();
  await expect.poll(() => page.locator('.alert-win').innerText()).toContain('本月为');
  await page.keyboard.press('r');
  await drawn(page);
  // Read once after drawing: a poll would be content with 08:00 before the key had any effect.
  expect(await page.locator('.date').innerText()).toContain('08:00');
  await page.keyboard.press('Escape');
  await page.keyboard.press('r');
  await expect.poll(() => page.locator('.date').innerText()).toContain('08:30');
});
