/*
 * Draws the exchange window for both the daily offers and the goblins' stock, with
 * `exchange.isGoblin` deciding between them. The tab picks buying or selling, the search text
 * narrows either list, and each row's buttons call the trading functions with an amount. Those
 * functions cut the amount down to what is possible, so the buttons here needn't be exact.
 */
import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import type { ElementInstance } from '../../items/types';
import { drawName, drawWear, speakName } from '../../items/views/tile';
import { keepPlaces, longList } from '../../page/lists';
import { empty, lot, offer, search, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import {
  buyExchangeGood,
  exchange,
  getBuyable,
  getBuyPrice,
  getSellable,
  getSellPrice,
  sellExchangeItem,
} from '../exchange';
import type { ExchangeGood } from '../types';

/**
 * Works as an amount because buying and selling take the least of it and their finite limits. With
 * 30 on offer and gold for 12, it buys 12.
 */
const all = Number.POSITIVE_INFINITY;
/** The goblins deal in other amounts. */
const lots = { 买1个: 1, 买10个: 10, 买100个: 100, 全买: all };
const goblinLots = { 买一: 1, 买百: 100, 买万: 10_000, 买百万: 1_000_000, 全买: all };
/**
 * Keys such as '10个' aren't whole numbers, so `Object.entries` keeps them in the order written.
 */
const sellLots = { 所有: all, '10个': 10, '1个': 1 };

/**
 * One `beyond` serves the whole row of buttons, whatever their amounts.
 */
const choices = (nums: Record<string, number>, deal: (num: number) => void, beyond = false) =>
  Object.entries(nums).map(([label, num]) => lot(label, num, deal, { beyond }));

/** Keeps the place, and the height, of something of which the last one was bought or sold. */
export const gone = (text: string, nums: Record<string, number>, aside = '') =>
  offer(
    text,
    '\u00a0',
    Object.entries(nums).map(([label, num]) => lot(label, num, () => {}, { disabled: true })),
    { aside },
  );

/**
 * Null stands for a good that has sold out, and its row keeps the same set of buttons. The gold is
 * compared with the price of a single piece, since a larger order is cut down, not refused: with
 * 50 gold at a price of 20, 买10个 buys 2.
 */
function drawGood(good: ExchangeGood | null) {
  const buyLots = exchange.isGoblin ? goblinLots : lots;
  if (!good) return gone('已买完', buyLots, '\u00a0');
  const { name, num, merchant } = good;
  const price = getBuyPrice(name);
  return offer(
    markup`${name} ${codexLink(name)} * ${formatNumber(num)}`,
    html`单价：<b>${price}</b>金币`,
    choices(buyLots, (count) => buyExchangeGood(merchant, name, count), data.gold < price),
    { aside: `卖家：${merchant}` },
  );
}

/**
 * Sales go by the id of the piece, not by its name, so the row acts on exactly the piece it shows.
 */
function drawPiece(piece: ElementInstance | null) {
  if (!piece) return gone('已卖完', sellLots);
  return offer(
    html`${drawName(piece)}${drawWear(piece)}`,
    html`(=<b>${getSellPrice(piece)}</b>)*${piece.quantity}`,
    choices(sellLots, (count) => sellExchangeItem(piece.id, count)),
    { name: speakName(piece) },
  );
}

const pages = ['购买', '出售'] as const;
let page: (typeof pages)[number] = '购买';

function drawList() {
  // Both tabs use the list name 'exchange', so the tab is part of the scene; otherwise the same
  // search text would give buying and selling the same scene.
  const scene = page + exchange.search;
  if (page === '购买') {
    const goods = getBuyable();
    if (!goods.length) return empty(getHint());
    // The name alone wouldn't tell rows apart, as two merchants may offer the same thing.
    const placed = keepPlaces('exchange', goods, ({ name, merchant }) => name + merchant, scene);
    return html`<div class="list goods">${longList('exchange', placed, drawGood, { key: 'exchange-goods', first: 16 })}</div>`;
  }
  const pieces = getSellable();
  if (!pieces.length) return empty(getHint());
  const placed = keepPlaces('exchange', pieces, ({ id }) => id, scene);
  return html`<div class="list">${longList('exchange', placed, drawPiece, { key: 'exchange-bag' })}</div>`;
}

/**
 * The search is asked about first, because with a text in it an empty list needn't mean that
 * nothing is left to trade.
 */
function getHint(): string {
  if (exchange.search) return '没有符合条件的物品';
  return page === '购买' ? '今天的货卖完了，明天再来' : '背包中没有能卖的东西';
}

/** What this world trades today, or the goblins' endless stock; and what the bag would bring. */
export const exchangeWindow: View = {
  name: 'exchange',
  kind: 'window',
  // A function, since the same window opens for both exchanges and its title must follow the one
  // in use.
  title: () => (exchange.isGoblin ? '行商' : '次元交易所'),
  draw: () => html`<p class="purse">持有：<b>${formatNumber(data.gold)}</b>金币</p>
    ${search(
      exchange.search,
      (text) => {
        exchange.search = text;
      },
      '可输入多个名字，用逗号分割',
    )}
    ${drawList()}`,
  foot: () =>
    html`${tabs(pages, page, (name) => {
      page = name;
    })}`,
};
