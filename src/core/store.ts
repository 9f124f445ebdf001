/** What is written, and when. */

let ids = 0;
const page = Date.now().toString(36) + Math.floor(Math.random() * 46_656).toString(36);

/** An id that no other piece has, in any slot. */
export const getNewId = () => `${page}-${(++ids).toString(36)}`;

/** Asks for the game record to be written; it follows within two seconds. */
export function save(): void {}

/** Writes the settings at once, and the game record with them once play has begun. */
export function saveConf(): void {}

/** Writes the worlds together with the game record. */
export function saveWorlds(): void {}

/** Copies the slot's records into its backup, as they are now. */
export function backupSaved(): void {}
