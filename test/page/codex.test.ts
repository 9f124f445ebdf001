/*
 * Reads the codex window as a player would: picks a type, searches, opens an entry, follows links
 * and goes back. All but the last two tests start from openCodex, and chooseType waits for the
 * chosen tab, so that later lookups meet the new list. Long lists are drawn piece by piece, which
 * is why seeEnd is polled before an entry far down is looked for. Much here is about where the
 * reader lands after a step back. The last two tests look at rewards and statistics instead.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { newGame } from '../game';
import { drawn, findFaults, hit, inOneRow, openPage } from './browser';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();
async function chooseType(page: Page, name: string) {
  await page.getByRole('tab', { name, exact: true }).click();
  // The name goes into a pattern with both ends fixed, because hasText alone accepts a part of a
  // longer title. It is not escaped, so it must hold no characters that mean something in a
  // pattern.
  await page.locator('.cybernet .tab-head.active', { hasText: new RegExp(`^${name}$`) }).waitFor();
}
/** Scrolls to the end of what is drawn of a list. Whether that is all of it. */
const seeEnd = (list: Locator) =>
  list.evaluate((element) => {
    // Looks for the mark in the same call as the scroll, so the answer stays false while there is
    // more to draw. Callers poll it, and each try brings the next part into reach.
    element.scrollTo(0, element.scrollHeight);
    return element.querySelector('.near-end') === null;
  });
const article = (page: Page) => page.locator('.cybernet-body');

async function openCodex(page: Page) {
  await press(page, '系统');
  await press(page, /^图鉴/);
  await page.locator('.cybernet .tab-head').first().waitFor();
}

test('a name is looked up, and leads on to others', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await openCodex(page);
  // No race is called that, but the text of one may say it: all of them are there to be read.
  await page.getByPlaceholder('输入关键字搜索').fill('火球');
  const text = page.locator('.cybernet .race-text').first();
  await expect.poll(() => text.boundingBox().then((box) => box?.width)).toBeGreaterThan(300);
  await chooseType(page, '怪物');
  await page.getByPlaceholder('输入关键字搜索').fill('史莱姆');
  await page.locator('.cybernet-item[data-name="史莱姆"]').click();
  await expect.poll(() => article(page).innerText()).toContain('主动攻击概率：');
  await article(page).locator('[data-name="粘液"]').first().click();
  await expect.poll(() => article(page).innerText()).toContain('怪物掉落：');

  page.on('dialog', (dialog) => void dialog.accept());
  await press(page, '标记为垃圾');
  await page.getByRole('button', { name: '取消标记为垃圾' }).waitFor();
  // The second tap doesn't hit the type that comes to lie there.
  const back = (await page.getByRole('button', { name: /返回.*列表/ }).boundingBox())!;
  // The point comes from the box measured while the button was still there. A box at x 20, y 600,
  // 80 wide and 40 high gives 40, 620. Were a type hit there, the list could change and 粘液 would
  // no longer be in it.
  await inOneRow(page, () => hit(page, back.x + back.width / 4, back.y + back.height / 2, 2));
  await expect.poll(() => page.locator('.cybernet-item').allInnerTexts()).toContain('粘液');
  await press(page, '清空');
  await chooseType(page, '说明');
  await press(page, 'DLC');
  await article(page).getByText('寒冬凛冽').click();
  await expect.poll(() => page.locator('.common-win').innerText()).toContain('永远是冬季');
});

test.each([
  { type: '镶嵌物', name: '碎裂的黄宝石', says: /镶嵌属性：\s*耐久：\s*20/ },
  { type: '物品', name: '贤者之石', says: /吸引值：\s*0\s*配方/ },
])('$name says what it gives, and has no title above nothing', async ({ type, name, says }) => {
  const page = await openPage();
  await newGame().toPage(page);
  await openCodex(page);
  await chooseType(page, type);
  await page.getByPlaceholder('输入关键字搜索').fill(name);
  await page.locator(`.cybernet-item[data-name="${name}"]`).click();
  // Just white space may stand between a title and its first value, or between the 0 and the next
  // title. A title with nothing under it would break the match.
  await expect.poll(() => article(page).innerText()).toMatch(says);
});

