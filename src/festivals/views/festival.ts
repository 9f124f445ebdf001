import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { festivals } from '../../core/tables';
import { getHeld } from '../../items/pay';
import { button, entry, offer } from '../../page/parts';
import type { View } from '../../page/view';
import { selectFestival } from '../calendar';
import { seeFestival } from '../pages';
import { buyFestivalGood, getFestivalGoods } from '../shop';

const batches = [1000, 100, 10, 1];

export const festivalShop: View = {
  name: 'festival-shop',
  kind: 'window',
  title: '节日商店',
  draw: () =>
    html`<div class="list">${Object.entries(getFestivalGoods()).map(([good, bill]) =>
      offer(
        markup`${good} ${codexLink(good)}`,
        Object.entries(bill)
          .map(([item, count]) => `${item}：${count}/${getHeld(item)}`)
          .join('\n'),
        batches.map((num) => button(`买${num}`, () => buyFestivalGood(good, num), { kind: 'small' })),
      ),
    )}</div>`,
};

/** Hyper elves choose for themselves what day it is. */
export const festivalChoice: View = {
  name: 'select-festival-win',
  kind: 'window',
  title: '选择节日',
  taps: { 'see-festival': ({ name = '' }) => seeFestival(name) },
  draw: () => html`<div class="list">
    ${entry('恢复真实时间', () => selectFestival(''))}
    ${[...festivals.values()].map(({ name, dateText }) =>
      entry(name, () => selectFestival(name), { note: dateText }),
    )}
  </div>`,
};
