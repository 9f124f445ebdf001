import { readRecord, unpack, writeRecords } from './device';
import { host } from './host';
import { forgetLastWrite } from './lastWrite';
import { conf, type Difficulty, diff } from './record';
import type { Conf } from './settings';

/** What the records of a slot are called on the device, and what can be told of one that isn't played. */

export const confName = 'conf';
const diffName = 'diff';

/** Kept where the games are: it says which of them is found. A flag may take seconds to reach the device. */
export const loadDiff = async () => ((await readRecord(diffName)) ?? '') as Difficulty | '';
export const saveDiff = (difficulty: Difficulty | '') => writeRecords({ [diffName]: difficulty || null });

export const storageName = (name: string) => (diff === '正常难度' ? '' : diff) + name;
export const worldsOf = (name: string) => `${name}-worlds`;
export const backupOf = (name: string) => `${name}-backup`;
/** Says that the device holds a game there, so that a lost record isn't taken for an empty slot. */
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

/** Earlier versions gave the slots of all difficulties one name: it goes to each game that has none yet. */
export function shareSlotNames({ saveListNames }: Conf): void {
  for (const slot of getHeldSlots()) saveListNames[slot] ??= saveListNames[slot.replace(/^.*难度/, '')];
}

/** Counts the starts that its game hasn't come through. */
export const startsOf = (name: string) => `${name}-starts`;

/** A stored record as it stands; null where there is none. */
export type Stored = object | null | 'unreadable';

/** What a record's text holds; with none, `isMissed` says that there should be one. */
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

/** Stands where a game was deleted. The flag that says that one was there may outlive a killed page. */
export const nothing = 'null';

/** The game record of another slot, to look at. */
export const loadOther = (name: string) => read(storageName(name));

/** The games that went with the whole database: all that is left of them is their marks, which go too. */
export async function takeLostSlots(): Promise<string[]> {
  const settings = (await readRecord(confName)) ?? (await readRecord(backupOf(confName)));
  const lost = settings ? [] : getHeldSlots();
  for (const slot of lost) host.setFlag(markOf(slot), null);
  if (lost.length) forgetLastWrite();
  return lost;
}

/** Whether the device holds nothing at all of another slot: a game that can't be read is one. */
export async function isFree(name: string): Promise<boolean> {
  const slot = storageName(name);
  const names = [slot, backupOf(slot)].flatMap((record) => [record, worldsOf(record)]);
  const texts = await Promise.all(names.map(readRecord));
  return texts.every((text) => text === undefined || text === nothing);
}
