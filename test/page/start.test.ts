/*
 * Drives the built page in a browser through Playwright, with vitest as the runner. Each test
 * opens a page of its own and looks at what that page does by itself: that it fills with text,
 * greets a new player, refuses foreign script, decodes its icons and delays its cover.
 */
import { expect, test } from 'vitest';
import { openPage, tap, told } from './browser';

test.each([{ fromFile: false }, { fromFile: true }])(
  'the built page starts, from a file too: %o',
  async (screen) => {
    const page = await openPage(screen);
    await expect.poll(() => page.locator('#app').innerText()).not.toBe('');
  },
);

test('a new game begins with the gift of the day and the hint at the first tasks', async () => {
  const page = await openPage({ today: '2025-12-25' });
  for (const name of ['同意', /^正常难度/, /^确认/, '人类', /^确认/]) await tap(page, name);
  await expect.poll(() => page.locator('.alert-win').innerText()).toContain('圣诞节快乐！请收下节日礼物');
  await told(page).toContain('查看引导任务');
  await tap(page, '确定');
  await tap(page, '下一步');
});

test('the page runs no code but its own', async () => {
  const page = await openPage({ mayFail: true });
  const ran = await page.evaluate(() => {
    const button = document.createElement('div');
    button.innerHTML = '<img src="data:," onerror="window.ran = true">';
    document.body.append(button);
    // An image reports its failure later, not while the markup is set, so the handler gets 100 ms
    // to run before the answer is read.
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
  // Two icon links in the order of the document: the first of any width, the second 180 pixels
  // wide.
  expect(icons).toEqual([expect.any(Number), 180]);
});

test('what covers the page while a save is read takes no tap before it can be seen', async () => {
  const page = await openPage();
  const isVisible = await page.evaluate(async () => {
    const cover = document.querySelector<HTMLElement>('.start-warning')!;
    cover.hidden = false;
    const isShown = () => getComputedStyle(cover).visibility === 'visible';
    // Read before the animations are awaited; afterwards it would be true as well.
    const atOnce = isShown();
    await Promise.all(cover.getAnimations().map((animation) => animation.finished));
    return [atOnce, isShown()];
  });
  expect(isVisible).toEqual([false, true]);
});
