/*
 * Draws the sheet for one bag entry, with its lock, description, discard buttons and uses. `draw`
 * fetches the chosen item anew on each run and hands it to the helpers, so what they show matches
 * its present state. Buttons pass the id and a number on to `discardItem` or `useItem`; this code
 * changes no item itself.
 */
import { html, nothing } from 'lit-html';
import { codexLink } from '../../core/markup';
import { conf } from '../../core/record';
import { close } from '../../core/screen';
import { button, buttons, empty, frame, prose, show } from '../../page/parts';
import { sign } from '../../page/signs';
import type { View } from '../../page/view';
import { discardItem } from '../discard';
import { isWorn } from '../equip';
import { toggleItemLock } from '../locks';
import { getShowName } from '../piece';
import type { ElementInstance } from '../types';
import { all, getChosenItem, getUseButtons, useItem, whyUseless } from '../use';
import { getItemInfo } from './info';
import { getQualityClass } from './tile';

const shut = () => close('item-use-win');

const lock = ({ id, isLock }: ElementInstance) => html`<button
  type="button"
  class="item-lock"
  aria-label="上锁"
  aria-pressed=${Boolean(isLock)}
  @click=${() => toggleItemLock(id)}
>${sign(isLock ? 'lock' : 'unlock')}</button>`;

const title = (piece: ElementInstance) => html`<span class="item-use-win-name"
  >${lock(piece)}<span class=${getQualityClass(piece)}>${getShowName(piece)}</span>${show(codexLink(piece.name))}</span
>`;

/**
 * `all` comes from the module for using items and stands for the whole stack; `useButtons`
 * compares with the same value.
 */
const discards: [string, number][] = [
  ['丢弃全部', all],
  ['丢100', 100],
  ['丢10', 10],
  ['丢1', 1],
];

/** A locked piece keeps some of its room, so that the lock stays under the thumb that has tapped it. */
const discardBar = (piece: ElementInstance) => html`<div
  class="item-discard ${piece.isLock ? 'barred' : ''}"
>
  ${discards.map(([label, num]) => button(label, () => discardItem(piece.id, num), { kind: 'small' }))}
</div>`;

function useButtons(piece: ElementInstance) {
  const list = getUseButtons(piece);
  if (!list.length) return nothing;
  // The first use offered becomes the main button, so the order of `getUseButtons` matters. The
  // button's name depends on the amount instead of the place.
  return buttons(
    list.map(({ label, num }, place) =>
      button(label, () => useItem(piece.id, num), {
        kind: place ? 'plain' : 'main',
        name: num === all ? 'use-item-all' : 'use-item-one',
      }),
    ),
  );
}

/** One bag entry: what it is, and everything that can be done with it. */
export const itemWindow: View = {
  name: 'item-use-win',
  kind: 'window',
  form: 'sheet',
  draw: () => {
    const piece = getChosenItem();
    // The item can leave the bag while the sheet is open, for instance when the last one is used.
    // This has to come before the code below, which reads fields of the piece.
    if (!piece) return frame('物品', shut, empty('它已经不在背包里了'));
    const refusal = whyUseless(piece);
    // A worn piece gets no discard bar. A refusal is shown as text and does not hide the use
    // buttons, which follow `getUseButtons` alone.
    return frame(
      title(piece),
      shut,
      html`<div class="text-data ${conf.itemWinHeight ? '' : 'old-style'}">${getItemInfo(piece)}</div>
        ${refusal ? prose(refusal) : nothing}
        ${isWorn(piece) ? nothing : discardBar(piece)}`,
      useButtons(piece),
    );
  },
};
