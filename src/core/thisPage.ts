import { readRecord, writeRecords } from './device';
import { host } from './host';
import { alertWin } from './messages';
import { conf } from './record';
import { session } from './session';
import { startsOf, storageName } from './slots';

/** The game may be open in several pages: only the newest of them writes it, and only the slot that it has opened. */

/** After so many failed starts in a row, the player is asked whether to open the game. */
const vainStarts = 2;
/** Flag with the id of the last page that didn't hang at its start, or was left before that could show. */
const leftPage = 'left';

const fresh = () => ({
  /** Tells this page from others that have the game open. */
  id: Date.now().toString(36) + Math.floor(Math.random() * 46_656).toString(36),
  /** Storage name of the slot that was loaded. It stays, whatever slot or difficulty is chosen afterwards. */
  slot: '',
  /** A newer page has opened the game. Noted here, as its flag goes when the player clears the browser's data. */
  isReplaced: false,
  toldReplaced: false,
  /** The game is being opened, and may still hang the page. */
  isUnproven: false,
});

export const thisPage = fresh();

/** Takes the game from an older page that is still open. */
export function takeGame(): void {
  Object.assign(thisPage, fresh());
  host.setFlag('page', thisPage.id);
}

export function isReplaced(): boolean {
  const newest = host.flag('page');
  thisPage.isReplaced ||= newest !== null && newest !== thisPage.id;
  return thisPage.isReplaced;
}

/** A page that a newer one has replaced writes nothing, nor does one that has read nothing yet. */
export const ownsSlot = (): boolean => thisPage.slot !== '' && !isReplaced();

/**
 * Whether this page may change slots at the player's wish: not if a newer page has the game, nor if the start
 * couldn't even read which slot it is. He is told so each time.
 */
export function holdsGame(): boolean {
  if (!thisPage.slot) {
    alertWin('请先关闭游戏，再重新打开：这次没能读取存档，什么都没有改动。');
    return false;
  }
  thisPage.toldReplaced = false;
  tellReplaced();
  return !isReplaced();
}

export function tellReplaced(): void {
  if (!thisPage.slot || thisPage.toldReplaced || !isReplaced()) return;
  thisPage.toldReplaced = true;
  tellUnsaved('游戏已在另一个页面打开，本页面不再存档，请关闭本页面。');
}

/** Tells that nothing is saved, and ends automatic fights: the next one would hide the text at once. */
export function tellUnsaved(text: string): void {
  session.stopAutoKillMonster = true;
  alertWin(text);
}

/**
 * Sets the slot that this page reads and writes from now on. A game that hangs the page would do so at every start,
 * and lock the player out of all others: after two such starts in a row `ask` decides whether it is opened.
 */
export async function openSlot(ask: () => boolean): Promise<boolean> {
  thisPage.slot = storageName(conf.savedName);
  const name = startsOf(thisPage.slot);
  // Read before the first `await`: this page may be left meanwhile, which changes the flag.
  const left = host.flag(leftPage);
  const [count, page] = ((await readRecord(name)) ?? '').split(' ');
  const starts = page === left ? 0 : Number(count);
  if (starts >= vainStarts && !ask()) return false;
  thisPage.isUnproven = true;
  // On a full device the start isn't counted, and the game opens all the same.
  writeRecords({ [name]: `${starts + 1} ${thisPage.id}` }, 'relaxed').catch(() => {});
  return true;
}

/**
 * Notes that this page didn't hang: resets the count of failed starts, and sets a flag, too. The flag serves a page
 * that is being left: some browsers drop what it writes, and its start may be counted only after this.
 */
export function endStart(): void {
  // The flag belongs to the newer page now.
  if (isReplaced()) return;
  host.setFlag(leftPage, thisPage.id);
  if (!thisPage.isUnproven) return;
  thisPage.isUnproven = false;
  writeRecords({ [startsOf(thisPage.slot)]: null }, 'relaxed').catch(() => {});
}
