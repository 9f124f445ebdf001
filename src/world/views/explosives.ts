/*
 * Lists the explosives in the bag and buries the chosen one. A tap on an entry stores its id under
 * the window's name; the foot buttons read it from there and pass it on with a count.
 */
import { html } from 'lit-html';
import { data } from '../../core/record';
import { choosePiece, getChosenPiece } from '../../items/bench';
import { getShowName } from '../../items/piece';
import { button, buttons, empty, entry } from '../../page/parts';
import type { View } from '../../page/view';
import { isExplosive, selectExplosive } from '../explosives';

const name = 'select-explosive-win';
/**
 * The choice is looked up at the tap, not at drawing, so the button acts on what is chosen by
 * then.
 */
const bury = (label: string, num: number) =>
  button(label, () => selectExplosive(getChosenPiece(name)?.id ?? '', num));

/** Here gnomes choose explosives to bury. */
export const burying: View = {
  name,
  kind: 'window',
  form: 'sheet',
  title: '埋雷',
  draw() {
    const explosives = data.bag.filter(isExplosive);
    return explosives.length
      ? html`<div class="list">${explosives.map((piece) =>
          entry(`${getShowName(piece)}*${piece.quantity}`, () => choosePiece(name, piece.id), {
            active: piece === getChosenPiece(name),
          }),
        )}</div>`
      : empty('背包中没有炸药');
  },
  foot: () => buttons(bury('埋全部', Number.POSITIVE_INFINITY), bury('埋10个', 10), bury('埋1个', 1)),
};
