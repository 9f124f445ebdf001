import { redraw } from '../core/screen';

/** What grows, prowls and waits on the player's cell: decided at once, drawn later. */
export function renderMapElements(_isInit = false, _start = false): void {
  redraw('cell');
}
