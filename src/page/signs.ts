import { html, nothing } from 'lit-html';

/**
 * Drawings that are part of the page. Styles use gradients, and no pictures behind `url()`: one of these takes
 * a phone as long as all else in the window that first shows it.
 */
const drawings = {
  lock: 'M6 10V7a6 6 0 0 1 12 0v3h2v12H4V10zm2.6 0h6.8V7a3.4 3.4 0 0 0-6.8 0z',
  unlock: 'M6 10V7a6 6 0 0 1 11.8-1.6l-2.5.7A3.4 3.4 0 0 0 8.6 7v3H20v12H4V10z',
  cup: 'M6 2h12v2h4c0 5-2 8-5 8-1 2-2 3-4 3v4h4v3H7v-3h4v-4c-2 0-3-1-4-3-3 0-5-3-5-8h4zm-2 4c0 2 1 4 2 4V6zm14 4c1 0 2-2 2-4h-2z',
};

/** A small sign as high as the words beside it; without a label, for the eye alone. */
export const sign = (name: keyof typeof drawings, label?: string) => html`<svg
  class="glyph ${name}"
  viewBox="0 0 24 24"
  role=${label ? 'img' : nothing}
  aria-label=${label ?? nothing}
  aria-hidden=${label ? nothing : 'true'}
><path d=${drawings[name]} /></svg>`;
