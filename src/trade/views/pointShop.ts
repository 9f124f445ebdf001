/*
 * Draws two shops that sell for points, both through `drawPointGoods`, which gets the goods, the
 * purse, the amounts and the buying function. Unlike the exchange, a purchase here is made in full
 * or refused. Each button therefore weighs its own total: with 1200 points and a price of 500, one
 * is within reach, while ten would cost 5000.
 */
import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import { keepPlaces } from '../../page/lists';
import { lot, offer } from '../../page/parts';
import type { View } from '../../page/view';
import {
  buyOrderGood,
  buyWanderingMerchantGood,
  getOrderGoods,
  getWanderingMerchantGoods,
} from '../pointShops';
import type { PointGood } from '../types';
import { gone } from './exchange';

/**
 * Amounts above a good's `most` are disabled: if 15 more may be bought, 买1个 and 买10个 stay open and
 * the two larger ones close.
 */
const merchantLots = { 买1个: 1, 买10个: 10, 买100个: 100, 买1000个: 1000 };
const orderLots = { 买1个: 1, 买10个: 10 };

/** A shop that takes points: what each thing costs, and how many can be bought at once. */
const drawPointGoods = (
  goods: (PointGood | null)[],
  unit: string,
  purse: number,
  lots: Record<string, number>,
  buy: (good: PointGood, num: number) => void,
) =>
  html`<div class="list">${goods.map((good) => {
    if (!good) return gone('已买完', lots, '\u00a0');
    const { name, point, most = Number.POSITIVE_INFINITY } = good;
    return offer(
      markup`${name} ${codexLink(name)}`,
      html`单价：<b>${point}</b>${unit}`,
      Object.entries(lots).map(([label, num]) =>
        lot(label, num, () => buy(good, num), { beyond: purse < point * num, disabled: num > most }),
      ),
      { aside: good.most ? `还能买${most}个` : '' },
    );
  })}</div>`;

export const wanderingMerchantShop: View = {
  name: 'wandering-merchant-shop',
  kind: 'window',
  title: '流浪商人',
  draw: () => {
    // The blessing leaves the goods once enough luck is held, so this list can shrink while the
    // window is open. A null in it is drawn as sold out.
    const goods = keepPlaces('wandering-merchant-shop', getWanderingMerchantGoods(), ({ name }) => name);
    return html`<p class="purse">世界之力：<b>${data.worldPower}</b></p>
      ${drawPointGoods(goods, '世界之力', data.worldPower, merchantLots, buyWanderingMerchantGood)}`;
  },
};

export const orderShop: View = {
  name: 'order-shop',
  kind: 'window',
  title: '种族周目商店',
  // These goods come from a fixed table and carry no limit, so no row can sell out and no places
  // need keeping.
  draw: () => html`<p class="purse">种族周目点数：<b>${data.orderPoint}</b></p>
    ${drawPointGoods(getOrderGoods(), '点', data.orderPoint, orderLots, buyOrderGood)}`,
};
