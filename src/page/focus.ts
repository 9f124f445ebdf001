/**
 * Where keys and screen readers stand. A drawing may take away what they stood on: then they go on beside it,
 * and from a closed window back to what opened it, never to the head of the page.
 */
import { session } from '../core/session';
import { noteFocus } from './slips';
import { readOut } from './voice';

/** Something that was pressed or in focus, and the way to it from there up to its window or the main screen. */
interface Spot {
  element: HTMLElement;
  path: { parent: Element; index: number }[];
  box: Element;
}

let last: Spot | null = null;
const openers = new WeakMap<Element, Spot>();

const control = 'button, a, input, select, textarea, [tabindex], main > *';
export const textField = 'input:not([type=range])';
/** No text field: on a phone it would bring up the keyboard. */
const pressable = 'button:enabled:not([tabindex="-1"]), a[tabindex="0"]';
/** Where keys and readers begin on a page, if not at its head. */
const beginning = '[data-focus]';

const isShown = (element: Element) =>
  !element.closest('[hidden], [inert]') && element.getClientRects().length > 0;

/**
 * Not only what is in focus: Safari gives none to a tapped button. Where a letter has pressed it, its block
 * will do: whoever plays by letters needs no frame around a button.
 */
function remember({ target, isTrusted }: Event): void {
  const element = target instanceof Element && target.closest<HTMLElement>(isTrusted ? control : 'main > *');
  // A tap beside a window lands on the main screen, and presses nothing.
  if (!element || element.matches('main')) return;
  const path: Spot['path'] = [];
  let box: Element = element;
  while (box.parentElement && !box.matches('#app > *')) {
    const parent = box.parentElement;
    path.push({ parent, index: [...parent.children].indexOf(box) });
    box = parent;
  }
  last = { element, path, box };
}

/**
 * A block of the main screen takes the focus only while it has it: old web views are silent about what a box
 * holds that has a name and could be in focus itself.
 */
function moveFocus(to: HTMLElement): void {
  if (!to.hasAttribute('tabindex') && to.matches('main > *')) {
    to.tabIndex = -1;
    to.addEventListener('blur', () => to.removeAttribute('tabindex'), { once: true });
  }
  const note = ({ timeStamp }: Event) => noteFocus(to, timeStamp);
  to.addEventListener('focus', note, { once: true });
  to.focus({ preventScroll: true });
  to.removeEventListener('focus', note);
}

/** Who goes on from the last button of a window begins again at its head, and isn't led back to that button. */
function leave({ key }: KeyboardEvent): void {
  if (key === 'Tab') last = null;
}

/** To call after what ignores a tap that was none. */
export function listenToFocus(): void {
  document.addEventListener('keydown', leave, true);
  for (const kind of ['click', 'focusin']) document.addEventListener(kind, remember, true);
}

/** What was pressed last has opened this window. */
export function keepOpener(box: Element): void {
  if (last && last.box !== box) openers.set(box, last);
}

const findShown = (element: Element, selector: string) =>
  [element as HTMLElement, ...element.querySelectorAll<HTMLElement>(selector)].find(
    (one) => one.matches(selector) && isShown(one),
  );

/** The thing itself, or the next beside it, or the one before, or what it stood in. */
function findNear({ element, path }: Spot): HTMLElement | undefined {
  if (isShown(element) && !element.matches(':disabled')) return element;
  const level = path.find(({ parent }) => isShown(parent));
  if (!level) return undefined;
  // With the last of a group goes the group. What stands beside that is of another kind.
  if (level.parent.matches('main > *, .win')) return level.parent as HTMLElement;
  // The foot of a window changes with the page above it.
  const page = level.parent.matches('.win-foot') && findShown(level.parent.parentElement!, beginning);
  if (page) return page;
  const siblings = [...level.parent.children];
  for (const sibling of [...siblings.slice(level.index), ...siblings.slice(0, level.index).reverse()]) {
    const found = findShown(sibling, beginning) ?? findShown(sibling, pressable);
    if (found) return found;
  }
  return level.parent.closest<HTMLElement>('[tabindex], main > *') ?? undefined;
}

/** What had the focus is gone, or can't be reached any more, or lies under what is on top. */
function hasLostFocus(top: HTMLElement): boolean {
  const { activeElement } = document;
  return !top.contains(activeElement) || !!activeElement!.closest('[hidden], [inert]');
}

/** Gives the focus a place on what lies on top. */
function regainFocus(top: HTMLElement): void {
  const seen = new Set<Spot>();
  let spot = last;
  while (spot && spot.box !== top && !seen.has(spot)) {
    seen.add(spot);
    spot = openers.get(spot.box) ?? null;
  }
  // Who has left a text field has put the keyboard away.
  const near = spot?.box === top && !spot.element.matches(textField) ? findNear(spot) : undefined;
  moveFocus(near ?? top);
}

/** Readers have to notice first, so many ms later, that a window is gone, or they don't say where one is now. */
const noticed = 200;

/**
 * After a drawing: keys and screen readers follow into what has just opened on top, or go on beside what is
 * gone, and then hear what has happened.
 */
export function lead(getTop: () => HTMLElement, isTopNew: boolean): void {
  // Whoever stays where he is hears it in this very frame: one more would cost as much again.
  if (!isTopNew && !hasLostFocus(getTop())) readOut();
  // Not before the frame is laid out, or it would be laid out twice.
  setTimeout(() => follow(getTop, isTopNew));
}

function follow(getTop: () => HTMLElement, isTopNew: boolean): void {
  const top = getTop();
  // Automatic fights open and close too quickly.
  const isCalm = session.stopAutoKillMonster;
  if (isCalm && !isTopNew && hasLostFocus(top)) {
    const goOn = () => {
      if (hasLostFocus(getTop())) regainFocus(getTop());
      readOut();
    };
    setTimeout(goOn, last?.box === top ? 0 : noticed);
    return;
  }
  if (isCalm && isTopNew) moveFocus(findShown(top, beginning) ?? top);
  readOut();
}
