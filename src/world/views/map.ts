import { html, nothing } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { raceRow } from '../../character/race';
import { host } from '../../core/host';
import { data, here, readCell } from '../../core/record';
import { redraw } from '../../core/screen';
import { button, buttons } from '../../page/parts';
import type { View } from '../../page/view';
import { addMapFlag, atlas, clickMapCell, teleportToSelected } from '../atlas';
import { isExplored } from '../grid';
import type { CellKey } from '../types';
import { drawCells, drawPicture } from './mapGrid';
import { findMarks, getLegend } from './marks';

/** One step of the zoom buttons. */
const zoomStep = 1.4;
/** From here on a cell has room for its name and for a finger. */
const roomForFingers = 2.3;
const closeUp = zoomStep ** 3;

/** How large the map and its cells are at most, in px, before the player zooms in. */
const most = { map: 480, cell: 80 };

/** At 1 the whole map is as wide as the window. */
let mapSize = 1;
/** The cell that moves into the middle of the window with the next drawing. */
let middle: CellKey | null = null;
/** The player's cell when the map was last drawn. */
let seenFrom: CellKey | null = null;

const isFar = () => data.map.length > 3 && mapSize < roomForFingers;

function zoom(size: number, cell: CellKey = atlas.chosen ?? here()): void {
  mapSize = size;
  middle = cell;
}

/**
 * From afar a tap brings the map closer: a finger can't choose among cells that are smaller than itself.
 * Where there is nothing to see yet, it shows what is known nearest to there.
 */
function comeCloser({ clientX, clientY, currentTarget }: MouseEvent): void {
  const { left, top, width, height } = (currentTarget as Element).getBoundingClientRect();
  const x = ((clientX - left) / width) * data.map.length - 0.5;
  const y = ((clientY - top) / height) * data.map.length - 0.5;
  const getDistance = (cell: CellKey) => {
    const [cellX, cellY] = readCell(cell);
    return Math.hypot(cellX - x, cellY - y);
  };
  const known = Object.keys(data.world.showMap) as CellKey[];
  zoom(
    closeUp,
    known.reduce((best, cell) => (getDistance(cell) < getDistance(best) ? cell : best), here()),
  );
}

/** With a step the map moves by one cell, so that the next tap at the same spot goes on in the same direction. */
function tapCell({ target, currentTarget }: Event): void {
  const cell = (target as Element).closest('.map')?.getAttribute('point') as CellKey | undefined;
  if (!cell) return;
  const [x, y] = readCell(here());
  clickMapCell(cell);
  if (cell !== here()) return;
  seenFrom = cell;
  const [nextX, nextY] = readCell(cell);
  const whole = currentTarget as Element;
  const size = whole.clientWidth / data.map.length;
  whole.parentElement!.scrollBy((nextX - x) * size, (nextY - y) * size);
}

/** Once the map stands on the page, its cells get whole pixels, or their lines would be uneven. */
function fit(element?: Element): void {
  const area = element as HTMLElement | undefined;
  if (!area) return;
  queueMicrotask(() => {
    const { length } = data.map;
    const width = Math.min(area.clientWidth, most.map);
    // Phones that enlarge texts enlarge those of the far view, too.
    const letter = area.querySelector('.letter')?.getBoundingClientRect().width;
    const cell = Math.floor(Math.min(width / length, most.cell) * mapSize);
    area.style.setProperty('--cell', `${cell}px`);
    if (letter) area.style.setProperty('--letter', `${letter}px`);
    area.classList.toggle('crowded', letter !== undefined && letter > cell);
    centre(area, cell);
  });
}

/** Brings the wanted cell into the middle. A whole map needs no scrolling. */
function centre(area: HTMLElement, size: number): void {
  if (seenFrom !== here()) middle ??= here();
  seenFrom = here();
  if (middle && mapSize > 1) {
    const [x, y] = readCell(middle);
    const whole = area.firstElementChild!;
    const last = data.map.length * size;
    const begin = (cell: number, room: number) =>
      Math.max(0, Math.min((cell + 0.5) * size - room / 2, last - room));
    area.scrollTo(
      whole.clientLeft + begin(x, area.clientWidth),
      whole.clientTop + begin(y, area.clientHeight),
    );
  }
  middle = null;
}

const seeFlag = (cell: CellKey) => () => host.alert(data.world.mapFlags[cell] ?? '');

function drawFlagButtons() {
  const { mapFlags } = data.world;
  const chosen = atlas.chosen;
  const isChosenKnown = chosen !== null && isExplored(...readCell(chosen));
  const small = { kind: 'small' } as const;
  // In one row, however many: a second one would push up the map, from under the thumb that chooses a cell.
  return buttons(
    chosen && isChosenKnown && mapFlags[chosen] ? button('查看选中位置🚩', seeFlag(chosen), small) : nothing,
    isChosenKnown ? button('标记选中位置🚩', () => addMapFlag(), small) : nothing,
    mapFlags[here()] ? button('查看当前位置🚩', seeFlag(here()), small) : nothing,
    button('标记当前位置🚩', () => addMapFlag(here()), small),
  );
}

/** What a tap on the map does. In a dungeon the line is blank: nobody travels there. */
function getHint(): string {
  if (data.inDungeon) return '\u00a0';
  if (isFar()) return '点一下地图，放大看那一带';
  return raceRow().teleports ? '点格子选中它，再点一次传送过去' : '点相邻的格子走过去，点别的格子选中它';
}

/** The whole of this world as far as the player knows it. */
export const map: View = {
  name: 'map-win',
  kind: 'window',
  title: '地图',
  draw: () => {
    const look = `--columns:${data.map.length}`;
    const marks = findMarks('map');
    return html`<div class="map-area" ${ref((area) => fit(area))}>
        ${
          isFar()
            ? html`<div class="map-div far" aria-hidden="true" style=${look} @click=${comeCloser}>${drawPicture(marks)}</div>`
            : html`<div class="map-div ${mapSize > 1 ? 'near' : ''}" style=${look} data-whole @click=${tapCell}>${drawCells(marks)}</div>`
        }
      </div>
      <ul class="map-legend">${getLegend(marks).map(
        ({ mark, meaning }) => html`<li><i class=${mark}></i>${meaning}</li>`,
      )}</ul>`;
  },
  listen: () => window.addEventListener('resize', redraw),
  foot: () => html`${drawFlagButtons()}
    <p class="map-point">${atlas.chosen ? `坐标：${atlas.chosen}` : getHint()}</p>
    ${buttons(
      button('还原', () => zoom(1)),
      button('放大', () => zoom(mapSize * zoomStep)),
      button('缩小', () => zoom(mapSize / zoomStep)),
      button('传送', teleportToSelected, { kind: 'main', name: 'fly-map', disabled: !atlas.chosen }),
    )}`,
};
