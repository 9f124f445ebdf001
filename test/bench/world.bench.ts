import { lateGame } from '../lateGame';
import { onPage } from './measure';

// The list of a fully explored world: 400 cells, each drawn anew with every opening.
onPage('open and close the world map', 50, {
  async prepare(page) {
    await lateGame().toPage(page);
    await page.locator('.map-menu-btn').waitFor();
  },
  async act(page) {
    await page.locator('.map-menu-btn').click();
    await page.locator('.map-win .win-close-title').click();
  },
});
