import { host } from '../core/host';

const [least, most] = [1, 80];

/** Asks for a percentage of the hit points and answers it as a share of 1; null without a valid answer. */
export function askHpShare(question: string, offered: number): number | null {
  const answer = host.prompt(question, String(offered))?.trim();
  if (!answer) return null;
  const percent = Number(answer);
  if (percent >= least && percent <= most) return Math.trunc(percent) / 100;
  host.alert(`只能输入${least}~${most}`);
  return null;
}
