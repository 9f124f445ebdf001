/*
 * Joins four drawing functions into one task window, with `page` choosing which of them fills it.
 */
import { html } from 'lit-html';
import { drawAllAreas } from '../../areas/views/area';
import { drawDeityTasks } from '../../deities/views/temple';
import { tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { drawNpcTasks } from '../../residents/views/tasks';
import { drawGuide } from './guide';

/** Each tab draws its own kind of task. */
const pages = {
  引导: drawGuide,
  神灵: drawDeityTasks,
  NPC: drawNpcTasks,
  区域: drawAllAreas,
};
type Page = keyof typeof pages;
/**
 * Labels and order of the tabs come from the keys of `pages`, so a new entry there is enough for a
 * new tab.
 */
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
