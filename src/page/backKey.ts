import { host } from '../core/host';
import { session } from '../core/session';
import { getTop, isEntered, visibleViews } from './page';

/** How many entries the game has in the browser's history, up to the current one. */
const getDepth = (): number => history.state?.depth ?? 0;

/** The page itself is going back, to remove the entries of windows that were closed without the back key. */
let isReturning = false;

/** How many presses of the back key close everything that is open. */
const countSteps = () =>
  visibleViews()
    .filter((view) => isEntered(view) && (session.playing || !view.noBack))
    .reduce((sum, { steps }) => sum + 1 + (steps?.() ?? 0), 0);

/** Gives each open window and step its entry, after a tap: browsers skip entries that a page adds by itself. */
function keepStep(): void {
  if (isReturning || host.shell()) return;
  const steps = countSteps();
  const surplus = getDepth() - steps;
  if (surplus > 0) {
    isReturning = true;
    history.go(-surplus);
  }
  for (let depth = getDepth() + 1; depth <= steps; depth++) history.pushState({ depth }, '');
}

/**
 * In a phone's own browser the back key goes back in history, and would leave the game. So each open window,
 * and each step within one, has an entry there, which the key uses up instead.
 */
export function listenToBackKey(back: () => void): void {
  document.addEventListener('click', () => requestAnimationFrame(keepStep), true);
  window.addEventListener('popstate', () => {
    if (isReturning) {
      isReturning = false;
      // Another window may have opened meanwhile.
      keepStep();
    } else if (getTop()) {
      // One press may skip several entries, if one tap has opened several windows.
      for (let rest = Math.max(1, countSteps() - getDepth()); rest > 0; rest--) back();
    } else history.go(-1 - getDepth());
  });
}
