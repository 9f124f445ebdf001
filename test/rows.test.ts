/*
 * Plays the rows of the game's tables through their scenes and compares one line per outcome with
 * a text snapshot. Before the scenes of a batch start, the functions in its rows are wrapped, so
 * that a hook strikes itself off `silent` on being called. Whatever is left there after the usual
 * tables and the festivals closes the snapshot.
 */
import { expect, test } from 'vitest';
import { festivals } from '../src/core/tables';
import { newGame } from './game';
import { findGrantors } from './rows/hero';
import { getFestivalPlays, getPlays, type Play } from './rows/scenes';

/** Hooks that have not run yet. */
const silent = new Set<string>();

function listen(title: string, rows: Map<string, unknown>): void {
  for (const [name, row] of rows as Map<string, Record<string, unknown>>) {
    for (const [field, hook] of Object.entries(row)) {
      if (typeof hook !== 'function') continue;
      const place = `${title} ${name}.${field}`;
      silent.add(place);
      row[field] = (...given: unknown[]) => {
        silent.delete(place);
        return hook(...given);
      };
    }
  }
}

function* playAll(plays: Play[]): Generator<string> {
  for (const [title, rows] of plays) listen(title, rows);
  for (const [title, rows, scenes] of plays) {
    // The names are copied first, as scenes write to these tables.
    for (const name of [...rows.keys()]) {
      for (const [scene, play] of Object.entries(scenes)) {
        const changes = play(name);
        if (changes) yield `${title} ${name} ${scene}: ${changes}`;
      }
    }
  }
}

const renewal =
  'Rows play differently. If that is meant, `npx vitest run test/rows.test.ts -u` writes them down anew; then read the diff of test/rows.txt.';

test('every row of the tables plays as it did', async () => {
  newGame();
  findGrantors();
  const lines = [...playAll(getPlays())];
  for (const festival of [...festivals.keys()]) {
    // getFestivalPlays takes the tables it finds for the usual ones, so a plain game has to begin
    // before each festival.
    newGame();
    lines.push(...playAll(getFestivalPlays(festival)));
  }
  lines.push('', 'Hooks that none of these scenes reaches:', ...silent, '');
  await expect(lines.join('\n'), renewal).toMatchFileSnapshot('rows.txt');
  // Ten seconds of work, which a busy machine draws out.
}, 300_000);
