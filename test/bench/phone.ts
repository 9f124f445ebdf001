import { chromium } from 'playwright-core';
import type { TestProject } from 'vitest/node';
import { findBrowser } from '../../scripts/setup.mjs';
import { median, watchThread } from './thread';

declare module 'vitest' {
  interface ProvidedContext {
    /** How many times a page is slowed here to be as slow as on a cheap phone. */
    slowdown: number;
  }
}

/** How long a cheap phone takes for `fixedWork`, in ms. */
const phoneTime = 100;
const searches = 6;
const runs = 20;
/** The browser needs a few runs until it knows the work. */
const warmUp = 5;

/** Data, text and layout, in about the shares that the game has of them. Runs in the page. */
function fixedWork() {
  const pieces = Array.from({ length: 20_000 }, (_, i) => ({
    id: `p${i}`,
    name: '石矛',
    quantity: (i * 7) % 97,
  }));
  const known = new Map(pieces.map((piece) => [piece.id, piece]));
  const sorted = pieces.map(({ id }) => known.get(id)!).sort((one, other) => one.quantity - other.quantity);
  JSON.parse(JSON.stringify(sorted));
  const box = document.body.appendChild(document.createElement('div'));
  box.innerHTML = pieces
    .slice(0, 1000)
    .map(({ id }) => `<button>${id}</button>`)
    .join('');
  box.getBoundingClientRect();
  box.remove();
}

/** Finds once, for all figures, how much this machine must be slowed: the browser's rate isn't proportional. */
export default async function findSlowdown(project: TestProject) {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  const thread = await watchThread(page);
  let slowdown = 3;
  let took = 0;
  for (let search = 0; search < searches && Math.abs(took - phoneTime) > phoneTime * 0.05; search++) {
    if (took) slowdown = Math.max(1, (slowdown * phoneTime) / took);
    await thread.slowDown(slowdown);
    const times: number[] = [];
    for (let run = 0; run < runs; run++) times.push(await thread.busyDuring(() => page.evaluate(fixedWork)));
    took = median(times.slice(warmUp));
  }
  await browser.close();
  project.provide('slowdown', slowdown);
  console.log(
    `A page slowed ${slowdown.toFixed(1)} times: the fixed work takes ${took.toFixed(0)} ms, on a cheap phone ${phoneTime}.\n`,
  );
}
