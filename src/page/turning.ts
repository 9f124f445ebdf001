/** Keeps in sight what the player looks at while he turns his phone: on its side other boxes scroll, in other columns. */
import { textField } from './focus';

/** What stood in the middle of the box that was scrolled last. */
let seen: Element | undefined;
let timer = 0;

function look(box: Element): void {
  const { left, top, height } = box.getBoundingClientRect();
  // In the first column. One of two spots isn't between two rows.
  const found = [0, 16].map((below) => document.elementFromPoint(left + 60, top + height / 2 + below));
  seen = found.find((one) => one && box.contains(one) && one.clientHeight < height / 2) ?? undefined;
}

export function listenToTurns(): void {
  const note = ({ target }: Event) => {
    // A box that has just ceased to scroll says so, too.
    if (!(target instanceof Element) || target.scrollHeight <= target.clientHeight) return;
    clearTimeout(timer);
    // Once it rests: a look at each event would make scrolling slow.
    timer = window.setTimeout(() => look(target), 200);
  };
  document.addEventListener('scroll', note, { capture: true, passive: true });
  matchMedia('(orientation: portrait)').addEventListener('change', () => {
    // A keyboard that opens makes a small page wider than high, too.
    if (!document.activeElement?.matches(textField)) seen?.scrollIntoView({ block: 'center' });
  });
}
