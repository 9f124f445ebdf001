/**
 * Ignores taps and key presses that were meant for what stood there a moment ago, so that nothing attacks,
 * spends or leaves because the page moved under a thumb.
 */
import { inBattle } from '../core/record';
import { session } from '../core/session';
import type { View } from './view';

type GetTop = () => View | undefined;
/** Whether a tap there closes what lies on top. */
type Closes = (target: Element) => boolean;

/** Taps that are less apart than this, in ms and px, form a series: the thumb taps on without looking. */
const series = { ms: 650, px: 30 };
/** How far, in px, a button may move and still be where it was: its numbers grow and shrink. */
const slack = 8;
/** A key press so few ms after the focus has moved was meant for the element before. */
const quickKey = 350;
/** How long, in ms, the taps of a series are ignored after their target has gone. */
const leftOver = 1000;
/** How long, in ms, all taps are ignored after an ambush or the end of a fight: nobody can have seen yet what shows now. */
const unseen = 400;

/** Whether there is a fight. What the game fights by itself is one, however many enemies that takes. */
const getFight = () =>
  session.stopAutoKillMonster && session.autoBattle === null ? inBattle() : 'automatic';
let fight: ReturnType<typeof getFight> = false;
/** Whether the player has just ended an automatic attack. */
let isEnding = false;
let surprisedAt = Number.NEGATIVE_INFINITY;

/** Whether nobody can have seen coming what there is now. */
function isSurprise(last: typeof fight): boolean {
  if (fight === last || fight === 'automatic') return false;
  const isOver = !fight;
  const isAmbush = !last && !session.isSought;
  // The tap that was to stop the attack would strike once more, at the very moment of danger.
  const stoppedByItself = last === 'automatic' && !isEnding;
  return isOver || isAmbush || stoppedByItself;
}

/** Notes when a fight surprises the player. To call at each drawing, with its time. */
export function noteFight(now: number): void {
  const last = fight;
  fight = getFight();
  if (isSurprise(last)) surprisedAt = now;
  isEnding = false;
}

/** The button or field to which an element belongs. The map is one: it moves along with the player. */
const getControl = (element: Element) =>
  element.closest('label, .map-div') ?? element.closest('button, input, select, a') ?? element;

/**
 * What a button says, but for its numbers, which change with each tap: with other words it does something else. Those
 * with `data-steady` do the same whatever they say: a step names what lies ahead, a weapon its strength, a tree the axe
 * at hand. So does the only button of a dialogue, which goes on.
 */
const getWords = (control: Element) =>
  control.matches('[data-steady], .overlay button, :not(button)')
    ? ''
    : control.textContent!.replace(/[\d.]/g, '');

interface Spot {
  x: number;
  y: number;
}

const getMiddle = (control: Element): Spot => {
  const { left, right, top, bottom } = control.getBoundingClientRect();
  return { x: (left + right) / 2, y: (top + bottom) / 2 };
};

const liesWithin = (px: number, one: Spot, other: Spot) => Math.hypot(one.x - other.x, one.y - other.y) < px;

/** Where and when a finger came down, and on what. */
interface Tap extends Spot {
  at: number;
  control: Element;
  words: string;
  /** Where the control had its middle, which stays when a pressed button shrinks. */
  middle: Spot;
  /** The window or dialogue that lay on top. */
  scene: ReturnType<GetTop> | 'automatic';
  closes: boolean;
  /** When its series last tapped something that has gone since. */
  lost: number | null;
}

/**
 * Windows open and close under a thumb that taps quickly, lists move, and buttons change their words. When the target
 * of a tap has gone, the further taps of its series are ignored for a second, and those that may start a fight
 * (`data-rest`) until the thumb has rested. But closing one window after the other works at once.
 */
