import { toPlain } from '../core/markup';
import { session } from '../core/session';

/** So many lines stay there to be read again. */
const keptLines = 20;

/** Unseen, and outside every window: what is written into it is read out by screen readers. */
const region = document.createElement('div');

export function createVoice(): HTMLElement {
  region.className = 'voice';
  region.setAttribute('role', 'log');
  return region;
}

/** Reads out what has been told since. Each line is an element of its own, or readers would skip a repeated one. */
export function readOut(): void {
  for (const line of session.unspoken.splice(0)) {
    const element = document.createElement('p');
    element.textContent = toPlain(line);
    region.append(element);
  }
  while (region.children.length > keptLines) region.firstElementChild!.remove();
}
