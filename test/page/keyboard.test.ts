import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { elementCfgs } from '../../src/core/tables';
import { settleHome } from '../../src/home/home';
import { addItem } from '../../src/items/bag';
import { newGame } from '../game';
import { drawn, openPage, tap } from './browser';

const whole = { width: 390, height: 797 };
const keyboard = 336;

/** Runs in the page: imitates a keyboard that lies over it, and scrolls it up until the field shows. */
function cover(keyboard: number) {
  const seen = visualViewport!;
  const height = innerHeight - keyboard;
  const isHidden = document.activeElement!.getBoundingClientRect().bottom > height;
  for (const [name, value] of Object.entries({ height, offsetTop: isHidden ? keyboard : 0 }))
    Object.defineProperty(seen, name, { value, configurable: true });
  seen.dispatchEvent(new Event('resize'));
}

/** How phones find room for a keyboard of that height, or of none. */
const phones: Record<string, (page: Page, keyboard: number) => Promise<void>> = {
  'makes the page smaller': (page, keyboard) =>
    page.setViewportSize({ ...whole, height: whole.height - keyboard }),
  'lies over the page': (page, keyboard) => page.evaluate(cover, keyboard),
};

/** Where a search is, what is typed, and what it finds first. */
const searches: [way: string[], text: string, found: string][] = [
  [[], '狼', '.monster'],
  [['物品'], '石', '.bag-item'],
  [['制作'], '石', '.entry'],
  [['系统', '图鉴'], '人', '.cybernet-item'],
  [['功能', '关键字搜索'], '耐久', '.ai-show-cy'],
  [['回家', '仓库'], '石', '[aria-label=仓库] .bag-item'],
  [['回家', '次元交易所'], ',', '.offer'],
];

/** Runs in the page: whoever searches may have read a long list to its end before. */
function scrollToEnd() {
  for (const box of document.querySelectorAll('.win:not([hidden]) *')) box.scrollTop = box.scrollHeight;
}

/** Runs in the page: whether an element is in sight as a whole, and nothing lies over it. */
function isSeen(element: Element) {
  const { top, bottom, left } = element.getBoundingClientRect();
  const { offsetTop, height } = visualViewport!;
  const isFree = (y: number) => element.contains(document.elementFromPoint(left + 20, y));
  return top >= offsetTop && bottom <= offsetTop + height && isFree(top + 2) && isFree(bottom - 2);
}

test.each(Object.entries(phones))('a search shows what it finds where the keyboard %s', async (_, open) => {
  const page = await openPage(whole);
  const play = newGame();
  for (const name of [...elementCfgs.keys()].slice(0, 300)) addItem(name, 1);
  settleHome();
  play.data.world.mapElements['10,10'].monsterList = ['狼'];
  Object.assign(play.data.world.home, { level: 5, store: play.data.bag.splice(0, 150) });
  await play.toPage(page);
  for (const [way, text, found] of searches) {
    for (const step of way) await tap(page, new RegExp(`^${step}`));
    await page.evaluate(scrollToEnd);
    await page.getByRole('searchbox').filter({ visible: true }).last().tap();
    await open(page, keyboard);
    await page.keyboard.type(text);
    await page.keyboard.press('Enter');
    await drawn(page);
    const first = page.locator(found).filter({ visible: true }).first();
    expect.soft(await first.evaluate(isSeen), way.join()).toBe(true);
    // The key has put the keyboard away, and it stays away.
    await open(page, 0);
    await drawn(page);
    expect.soft(await page.locator('input:focus').count(), way.join()).toBe(0);
    for (const _ of way) await page.evaluate('clickBack4hide()');
  }
});
