/*
 * Draws two sheets from lists fetched anew at each drawing: resources to sweep here, each taken by
 * a tap, and treasure locations, split by tabs into this map and the others.
 */
import { html } from 'lit-html';
import { keepPlaces } from '../../page/lists';
import { empty, entry, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { getMopUpList, mopUpElements } from '../sweep';
import { getTreasures } from '../treasure';

/**
 * A null is a place kept for an element no longer listed; its disabled entry holds the row.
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
    // Tested before places are kept, so once nothing is left this text replaces the held rows too.
    if (!list.length) return empty('这里没有能扫荡的资源。需要工具的，要先把工具带在身上');
    return html`<div class="list">${keepPlaces('mop-up', list, ({ name }) => name).map(drawSwept)}</div>`;
  },
};

const places = ['本地图', '其他地图'] as const;
/**
 * Outlives the window, which reopens on the tab last chosen.
 */
let place: (typeof places)[number] = '本地图';

/** Where treasures wait to be dug up. */
export const treasures: View = {
  name: 'treasure-map-win',
  kind: 'window',
  form: 'sheet',
  title: '藏宝图',
  draw: () => {
    const list = getTreasures(place === '本地图');
    return list.length
      ? html`<div class="lines">${list.map(({ mapName, location }) => html`<p>${mapName}：[${location.join()}]</p>`)}</div>`
      : empty('还没有宝藏的线索。使用藏宝图，就会在这里记下它的位置');
  },
  foot: () =>
    html`${tabs(places, place, (name) => {
      place = name;
    })}`,
};
