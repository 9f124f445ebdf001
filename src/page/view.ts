import type { TemplateResult } from 'lit-html';
import type { Text } from '../core/markup';
import type { ViewName } from '../core/screen';

type Drawing = TemplateResult | typeof import('lit-html').nothing;

/**
 * One window or block of the page. `views.ts` lists them all in page order: among open windows the
 * last one is the topmost, and the back key closes it first.
 */
export interface View {
  /** What `open` and `close` call it; also its class on the page. */
  name: ViewName;
  /** A block is part of the main screen and always there; an overlay stands above every window. */
  kind: 'block' | 'window' | 'overlay';
  /** Name of a block, by which screen readers find it. */
  label?: string;
  /** A block without buttons that scrolls: on devices with a mouse it takes the focus, so that keys scroll it. */
  scrolls?: boolean;
  /** Title of a window's frame, with the button that closes it; none for a window that frames itself. */
  title?: string | (() => Text);
  /** A sheet rises from the foot of the screen and leaves in sight what it belongs to; a page fills the screen. */
  form?: 'page' | 'sheet';
  /** Whether it opens where the player left it, as long as it shows the same; all else opens at its top. */
  keepsPlace?(): boolean;
  /** Reads the record and draws, after each tap while it shows; decides nothing. */
  draw(): Drawing;
  /** What stays in reach at the foot of the window while its body scrolls: the one or two main buttons. */
  foot?(): Drawing;
  /** Whether it shows now, for the few that are neither opened nor closed. */
  shows?(): boolean;
  /** It shows the floating messages itself, with `floatingWithin`, or leaves them to the window below. */
  placesFloating?: boolean;
  /** A dialogue: nothing beneath it can be reached until it is answered. */
  asks?: boolean;
  /** The back key doesn't close it, but asks whether to leave the game. */
  noBack?: boolean;
  /** A tap beside the sheet doesn't close it: what was set, counted or paid for would be lost. */
  keepsOpen?: boolean;
  /** The window in which it lies; back closes it before that one. */
  inside?: ViewName;
  /** What its close button and the back key do, if they shall do more than close it. */
  onClose?(): void;
  /** How many times the back key calls `stepBack` before it closes the window. */
  steps?(): number;
  stepBack?(): void;
  /** Called once, when the page begins, for what is more than a tap on one of its own buttons. */
  listen?(): void;
  /** What a tap on a link or button within a text does: its class → a function of its data attributes. */
  taps?: Record<string, (data: DOMStringMap) => void>;
}

/** What holds for the whole page: night colours, where windows are closed, and how much of the player's pictures shows. */
export interface Look {
  isNight: boolean;
  isBottomWin: boolean;
  pictureOpacity: string;
  /** While the game plays by itself: least time between two drawings that no tap asks for, in ms. */
  pause: number;
}
