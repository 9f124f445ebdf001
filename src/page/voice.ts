import { toPlain } from '../core/markup';
import { session } from '../core/session';

/** So many of the last tellings stay there to be read again. */
const kept = 20;

/** Unseen, and outside every window: what is written into it is read out by screen readers. */
let region: HTMLElement;

export function createVoice(): HTMLElement {
  region = document.createElement('div');
  region.className = 'unseen';
  region.setAttribute('role', 'log');
  return region;
}

/** A reader pauses only where a sentence ends. */
const toSentence = (line: string) => toPlain(line).replace(/[^。！？…]$/u, '$&。');

/**
 * Reads out what has been told since: all in one element, for readers take several in any order, and in a new
 * one, for they pass over what they have read already.
 */
export function readOut(): void {
  if (!session.unspoken.length) return;
  const telling = document.createElement('p');
  telling.textContent = session.unspoken.splice(0).map(toSentence).join(' ');
  region.append(telling);
  if (region.children.length > kept) region.firstElementChild!.remove();
}
