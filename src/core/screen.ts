/**
 * The screen as the rules see it: windows and blocks by name. The page draws each stale and visible
 * one once, before the next frame; without a page everything runs the same.
 */
const opened = new Set<string>();
const stale = new Set<string>();
let wake: () => void = () => {};

/** Asks for these to be drawn anew. */
export function redraw(...names: string[]): void {
  for (const name of names) stale.add(name);
  wake();
}

export function open(name: string): void {
  opened.add(name);
  redraw(name);
}

export function close(...names: string[]): void {
  for (const name of names) if (opened.delete(name)) redraw(name);
}

export const closeAll = () => close(...opened);

export const isOpen = (name: string) => opened.has(name);

/** The page says how it is woken when something is stale. */
export function attachPage(wakePage: () => void): void {
  wake = wakePage;
  wake();
}

/** What has to be drawn now; asked once a frame. */
export function takeStale(): string[] {
  const names = [...stale];
  stale.clear();
  return names;
}

export function resetScreen(): void {
  opened.clear();
  stale.clear();
}
