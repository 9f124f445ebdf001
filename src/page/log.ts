import { html } from 'lit-html';
import { session } from '../core/session';
import { showStored } from './parts';
import type { View } from './view';

/** What just happened, the newest line first. */
export const log: View = {
  name: 'body-log',
  kind: 'block',
  label: '日志',
  scrolls: true,
  draw: () => html`${session.bodyLog.map((line) => html`<p class="body-log-msg">${showStored(line)}</p>`)}`,
};
