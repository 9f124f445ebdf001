import type { Page } from 'playwright-core';
import { watchThread } from './thread';

/** How long a cheap phone takes for `fixedWork`, in ms. */
const phoneTime = 100;
const runs = 40;
/** The browser needs a few runs until it knows the work. */
const warmUp = 10;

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

/**
 * How many times longer than this machine a cheap phone takes. Measured anew for each scene, for machines have better
 * and worse minutes. What else runs there slows this work more than the game, which would then seem too quick: the
 * quickest quarter of the runs tells what the machine can do.
 */
export async function findSlowness(scene: Page): Promise<number> {
  const context = await scene.context().browser()!.newContext();
  const page = await context.newPage();
  const thread = await watchThread(page);
  const times: number[] = [];
  for (let run = 0; run < runs; run++) times.push(await thread.busyDuring(() => page.evaluate(fixedWork)));
  await context.close();
  const known = times.slice(warmUp).sort((one, other) => one - other);
  return phoneTime / known[Math.floor(known.length / 4)];
}
