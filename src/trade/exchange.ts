import { checkMonthName, gameDay } from '../core/calendar';
import { getRandom, getRandoms, randomNum } from '../core/chance';
import { winMsg } from '../core/messages';
import { data, isRace } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs, goods } from '../core/tables';
import { addItem, getBagItemById, maxSingles, reduceItemById } from '../items/bag';
import { canLose } from '../items/locks';
import { getShowName } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { addGold, countPayable } from './gold';
import type { ExchangeGood } from './types';

/** Who trades here. Each brings one offer a day. */
const merchants =
  '老秤 阿禾 半斗 铁算盘 白掌柜 驼铃 阿穗 独眼柳 三两 青布衫 麻袋叔 盐婆 沈小满 雁归 陆九 石墩 算盘周 花婶 归舟 老烟杆 苏檀 半面 阿蛮 胡三刀 云娘 粮老六 瓦罐 铜钱眼 竹笠客 灰斗篷 夜枭 柴伯 一口价 墨鱼 霜降 不二价'.split(
    ' ',
  );
/** What an offer is worth on the first world. */
const merchantSellValue = [10, 5000];
/** The shares of a thing's worth that the exchange pays, and the goblins. */
const sellGold = 0.2;
const goblinSellGold = 0.5;
/** Gnomes pay so many times the price. */
const gnomeRate = 10;
/** The goblins never run out. */
const goblinStock = 100_000_000;

/** What the exchange window shows, as long as the page lives. */
export const exchange = { isGoblin: false, search: '' };

export function openExchange(): void {
  exchange.isGoblin = false;
  reloadExchange();
  open('exchange');
}

/** The goblins' own exchange, which has all that this map trades and pays half of what things are worth. */
export function openGoblinExchange(): void {
  exchange.isGoblin = true;
  open('exchange');
}

/** In two of the fate months half of the merchants come twice, or stay away. */
function getSellers(): string[] {
  const half = () => getRandoms(merchants, merchants.length / 2);
  if (checkMonthName('行商之月')) return [...merchants, ...half()];
  return checkMonthName('缺货之月') ? half() : merchants;
}

const getWorth = (name: string) => elementCfgs.row(name).gold;

function makeOffer(merchant: string): ExchangeGood[] {
  const name = getRandom(getRandom(Object.values(goods.get(data.world.name) ?? {})) ?? []);
  if (!name) return [];
  const [least, most] = merchantSellValue.map((value) => value * (data.worldIndex + 1) ** 2);
  const gold = getWorth(name);
  return [{ name, num: Math.max(Math.trunc(randomNum(least, most) / gold), 1), merchant, gold }];
}

/** New offers for a new game day. */
function reloadExchange(): void {
  const day = gameDay();
  if (data.world.exchange?.day === day) return;
  data.world.exchange = { day, buyList: getSellers().flatMap(makeOffer) };
  save();
}

function getAllGoods(): ExchangeGood[] {
  const names = new Set(Object.values(goods.get(data.world.name) ?? {}).flat());
  return [...names].map((name) => ({ name, num: goblinStock, merchant: '某踏荒人', gold: getWorth(name) }));
}

const getOffers = () => (exchange.isGoblin ? getAllGoods() : (data.world.exchange?.buyList ?? []));

/** Whether the player looks for such a thing; several names have a comma between them. */
const isWanted = ({ name }: { name: string }) =>
  exchange.search.split(/[,，]/).some((part) => name.includes(part));

export const getBuyable = (): ExchangeGood[] => getOffers().filter(isWanted);

export const getBuyPrice = (name: string): number =>
  getWorth(name) * (isRace('地精') && !exchange.isGoblin ? gnomeRate : 1);

/** Buys as many as wanted, as far as the offer and the player's gold go. */
export function buyExchangeGood(merchant: string, name: string, wanted: number): void {
  const isOffer = (one: ExchangeGood) => one.merchant === merchant && one.name === name;
  const offer = getOffers().find(isOffer);
  if (!offer) return;
  const price = getBuyPrice(name);
  const most = elementCfgs.row(name).onlyOne ? maxSingles : goblinStock;
  const num = Math.min(wanted, offer.num, most, countPayable(price));
  if (!num) {
    winMsg('金币不足');
    return;
  }
  addGold(-price * num);
  addItem(name, num);
  offer.num -= num;
  const { exchange: market } = data.world;
  if (!offer.num && market) market.buyList = market.buyList.filter((one) => !isOffer(one));
  winMsg(`购买${num}个${name}`);
  save();
}

export const getSellPrice = ({ name }: ElementInstance): number =>
  Math.trunc(getWorth(name) * (exchange.isGoblin ? goblinSellGold : sellGold));

const canSell = (piece: ElementInstance) => canLose(piece) && getSellPrice(piece) > 0;

export const getSellable = (): ElementInstance[] =>
  data.bag.filter((piece) => isWanted(piece) && canSell(piece));

export function sellExchangeItem(id: string, wanted: number): void {
  const piece = getBagItemById(id);
  if (!piece || !canSell(piece)) return;
  const num = Math.min(wanted, piece.quantity);
  const gold = getSellPrice(piece) * num;
  addGold(gold);
  reduceItemById(id, num);
  winMsg(`出售[${getShowName(piece)}]*${num}，获得${gold}金币`);
  save();
}
