import { host } from '../core/host';
import { reportError, sweepFloating } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { mayLeave, whenSafe } from '../core/store';
import { listenToBackKey } from './backKey';
import { listenToFocus } from './focus';
import { listenToKeyboard } from './keyboard';
import { answerTap, closeView, getTop, isBeside, isEntered, visibleViews } from './page';
import { composing } from './parts';
import { listenToTurns } from './turning';
import type { View } from './view';

const phones = /Mobile|Android|iPhone|iPad|iPod|BlackBerry|Windows Phone|SymbianOS|webOS|Opera Mini|IEMobile/;
const isMobile = () => phones.test(navigator.userAgent || navigator.vendor);

function offerToLeave(): void {
  const shell = host.shell();
  if (!shell) return;
  if (!mayLeave('是否确认退出游戏？为了避免存档损坏，建议3秒无操作再退出游戏')) return;
  whenSafe(() => shell.exit?.());
}

/** The back key of the phone, the right mouse button and Esc: leads back within what is on top, closes it, or offers to leave. */
export function clickBack4hide(): void {
  if (session.isDie) {
    host.reload();
    return;
  }
  answerTap();
  const top = getTop();
  if (!top || top.noBack) offerToLeave();
  else if (top.steps?.()) top.stepBack?.();
  else closeView(top);
}

const isTyping = (target: EventTarget | null) =>
  target instanceof Element && target.closest('input, textarea, select, [contenteditable]') !== null;

/** A letter key presses the button of the main screen that shows this letter, also under a dialogue. */
function onPcKeydown(event: KeyboardEvent): void {
  if (!/^[a-z]$/i.test(event.key) || event.ctrlKey || event.altKey || event.metaKey) return;
  if (!session.playing || isTyping(event.target)) return;
  if (visibleViews().some((view) => isEntered(view) && !view.asks)) return;
  const buttons = document.querySelectorAll<HTMLElement>(`[pc-click="${event.key.toUpperCase()}"]`);
  // Skips hidden buttons, such as commands that the large move pad has replaced.
  [...buttons].find((button) => button.getClientRects().length)?.click();
}

/** Whether the key belongs to a keyboard that still composes a word: Safari says so only by this number. */
const isComposing = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229;

/** Letters of an unfinished Chinese word are no input yet. When it is finished, Chromium sends no `input` event. */
function listenToComposing(): void {
  document.addEventListener(
    'input',
    (event) => {
      if ((event as InputEvent).isComposing) event.stopImmediatePropagation();
    },
    true,
  );
  document.addEventListener('compositionstart', ({ target }) => {
    composing.field = target;
  });
  document.addEventListener('compositionend', ({ target }) => {
    composing.field = null;
    target?.dispatchEvent(new Event('input', { bubbles: true }));
  });
}

/** A tap beside a sheet closes it, and so does one on the game beside an open page. */
function closesFromBeside(target: Element): boolean {
  const top = getTop();
  if (top?.kind !== 'window' || top.noBack || top.keepsOpen || target.closest('.win:not([inert])'))
    return false;
  return top.form === 'sheet' || (isBeside() && target.closest('.screen') !== null);
}

/** Where the player is: the window on top, the world, the enemy. */
const getScene = () => [getTop(), data.world, data.battleMonster];

/** The button that a tap hits. A `data-whole` counts as one: its parts come under the thumb on purpose. */
const findPressed = (target: Element | null) =>
  target?.closest('[data-whole]') ?? target?.closest('button, a');

function readTap({ timeStamp, clientX, clientY, detail, target }: MouseEvent) {
  const element = target as Element;
  const pressed = findPressed(element);
  return {
    timeStamp,
    clientX,
    clientY,
    isKey: !detail,
    pressed,
    box: (pressed ?? element).getBoundingClientRect(),
    scene: getScene(),
    closes: element.matches('.win-close-title') || closesFromBeside(element),
  };
}
type Tap = ReturnType<typeof readTap>;

/** Whether the button that a tap hit is no longer there. */
const hasLeft = ({ clientX, clientY, isKey, pressed }: Tap) =>
  isKey
    ? !pressed?.getClientRects().length
    : findPressed(document.elementFromPoint(clientX, clientY)) !== pressed;

const isWithin = ({ clientX, clientY }: Tap, { left, right, top, bottom }: DOMRect) =>
  clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;

