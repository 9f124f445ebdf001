/*
 * Works the task window and the companion by touch, on a page loaded from a prepared game. The
 * first test takes two awards in a row and then picks another task. The second keeps one companion
 * object throughout: it goes into play.data, is changed from the test and reaches the page by a
 * second toPage. The friendliness shown beside her name is the measure of what a meal or a gift
 * did.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { createEduRole } from '../../src/companion/companion';
import { newGame } from '../game';
import { openPage, told } from './browser';

const text = (page: Page, where: string) => page.locator(where).innerText();

test('the task window shows what is next, and an award is one tap away', { timeout: 60_000 }, async () => {
  const page = await openPage({ width: 320, height: 568 });
  const play = newGame({ is: { overTask: ['103', '106'] } });
  await play.toPage(page);
  await page.locator('.show-task').tap();
  await page.getByRole('button', { name: '领取奖励' }).tap();
  await told(page).toContain('你完成了引导任务[拔草],获得[木斧*1]');
  await expect.poll(() => text(page, '.guide-detail h3')).toBe('制作');
  await page.getByRole('button', { name: '领取奖励' }).tap();
  await expect.poll(() => text(page, '.guide-detail h3')).toBe('关键字搜索进行中');
  await page.locator('.guide-task', { hasText: '拆分属性栏' }).tap();
  await expect.poll(() => text(page, '.guide-detail h3')).toBe('拆分属性栏');
  // On so low a screen the detail must still begin more than 50 pixels down, and not be scrolled
  // out at the top.
  const top = await page.locator('.guide-detail').boundingBox();
  expect(top!.y).toBeGreaterThan(50);
});

test('a stranger is heard out, fed and taken along by thumb', { timeout: 60_000 }, async () => {
  const page = await openPage({ dark: true });
  const play = newGame({ bag: { 烤肉: 3 } });
  play.data.world.home.location = [10, 10];
  const edu = { ...createEduRole(), name: '缇雅', likeFood: ['烤肉'] };
  play.data.edu = edu;
  await play.toPage(page);
  await page.locator('.thing.edu').tap();
  expect(await text(page, '.say-win-title')).toBe('你……你好，我叫缇雅');
  for (let i = 0; i < 3; i++) await page.locator('.say-win-next').tap();
  await page.locator('.say-win-ok').tap();
  await expect.poll(() => text(page, '.edu-name')).toContain('(一般：200)');

  // edu is the same object that play.data holds, so the change reaches the game; the page sees it
  // after toPage.
  Object.assign(edu, { isInit: false, friendliness: 900, hunger: 50 });
  await play.toPage(page);
  await page.locator('.thing.edu').tap();
  await page.locator('.edu-win .food').tap();
  await page.locator('.edu-items-win .entry', { hasText: '烤肉' }).tap();
  await page.getByRole('button', { name: '给予' }).tap();
  await page.locator('.say-win-ok').tap();
  // A liked meal adds 5 to the 900 set above, and that food becomes known while two others stay
  // hidden.
  await expect.poll(() => text(page, '.edu-name')).toContain('(亲密：905)');
  expect(await text(page, '#edu-like-food')).toBe('喜欢：烤肉，???，???');

  await page.locator('.edu-win .gift').tap();
  await page.locator('.edu-items-win .entry', { hasText: '烤肉' }).tap();
  await page.getByRole('button', { name: '给予' }).tap();
  await page.locator('.say-win-ok').tap();
  // What she likes to eat she keeps as a present, and doesn't enjoy it as food.
  expect(await text(page, '.edu-name')).toContain('(亲密：905)');

  // With no listener Playwright dismisses a dialog, which answers a question with no. So this must
  // stand before the tap on follow.
  page.on('dialog', (dialog) => dialog.accept());
  await page.locator('.edu-win .follow').tap();
  for (let i = 0; i < 6; i++) await page.locator('.say-win-next').tap();
  await page.locator('.say-win-ok').tap();
  await expect.poll(() => text(page, '.edu-win .follow')).toBe('取消跟随');
});
