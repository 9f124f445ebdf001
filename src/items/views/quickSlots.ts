import { html } from 'lit-html';
import { refuse } from '../../core/messages';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import { longList } from '../../page/lists';
import { button, buttons, entry } from '../../page/parts';
import type { View } from '../../page/view';
import { getBagItemById, getBagItemByName } from '../bag';
import { getSlotLabel, openQuickSlot, setQuickSlot } from '../quickSlots';

/** Marked in place of an entry's id: the slot will be emptied. */
const emptied = '';
/** The slot being filled, and the id of what is marked for it. */
let slot = 0;
let marked: string | null = null;

/** The seven slots, for the main screen and for the bag. One whose item is used up keeps its name, in grey. */
export const slotBar = (tap: (index: number) => void) =>
  data.ks.map((name, index) => {
    const isHeld = getBagItemByName(name) !== undefined;
    const held = name ? `${name}${isHeld ? '' : '，已用完'}` : '空';
    return html`<button
      type="button"
      class="slot ${name ? 'ks-item' : ''} ${isHeld ? 'held' : ''}"
      aria-label=${`快捷键${index + 1}：${held}`}
      @click=${() => tap(index)}
    ><span>${getSlotLabel(name)}</span></button>`;
  });

export const quickSlots: View = {
  name: 'ks',
  kind: 'block',
  label: '快捷键',
  draw: () => html`${slotBar(openQuickSlot)}`,
};

/** Opens the list of usable items, to put one into a slot. */
export function chooseForSlot(index: number): void {
  slot = index;
  marked = null;
  open('select-ks-win');
}

const getMarkedName = () => (marked === emptied ? '' : getBagItemById(marked ?? '')?.name);

function selectKs(): void {
  const name = getMarkedName();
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
    const choice = (name: string, id: string) => {
      const mark = () => {
        marked = id;
      };
      return entry(name, mark, { active: marked === id });
    };
    const usable = data.bag.filter((piece) => piece.canUse);
    return html`<div class="list">
      ${choice('取消', emptied)}${longList('select-ks-win', usable, (piece) => choice(piece.name, piece.id))}
    </div>`;
  },
  foot: () =>
    html`${buttons(
      button('关闭', () => close('select-ks-win')),
      button('确定', selectKs, { kind: 'main' }),
    )}`,
};
