import { gameDate } from '../core/calendar';
import { randomNum } from '../core/chance';
import { alertNews } from '../core/messages';
import { data } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { parseFloat2Fiexd } from '../core/texts';
import { addGold, countPayable } from './gold';
import { getStep } from './steps';
import type { Stock, StockCurrencyCfg, StockShare } from './types';

export const stockCfg: Record<'金币', StockCurrencyCfg> = {
  金币: {
    close: 100,
    init: {
      low: { names: ['海产商会', '森林木业'], start: [200, 700] },
      center: {
        names: ['紫晶商行', '部落联盟', '地底矿业', '巫师制药', '龙脉零售'],
        start: [1000, 10_000],
      },
      high: { names: ['神国集团', '时空财团', '位面商会'], start: [20_000, 50_000] },
    },
  },
};
/** Added to the price of a purchase, taken off that of a sale. */
const fee = 0.01;

const bands = Object.values(stockCfg.金币.init);

/** A coupon as it comes onto the market, at a price of its band. */
function startShare(name: string): StockShare {
  const [least, most] = bands.find(({ names }) => names.includes(name))!.start;
  const price = randomNum(least * 100, most * 100) / 100;
  return { price, min: price, max: price, has: 0, cost: 0, float: 0 };
}

/** Opens the market, or brings a stored one up to date with the houses that there are. */
export function initStock(): void {
  data.stock ??= { day: gameDate(), count: { 金币: { buyAllMoney: 0, hasValue: 0 } }, 金币: {} };
  const known = data.stock.金币;
  const names = bands.flatMap((band) => band.names);
  data.stock.金币 = Object.fromEntries(names.map((name) => [name, known[name] ?? startShare(name)]));
}

/** Prices move once a game day, in whole percent; what has become nearly worthless is taken off the market. */
export function changeStock(): void {
  const { stock } = data;
  const day = gameDate();
  if (!stock || stock.day === day) return;
  stock.day = day;
  const closed: string[] = [];
  for (const [name, share] of Object.entries(stock.金币)) {
    const change = randomNum(-1000, 1000);
    const price = parseFloat2Fiexd(share.price * (1 + parseFloat2Fiexd(change / 10_000)));
    if (price >= stockCfg.金币.close) {
      const { min, max } = share;
      Object.assign(share, {
        price,
        float: parseFloat2Fiexd(change / 100),
        min: Math.min(min, price),
        max: Math.max(max, price),
      });
      continue;
    }
    if (share.has) {
      closed.push(`金币：${name}`);
      receive(stock, share.has * withFee('出售', price));
    }
    stock.金币[name] = startShare(name);
  }
  if (closed.length) {
    alertNews(
      `你持有的点券[${closed.join('，')}]因为价值太低被迫破产清算，已强制卖出你持有的所有该点券，该点券已被其他财团重新接手并重置`,
    );
  }
  save();
}

/** Adds the gold of a sale, or takes that of a purchase, and counts it in the market's balance. */
function receive({ count }: Stock, gold: number): void {
  const sum = parseFloat2Fiexd(gold);
  addGold(sum);
  count.金币.buyAllMoney = parseFloat2Fiexd(count.金币.buyAllMoney - sum);
}

export function renderStock(): void {
  initStock();
  const { count, 金币: shares } = data.stock!;
  const worth = Object.values(shares).map(({ has, price }) => parseFloat2Fiexd(has * price));
  count.金币.hasValue = parseFloat2Fiexd(worth.reduce((sum, value) => sum + value, 0));
  open('stock-win');
}

type DealKind = '购买' | '出售';
/** The deal that the player is weighing up. */
export const deal = { kind: '购买' as DealKind, name: '', count: 0 };

const withFee = (kind: DealKind, price: number) =>
  parseFloat2Fiexd(price * (kind === '购买' ? 1 + fee : 1 - fee));

export const getDealShare = (): StockShare | undefined => data.stock?.金币[deal.name];
export const getDealPrice = (): number => withFee(deal.kind, getDealShare()?.price ?? 0);
export const getDealTotal = (): number => parseFloat2Fiexd(deal.count * getDealPrice());

export function openStockDeal(kind: DealKind, name: string): void {
  Object.assign(deal, { kind, name, count: 0 });
  open('stock-deal-win');
}

export const dealSteps = ['-1', '+1', '-10', '+10', '-1/5', '+1/5', '-1/2', '+1/2', '清空', '全部'];

export function changeStockDealCount(step: string): void {
  const all = deal.kind === '购买' ? countPayable(getDealPrice()) : (getDealShare()?.has ?? 0);
  const count = deal.count + getStep(step, deal.count, all);
  deal.count = Math.max(0, Math.min(count, all));
}

export function confirmStockDeal(): void {
  const share = getDealShare();
  const total = getDealTotal();
  if (!data.stock || !share || !total) return;
  const { kind, count } = deal;
  if (kind === '购买') {
    receive(data.stock, -total);
    share.cost = parseFloat2Fiexd((total + share.has * share.cost) / (share.has + count));
    share.has += count;
  } else {
    receive(data.stock, total);
    share.has -= count;
    if (!share.has) share.cost = 0;
  }
  deal.count = 0;
  close('stock-deal-win');
  renderStock();
  save();
}
