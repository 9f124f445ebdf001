import { lateGame } from '../lateGame';
import { onPage } from './measure';

onPage('start to first tap', 1500, {
  act: async (page) => {
    await page.reload();
    await page.locator('#app > *').first().waitFor();
  },
});

const inPlay = '.menu:visible';

onPage('start to first tap of a late game', 1500, {
  prepare: (page) => lateGame().toPage(page),
  act: async (page) => {
    await page.reload();
    await page.locator(inPlay).waitFor();
  },
});

/** The button that writes the game record, and nothing else. */
onPage('saving a late game', 60, {
  async prepare(page) {
    const play = lateGame();
    play.data.dlcHandSave = true;
    await play.toPage(page);
    await page.locator(inPlay).waitFor();
  },
  async act(page) {
    await page.locator('.hand-save-btn').click();
    await page.waitForTimeout(400);
  },
});
