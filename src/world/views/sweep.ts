/*
 * Lists what can be gathered at once on this cell; a tap on an entry takes it, and an empty list
 * gives a hint instead.
 */
import { html } from 'lit-html';
import { keepPlaces } from '../../page/lists';
import { empty, entry } from '../../page/parts';
import type { View } from '../../page/view';
import { getMopUpList, mopUpElements } from '../sweep';

/**
 * Null gets a disabled entry, so that its place in the list stays filled.
 */
const drawSwept = (element: { name: string; minutes: number } | null) =>
  element
    ? entry(`${element.name}(${element.minutes}分钟)`, () => mopUpElements(element.name), {
        name: 'mop-up-element',
      })
    : entry('已扫荡', () => {}, { disabled: true });

/** What can be taken all at once here. */
export const sweep: View = {
  name: 'mop-up',
  kind: 'window',
  form: 'sheet',
  title: '扫荡',
  draw: () => {
    const list = getMopUpList();
    if (!list.length) return empty('这里没有能扫荡的资源。需要工具的，要先把工具带在身上');
    return html`<div class="list">${keepPlaces('mop-up', list, ({ name }) => name).map(drawSwept)}</div>`;
  },
};
