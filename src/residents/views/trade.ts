/*
 * Draws two shop windows that belong inside the talk window: one for buying from a resident and
 * selling to him with gold, one for buying with camp points. The lists are built from the partner
 * and the player's record on each draw, and the buttons made by choices pass a number to the deal
 * function, which does the trade. The open tab is kept in page, outside the view.
 */
import { html, nothing } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { drawName, speakName } from '../../items/views/tile';
import { keepPlaces, longList } from '../../page/lists';
import { empty, lot, offer, show, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { getPartner } from '../talk';
import {
  buyCampItem,
  buyNpcItem,
  getCampGoods,
  getCampPoints,
  getOffer,
  getPrice,
  getSellable,
  sellNpcItem,
} from '../trade';
import type { Npc } from '../types';

/** More than anybody has. */
const all = 1_000_000;
/**
 * Makes one button per number; only a num equal to all reads 全部, so 10 gives 买10个 and 1_000_000
 * gives 买全部.
 */
const choices = (
  word: string,
  nums: number[],
  deal: (num: number) => void,
  look: { beyond?: boolean; disabled?: boolean },
) => nums.map((num) => lot(num === all ? `${word}全部` : `${word}${num}个`, num, deal, look));

/** Keeps the place of something of which the last one was bought or sold. */
const gone = (word: string) =>
  offer(
    `已${word}完`,
    '\u00a0',
    choices(word, [1, 10, all], () => {}, { disabled: true }),
  );

const counted = (name: string, count: number) => markup`${name} ${codexLink(name)} * ${count}`;

/**
 * The id and the word in the last argument of keepPlaces hold the remembered places of each
 * resident, and of buying and selling, apart.
 */
const drawStock = ({ id, items }: Npc) =>
  longList(
    'npc-shop-win',
    keepPlaces('npc-shop-win', Object.entries(items), ([name]) => name, `${id}购买`),
    (good) => {
      // A remembered place whose good is sold out comes without a value.
      if (!good) return gone('买');
      const [name, count] = good;
      // The price of a single piece decides beyond, so it doesn't tell whether 10 or all can be
      // paid.
      const price = getPrice(name);
      return offer(
        counted(name, count),
        html`售价：<b>${price}</b>金币`,
        choices('买', [1, 10, all], (num) => buyNpcItem(id, name, num), { beyond: data.gold < price }),
      );
    },
    { key: 'npc-stock' },
  );

const drawBag = ({ id, gold }: Npc) =>
  longList(
    'npc-shop-win',
    keepPlaces('npc-shop-win', getSellable(), (piece) => piece.id, `${id}出售`),
    (piece) => {
      if (!piece) return gone('卖');
      // Here the resident pays, so his gold and not the player's is held against the price.
      const price = getOffer(piece);
      return offer(
        html`${drawName(piece)} ${show(codexLink(piece.name))} * ${piece.quantity}`,
        html`出价：<b>${price}</b>金币`,
        choices('卖', [1, 10, all], (num) => sellNpcItem(id, piece.id, num), { beyond: gold < price }),
        { name: speakName(piece) },
      );
    },
    { key: 'npc-bag' },
  );

const pages = ['购买', '出售'] as const;
/**
 * Module state, so the chosen tab outlasts a redraw and the next resident's shop opens on it too.
 */
let page: (typeof pages)[number] = '购买';

function drawList(npc: Npc) {
  if (page === '购买') {
    return Object.keys(npc.items).length
      ? html`<div class="list">${drawStock(npc)}</div>`
      : empty('对方没有要卖的东西。居民每天都会采集和狩猎，过几天再来看看');
  }
  return getSellable().length
    ? html`<div class="list">${drawBag(npc)}</div>`
    : empty('背包中没有对方想买的东西');
}

/** What a resident sells, and what he would take off the player's hands. */
export const trade: View = {
  name: 'npc-shop-win',
  kind: 'window',
  form: 'sheet',
  title: '交易',
  inside: 'npc-win',
  draw: () => {
    const npc = getPartner();
    if (!npc) return nothing;
    return html`<div class="purse">
        <p>你的金币：<b>${formatNumber(data.gold)}</b></p>
        <p>${npc.name}的金币：<b>${npc.gold}</b></p>
      </div>
      ${drawList(npc)}`;
  },
  foot: () =>
    html`${tabs(pages, page, (name) => {
      page = name;
    })}`,
};

/** Sells goods for camp points. */
export const campShop: View = {
  name: 'camp-shop-win',
  kind: 'window',
  form: 'sheet',
  title: '阵营商店',
  inside: 'npc-win',
  draw: () => {
    const npc = getPartner();
    if (!npc) return nothing;
    // The largest choice is a plain 1000 and not all, so its button shows the number.
    return html`<div class="purse"><p>阵营点数：<b>${getCampPoints()}</b></p></div>
      <div class="list">${getCampGoods(npc).map(([name, price]) =>
        offer(
          markup`${name} ${codexLink(name)}`,
          html`售价：<b>${price}</b>点`,
          choices('买', [1, 10, 1000], (num) => buyCampItem(npc.id, name, num), {
            beyond: getCampPoints() < price,
          }),
        ),
      )}</div>`;
  },
};
