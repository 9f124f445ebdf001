import { host } from '../core/host';
import { reportError, sweepFloating } from '../core/messages';
import { session } from '../core/session';
import { mayLeave, whenSafe } from '../core/store';
import { listenToBackKey } from './backKey';
import { listenToFocus } from './focus';
import { listenToKeyboard } from './keyboard';
import { answerTap, closeView, getTop, isEntered, visibleViews } from './page';
import { composing } from './parts';
import { listenToBeside, listenToLeftOver } from './taps';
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
  listenToLeftOver();
  listenToFocus();
  listenToComposing();
  for (const kind of ['click', 'keydown', 'input', 'change'])
    document.addEventListener(kind, answerTap, true);
  for (const view of views) view.listen?.();
  listenToBeside();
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
