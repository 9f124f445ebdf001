/*
 * Lists the known treasures either of this map or of the others, whichever of the two tabs in the
 * foot was chosen last.
 */
import { html } from 'lit-html';
import { empty, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { getTreasures } from '../treasure';

const places = ['本地图', '其他地图'] as const;
/**
 * Kept in the module, so the choice outlives a redraw.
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