test('the way back leads from entry to entry, and no link leaves a search behind', async () => {
  const page = await openPage({ height: 640 });
  await newGame().toPage(page);
  const heading = () => article(page).locator('h2').innerText();
  const readTo = () => article(page).evaluate((element) => element.scrollTop);
  const field = page.getByPlaceholder('输入关键字搜索');
  await openCodex(page);
  await chooseType(page, '怪物');
  await field.fill('史莱姆');
  await page.locator('.cybernet-item[data-name="史莱姆"]').click();
  await article(page).locator('[data-name="粘液"]').first().click();
  await expect.poll(heading).toBe('粘液');
  await article(page).locator('[data-name="史莱姆"]').first().click();
  await expect.poll(heading).toBe('史莱姆');
  // Three entries were opened, 史莱姆, 粘液 and 史莱姆 again, so it takes two steps to the first one, a
  // third to the list and a fourth to close the window. Waiting for the heading keeps a step from
  // starting before the last has ended.
  await page.goBack();
  await expect.poll(heading).toBe('粘液');
  await page.goBack();
  await expect.poll(heading).toBe('史莱姆');
  // There he read on where the link stands.
  await expect.poll(readTo).toBeGreaterThan(100);
  await page.goBack();
  await expect.poll(() => field.inputValue()).toBe('史莱姆');
  await page.goBack();
  await page.locator('.cybernet').waitFor({ state: 'hidden' });

  // From another window, a link leads to a page whose list is whole.
  await page.locator('.system .win-close-title').click();
  await press(page, '任务');
  await page.locator('.guide-task', { hasText: 'DLC' }).click();
  await page.locator('.guide-detail .to-cybernet').first().click();
  await press(page, /返回.*列表/);
  // The search was left at 史莱姆 above. The link must not bring it back, or the list would be cut
  // down to what matches.
  expect(await field.inputValue()).toBe('');
  await expect.poll(() => page.locator('.cybernet-item').count()).toBeGreaterThan(20);
  await page.goBack();
  await page.locator('.cybernet').waitFor({ state: 'hidden' });
  await page.locator('.task-data').waitFor();
});

test('a list stays where its reader left it, whatever links he follows from there', async () => {
  const page = await openPage({ height: 640 });
  await newGame().toPage(page);
  await openCodex(page);
  await chooseType(page, '种族');
  const list = page.locator('.cybernet-items');
  const getPlace = () => list.evaluate((element) => element.scrollTop);
  await list.locator('.cybernet-item').nth(24).click();
  // Measured after the click, because the click itself scrolls the entry into view. In so low a
  // window the 25th entry is expected to lie more than 100 pixels down.
  const place = await getPlace();
  expect(place).toBeGreaterThan(100);
  await article(page).locator('[data-name^="技能石"]').first().click();
  await page.getByRole('button', { name: '返回技能列表' }).waitFor();
  await page.goBack();
  await press(page, '返回种族列表');
  await page.getByPlaceholder('输入关键字搜索').waitFor();
  expect(await getPlace()).toBe(place);

  await expect.poll(() => seeEnd(list)).toBe(true);
  await drawn(page);
  // A browser limits scrollTop to the height there is. If the list came back with just its first
  // part drawn, this place couldn't be reached again.
  const end = await getPlace();
  await list.locator('.cybernet-item').last().click();
  await press(page, '返回种族列表');
  await page.getByPlaceholder('输入关键字搜索').waitFor();
  expect(await getPlace()).toBe(end);
});

test('in a long list keys go on at the entry that was read last, the only one marked', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await openCodex(page);
  await chooseType(page, '物品');
  const list = page.locator('.cybernet-items');
  const read = async (name: string) => {
    // The same name can stand in the list and in an article; last() takes the one later in the
    // document. Focus on the heading shows that the article is open.
    await page.locator(`.cybernet [data-name="${name}"]`).last().click();
    await page.locator('h2:focus', { hasText: name }).waitFor();
  };
  const isMarked = async (name: string) => {
    await page.locator(`:focus[data-name="${name}"]`).waitFor();
    // Focus alone could leave the mark of an earlier entry standing beside the new one, so the
    // marks are counted too.
    expect(await list.locator('.active').count()).toBe(1);
  };
  await expect.poll(() => seeEnd(list)).toBe(true);
  await read('真实神格');
  await page.goBack();
  await isMarked('真实神格');
  await read('狂暴心脉精华');
  await read('哥布林心脉精华');
  await press(page, '返回物品列表');
  await isMarked('哥布林心脉精华');
});

