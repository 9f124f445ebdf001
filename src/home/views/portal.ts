/*
 * Lists the places the portal leads to, each entry running its own `go`, or a hint when there are
 * none.
 */
import { html } from 'lit-html';
import { empty, entry } from '../../page/parts';
import type { View } from '../../page/view';
import { getDestinations } from '../portal';

/** Where the home's portal leads. */
export const portal: View = {
  name: 'portal',
  kind: 'window',
  form: 'sheet',
  title: '传送门',
  // Destinations flagged `beyond` differ just in the entry's name.
  draw: () => {
    const destinations = getDestinations();
    return destinations.length
      ? html`<div class="list">${destinations.map(({ label, beyond, go }) => entry(label, go, { name: beyond ? 'beyond' : '' }))}</div>`
      : empty('还没有可以去的地方。在其他地图安家，或者用位面坐标开启副本');
  },
};
