/** Taps that don't press what they hit: they were meant for what lay there before, or close a window from beside. */
import { data } from '../core/record';
import { closeView, getTop, isBeside } from './page';

/** A tap beside a sheet closes it, and so does one on the game beside an open page. */
function closesFromBeside(target: Element): boolean {
  const top = getTop();
  if (top?.kind !== 'window' || top.noBack || top.keepsOpen || target.closest('.win:not([inert])'))
    return false;
  return top.form === 'sheet' || (isBeside() && target.closest('.screen') !== null);
}

/** Where the player is: the window on top, the world, the enemy. */
const getScene = () => [getTop(), data.world, data.battleMonster];

/** The button or field that a tap hits. A `data-whole` counts as one: its parts come under the thumb on purpose. */
const findPressed = (target: Element | null) =>
  target?.closest('[data-whole]') ?? target?.closest('button, a, input, select');

/** So soon after its last tap, in ms, and so near it, in px, a thumb taps on without a look. */
const tapsOn = { ms: 500, px: 30 };

/** The buttons in reach of a thumb that taps on, with their places. The steps miss none of which 15 px show. */
function findAround(x: number, y: number): Map<Element, DOMRect> {
  const steps = [-1, -0.5, 0, 0.5, 1].map((part) => part * tapsOn.px);
  const spots = steps.flatMap((right) => steps.map((down) => document.elementFromPoint(x + right, y + down)));
  const found = spots.map(findPressed).filter((button) => button != null);
  return new Map(found.map((button) => [button, button.getBoundingClientRect()]));
}

function readTap({ timeStamp, clientX, clientY, target }: MouseEvent) {
  const element = target as Element;
  return {
    timeStamp,
    clientX,
    clientY,
    pressed: findPressed(element),
    around: findAround(clientX, clientY),
    scene: getScene(),
    closes: element.matches('.win-close-title') || closesFromBeside(element),
  };
}
type Tap = ReturnType<typeof readTap>;

/** Whether a button lay on the spot of this tap at the last one, be it beneath another. */
function layThere(button: Element | null | undefined, { clientX, clientY }: Tap, { around }: Tap): boolean {
  const box = button && around.get(button);
  if (!box) return false;
  const { left, right, top, bottom } = box;
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** Whether a tap hits what wasn't to be seen on its spot at the last one: the last button may have covered it. */
const hitsNew = (tap: Tap, last: Tap) =>
  tap.pressed !== last.pressed && (!layThere(tap.pressed, tap, last) || layThere(last.pressed, tap, last));

/** Whether a tap was meant for what was there at the last one. Windows may close one after the other. */
function isLeftOver(tap: Tap, last: Tap): boolean {
  const isSoon = tap.timeStamp - last.timeStamp < tapsOn.ms;
  // Keys press at 0, 0.
  const isNear = Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY) < tapsOn.px;
  if (!isSoon || !isNear || (tap.closes && last.closes)) return false;
  const isElsewhere = tap.scene.some((part, i) => part !== last.scene[i]);
  return isElsewhere || hitsNew(tap, last);
}

/** The last tap that wasn't ignored. */
let heard: Tap | undefined;

function ignoreLeftOver(event: MouseEvent): void {
  const tap = readTap(event);
  // A button that is pressed by a script, as letter keys do, is always meant.
  if (event.isTrusted && heard && isLeftOver(tap, heard)) event.stopImmediatePropagation();
  else heard = tap;
}

/** Text fields open the keyboard, and others their list, before the tap is one. */
function keepClosed(event: MouseEvent): void {
  const isField = (event.target as Element).matches('input, select');
  if (isField && heard && isLeftOver(readTap(event), heard)) event.preventDefault();
}

export function listenToLeftOver(): void {
  document.addEventListener('mousedown', keepClosed, true);
  document.addEventListener('click', ignoreLeftOver, true);
  // Whoever moves on by key means the button that he has reached, however quickly.
  const moveOn = ({ key }: KeyboardEvent) => {
    if (key !== 'Enter' && key !== ' ') heard = undefined;
  };
  document.addEventListener('keydown', moveOn, true);
}

/** Whether the last press began beside the window: a mouse that marks a text may be let go there, too. */
let isPressedBeside = false;

/** Closes the top window by a tap beside it, which does nothing else. */
function closeFromBeside(event: Event): void {
  if (!isPressedBeside || !closesFromBeside(event.target as Element)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  closeView(getTop()!);
  // Whoever taps on in the window beneath means what he has seen there all the time; in the world it may begin a fight.
  if (getTop()) heard = undefined;
}

export function listenToBeside(): void {
  document.addEventListener(
    'pointerdown',
    ({ target }) => {
      isPressedBeside = closesFromBeside(target as Element);
    },
    true,
  );
  // In the capture phase, so that it doesn't close a window that the same tap opens.
  document.addEventListener('click', closeFromBeside, true);
}
