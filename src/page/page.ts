import { nothing, render } from 'lit-html';
import { reportError } from '../core/messages';
import { conf } from '../core/record';
import { attachPage, close, isOpen, takeStale } from '../core/screen';
import { session } from '../core/session';
import { frame } from './parts';
import type { View } from './view';

interface Place {
  view: View;
  /** Stays for as long as the page, so that a list keeps its place. */
  box: HTMLElement;
  visible: boolean;
  stale: boolean;
}

let places: Place[] = [];
let asked = false;
let touched = false;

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

export function closeView(view: View): void {
  if (view.onClose) view.onClose();
  else close(view.name);
}

function ask(): void {
  if (asked) return;
  asked = true;
  requestAnimationFrame(drawFrame);
}

/** A tap may have changed anything that the player sees; rules only name what time changes. */
export function touch(): void {
  touched = true;
  ask();
}

function drawFrame(): void {
  asked = false;
  const stale = new Set(takeStale());
  for (const place of places) {
    const { name, follows = [] } = place.view;
    if (touched || stale.has(name) || follows.some((other) => stale.has(other))) place.stale = true;
  }
  touched = false;

  // From the top down: what a full page covers is drawn when it comes to light again.
  let covered = false;
  for (const place of places.toReversed()) {
    const { view } = place;
    const visible = isVisible(view);
    if (visible !== place.visible) {
      place.visible = visible;
      place.box.hidden = !visible;
    }
    if (visible && place.stale && !covered) draw(place);
    if (visible && view.kind === 'window' && view.form !== 'sheet') covered = true;
  }
  const main = document.querySelector<HTMLElement>('.main')!;
  main.inert = !session.playing || places.some(({ view, visible }) => visible && view.kind === 'window');
}

function draw(place: Place): void {
  place.stale = false;
  const { view, box } = place;
  try {
    render(view.title === undefined ? view.draw() : framed(view), box);
  } catch (error) {
    if (view.kind !== 'block') close(view.name);
    reportError(error);
  }
}

function framed(view: View) {
  const title = typeof view.title === 'function' ? view.title() : view.title!;
  return frame(title, () => closeView(view), view.draw(), view.foot?.() ?? nothing);
}

function createBox(view: View): HTMLElement {
  const box = document.createElement('section');
  box.hidden = true;
  box.className = view.name;
  if (view.kind === 'window') {
    box.classList.add('win', view.form ?? 'page');
    box.setAttribute('role', 'dialog');
    if (typeof view.title === 'string') box.setAttribute('aria-label', view.title);
  }
  if (view.kind === 'overlay') box.classList.add('overlay');
  return box;
}

/** Puts every view into its place and draws from now on whatever is stale. */
export function attach(views: readonly View[], app: HTMLElement): void {
  const main = document.createElement('main');
  main.className = 'main';
  app.replaceChildren(main);
  places = views.map((view) => {
    const box = createBox(view);
    (view.kind === 'block' ? main : app).append(box);
    return { view, box, visible: false, stale: true };
  });
  attachPage(ask);
}

/** What the player chose for the whole page: night colours, and where windows are closed. */
export function applyLook(): void {
  document.documentElement.classList.toggle('night-mode', Boolean(conf.darkModel));
  document.documentElement.classList.toggle('bottom-win', Boolean(conf.isBottomWin));
}
