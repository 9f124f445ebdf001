import { readRecord, writeRecords } from './device';
import { host } from './host';

/**
 * Some browsers drop what a page gives to its database while it is being left. There the last write
 * also lies in a flag, and the next page takes it over. A killed browser may find a flag again that was
 * taken back long before: every write has its number, and a flag counts only if nothing later was written.
 */
const name = 'lastWrite';
let newest = 0;

export function put(changes: Record<string, string | null>): Promise<void> {
  newest++;
  return writeRecords({ ...changes, [name]: String(newest) });
}

/** Writes from a page that gets no later turn. */
export async function putLast(changes: Record<string, string>): Promise<void> {
  if (!host.dropsLastWrite()) return put(changes);
  const number = newest + 1;
  host.setFlag(name, JSON.stringify({ number, changes }));
  await put(changes);
  if (number === newest) host.setFlag(name, null);
}

/** Writes what the last page could only leave in a flag. */
export async function takeLastWrite(): Promise<void> {
  newest = Number(await readRecord(name)) || 0;
  const flag = host.flag(name);
  if (!flag) return;
  // First of all: one that can't be read stops no second start.
  host.setFlag(name, null);
  const { number, changes } = JSON.parse(flag);
  if (!(number > newest)) return;
  newest = number;
  // On a full device the game goes on from the moment before.
  await writeRecords({ ...changes, [name]: String(number) }).catch(() => {});
}

/** Without the store that it was meant for, it is a piece of a game. */
export const forgetLastWrite = (): void => host.setFlag(name, null);
