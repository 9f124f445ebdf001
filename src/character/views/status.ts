import { html, nothing } from 'lit-html';
import { formatNumber } from '../../core/texts';
import { bar } from '../../page/parts';
import type { View } from '../../page/view';
import { getVitals, isInDanger, isNearlyOverloaded, type Vital } from '../vitals';

/** One value with its bar, which screen readers read as one item. */
function drawVital({ name, label, part, whole, plain, isBad }: Vital) {
  const write = plain ? String : formatNumber;
  const text = `${write(part)}/${write(whole)}`;
  return html`<div class="vital ${name} ${isBad ? 'bad' : ''}" role="paragraph">
    <span class="vital-label">${label}</span><span class="vital-value">${text}</span>
    ${bar(part, whole)}
  </div>`;
}

/** Colours the edge of the whole main screen as a warning. */
const alarm = (color: string) => html`<i class="alarm ${color}"></i>`;

export const status: View = {
  name: 'attrs',
  kind: 'block',
  label: '状态',
  draw: () =>
    html`${getVitals().map(drawVital)}
      ${isInDanger() ? alarm('red') : isNearlyOverloaded() ? alarm('orange') : nothing}`,
};
