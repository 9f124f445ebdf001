import { conf } from './record';

/** The part before the first "-": the base race, or what an alternative recipe makes. */
export const getFirstName = (name: string) => name.split('-')[0];

const units: [number, string][] = [
  [1e12, '万亿'],
  [1e8, '亿'],
  [1e4, '万'],
];

/** A large number in 万, 亿 or 万亿. */
export function shorten(number: number): string {
  for (const [size, unit] of units) if (number >= size) return `${Number((number / size).toFixed(2))}${unit}`;
  return String(number);
}

/** Rounded to two decimals; a text is read as far as it is a number. */
export const parseFloat2Fiexd = (value: number | string) =>
  Math.round((Number.parseFloat(String(value)) + Number.EPSILON) * 100) / 100;

/** A number for the eye: with two decimals at most, and short where the player wants it so. */
export function formatNumber(value: number): string {
  const number = parseFloat2Fiexd(value);
  return conf.numberFormat ? shorten(number) : String(number);
}

/** The share in percent, with two decimals; 0 where either is nothing. */
export const percentage = (part: number, whole: number) =>
  part && whole ? Math.round((part / whole) * 10_000) / 100 : 0;

export const hasAll = <T>(list: readonly T[], others: readonly T[] = []) =>
  others.every((one) => list.includes(one));
export const distinct = <T>(list: readonly T[]): T[] => [...new Set(list)];
