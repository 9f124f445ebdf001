/*
 * Draws two windows: the shop of the running festival and the choice of a festival. The shop asks
 * for goods, prices and held amounts at each draw, and its buttons hand good and number to
 * buyFestivalGood, which tests the payment once more. The choice lists the whole table and passes
 * the picked name to selectFestival.
 */
import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { festivals } from '../../core/tables';
import { canPay, getHeld } from '../../items/pay';
import { enough, entry, lot, offer, section } from '../../page/parts';
import type { View } from '../../page/view';
import { selectFestival } from '../calendar';
import { seeFestival } from '../pages';
import { buyFestivalGood, getFestivalGoods } from '../shop';

/**
 * Shown in this order, largest first; a batch that canPay denies is marked as beyond.
 */
const batches = [1000, 100, 10, 1];

export const festivalShop: View = {
  name: 'festival-shop',
  kind: 'window',
  title: '节日商店',
  // The price is that of one piece: 南瓜灯 with 35 幽灵卡片 held reads 20/35. place is 0 for the first
  // item, so a line break comes only before the later ones.
  draw: () =>
    html`${section('商品', '价格/已有')}<div class="list">${Object.entries(getFestivalGoods()).map(
      ([good, bill]) =>
        offer(
          markup`${good} ${codexLink(good)}`,
          html`${Object.entries(bill).map(([item, count], place) => {
            const held = getHeld(item);
            return html`${place ? html`<br />` : ''}${item}：${enough(`${count}/${held}`, held >= count)}`;
          })}`,
          batches.map((num) =>
            lot(`买${num}`, num, () => buyFestivalGood(good, num), { beyond: !canPay(bill, num) }),
          ),
        ),
    )}</div>`,
};

/** The window in which hyper elves choose a festival. */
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
