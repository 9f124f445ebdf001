/*
 * Draws a small block with the surroundings of the player's cell, some facts about him and the
 * newest log line. A draw asks findMarks once and hands the result both to the grid and to the
 * spoken label, so the two agree. The grid itself is one big button that closes the block. Nothing
 * is kept between draws: position, marks and walls are read anew from the game record.
 */
import { html } from 'lit-html';
import { formatDate } from '../../core/dates';
import { cellKey, data, readCell } from '../../core/record';
import { close, isOpen } from '../../core/screen';
import { session } from '../../core/session';
import { formatNumber } from '../../core/texts';
import { showStored } from '../../page/parts';
import type { View } from '../../page/view';
import { isExplored, terrainAt } from '../grid';
import { getCellName } from '../travel';
import { findMarks, findWalls, getMeaning, inkOf } from './marks';

/** Cells to each side of the player. */
const sight = 3;
/**
 * Offsets from the player's cell: a sight of 3 gives 3 * 2 + 1 = 7 of them, from -3 to 3.
 */
const span = Array.from({ length: sight * 2 + 1 }, (_, i) => i - sight);

type Marks = ReturnType<typeof findMarks>;

function drawGrid(marks: Marks) {
  const walls = findWalls();
  const [left, top] = data.location;
  const cell = (x: number, y: number) => {
    // Beyond the edge there is no terrain. The placeholder holds the place, so the grid keeps its
    // 7 * 7 = 49 children.
    if (!terrainAt([x, y])) return html`<i class="none-map"></i>`;
    const key = cellKey(x, y);
    const mark = marks.get(key) ?? '';
    // With the marks of 'mini' an unexplored cell can carry only 'myth-monster'. Then its terrain
    // is given away, otherwise it stays blank.
    if (!isExplored(x, y)) return html`<i class=${mark}>${mark ? terrainAt([x, y]) : ''}</i>`;
    return html`<i class="land ink ${mark} ${walls.get(key) ?? ''}" style=${inkOf([x, y])}
      >${getCellName([x, y])}</i
    >`;
  };
  return span.flatMap((dy) => span.map((dx) => cell(left + dx, top + dy)));
}

/** The marked cells around the player in words, for screen readers. */
function tellMarks(marks: Marks): string {
  const [left, top] = data.location;
  // The larger of the two distances counts, which makes the same square as the grid.
  const near = [...marks].filter(([key, mark]) => {
    const [x, y] = readCell(key);
    return mark !== 'location-map' && Math.max(Math.abs(x - left), Math.abs(y - top)) <= sight;
  });
  return near.map(([key, mark]) => `，${getMeaning(mark)}在${key}`).join('');
}

const fact = (label: string, value: string) => html`<div><dt>${label}</dt><dd>${value}</dd></div>`;
const share = (part: number, whole: number) => `${formatNumber(part)}/${formatNumber(whole)}`;

/** The cells around the player. They cover the log, so its newest line is repeated here. A tap closes them. */
export const miniMap: View = {
  name: 'mini-map',
  kind: 'block',
  label: '小地图',
  shows: () => session.playing && isOpen('mini-map'),
  draw: () => {
    const marks = findMarks('mini');
    return html`<button type="button" aria-label="关闭小地图${tellMarks(marks)}" @click=${() => close('mini-map')}>
    <span class="mini-grid">${drawGrid(marks)}</span>
    <dl>
      ${fact('时间：', formatDate(data.date, 'yyyy/M/d hh:mm'))}
      ${fact('坐标：', data.location.join())}
      ${fact('饥饿：', share(data.hunger, data.maxHunger))}
      ${fact('水分：', share(data.water, data.maxWater))}
      ${fact('负重：', share(data.weight, data.maxWeight))}
    </dl>
  </button>
  <p class="newest" aria-hidden="true">${showStored(session.bodyLog[0] ?? '')}</p>`;
  },
};
