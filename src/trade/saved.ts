/*
 * Describes how the trade data is restored: the exchange and the wandering merchant for a world,
 * the stock market for the player's record. Smaller readers for single goods and coupons are built
 * first and nested into the larger ones.
 */
import { isObject, list, map, type Read, record, type Share, text } from '../core/reading';
import type {
  Exchange,
  ExchangeGood,
  PointGood,
  Stock,
  StockCount,
  StockShare,
  TradeRecord,
  TradeWorld,
} from './types';

const exchange = record<Exchange>(() => ({ day: null, buyList: [] }), {
  day: text,
  buyList: list(record<ExchangeGood>(() => ({ name: '', num: 0, merchant: '', gold: 1 }), {})),
});
type Wanderer = NonNullable<TradeWorld['WanderingMerchantShop']>;
const wanderer = record<Wanderer>(() => ({ date: '', goods: [] }), {
  goods: list(record<PointGood>(() => ({ name: '', point: 1 }), {})),
});

export const tradeWorld: Share<TradeWorld> = {
  blank: () => ({ exchange: null, WanderingMerchantShop: null }),
  readers: { exchange, WanderingMerchantShop: wanderer },
};

const share = record<StockShare>(() => ({ price: 1, min: 1, max: 1, has: 0, cost: 0, float: 0 }), {});
/**
 * Reads the market by hand because its coupons and sums lie one level deeper, under 金币. Without a
 * single readable coupon it returns undefined, dropping day and sums too.
 */
const market: Read<Stock> = (stored) => {
  const shares = isObject(stored) && map(share)(stored.金币);
  if (!shares || !Object.keys(shares).length) return undefined;
  const count = record<StockCount>(() => ({ buyAllMoney: 0, hasValue: 0 }), {});
  // Missing sums don't cost the player the coupons: an empty object is read instead, which leaves
  // both sums at 0.
  const sums = isObject(stored.count) && stored.count.金币;
  return { day: text(stored.day) ?? '', count: { 金币: count(isObject(sums) ? sums : {})! }, 金币: shares };
};

export const tradeRecord: Share<TradeRecord> = {
  blank: () => ({
    stock: null,
    stockLog: false,
  }),
  readers: {
    stock: market,
  },
};
