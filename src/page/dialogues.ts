import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { confirmSay, nextPage } from '../core/messages';
import { close } from '../core/screen';
import { session } from '../core/session';
import { getTop } from './page';
import { button, showStored } from './parts';
import type { View } from './view';

/**
 * Short messages that vanish by themselves, without the one that already shows as a line below them. They cover
 * no buttons. Screen readers get them from `voice.ts`.
 */
const drawFloating = (below = '') =>
  html`<div class="msg-list" aria-hidden="true">${repeat(
    session.floating.filter((message) => message.html !== below),
    (message) => message.html,
    (message) => html`<p class="msg">${showStored(message.html)}</p>`,
  )}</div>`;

/** The floating messages for a window that shows them in a place of its own, over its log, instead of over its title. */
export const floatingWithin = (below?: string) => (getTop()?.placesFloating ? drawFloating(below) : nothing);

/** On the main screen they lie over the older lines of its log. */
export const floatingOverLog: View = {
  name: 'over-log',
  kind: 'block',
  shows: () => session.playing && session.floating.length > 0 && !getTop(),
  draw: () => drawFloating(session.bodyLog[0]),
};

export const floatingOnTop: View = {
  name: 'on-top',
  kind: 'overlay',
  shows: () => {
    const top = getTop();
    return session.floating.length > 0 && (top ? !top.placesFloating : !session.playing);
  },
  draw: () => drawFloating(),
};

/** A dialogue in pages. The back key only hides it. */
export const say: View = {
  name: 'say-win',
  kind: 'overlay',
  asks: true,
  draw: () => {
    const { pages, page } = session.say;
    const more = page < pages.length - 1;
    return html`<div class="box" role="dialog" aria-labelledby="say-text" tabindex="-1" data-focus>
      <div id="say-text" class="say-win-title">${showStored(pages[page] ?? '')}</div>
      ${pages.length > 1 ? html`<div class="dots" aria-hidden="true">${pages.map((_, i) => html`<i class=${i === page ? 'active' : ''}></i>`)}</div>` : nothing}
      ${
        more
          ? button('继续', nextPage, { name: 'say-win-next' })
          : button('确定', confirmSay, { kind: 'main', name: 'say-win-ok' })
      }
    </div>`;
  },
};

/** A text that has to be closed. */
export const alertWindow: View = {
  name: 'alert-win',
  kind: 'overlay',
  asks: true,
  draw: () => html`<div class="box" role="alertdialog" aria-labelledby="alert-text" tabindex="-1" data-focus>
    <div id="alert-text" class="alert-win-title">${showStored(session.alertText)}</div>
    ${button('确定', () => close('alert-win'), { kind: 'main' })}
  </div>`,
};

/** The general text window. */
export const commonWindow: View = {
  name: 'common-win',
  kind: 'window',
  form: 'sheet',
  title: () => session.commonTitle,
  draw: () => html`<div class="prose">${showStored(session.commonText)}</div>`,
};

export const loading: View = {
  name: 'loading',
  kind: 'overlay',
  onClose() {},
  draw: () => html`<p role="status"><i class="spinner"></i>加载中...</p>`,
};
