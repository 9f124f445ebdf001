import { html } from 'lit-html';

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
  parts.map(
    (part, place) => html`<span class="joined">${part}${place < parts.length - 1 ? separator : ''}</span>`,
  );
