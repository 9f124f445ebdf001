import { onPage } from './measure';

onPage('start to first tap', 1500, {
  act: async (page) => {
    await page.reload();
    await page.locator('#app > *').first().waitFor();
  },
});
