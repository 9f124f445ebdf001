/*
 * Plays the game in a browser through what a screen reader would pass on: the accessible name of
 * the focused element and the text added to live regions. The first tests go by keyboard through
 * playByEar, whose press and hear share one buffer: press empties it before Enter, and hear drains
 * it afterwards, so a message belongs to the press before it. The later tests let a reader from
 * another module read phone pages. States built with newGame reach the page through toPage, in
 * some tests only halfway through.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { findOldestBrowser } from '../../scripts/oldest.mjs';
import { getCanRenderMonster } from '../../src/battle/autoKill';
import { settleHome } from '../../src/home/home';
import { createPiece } from '../../src/items/piece';
import { initNpc } from '../../src/residents/people';
import { newGame, type Play } from '../game';
import { drawn, letAllCome, openPage } from './browser';
import { startReader } from './reader';

/** Residents live far off: one might stand here by chance, and have the focus after a fight. */
function sendAway({ data }: Play) {
  // The list has to exist before the loop, which takes it for granted and would throw on
  // undefined.
  initNpc();
  for (const npc of data.world.npcs!) npc.location = [0, 0];
}

/** Runs in the page: hands on what a screen reader would say by itself. */
function listenToRegions() {
  // The roles log, status and alert make an element live without any aria-live, so both ways of
  // declaring a region are asked for.
  const regions = '[role=log], [role=status], [role=alert], [aria-live]';
  // Ancestors count too: a region inside a hidden or inert window says nothing. Without a region
  // the result is null or undefined, and the change is skipped.
  const isHeard = (region: Element | null | undefined) =>
    region && !region.closest('[hidden], [inert], [aria-hidden=true]');
  const observer = new MutationObserver((changes) => {
    for (const { target, addedNodes } of changes) {
      // The target may be the document itself, which is no Element and has no parent, so element
      // can be null from here on.
      const element = target instanceof Element ? target : target.parentElement;
      // The search starts at the changed parent. Text that arrives together with its own region
      // therefore isn't heard; the region has to stand there first.
      if (!isHeard(element?.closest(regions))) continue;
      for (const { textContent } of addedNodes) Reflect.get(window, 'hear')(textContent);
    }
  });
  // Watches the document because an init script runs before there is a body. Only added nodes are
  // noticed; a text node whose characters change in place makes no entry.
  observer.observe(document, { childList: true, subtree: true });
}

/**
 * A player who sees nothing and has only keys. He knows what a screen reader tells him: what he has come to
 * on the page, and what is written into a live region.
 */
async function playByEar(page: Page) {
  // Filled from the page at any moment, emptied by press and hear.
  const heard: string[] = [];
  await page.exposeFunction('hear', (text: string) => heard.push(text));
  // An init script takes effect with the next navigation, hence the reload. The function it calls
  // is exposed first, and both outlast later navigations.
  await page.addInitScript(listenToRegions);
  await page.reload();
  // Of the snapshot, here keeps the first line, the focused element itself. With the lines below
  // it, a focused dialog would match the names of the buttons inside it, and press would hit Enter
  // too early.
  const ear = {
    /** What he stands on. */
    here: async () => (await page.locator(':focus').ariaSnapshot()).split('\n')[0],
    /** Goes on from where he stands until he comes to this, and presses it. */
    async press(name: string) {
      await drawn(page);
      const passed = [await ear.here()];
      // The present place is looked at before the first Tab, so a name that already has the focus
      // is pressed without moving, and press returns 0.
      while (!passed.at(-1)!.includes(name)) {
        // Tab goes round and round, so a name that is nowhere would keep the loop running for
        // good. After 100 Tabs it gives up and lists what was passed.
        if (passed.length > 100) throw new Error(`${name} is not among ${passed.join()}`);
        await page.keyboard.press('Tab');
        passed.push(await ear.here());
      }
      // Drops what nobody has asked for, so that the next hear tells of this press alone.
      heard.length = 0;
      await page.keyboard.press('Enter');
      await drawn(page);
      return passed.length - 1;
    },
    /** What he is told of his last press. */
    async hear() {
      // Waits for the first message, then takes all that has come by then. Silence makes the poll
      // time out and fails the test.
      await expect.poll(() => heard.length).toBeGreaterThan(0);
      return heard.splice(0).join('\n');
    },
  };
  return ear;
}

