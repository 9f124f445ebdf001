import { readRecord } from './device';
import { host } from './host';
import { put } from './lastWrite';
import { conf } from './record';
import { session } from './session';
import type { Conf } from './settings';
import { backupOf, confName, markOf, nothing, owedOf, read, startsOf, storageName, worldsOf } from './slots';
import { isReplaced, ownsSlot, tellReplaced, thisPage } from './thisPage';

/** What becomes of a slot as a whole: its backup comes back, it leaves or arrives as a file, it is deleted. */

/**
 * Puts the backup back into the slot, with the number of restores that it has seen. The running game
 * is over then. False where no backup can be read.
 */
export async function restoreBackup(restoreNum?: number): Promise<boolean> {
  const { slot } = thisPage;
  const backup = backupOf(slot);
  // Read together: between two reads the next backup could replace them.
  const [record, worlds] = await Promise.all([backup, worldsOf(backup)].map(read));
  if (!record || !worlds || record === 'unreadable' || worlds === 'unreadable') return false;
  const restored = restoreNum === undefined ? record : { ...record, restoreNum };
  session.isDie = true;
  try {
    await put({
      [slot]: JSON.stringify(restored),
      [worldsOf(slot)]: JSON.stringify(worlds),
      [startsOf(slot)]: null,
    });
  } catch (error) {
    session.isDie = false;
    throw error;
  }
  return true;
}

/** All that is stored of the running slot, and the settings, as the text of a file. */
export async function exportSlot(): Promise<string> {
  const { slot } = thisPage;
  const worlds = worldsOf(slot);
  const [game, itsWorlds] = await Promise.all([slot, worlds].map(readRecord));
  return JSON.stringify({ [slot]: game, [worlds]: itsWorlds, [confName]: JSON.stringify(conf) });
}
export const getFileName = () => `${thisPage.slot}.saved`;

/** Puts a game into a free slot, and the settings with it. False where another page has the game open. */
export async function importSlot(
  name: string,
  game: string,
  worlds: string,
  settings: Conf,
): Promise<boolean> {
  if (!ownsSlot()) {
    tellReplaced();
    return false;
  }
  const slot = storageName(name);
  await put({ [slot]: game, [worldsOf(slot)]: worlds, [confName]: JSON.stringify(settings) });
  host.setFlag(markOf(slot), '1');
  return true;
}

/**
 * Deletes every record of a slot, its backup included; by default those of the running slot. Does nothing if a newer
 * page has the game: a character that died here is still alive there.
 */
export async function delAllSavedFile(name?: string): Promise<void> {
  if (isReplaced()) return;
  const slot = name ? storageName(name) : thisPage.slot;
  host.setFlag(markOf(slot), null);
  const backup = backupOf(slot);
  await put({
    [slot]: nothing,
    [worldsOf(slot)]: null,
    [backup]: null,
    [worldsOf(backup)]: null,
    [startsOf(slot)]: null,
    [owedOf(slot)]: null,
  });
}
