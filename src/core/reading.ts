import type { Location } from '../world/types';

/** Functions that check stored values. Each folder's `saved.ts` says with them how its own fields are read. */

/** Reads a stored value; undefined where it makes no sense, and the default takes its place. */
export type Read<T> = (stored: unknown) => T | undefined;

type Plain = number | string | boolean;
/** A reader for each field. Numbers, texts and truth values need none: the type of their default is enough. */
export type Readers<T> = { [Field in keyof T as T[Field] extends Plain ? never : Field]: Read<T[Field]> } & {
  [Field in keyof T as T[Field] extends Plain ? Field : never]?: Read<T[Field]>;
};

/** What one subject keeps in a record: its fields before anything happened, and how each is read. */
export interface Share<T> {
  blank: () => T;
  readers: Readers<T>;
}

/** In characters. No text of the game comes near it, and one that is a thousand times longer hangs the page. */
const longestText = 20_000;

export const isObject = (stored: unknown): stored is Record<string, unknown> =>
  typeof stored === 'object' && stored !== null && !Array.isArray(stored);

export function number(stored: unknown): number | undefined {
  const value = typeof stored === 'string' && stored.trim() ? Number(stored) : stored;
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}
export const text: Read<string> = (stored) =>
  typeof stored === 'string' && stored.length <= longestText ? stored : undefined;
export const truth: Read<boolean> = (stored) => (typeof stored === 'boolean' ? stored : undefined);
export function date(stored: unknown): Date | undefined {
  const value = new Date(typeof stored === 'string' || stored instanceof Date ? stored : Number.NaN);
  return Number.isNaN(value.getTime()) ? undefined : value;
}
/** A number for fields in which 0 makes no sense. */
export const positive: Read<number> = (stored) => number(stored) || undefined;
/** A whole number from 1 to `most`, for fields that rules loop up to. */
export const count =
  (most: number): Read<number> =>
  (stored) => {
    const value = Math.trunc(number(stored) ?? 0);
    return value >= 1 ? Math.min(value, most) : undefined;
  };

/** A place in a list. */
export const index: Read<number> = (stored) => {
  const value = number(stored);
  return value !== undefined && Number.isInteger(value) && value >= 0 ? value : undefined;
};

export const oneOf =
  <T>(...values: readonly T[]): Read<T> =>
  (stored) =>
    values.find((value) => value === stored);

/** A list; entries that can't be read are left out. */
export const list =
  <T>(read: Read<T>): Read<T[]> =>
  (stored) =>
    Array.isArray(stored)
      ? stored.map(read).filter((entry): entry is T & {} => entry !== undefined)
      : undefined;

export const map =
  <T>(read: Read<T>): Read<Record<string, T>> =>
  (stored) => {
    if (!isObject(stored)) return undefined;
    const entries = Object.entries(stored).map(([key, value]) => [key, read(value)] as const);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined)) as Record<string, T>;
  };

/** The name of one of these rows. */
export const keyOf =
  <Key extends string>(rows: Partial<Record<Key, unknown>>): Read<Key> =>
  (stored) =>
    (Object.keys(rows) as Key[]).find((key) => key === stored);

/** The default of fields that stay missing until a rule draws their value. */
export const drawnLater = undefined as never;

export const orNull =
  <T>(read: Read<T>): Read<T | null> =>
  (stored) =>
    stored === null ? null : read(stored);

export const counts = map(number);
export const texts = list(text);

/** The readers of fields that have none of their own, by the type of their default. */
export const plainReaders: Partial<Record<string, Read<unknown>>> = { number, string: text, boolean: truth };

/** The stored record, with the default from `blank` for each field that is missing or makes no sense. */
export function fields<T extends object>(stored: object, blank: T, special: Readers<T>): T {
  const whole = { ...stored } as Record<string, unknown>;
  for (const [field, fallback] of Object.entries(blank)) {
    const read = (special as Record<string, Read<unknown>>)[field] ?? plainReaders[typeof fallback]!;
    const value = read(whole[field]);
    whole[field] = value === undefined ? fallback : value;
  }
  return whole as T;
}
export const record =
  <T extends object>(blank: () => T, special: Readers<T>): Read<T> =>
  (stored) =>
    isObject(stored) ? fields(stored, blank(), special) : undefined;

/** Reads a field only when it is first used, which includes saving the record. */
export function readLater<T extends object, Field extends keyof T>(
  whole: T,
  field: Field,
  read: () => T[Field],
): T {
  const common = { enumerable: true, configurable: true };
  const set = (value: T[Field]) => {
    Object.defineProperty(whole, field, { ...common, value, writable: true });
  };
  const get = () => {
    set(read());
    return whole[field];
  };
  return Object.defineProperty(whole, field, { ...common, get, set });
}

export const location: Read<Location> = (stored) => {
  if (!Array.isArray(stored) || stored.length !== 2) return undefined;
  const [x, y] = stored.map(number);
  return Number.isInteger(x) && Number.isInteger(y) ? [x as number, y as number] : undefined;
};
