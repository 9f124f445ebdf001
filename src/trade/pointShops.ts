import { gameDate } from '../core/calendar';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { addItem, getBelongings } from '../items/bag';
import { contentsHere } from '../world/grid';
import type { PointGood } from './types';

/** The day of each game month on which the wandering merchant calls. */
const wanderingMerchantDay = 10;
/** His goods and their price in world power. */
const wanderingMerchantGoods: Record<string, number> = {
  牵引卷轴: 1,
  世界药剂: 1,
  世界庇佑: 10,
  溶解药水: 10,
  藏宝图: 10,
  大灾变: 50,
  观察之眼: 100,
  洗涤灵泉: 500,
  时光砂砾: 500,
  扭曲怀表: 1000,
};
/** Luck is sold only up to `mostLuck`, since it brings the world power with which it is bought. */
const blessing = { name: '幸运祝福', point: 5000 };
const mostLuck = 20;
/** Goods of the 种族周目商店 at home, and their price in its points. */
const orderShopGoods: Record<string, number> = {
  金锭: 1,
  短程传送卷轴: 1,
  重生十字章: 2,
  时空背包: 3,
  封魔卷轴: 5,
  虚空行走: 10,
  超级转生卷轴: 10,
  DLC体验券: 20,
};

const toGoods = (prices: Record<string, number>): PointGood[] =>
  Object.entries(prices).map(([name, point]) => ({ name, point }));

/** The wandering merchant comes, stays for his day and goes. */
export function updateWanderingMerchant(): void {
  const { world } = data;
  if (data.dlcOriginal || data.date.getUTCDate() !== wanderingMerchantDay) {
    world.WanderingMerchantShop = null;
    return;
  }
  const date = gameDate();
  if (world.WanderingMerchantShop?.date === date) return;
  world.WanderingMerchantShop = { date, goods: toGoods(wanderingMerchantGoods) };
}

export const renderWanderingMerchantShop = (): void => open('wandering-merchant-shop');
export const renderOrderShop = (): void => open('order-shop');

/** How much luck can still be bought. Unused blessings in the bag, in stores and on this cell count as luck. */
function countMissingLuck(): number {
  const held = [...getBelongings(), contentsHere()?.losts ?? []]
    .flat()
    .filter(({ name }) => name === blessing.name);
  return mostLuck - data.luck - held.reduce((sum, { quantity }) => sum + quantity, 0);
}

export function getWanderingMerchantGoods(): PointGood[] {
  const goods = data.world.WanderingMerchantShop?.goods ?? [];
  const most = countMissingLuck();
  return goods.length && most > 0 ? [...goods, { ...blessing, most }] : goods;
}
export const getOrderGoods = (): PointGood[] => toGoods(orderShopGoods);

/** Buys so many, or none if there are too few points. */
function buy(purse: 'worldPower' | 'orderPoint', { name, point, most }: PointGood, num: number): void {
  const currency = purse === 'worldPower' ? '世界之力' : '种族周目点数';
  if (most !== undefined && num > most) {
    refuse(`${name}最多还能买${most}个`);
    return;
  }
  const cost = point * num;
  if (data[purse] < cost) {
    refuse(`${currency}不足`);
    return;
  }
  winMsg(`购买了${name}*${num}，消耗${cost}${currency}`);
  data[purse] -= cost;
  addItem(name, num);
  save();
}

export const buyWanderingMerchantGood = (good: PointGood, num: number): void => buy('worldPower', good, num);
export const buyOrderGood = (good: PointGood, num: number): void => buy('orderPoint', good, num);
