/*
 * Tests what can be bought and sold: the daily exchange and its goblin counterpart, the stock
 * market, and the shops that take points instead of gold. Offers and prices depend on the game day
 * and on random draws, so the tests move the date to get new ones and queue draws with play.draw
 * where a number matters. The dialogs keep their state in the shared objects exchange and deal,
 * which the tests set directly or through the open functions before they buy or sell. Results are
 * read from the purse, the bag, the log and the floating messages.
 */
import { describe, expect, test } from 'vitest';
import { addDay } from '../src/core/dates';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { elementCfgs, goods } from '../src/core/tables';
import { openFacility } from '../src/home/home';
import { openStore, storeAll } from '../src/home/storage';
import {
  buyExchangeGood,
  exchange,
  getBuyable,
  getBuyPrice,
  getSellable,
  openExchange,
  openGoblinExchange,
  sellExchangeItem,
} from '../src/trade/exchange';
import {
  buyOrderGood,
  buyWanderingMerchantGood,
  getOrderGoods,
  getWanderingMerchantGoods,
} from '../src/trade/pointShops';
import {
  changeStock,
  changeStockDealCount,
  confirmStockDeal,
  deal,
  getDealPrice,
  getDealTotal,
  openStockDeal,
  renderStock,
} from '../src/trade/stock';
import { newGame } from './game';

test('everything that is traded has a row and a price', () => {
  newGame();
  const traded = [...goods.values()].flatMap((categories) => Object.values(categories).flat());
  // A name without a row is caught by the first half, so row is never asked for it.
  expect(traded.filter((name) => !elementCfgs.has(name) || elementCfgs.row(name).gold <= 0)).toEqual([]);
});

describe('the exchange', () => {
  test('has new offers once a game day, and fewer or more as the month wants it', () => {
    const play = newGame();
    openExchange();
    const first = getBuyable();
    expect(first).toHaveLength(36);
    // As many different merchants as offers: nobody brings two goods on one day.
    expect(new Set(first.map(({ merchant }) => merchant)).size).toBe(36);
    openExchange();
    expect(getBuyable()).toEqual(first);

    play.data.dlcFateMonth = true;
    // The usual 36 offers become half as many again, 54, or half as many, 18.
    for (const [name, count] of [
      ['行商之月', 54],
      ['缺货之月', 18],
    ] as const) {
      play.data.monthType = { name, text: '', month: '03' };
      // Without a new day the offers of the last visit would simply stay, as the check above has
      // shown.
      play.data.date = addDay(play.data.date, 1);
      openExchange();
      expect(getBuyable(), name).toHaveLength(count);
    }
  });

  test('offers 81 times as much on the last world as on the first', () => {
    const play = newGame();
    const offer = (worldIndex: number, worth: number) => {
      // The date moves on with each call, so that openExchange draws a new list for the world just
      // set.
      Object.assign(play.data, { worldIndex, date: addDay(play.data.date, 1) });
      // The first merchant brings the first good.
      play.draw(0, 0, worth);
      openExchange();
      return getBuyable()[0];
    };
    expect(offer(0, 0)).toMatchObject({ name: '纤维', num: 10 });
    // Just below 1, as a random draw never reaches 1 itself. With the 0 of the line before, it
    // marks both ends of the range: 10 and 5000 on the first world, while the last one starts at
    // 10 * 81 = 810.
    expect(offer(0, 0.99999)).toMatchObject({ name: '纤维', num: 5000 });
    expect(offer(8, 0)).toMatchObject({ name: '纤维', num: 810 });
  });

  test('sells what is there and what the purse allows; gnomes pay ten times the price', () => {
    const play = newGame();
    // One entry shares the good and the other shares the merchant with the entry that is bought,
    // so a purchase that compares only one of the two would change them.
    const others = [
      { name: '布', num: 3, merchant: '老秤', gold: 25 },
      { name: '木材', num: 4, merchant: '阿禾', gold: 15 },
    ];
    play.data.world.exchange = {
      day: '10000301',
      buyList: [...others, { name: '布', num: 20, merchant: '阿禾', gold: 25 }],
    };
    // Where the goblins were visited before, prices are still those of the map.
    openGoblinExchange();
    openExchange();
    expect(isOpen('exchange')).toBe(true);
    const price = getBuyPrice('布');
    buyExchangeGood('阿禾', '布', 1);
    expect(play.floating).toEqual(['金币不足']);
    // The purse decides here: 100 are asked for and 20 are on offer, but 5.5 prices pay for five,
    // and half a price is left.
    play.data.gold = price * 5.5;
    buyExchangeGood('阿禾', '布', 100);
    expect([play.held('布').quantity, play.data.gold]).toEqual([5, price * 0.5]);
    play.data.gold = 1_000_000;
    buyExchangeGood('阿禾', '布', 100);
    // Now the offer decides: 20 - 5 = 15 remain, which makes 20 in the bag. The emptied entry is
    // gone from the list, the others are untouched.
    expect([play.held('布').quantity, getBuyable()]).toEqual([20, others]);

    // newGame has to run first, as the price depends on the race of the current game. Its result
    // is only there to join both steps into one expression.
    expect(newGame({ race: '地精' }) && getBuyPrice('布')).toBe(price * 10);
  });

  test('buys the whole of one entry, but nothing that is worn, locked or worthless', () => {
    const play = newGame({ bag: { 草药: 7, 石矛: 2, 纤维: 5, 魔晶石: 3 } });
    openExchange();
    play.equip('石矛');
    play.held('魔晶石').isLock = true;
    // Of two spears one is worn and the other is still for sale. 魔晶石 is locked and 纤维 is worth
    // nothing to the buyer.
    expect(getSellable().map(({ name }) => name)).toEqual(['草药', '石矛']);
    // An endless count is cut down to the 7 that are held, at 3 gold each.
    sellExchangeItem(play.held('草药').id, Number.POSITIVE_INFINITY);
    expect(play.data.gold).toBe(21);
    expect(play.log[0]).toBe('出售[草药]*7，获得21金币');
    expect(getSellable().map(({ name }) => name)).toEqual(['石矛']);
  });

  test('the goblins have everything, take half, and sell single pieces by the thousand', () => {
    const play = newGame({ race: '哥布林', bag: { 草药: 1 } });
    openGoblinExchange();
    play.data.gold = 1e9;
    sellExchangeItem(play.held('草药').id, 1);
    expect(play.data.gold).toBe(1e9 + 7);
    // The comma separates terms, and a good is shown if one of them is part of its name.
    exchange.search = '重击，神性';
    expect(getBuyable().map(({ name }) => name)).toEqual(['技能石：重击', '神性结晶', '神性液体']);
    // The search lives in a shared object and would otherwise go on hiding goods.
    exchange.search = '';
    buyExchangeGood('某踏荒人', '灵魂威慑', 1e8);
    // The order is cut to 1000, and these do not stack: each takes a place of its own in the bag.
    expect(play.data.bag).toHaveLength(1000);
    // The goblins' trade leaves no offers behind in the world's record.
    expect(play.data.world.exchange).toBeNull();
  });
});

