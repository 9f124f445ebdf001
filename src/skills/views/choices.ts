import { winMsg } from '../../core/messages';
import { button, buttons } from '../../page/parts';
import type { View } from '../../page/view';
import { timeLapses } from '../../world/clock';

const jumps: Record<string, number> = { '1小时': 1, '8小时': 8, '1天': 24, '5天': 120, '30天': 720 };

function jump(label: string): void {
  winMsg(`你穿梭了${label}`);
  timeLapses(jumps[label] * 60);
}

/** Star spirits travel through time, as often as they like while this is open. */
export const timeShuttle: View = {
  name: 'time-shuttle',
  kind: 'window',
  form: 'sheet',
  title: '时间穿梭',
  draw: () => buttons(...Object.keys(jumps).map((label) => button(label, () => jump(label)))),
};
