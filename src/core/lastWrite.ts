import { readRecord, writeRecords } from './device';
import { host } from './host';

/**
 * Some browsers drop what a page writes to its database while it is being left. There the last write is
 * also kept in a flag, from which the next page writes it again. After a crash a flag that was removed may
 * be back: so writes are numbered, and a flag counts only if nothing was written after it.
 */
const name = 'lastWrite';
let newest = 0;

export function put(changes: Record<string, string | null>): Promise<void> {
  newest++;
  return writeRecords({ ...changes, [name]: String(newest) });
}

/** Writes from a page that is being left. */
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
  // Removed first: if it can't be read, it spoils only one start.
  host.setFlag(name, null);
  const { number, changes } = JSON.parse(flag);
  if (!(number > newest)) return;
  newest = number;
  // On a full device the game goes on without this last write.
  await writeRecords({ ...changes, [name]: String(number) }).catch(() => {});
}

/** Drops the flag when the database itself is gone: the last write alone isn't a whole game. */
export const forgetLastWrite = (): void => host.setFlag(name, null);