describe('the stock market', () => {
  /** Prices of every coupon, and what the player has of the first. */
  function market(price: number, own: object = {}) {
    const play = newGame();
    renderStock();
    const { stock } = play.data;
    // Equal prices with equal extremes give every test a plain start, whatever was drawn when the
    // market was first rendered.
    for (const share of Object.values(stock!.金币)) Object.assign(share, { price, min: price, max: price });
    Object.assign(stock!.金币.海产商会, own);
    return { play, stock: stock!, share: () => stock!.金币.海产商会 };
  }
  // One draw for each of the ten coupons. 0.5 is the middle of the 2001 possible steps and moves a
  // price by nothing.
  const middle = Array(10).fill(0.5);

  test('moves once a game day, in whole percent, and remembers the extremes', () => {
    const { play, share } = market(1000);
    changeStock();
    expect(share().price).toBe(1000);
    play.data.date = addDay(play.data.date, 3);
    // Step 1537 of 2001, less 1000, is 537, or 5.37 percent. Only the whole 5 percent go into the
    // price, so 1000 becomes 1050. The added half keeps the draw away from the border between two
    // steps.
    play.draw((1000 + 537.5) / 2001, ...middle.slice(1));
    changeStock();
    changeStock();
    expect(share()).toMatchObject({ price: 1050, float: 5.37, min: 1000, max: 1050 });
    // Three days have passed and two calls were made, but the ten draws were used exactly once.
    expect([play.undrawn, isOpen('alert-win')]).toEqual([0, false]);
  });

  test('sells by force what has become worthless, and tells of it once', () => {
    const { play, stock, share } = market(110, { has: 10, cost: 100 });
    stock.金币.森林木业.has = 1;
    play.data.date = addDay(play.data.date, 1);
    // Three fall by a tenth and start again, the second at the top of its band, the others at the bottom.
    play.draw(0, 0, 0, 0.999999, 0, 0, ...middle.slice(3));
    changeStock();
    // 110 falls by a tenth to 99. Ten and one coupons are sold at 99 less the fee of one percent:
    // 11 * 99 * 0.99 = 1078.11.
    expect(play.data.gold).toBe(1078.11);
    // The balance counts what was paid less what came in, so a forced sale makes it negative.
    expect(stock.count.金币.buyAllMoney).toBe(-1078.11);
    expect(share()).toEqual({ price: 200, min: 200, max: 200, has: 0, cost: 0, float: 0 });
    expect(stock.金币.森林木业.price).toBe(700);
    expect(Object.keys(stock.金币).slice(0, 2)).toEqual(['海产商会', '森林木业']);
    expect(isOpen('alert-win')).toBe(true);
    // The third coupon fell as well but was not held, so the message leaves it out.
    expect(session.alertText).toContain('[金币：海产商会，金币：森林木业]');
  });

  test('counts by the buttons, within the purse and within what is held', () => {
    const { play } = market(100, { has: 7 });
    const press = (...steps: string[]) =>
      steps.map((step) => {
        changeStockDealCount(step);
        return deal.count;
      });
    play.data.gold = 1000;
    openStockDeal('购买', '海产商会');
    // At 101 with the fee, 1000 gold pay for 9. Taking away half removes 4 of the 9, adding half
    // adds 2 of the 4 still possible, and +10 and -10 stop at 9 and 0.
    expect(press('全部', '-1/2', '+1/2', '+10', '-10', '+1/5', '清空')).toEqual([9, 5, 7, 9, 0, 1, 0]);
    openStockDeal('出售', '海产商会');
    // Selling is bounded by the 7 held: half of them is 3, and a fifth of 3 still takes off one.
    expect(press('+1/2', '-1/5', '全部', '+1', '清空')).toEqual([3, 2, 7, 7, 0]);
  });

  test('keeps the average cost of what is held, and the balance of all deals', () => {
    const { play, stock, share } = market(1000);
    const trade = (kind: '购买' | '出售', price: number, count: number) => {
      share().price = price;
      openStockDeal(kind, '海产商会');
      deal.count = count;
      confirmStockDeal();
    };
    play.data.gold = 100_000;
    trade('购买', 1000, 0);
    // A deal over nothing changes nothing and leaves the window open.
    expect([isOpen('stock-deal-win'), share()]).toMatchObject([true, { has: 0, cost: 0 }]);
    trade('购买', 1000, 10);
    expect([getDealPrice(), getDealTotal()]).toEqual([1010, 0]);
    trade('购买', 1200, 10);
    // Ten at 1010 and ten at 1212, fee included, cost 22220, which is 1111 for each of the twenty.
    expect([isOpen('stock-deal-win'), share()]).toMatchObject([false, { has: 20, cost: 1111 }]);
    expect(stock.count.金币).toEqual({ buyAllMoney: 22_220, hasValue: 24_000 });
    trade('出售', 1200, 5);
    // Selling lowers the number held but not the average cost, which goes back to 0 only when the
    // last one is sold.
    expect(share()).toMatchObject({ has: 15, cost: 1111 });
    trade('出售', 1200, 15);
    expect(share()).toMatchObject({ has: 0, cost: 0 });
    expect(play.data.gold).toBe(100_000 - 22_220 + 20 * 1188);
  });
});

