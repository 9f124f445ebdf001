import type { World } from '../world/types';
import { copyRecords, inBits, pack, readRecord, reconnect, whenCleared, writeRecords } from './device';
import { host } from './host';
import { put, putLast, takeLastWrite } from './lastWrite';
import { conf, data, diff } from './record';
import { close, open } from './screen';
import { session } from './session';
import { backupOf, confName, markOf, owedOf, parse, read, type Stored, saveDiff, worldsOf } from './slots';
import {
  endStart,
  holdsGame,
  isReplaced,
  ownsSlot,
  takeGame,
  tellReplaced,
  tellUnsaved,
  thisPage,
} from './thisPage';

/** Decides what is written to the device, and when. */

/** The game is written at most once in this time. */
const writeEvery = 2000;
/** Turning a late game into text takes a moment: it waits until the finger has been still so long… */
const stillness = 100;
/** …but no longer than this. */
const patience = 300;
/** Failed writes from one warning to the next: about a minute, if each of them fails. */
const failuresPerMinute = 30;
/** From so many explored worlds on, a write holds up a cheap phone noticeably: the loading cover is drawn first. */
const manyWorlds = 3;
const coverTime = 50;
/** How long a page that is to be left waits for what is still to be written. */
const longestWait = 5000;
/** No write takes so long, not even on the slowest phone: the device has stopped answering. */
const longestWrite = 30_000;
const systemLockTime = 2000;
const backupMinutes = [5, 10];
/** The first backup may come sooner, since many visits last only a few minutes. */
const firstBackupMinutes = [1, 10];
/** 'worlds' is only written together with 'game', so that the two always fit together. */
type Part = 'game' | 'worlds' | 'conf' | 'backup';

const fresh = () => ({
  /** What is to be written, and isn't being written yet. */
  due: new Set<Part>(),
  inWork: new Set<Part>(),
  /** Number of the newest write; one that is still being packed gives way to it. */
  newest: 0,
  timer: null as { id: number; at: number } | null,
  lastWrite: Number.NEGATIVE_INFINITY,
  lastTouch: Number.NEGATIVE_INFINITY,
  failures: 0,
  /** The settings as they were last read or written. */
  goodConf: null as string | null,
  changedSinceBackup: false,
  /** Under 手动存档: the player has played on since the last save. */
  isUnsaved: false,
  /** The running world as of the last write. */
  world: null as World | null,
});

let state = fresh();
let ids = 0;
let writes = 0;

/** An id that no other piece has, in any slot. */
export const getNewId = () => `${thisPage.id}-${(++ids).toString(36)}`;

/**
 * Opens the store for this page, before anything else happens. An older page that is still open stops
 * writing; when the player returns to it, it reloads with the latest game.
 */
export function openStore(): void {
  takeGame();
  state = fresh();
  host.watch(
    () => {
      state.lastTouch = host.uptime();
    },
    () => {
      endStart();
      void write(true);
      return isUnsaved();
    },
    () => isReplaced() && host.reload(),
    // An older page closes its database, so that only the newest one rewrites its game after the data were cleared.
    () => isReplaced() && reconnect(),
  );
  whenCleared(() => {
    saveDiff(diff).catch(() => {});
    // The other slots are empty now.
    const { saveListNames } = conf;
    for (const name of Object.keys(saveListNames)) if (name !== thisPage.slot) delete saveListNames[name];
    ask(host.uptime(), 'game', 'worlds', 'conf');
  });
}

/** The settings, or their last good copy where they can't be read or vanished. */
export async function loadConf(): Promise<Stored> {
  await takeLastWrite();
  const text = await readRecord(confName);
  const stored = await parse(text);
  if (!stored || stored === 'unreadable') return read(backupOf(confName));
  state.goodConf = text ?? null;
  return stored;
}

/** The running slot's game record. */
export async function load(): Promise<Stored> {
  return parse(await readRecord(thisPage.slot), Boolean(host.flag(markOf(thisPage.slot))));
}

export const loadWorlds = () => read(worldsOf(thisPage.slot));

/** Asks for the game record to be written; it follows within two seconds. */
export function save(): void {
  if (data.dlcHandSave) state.isUnsaved = session.playing;
  else ask(state.lastWrite + writeEvery, 'game');
}

/** Whether there is play that only a save by hand would keep. */
export const isUnsaved = () => state.isUnsaved && !session.isDie && !isReplaced();

