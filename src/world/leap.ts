import { winMsg } from '../core/messages';
import { timeLapses } from './clock';
import { mayPass } from './forecast';

/** How far star spirits leap into the future: what the button says → hours. */
export const leaps: Readonly<Record<string, number>> = {
  '1小时': 1,
  '8小时': 8,
  '1天': 24,
  '5天': 120,
  '30天': 720,
};

export function leap(label: string): void {
  const minutes = leaps[label] * 60;
  if (!mayPass(minutes, { act: `穿梭${label}` })) return;
  winMsg(`你穿梭了${label}`);
  timeLapses(minutes);
}
