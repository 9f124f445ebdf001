import { addMin } from '../core/dates';
import { data } from '../core/record';

/** The one clock: everything that time does, in its order. */
export function timeLapses(minutes: number, _inBed = false): void {
  data.date = addMin(data.date, minutes);
}
