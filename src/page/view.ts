import type { TemplateResult } from 'lit-html';

/**
 * One window or block of the page. `views.ts` lists them all in page order: among open windows the
 * last one is the topmost, and the back key closes it first.
 */
export interface View {
  /** What `redraw`, `open` and `close` call it; also its class on the page. */
  name: string;
  /** A block is part of the main screen and always there; an overlay stands above every window. */
  kind: 'block' | 'window' | 'overlay';
  /** Title of a window's frame, with the button that closes it; none for a window that frames itself. */
  title?: string | (() => string);
  /** Reads the record and draws; decides nothing. */
  draw(): TemplateResult;
  /** The back key asks to leave the game instead of closing it. */
  noBack?: boolean;
  /** The window in which it lies; back closes it before that one. */
  inside?: string;
  /** In place of plainly closing it, for its close button and the back key. */
  onClose?(): void;
}
