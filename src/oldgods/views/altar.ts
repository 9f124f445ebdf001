/*
 * Draws two windows around one balance of points, getDrawNum. The altar lists what can be given up
 * and what each piece brings; the smelter sets the price of the chosen piece against that same
 * balance. The sums and the changes themselves are left to the functions of '../altar', to which
 * the buttons pass a piece's id.
 */
import { html, nothing } from 'lit-html';
import { getChosenPiece } from '../../items/bench';
import { getShowName } from '../../items/piece';
import type { ElementInstance } from '../../items/types';
import { bench } from '../../items/views/bench';
import { keepPlaces, longList } from '../../page/lists';
import { button, cost, empty, enough, field, offer } from '../../page/parts';
import type { View } from '../../page/view';
import {
  getAttraction,
  getDrawNum,
  getSacrifices,
  getWarpable,
  getWarpCost,
  sacrificeAtAltar,
  startWarpSmelt,
} from '../altar';

function drawSacrifice(piece: ElementInstance | null) {
  // A null piece still gets a row, marked as sacrificed and without a button; the non-breaking
  // space stands in for its second line.
  if (!piece) return offer('已献祭', '\u00a0', nothing);
  return offer(
    `${getShowName(piece)}*${piece.quantity}`,
    html`吸引值：${piece.draw}*${piece.quantity}=<b>${getAttraction(piece)}</b>`,
    button('献祭', () => sacrificeAtAltar(piece.id), { kind: 'pill' }),
  );
}

/** The altar, where items of the Old Gods are exchanged for attraction points. */
export const altar: View = {
  name: 'cthulhu-altar',
  kind: 'window',
  title: '古神祭坛',
  draw: () => {
    const pieces = getSacrifices();
    return html`<p class="purse">吸引值：<b>${getDrawNum()}</b></p>
      ${
        pieces.length
          ? html`<div class="list">${longList(
              'cthulhu-altar',
              keepPlaces('cthulhu-altar', pieces, ({ id }) => id),
              drawSacrifice,
            )}</div>`
          : empty('你没有它们想要的东西。它们可以等')
      }`;
  },
};

/** The smelter, where attraction points give weapons and armour new affixes. */
export const warpSmelter: View = {
  name: 'warp-smelter',
  kind: 'window',
  title: '扭曲熔炉',
  draw: () =>
    bench('warp-smelter', {
      facility: '扭曲熔炉',
      pieces: getWarpable(),
      about:
        '消耗吸引值祈祷，让武器或护甲得到扭曲词条，原有的扭曲词条会消失。\n装备品质每高一级，或者每多一个周目，词条就多1个；装备每高10级，词条更强，需要的吸引值也更多。\n不要问是谁在回应。',
      none: '没有达到本周目最低等级的武器和护甲',
      gives: 'warp',
    }),
  foot() {
    const piece = getChosenPiece('warp-smelter');
    // Without a chosen piece the price is 0, which a balance of 0 also meets, so the button's kind
    // below asks for the piece as well.
    const price = piece ? getWarpCost(piece) : 0;
    const suffices = getDrawNum() >= price;
    // At a price of 30 and a balance of 20 the field reads 30/20 and the button is 'plain' instead
    // of 'main'. It is drawn in either case; with no piece, startWarpSmelt receives an empty id.
    return html`${cost(field('需要吸引值：', enough(`${price}/${getDrawNum()}`, suffices)))}${button(
      '祈祷',
      () => startWarpSmelt(piece?.id ?? ''),
      { kind: piece && suffices ? 'main' : 'plain' },
    )}`;
  },
};
