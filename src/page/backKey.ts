import { host } from '../core/host';
import { session } from '../core/session';
import { getTop, isEntered, visibleViews } from './page';

/** How many steps back the page's history has an entry for, up to where it stands. */
const getDepth = (): number => history.state?.depth ?? 0;

/** Takes back the entries of windows that were closed in another way. */
let isReturning = false;

/** How often the back key leads back in the game. */
const countSteps = () =>
  visibleViews()
    .filter((view) => isEntered(view) && (session.playing || !view.noBack))
    .reduce((sum, { steps }) => sum + 1 + (steps?.() ?? 0), 0);

/** Only after a tap: browsers pass over an entry that was left without one. */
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
 * In a phone's own browser the back key goes back in history, and would leave the game. So every window, and
 * every step within one, has an entry there, which that key takes in its stead.
 */
export function listenToBackKey(back: () => void): void {
  document.addEventListener('click', () => requestAnimationFrame(keepStep), true);
  window.addEventListener('popstate', () => {
    if (isReturning) {
      isReturning = false;
      // Another window may have opened meanwhile.
      keepStep();
    } else if (getTop()) {
      // One press may pass over the entry of a window that opened together with another.
      for (let rest = Math.max(1, countSteps() - getDepth()); rest > 0; rest--) back();
    } else history.go(-1 - getDepth());
  });
}
