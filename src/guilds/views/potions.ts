/*
 * Draws the list of temporary states from the record, one card each with its remaining time and
 * text, or a note when there are none.
 */
import { html } from 'lit-html';
import { data } from '../../core/record';
import { empty } from '../../page/parts';
import type { View } from '../../page/view';
import { getRemainingTime } from '../potions';

/** Timed potions that are still at work. */
export const timedPotions: View = {
  name: 'temp-status-win',
  kind: 'window',
  form: 'sheet',
  title: '临时状态列表',
  // The remaining time is worked out from useMin and keepMin at each draw, not stored.
  draw: () =>
    data.tempStatus.length
      ? html`${data.tempStatus.map(
          ({ name, useMin, keepMin, text }) => html`<article class="card">
            <h3>${name}</h3>
            <p>剩余时间：${getRemainingTime(useMin, keepMin)}</p>
            <p>${text}</p>
          </article>`,
        )}`
      : empty('暂无临时状态'),
};