/** Whether a tap hits what has come to lie in the place of the last one's button; all else was there before. */
const hitsNext = (tap: Tap, last: Tap) =>
  tap.pressed !== last.pressed && (last.isKey || isWithin(tap, last.box)) && hasLeft(last);

/** So soon after its last tap, in ms, and so near it, in px, a thumb taps on without a look. */
const tapsOn = { ms: 500, px: 30 };

/** Whether a tap was meant for what was there at the last one. Windows may close one after the other. */
function isLeftOver(tap: Tap, last: Tap): boolean {
  const isSoon = tap.timeStamp - last.timeStamp < tapsOn.ms;
  // Keys press at 0, 0.
  const isNear = Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY) < tapsOn.px;
  if (!isSoon || !isNear || (tap.closes && last.closes)) return false;
  const isElsewhere = tap.scene.some((part, i) => part !== last.scene[i]);
  return isElsewhere || hitsNext(tap, last);
}

/** The last tap that wasn't ignored. */
let heard: Tap | undefined;

function ignoreLeftOver(event: MouseEvent): void {
  const tap = readTap(event);
  // A button that is pressed by a script, as letter keys do, is always meant.
  if (event.isTrusted && heard && isLeftOver(tap, heard)) event.stopImmediatePropagation();
  else heard = tap;
}

/** Whoever moves on by key means the button that he has reached, however quickly. */
function moveOn({ key }: KeyboardEvent): void {
  if (key === 'Tab') heard = undefined;
}

/** Whether the last press began beside the window: a mouse that marks a text may be let go there, too. */
let isPressedBeside = false;

/** Closes the top window by a tap beside it, which does nothing else. */
function closeFromBeside(event: Event): void {
  if (!isPressedBeside || !closesFromBeside(event.target as Element)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  closeView(getTop()!);
  // What was tapped there has been in sight all the time: whoever taps it once more means it.
  heard = undefined;
}

/** Links and buttons in texts carry no code: their class names the action, their data attributes say with what. */
function listenToTexts(views: readonly View[]): void {
  const taps: NonNullable<View['taps']> = Object.assign({}, ...views.map((view) => view.taps));
  const names = Object.keys(taps);
  const tap = (event: Event) => {
    const link = (event.target as Element).closest<HTMLElement>(names.map((name) => `.${name}`).join());
    const name = names.find((one) => link?.classList.contains(one));
    if (!link || !name) return;
    event.preventDefault();
    event.stopPropagation();
    taps[name](link.dataset);
  };
  if (!names.length) return;
  // In the capture phase, before the row that holds the text reacts to the tap.
  document.addEventListener('click', tap, true);
  document.addEventListener(
    'keydown',
    (event) => {
      if (event.key === 'Enter' && (event.target as Element).matches('a[role=button]')) tap(event);
    },
    true,
  );
}

/** A held key acts once: the system repeats it thirty times a second, and each 探索 takes half an hour. */
function ignoreHeldKey(event: KeyboardEvent): void {
  if (!event.repeat || isTyping(event.target) || !/^([a-z]|Enter|Escape)$/i.test(event.key)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

export function listen(views: readonly View[]): void {
  document.addEventListener('keydown', ignoreHeldKey, true);
  // Before all others that listen to taps.
  document.addEventListener('click', ignoreLeftOver, true);
  document.addEventListener('keydown', moveOn, true);
  listenToFocus();
  listenToComposing();
  for (const kind of ['click', 'keydown', 'input', 'change'])
    document.addEventListener(kind, answerTap, true);
  for (const view of views) view.listen?.();
  document.addEventListener(
    'pointerdown',
    ({ target }) => {
      isPressedBeside = closesFromBeside(target as Element);
    },
    true,
  );
  // In the capture phase, so that it doesn't close a window that the same tap opens.
  document.addEventListener('click', closeFromBeside, true);
  listenToTexts(views);
  window.addEventListener('error', ({ error }) => error && reportError(error));
  window.addEventListener('unhandledrejection', ({ reason }) => reportError(reason));
  host.every(sweepFloating, 200);
  listenToBackKey(clickBack4hide);
  listenToKeyboard();
  listenToTurns();
  if (isMobile()) return;
  document.documentElement.classList.add('pc-mode');
  document.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    clickBack4hide();
  });
  document.addEventListener('keydown', onPcKeydown);
  document.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || isComposing(event)) return;
    if (isTyping(event.target)) (event.target as HTMLElement).blur();
    clickBack4hide();
  });
}
