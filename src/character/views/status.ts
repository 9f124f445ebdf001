import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { formatNumber, percentage } from '../../core/texts';
import { bar } from '../../page/parts';
import type { View } from '../../page/view';
import { getLevelUpExp } from '../race';
import { isInDanger, isNearlyOverloaded } from '../vitals';

/** From this share of the whole on, a value no longer reads as low. */
const lowShare = 0.2;

interface Vital {
  name: string;
  label: string;
  part: number;
  whole: number;
  /** Numbers written as they are. */
  plain?: boolean;
  /** It is a burden: high is bad. */
  burden?: boolean;
}

const vitals = (): Vital[] => [
  { name: 'hp', label: 'HP', part: data.hp, whole: data.maxHp },
  { name: 'san', label: '理智', part: data.san, whole: data.maxSan, plain: true },
  { name: 'hunger', label: '饥饿', part: data.hunger, whole: data.maxHunger },
  { name: 'water', label: '水分', part: data.water, whole: data.maxWater },
  { name: 'weight', label: '负重', part: data.weight, whole: data.maxWeight, burden: true },
];

function drawVital({ name, label, part, whole, plain, burden }: Vital) {
  const write = plain ? String : formatNumber;
  const text = `${write(part)}/${write(whole)}`;
  const bad = burden ? part > whole : part < whole * lowShare;
  return html`<div class="vital ${name} ${bad ? 'bad' : ''}">
    <span class="vital-label">${label}</span><span class="vital-value">${text}</span>
    ${bar(part, whole)}
  </div>`;
}

/** The edge of the whole main screen, seen from the corner of the eye. */
const alarm = (color: string) => html`<i class="alarm ${color}"></i>`;

export const status: View = {
  name: 'attrs',
  kind: 'block',
  draw: () => {
    const next = getLevelUpExp();
    return html`<div class="vital level">
        <span class="vital-label">LV</span><span class="vital-value"
          ><b>${formatNumber(data.level)}</b>(${percentage(data.exp, next)}%)</span
        ><span class="vital-label exp">EXP</span><span class="vital-value">${formatNumber(data.exp)}/${formatNumber(next)}</span>
        ${bar(data.exp, next)}
      </div>
      ${vitals().map(drawVital)}
      ${isInDanger() ? alarm('red') : isNearlyOverloaded() ? alarm('orange') : nothing}`;
  },
};
