import { html } from 'lit-html';
import { empty, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { drawNpcTasks } from '../../residents/views/tasks';
import { drawGuide } from './guide';

/** Each tab draws its own kind of task. */
const pages = {
  引导: drawGuide,
  神灵: () => empty('还没有接到神谕。去神殿看看神明想要什么'),
  NPC: drawNpcTasks,
  区域: () => empty('这个世界还没有你的区域'),
};
type Page = keyof typeof pages;
const names = Object.keys(pages) as Page[];
let page: Page = '引导';

export const tasks: View = {
  name: 'task-data',
  kind: 'window',
  title: '任务',
  draw: () => html`${pages[page]()}`,
  foot: () =>
    html`${tabs(names, page, (name) => {
      page = name;
    })}`,
};
