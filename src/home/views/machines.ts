/*
 * Draws three machines: one breaks items down into void dust, one repairs or maintains gear, and
 * one extracts experience. The first two list pieces with buttons in each row and pass the piece's
 * id straight to `resolveItem`, `repairEquip` or `maintainEquip`. The extractor instead stores a
 * chosen id in `extractor.chosen`, and the buttons in its foot pass just a count.
 */
import { html, nothing } from 'lit-html';
import { elementCfgs } from '../../core/tables';
import { getBagItemById } from '../../items/bag';
import type { ElementInstance } from '../../items/types';
import { drawName, drawWear, pieceTile, speakName } from '../../items/views/tile';
import { keepPlaces, longList } from '../../page/lists';
import { button, buttons, empty, enough, lot, offer } from '../../page/parts';
import type { View } from '../../page/view';
import {
  extractExp,
  extractor,
  getDust,
  getExtractable,
  getOil,
  getRepairable,
  getRepairCost,
  getResolvable,
  getUnitExp,
  maintainEquip,
  repairEquip,
  resolveItem,
} from '../machines';

/**
 * Stands for a whole pile. `resolveItem` and `extractExp` receive Infinity itself, so a count
 * there has to be capped by what is held: `Math.min(Infinity, 7)` is 7.
 */
const all = Number.POSITIVE_INFINITY;

/**
 * Gaps count as rows: a list of two nulls still has length 2 and draws two finished rows, not the
 * hint.
 */
const rows = <Piece>(view: string, pieces: Piece[], draw: (piece: Piece) => unknown, none: string) =>
  pieces.length ? html`<div class="list">${longList(view, pieces, draw)}</div>` : empty(none);

const label = (piece: ElementInstance) => html`${drawName(piece)}${drawWear(piece)}`;

/**
 * Null marks the place of a piece that has gone; the no-break space gives its row some text where
 * the yield stood. For a piece worth 3 dust with 20 in the pile the row reads (=3)*20, the factors
 * and not the product.
 */
function resolvable(piece: ElementInstance | null) {
  if (!piece) return offer('已分解', '\u00a0', nothing);
  const resolve = (num: number) => resolveItem(piece.id, num);
  return offer(
    label(piece),
    html`(=<b>${elementCfgs.row(piece.name).voidDust}</b>)*${piece.quantity}`,
    [lot('所有', all, resolve), lot('10个', 10, resolve), lot('1个', 1, resolve)],
    { name: speakName(piece) },
  );
}

export const resolveMachine: View = {
  name: 'resolve-machine',
  kind: 'window',
  title: '虚空分解机',
  draw: () =>
    rows(
      'resolve-machine',
      keepPlaces('resolve-machine', getResolvable(), ({ id }) => id),
      resolvable,
      '没有可以分解的物品。上锁的和穿着的不会列在这里',
    ),
};

/**
 * The cost comes before the stock: a cost of 12 with 9 dust reads "12/9" and disables 修复. 保养 does
 * not depend on dust, so it stays enabled.
 */
function repairable(piece: ElementInstance | null) {
  if (!piece) return offer('已修复', '\u00a0', nothing);
  const cost = getRepairCost(piece);
  const dust = getDust();
  return offer(
    label(piece),
    html`(虚空粉尘：${enough(`${cost}/${dust}`, dust >= cost)})`,
    [
      button('修复', () => repairEquip(piece.id), { kind: 'pill', disabled: dust < cost }),
      button(`保养(${getOil()})`, () => maintainEquip(piece.id), { kind: 'text' }),
    ],
    { name: speakName(piece) },
  );
}

export const voidFix: View = {
  name: 'void-fix',
  kind: 'window',
  title: '虚空修复器',
  // Places are remembered by id, so a repaired piece leaves a 已修复 row and the rows below don't
  // slide under the finger.
  draw: () =>
    rows(
      'void-fix',
      keepPlaces('void-fix', getRepairable(), ({ id }) => id),
      repairable,
      '没有需要修复的装备或工具',
    ),
};

/** Turns things into experience. Nothing in the game opens it yet. */
export const expExtract: View = {
  name: 'exp-extract',
  kind: 'window',
  title: '经验提取器',
  draw: () => {
    const choose = ({ id }: ElementInstance) => {
      extractor.chosen = id;
    };
    // The id is compared, not the piece, so the mark follows whatever `extractor.chosen` holds.
    const tile = (piece: ElementInstance) =>
      pieceTile(piece, choose, { active: piece.id === extractor.chosen });
    return html`<div class="bag-grid">${longList('exp-extract', getExtractable(), tile)}</div>`;
  },
  // The piece is looked up anew at each drawing, so one that has left the bag counts as 0. The
  // figure is what `getUnitExp` gives and is not multiplied by the counts on the buttons.
  foot: () => {
    const chosen = getBagItemById(extractor.chosen);
    return html`<p>可获得经验：${chosen ? getUnitExp(chosen) : 0}</p>
      ${buttons(
        button('提取所有', () => extractExp(all)),
        button('提取10个', () => extractExp(10)),
        button('提取1个', () => extractExp(1)),
      )}`;
  },
};
