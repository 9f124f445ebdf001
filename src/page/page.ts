import { nothing, render } from 'lit-html';
import { leaveNoticed, reportError } from '../core/messages';
import { attachPage, close, isOpen, redraw } from '../core/screen';
import { session } from '../core/session';
import { keepOpener, lead } from './focus';
import { leaveLists } from './lists';
import { frame } from './parts';
import type { Look, View } from './view';
import { createVoice } from './voice';

interface Place {
  view: View;
  /** Stays for as long as the page, so that a list keeps its place. */
  box: HTMLElement;
  visible: boolean;
  /** Its title when it last opened. */
  title: string;
  /** What went wrong when it was last drawn: told once, not after every tap. */
  fault: string;
}

let places: Place[] = [];
/** Holds the blocks of the main screen. */
let main: HTMLElement;
let getLook: () => Look;
let asked = false;
/** Timer of the next drawing; 0 if none is waiting. */
let waiting = 0;
let drawnAt = 0;
/** Least time between two drawings, in ms. What a tap changes doesn't wait for it. */
let pause = 0;

const placeOf = (name: string) => places.find((place) => place.view.name === name);

function isVisible(view: View): boolean {
  if (view.shows) return view.shows();
  if (view.kind === 'block') return session.playing;
  if (!isOpen(view.name)) return false;
  const outer = view.inside ? placeOf(view.inside) : undefined;
  return !outer || isVisible(outer.view);
}

/** What shows now, in page order: the last one is on top. */
export const visibleViews = () => places.map(({ view }) => view).filter(isVisible);

/** Whether a view is a window or a dialogue. Other overlays only show something, and take no taps or keys. */
export const isEntered = ({ kind, shows }: View) => kind === 'window' || (kind === 'overlay' && !shows);

/** The window or dialogue that lies above all others. */
const findTop = () => places.findLast(({ view }) => isEntered(view) && isVisible(view));
export const getTop = () => findTop()?.view;

const twoColumns = globalThis.matchMedia?.('(min-width: 960px) and (min-height: 561px)');

/** Whether windows open beside the game instead of over it. The styles have the same condition. */
export const isBeside = () => session.playing && twoColumns.matches;

export function closeView(view: View): void {
  if (view.onClose) view.onClose();
  else close(view.name);
}

function ask(): void {
  if (asked) return;
  asked = true;
  const wait = drawnAt + pause - performance.now();
  if (wait > 0) waiting = window.setTimeout(drawNext, wait);
  else drawNext();
}

function drawNext(): void {
  waiting = 0;
  requestAnimationFrame(drawFrame);
}

/** Draws in the next frame, without waiting for `pause`. */
export function answerTap(): void {
  pause = 0;
  if (waiting) {
    clearTimeout(waiting);
    drawNext();
  } else ask();
}

function applyLook({ isNight, isBottomWin, pictureOpacity }: Look): void {
  const { classList, style } = document.documentElement;
  classList.toggle('night-mode', isNight);
  classList.toggle('bottom-win', isBottomWin);
  classList.toggle('playing', session.playing);
  style.setProperty('--picture-opacity', pictureOpacity);
}

/** Sets it only if it changes: browsers restyle the box each time, even if the value is the same. */
function setInert(box: HTMLElement, isInert: boolean): void {
  if (box.inert !== isInert) box.inert = isInert;
}

function drawFrame(): void {
  asked = false;
  const look = getLook();
  applyLook(look);
  pause = look.pause;

  // From the top down: what a full page covers isn't drawn until it shows again, and what lies under any window
  // takes no tap.
  let covered = false;
  let behind = !session.playing;
  let isAsked = false;
  const top = findTop();
  const isTopNew = top?.visible === false;
  const opened: Place[] = [];
  if (isTopNew) leaveNoticed();
  for (const place of [...places].reverse()) {
    const { view, box } = place;
    const visible = isVisible(view);
    const isNew = visible && !place.visible;
    if (visible !== place.visible) {
      place.visible = visible;
      box.hidden = !visible;
      if (!visible) leaveLists(view.name, box);
    }
    if (view.kind === 'block') setInert(box, behind);
    if (!visible) continue;
    if (view.kind === 'window') {
      setInert(box, isAsked || (behind && session.playing));
      box.classList.toggle('covered', covered);
    }
    if (view.kind === 'window' || view.asks) behind = true;
    if (view.asks) isAsked = true;
    if (!covered || (view.kind === 'block' && isBeside())) draw(place);
    if (isNew && isEntered(view)) opened.push(place);
    if (view.kind === 'window' && view.form !== 'sheet') covered = true;
  }
  main.classList.toggle('covered', covered && !isBeside());
  // After all drawings, so that the page is laid out once, and only if a window has to scroll.
  opened.forEach(arrive);
  drawnAt = performance.now();
  lead(() => findTop()?.box ?? main, isTopNew);
}

/** Scrolls a window that has just opened to its top, unless it keeps its place and has the same title as before. */
function arrive(place: Place): void {
  const { view, box } = place;
  keepOpener(box);
  const title = box.querySelector('h2')?.textContent ?? '';
  if (title !== place.title || !view.keepsPlace?.()) box.querySelector('.win-body')?.scrollTo(0, 0);
  place.title = title;
}

function draw(place: Place): void {
  const { view, box } = place;
  try {
    render(view.title === undefined ? view.draw() : framed(view), box);
    if (view.kind === 'window' && typeof view.title !== 'string') {
      box.setAttribute('aria-label', box.querySelector('h1, h2')?.textContent ?? '');
    }
    place.fault = '';
  } catch (error) {
    if (view.kind !== 'block') close(view.name);
    if (place.fault !== String(error)) reportError(error);
    place.fault = String(error);
  }
}

function framed(view: View) {
  const title = typeof view.title === 'function' ? view.title() : view.title!;
  return frame(title, () => closeView(view), view.draw(), view.foot?.() ?? nothing);
}

function createBox(view: View): HTMLElement {
  const box = document.createElement('section');
  box.hidden = true;
  if (view.kind !== 'block') box.tabIndex = -1;
  else if (view.scrolls && matchMedia('(pointer: fine)').matches) box.tabIndex = 0;
  box.className = view.name;
  if (view.label) box.setAttribute('aria-label', view.label);
  if (view.kind === 'window') {
    box.classList.add('win', view.form ?? 'page');
    box.setAttribute('role', 'dialog');
    if (typeof view.title === 'string') box.setAttribute('aria-label', view.title);
  }
  if (view.kind === 'overlay') box.classList.add('overlay');
  return box;
}

/** Creates the boxes of all views in page order, and from now on draws those that show. */
export function attach(views: readonly View[], app: HTMLElement, look: () => Look): void {
  getLook = look;
  main = document.createElement('main');
  main.className = 'screen';
  main.tabIndex = -1;
  app.replaceChildren(main, createVoice());
  places = views.map((view) => {
    const box = createBox(view);
    (view.kind === 'block' ? main : app).append(box);
    return { view, box, visible: false, title: '', fault: '' };
  });
  for (const query of [matchMedia('(prefers-color-scheme: dark)'), twoColumns]) {
    query.addEventListener('change', redraw);
  }
  attachPage(ask);
}
