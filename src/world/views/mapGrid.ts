import { html, nothing } from 'lit-html';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { join, markup } from '../../core/markup';
import { cellKey, data, readCell } from '../../core/record';
import { tint } from '../../page/ink';
import { atlas } from '../atlas';
import { isExplored } from '../grid';
import { getCellName } from '../travel';
import type { CellKey, Location } from '../types';
import { colorOf, findWalls, getMeaning, inkOf, type Mark } from './marks';

type Marks = Map<CellKey, Mark>;

/** Stands for an unknown cell, as wide as a Chinese character. */
const blank = '　';
const isKnown = (marks: Marks, x: number, y: number) =>
  isExplored(x, y) || marks.get(cellKey(x, y)) === 'myth-monster';

/** The first character of a cell's name; one that the player typed may take two units. */
const getSign = (cell: Location) => [...getCellName(cell)][0];

/**
 * The whole map from afar: for each row a strip of colours and a line with the first character of each name,
 * and over them the few marked cells. 400 separate cells would take a cheap phone a quarter of a second.
 */
export function drawPicture(marks: Marks) {
  const share = 100 / data.map.length;
  const row = (terrains: string[], y: number) => {
    const seen = terrains.map((_, x) => isKnown(marks, x, y));
    const stops = seen.map((known, x) => {
      const color = known ? tint(colorOf([x, y]), 0.2) : 'transparent';
      return `${color} ${x * share}% ${(x + 1) * share}%`;
    });
    const signs = seen.map((known, x) => (known ? getSign([x, y]) : blank));
    return html`<div style="background-image:linear-gradient(90deg,${stops.join()})">${signs.join('')}</div>`;
  };
  const walls = findWalls();
  const { mapFlags } = data.world;
  const flags = Object.keys(mapFlags).filter((key) => mapFlags[key]);
  const sign = (key: CellKey) => {
    const [x, y] = readCell(key);
    const mark = marks.get(key) ?? '';
    const look = `sign ${mark} ${walls.get(key) ?? ''} ${flags.includes(key) ? 'flag' : ''}`;
    return html`<i class=${look} style="left:${x * share}%;top:${y * share}%">${
      mark && isKnown(marks, x, y) ? getSign([x, y]) : nothing
    }</i>`;
  };
  const signs = new Set([...walls.keys(), ...flags, ...marks.keys()]);
  return html`${data.map.map(row)}${[...signs].map(sign)}<i class="letter">${blank}</i>`;
}

/** Every cell with its name, for the finger. A row is one piece of markup, and drawn anew only when it changes. */
export function drawCells(marks: Marks) {
  const walls = findWalls();
  const cell = (x: number, y: number) => {
    const key = cellKey(x, y);
    const mark = marks.get(key);
    const isChosen = key === atlas.chosen;
    const look = ['map', mark, isChosen && 'chosen'];
    if (!isKnown(marks, x, y)) {
      return markup`<button class="${look.filter(Boolean).join(' ')}" point="${key}" tabindex="-1" aria-hidden="true"></button>`;
    }
    const flag = data.world.mapFlags[key];
    look.push('land', 'ink', walls.get(key), flag && 'flag');
    const name = getCellName([x, y]);
    const label = [`${name} ${key}`, mark && getMeaning(mark), flag, isChosen && '已选中'];
    return markup`<button class="${look.filter(Boolean).join(' ')}" point="${key}" style="${inkOf([x, y])}" aria-label="${label.filter(Boolean).join('，')}">${name}</button>`;
  };
  return data.map.map(
    (row, y) => html`<div class="map-row">${unsafeHTML(join(row.map((_, x) => cell(x, y))).html)}</div>`,
  );
}