/** Whether the game may be left or begun anew: asks `question`, and warns if unsaved play would be lost. */
export function mayLeave(question = ''): boolean {
  const loss = '上次保存之后的进度还没有保存，继续就会丢失！想保留它，请点“取消”，再点主页面的“保存”。';
  const text = [question, isUnsaved() && loss].filter(Boolean).join('\n\n');
  return !text || host.confirm(text);
}

/** Writes the settings at once, and the game record with them once play has begun; or the settings alone. */
export function saveConf({ alone = false } = {}): void {
  if (alone) ask(host.uptime(), 'conf');
  else ask(host.uptime(), 'conf', 'game');
}

/**
 * Writes everything, the backup included, after something has moved between the game and what all slots share: restored
 * from before the move, the game would have it twice, or not at all.
 */
export function saveExchange(): void {
  saveConf();
  backupSaved();
}

/** Writes the worlds together with the game record. */
export function saveWorlds(): void {
  if (data.dlcHandSave) state.due.add('worlds');
  else ask(host.uptime(), 'worlds', 'game');
}

/** Writes the game at once, whatever the rule sets say. */
export function handSave(): boolean {
  if (!holdsGame()) return false;
  ask(host.uptime(), 'game');
  return true;
}

/** Copies the slot's records into its backup, after what is still to be written. */
export function backupSaved(): void {
  ask(host.uptime(), 'backup');
}

/**
 * Waits for a backup that has been asked for: the one before it lacks what has just moved to or from the inlay store.
 * False if it can't be written.
 */
export async function finishBackup(): Promise<boolean> {
  const isDue = () => mayWrite('backup') && (state.due.has('backup') || state.inWork.has('backup'));
  if (isDue()) await new Promise(whenSaved);
  return !isDue();
}

/** Calls `run` once everything is written, or after five seconds; `isSaved` tells which of the two it was. */
export function whenSaved(run: (isSaved: boolean) => void): void {
  const end = host.uptime() + longestWait;
  const look = () => {
    if (session.canSaveExit || host.uptime() >= end) run(session.canSaveExit);
    else host.later(look, 50);
  };
  look();
}

/**
 * Like `whenSaved`, for leaving or reloading the page. But as long as writes fail it waits, and the player is told:
 * all that he has played since the last write would be lost.
 */
export function whenSafe(leave: () => void): void {
  const look = (isSaved: boolean) => {
    if (!isSaved && state.failures && !session.isDie) {
      whenSaved(look);
      return;
    }
    // The player has already agreed to lose it, so the browser needn't ask.
    state.isUnsaved = false;
    leave();
  };
  whenSaved((isSaved) => {
    // So that the player is told of the next failure, however many there were before.
    state.failures = Math.min(state.failures, 1);
    look(isSaved);
  });
}

/** Play has begun: from now on the game is written. */
export function startSaving(): void {
  state.world = data.world;
  session.systemLock = true;
  host.later(() => {
    session.systemLock = false;
  }, systemLockTime);
  // Puts the first write off, so that it doesn't hold up the first taps.
  state.lastWrite = host.uptime();
  ask(state.lastWrite + writeEvery);
  planBackup(firstBackupMinutes);
  makeOwedBackup().catch(() => {});
  keepStored().catch(() => {});
}

/** Makes the backup for which the last page had no time, together with this page's first write. */
async function makeOwedBackup(): Promise<void> {
  if (await readRecord(owedOf(thisPage.slot))) ask(state.lastWrite + writeEvery, 'backup');
}

/** Asks the browser to keep the saves for good. Only where needed, for Firefox asks the player each time. */
async function keepStored(): Promise<void> {
  const storage = globalThis.navigator?.storage;
  if (storage && !(await storage.persisted())) await storage.persist();
}

function planBackup([least, most] = backupMinutes): void {
  host.later(
    () => {
      if (state.changedSinceBackup) backupSaved();
      planBackup();
    },
    (least + Math.random() * (most - least)) * 60_000,
  );
}

/** The game isn't written before play begins, after the character's death, or if the start failed. */
function mayWrite(part: Part): boolean {
  if (!ownsSlot()) return false;
  return part === 'conf' || (session.playing && !session.isDie && !session.isBug && Boolean(data.version));
}

const isWaiting = () => [...state.due].some((part) => part !== 'worlds' && mayWrite(part));

function ask(at: number, ...parts: Part[]): void {
  for (const part of parts) state.due.add(part);
  if (isWaiting()) plan(at);
  else tellReplaced();
}

