import { html, nothing } from 'lit-html';
import { cellKey, conf, data } from '../../core/record';
import { close, isOpen, open, type ViewName } from '../../core/screen';
import { session } from '../../core/session';
import type { View } from '../../page/view';
import { isExplored, isInGrid } from '../grid';
import { getCellName, moveToNeighbour } from '../travel';
import type { CellKey, Location } from '../types';
import { auto, type Command, drawCommand, explore, getFurther, hasLargePad, local, mopUp } from './commands';
import { findMarks, getMeaning, inkOf } from './marks';

const sides = {
  top: { word: '上', step: [0, -1] },
  left: { word: '左', step: [-1, 0] },
  right: { word: '右', step: [1, 0] },
  bottom: { word: '下', step: [0, 1] },
} as const;

/** Takes a step, and scrolls the lists of the new cell to their top. */
function walk(cell: CellKey): void {
  moveToNeighbour(cell);
  // With the next frame: scrolling at once would make the browser lay out the page an extra time.
  requestAnimationFrame(() => {
    for (const box of document.querySelectorAll('.taken, .met')) box.scrollTo(0, 0);
  });
}

/** The neighbours of the player's cell as buttons: name, terrain colour, and what is marked there. */
function drawNeighbours(isLarge: boolean) {
  const marks = findMarks('pad');
  const draw = (side: keyof typeof sides) => {
    const { word, step } = sides[side];
    const cell: Location = [data.location[0] + step[0], data.location[1] + step[1]];
    const [x, y] = cell;
    if (!isInGrid(x, y)) return html`<span class="step edge ${side}">${isLarge ? word : nothing}</span>`;
    const isDark = data.dlcKeepDark && !isExplored(x, y);
    const name = getCellName(cell);
    const mark = marks.get(cellKey(x, y));
    const seen = isDark ? '看不清' : name;
    return html`<button
      type="button"
      class="step land ink ${side} ${isDark ? 'dark-dlc-cant-to' : ''} ${mark ?? ''}"
      style=${inkOf(cell)}
      aria-label="${word}：${mark ? `${seen}，${getMeaning(mark)}` : seen}"
      @click=${() => walk(cellKey(x, y))}
    >${isLarge ? html`<small>${word}</small>` : nothing}${name}</button>`;
  };
  return { top: draw('top'), left: draw('left'), right: draw('right'), bottom: draw('bottom') };
}

const toggle = (name: ViewName) => () => (isOpen(name) ? close(name) : open(name));
const miniMapButton = () =>
  html`<button type="button" class="corner show-mini-map" aria-pressed=${isOpen('mini-map')} @click=${toggle('mini-map')}>小地图</button>`;

/** The player's cell and its four neighbours. */
export const movePad: View = {
  name: 'to-map',
  kind: 'block',
  label: '移动',
  shows: () => session.playing && !data.inDungeon && !hasLargePad(),
  draw: () => {
    const { top, left, right, bottom } = drawNeighbours(false);
    const enlarge = html`<button type="button" class="corner map-btn-box" @click=${toggle('move-keys')}>移动<wbr />键盘</button>`;
    return html`${miniMapButton()}${top}${conf.hideMapBtnBox ? nothing : enlarge}
      ${left}<span class="now">${getCellName(data.location)}</span>${right}${bottom}
      ${getFurther().map(drawCommand)}`;
  },
};

/** How many commands the large pad has room for beside the steps. */
const places = 5;

/** The large pad: the same steps over the whole width, with the commands that are used on the way. */
export const moveKeys: View = {
  name: 'move-keys',
  kind: 'block',
  label: '移动',
  shows: hasLargePad,
  draw: () => {
    const { top, left, right, bottom } = drawNeighbours(true);
    const isThere = ({ isOffered }: Command) => isOffered!();
    const room = places - [mopUp, auto].filter(isThere).length;
    return html`${drawCommand(mopUp)}${top}${drawCommand(auto)}
      ${miniMapButton()}${left}${drawCommand(explore)}${right}
      <button type="button" class="corner shrink" @click=${toggle('move-keys')}>收起</button>${bottom}
      ${local.filter(isThere).slice(0, room).map(drawCommand)}`;
  },
};
