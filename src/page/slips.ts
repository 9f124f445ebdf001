/**
 * Taps and presses that do nothing, on purpose: they were meant for what stood there a moment ago. Nothing
 * that attacks, spends or leaves shall happen because the page moved under a thumb.
 */
import { inBattle } from '../core/record';
import { session } from '../core/session';
import type { View } from './view';

type GetTop = () => View | undefined;
/** Whether a tap there closes what lies on top. */
type Closes = (target: Element) => boolean;

/** How far apart the taps of one row may be, in ms and px: two taps a second are one. */
const row = { ms: 650, px: 30 };
/** The same for presses of a key: who hears or sees where the focus is answers sooner. */
const quickKey = 350;
/** How long a thumb may go on to tap what has gone, in ms. */
const leftOver = 1000;
/** How long nobody can have seen what a fight gives way to, in ms. */
const unseen = 400;

/** Fights that follow each other by themselves count as one. */
const getFight = () => (session.stopAutoKillMonster ? inBattle() : 'automatic');
let fight: ReturnType<typeof getFight> = false;
let foughtUntil = Number.NEGATIVE_INFINITY;

/** To call with each drawing, whose time is that of taps. */
export function noteFight(now: number): void {
  if (fight && fight !== getFight()) foughtUntil = now;
  fight = getFight();
}

/** The button or field to which an element belongs. The map is one: it moves along with the player. */
const getControl = (element: Element) =>
  element.closest('label, .map-div') ?? element.closest('button, input, select, a') ?? element;

/** How far beside a button a tap may still press it, in px: browsers help a finger, and a pressed button shrinks. */
const edge = 16;

const liesAt = (control: Element, x: number, y: number) => {
  const { left, right, top, bottom } = control.getBoundingClientRect();
  return x > left - edge && x < right + edge && y > top - edge && y < bottom + edge;
};

/** Where and when a finger came down, and on what. */
interface Tap {
  x: number;
  y: number;
  at: number;
  control: Element;
  scene: ReturnType<GetTop> | 'automatic';
  closes: boolean;
  /** When its row last tapped what has gone since. */
  lost: number | null;
}

/**
 * Windows open and close under a thumb that taps quickly, and lists move. What it taps in the same row was
 * meant for what stood there before, for a second; but what starts a fight is safe until the thumb has rested.
 * Only who closes one window after the other is heard at once.
 */
function listenToThumbs(getTop: GetTop, closes: Closes): void {
  /** The last one of each thumb. */
  let taps: Tap[] = [];
  /** The finger that hasn't left yet: a tile that it holds may end the fight before. */
  let down: Tap | null = null;
  const getScene = () => (session.stopAutoKillMonster ? getTop() : 'automatic');
  const start = ({ timeStamp: at, target }: Event, { clientX: x, clientY: y }: MouseEvent | Touch): Tap => {
    const element = target as Element;
    return { x, y, at, control: getControl(element), scene: getScene(), closes: closes(element), lost: null };
  };
  const isNear = (one: Tap, other: Tap) => Math.hypot(one.x - other.x, one.y - other.y) < row.px;
  const hasGone = ({ x, y, control, scene }: Tap, tap: Tap) =>
    getScene() !== scene || (tap.control !== control && !liesAt(control, x, y));
  const check = (event: Event, tap: Tap) => {
    const last = taps.find((one) => isNear(one, tap) && tap.at - one.at < row.ms);
    if (last) tap.lost = hasGone(last, tap) && !(last.closes && tap.closes) ? last.at : last.lost;
    const needsRest = (event.target as Element).closest('[data-rest]') !== null;
    const isLeftOver = tap.lost !== null && (needsRest || tap.at <= tap.lost + leftOver);
    if (isLeftOver || tap.at < foughtUntil + unseen) event.stopImmediatePropagation();
  };
  const options = { capture: true, passive: true };
  document.addEventListener(
    'touchstart',
    (event) => {
      down = start(event, event.changedTouches[0]);
      check(event, down);
    },
    options,
  );
  document.addEventListener(
    'click',
    (event) => {
      // A key presses what is in focus, wherever that stands.
      if (!event.detail) return;
      const tap = down ?? start(event, event);
      down = null;
      check(event, tap);
      taps = [tap, ...taps.filter((one) => !isNear(one, tap))].slice(0, 2);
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

/** Before all else that listens to taps. */
export function listenToSlips(getTop: GetTop, closes: Closes): void {
  listenToThumbs(getTop, closes);
  document.addEventListener('click', checkKey, true);
}
