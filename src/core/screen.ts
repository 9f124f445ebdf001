/**
 * The screen as the rules see it: windows by name. After each tap the page draws everything that shows,
 * once, before the next frame; what changes without a tap says `redraw()`. Without a page everything runs
 * the same.
 */
const opened = new Set<string>();
let wake: () => void = () => {};

/** Something changed without a tap: in a timer, or after an `await`. */
export const redraw = (): void => wake();

export function open(name: string): void {
  opened.add(name);
  redraw();
}

export function close(...names: string[]): void {
  for (const name of names) if (opened.delete(name)) redraw();
}

export const getOpened = (): readonly string[] => [...opened];

export const closeAll = () => close(...opened);

export const isOpen = (name: string) => opened.has(name);

/** The page says how it is woken when something has to be drawn. */
export function attachPage(wakePage: () => void): void {
  wake = wakePage;
  wake();
}

export const resetScreen = () => opened.clear();
