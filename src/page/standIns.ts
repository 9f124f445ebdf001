/**
 * Replacements for functions that the oldest web views lack, as far as the game needs them. Other files use
 * them as soon as they are loaded, so `main.ts` imports this one first; importing it puts them in place.
 */

declare global {
  interface Array<T> {
    findLast(suits: (item: T, place: number, list: T[]) => unknown): T | undefined;
    toReversed(): T[];
    toSorted(compare?: (one: T, other: T) => number): T[];
    toSpliced(start: number, removed?: number, ...added: T[]): T[];
  }
  interface ObjectConstructor {
    hasOwn(owner: object, field: PropertyKey): boolean;
  }
}

const lists = {
  at<T>(this: ArrayLike<T>, place: number): T | undefined {
    return this[place < 0 ? this.length + place : place];
  },
  findLast<T>(this: T[], suits: (item: T, place: number, list: T[]) => unknown): T | undefined {
    for (let place = this.length - 1; place >= 0; place--) {
      if (suits(this[place], place, this)) return this[place];
    }
  },
  toReversed<T>(this: T[]): T[] {
    return [...this].reverse();
  },
  toSorted<T>(this: T[], compare?: (one: T, other: T) => number): T[] {
    return [...this].sort(compare);
  },
  toSpliced<T>(this: T[], ...change: [number, number, ...T[]]): T[] {
    const copy = [...this];
    copy.splice(...change);
    return copy;
  },
};

const hasOwn = (owner: object, field: PropertyKey) =>
  Object.getOwnPropertyDescriptor(owner, field) !== undefined;

/** Copies plain data only: the game needs no more. */
function structuredClone(value: unknown): unknown {
  if (!value || typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(structuredClone);
  return Object.fromEntries(Object.entries(value).map(([field, entry]) => [field, structuredClone(entry)]));
}

function timeout(ms: number): AbortSignal {
  const controller = new AbortController();
  setTimeout(() => controller.abort(), ms);
  return controller.signal;
}

/** Adds the functions that are missing. Like the browser's own, they don't show up in loops. */
function lend(owner: object, missing: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(missing)) {
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true });
  }
}

lend(Array.prototype, lists);
lend(String.prototype, { at: lists.at });
lend(Object, { hasOwn });
lend(window, { structuredClone });
lend(AbortSignal, { timeout });

/** Hides inert parts from the Tab key, and shows them again before the next frame is drawn. */
function passOver({ key }: KeyboardEvent): void {
  if (key !== 'Tab') return;
  for (const { style } of document.querySelectorAll<HTMLElement>('[inert]')) {
    style.visibility = 'hidden';
    requestAnimationFrame(() => style.removeProperty('visibility'));
  }
}

// `inert` for browsers without it: the styles keep taps out, `aria-hidden` screen readers.
if (!('inert' in HTMLElement.prototype)) {
  document.addEventListener('keydown', passOver, true);
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert');
    },
    set(this: HTMLElement, isInert: boolean) {
      this.toggleAttribute('inert', isInert);
      // Removed, not set to "false": with that, these browsers would read out even what isn't drawn.
      if (isInert) this.setAttribute('aria-hidden', 'true');
      else this.removeAttribute('aria-hidden');
    },
  });
}

export {};
