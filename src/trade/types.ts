export type GoodsCategory = '资源' | '食物' | '素材' | '料理' | '药品' | '稀有物品';
/** What one map trades. */
export type MapGoods = Partial<Record<GoodsCategory, string[]>>;

export interface ExchangeGood {
  name: string;
  num: number;
  /** Name of the seller. */
  merchant: string;
  gold: number;
}

export interface Exchange {
  /** Game day of these offers, "yyyyMMdd". */
  day: string | null;
  buyList: ExchangeGood[];
}

/** Something sold for points. */
export interface PointGood {
  name: string;
  point: number;
  /** How many may still be bought; any number where it isn't said. */
  most?: number;
}

export interface TradeWorld {
  /** Null until the exchange is first opened here. */
  exchange: Exchange | null;
  /** The wandering merchant's goods and their day, "yyyy-MM-dd"; null while he is away. */
  WanderingMerchantShop: { date: string; goods: PointGood[] } | null;
}

/** Coupons of one price band. */
export interface StockBand {
  names: string[];
  /** Lowest and highest start price. */
  start: [number, number];
}

export interface StockCurrencyCfg {
  /** A coupon that falls below it is sold by force and starts again. */
  close: number;
  init: Record<'low' | 'center' | 'high', StockBand>;
}

export interface StockShare {
  price: number;
  min: number;
  max: number;
  has: number;
  /** Average price paid for those held. */
  cost: number;
  /** Last daily change in percent. */
  float: number;
}

export interface StockCount {
  /** Paid for purchases, less what sales brought. */
  buyAllMoney: number;
  /** Worth of what is held, as last shown. */
  hasValue: number;
}

export interface Stock {
  /** Game day of the last change of prices, "yyyy-MM-dd". */
  day: string;
  count: Record<'金币', StockCount>;
  金币: Record<string, StockShare>;
}

export interface TradeRecord {
  /** Null until the market first opens. */
  stock: Stock | null;
  /** The market has been explained. */
  stockLog: boolean;
}
