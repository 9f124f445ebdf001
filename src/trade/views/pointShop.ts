import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import { lot, offer } from '../../page/parts';
import type { View } from '../../page/view';
import {
  buyOrderGood,
  buyWanderingMerchantGood,
  getOrderGoods,
  getWanderingMerchantGoods,
} from '../pointShops';
import type { PointGood } from '../types';

/** A shop that takes points: what each thing costs, and how many can be bought at once. */
const drawPointGoods = (
  goods: PointGood[],
  unit: string,
  purse: number,
  nums: number[],
  buy: (good: PointGood, num: number) => void,
) =>
  html`<div class="list">${goods.map((good) => {
    const { name, point, most = Number.POSITIVE_INFINITY } = good;
    return offer(
      markup`${name} ${codexLink(name)}`,
      html`单价：<b>${point}</b>${unit}`,
      nums.map((num) =>
        lot(`买${num}个`, num, () => buy(good, num), { beyond: purse < point * num, disabled: num > most }),
      ),
      { aside: good.most ? `还能买${most}个` : '' },
    );
  })}</div>`;

export const wanderingMerchantShop: View = {
  name: 'wandering-merchant-shop',
  kind: 'window',
  title: '流浪商人',
  draw: () => html`<p class="purse">世界之力：<b>${data.worldPower}</b></p>
    ${drawPointGoods(getWanderingMerchantGoods(), '世界之力', data.worldPower, [1, 10, 100, 1000], buyWanderingMerchantGood)}`,
};

export const orderShop: View = {
  name: 'order-shop',
  kind: 'window',
  title: '种族周目商店',
  draw: () => html`<p class="purse">种族周目点数：<b>${data.orderPoint}</b></p>
    ${drawPointGoods(getOrderGoods(), '点', data.orderPoint, [1, 10], buyOrderGood)}`,
};
