import { html, nothing } from 'lit-html';
import { formatNumber } from '../../core/texts';
import { bar } from '../../page/parts';
import type { View } from '../../page/view';
import { getVitals, isInDanger, isNearlyOverloaded, type Vital } from '../vitals';

/** Each is one stop of a screen reader. */
function drawVital({ name, label, part, whole, plain, isBad }: Vital) {
  const write = plain ? String : formatNumber;
  const text = `${write(part)}/${write(whole)}`;
  return html`<div class="vital ${name} ${isBad ? 'bad' : ''}" role="paragraph">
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
