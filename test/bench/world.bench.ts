import { lateGame } from '../lateGame';
import { onPage, tap } from './measure';

onPage('opening the world map, fully explored', 50, {
  async prepare(page) {
    await lateGame().toPage(page);
    await page.locator('.map-menu-btn').waitFor();
  },
  act: (page) => tap(page, '.map-menu-btn'),
  undo: (page) => tap(page, '.map-win .win-close-title'),
});
