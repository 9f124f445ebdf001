/*
 * Measures opening the map of a late game; the undo waits until the map is hidden, so the next tap
 * finds it closed.
 */
import { lateGame } from '../lateGame';
import { onPage, tap } from './measure';

onPage('opening the world map, fully explored', 50, {
  async prepare(page) {
    await lateGame().toPage(page);
    await page.locator('.map-menu-btn').waitFor();
  },
  act: (page) => tap(page, '.map-menu-btn'),
  async undo(page) {
    await tap(page, '.map-win .win-close-title');
    await page.locator('.map-win').waitFor({ state: 'hidden' });
  },
});
