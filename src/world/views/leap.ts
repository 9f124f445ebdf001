import { button, buttons } from '../../page/parts';
import type { View } from '../../page/view';
import { leap, leaps } from '../leap';

/** Here star spirits choose how far to travel through time. It stays open for more than one leap. */
export const timeShuttle: View = {
  name: 'time-shuttle',
  kind: 'window',
  form: 'sheet',
  keepsOpen: true,
  title: '时间穿梭',
  draw: () => buttons(...Object.keys(leaps).map((label) => button(label, () => leap(label)))),
};
