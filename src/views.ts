import { alertWindow, floating, loading, say } from './page/dialogues';
import type { View } from './page/view';

/** Every block and window, in page order: a later one lies above an earlier one, and back closes it first. */
export const views: readonly View[] = [
  // The main screen, from the top down.

  // Windows.

  // Above every window.
  say,
  alertWindow,
  loading,
  floating,
];
