import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { save } from '../core/store';
import { tasks } from '../core/tables';
import { addItem } from '../items/bag';
import type { GuideTask } from './types';

/** The chapters of a character's first months. */
export const taskSections = ['降临', '探索', '发展', '强者', '终极', '超脱'] as const;
const lastSection = taskSections.length - 1;

/** Awards that aren't items → the field of the record that they raise. */
const counted: Record<string, 'gold' | 'variationNum'> = { 金币: 'gold', 变异点: 'variationNum' };

/**
 * Marks a guide task done, once a game. It is called at every step and battle, so it has to be quick, and also by
 * the system window, where no game may be running.
 */
export function taskOver(id: string): void {
  if (!session.playing || data.overTask.includes(id)) return;
  const task = tasks.get(id);
  if (!task) return;
  data.overTask.push(id);
  // Small phones show one message, and what the tap has brought is worth more.
  winMsg(`引导任务[${task.name}]已完成`, { isOldest: true });
  save();
}

/** The chapter on show; an old record may hold one beyond the last. */
export const getSection = () => Math.min(data.taskSection, lastSection);

export const getTasks = (section = getSection()): GuideTask[] =>
  [...tasks.values()].filter((task) => task.section === taskSections[section]);

export const isDone = ({ id }: GuideTask) => data.overTask.includes(id);
export const isAwarded = ({ id }: GuideTask) => data.getAwardTask.includes(id);
export const hasAward = (task: GuideTask) => isDone(task) && !isAwarded(task);

/** What to look at first: an award to take, then what is still to do. */
export function getNextTask(): GuideTask | undefined {
  const list = getTasks();
  return list.find(hasAward) ?? list.find((task) => !isDone(task));
}

export const getAwards = ({ award }: GuideTask) =>
  Object.entries(award).map(([name, num]) => `${name}*${num}`);

export function getGuideTaskAward(task: GuideTask): void {
  if (!hasAward(task)) return;
  for (const [name, num] of Object.entries(task.award)) {
    if (counted[name]) data[counted[name]] += num;
    else addItem(name, num);
  }
  winMsg(`你完成了引导任务[${task.name}],获得[${getAwards(task).join('，')}]`);
  data.getAwardTask.push(task.id);
  const section = getSection();
  if (getTasks(section).every(isAwarded)) data.taskSection = Math.min(section + 1, lastSection);
  save();
}

export function toTaskSection(section: number): void {
  data.taskSection = section;
  save();
}
