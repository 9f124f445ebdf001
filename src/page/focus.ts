/**
 * Keeps the focus of keyboards and screen readers in its place. If a drawing removes the focused element, the
 * one beside it gets the focus; if a window closes, what opened it; never the head of the page.
 */
import { session } from '../core/session';
import { readOut } from './voice';

/** An element that was pressed or focused, and its ancestors up to its window or the main screen. */
interface Spot {
  element: HTMLElement;
  path: { parent: Element; index: number }[];
  box: Element;
}

let last: Spot | null = null;
const openers = new WeakMap<Element, Spot>();

const control = 'button, a, input, select, textarea, [tabindex], main > *';
export const textField = 'input:not([type=range])';
/** What may get the focus. Text fields don't: on a phone that would open the keyboard. */
const pressable = 'button:enabled:not([tabindex="-1"]), a[tabindex="0"]';
/** Marks what gets the focus first; without such a mark the window itself does. */
const beginning = '[data-focus]';

const isShown = (element: Element) =>
  !element.closest('[hidden], [inert]') && element.getClientRects().length > 0;

/**
 * Remembers what was pressed or focused: Safari doesn't focus a tapped button. Of a button pressed by its
 * letter key only the block counts, so that no focus ring appears around the button.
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
 * A block of the main screen, or a text that keys scroll, is focusable only while it has the focus: old web views
 * don't read out what stands in a focusable element with a name.
 */
function moveFocus(to: HTMLElement): void {
  if (!to.hasAttribute('tabindex') && !to.matches('button')) {
    to.tabIndex = -1;
    to.addEventListener('blur', () => to.removeAttribute('tabindex'), { once: true });
  }
  to.focus({ preventScroll: true });
}

/** After Tab from its last button a window begins anew at its head, and not at that button. */
function leave({ key }: KeyboardEvent): void {
  if (key === 'Tab') last = null;
}

const scrollKeys = /^(Page|Arrow)(Up|Down)$|^(Home|End)$/;
const scrolls = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

/** Keys scroll what holds the focus. Where that is a window as a whole, or its frame, they scroll what it shows. */
function reachText({ key, target }: KeyboardEvent): void {
  const element = target as HTMLElement;
  const body = element.closest('.win')?.querySelector<HTMLElement>('.win-body');
  if (!body || !scrollKeys.test(key) || body.contains(element) || element.matches('input, select')) return;
  const texts = [body, ...body.querySelectorAll<HTMLElement>('*')].filter(scrolls);
  const [text] = texts.sort((one, other) => other.scrollHeight - one.scrollHeight);
  if (text) moveFocus(text);
}

export function listenToFocus(): void {
  document.addEventListener('keydown', leave, true);
  document.addEventListener('keydown', reachText, true);
  for (const kind of ['click', 'focusin']) document.addEventListener(kind, remember, true);
}

/** Notes that this window was opened by what was pressed last. */
export function keepOpener(box: Element): void {
  if (last && last.box !== box) openers.set(box, last);
}

const findShown = (element: Element, selector: string) =>
  [element as HTMLElement, ...element.querySelectorAll<HTMLElement>(selector)].find(
    (one) => one.matches(selector) && isShown(one),
  );

/** The element itself; if it is gone, the next one beside it, the one before it, or what held it. */
function findNear({ element, path }: Spot): HTMLElement | undefined {
  if (isShown(element) && !element.matches(':disabled')) return element;
  const level = path.find(({ parent }) => isShown(parent));
  if (!level) return undefined;
  // The whole group is gone, and beside it stands something else: its window or block gets the focus.
  if (level.parent.matches('main > *, .win')) return level.parent as HTMLElement;
  // When a window turns to another page, the buttons at its foot change: go on at the start of that page.
  const page = level.parent.matches('.win-foot') && findShown(level.parent.parentElement!, beginning);
  if (page) return page;
  const siblings = [...level.parent.children];
  for (const sibling of [...siblings.slice(level.index), ...siblings.slice(0, level.index).reverse()]) {
    const found = findShown(sibling, beginning) ?? findShown(sibling, pressable);
    if (found) return found;
  }
  return level.parent.closest<HTMLElement>('[tabindex], main > *') ?? undefined;
}

/** Whether the focused element is gone, can't be reached any more, or lies under the top window. */
function hasLostFocus(top: HTMLElement): boolean {
  const { activeElement } = document;
  return !top.contains(activeElement) || !!activeElement!.closest('[hidden], [inert], :disabled');
}

/** Moves the focus to the top window: near what was last pressed there, or to the window itself. */
function regainFocus(top: HTMLElement): void {
  const seen = new Set<Spot>();
  let spot = last;
  while (spot && spot.box !== top && !seen.has(spot)) {
    seen.add(spot);
    spot = openers.get(spot.box) ?? null;
  }
  // A text field isn't focused again: that would reopen the keyboard.
  const near = spot?.box === top && !spot.element.matches(textField) ? findNear(spot) : undefined;
  moveFocus(near ?? top);
}

/** Screen readers announce the new focus only if they noticed, so many ms before, that a window has closed. */
const noticed = 200;

/**
 * To call after a drawing: moves the focus into a newly opened window, or beside an element that is gone, and
 * then has the new messages read out.
 */
export function lead(getTop: () => HTMLElement, isTopNew: boolean): void {
  // If the focus stays, the messages are written in this frame: in the next one they would cost another layout.
  if (!isTopNew && !hasLostFocus(getTop())) readOut();
  // Waits until the frame is laid out: focusing an element sooner would lay it out twice.
  setTimeout(() => follow(getTop, isTopNew));
}

function follow(getTop: () => HTMLElement, isTopNew: boolean): void {
  const top = getTop();
  // Automatic fights open and close windows too quickly for the focus to follow.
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
