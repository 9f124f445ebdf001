import { toPlain } from '../core/markup';
import { session } from '../core/session';

/** How many of the last messages stay in the region, where they can be read again. */
const kept = 20;

/** Unseen, and outside every window: what is written into it is read out by screen readers. */
let region: HTMLElement;

export function createVoice(): HTMLElement {
  region = document.createElement('div');
  region.className = 'unseen';
  region.setAttribute('role', 'log');
  return region;
}

/** Ends each line with a full stop, since screen readers pause only there. */
const toSentence = (line: string) => toPlain(line).replace(/[^。！？…]$/u, '$&。');

/**
 * Has all new messages read out: in one element, since screen readers take several in any order, and in a new
 * one, since they skip what they have read before.
 */
export function readOut(): void {
  if (!session.unspoken.length) return;
  const telling = document.createElement('p');
  telling.textContent = session.unspoken.splice(0).map(toSentence).join(' ');
  region.append(telling);
  if (region.children.length > kept) region.firstElementChild!.remove();
}
