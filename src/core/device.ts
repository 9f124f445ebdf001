import { type IDBPDatabase, openDB } from 'idb';
import { host } from './host';

/** Records on the device: texts by name, and what is written together is written whole or not at all. */
export const database = 'mirenstride';
export const table = 'records';

/** A device that cuts each connection at once isn't asked all the time. */
const reopenAfter = 1000;

let opened: IDBPDatabase | null = null;
let wasOpened = false;
let onCleared = () => {};

/** The player may clear the browser's data while the game is open: then nothing is left but what the page holds. */
export const whenCleared = (run: () => void): void => {
  onCleared = run;
};

/** Browsers have many names for a full phone. This one tells the player what to do. */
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
    // A newer version of the game would wait for this page for ever.
    db.addEventListener('versionchange', () => forget(db));
    opened = db;
    if (isNew && wasOpened) onCleared();
    wasOpened = true;
    return db;
  } catch (error) {
    throw failure('无法打开存档，请检查手机的存储空间，并且不要使用无痕模式。', error);
  }
}

/** What a connection that was cut without a word can't do, the next one may. */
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
 * Null deletes. With the store open, all is handed over before this returns: a page that closes gets no later turn.
 * What is written 'relaxed' is quicker and outlives the page, but not a phone that loses its power.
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
 * The JSON of a record in bits, its outer levels taken apart. Written as one piece, the text of a late
 * game would cost the page many times as much. Lists stay whole.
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

/** Lets the page answer and draw. Timers would do that, too, but stand nearly still while it is hidden. */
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
 * As bytes, by way of one buffer: encoding into new memory each time would cost more than the work itself.
 * The stream gets copies, for it may go on reading after it has said that it is done.
 */
async function pour(bits: string[], { writable }: CompressionStream): Promise<void> {
  const writer = writable.getWriter();
  const encoder = new TextEncoder();
  const buffer = new Uint8Array(65_536);
  let used = 0;
  // The text was made in this same turn, as one piece: the page answers and draws before its bytes follow.
  await nextTask();
  for (const bit of bits) {
    for (let at = 0; at < bit.length; ) {
      const { read, written } = encoder.encodeInto(at ? bit.slice(at) : bit, buffer.subarray(used));
      at += read;
      used += written;
      if (at === bit.length) break;
      // The browser compresses on the page's own thread.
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

/** How every packed text begins; a page that closed left its texts unpacked. */
const packed = 'H4sI';

/**
 * Reads a stored text back. Fails where even one letter of a packed one was changed, and where it unfolds to
 * more than `longest` characters: a few kilobytes could fill the phone's memory.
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
    // It works out long tables as soon as it is loaded.
    const { unzip } = await import('./unzip');
    return JSON.parse(checked(unzip(bytes, longest)));
  }
  const reader = new Response(bytes).body!.pipeThrough(new DecompressionStream('gzip')).getReader();
  // `Response.text()` would take five times as long to make one text of it.
  const decoder = new TextDecoder();
  let json = '';
  for (let part = await reader.read(); !part.done; part = await reader.read())
    json = checked(json + decoder.decode(part.value, { stream: true }));
  return JSON.parse(json + decoder.decode());
}
