/*
 * Goes through one visit to an endless dungeon: the portal, a fight won, a flight from the next
 * one, and the way out with its reward. The player's values are raised beforehand so far that one
 * bare-handed attack is to win.
 */
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { openPage } from './browser';

test('the portal leads into an endless dungeon; a win there makes its monster stronger, and leaving pays', async () => {
  const page = await openPage();
  const play = newGame({ level: 90, bag: { 时空碎片: 1, '位面坐标：后院': 1 } });
  const { data } = play;
  // Used before the page loads, so that the portal already offers 后院.
  play.use('位面坐标：后院');
  Object.assign(data, { hp: 90_000, maxHp: 90_000, atk: 90_000, def: 9000 });
  // Spreading the old home keeps its other fields. [10,10] is also where the player must stand
  // again at the end.
  Object.assign(data.world, {
    nextPoint: [0, 0],
    home: { ...data.world.home, location: [10, 10], level: 3 },
  });
  await play.toPage(page);
  const tap = (name: string | RegExp) => page.getByRole('button', { name }).first().tap();

  await tap(/^回家/);
  await tap(/传送门/);
  await tap(/^传送：后院/);
  await page.locator('.say-win').getByText('无限副本').waitFor();
  await page.locator('.say-win button').last().tap();
  await tap(/^赤土龙龟 \(LV1\)/);
  await page.locator('.battle').getByText('空手').tap();
  // The win raised the monster from LV1 to LV2; fleeing this time leaves it at a single win.
  await tap(/^赤土龙龟 \(LV2\)/);
  await page.locator('.battle').getByText('逃跑').tap();
  await page.locator('.leave-dungeon').tap();
  await expect.poll(() => page.locator('.body-log').innerText()).toContain('你在后院中获得了');
  await expect.poll(() => page.locator('.map-name').innerText()).toContain('[10,10]');
});
