import { html } from 'lit-html';
import { getDayOrNight, getSeason } from '../../core/calendar';
import { formatDate } from '../../core/dates';
import { conf, data } from '../../core/record';
import type { View } from '../../page/view';
import { terrainHere } from '../grid';

/** Where and when. */
export const header: View = {
  name: 'head',
  kind: 'block',
  follows: ['cell'],
  draw: () => html`<div class="place">
      <h1 class="map-name">${data.world.name}：${terrainHere()}<small>[${data.location.join()}]</small></h1>
      <p class="date">${data.order > 1 ? `${data.order}周目` : ''}${formatDate(data.date, 'yyyy年MM月dd日 hh:mm')}</p>
    </div>
    ${
      conf.showSeasonDayNight
        ? html`<p class="time ${getDayOrNight() === '夜' ? 'night' : 'day'}"><span>${getSeason()}</span><span>${getDayOrNight()}</span></p>`
        : ''
    }`,
};
