/**
 * Taps and presses that do nothing, on purpose: they were meant for what stood there a moment ago. Nothing
 * that attacks, spends or leaves shall happen because the page moved under a thumb.
 */
import { host } from '../core/host';
import type { View } from './view';

type GetTop = () => View | undefined;
type GetRisk = () => string | undefined;

/**
 * How long and how far apart taps of one row may be, in ms and px: two taps a second are one. Whoever taps the
 * same thing again and again keeps his pace, be it as slow as `pace`, or a little slower. `left` is how long some
 * taps may be left over.
 */
const quick = { ms: 550, px: 30, left: 600, pace: 600, slower: 1.3 };
/** The same for presses of a key: who hears or sees where the focus is answers sooner. */
const quickKey = 350;

/** The button or field that a point of the page belongs to. */
const getControl = (target: EventTarget | null) => {
  const element = target as Element | null;
  return element?.closest('label') ?? element?.closest('button, input, select, a') ?? element;
};

/**
 * Windows open and close under a thumb that taps quickly, and lists move. What it taps in the same row was
 * meant for what stood there before. Only × after × closes one window after the other. A fight, and what is
 * marked `data-rest`, may cost the character: it is safe until the thumb has rested.
 */
function listenToThumb(getTop: GetTop, getRisk: GetRisk): void {
  let last = { x: 0, y: 0, at: 0, pace: 0, top: getTop(), risk: getRisk(), control: getControl(null) };
  let slipsUntil = 0;
  /** What showed when the finger came down: a tile that it holds may end the fight before it has left. */
  let touched: { risk?: string } | null = null;
  const isClose = (target: EventTarget | null) =>
    (target as Element | null)?.closest('.win-close-title') != null;
  const hasGone = () =>
    getTop() !== last.top || getControl(document.elementFromPoint(last.x, last.y)) !== last.control;
  const needsRest = (target: EventTarget | null) =>
    getRisk() !== last.risk || (target as Element | null)?.closest('[data-rest]');
  const check = (event: Event, { clientX: x, clientY: y }: MouseEvent | Touch) => {
    const at = event.timeStamp;
    const longest = Math.max(quick.ms, last.pace * quick.slower);
    const isInRow = at - last.at < longest && Math.hypot(x - last.x, y - last.y) < quick.px;
    if (!isInRow) slipsUntil = 0;
    else if (hasGone() && !(isClose(last.control) && isClose(event.target)))
      slipsUntil = Math.max(slipsUntil, needsRest(event.target) ? Number.POSITIVE_INFINITY : at + quick.left);
    if (touched && touched.risk !== getRisk()) slipsUntil = Number.POSITIVE_INFINITY;
    const isSlip = at < slipsUntil;
    if (isSlip) event.stopImmediatePropagation();
    return isSlip;
  };
  const options = { capture: true, passive: true };
  document.addEventListener(
    'touchstart',
    (event) => {
      touched = { risk: getRisk() };
      check(event, event.touches[0]);
    },
    options,
  );
  document.addEventListener(
    'click',
    (event) => {
      // A key presses what is in focus, wherever that stands.
      if (!event.detail) return;
      const isSlip = check(event, event);
      touched = null;
      const { clientX: x, clientY: y, timeStamp: at, target } = event;
      const control = getControl(target);
      const wait = at - last.at;
      const pace = control === last.control && wait <= quick.pace ? wait : 0;
      last = { x, y, at, pace: isSlip ? last.pace : pace, top: getTop(), risk: getRisk(), control };
    },
    true,
  );
}

/** What the page has put into focus by itself, and when. */
const moved: { to: Element | null; at: number } = { to: null, at: 0 };
export const noteFocus = (to: Element, at: number): void => void Object.assign(moved, { to, at });

/** Whoever presses a key again and again meant what had the focus before. */
function checkKey(event: MouseEvent): void {
  const { detail, isTrusted, target, timeStamp } = event;
  if (detail || !isTrusted || target !== moved.to || timeStamp - moved.at > quickKey) return;
  moved.at = timeStamp;
  event.stopImmediatePropagation();
}

/** How long after something has gone by itself a tap may still have been meant for it, in ms. */
const late = 500;
/** What goes by itself: when it was last seen, and whether it has gone. */
let passing = { at: Number.NEGATIVE_INFINITY, isGone: () => false };

/** Says, each time that it is drawn, that something may go by itself under a thumb that is on its way to it. */
export function notePassing(isGone: () => boolean): void {
  passing = { at: host.uptime(), isGone };
}
/** The thumb has reached it: the next tap is meant for what stands there then. */
export function forgetPassing(): void {
  passing.at = Number.NEGATIVE_INFINITY;
}

function checkPassing(event: MouseEvent): void {
  if ((event.target as Element).closest('[data-quiet]')) return;
  if (host.uptime() - passing.at < late && passing.isGone()) event.stopImmediatePropagation();
}

/**
 * Before all else that listens to taps. `getTop` says what lies on top, `getRisk` in what a tap may cost the
 * character now, whatever lies above it.
 */
export function listenToSlips(getTop: GetTop, getRisk: GetRisk): void {
  listenToThumb(getTop, getRisk);
  for (const check of [checkKey, checkPassing]) document.addEventListener('click', check, true);
}
