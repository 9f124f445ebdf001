/*
 * Draws two windows: the list of merchant guilds, and the shop of the one that was picked. A tap
 * on a guild goes through renderMerchantGuild, which sets the shared shop state that the second
 * window reads; its purchases go back to the shops module.
 */
import { html } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import { elementCfgs } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { entry, lot, offer, section } from '../../page/parts';
import type { View } from '../../page/view';
import {
  buyMerchantGuildItem,
  type GuildName,
  merchantGuildShops,
  renderMerchantGuild,
  shop,
} from '../shops';

/**
 * Taken from the table's keys, so a guild added there gets its entry here too.
 */
const guilds = Object.keys(merchantGuildShops) as GuildName[];

/** The communicator: which guild to call. */
export const merchantGuild: View = {
  name: 'merchant-guild-win',
  kind: 'window',
  title: '商会通讯器',
  draw: () => html`${section('欧伦斯城商会')}
    <div class="list">${guilds.map((guild) =>
      entry(merchantGuildShops[guild].title, () => renderMerchantGuild(guild)),
    )}</div>`,
};

/**
 * Both lots are measured by the price of a single item. Ten therefore stay on offer to a player
 * who can pay for three, and buyMerchantGuildItem then sells three.
 */
function drawGood(name: string) {
  const { gold } = elementCfgs.row(name);
  return offer(
    markup`${name} ${codexLink(name)}`,
    html`售价：<b>${gold}</b>金币`,
    [1, 10].map((num) =>
      lot(`买${num}个`, num, () => buyMerchantGuildItem(name, num), { beyond: data.gold < gold }),
    ),
  );
}

export const merchantGuildShop: View = {
  name: 'merchant-guild-shop',
  kind: 'window',
  // A function, since the guild can change between one opening and the next.
  title: () => merchantGuildShops[shop.guild].title,
  draw: () => html`<p class="purse">金币：<b>${formatNumber(data.gold)}</b></p>
    <div class="list">${merchantGuildShops[shop.guild].goods.map(drawGood)}</div>`,
};
