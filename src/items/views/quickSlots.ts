import { html } from 'lit-html';
import { refuse } from '../../core/messages';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import { button, buttons, entry } from '../../page/parts';
import type { View } from '../../page/view';
import { getSlotLabel, openQuickSlot, setQuickSlot } from '../quickSlots';

const noChoice = -1;
/** The slot being filled, and the line marked for it: 0 empties the slot, the others are bag entries. */
let slot = 0;
let marked = noChoice;

/** The seven slots, for the main screen and for the bag. */
export const slotBar = (tap: (index: number) => void) =>
  data.ks.map(
    (name, index) => html`<button
      type="button"
      class="slot ${name ? 'ks-item' : ''}"
      aria-label=${`快捷键${index + 1}：${name || '空'}`}
      @click=${() => tap(index)}
    ><span>${getSlotLabel(name)}</span></button>`,
  );

export const quickSlots: View = {
  name: 'ks',
  kind: 'block',
  draw: () => html`${slotBar(openQuickSlot)}`,
};

/** Offers what can be used for a slot. */
export function chooseForSlot(index: number): void {
  slot = index;
  marked = noChoice;
  open('select-ks-win');
}

const getChoices = () => ['', ...data.bag.filter((piece) => piece.canUse).map((piece) => piece.name)];

export function selectKs(): void {
  const name = getChoices()[marked];
  if (name === undefined) {
    refuse('请选择要设置快捷键的物品');
    return;
  }
  setQuickSlot(slot, name);
  close('select-ks-win');
}

export const slotChoice: View = {
  name: 'select-ks-win',
  kind: 'window',
  form: 'sheet',
  inside: 'bag',
  title: () => `设置快捷键${slot + 1}`,
  draw: () => {
    const mark = (index: number) => () => {
      marked = index;
    };
    return html`<div class="list">
      ${getChoices().map((name, index) => entry(name || '取消', mark(index), { active: marked === index }))}
    </div>`;
  },
  foot: () =>
    html`${buttons(
      button('关闭', () => close('select-ks-win')),
      button('确定', selectKs, { kind: 'main' }),
    )}`,
};
