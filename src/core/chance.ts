/** All rules draw their random numbers from here, so that a test can set them. */
let draw: () => number = Math.random;

export function setChance(source: () => number): void {
  draw = source;
}

/** A whole number from min to max, both included; 1 to 100 by default, so `randomNum() <= p` is p percent. */
export function randomNum(min = 1, max = 100): number {
  return Math.floor(draw() * (max - min + 1) + min);
}

/** One element of the list; nothing from an empty one. */
export function getRandom<T>(list: readonly T[]): T | undefined {
  return list.length ? list[randomNum(0, list.length - 1)] : undefined;
}

/** Several elements in the order drawn: each place of the list at most once, unless `canRepeat`. */
export function getRandoms<T>(list: readonly T[], count: number, canRepeat = false): T[] {
  if (!list.length) return [];
  if (canRepeat) return Array.from({ length: Math.max(0, count) }, () => getRandom(list) as T);
  const rest = [...list];
  const drawn: T[] = [];
  while (drawn.length < count && rest.length) drawn.push(...rest.splice(randomNum(0, rest.length - 1), 1));
  return drawn;
}

/** Shuffles the list in place. */
export function derangedArray<T>(list: T[]): T[] {
  for (let i = list.length; i > 0; i--) {
    const j = randomNum(0, i - 1);
    [list[i - 1], list[j]] = [list[j], list[i - 1]];
  }
  return list;
}
