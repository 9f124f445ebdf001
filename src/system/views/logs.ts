import { html } from 'lit-html';
import { data } from '../../core/record';
import { open } from '../../core/screen';
import { empty, showStored } from '../../page/parts';
import type { View } from '../../page/view';
import { taskOver } from '../../tasks/guide';

export function openLogs(): void {
  taskOver('205');
  open('logs');
}

/** What happened to this character, with its dates, the newest first. */
export const logs: View = {
  name: 'logs',
  kind: 'window',
  title: '游戏日志',
  draw: () =>
    data.logs?.length
      ? html`<div class="lines">${data.logs.map((line) => html`<p>${showStored(line)}</p>`)}</div>`
      : empty('还没有日志。你做过的事会记在这里'),
};