function listenToThumbs(getTop: GetTop, closes: Closes): void {
  /** The last one of each thumb. */
  let taps: Tap[] = [];
  /** The tap of a finger that is still down, as it began: the tile that it holds may end the fight meanwhile. */
  let down: Tap | null = null;
  const getScene = () => (session.stopAutoKillMonster ? getTop() : 'automatic');
  const toTap = ({ timeStamp: at, target, clientX: x, clientY: y }: MouseEvent): Tap => {
    const control = getControl(target as Element);
    const looks = { words: getWords(control), middle: getMiddle(control) };
    return { x, y, at, control, ...looks, scene: getScene(), closes: closes(target as Element), lost: null };
  };
  const isNear = (one: Tap, other: Tap) => liesWithin(series.px, one, other);
  /** Whether what was tapped last has become something else, has been covered, or has made way for another button. */
  const hasGone = (last: Tap, tap: Tap) => {
    if (getScene() !== last.scene || last.control.closest('[inert]')) return true;
    if (tap.control === last.control) return tap.words !== last.words;
    return !liesWithin(slack, getMiddle(last.control), last.middle);
  };
  /** When the series of a tap last lost its target; null while it hasn't. */
  const findLoss = (tap: Tap) => {
    const last = taps.find((one) => isNear(one, tap) && tap.at - one.at < series.ms);
    if (!last) return tap.lost;
    return hasGone(last, tap) && !(last.closes && tap.closes) ? last.at : last.lost;
  };
  const isSlip = ({ at, lost, closes: wouldClose }: Tap, target: Element) => {
    const needsRest = target.closest('[data-rest]') !== null;
    const isLeftOver = lost !== null && (needsRest || at <= lost + leftOver);
    // Pressed in a window and let go beside it: a mouse that marks a text.
    const isStray = closes(target) && !wouldClose;
    return isLeftOver || isStray || at < surprisedAt + unseen;
  };
  /** To call at each event of a tap, for much may change while the finger is down. */
  const check = (event: Event, tap: Tap) => {
    tap.lost = findLoss(tap);
    if (!isSlip(tap, event.target as Element)) return;
    event.stopImmediatePropagation();
    // Or a field would come into focus, and the keyboard with it, and a box would be ticked.
    if (event.type !== 'touchstart') event.preventDefault();
  };
  const checkPress = (event: Event) => void (down && check(event, down));
  document.addEventListener(
    'pointerdown',
    (event) => {
      down = toTap(event);
    },
    true,
  );
  // Before the click a tile begins to act, as long as it is held, and a field comes into focus.
  document.addEventListener('touchstart', checkPress, { capture: true, passive: true });
  document.addEventListener('mousedown', checkPress, true);
  document.addEventListener(
    'click',
    (event) => {
      isEnding = (event.target as Element).closest('.stop-auto-battle') !== null;
      // A click without `detail` comes from a key, which presses what is focused, wherever that stands.
      if (!event.detail) return;
      const tap = down ?? toTap(event);
      down = null;
      check(event, tap);
      taps = [tap, ...taps.filter((one) => !isNear(one, tap))].slice(0, 2);
    },
    true,
  );
}

/** The element that the page itself has focused last, and when. */
const moved: { to: Element | null; at: number } = { to: null, at: 0 };
export const noteFocus = (to: Element, at: number): void => void Object.assign(moved, { to, at });

/**
 * Ignores a key press on an element that the page has only just focused: it was meant for the one before. What may
 * start a fight waits until the key has rested.
 */
function checkKey(event: MouseEvent): void {
  const { detail, isTrusted, target, timeStamp } = event;
  if (detail || !isTrusted || target !== moved.to) return;
  if (timeStamp - moved.at >= (moved.to!.matches('[data-rest]') ? leftOver : quickKey)) return;
  moved.at = timeStamp;
  event.stopImmediatePropagation();
}

/** To call before everything else that listens to taps. */
export function listenToSlips(getTop: GetTop, closes: Closes): void {
  listenToThumbs(getTop, closes);
  document.addEventListener('click', checkKey, true);
}
