import { refuse, winMsg } from '../core/messages';
import { session } from '../core/session';
import { save } from '../core/store';
import { addItem } from '../items/bag';
import { type Bill, getHeld, pay } from '../items/pay';

/** The characters of the New Year couplet: collected one by one, hung up all together. */
export const couplet = [...'门迎百福人财旺户纳千祥阖家欢'];

/** What the running festival sells at home: good → its price in items. */
export const getFestivalGoods = (): Record<string, Bill> => session.festival?.shop ?? {};

/** Buys so many, or none if the player can't pay for all. */
export function buyFestivalGood(good: string, num: number): void {
  const bill = getFestivalGoods()[good];
  if (!bill) return;
  if (!pay(bill, num)) {
    const lacking = Object.keys(bill).find((item) => getHeld(item) < bill[item] * num);
    refuse(`${lacking}不足`);
    return;
  }
  winMsg(`购买了${good}*${num}`);
  addItem(good, num);
  save();
}
