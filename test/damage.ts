// biome-ignore lint/suspicious/noExplicitAny: a damaged record may hold anything.
type Anything = any;

const wrong = [
  null,
  '',
  '早已没有的名字',
  -1,
  0,
  1e300,
  0.5,
  true,
  false,
  [],
  {},
  [null],
  { x: 1 },
  '1000-13-45',
];

/** Always the same draws for the same number. */
export function dice(seed: number) {
  let state = seed * 2_654_435_761 + 1;
  return (below: number) => {
    state = (state * 48_271) % 2_147_483_647;
    return Math.abs(state) % below;
  };
}

/** Takes away or replaces a few fields somewhere in a record, and says which. */
export function damage(record: Anything, roll: (below: number) => number): string[] {
  return Array.from({ length: 1 + roll(4) }, () => {
    const path: string[] = [];
    let place = record;
    for (;;) {
      const names = Object.keys(place);
      if (!names.length) return '';
      const name = names[roll(names.length)];
      path.push(name);
      const inner = place[name];
      if (inner && typeof inner === 'object' && roll(3)) {
        place = inner;
        continue;
      }
      const instead = roll(wrong.length + 3);
      if (instead >= wrong.length) delete place[name];
      else place[name] = structuredClone(wrong[instead]);
      return `${path.join('.')} = ${instead >= wrong.length ? 'gone' : JSON.stringify(wrong[instead])}`;
    }
  });
}
