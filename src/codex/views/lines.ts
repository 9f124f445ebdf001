import { html, nothing, type TemplateResult } from 'lit-html';
import type { DropEntry } from '../../items/types';
import { section } from '../../page/parts';
import { entryLink, joined } from './links';

/** What every page of the codex is made of. */

export type Page = TemplateResult | typeof nothing;

export const line = (...text: unknown[]) => html`<p>${text}</p>`;
export const links = (names: readonly string[]) => joined(names.map((name) => entryLink(name)));
export const when = (shown: unknown, draw: () => unknown) => (shown ? draw() : nothing);

/** A row that is one tap target: what it is, and how much of it. */
export const row = (name: string, amount: string, label = name) =>
  html`<li>${entryLink(name, html`<span>${label}</span>`)}<span class="codex-amount">${amount}</span></li>`;
export const rows = (list: unknown[]) =>
  list.length ? html`<ul class="codex-rows">${list}</ul>` : line('无');

export const block = (title: string, ...content: unknown[]) =>
  html`${section(title)}<div class="codex-block">${content}</div>`;

export const dropRow = ({ name, showName, minNum, maxNum }: DropEntry) =>
  row(name, `${minNum}~${maxNum}个`, showName || name);
