/** How long a cheap phone takes for `fixedWork`, in ms. */
const phoneTime = 35;

/** Data and text, as the game works with them, in pieces that leave little to tidy up. Runs in the page, too. */
export function fixedWork() {
  for (let round = 0; round < 5; round++) {
    const pieces = Array.from({ length: 3000 }, (_, i) => ({
      id: `p${i}`,
      name: '石矛',
      quantity: (i * 7) % 97,
    }));
    const known = new Map(pieces.map((piece) => [piece.id, piece]));
    const sorted = pieces.map(({ id }) => known.get(id)!).sort((one, other) => one.quantity - other.quantity);
    JSON.parse(JSON.stringify(sorted));
  }
}

/**
 * How many times longer than this machine a cheap phone takes, given what `fixedWork` has just taken here. Machines
 * have better and worse moments, and so has each core: ask right before what is measured, and on the same thread.
 */
export const getSlowness = (time: number) => phoneTime / time;
