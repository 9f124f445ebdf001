import { html } from 'lit-html';
import { session } from '../core/session';
import { longLog } from './lists';
import { showStored } from './parts';
import type { View } from './view';

export const drawLogLine = (line: string, index: number) =>
  html`<p class=${index ? 'body-log-msg' : 'body-log-msg newest'}>${showStored(line)}</p>`;

/** Whoever has read back in the log sees what his tap brings. */
function showAnswer(): void {
  const { bodyLines } = session;
  requestAnimationFrame(() => {
    if (bodyLines !== session.bodyLines) document.querySelector('.body-log')?.scrollTo(0, 0);
  });
}

/** What just happened, the newest line first. */
export const log: View = {
  name: 'body-log',
  kind: 'block',
  label: '日志',
  scrolls: true,
  listen: () => document.addEventListener('click', showAnswer, true),
  draw: () => longLog('body-log', session.bodyLog, session.bodyLines, drawLogLine),
};
