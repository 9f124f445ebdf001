/*
 * Checks that long play doesn't make the page hold ever more nodes and memory. One page is played
 * for 1,000 taps and measured, then for 19,000 more and measured again, with a wait for saving
 * before each reading. The first reading sets the budget for the second.
 */
import type { Page } from 'playwright-core';
import { lateGame } from '../lateGame';
import { atMost, begin, onPhone, report, untilSaved } from './measure';

/** Plays on and looks into windows, as many taps as asked for; each one is drawn. Runs in the page. */
async function wander(taps: number) {
  const round = '探索 物品 × 制作 × 地图 × 系统 图鉴 怪物 物品 说明 × × 功能 成就 × ×'.split(' ');
  // Draws at once, without waiting for the screen.
  window.requestAnimationFrame = (draw) => window.setTimeout(draw, 0, 0);
  // The 18 labels repeat: tap 20 takes label 20 % 18 = 2, a × that closes the topmost window. A
  // label that no button there starts with is passed over silently.
  for (let tap = 0; tap < taps; tap++) {
    const label = round[tap % round.length];
    const top = [...document.querySelectorAll('.win:not([hidden])')].at(-1);
    const buttons = [...(top ?? document).querySelectorAll<HTMLElement>('button')];
    if (label === '×') top?.querySelector<HTMLElement>('.win-close-title')?.click();
    else buttons.find(({ textContent }) => textContent?.trim().startsWith(label))?.click();
    // Gives way to the page's other timers, among them the draws asked for above.
    await new Promise((next) => setTimeout(next));
  }
}

const prepare = (page: Page) => {
  const play = lateGame();
  Object.assign(play.data, { hunger: 1e9, water: 1e9, maxHunger: 1e9, maxWater: 1e9 });
  return begin(play, page);
};
onPhone('a long evening', prepare, async (page, thread) => {
  const heldAfter = async (taps: number) => {
    await page.evaluate(wander, taps);
    await untilSaved(page);
    return thread.held();
  };
  const early = await heldAfter(1000);
  const late = await heldAfter(19_000);
  // Allows a tenth more, rounded up: 1,234 nodes early on permit 1,358 later.
  const asBefore = (before: number, unit: string) => atMost(Math.ceil(before * 1.1), unit);
  report('held after 20,000 taps, about as after 1,000', late.nodes, 'nodes', asBefore(early.nodes, 'nodes'));
  report('held after 20,000 taps, about as after 1,000', late.memory, 'MB', asBefore(early.memory, 'MB'));
});
