import { open } from '../core/screen';

/** Opens the home store from anywhere; a key that opened it counts as spent in what is shown. */
export function openStore(_spent = ''): void {
  open('store');
}