test('every topic, and the first of everything else, can be read on the smallest phone', {
  timeout: 180_000,
}, async () => {
  const page = await openPage({ width: 320, height: 640, dark: true });
  await newGame({ level: 30 }).toPage(page);
  await openCodex(page);
  const types = await page.locator('.cybernet .tab-head').allInnerTexts();
  expect(types).toHaveLength(12);
  for (const type of types) {
    await chooseType(page, type);
    const names = await page
      .locator('.cybernet-item')
      .evaluateAll((items) => items.map((item) => (item as HTMLElement).dataset.name!));
    // Opens, measures and closes an entry within one call, which spares several trips between test
    // and browser. It ends on the list again, ready for the next name.
    const read = (name: string) =>
      page.evaluate(async (entry) => {
        // The frame callback runs before the page is painted and the timeout set in it runs later,
        // so a redraw due in that frame is done by then.
        const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
        document.querySelector<HTMLElement>(`.cybernet-item[data-name="${entry}"]`)!.click();
        await drawn();
        const length = document.querySelector('.cybernet-body')?.textContent?.trim().length ?? 0;
        document.querySelector<HTMLElement>('.cybernet .win-foot .button')!.click();
        await drawn();
        return length;
      }, name);
    for (const name of names.slice(0, type === '说明' ? names.length : 8)) {
      // The text must be longer than name and type with some to spare. For DLC in 说明 that is more
      // than 3 + 2 + 8 = 13 characters; an article that isn't there counts as 0.
      expect(await read(name), `${type} ${name}`).toBeGreaterThan(name.length + type.length + 8);
    }
    await page.locator('.cybernet-item').first().click();
    expect(await page.evaluate(findFaults), type).toEqual([]);
    await press(page, /返回.*列表/);
    expect(await page.evaluate(findFaults), type).toEqual([]);
  }
});

test('a list that was left takes no room any more', async () => {
  const page = await openPage();
  await newGame().toPage(page);
  await openCodex(page);
  const devTools = await page.context().newCDPSession(page);
  /** Elements that the page still holds after so many lists. */
  const leaf = async (times: number) => {
    // Switches between the fourth and fifth tab. Both calls use an even count, so both end on the
    // fifth and compare the same list.
    await page.evaluate(async (count) => {
      const tabs = document.querySelectorAll<HTMLElement>('.cybernet .tab-head');
      for (let i = 0; i < count; i++) {
        tabs[3 + (i % 2)].click();
        await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      }
    }, times);
    // Removed elements count until they are collected, so this must run before the counters are
    // read.
    await devTools.send('HeapProfiler.collectGarbage');
    return (await devTools.send('Memory.getDOMCounters')).nodes;
  };
  const before = await leaf(10);
  // The first ten changes fill whatever is kept once. Over 40 more, 13 elements left behind each
  // time would make 520 and fail.
  expect(await leaf(40)).toBeLessThan(before + 500);
});

test('a reward waits behind a red dot until it is taken', async () => {
  const page = await openPage();
  const play = newGame();
  play.conf.achievement.push('伐木工');
  play.data.killedMonster = { 狼: 3 };
  await play.toPage(page);
  const dots = page.getByLabel('有奖励');
  await expect.poll(() => dots.count()).toBe(1);
  await press(page, '功能');
  await press(page, /^成就/);
  await press(page, '点击领取');
  await expect.poll(() => page.locator('.achievement .button', { hasText: '已领取' }).count()).toBe(1);
  expect(await page.evaluate(findFaults)).toEqual([]);
  for (const name of ['achievement', 'function-win']) await page.locator(`.${name} .win-close-title`).click();
  await expect.poll(() => page.locator('.commands .dot').count()).toBe(0);
});

test('a count of the statistics stays whole beside a long name', async () => {
  const page = await openPage({ width: 360, height: 640 });
  await newGame({ is: { killedMonster: { 狼: 3, 碎裂的宝石巨人: 12_345 } } }).toPage(page);
  await press(page, '系统');
  await page.getByRole('tab', { name: '记录' }).click();
  await press(page, '游戏数据统计');
  const widths = () =>
    page
      .locator('.statistics-win .field-value')
      .evaluateAll((counts) => counts.map((count) => count.getBoundingClientRect().width));
  await expect.poll(widths).toHaveLength(2);
  const [digit, digits] = await widths();
  // 12345 has five digits and 3 has one, so a whole number is about five times as wide. A count
  // squeezed by the long name would fall below four.
  expect(digits).toBeGreaterThan(4 * digit);
});
