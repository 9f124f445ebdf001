import { formatRealDate } from '../core/dates';
import { host } from '../core/host';
import { alertNews, winMsg } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { save } from '../core/store';
import { addItem } from '../items/bag';
import { getFestivalGift } from './calendar';

const timeAddress = import.meta.env.VITE_TIME_URL ?? 'time.json';
const longestWait = 3000;

/** The date of the real world, from the network; null when none answers in time. */
export async function getNetDate(): Promise<Date | null> {
  try {
    const { sysTime2 } = JSON.parse(await host.get(timeAddress, longestWait));
    // Not every web view reads the date and the time with a space between them.
    const date = new Date(String(sysTime2).replace(' ', 'T'));
    return Number.isNaN(date.getTime()) ? null : date;
  } catch {
    return null;
  }
}

/** Gives the gift of the day once the network has confirmed the date. Play goes on meanwhile. */
export async function giveFestivalGift(): Promise<void> {
  if (!session.festival) return;
  const date = await getNetDate();
  const gift = getFestivalGift(date ?? new Date(host.now()));
  // The character may have died meanwhile.
  if (!gift || session.isDie) return;
  if (!date) {
    winMsg('从网络获取时间失败，无法领取节日礼物');
    return;
  }
  const items = Object.entries(gift.gifts);
  for (const [name, count] of items) addItem(name, count);
  data.getedGift.push(formatRealDate(date, 'yyyy-MM-dd'));
  save();
  const list = items.map(([name, count]) => `${name}*${count}`).join('，');
  alertNews(`${gift.text}请收下节日礼物：${list}`);
}
