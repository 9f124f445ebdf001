import { speak } from '../core/messages';
import { distinct } from '../core/texts';
import { canBeSurprised } from './ambush';
import { entriesHere } from './entries';
import type { CellEntry } from './types';

const describe = ({ label, level, rank }: CellEntry) =>
  `${label}${level === undefined ? '' : `(LV${level})`}${rank ? `(${rank})` : ''}`;

/**
 * Tells those who listen what the eye sees at once: who and what stands here now, beyond what they know of.
 * First who may bite or talk, then what can be taken; `otherwise` where there is nothing to tell.
 */
export function speakFinds(known: readonly CellEntry[] = [], otherwise = ''): void {
  // A fight or a death has come between.
  if (!canBeSurprised()) return;
  const entries = entriesHere();
  const resources = entries.filter(({ kind }) => kind === 'element');
  const others = entries.filter(({ kind }) => kind !== 'element');
  const old = new Set(known.map(describe));
  const found = distinct([...others, ...resources].map(describe)).filter((words) => !old.has(words));
  const telling = found.length ? `这里有${found.join('、')}` : otherwise;
  if (telling) speak(telling);
}