function plan(earliest: number): void {
  session.canSaveExit = false;
  // `earliest` may be long past, but the write still waits until the finger is still.
  const at = Math.max(earliest, host.uptime());
  if (state.timer) {
    if (state.timer.at <= at) return;
    host.cancel(state.timer.id);
  }
  start(at, at - host.uptime());
}

function start(at: number, wait: number): void {
  state.timer = { at, id: host.later(() => onTime(at), wait) };
}

function onTime(at: number): void {
  const stillFor = host.uptime() - state.lastTouch;
  if (stillFor < stillness && host.uptime() < at + patience) {
    start(at, stillness - stillFor);
    return;
  }
  state.timer = null;
  if (!state.due.has('worlds') || data.worlds.length < manyWorlds) {
    void write();
    return;
  }
  open('loading');
  host.later(() => {
    void write();
    close('loading');
  }, coverTime);
}

function takeDue(): Set<Part> {
  const parts = new Set([...state.due, ...state.inWork].filter(mayWrite));
  if (!parts.has('game')) parts.delete('worlds');
  // The game record holds only the running world, so after a move the changes to the last one go with the worlds.
  else if (data.world !== state.world) parts.add('worlds');
  if (parts.has('game')) {
    state.world = data.world;
    state.isUnsaved = false;
  }
  for (const part of parts) state.due.delete(part);
  return parts;
}

/** What is to be written, by its name on the device. */
function textsOf(parts: Set<Part>): Record<string, string[]> {
  const texts: Record<string, string[]> = {};
  // Three levels split the world down to its cells.
  if (parts.has('game')) texts[thisPage.slot] = inBits({ ...data, worlds: undefined }, 3);
  if (parts.has('worlds')) {
    const worlds = data.worlds.flatMap((world, tier) => [tier ? ',' : '', ...inBits(world, 2)]);
    texts[worldsOf(thisPage.slot)] = ['[', ...worlds, ']'];
  }
  if (parts.has('conf')) texts[confName] = inBits(conf, 1);
  return texts;
}

/**
 * Writes all that is due in one piece. A page that is being left runs nothing afterwards: it doesn't pack the
 * texts, so that the browser has them before this returns.
 */
async function write(leaving = false): Promise<void> {
  if (state.inWork.size && !leaving) {
    if (host.uptime() - state.lastWrite < longestWrite) return;
    reconnect();
    complain('没有回应');
  }
  const parts = takeDue();
  const mine = ++writes;
  state.newest = mine;
  state.inWork = parts;
  try {
    if (parts.size) await writeParts(parts, mine, leaving);
    state.failures = 0;
  } catch (error) {
    for (const part of parts) state.due.add(part);
    complain(error);
  }
  if (mine !== state.newest) return;
  state.inWork = new Set();
  if (isWaiting()) plan(state.lastWrite + writeEvery);
  else session.canSaveExit = true;
}

function complain(error: unknown): void {
  if (++state.failures % failuresPerMinute !== 2) return;
  tellUnsaved(
    `存档写入失败，请勿关闭游戏，并检查手机的存储空间是否充足！（${(error as Error).cause ?? error}）`,
  );
}

async function writeParts(parts: Set<Part>, mine: number, leaving: boolean): Promise<void> {
  const { slot } = thisPage;
  state.lastWrite = host.uptime();
  const changes: Record<string, string> = {};
  for (const [name, bits] of Object.entries(textsOf(parts))) {
    changes[name] = leaving ? bits.join('') : await pack(bits);
  }
  // The player may have turned to another page while the records were being packed…
  if (mine !== state.newest || isReplaced()) return;
  // …or the character may have died.
  if (!mayWrite('game')) for (const name of [slot, worldsOf(slot)]) delete changes[name];
  if (changes[confName] && state.goodConf) changes[backupOf(confName)] = state.goodConf;
  if (changes[slot] && parts.has('backup')) changes[owedOf(slot)] = '1';
  await (leaving ? putLast(changes) : put(changes));
  state.goodConf = changes[confName] ?? state.goodConf;
  if (changes[slot] && mayWrite('game')) {
    if (!host.flag(markOf(slot))) host.setFlag(markOf(slot), '1');
    state.changedSinceBackup = true;
  }
  if (parts.has('backup') && mayWrite('backup')) {
    const backup = backupOf(slot);
    await copyRecords({ [slot]: backup, [worldsOf(slot)]: worldsOf(backup) });
    await writeRecords({ [owedOf(slot)]: null }, 'relaxed');
    state.changedSinceBackup = false;
  }
}
