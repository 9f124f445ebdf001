import solarLunar from 'solarlunar';
import { formatRealDate } from '../core/dates';
import { host } from '../core/host';
import { alertWin } from '../core/messages';
import { conf, data } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { mayLeave, whenSafe } from '../core/store';
import { festivals } from '../core/tables';
import type { Festival, FestivalDateType, GiftDay } from './types';

/** The flag with the festival that a hyper elf has chosen in place of the calendar's. It counts for all slots. */
const chosenFestival = 'myFestival';
const reloadDelay = 500;

/** The lunar day, "MMdd"; none for the days of a leap month, on which nothing is celebrated. */
function getChinese(date: Date): string {
  const day = solarLunar.solar2lunar(date.getFullYear(), date.getMonth() + 1, date.getDate());
  if (day === -1 || day.isLeap) return '';
  return [day.lMonth, day.lDay].map((part) => String(part).padStart(2, '0')).join('');
}

const getDay = (date: Date, type: FestivalDateType) =>
  type === '1' ? formatRealDate(date, 'MMdd') : getChinese(date);

function isOn({ date: [first, last], dateType }: Festival, today: Date): boolean {
  const day = getDay(today, dateType);
  if (!day) return false;
  return first <= last ? day >= first && day <= last : day >= first || day <= last;
}

/** The festival of today by the device's clock, the first one where two meet; or the chosen one. None if closed. */
export function getFestival(): Festival | null {
  if (conf.closeFestival) return null;
  const name = host.flag(chosenFestival);
  if (name) return festivals.get(name) ?? null;
  const today = new Date(host.now());
  return [...festivals.values()].find((festival) => isOn(festival, today)) ?? null;
}

/** The gift of that day, once for each game. */
export function getFestivalGift(date: Date): GiftDay | null {
  const gift = session.festival?.giftDate.find((day) => day.date === getDay(date, day.dateType));
  return gift && !data.getedGift.includes(formatRealDate(date, 'yyyy-MM-dd')) ? gift : null;
}

/** Begins a festival, or with an empty name goes back to the calendar. Reloads the game, which fills its tables anew. */
export function selectFestival(name: string): void {
  const question = name ? `是否确认要开始：${name}？` : '是否要取消指定的活动，恢复系统本身的判定？';
  if (!mayLeave(question)) return;
  host.setFlag(chosenFestival, name || null);
  close('select-festival-win');
  alertWin(`${name ? '活动已切换' : '已取消指定的活动'}，请勿作任何操作，等待游戏刷新……`);
  host.later(() => whenSafe(host.reload), reloadDelay);
}
