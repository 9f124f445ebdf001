import { html, nothing } from 'lit-html';
import { keyed } from 'lit-html/directives/keyed.js';
import type { ViewName } from '../../core/screen';
import { drawSign } from '../../home/views/facilities';
import { longList } from '../../page/lists';
import { bringIntoView, empty, prose, section } from '../../page/parts';
import { choosePiece, getChosenPiece } from '../bench';
import type { ElementInstance } from '../types';
import { getItemInfo } from './info';
import { pieceTile } from './tile';

/** Pieces to choose from, in the part of the window that scrolls. */
const pieceList = (
  window: ViewName,
  pieces: ElementInstance[],
  choose: (piece: ElementInstance) => void,
  isActive: (piece: ElementInstance) => boolean,
  none: string,
) =>
  html`<div class="bench-list">${
    pieces.length
      ? html`<div class="bag-grid">${longList(window, pieces, (piece) =>
          pieceTile(piece, choose, { active: isActive(piece) }),
        )}</div>`
      : empty(none)
  }</div>`;

interface Bench {
  /** The workshop's name, which picks the sign above `about`. */
  facility: string;
  pieces: ElementInstance[];
  /** What the workshop does; shown until a piece is chosen. */
  about: string;
  /** Switches between the chosen piece and the list. */
  tools?: unknown;
  none?: string;
  /** The kind of affix that the workshop gives; the window scrolls to it when a piece is chosen. */
  gives?: Affix;
  /** Runs after a piece was chosen. */
  chose?: (piece: ElementInstance) => void;
}

type Affix = 'enchantment' | 'warp' | 'tempering';

/** Scrolls to the affix that the chosen piece has just got, so that the player sees it each time he tries again. */
export const showAffix = (window: ViewName, affix: Affix) => bringIntoView(`.${window} .affix.${affix}`);

/**
 * The layout of every workshop that works on one piece. Above, always of one height: the chosen piece, or
 * what the place does. In the middle the list, so that nothing in it moves when a piece is chosen. What the
 * next tap takes stands in the window's `foot`, a `cost` right above the button.
 */
export function bench(
  window: ViewName,
  { facility, pieces, about, tools = nothing, none = '背包中没有合适的装备', gives, chose }: Bench,
) {
  const chosen = getChosenPiece(window);
  const choose = (piece: ElementInstance) => {
    choosePiece(window, piece.id);
    chose?.(piece);
    bringIntoView(`.${window} .bag-item.active`);
    bringIntoView(`.${window} .bench-piece h2`);
    if (gives) showAffix(window, gives);
  };
  return html`<div class="bench">
    ${
      chosen
        ? html`<div class="bench-piece">${getItemInfo(chosen, { title: true })}</div>`
        : html`<div class="bench-piece about">${drawSign(facility)}${prose(about)}</div>`
    }
    ${tools}
    ${pieceList(window, pieces, choose, (piece) => piece === chosen, none)}
  </div>`;
}

type Pane = [title: string, piece: ElementInstance | undefined, hint: string];

/** Each piece is seen from its name on, however far the last one was read. */
const pane = ([title, piece, hint]: Pane) =>
  html`<div>${section(title)}${piece ? keyed(piece, getItemInfo(piece, { title: true })) : empty(hint)}</div>`;

/** A place that makes one piece of two. */
export const pairBench = (
  window: ViewName,
  panes: [Pane, Pane],
  pieces: ElementInstance[],
  choose: (piece: ElementInstance) => void,
  none: string,
) =>
  html`<div class="bench">
    <div class="bench-piece panes">${panes.map(pane)}</div>
    ${pieceList(window, pieces, choose, (piece) => panes.some(([, chosen]) => piece === chosen), none)}
  </div>`;
