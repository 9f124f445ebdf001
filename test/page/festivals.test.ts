/*
 * Follows one player through a festival on three screens: he starts it with an item, reads its
 * page, looks up another festival in the codex and buys in the festival shop. At each stop
 * findFaults runs in the page and has to return an empty list. The windows are shut between the
 * parts, so that the next tap reaches the main screen.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { settleHome } from '../../src/home/home';
import { newGame } from '../game';
import { findFaults, openPage, tap } from './browser';

/** Closes one window after the other. */
async function shutAll(page: Page) {
  const open = page.locator('.win:not([hidden]) .win-close-title');
  // Counts anew after each tap and waits until there are fewer, so that a window still closing
  // isn't tapped twice. With none open the loop doesn't run.
  for (let count = await open.count(); count; count = await open.count()) {
    await open.last().tap();
    await expect.poll(() => open.count()).toBeLessThan(count);
  }
}

async function use(page: Page, item: string) {
  await page.locator('.bag-item', { hasText: item }).tap();
  await tap(page, /^使用/);
}

test.each([
  { width: 390, height: 844, dark: false },
  { width: 390, height: 844, dark: true },
  { width: 320, height: 568, dark: false },
])('a hyper elf holds the spring festival, reads of it and shops on %j', async (screen) => {
  const page = await openPage(screen);
  page.on('dialog', (dialog) => void dialog.accept());
  const look = async (place: string) => {
    // The place is the message of the assertion, and tells at which stop a fault turned up.
    expect(await page.evaluate(findFaults), place).toEqual([]);
  };
  const play = newGame({ race: '超维精灵', level: 30, bag: { '技能石：超维计时': 1, 大红包: 300 } });
  settleHome();
  await play.toPage(page);

  await tap(page, '物品');
  await use(page, '技能石：超维计时');
  await look('choice');
  await tap(page, /^春节活动/);
  // The page comes back with it, whatever is held today.
  await page.locator('.festival', { hasText: '春节' }).tap();
  await expect.poll(() => page.locator('.common-win').innerText()).toContain('野菜丛：草原，丘陵，河滩');
  await look('page');
  await shutAll(page);

  await tap(page, '系统');
  await tap(page, /^图鉴/);
  await page.getByRole('tab', { name: '说明' }).tap();
  await page.getByPlaceholder('输入关键字搜索').fill('节日');
  await page.locator('.cybernet-item', { hasText: '节日活动' }).tap();
  await look('list');
  await page.getByRole('button', { name: /^端午节活动/ }).tap();
  await expect.poll(() => page.locator('.common-win').innerText()).toContain('箕水豹：湖泊');
  await shutAll(page);

  await tap(page, '回家');
  await page.locator('.facility', { hasText: '节日商店' }).tap();
  await page.locator('.offer', { hasText: '福' }).getByText('买10', { exact: true }).tap();
  // Ten at 20 each take 200 of the 300, which leaves the 100 shown after the price.
  await expect.poll(() => page.locator('.festival-shop').innerText()).toContain('大红包：20/100');
  await look('shop');
});
