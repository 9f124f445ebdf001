/** A phone's keyboard: what is typed stays in sight above it, and so does what comes of that. */
import { textField } from './focus';

/** So much of the page was in sight when that last changed. */
let seenHeight = 0;

/**
 * Some phones lay the keyboard over the page, and push that up until the field shows. What is opened then
 * takes the part that is in sight.
 */
function fit(): void {
  const { documentElement: page, activeElement: field } = document;
  const { offsetTop, height, scale } = window.visualViewport!;
  // Who has enlarged the page sees a part of it because he wants to.
  const isCovered = scale === 1 && height < page.clientHeight;
  page.style.setProperty('--hidden-above', isCovered ? `${offsetTop}px` : null);
  page.style.setProperty('--hidden-below', isCovered ? `${page.clientHeight - offsetTop - height}px` : null);
  if (height < seenHeight) field?.scrollIntoView({ block: 'nearest' });
  seenHeight = height;
}

export function listenToKeyboard(): void {
  for (const kind of ['resize', 'scroll']) window.visualViewport!.addEventListener(kind, fit);
  fit();
  // Its "done" puts it away. When the key goes down is too early: a form would not be sent.
  document.addEventListener('keypress', ({ key, target }) => {
    const field = target as HTMLElement;
    if (key === 'Enter' && field.matches(textField) && matchMedia('(pointer: coarse)').matches) field.blur();
  });
}
