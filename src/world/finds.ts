import { speak } from '../core/messages';
import { distinct } from '../core/texts';
import { canBeSurprised } from './ambush';
import { entriesHere } from './entries';
import type { CellEntry } from './types';

const describe = ({ label, level, rank }: CellEntry) =>
  `${label}${level === undefined ? '' : `(LV${level})`}${rank ? `(${rank})` : ''}`;

/**
 * Tells screen readers what stands on the cell, except for what is `known`: monsters and people first, then
 * resources. Where nothing is new they get `otherwise`.
 */
export function speakFinds(known: readonly CellEntry[] = [], otherwise = ''): void {
  // The act may have led to a fight or to the player's death: then the cell doesn't matter.
  if (!canBeSurprised()) return;
  const entries = entriesHere();
  const resources = entries.filter(({ kind }) => kind === 'element');
  const others = entries.filter(({ kind }) => kind !== 'element');
  const old = new Set(known.map(describe));
  const found = distinct([...others, ...resources].map(describe)).filter((words) => !old.has(words));
  const telling = found.length ? `这里有${found.join('、')}` : otherwise;
  if (telling) speak(telling);
}