test('a player who only listens finds into the world, gathers, crafts, eats and fights', async () => {
  const page = await openPage({ width: 1000 });
  // Playwright dismisses a dialog that has no listener, which would answer a question with no.
  page.on('dialog', (dialog) => void dialog.accept());
  const ear = await playByEar(page);
  for (const name of ['同意', '正常难度', '确认', '人类', '确认']) await ear.press(name);
  await expect.poll(ear.here).toContain('你是一位刚毕业的踏荒人');
  await ear.press('下一步');
  await ear.press('探索');
  expect(await ear.hear()).toContain('引导任务[探索]已完成');

  const play = newGame({
    level: 30,
    bag: { 木材: 5, 石头: 5, 烤肉: 2, 树枝: 9 },
    is: { hunger: 50, atk: 2 },
  });
  const { date, world } = play.data;
  // Puts exactly these two things in the cell, in this order, so that the berries stand beside the
  // grass once it is used up.
  world.mapElements['10,10'] = {
    elementList: ['草丛', '浆果丛'].map((name) => createPiece({ name })),
    monsterList: [],
    renderDates: { 草丛: date.getTime(), 浆果丛: date.getTime() },
    losts: [],
  };
  await play.toPage(page);
  expect(await ear.hear()).toContain('当前难度');

  // What is used up leads on to what stands beside it.
  for (let left = 3; left > 0; left--) {
    await ear.press('草丛');
    expect((await ear.hear()).match(/采集草丛,获得：纤维/g)).toHaveLength(1);
  }
  await expect.poll(ear.here).toContain('浆果丛');

  await ear.press('制作');
  await ear.press('木斧');
  await ear.press('制造');
  expect(await ear.hear()).toContain('制造了[木斧]*1');
  await ear.press('关闭');
  // The focus comes back to the button that opened the window, and the next press goes on from
  // there.
  await expect.poll(ear.here).toContain('制作');

  await ear.press('物品');
  await ear.press('烤肉');
  await ear.press('使用');
  expect(await ear.hear()).toContain('使用了[烤肉]*1');
  await ear.press('丢弃全部');
  // Of the 2 pieces one was eaten, so 1 is thrown away. The comparison is exact: nothing else may
  // be said with it.
  expect(await ear.hear()).toBe('丢弃1个[烤肉]。');
  await expect.poll(ear.here).toContain('树枝');
  await ear.press('关闭');

  const fight = newGame({ level: 30, is: { atk: 2 }, here: ['史莱姆'] });
  // Changes the state before toPage hands it over.
  sendAway(fight);
  await fight.toPage(page);
  expect(await ear.hear()).toContain('当前难度');
  // His own blow first, then the answer, then how both stand; nothing of the turns before.
  await ear.press('史莱姆');
  await expect.poll(ear.here).toContain('dialog "史莱姆"');
  await ear.press('空手');
  // A dot doesn't match a line break and hear joins messages with one, so this passes only if the
  // whole turn came as a single message.
  expect(await ear.hear()).toMatch(/^你使用\[空手\].* 史莱姆对你.* HP \d+，史莱姆 \d+。$/);
  let told = '';
  while (!told.includes('你战胜了史莱姆')) {
    // 0 means no Tab was needed: the focus has stayed on the attack from one turn to the next.
    expect(await ear.press('空手')).toBe(0);
    told = await ear.hear();
    expect(told.match(/你使用\[空手\]/g)).toHaveLength(1);
  }
  await expect.poll(ear.here).toMatch(/LV\d+|此地/);
});

test('a player who only listens flees, sleeps, trades and walks over the map', async () => {
  const page = await openPage({ width: 1000 });
  const ear = await playByEar(page);
  const play = newGame({ level: 30, is: { gold: 1_000_000 }, here: ['史莱姆'] });
  settleHome();
  sendAway(play);
  play.data.world.home.level = 6;
  Object.assign(play.data.world.showMap, { '10,10': 1, '11,10': 1 });
  await play.toPage(page);
  // Waits for the greeting, so that it can't come late and be taken for an answer to the next
  // press.
  await ear.hear();

  await ear.press('史莱姆');
  await ear.press('逃跑');
  expect(await ear.hear()).toMatch(/^逃跑成功/);
  await expect.poll(ear.here).toMatch(/LV\d+|此地/);

  // The dialogue lies over the window that opened with it, and is answered first.
  await ear.press('回家');
  await ear.press('次元金融所');
  await expect.poll(ear.here).toContain('dialog "这里的涨跌完全随机');
  await ear.press('确定');
  await expect.poll(ear.here).toContain('dialog "次元金融所"');
  await page.keyboard.press('Escape');
  await ear.press('床');
  await ear.press('休息8小时');
  expect(await ear.hear()).toContain('休息了8小时');
  await expect.poll(ear.here).toContain('床');
  await ear.press('次元交易所');
  await ear.press('买1个');
  expect(await ear.hear()).toMatch(/购买1个/);
  // One Escape closes one window, and the focus goes back one step each time: first to the
  // facility, then to the button that led home.
  await page.keyboard.press('Escape');
  await expect.poll(ear.here).toContain('次元交易所');
  await page.keyboard.press('Escape');
  await expect.poll(ear.here).toContain('回家');

  await ear.press('地图 M');
  for (let size = 0; size < 3; size++) await ear.press('放大');
  await ear.press('草原 10,10，你');
  await ear.press('草原 11,10');
  expect(await ear.hear()).toContain('前往了');
  // The mark 你 has moved on from 10,10 to 11,10, while 家 stays at 10,10.
  await expect.poll(ear.here).toContain('草原 11,10，你');
  await ear.press('草原 10,10，家');
  await page.keyboard.press('Escape');
  // From 10,10 he goes right to 11,10, which puts the home on his left for the last press.
  await ear.press('右：草原');
  await ear.press('小地图');
  await ear.press('关闭小地图，家在10,10');
  await ear.press('左：草原，家');
});

