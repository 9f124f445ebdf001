/*
 * Draws a tabbed window of play statistics, read from `data` for the present character and from
 * `conf` for best times and race progress. `page` holds the tab in view: `foot` changes it, and
 * `draw` calls the function that `pages` keeps under it. Plain name-to-number records go through
 * `counted` to `list`, which sorts them and shows a hint when there are none. Forging takes its
 * own path, because its counts may be split by grade.
 */
import { html, nothing } from 'lit-html';
import { getTimeText } from '../../core/dates';
import { host } from '../../core/host';
import { conf, data } from '../../core/record';
import { isOpen, redraw } from '../../core/screen';
import { elementCfgs, monsterCfgs, races } from '../../core/tables';
import { qualityAttr } from '../../items/quality';
import { longList } from '../../page/lists';
import { empty, field, section, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { getPlayTime } from '../../start/watchdog';
import { joined } from './links';

type Counts = Record<string, number>;

/**
 * Serves as the view's name, as the argument of `isOpen` and in the key of the long list, so these
 * stay in step.
 */
const windowName = 'statistics-win';

const line = (name: string, value: unknown) =>
  html`<p class="statistics-line"><span>${name}：</span><b>${value}</b></p>`;

/** Sorted as a table is; what the table doesn't know any more comes first. */
const inOrder = (names: string[], table: { place(name: string): number }) =>
  names.toSorted((a, b) => table.place(a) - table.place(b));

function list<Value>(
  counts: Record<string, Value>,
  table: { place(name: string): number },
  none: string,
  draw: (name: string) => unknown,
  look = 'list',
) {
  const names = inOrder(Object.keys(counts), table);
  // `page` is declared further down, so this may run only once the module has loaded, as it does
  // when the window is drawn.
  return names.length
    ? html`<div class=${look}>${longList(windowName, names, draw, { key: `${windowName}：${page}` })}</div>`
    : empty(none);
}

/**
 * The starting 0 matters: without it `reduce` would throw on an empty record.
 */
const sum = (counts: Counts) => Object.values(counts).reduce((a, b) => a + b, 0);
const total = (label: string, value: unknown) =>
  html`<p class="statistics-total">${label}：<b>${value}</b></p>`;

/** Names and counts are short: two stand side by side. */
const counted = (counts: Counts, table: { place(name: string): number }, none: string) =>
  list(counts, table, none, (name) => field(`${name}：`, counts[name]), 'facts');

/** The qualities, then the top rolls, each in its look. */
const grades = [
  ...qualityAttr.map(({ name, color }) => ({ name, look: color })),
  { name: '极品', look: 'jp-name' },
];
/**
 * The key under which split counts hold the top rolls, apart from the qualities, whose keys are
 * their places in `qualityAttr`.
 */
const topRolls = 99;

/**
 * Expects one value for each grade, in the order of `grades`, as `byGrade` and `sumForged` return
 * them.
 */
const inGrades = (values: unknown[]) =>
  joined(
    grades.map(({ look }, grade) => html`<span class=${look}>${values[grade]}</span>`),
    '/',
  );

/**
 * Turns split counts into a list as long as `grades`, with 0 for a missing key. With five
 * qualities, {0: 3, 2: 1, 99: 2} becomes [3, 0, 1, 0, 0, 2].
 */
const byGrade = (counts: Record<number, number>) =>
  grades.map((_, grade) => counts[grade === qualityAttr.length ? topRolls : grade] ?? 0);

/**
 * An entry of `forgeCount` is either an object split by grade or a plain number. A plain 4 for an
 * element of quality 1 adds 4 to the second sum; {0: 2, 99: 1} adds 2 to the first and 1 to the
 * last.
 */
function sumForged(): number[] {
  const sums = grades.map(() => 0);
  for (const [name, counts] of Object.entries(data.forgeCount)) {
    if (typeof counts === 'object') {
      byGrade(counts).forEach((count, grade) => {
        sums[grade] += count;
      });
    } else if (elementCfgs.has(name)) sums[elementCfgs.row(name).quality] += counts;
  }
  return sums;
}

/**
 * A plain count needs a row in `elementCfgs` for its colour, which the filter in `drawForged` sees
 * to. Its top rolls are kept under the name with "-jp" added.
 */
function forgedLine(name: string) {
  const counts = data.forgeCount[name];
  if (typeof counts === 'object') return line(name, inGrades(byGrade(counts)));
  const { color } = qualityAttr[elementCfgs.row(name).quality];
  const tops = data.forgeCount[`${name}-jp`] ?? 0;
  return line(name, html`<span class=${color}>${counts}</span><span class="jp-name">(极品：${tops})</span>`);
}

function drawForged() {
  // Names without a row are left out before `list` runs, since `forgedLine` looks up the row of a
  // plain count.
  const known = Object.entries(data.forgeCount).filter(([name]) => elementCfgs.has(name));
  return html`<div class="statistics-total">
      <p>物品名：${inGrades(grades.map(({ name }) => name))}</p>
      <p>总锻造数：${inGrades(sumForged())}</p>
    </div>
    ${list(Object.fromEntries(known), elementCfgs, '还没有锻造过装备', forgedLine)}`;
}

function drawTimes() {
  // Fastest first. `Object.entries` makes a new array, so sorting in place leaves `conf` as it
  // was.
  const records = Object.entries(conf.bestPassTime).sort(([, a], [, b]) => a - b);
  return html`${section('本角色游戏时长')}
    <p class="this-game-time">${getPlayTime()}</p>
    <p class="hint-text">只有打开游戏时才会计时。时长随存档写入：挂机后直接退出，这段时间不会计入。</p>
    ${section('一周目速通记录')}
    ${
      records.length
        ? html`<div class="list">${records.map(([race, ms]) => line(race, getTimeText(ms)))}</div>`
        : empty('通关1周目后，最快的记录会留在这里')
    }`;
}

/**
 * The keys are the tab labels as well as the values of `page`, and their order is the order of the
 * tabs. The values are functions, so the counts are read anew at each draw.
 */
const pages = {
  击杀: () =>
    html`${total('总击杀数', sum(data.killedMonster))}${counted(data.killedMonster, monsterCfgs, '还没有击杀过怪物')}`,
  采集: () =>
    html`${total('总采集数', sum(data.gathered))}${counted(data.gathered, elementCfgs, '还没有采集过资源')}`,
  怪物掉落: () => counted(data.getMonsterItemCount, elementCfgs, '还没有从怪物身上获得过物品'),
  锻造: drawForged,
  周目: () =>
    html`${total('总周目数', sum(conf.raceMaxOrder))}${counted(conf.raceMaxOrder, races, '还没有种族的记录')}`,
  时长: drawTimes,
};
type Page = keyof typeof pages;
/**
 * Kept outside the view, so closing the window doesn't reset the tab.
 */
let page: Page = '击杀';

/** What this character has killed, gathered, looted and forged, and how far every race has come. */
export const statistics: View = {
  name: windowName,
  kind: 'window',
  title: '统计',
  // The time of play runs on while it is looked at.
  listen: () => void host.every(() => isOpen(windowName) && redraw(), 1000),
  draw: () => html`${pages[page]() ?? nothing}`,
  foot: () =>
    tabs(Object.keys(pages) as Page[], page, (name) => {
      page = name;
    }),
};
