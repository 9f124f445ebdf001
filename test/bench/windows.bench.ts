/*
 * Measures windows: how long each takes to open for the first time and later, what a tap costs
 * once its lists are scrolled to the end, and a few heavy actions on bag and store. The list of
 * ways drives the first two measurements, and costs are matched to windows by their index in it.
 * `follow` does the taps that lead there outside the measured span, and `closeAll` clears the
 * screen before the next window.
 */
import type { Page } from 'playwright-core';
import { lateGame } from '../lateGame';
import {
  begin,
  costOf,
  inFreshPages,
  nextFrame,
  onPage,
  onPhone,
  tap,
  tapLabel,
  untilSaved,
} from './measure';
import { median } from './thread';

const atHome = [
  ...['床', '仓库', '镶嵌物仓库', '种族周目商店', '古神祭坛', '扭曲熔炉', '仪式台', '工作台', '熔炉', '厨房'],
  ...['锻造台', '炼金室', '附魔台', '镶嵌台', '符文法阵', '装备打孔器', '溶解室', '洗涤室', '元素实验室'],
  ...['虚空分解机', '虚空修复器', '次元研究室', '次元交易所', '亵渎室', '纳米机器', '次元金融所', '传送门'],
  ...['时空法阵', '生命祭坛', '锤炼台', '神力窃取室', '天赋祭坛', '最终退路'],
];
const inSystem = ['图鉴', '切换存档', '防卡死销毁物品'];
const inRecords = [
  '更新日志',
  '游戏日志',
  '死亡日志',
  '无限副本击杀记录',
  '游戏数据统计',
  '最近战斗日志',
  '公告',
];

/** The taps that lead to each window. */
const ways = [
  ...['任务', '物品', '制作', '地图', '系统', '功能', '藏宝图', '自动', '回家'].map((label) => [label]),
  ...['成就', '常见问题', '关键字搜索'].map((label) => ['功能', label]),
  ...atHome.map((label) => ['回家', label]),
  ...inSystem.map((label) => ['系统', '操作', label]),
  ...inRecords.map((label) => ['系统', '记录', label]),
];

const back = (page: Page) => page.evaluate('clickBack4hide()').then(() => nextFrame(page));
const openWindows = (page: Page) => page.locator('.win:not([hidden])').count();

/** Scrolls every list of the window to its last entry. */
async function scrollToEnd(page: Page) {
  // Repeats until two passes give the same sum, since a list may grow when its end comes into
  // view. Sums of 3000, 5000 and 5000 take three passes; a window with nothing to scroll takes
  // one, as -1 differs from 0 at the start.
  for (let height = -1, grown = 0; height !== grown; ) {
    height = grown;
    grown = await page.evaluate(() => {
      // The last open window in document order counts as the top one. One must be open, or there
      // is nothing to search.
      const top = [...document.querySelectorAll('.win:not([hidden])')].at(-1)!;
      let sum = 0;
      for (const box of [top, ...top.querySelectorAll('*')]) {
        // Boxes whose content fits, or spills over visibly, do not scroll by themselves and would
        // only distort the sum.
        if (box.scrollHeight <= box.clientHeight || getComputedStyle(box).overflowY === 'visible') continue;
        box.scrollTop = box.scrollHeight;
        sum += box.scrollHeight;
      }
      return sum;
    });
    // Gives lists time to add entries and lay them out before the heights are summed again.
    for (let frame = 0; frame < 3; frame++) await nextFrame(page);
  }
}

/** Nothing is saved while windows are measured. */
const prepare = async (page: Page) => {
  const play = lateGame();
  Object.assign(play.data, { dlcAutoKillMonster: true, stockLog: true, dlcHandSave: true });
  await begin(play, page);
  // Waits for the save after the start, which would otherwise fall into the first measurement.
  await untilSaved(page);
};

