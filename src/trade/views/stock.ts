import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { formatNumber, parseFloat2Fiexd } from '../../core/texts';
import { bringIntoView, button, facts, field, named, steps } from '../../page/parts';
import type { View } from '../../page/view';
import {
  changeStockDealCount,
  confirmStockDeal,
  deal,
  dealSteps,
  getDealPrice,
  getDealShare,
  getDealTotal,
  openStockDeal,
} from '../stock';
import type { StockShare } from '../types';

/** Gains and losses are told apart by their sign and by their colour. */
const trend = (value: number, unit = '') =>
  html`<span class=${value > 0 ? 'rising' : value < 0 ? 'falling' : ''}>${value > 0 ? '+' : ''}${value}${unit}</span>`;

/** Where the price stands between the lowest and the highest that there was. */
const drawRange = ({ price, min, max }: StockShare) => html`<div class="stock-range">
    <span>历史最低价 ${min}</span>
    <i style="--at:${max > min ? (price - min) / (max - min) : 0.5}" aria-hidden="true"></i>
    <span>历史最高价 ${max}</span>
  </div>`;

const drawShare = ([name, share]: [string, StockShare]) => {
  const { price, has, cost, float } = share;
  return html`<article class="stock-share ${has ? 'held' : ''} ${name === deal.name ? 'dealt' : ''}">
    <header><h3>${name}</h3><p><small>单价</small> <b>${price}</b></p></header>
    <p class="stock-trend"><span><small>平均成本</small> ${cost}</span><span><small>浮动</small> ${trend(float, '%')}</span></p>
    ${drawRange(share)}
    <div class="stock-held">
      <p>
        <small>持有</small> ${has}<br />
        <small>当前盈利</small> ${trend(parseFloat2Fiexd(price * has - cost * has))}
      </p>
      ${button(named('购买', name), () => openStockDeal('购买', name), { kind: 'small' })}
      ${button(named('出售', name), () => openStockDeal('出售', name), { kind: 'small' })}
    </div>
  </article>`;
};

/** Coupons of ten trading houses, those that the player holds first. */
export const stockMarket: View = {
  name: 'stock-win',
  kind: 'window',
  title: '次元金融所',
  draw: () => {
    if (!data.stock) return nothing;
    const { buyAllMoney, hasValue } = data.stock.count.金币;
    const shares = Object.entries(data.stock.金币).sort(([, one], [, other]) => other.has - one.has);
    return html`<div class="facts sums">
        ${field('持有金币：', formatNumber(data.gold))}
        ${field('点券价值：', hasValue)}
        ${field('总盈亏：', trend(parseFloat2Fiexd(hasValue - buyAllMoney)))}
      </div>
      ${shares.map(drawShare)}`;
  },
};

/** What is held stands first, so the deal may have moved its coupon out of sight. */
function confirmDeal(): void {
  confirmStockDeal();
  bringIntoView('.stock-share.dealt');
}

/** How many to buy or to sell. */
export const stockDeal: View = {
  name: 'stock-deal-win',
  kind: 'window',
  form: 'sheet',
  keepsOpen: true,
  inside: 'stock-win',
  title: () => `${deal.kind}：${deal.name}(金币)`,
  draw: () => html`${facts(
    field('持有金币：', formatNumber(data.gold)),
    field('持有该点券：', getDealShare()?.has ?? 0),
    field('单价(含手续费)：', getDealPrice()),
    field('总价：', getDealTotal()),
  )}
    <p class="stock-count">${deal.kind}数量：<b>${deal.count}</b></p>
    ${steps(dealSteps, changeStockDealCount)}`,
  foot: () => button('确定交易', confirmDeal, { kind: 'main', disabled: !getDealTotal() }),
};
