import { html } from 'lit-html';
import { data } from '../../core/record';
import { session, xnum, ynum } from '../../core/session';
import { terrainColor } from '../../core/tables';
import type { View } from '../../page/view';
import { moveToNeighbour } from '../travel';

const sides = { top: [0, -1], left: [-1, 0], right: [1, 0], bottom: [0, 1] } as const;
const words = { top: '上', left: '左', right: '右', bottom: '下' };

function neighbour(side: keyof typeof sides) {
  const x = data.location[0] + sides[side][0];
  const y = data.location[1] + sides[side][1];
  if (x < 0 || y < 0 || x >= xnum || y >= ynum) return html`<span class="${side}"></span>`;
  const terrain = data.map[y][x];
  return html`<button
    type="button"
    class="${side} ink"
    style="--ink:${terrainColor.get(terrain) ?? 'inherit'}"
    aria-label="${words[side]}：${terrain}"
    @click=${() => moveToNeighbour(`${x},${y}`)}
  >${terrain}</button>`;
}

/** The player's cell and its four neighbours. */
export const movePad: View = {
  name: 'to-map',
  kind: 'block',
  follows: ['cell'],
  shows: () => session.playing && !data.inDungeon,
  draw: () =>
    html`${neighbour('top')}${neighbour('left')}<span class="now">${data.map[data.location[1]][data.location[0]]}</span>${neighbour('right')}${neighbour('bottom')}`,
};