/** Taps all but the last label of a way, and answers that one: it opens the window. */
async function follow(way: string[], page: Page) {
  // For 系统, 操作, 图鉴 this taps the first two and leaves 图鉴 to the caller. A way of one label taps
  // nothing here.
  for (const step of way.slice(0, -1)) {
    await tapLabel(page, step);
    await nextFrame(page);
  }
  return () => tapLabel(page, way.at(-1)!);
}

async function closeAll(page: Page) {
  while (await openWindows(page)) await back(page);
}

/** What each kind of tap costs in each window. */
function tell(kinds: string, budgets: number[], windows: number[][]) {
  console.log(`${kinds} (budget: ${budgets.join(', ')} ms)`);
  for (const [i, way] of ways.entries()) {
    // Compares the unrounded cost, so 50.4 against a budget of 50 prints as 50 ms and still gets a
    // cross. The marks are only printed; a missed budget throws nothing here.
    const isMet = windows[i].every((cost, kind) => cost <= budgets[kind]);
    const figures = windows[i].map((cost) => `${cost.toFixed(0).padStart(5)} ms`);
    console.log(`${isMet ? '✓' : '✗'} ${figures.join('')}  ${way.at(-1)}`);
  }
}

inFreshPages(
  'every window opens for the first time',
  prepare,
  async (page, thread) => {
    const costs: number[] = [];
    for (const way of ways) {
      costs.push(await costOf({ act: await follow(way, page) }, page, thread, 1));
      await closeAll(page);
    }
    return costs;
  },
  (pages) => {
    // One median over the pages for each window, wrapped in an array because `tell` expects a list
    // of costs by kind.
    const costs = ways.map((_, i) => [median(pages.map((windows) => windows[i]))]);
    tell('First opening', [100], costs);
  },
);

/** The browser may collect its garbage through a few taps in a row: each window has its turn several times. */
const turns = 3;
const inTurn = 3;

onPhone('every window', prepare, async (page, thread) => {
  // Indexed by way, then by kind of tap, then by turn. The callback makes new arrays for each way;
  // shared ones would mix the windows.
  const costs: number[][][] = ways.map(() => [[], []]);
  for (let turn = 0; turn < turns; turn++) {
    for (const [i, way] of ways.entries()) {
      const act = await follow(way, page);
      // An opening outside the measurement comes first, so that the measured ones are later
      // openings in any turn.
      await act();
      await back(page);
      costs[i][0].push(await costOf({ act, undo: back }, page, thread, inTurn));
      await act();
      await nextFrame(page);
      await scrollToEnd(page);
      // Draws all that shows, as every tap does.
      const any = () => tap(page, '.win:not([hidden]) h2');
      costs[i][1].push(await costOf({ act: any }, page, thread, inTurn));
      await closeAll(page);
    }
  }
  // Three turns shrink to their median: 40, 70 and 45 give 45, so one turn with a garbage
  // collection does not decide the figure.
  tell(
    'Later openings, a tap after scrolling to the end',
    [50, 50],
    costs.map((kinds) => kinds.map(median)),
  );
});

const openStore = async (page: Page) => {
  await prepare(page);
  for (const label of ['回家', '仓库']) {
    await tapLabel(page, label);
    await nextFrame(page);
  }
};
let isStored = false;
onPage('moving everything between bag and store', 100, {
  prepare: openStore,
  act(page) {
    // Flipped before the tap, so the first tap stores everything and the second takes it out
    // again. Two equal taps in a row would leave the second with nothing to move.
    isStored = !isStored;
    return tapLabel(page, isStored ? '全部存入' : '全部取出');
  },
});

const openBag = async (page: Page) => {
  await prepare(page);
  await tapLabel(page, '物品');
  await nextFrame(page);
};
onPage('sorting a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act: (page) => tap(page, '.bag-tools .button'),
});
let isOdd = false;
onPage('filtering a bag of 1,000 kinds', 50, {
  prepare: openBag,
  act(page) {
    // Switches between the third tab and the first, so that each tap really changes the filter.
    isOdd = !isOdd;
    return tap(page, `.bag .win-foot .tab-head:nth-child(${isOdd ? 3 : 1})`);
  },
});
