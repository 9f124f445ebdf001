import { html } from 'lit-html';
import { session } from '../core/session';
import { longLog } from './lists';
import { showStored } from './parts';
import type { View } from './view';

const drawLine = (line: string) => html`<p class="body-log-msg">${showStored(line)}</p>`;

/** What just happened, the newest line first. */
export const log: View = {
  name: 'body-log',
  kind: 'block',
  label: '日志',
  scrolls: true,
  draw: () => longLog('body-log', session.bodyLog, session.bodyLines, drawLine),
};
