import { readRecord, unpack, writeRecords } from './device';
import { host } from './host';
import { forgetLastWrite } from './lastWrite';
import { conf, type Difficulty, diff } from './record';
import type { Conf } from './settings';

/** The names of a slot's records on the device, and what can be read of slots that aren't being played. */

export const confName = 'conf';
export const diffName = 'diff';

/** The chosen difficulty. It is kept in the database, since a flag may take seconds to reach the device. */
export const loadDiff = async () => ((await readRecord(diffName)) ?? '') as Difficulty | '';
export const saveDiff = (difficulty: Difficulty | '') => writeRecords({ [diffName]: difficulty || null });

export const storageName = (name: string) => (diff === '正常难度' ? '' : diff) + name;
export const worldsOf = (name: string) => `${name}-worlds`;
export const backupOf = (name: string) => `${name}-backup`;
/** The flag that says that a slot holds a game, so that a lost record isn't taken for an empty slot. */
export const markOf = (name: string) => `${name}-hash`;

/** The storage names of all games that the device holds, of any difficulty. */
const getHeldSlots = () =>
  host
    .flags()
    .filter((key) => key.endsWith(markOf('')))
    .map((mark) => mark.slice(0, -markOf('').length));

/** The race played last in a slot of this difficulty, as long as its game is there. */
export function getSlotRace(name: string): string | undefined {
  const slot = storageName(name);
  return host.flag(markOf(slot)) ? conf.saveListNames[slot] : undefined;
}

/** Earlier versions noted one race for the same slot of all difficulties: each slot without its own gets that. */
export function shareSlotNames({ saveListNames }: Conf): void {
  for (const slot of getHeldSlots()) saveListNames[slot] ??= saveListNames[slot.replace(/^.*难度/, '')];
}

/** The record that counts how often in a row the slot's game has hung the page at its start. */
export const startsOf = (name: string) => `${name}-starts`;

/** Stands on the device from a write whose backup has to follow at once until that is made: the page may end between them. */
export const owedOf = (name: string) => `${name}-owed`;

/** A stored record as it stands; null where there is none. */
export type Stored = object | null | 'unreadable';

/** What a record's text holds. If there is no text, `isMissed` says that there should be one. */
export async function parse(text: string | undefined, isMissed = false): Promise<Stored> {
  if (text === undefined) return isMissed ? 'unreadable' : null;
  try {
    const record = await unpack(text);
    return typeof record === 'object' ? record : 'unreadable';
  } catch {
    return 'unreadable';
  }
}
export const read = async (name: string) => parse(await readRecord(name));

/** Written in place of a deleted game: its `markOf` flag may survive a crash, and the slot would seem damaged. */
export const nothing = 'null';

/** The game record of another slot, to look at. */
export const loadOther = (name: string) => read(storageName(name));

/** The slots whose games were lost with the whole database: only their flags are left, which are removed here. */
export async function takeLostSlots(): Promise<string[]> {
  const settings = (await readRecord(confName)) ?? (await readRecord(backupOf(confName)));
  const lost = settings ? [] : getHeldSlots();
  for (const slot of lost) host.setFlag(markOf(slot), null);
  if (lost.length) forgetLastWrite();
  return lost;
}

/** Whether a slot has neither a game nor a backup. One that can't be read counts as a game. */
export async function isFree(name: string): Promise<boolean> {
  const slot = storageName(name);
  const names = [slot, backupOf(slot)].flatMap((record) => [record, worldsOf(record)]);
  const texts = await Promise.all(names.map(readRecord));
  return texts.every((text) => text === undefined || text === nothing);
}
