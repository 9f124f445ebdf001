import { type IDBPDatabase, openDB } from 'idb';
import { host } from './host';

/** The database on the device holds texts by name. Those written together are written whole or not at all. */
export const database = 'mirenstride';
export const table = 'records';

/** Pause before a lost connection is opened again, in ms: some devices cut each new one at once. */
const reopenAfter = 1000;

let opened: IDBPDatabase | null = null;
let wasOpened = false;
let onCleared = () => {};

/** Sets what runs when the player has cleared the browser's data during play: only this page still has the game. */
export const whenCleared = (run: () => void): void => {
  onCleared = run;
};

/** An error that tells the player what to do; browsers name a full phone in many ways. */
const failure = (advice: string, cause: unknown) =>
  Object.assign(new Error(`${advice}（${cause}）`, { cause }), { name: 'DeviceError' });

function forget(db: IDBPDatabase): void {
  db.close();
  if (opened === db) opened = null;
}

async function open(): Promise<IDBPDatabase> {
  try {
    let isNew = false;
    const db = await openDB(database, 1, {
      upgrade(db) {
        db.createObjectStore(table);
        isNew = true;
      },
    });
    // The system may cut the connection of a page that slept, or the player has just cleared the browser's data.
    db.addEventListener('close', () => {
      forget(db);
      host.later(() => opened || open().catch(() => {}), reopenAfter);
    });
    // Otherwise a newer version of the game, opened in another page, would wait for this one for ever.
    db.addEventListener('versionchange', () => forget(db));
    opened = db;
    if (isNew && wasOpened) onCleared();
    wasOpened = true;
    return db;
  } catch (error) {
    throw failure('无法打开存档，请检查手机的存储空间，并且不要使用无痕模式。', error);
  }
}

/** Drops the connection after an error, so that the next call opens a new one: it may have been cut unnoticed. */
async function withStore<T>(work: (db: IDBPDatabase) => Promise<T>): Promise<T> {
  const db = opened ?? (await open());
  try {
    return await work(db);
  } catch (error) {
    forget(db);
    throw failure('刚才的操作没有完成，请再试一次。如果还是不行，请先在手机上清理出一些存储空间。', error);
  }
}

/** Gives up a connection that doesn't answer: some phones cut it without a word. */
export const reconnect = (): void => void (opened && forget(opened));

export const readRecord = (name: string): Promise<string | undefined> =>
  withStore((db) => db.get(table, name));

/**
 * Writes texts by name; null deletes. If the database is open, the browser has all of them before this returns, for
 * a closing page runs nothing afterwards. 'relaxed' is quicker, but such a write is lost if the phone loses power.
 */
export function writeRecords(
  changes: Record<string, string | null>,
  durability: IDBTransactionDurability = 'strict',
): Promise<void> {
  return withStore(async (db) => {
    const transaction = db.transaction(table, 'readwrite', { durability });
    const requests = Object.entries(changes).map(([name, text]) =>
      text === null ? transaction.store.delete(name) : transaction.store.put(text, name),
    );
    transaction.commit();
    await Promise.all([...requests, transaction.done]);
  });
}

/** Copies records as they are, all of them or, where one is missing, none. */
export function copyRecords(names: Record<string, string>): Promise<void> {
  return withStore(async (db) => {
    const transaction = db.transaction(table, 'readwrite', { durability: 'strict' });
    const texts = await Promise.all(Object.keys(names).map((name) => transaction.store.get(name)));
    const copies = texts.includes(undefined) ? [] : Object.values(names);
    await Promise.all([...copies.map((copy, i) => transaction.store.put(texts[i], copy)), transaction.done]);
  });
}

/**
 * The JSON of a record in pieces, split down to so many levels; lists stay whole. Made in one piece, the text
 * of a late game would take many times as long.
 */
export function inBits(value: unknown, levels: number, bits: string[] = []): string[] {
  if (!levels || typeof value !== 'object' || !value || Array.isArray(value) || 'toJSON' in value) {
    bits.push(JSON.stringify(value) ?? 'null');
    return bits;
  }
  let text = '{';
  let comma = '';
  for (const [field, entry] of Object.entries(value)) {
    if (entry === undefined) continue;
    text += `${comma}${JSON.stringify(field)}:`;
    comma = ',';
    if (typeof entry === 'object') {
      bits.push(text);
      inBits(entry, levels - 1, bits);
      text = '';
    } else text += JSON.stringify(entry) ?? 'null';
  }
  bits.push(`${text}}`);
  return bits;
}

/** Lets the page answer taps and draw. Not by a timer: browsers slow those down while the page is hidden. */
function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((done) => {
    port1.onmessage = () => {
      port1.close();
      done();
    };
    port2.postMessage(null);
  });
}

/**
 * Feeds the text to the stream as bytes, by way of one buffer: new memory for each piece would cost more than the work.
 * The stream gets copies, for it may go on reading after it has said that it is done.
 */
async function pour(bits: string[], { writable }: CompressionStream): Promise<void> {
  const writer = writable.getWriter();
  const encoder = new TextEncoder();
  const buffer = new Uint8Array(65_536);
  let used = 0;
  // Making the text has just kept the page busy.
  await nextTask();
  for (const bit of bits) {
    for (let at = 0; at < bit.length; ) {
      const { read, written } = encoder.encodeInto(at ? bit.slice(at) : bit, buffer.subarray(used));
      at += read;
      used += written;
      if (at === bit.length) break;
      // The browser compresses on the page's own thread, so the page gets a turn before each buffer.
      await nextTask();
      await writer.write(buffer.slice(0, used));
      used = 0;
    }
  }
  await nextTask();
  await writer.write(buffer.slice(0, used));
  await writer.close();
}

/** Compresses a record's text. Where the browser can't, it stays as it is. */
export async function pack(bits: string[]): Promise<string> {
  if (typeof CompressionStream === 'undefined') return bits.join('');
  const gzip = new CompressionStream('gzip');
  const [content] = await Promise.all([new Response(gzip.readable).arrayBuffer(), pour(bits, gzip)]);
  const bytes = new Uint8Array(content);
  let binary = '';
  for (let at = 0; at < bytes.length; at += 8192)
    binary += String.fromCharCode(...bytes.subarray(at, at + 8192));
  return btoa(binary);
}

/** How every packed text begins. Texts that a page wrote while it was left aren't packed. */
const packed = 'H4sI';

/**
 * Reads a stored text back. Throws if a packed text was changed, or if it unpacks to more than `longest`
 * characters: a few kilobytes could fill the phone's memory.
 */
export async function unpack(text: string, longest = Number.POSITIVE_INFINITY): Promise<unknown> {
  const checked = (json: string) => {
    if (json.length > longest) throw new Error('The text is too long');
    return json;
  };
  if (!text.startsWith(packed)) return JSON.parse(checked(text));
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let at = 0; at < bytes.length; at++) bytes[at] = binary.charCodeAt(at);
  if (typeof DecompressionStream === 'undefined') {
    // Imported only here, since it works out long tables as soon as it is loaded.
    const { unzip } = await import('./unzip');
    return JSON.parse(checked(unzip(bytes, longest)));
  }
  const reader = new Response(bytes).body!.pipeThrough(new DecompressionStream('gzip')).getReader();
  // `Response.text()` would take five times as long.
  const decoder = new TextDecoder();
  let json = '';
  for (let part = await reader.read(); !part.done; part = await reader.read())
    json = checked(json + decoder.decode(part.value, { stream: true }));
  return JSON.parse(json + decoder.decode());
}
