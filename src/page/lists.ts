/** Lists that keep still under the thumb, however often they are drawn, and cost little, however long they are. */
import { html, nothing } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { repeat } from 'lit-html/directives/repeat.js';
import { host } from '../core/host';
import { redraw } from '../core/screen';
import { listPart } from './listPart';

/** List → the names of its things in their places, and the `scene` for which they were laid out. */
const layouts = new Map<string, { names: unknown[]; scene: string }>();

/**
 * Keeps things in their places while a list changes, so that none moves under the thumb. A thing that is gone
 * leaves its place empty (null), or to the next one of the same name; new things come last. The list is laid
 * out anew when its view opens, and when `scene` changes. The second list of a view is called `view：list`.
 */
export function keepPlaces<Thing>(
  view: string,
  things: readonly Thing[],
  getName: (thing: Thing) => string,
  scene = '',
): (Thing | null)[] {
  const last = layouts.get(view);
  const names = last?.scene === scene ? last.names : [];
  const waiting = new Map<unknown, Thing[]>();
  for (const thing of things) {
    const name = getName(thing);
    const same = waiting.get(name);
    if (same) same.push(thing);
    else waiting.set(name, [thing]);
  }
  const kept = names.map((name) => waiting.get(name)?.shift() ?? null);
  const placed = new Set<Thing | null>(kept);
  const added = things.filter((thing) => !placed.has(thing));
  layouts.set(view, { names: [...names, ...added.map(getName)], scene });
  return [...kept, ...added];
}

/** The same for cards: one whose thing is gone stays, and can say what became of it. */
export function keepCards<Thing>(view: string, things: readonly Thing[]): Thing[] {
  const last = (layouts.get(view)?.names ?? []) as Thing[];
  const names = [...new Set([...last, ...things])];
  layouts.set(view, { names, scene: '' });
  return names;
}

/** After so many ms without a tap, the player looks again before he taps. */
const rest = 1500;
const closings = new Map<string, number>();

/** Like `keepPlaces`, for lists where a wrong tap does no harm: the gaps close once the player stops tapping. */
export function keepPlacesAwhile<Thing>(
  view: string,
  things: readonly Thing[],
  getName: (thing: Thing) => string,
): (Thing | null)[] {
  const placed = keepPlaces(view, things, getName);
  host.cancel(closings.get(view) ?? 0);
  if (placed.includes(null)) {
    const close = () => {
      layouts.delete(view);
      redraw();
    };
    closings.set(view, host.later(close, rest));
  }
  return placed;
}

/** Items that a long list draws at first; each time that its end comes near, it draws twice as many. */
const firstItems = 24;
/** View → list → how many of its items are drawn so far. */
const drawn = new Map<string, Map<string, number>>();
/** Called with the mark at the end of a list, and without one when that has gone. */
type Watch = (end?: Element) => void;
/** List → what watches its end. It stays the same while the list doesn't grow, or each drawing would begin anew. */
const watches = new Map<string, { count: number; watch: Watch }>();

function closeGaps(view: string): void {
  for (const list of layouts.keys()) if (list.split('：')[0] === view) layouts.delete(list);
}

/** Begins the lists of a view anew, without gaps: they are drawn as when they were first opened. */
export function shortenLists(view: string): void {
  closeGaps(view);
  drawn.get(view)?.clear();
}

/** The lists of a window that has just opened are whole again once the player scrolls. */
const showRest = ({ currentTarget }: Event) => (currentTarget as Element).classList.remove('as-left');

/**
 * To call when a view closes. Its lists stay as long as they are, so that it opens where the player left it, at first
 * with no more than he saw. Browsers without `content-visibility` would lay out all of them, so there they are
 * shortened.
 */
export function leaveLists(view: string, box: Element): void {
  closeGaps(view);
  if (!CSS.supports('content-visibility', 'hidden')) {
    const lists = drawn.get(view);
    for (const [key, count] of lists ?? []) lists!.set(key, Math.min(count, firstItems * 2));
  }
  box.classList.add('as-left');
  box.addEventListener('scroll', showRest, { capture: true, once: true });
}

/** Draws twice as many of the list as soon as its end comes near. */
function watchEnd(lists: Map<string, number>, key: string, count: number): Watch {
  const known = watches.get(key);
  if (known?.count === count) return known.watch;
  let watcher: IntersectionObserver | undefined;
  const watch: Watch = (end) => {
    watcher?.disconnect();
    if (!end) return;
    watcher = new IntersectionObserver((entries) => {
      if (!entries.some((entry) => entry.isIntersecting)) return;
      lists.set(key, count * 2);
      redraw();
    });
    watcher.observe(end);
  };
  watches.set(key, { count, watch });
  return watch;
}

/** The part of a list that is drawn so far, and the mark at its end. */
function getStart<Item>(view: string, list: readonly Item[], key: string, first: number) {
  const lists = drawn.get(view) ?? new Map<string, number>();
  drawn.set(view, lists);
  const count = lists.get(key) ?? first;
  const end =
    count < list.length ? html`<i class="near-end" ${ref(watchEnd(lists, key, count))}></i>` : nothing;
  return { start: list.slice(0, count), end };
}

interface ListLook<Item> {
  /** Its own name, where a window has several lists. */
  key?: string;
  /** How many items are drawn at once: fewer if they are large; in columns a multiple of 12, to fill all rows. */
  first?: number;
  /** An item that may be marked from elsewhere than the list is drawn wherever it stands. */
  marked?: Item;
}

/**
 * A list that may be long: what is in view is drawn first, the rest as the player gets there, in parts that cost
 * nothing while they are out of sight. `view` is the window in which it stands; its box needs `position: relative`.
 */
export function longList<Item>(
  view: string,
  list: readonly Item[],
  draw: (item: Item, index: number) => unknown,
  { key = view, first = firstItems, marked }: ListLook<Item> = {},
) {
  const { start, end } = getStart(view, list, key, first);
  const size = Math.min(first, firstItems);
  const parts = Array.from({ length: Math.ceil(start.length / size) }, (_, part) => {
    const before = part * size;
    const items = start.slice(before, before + size);
    const drawItems = () => items.map((item, index) => draw(item, before + index));
    const isMarked = items.some((item) => item === marked);
    return html`<div class="list-part">${listPart(items, drawItems, !part, isMarked)}</div>`;
  });
  return html`${parts}${end}`;
}

/**
 * The same for a log, its newest line first. `written` is how many lines there ever were: it numbers the lines,
 * so that a new one moves the others without drawing them anew.
 */
export function longLog(
  view: string,
  lines: readonly string[],
  written: number,
  draw: (line: string, index: number) => unknown,
) {
  const { start, end } = getStart(view, lines, `${view}：log`, firstItems);
  return html`<div class="long-log">${repeat(start, (_, index) => written - index, draw)}${end}</div>`;
}
