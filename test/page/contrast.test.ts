/*
 * Checks that marks drawn by style alone survive forced colors. isDrawn takes a picture of a box
 * with the drawing and one without, and a difference shows that it was visible. The map is judged
 * by comparing computed colors instead.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { drawn, openPage } from './browser';

/** Whether the box looks different without the drawing. */
async function isDrawn(page: Page, box: string, drawing: string) {
  // A running animation could make two pictures differ by itself.
  const look = () => page.locator(box).first().screenshot({ animations: 'disabled' });
  const before = await look();
  // visibility keeps the room that the drawing takes, so nothing around it moves.
  const style = await page.addStyleTag({ content: `${drawing} { visibility: hidden !important }` });
  const after = await look();
  // Without this the drawing would stay hidden for the rest of the test.
  await style.evaluate((element) => (element as Element).remove());
  return !before.equals(after);
}

test('high contrast leaves what is drawn without words: the cross of a window, switches, the player on the map', async () => {
  const page = await openPage({ width: 1000 });
  await page.emulateMedia({ forcedColors: 'active' });
  await newGame().toPage(page);
  const press = async (selector: string) => {
    await page.locator(selector).click();
    await drawn(page);
  };
  await press('.show-function');
  expect(await isDrawn(page, '.function-win .win-close-title', '.win-close-title::before')).toBe(true);
  expect(await isDrawn(page, '.function-win .on-off', '.on-off-core')).toBe(true);
  await press('.function-win .win-close-title');
  await press('.map-menu-btn');
  const color = (selector: string) =>
    page
      .locator(selector)
      .first()
      .evaluate((cell) => getComputedStyle(cell).backgroundColor);
  // Forced colors can replace backgrounds with one system color; the player's cell would then
  // vanish in the window.
  expect(await color('.map-win .location-map')).not.toBe(await color('.map-win .win-body'));
});
