/** Keeps the text field and what belongs to it visible above a phone's keyboard. */
import { textField } from './focus';

/** Height of the visible part of the page, when that last changed. */
let seenHeight = 0;

/**
 * Some phones lay the keyboard over the page, and scroll the page until the field shows. Open windows are then
 * fitted into the visible part.
 */
function fit(): void {
  const { documentElement: page, activeElement: field } = document;
  const { offsetTop, height, scale } = window.visualViewport!;
  // A page that the player has zoomed in is no sign of a keyboard.
  const isCovered = scale === 1 && height < page.clientHeight;
  page.style.setProperty('--hidden-above', isCovered ? `${offsetTop}px` : null);
  page.style.setProperty('--hidden-below', isCovered ? `${page.clientHeight - offsetTop - height}px` : null);
  if (height < seenHeight && field?.matches(textField)) field.scrollIntoView({ block: 'nearest' });
  seenHeight = height;
}

export function listenToKeyboard(): void {
  for (const kind of ['resize', 'scroll']) window.visualViewport!.addEventListener(kind, fit);
  fit();
  // The "done" key closes the keyboard, and on a computer the letters press buttons again. There a form stays ready for
  // the next word. `keydown` would be too early: a form would not be sent.
  document.addEventListener('keypress', ({ key, target }) => {
    const field = target as HTMLInputElement;
    if (key !== 'Enter' || !field.matches(textField)) return;
    if (!field.form || matchMedia('(pointer: coarse)').matches) field.blur();
  });
}
