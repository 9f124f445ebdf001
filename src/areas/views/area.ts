/*
 * Draws the tasks and buildings of cells, once as a window for a single cell and once as a list of
 * the whole world. The window takes its page and cell from `areaWindow`, which `showArea` sets
 * before it opens the window. The task page follows that cell, while the building page shows the
 * player's own. Drawing only reads the game's data; changes go through the functions that the
 * buttons call.
 */
import { html, nothing } from 'lit-html';
import { data, readCell } from '../../core/record';
import { open } from '../../core/screen';
import { bar, button, empty, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import type { Location } from '../../world/types';
import { areaPages, areaWindow, cancelAreaTask, showArea } from '../areas';
import {
  buildings,
  demolishAreaBuild,
  getProgress,
  getUsedSpace,
  renameArea,
  roomOfCell,
} from '../buildings';
import { getAreaBuilds, getAreaName, getAreaTasks, isGuarded } from '../land';
import type { AreaBuild, AreaTask } from '../types';
import { showFarm } from './farm';

const wallText = '为该区域提供保护，该区域从此不再刷怪';

/** Building goes on only where no monster comes. */
const drawPause = (location: Location) =>
  isGuarded(location) ? nothing : html`<p class="orange">当前没有区域保护清理任务，暂停建造</p>`;

const drawTask = (task: AreaTask, location: Location) => {
  // The button passes on the task object itself, because `cancelAreaTask` looks for that very
  // object in the list and would refuse a copy.
  const head = (title: string) =>
    html`<header><h3>${title}</h3>${button('取消任务', () => cancelAreaTask(task), { kind: 'text' })}</header>`;
  if (task.type === '区域保护清理') {
    return html`<article class="card">${head(task.type)}<p>剩余时间：${task.dayNum} 天</p></article>`;
  }
  // A task whose building is gone is drawn as 0 / 0 days. `getProgress` turns the resulting NaN
  // into 0%.
  const { buildedDay, needDay } = getAreaBuilds(location)[task.buildName] ?? {
    buildedDay: 0,
    needDay: 0,
  };
  return html`<article class="card">
    ${head(`建造-${task.buildName}`)}
    <p>已建造：${buildedDay} / ${needDay} 天</p>
    ${drawPause(location)}
    <p>进度：${getProgress(buildedDay, needDay)}%</p>
    ${bar(buildedDay, needDay)}
  </article>`;
};

function drawTasks(location: Location) {
  const tasks = getAreaTasks(location);
  return tasks.length ? html`${tasks.map((task) => drawTask(task, location))}` : empty('当前区域没有任务');
}

/**
 * Shared by the window and the list, so the location is passed in: the pause notice depends on the
 * guards of that cell, not the player's. After 7 of 20 days it shows 35%.
 */
const drawUnfinished = (
  { buildedDay, needDay }: AreaBuild,
  location: Location,
) => html`<p>建造中：${buildedDay} / ${needDay} 天</p>
  ${drawPause(location)}
  <p>进度：${getProgress(buildedDay, needDay)}%</p>
  ${bar(buildedDay, needDay)}`;

/**
 * The key, such as 农场2, tells buildings of a kind apart and is what managing and demolishing need;
 * `name` is the kind, which decides the buttons and the space.
 */
const drawBuild = ([key, build]: [string, AreaBuild]) => {
  const { name, buildEnd } = build;
  const isWall = name === '城墙';
  if (!buildEnd) {
    return html`<article class="card"><h3>${key}</h3>${drawUnfinished(build, data.location)}</article>`;
  }
  return html`<article class="card">
    <header>
      <h3>${key}</h3>
      <div>
        ${name === '农场' ? button('管理', () => showFarm(key), { kind: 'pill' }) : nothing}
        ${
          isWall
            ? html`${button('仓库', () => open('area-warehouse-win'), { kind: 'pill' })}
              ${button('重命名地块', renameArea, { kind: 'text' })}`
            : nothing
        }
        ${button('拆除', () => demolishAreaBuild(key), { kind: 'text', name: 'destroys' })}
      </div>
    </header>
    <p>${isWall ? `${wallText}（不影响游荡的神话进入，也不影响守关BOSS）` : `占用空间：${buildings[name].space} 单位`}</p>
  </article>`;
};

/**
 * Unfinished buildings take up space too: a wall, a farm and a pasture still being built show 2 /
 * 4, as the wall counts 0.
 */
function drawBuilds() {
  const builds = Object.entries(getAreaBuilds());
  if (!builds.length) return empty('当前区域没有建筑');
  return html`<p class="purse">区域空间：${getUsedSpace()} / ${roomOfCell} 单位</p>
    ${builds.map(drawBuild)}`;
}

/**
 * Without a name of the player's own, cell 3, 5 is called 区域(3,5).
 */
const nameOf = (cell: Location) => `${getAreaName(cell) || '区域'}(${cell.join()})`;

/** The tasks and the buildings of one cell. */
export const area: View = {
  name: 'area-win',
  kind: 'window',
  // A function, so that the title follows `areaWindow` when another cell is shown.
  title: () => nameOf(areaWindow.location),
  draw: () => html`${areaWindow.page === '区域任务' ? drawTasks(areaWindow.location) : drawBuilds()}`,
  // The tabs lead to the player's own cell; in a dungeon he stands on none.
  foot: () =>
    data.inDungeon ? nothing : html`${tabs(areaPages, areaWindow.page, (page) => showArea(page))}`,
};

const drawListedTask = (task: AreaTask, location: Location) => {
  if (task.type === '区域保护清理')
    return html`<p>${task.type} <small>剩余时间：${task.dayNum}天</small></p>`;
  // The building may be missing. Then `progress` stays undefined, which lit-html draws as empty
  // text.
  const build = getAreaBuilds(location)[task.buildName];
  const progress =
    build &&
    `进度：${build.buildedDay}/${build.needDay}天 (${getProgress(build.buildedDay, build.needDay)}%)`;
  return html`<p>建造-${task.buildName} <small>${progress}</small></p>`;
};

const drawListedBuild = ([key, build]: [string, AreaBuild], location: Location) => {
  if (!build.buildEnd) return html`<p>${key}</p>${drawUnfinished(build, location)}`;
  return html`<p>${key} <small>${build.name === '城墙' ? wallText : `占用空间：${buildings[build.name].space} 单位`}</small></p>`;
};

/**
 * Answers `nothing` for a cell without tasks and buildings, which `drawAllAreas` tests for. The
 * details button opens the task page, the one that can show a cell other than the player's.
 */
function drawListed(location: Location) {
  const tasks = getAreaTasks(location);
  const builds = Object.entries(getAreaBuilds(location));
  if (!tasks.length && !builds.length) return nothing;
  return html`<article class="card">
    <header><h3>坐标：${location.join(', ')}</h3>${button('详情', () => showArea('区域任务', location), { kind: 'text' })}</header>
    ${tasks.length ? html`<h4>区域任务</h4>${tasks.map((task) => drawListedTask(task, location))}` : nothing}
    ${builds.length ? html`<h4>区域建筑</h4>${builds.map((build) => drawListedBuild(build, location))}` : nothing}
  </article>`;
}

/** The tasks and the buildings on all cells of this world. */
export function drawAllAreas() {
  // A world in which the player has no record yet counts as one without cells.
  const cells = Object.keys(data.merchantData[data.worldIndex] ?? {});
  if (!cells.length) return empty('当前地图没有区域数据');
  const listed = cells.map((cell) => drawListed(readCell(cell)));
  // A cell's record outlasts its last task and building, so there may be cells and still nothing
  // to draw; then the second message appears in place of a blank page.
  return listed.some((one) => one !== nothing) ? html`${listed}` : empty('当前地图没有区域任务和建筑');
}
