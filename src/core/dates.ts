/**
 * Game dates live in UTC, so that a save reads the same hour in every time zone; dates of the real
 * world are local. No function changes the date that it is given.
 */
const minute = 60_000;
export const day = 86_400_000;

/** The first minute of every game. */
export const initDate = new Date(Date.UTC(1000, 2, 1, 8));

export const addMin = (date: Date, minutes: number) => new Date(date.getTime() + minutes * minute);
export const addDay = (date: Date, days: number) => new Date(date.getTime() + days * day);

/** Whole minutes from one date to the other. */
export const getPassMin = (from: Date | number, to: Date | number) => Math.trunc((+to - +from) / minute);

/** The part of a date that each letter of a pattern stands for. */
const parts: Record<string, (date: Date) => number> = {
  y: (date) => date.getUTCFullYear(),
  M: (date) => date.getUTCMonth() + 1,
  d: (date) => date.getUTCDate(),
  h: (date) => date.getUTCHours(),
  m: (date) => date.getUTCMinutes(),
  s: (date) => date.getUTCSeconds(),
  q: (date) => Math.ceil((date.getUTCMonth() + 1) / 3),
  S: (date) => date.getUTCMilliseconds(),
};

/** A game date as text; "yyyy-MM-dd hh:mm" by default. */
export function formatDate(date: Date, pattern = 'yyyy-MM-dd hh:mm'): string {
  return pattern.replace(/y+|M+|d+|h+|m+|s+|q+|S/g, (run) => {
    const part = String(parts[run[0]](date));
    return run[0] === 'y'
      ? part.slice(Math.max(0, 4 - run.length))
      : part.padStart(run.length > 1 ? 2 : 1, '0');
  });
}

/** A date of the real world as text. */
export function formatRealDate(date: Date, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  return formatDate(new Date(date.getTime() - date.getTimezoneOffset() * minute), pattern);
}

/** A game date written by `formatDate` ("yyyy-MM-dd", with or without the time), read back. */
export function readDate(text: string): Date {
  const [year, month, dayOfMonth, hour = 0, min = 0, sec = 0] = (text.match(/\d+/g) ?? []).map(Number);
  return new Date(Date.UTC(year, month - 1, dayOfMonth, hour, min, sec));
}

/** A span in whole minutes, hours and days: totals, not parts. */
export function getTime(ms: number): { min: number; hour: number; day: number } {
  return { min: Math.trunc(ms / minute), hour: Math.trunc(ms / minute / 60), day: Math.trunc(ms / day) };
}

/** A span in words, such as "1天2小时3分钟". */
export function getTimeWords(ms: number): string {
  const { min, hour, day: days } = getTime(ms);
  if (!hour) return `${min}分钟`;
  if (!days) return `${hour}小时${min % 60}分钟`;
  return `${days}天${hour % 24}小时${min % 60}分钟`;
}

/** Play time as "h小时m分s秒". */
export function getTimeText(ms: number): string {
  const seconds = Math.trunc(ms / 1000);
  return `${Math.trunc(seconds / 3600)}小时${Math.trunc(seconds / 60) % 60}分${seconds % 60}秒`;
}
