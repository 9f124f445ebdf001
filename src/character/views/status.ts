import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { bar } from '../../page/parts';
import type { View } from '../../page/view';
import { getLevelUpExp } from '../race';
import { isInDanger, isLowFood, isNearlyOverloaded } from '../vitals';

/** From this share of the whole on, hit points and sanity no longer read as low. */
const lowShare = 0.2;

interface Vital {
  name: string;
  label: string;
  part: number;
  whole: number;
  /** Numbers written as they are. */
  plain?: boolean;
  isBad: boolean;
}

function getVitals(): Vital[] {
  const { hp, maxHp, san, maxSan, exp, hunger, maxHunger, water, maxWater, weight, maxWeight } = data;
  return [
    { name: 'hp', label: 'HP', part: hp, whole: maxHp, isBad: hp < maxHp * lowShare },
    { name: 'san', label: '理智', part: san, whole: maxSan, plain: true, isBad: san < maxSan * lowShare },
    { name: 'exp', label: 'EXP', part: exp, whole: getLevelUpExp(), isBad: false },
    { name: 'hunger', label: '饥饿', part: hunger, whole: maxHunger, isBad: isLowFood(hunger) },
    { name: 'water', label: '水分', part: water, whole: maxWater, isBad: isLowFood(water) },
    { name: 'weight', label: '负重', part: weight, whole: maxWeight, isBad: weight > maxWeight },
  ];
}

function drawVital({ name, label, part, whole, plain, isBad }: Vital) {
  const write = plain ? String : formatNumber;
  const text = `${write(part)}/${write(whole)}`;
  return html`<div class="vital ${name} ${isBad ? 'bad' : ''}">
    <span class="vital-label">${label}</span><span class="vital-value">${text}</span>
    ${bar(part, whole)}
  </div>`;
}

/** The edge of the whole main screen, seen from the corner of the eye. */
const alarm = (color: string) => html`<i class="alarm ${color}"></i>`;

export const status: View = {
  name: 'attrs',
  kind: 'block',
  label: '状态',
  draw: () =>
    html`${getVitals().map(drawVital)}
      ${isInDanger() ? alarm('red') : isNearlyOverloaded() ? alarm('orange') : nothing}`,
};