test('the wandering merchant sells luck up to 20, blessings counted that wait in a store', () => {
  const play = newGame({ bag: { 木材: 50 }, is: { worldPower: 99_999, luck: 15 } });
  play.data.world.WanderingMerchantShop = { date: '', goods: [{ name: '扭曲怀表', point: 1000 }] };
  // Looked up anew at each use, since the number still allowed changes with the luck and with the
  // blessings at hand.
  const blessing = () => getWanderingMerchantGoods().find(({ name }) => name === '幸运祝福')!;
  buyWanderingMerchantGood(blessing(), 10);
  buyWanderingMerchantGood(blessing(), 1);
  openStore();
  storeAll();
  expect(play.floating).toEqual(['幸运祝福最多还能买5个', '购买了幸运祝福*1，消耗5000世界之力']);
  // 20 - 15 luck - 1 blessing in the store leaves 4. With a luck of 19 the stored one fills the
  // limit, and the offer disappears.
  expect(blessing().most).toBe(4);
  play.data.luck = 19;
  expect(blessing()).toBeUndefined();
});

test('shops that take points sell all that is asked for, or nothing', () => {
  const play = newGame();
  const good = (name: string) =>
    [...getWanderingMerchantGoods(), ...getOrderGoods()].find((one) => one.name === name)!;
  play.data.world.WanderingMerchantShop = { date: '', goods: [{ name: '扭曲怀表', point: 1000 }] };
  play.data.worldPower = 999;
  buyWanderingMerchantGood(good('扭曲怀表'), 1);
  // One point too few: no part of the deal is done.
  expect([play.floating.at(-1), play.data.bag]).toEqual(['世界之力不足', []]);
  play.data.worldPower = 1000;
  buyWanderingMerchantGood(good('扭曲怀表'), 1);
  expect([play.data.worldPower, play.held('扭曲怀表').quantity]).toEqual([0, 1]);

  play.data.orderPoint = 15;
  openFacility('种族周目商店');
  buyOrderGood(good('金锭'), 10);
  buyOrderGood(good('重生十字章'), 10);
  // Ten 金锭 took 10 of the 15 points. The remaining 5 do not pay for the whole second order, so it
  // is refused and not cut down.
  expect([play.data.orderPoint, play.floating.at(-1)]).toEqual([5, '种族周目点数不足']);
  expect(play.log[0]).toBe('购买了金锭*10，消耗10种族周目点数');
});
