import type { MonthShifts } from '../world/types';
import { getRandom } from './chance';
import { day, formatDate } from './dates';
import { alertNews } from './messages';
import { data } from './record';
import { dlcFateMonths } from './tables';

type Season = '春' | '夏' | '秋' | '冬';

/** First and last hour of daylight. */
const daylight: Record<Season, [number, number]> = { 春: [6, 18], 夏: [5, 19], 秋: [6, 18], 冬: [7, 17] };

export function getSeason(date = data.date): Season {
  if (data.dlcKeepWinter) return '冬';
  const month = date.getUTCMonth() + 1;
  if (month >= 3 && month <= 5) return '春';
  if (month >= 6 && month <= 8) return '夏';
  if (month >= 9 && month <= 11) return '秋';
  return '冬';
}

export function getDayOrNight(): '日' | '夜' {
  if (data.dlcKeepDark) return '夜';
  const [first, last] = daylight[getSeason()];
  const hour = data.date.getUTCHours();
  return hour >= first && hour <= last ? '日' : '夜';
}

const growth: Record<Season, number> = { 春: 2, 夏: 1, 秋: 1, 冬: 0 };

/** Days that resources grow between two dates: by the current season alone, double in spring and none in winter. */
export const getPassDay = (from: Date | number, to: Date) =>
  Math.trunc(((+to - +from) / day) * growth[getSeason()]);

/** The theme of this game month; null while the rule set 命运之月 is off. */
export const getMonthName = (): string | null => (data.dlcFateMonth ? (data.monthType?.name ?? null) : null);
export const checkMonthName = (name: string) => getMonthName() === name;

/** By how much the theme of this month changes something; 0 for most. */
export const getMonthShift = (what: keyof MonthShifts): number =>
  dlcFateMonths.find(({ name }) => checkMonthName(name))?.[what] ?? 0;

/** Draws this month's theme from all of them; the last one may come again. */
export function drawFateMonth(): void {
  const theme = getRandom(dlcFateMonths);
  data.monthType = theme ? { name: theme.name, text: theme.text, month: formatDate(data.date, 'MM') } : null;
}

export function tellFateMonth(): void {
  if (!data.monthType) return;
  const { name, text } = data.monthType;
  alertNews(`本月为[${name}]，${text}，点击页面顶部的游戏时间可以查看本月主题`);
}

/** "yyyyMMdd" and "yyyy-MM-dd" of the running game day. */
export const gameDay = () => formatDate(data.date, 'yyyyMMdd');
export const gameDate = () => formatDate(data.date, 'yyyy-MM-dd');
