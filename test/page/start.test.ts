import { expect, test } from 'vitest';
import { openPage } from './browser';

test.each([{ fromFile: false }, { fromFile: true }])(
  'the built page starts, from a file too: %o',
  async (screen) => {
    const page = await openPage(screen);
    await expect.poll(() => page.locator('#app').innerText()).not.toBe('');
  },
);

test('the page runs no code but its own', async () => {
  const page = await openPage({ mayFail: true });
  const ran = await page.evaluate(() => {
    const button = document.createElement('div');
    button.innerHTML = '<img src="data:," onerror="window.ran = true">';
    document.body.append(button);
    return new Promise((resolve) => setTimeout(() => resolve('ran' in window), 100));
  });
  expect(ran).toBe(false);
});

test('the page brings its icons, for the home screen too', async () => {
  const page = await openPage();
  const icons = await page.evaluate(() =>
    Promise.all(
      [...document.querySelectorAll<HTMLLinkElement>('link[rel$=icon]')].map(async ({ href }) => {
        const image = new Image();
        image.src = href;
        await image.decode();
        return image.naturalWidth;
      }),
    ),
  );
  expect(icons).toEqual([expect.any(Number), 180]);
});
