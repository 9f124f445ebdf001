import { join, markup, type Text, toHtml } from '../core/markup';
import { data } from '../core/record';
import type { BattleMonster } from './types';

type Named = Pick<BattleMonster, 'name' | 'showName'> & Partial<Pick<BattleMonster, 'affixes'>>;

const total = (counts: Record<string, number>) =>
  Object.values(counts).reduce((sum, count) => sum + count, 0);

/** Puts a word before the name under which the monster is shown. */
export function prefixName(monster: Named, word: string): void {
  monster.showName = `${word}${monster.showName || monster.name}`;
}

/** Marks the name with how many affixes later playthroughs have stacked on the monster. */
export function markAffixes(monster: BattleMonster, counts: Record<string, number>): void {
  monster.affixes = counts;
  monster.showName = `${monster.showName || monster.name}[+${total(counts)}]`;
}

/** How a monster is called on the screen; a tap on its mark lists its affixes. */
export function getMonsterName(monster: Named): Text {
  const shown = monster.showName || monster.name;
  if (!monster.affixes) return shown;
  const mark = `[+${total(monster.affixes)}]`;
  const list = Object.entries(monster.affixes)
    .map(([name, count]) => name + count)
    .join('·');
  return join(
    shown.split(mark),
    markup`<a class="monster-affixes" role="button" tabindex="0" data-list="${list}">${mark}</a>`,
  );
}

/** Makes the mark of the enemy's affixes in a log line tappable, too. */
export function linkAffixes(line: string): string {
  const enemy = data.battleMonster;
  if (!enemy?.affixes || !enemy.showName) return line;
  return line.replaceAll(toHtml(enemy.showName), () => toHtml(getMonsterName(enemy)));
}