test('automatic fights are silent until they end, and Esc does nothing but end them', async () => {
  const page = await openPage({ width: 1000 });
  const ear = await playByEar(page);
  const is = { hunger: 5000, maxHunger: 5000, water: 5000, maxWater: 5000, atk: 1000, def: 1000 };
  const play = newGame({ is: { ...is, dlcAutoKillMonster: true }, here: ['狼'] });
  const [, ...monsters] = getCanRenderMonster();
  await play.toPage(page);
  await ear.hear();
  await ear.press('自动');
  for (const choice of [...monsters, '普通攻击', '确定']) await ear.press(choice);
  expect(await ear.hear()).toBe('自动打怪开始，按Esc键或点任意按钮停止。');
  await page.getByText('本次自动打怪统计').waitFor();
  // Sent straight to the page, since ear.press would empty the buffer. Anything said during the
  // fights would still be in it, and the match below, bound to the start, would fail.
  await page.keyboard.press('Escape');
  expect(await ear.hear()).toMatch(/^因为按了Esc键停止自动打怪。/);
});

const oldest = await findOldestBrowser();
/**
 * The table is needed while the tests are being collected, hence the await at top level. Without
 * an old browser one row remains, and its old is undefined.
 */
const phones = [['new'], ...(oldest ? [['old', oldest]] : [])];

test.each(phones)(
  'a reader on a %s phone tells the way to the first home, what comes and what is low',
  async (_, old) => {
    const page = await openPage({ old });
    page.on('dialog', (dialog) => void dialog.accept());
    const reader = await startReader(page);
    for (const name of ['同意', '正常难度', '确认', '人类', '确认', '下一步']) await reader.press(name);
    await reader.press('安家');
    await expect.poll(reader.hear).toContain('引导任务[安家]已完成');
    await reader.press('回家');
    await expect.poll(reader.read).toContain('家(等级0)');

    // Both values start at 21 and are expected at 19 after one exploration, together with the
    // warning. Either ending of that message will do.
    await newGame({ level: 30, is: { hunger: 21, water: 21 } }).toPage(page);
    await expect.poll(reader.read).toEqual(expect.arrayContaining(['饥饿 21/100', '水分 21/100']));
    // What isn't drawn isn't read either.
    expect((await reader.read()).filter((words) => words === '小地图')).toHaveLength(1);
    await reader.press('探索');
    await expect.poll(reader.hear).toMatch(/注意：饥饿 19，水分 19。 (这里有|没有新的发现)/);
    expect((await reader.read()).join()).toContain('引导任务[探索]已完成');
    await reader.press('右：草原');
    await expect.poll(reader.hear).toMatch(/前往了\[草原\]。.*这里有/);
  },
);

test('a reader on a phone can stop an automatic fight, and stays with the enemy', async () => {
  const page = await openPage();
  await letAllCome(page);
  const reader = await startReader(page);
  // Monsters leave the strong alone, and never come distorted.
  await newGame({ level: 30, is: { atk: 0, def: 1000, dlcAutoKillMonster: true }, here: ['狼'] }).toPage(
    page,
  );
  for (const name of ['自动', '狼', '普通攻击', '确定']) await reader.press(name);
  // The way to stop has to be the first thing read, and the enemy the second.
  await expect.poll(async () => (await reader.read()).slice(0, 2)).toEqual(['停止自动打怪', '狼']);
  await reader.press('停止自动打怪');
  await expect.poll(reader.hear).toContain('停止自动打怪');
  await expect.poll(() => page.locator(':focus').getAttribute('aria-label')).toContain('狼');
});

test('an entry of the codex begins at its heading, and the way back ends where it was in the list', async () => {
  const page = await openPage();
  const reader = await startReader(page);
  await newGame().toPage(page);
  const here = () => page.locator(':focus').innerText();
  for (const name of ['系统', '图鉴', '地形', '草原']) await reader.press(name);
  await expect.poll(here).toBe('草原');
  // The entry in the list and the heading have the same text, so the class has to tell them apart.
  // On the way back the focus must be on the entry again.
  expect(await page.locator(':focus').getAttribute('class')).not.toContain('cybernet-item');
  await reader.press('返回地形列表');
  await expect.poll(() => page.locator('.cybernet-item:focus').innerText()).toBe('草原');
});
