/*
 * Leads a player through a temple, to an Old God and to the altars at home, once to check what
 * happens and once to look for layout faults on a small phone. Both tests load the game that
 * gather builds, where the temple and the summoned god share the place [10,10]. In the first test
 * the order matters: the goddess's task and shop come before the turn to the other god, after
 * which her temple refuses the player.
 */
import { expect, test } from 'vitest';
import { rituals } from '../../src/core/tables';
import { createTemple } from '../../src/deities/temples';
import { settleHome } from '../../src/home/home';
import { addItem } from '../../src/items/bag';
import { newGame } from '../game';
import { facility, findFaults, openPage, shut, tap, told } from './browser';

const god = '外神·尼亚尔拉托提普';

/** Home in a temple of the goddess, in the second playthrough, where an Old God was called. */
function gather() {
  const play = newGame({
    level: 100,
    bag: { 草药: 25, 脑瘤: 20, 石矛: 1 },
    is: { order: 2, atk: 1000, maxWeight: 1000 },
  });
  play.data.deitys = {
    水之女神: { godFavor: 0, belief: 0 },
    狩猎之神: { godFavor: -999_999_999, belief: -999_999_999 },
  };
  const temple = createTemple('水之女神', 0);
  // A fixed task in place of whatever createTemple gave: it asks for 20 of the 25 草药, and is
  // handed in before the shop is visited.
  temple.task = { type: 'get', name: '献祭草药', item: '草药', num: 20, godFavor: 10, belief: 10 };
  // Temples are kept by the index of the world, then by 'x,y'. The second one lies apart, at
  // [3,4].
  play.data.temples = { 0: { '10,10': temple, '3,4': createTemple('狩猎之神', 0) } };

  settleHome();
  play.data.cthulhuData = {
    ritual: [...rituals.keys()],
    gods: { [god]: { interest: 20, belief: false, summon: { worldIndex: 0, location: [10, 10] } } },
  };
  // Takes the amounts from the table itself, so the bag still covers the ritual when its needs are
  // changed.
  for (const [name, num] of Object.entries(rituals.get('克苏鲁的献祭仪式')!.need)) addItem(name, num);
  play.held('石矛').level = 91;
  return play;
}

test('serve a goddess, turn to another god, and be sent away', async () => {
  const page = await openPage();
  page.on('dialog', (dialog) => void dialog.accept());
  await gather().toPage(page);
  await page.locator('.thing.temple-map').tap();
  await tap(page, '神谕任务');
  await tap(page, '提交');
  await told(page).toContain('完成任务献祭草药');
  await tap(page, '神恩商店');
  await page.locator('.offer', { hasText: '水之女神回城卷' }).getByText('买10个').tap();
  await told(page).toContain('购买了水之女神回城卷*10');
  // What can't be paid looks like it, and still says why.
  await page.locator('.offer', { hasText: '神血' }).getByText('买1个').tap();
  await told(page).toContain('神眷不足');
  await shut(page, 'deity-shop');
  await shut(page, 'temple');

  await page.locator('.thing.cthulhu-god').tap();
  await tap(page, '献上信仰');
  // The interest of 20 is the one set in gather: the turn to this god changes belief and leaves
  // interest as it was.
  await expect.poll(() => page.locator('.interest').innerText()).toMatch(/信仰\s*兴趣值：20 \/ 80/);
  await shut(page, 'cthulhu-god-win');
  await page.locator('.thing.temple-map').tap();
  await tap(page, '神谕任务');
  // The same button led to the task before. Now belief lies with the other god, and the answer is
  // a refusal.
  await told(page).toContain('滚开，异端！');
  await tap(page, /^摧毁神殿/);
  await expect.poll(() => page.locator('.thing.temple-map').count()).toBe(0);

  await tap(page, '回家');
  await facility(page, '古神祭坛');
  await page.locator('.offer', { hasText: '脑瘤' }).getByText('献祭').tap();
  await shut(page, 'cthulhu-altar');
  await facility(page, '扭曲熔炉');
  await page.locator('.warp-smelter .bag-item').tap();
  await tap(page, '祈祷');
  await told(page).toContain('扭曲成功');
  // The next prayer is for whatever is chosen then.
  expect(await page.locator('.warp-smelter .bag-item[aria-pressed="true"]').count()).toBe(0);
});

test('a thumb finds its way among gods on the smallest phone', async () => {
  const page = await openPage({ width: 320, height: 568 });
  await gather().toPage(page);
  const look = async (place: string) => {
    // findFaults runs inside the page and must come back empty. The place goes into the message,
    // as look is called for several windows.
    expect(await page.evaluate(findFaults), place).toEqual([]);
  };
  await page.locator('.thing.temple-map').tap();
  await tap(page, '神恩商店');
  await look('shop');
  await shut(page, 'deity-shop');
  await tap(page, '神谕任务');
  await look('oracle');
  await shut(page, 'task-win');
  await shut(page, 'temple');
  await page.locator('.thing.cthulhu-god').tap();
  await look('god');
  await shut(page, 'cthulhu-god-win');
  await tap(page, '回家');
  await facility(page, '仪式台');
  await tap(page, '克苏鲁的献祭仪式');
  await look('rituals');
  await shut(page, 'ritual');
  await facility(page, '古神祭坛');
  await look('altar');
  await shut(page, 'cthulhu-altar');
  await shut(page, 'home');
  await tap(page, /^任务/);
  await page.getByRole('tab', { name: '神灵' }).tap();
  await look('tasks');
});
