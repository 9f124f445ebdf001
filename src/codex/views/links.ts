import { html } from 'lit-html';
import { sign } from '../../page/signs';
import { withoutLock } from '../codex';

/** A name that opens its entry of the codex. */
export const entryLink = (name: string, label: unknown = name) => html`<a
  class="to-cybernet entry-link"
  role="button"
  tabindex="0"
  data-name=${name}
  aria-label="点击前往图鉴：${name}"
>${label}<i class="glass"></i></a>`;

/** Each part keeps its separator, so that no line begins with one. */
export const joined = (parts: unknown[], separator = '，') =>
  parts.map((part, place) => {
    const end = place < parts.length - 1 ? separator : '';
    return typeof part === 'string'
      ? html`<span class="joined">${part + end}</span>`
      : html`<span class="joined">${part}${end}</span>`;
  });

/** How an entry is called in a list. The lock is drawn, so that it looks the same on every phone. */
export const entryName = (name: string) =>
  withoutLock(name) === name ? name : html`${sign('lock', '未解锁')}${withoutLock(name)}`;
