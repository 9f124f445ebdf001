import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data, readCell } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import type { CellKey, Location } from '../world/types';
import { placeName } from './buildings';
import { updateFarmGrowthSingle } from './farms';
import { getAreaBuilds, getAreaTasks, isGuarded } from './land';
import type { AreaData, AreaTask } from './types';

/** One day of work and growth in every area of the player, however many days have passed. */
export function updateAreaTask(): void {
  for (const [world, areas] of Object.entries(data.merchantData)) {
    for (const [cell, area] of Object.entries(areas)) {
      passDay(area, Number(world), cell);
      updateFarmGrowthSingle(area);
    }
  }
}

function passDay(area: AreaData, world: number, cell: CellKey): void {
  // Asked before the guards' last day is over, so that it still counts.
  const isSafe = isGuarded(readCell(cell), world);
  const place = placeName(world, cell);
  const work = (task: AreaTask): boolean => {
    if (task.type === '区域保护清理') {
      if (--task.dayNum > 0) return true;
      winMsg(`在${place}的区域保护清理任务合约已到期`);
      return false;
    }
    const build = area.allBuild[task.buildName];
    if (!isSafe || !build) return true;
    build.buildedDay++;
    if (build.buildedDay < build.needDay) return true;
    build.buildEnd = true;
    winMsg(`在${place}完成了【${task.buildName}】的修建`);
    return false;
  };
  area.allTask = area.allTask.filter(work);
}

export const areaPages = ['区域任务', '区域建筑'] as const;
type AreaPage = (typeof areaPages)[number];

/** What the area window shows: the tasks of any cell of this world, the buildings of the player's own. */
export const areaWindow = { page: areaPages[0] as AreaPage, location: [0, 0] as Location };

export function showArea(page: AreaPage, location = data.location): void {
  Object.assign(areaWindow, { page, location });
  open('area-win');
}

/** Opens the area of the player's cell: its buildings if it has no tasks. */
export function renderAreaWin(): void {
  const isIdle = !getAreaTasks().length && Object.keys(getAreaBuilds()).length > 0;
  showArea(isIdle ? '区域建筑' : '区域任务');
}

const getWarning = (task: AreaTask) =>
  task.type === '建造'
    ? `确定要取消建造任务【${task.name}】吗？注意：取消后不会归还已消耗的材料和合约，也不会保留建造进度！`
    : `确定要取消区域保护清理任务吗？注意：取消后将清空该区域的保护天数（当前剩余${task.dayNum}天）！`;

/** Nothing is given back. */
export function cancelAreaTask(task: AreaTask): void {
  const { location } = areaWindow;
  const tasks = getAreaTasks(location);
  if (!tasks.includes(task)) {
    refuse('任务不存在');
    return;
  }
  if (!host.confirm(getWarning(task))) return;
  if (task.type === '建造') delete getAreaBuilds(location)[task.buildName];
  tasks.splice(tasks.indexOf(task), 1);
  winMsg('已取消任务');
  save();
}
