/*
 * Plays one errand through from first meeting to payment on a 320 by 568 page, with a single
 * resident placed beforehand. What he asks for is also what he sells, so the player can accept,
 * buy from him, leave, travel back and hand it over. Between the steps findFaults runs in the page
 * and must come back empty.
 */
import { expect, test } from 'vitest';
import { createNewNpc } from '../../src/residents/people';
import { newGame } from '../game';
import { findFaults, openPage, shut, tap, told } from './browser';

test('on the smallest phone: meet somebody, take his errand, buy what he asks for, be paid', async () => {
  const page = await openPage({ width: 320, height: 568 });
  // Without a listener Playwright would dismiss the dialogs, which answers no to a question.
  page.on('dialog', (dialog) => void dialog.accept());
  const play = newGame({ bag: { 石矛: 2, 小型传送阵: 1 } });
  const npc = createNewNpc('冒险者');
  Object.assign(npc, {
    name: '冒险者克里斯蒂娜',
    type: '冒险者',
    camp: '中立',
    location: [10, 10],
    items: { 地穴领主之爪: 5, '护身符：打捞者': 1 },
  });
  npc.task = {
    type: '收集',
    target: '地穴领主之爪',
    need: 3,
    now: 0,
    exp: 2500,
    gold: 0,
    evil: -3,
    text: '我缺一点地穴领主之爪，你要是顺路，劳烦带给我。',
    isLoopTask: false,
    index: 1,
    over: false,
    geted: false,
  };
  // He takes the place of all other residents, so the names tapped below can mean nobody else.
  play.data.world.npcs = [npc];
  play.data.gold = 1_234_567;
  await play.toPage(page);
  const check = async () => {
    expect(await page.evaluate(findFaults)).toEqual([]);
  };

  await tap(page, '冒险者克里斯蒂娜');
  expect(await page.locator('.npc-says').innerText()).toBe(npc.text);
  await check();
  await tap(page, '任务');
  // Where the errand is accepted its reward will stand, not its refusal.
  const place = async (name: string) => {
    await page.evaluate(() => rest());
    return page.getByRole('button', { name }).boundingBox();
  };
  const accepted = await place('领取任务');
  await tap(page, '领取任务');
  await expect.poll(() => page.locator('.npc-task-win').innerText()).toContain('完成情况：0/3');
  await check();
  await shut(page, 'npc-task-win');

  await tap(page, '交易');
  // All five claws are bought although three are asked for; the offer then reads 已买完, and the
  // reward takes three.
  await page.locator('.offer', { hasText: '地穴领主之爪' }).getByText('买全部').tap();
  await page.locator('.offer', { hasText: '已买完' }).waitFor();
  await check();
  await page.getByRole('tab', { name: '出售' }).tap();
  await check();
  await shut(page, 'npc-shop-win');
  await tap(page, '关闭');

  await page.locator('.show-task').tap();
  await page.getByRole('tab', { name: 'NPC' }).tap();
  await check();
  await tap(page, '传送');
  await tap(page, /^冒险者克里斯蒂娜/);
  await tap(page, /^任务/);
  expect(await place('领取奖励')).toEqual(accepted);
  await tap(page, '领取奖励');
  await told(page).toContain('交出了地穴领主之爪*3');
  await expect.poll(() => page.locator('.npc-task').count()).toBe(0);

  await tap(page, '攻击');
  await expect.poll(() => page.locator('.battle').innerText()).toContain('冒险者克里斯蒂娜');
});
