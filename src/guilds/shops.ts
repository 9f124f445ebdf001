/*
 * Holds the goods of the merchant guilds, opens their common shop window and sells from it.
 * Opening a shop stores the guild's key in a shared state, which the window reads to know what to
 * show. Buying looks up the price by the item's name, takes the gold, adds the goods and saves.
 */
import { refuse, winMsg } from '../core/messages';
import { open } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { addItem } from '../items/bag';
import { addGold, countPayable } from '../trade/gold';

/** The guilds of the merchants' city, in the order of their buttons, and what each sells. */
export const merchantGuildShops = {
  buildWorkers: {
    title: '建筑工会',
    goods: ['城墙修建承包合约', '农场修建承包合约', '牧场修建承包合约'],
  },
  mercenaryWorkers: {
    title: '佣兵工会',
    goods: [
      '区域保护清理合约：1天',
      '区域保护清理合约：5天',
      '区域保护清理合约：10天',
      '区域保护清理合约：30天',
      '佣兵大厅远程联络器',
    ],
  },
  farmWorkers: {
    title: '种植工会',
    goods: [
      '牧草',
      '农奴契约',
      '百叶花种子',
      '木莲种子',
      '长须根种子',
      '火焰草种子',
      '黑藤种子',
      '五色花种子',
      '红果种子',
      '鼠尾草种子',
      '麻痹南瓜种子',
      '粘粘蕨种子',
    ],
  },
  breedWorkers: { title: '养殖工会', goods: [] as string[] },
};
export type GuildName = keyof typeof merchantGuildShops;

/** What the shop window shows. */
export const shop = { guild: 'buildWorkers' as GuildName };

export function renderMerchantGuild(guild: GuildName): void {
  // A guild with an empty goods list, as breedWorkers has, is turned away before the shared state
  // changes, so the window keeps the guild it had.
  if (!merchantGuildShops[guild].goods.length) {
    refuse('开发中');
    return;
  }
  // Set before the window opens, because its title and goods are both looked up by this key.
  shop.guild = guild;
  open('merchant-guild-shop');
}

/** The mercenaries' shop; their orders are taken in the hall. */
export const renderMercenaryGuildWin = (): void => renderMerchantGuild('mercenaryWorkers');

export function buyMerchantGuildItem(name: string, wanted: number): void {
  const { gold } = elementCfgs.row(name);
  // Buys fewer rather than refusing: with 10 wanted and gold for 3, num is 3 and three are paid
  // for.
  const num = Math.min(wanted, countPayable(gold));
  // Zero means that not even one can be paid; nothing has been changed yet, so leaving here needs
  // no undoing.
  if (!num) {
    refuse('金币不足');
    return;
  }
  addGold(-gold * num);
  addItem(name, num);
  winMsg(`你花费了${gold * num}金币，购买了${name}*${num}`);
  // Saved last, so that the record holds both the payment and the goods.
  save();
}
