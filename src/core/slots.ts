import { type IDBPDatabase, openDB } from 'idb';

/** Records on the device: texts by name, and what is written together is written whole or not at all. */
export const database = 'mirenstride';
export const table = 'records';

let opened: IDBPDatabase | null = null;

async function open(): Promise<IDBPDatabase> {
  const forget = () => {
    opened = null;
  };
  opened = await openDB(database, 1, {
    upgrade: (db) => void db.createObjectStore(table),
    // The system may cut the connection of a page that slept; the next call opens it again.
    terminated: forget,
  });
  opened.addEventListener('close', forget);
  return opened;
}

export async function readRecord(name: string): Promise<string | undefined> {
  return (opened ?? (await open())).get(table, name);
}

/** Null deletes. With the store open, all is handed over before this returns: a page that closes gets no later turn. */
export async function writeRecords(changes: Record<string, string | null>): Promise<void> {
  const db = opened ?? (await open());
  const transaction = db.transaction(table, 'readwrite', { durability: 'strict' });
  const requests = Object.entries(changes).map(([name, text]) =>
    text === null ? transaction.store.delete(name) : transaction.store.put(text, name),
  );
  transaction.commit();
  await Promise.all([...requests, transaction.done]);
}

/** Copies records as they are; a missing one deletes what stood in its copy's place. */
export async function copyRecords(names: Record<string, string>): Promise<void> {
  const transaction = (opened ?? (await open())).transaction(table, 'readwrite', { durability: 'strict' });
  for (const [from, to] of Object.entries(names)) {
    const text = await transaction.store.get(from);
    await (text === undefined ? transaction.store.delete(to) : transaction.store.put(text, to));
  }
  await transaction.done;
}

/** Bit by bit: as one piece, a long text would hold the page up for as long as it takes to copy. */
function inBits(text: string): ReadableStream<string> {
  const size = 65_536;
  return new ReadableStream({
    start(stream) {
      for (let at = 0; at < text.length; at += size) stream.enqueue(text.slice(at, at + size));
      stream.close();
    },
  });
}

/** Compresses a record's text, off the page's thread. */
export async function pack(json: string): Promise<string> {
  const bits = inBits(json).pipeThrough(new TextEncoderStream()).pipeThrough(new CompressionStream('gzip'));
  const bytes = new Uint8Array(await new Response(bits).arrayBuffer());
  let binary = '';
  for (let at = 0; at < bytes.length; at += 8192)
    binary += String.fromCharCode(...bytes.subarray(at, at + 8192));
  return btoa(binary);
}

/** How every packed text begins; a page that closed left its texts unpacked. */
const packed = 'H4sI';

/** Reads a stored text back. Fails where even one letter of a packed one was changed. */
export async function unpack(text: string): Promise<unknown> {
  if (!text.startsWith(packed)) return JSON.parse(text);
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
  const json = new Blob([bytes]).stream().pipeThrough(new DecompressionStream('gzip'));
  return JSON.parse(await new Response(json).text());
}
