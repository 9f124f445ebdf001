import { host } from './host';
import { readRecord, writeRecords } from './slots';

/**
 * Some browsers drop what a page gives to its database while it is being left. There the last write
 * also lies in a flag, and the next page takes it over.
 */
const name = 'lastWrite';
/** Names the flag that is still to be taken back. */
let left: string | null = null;

/** Writes, and says with it that a flag left before is out of date: a killed browser may find it again. */
export async function put(changes: Record<string, string | null>): Promise<void> {
  const flag = left;
  await writeRecords(flag ? { ...changes, [name]: flag } : changes);
  if (!flag || flag !== left) return;
  host.setFlag(name, null);
  left = null;
}

/** Writes from a page that gets no later turn. */
export function putLast(changes: Record<string, string>, id: string): Promise<void> {
  if (host.dropsLastWrite()) {
    left = id;
    host.setFlag(name, JSON.stringify({ id, changes }));
  }
  return put(changes);
}

/** Writes what the last page could only leave in a flag. */
export async function takeLastWrite(): Promise<void> {
  left = null;
  const flag = host.flag(name);
  if (!flag) return;
  const { id, changes } = JSON.parse(flag);
  if ((await readRecord(name)) !== id) {
    // On a full device the game goes on from the moment before.
    await writeRecords({ ...changes, [name]: id }).catch(() => {});
  }
  host.setFlag(name, null);
}
