import { codexLink, join, type Markup, markup, type Text } from '../core/markup';
import { showText } from '../core/messages';
import { dlcTexts } from '../core/tables';
import type { Blocks, Topic } from './types';

/** What the pages of topics are made of. */
export const heading = (text: Text): Markup => markup`<h4>${text}</h4>`;
const paragraph = (text: Text): Markup => markup`<p>${text}</p>`;
/** A list with bullets. */
export const points = (lines: readonly Text[]): Markup =>
  markup`<ul>${lines.map((line) => markup`<li>${line}</li>`)}</ul>`;
/** A name in bold, followed by its explanation. */
export const term = (name: Text, text: Text): Markup => markup`<b>${name}</b>：${text}`;

/** A link to another topic. */
export const seeTopic = (name: string): Markup => codexLink(name, `图鉴-说明-${name}`);

/** A topic as one page. */
export function compose(topic: Topic): Markup {
  const blocks: Blocks = typeof topic === 'function' ? topic() : topic;
  return join(blocks.map((block) => (typeof block === 'string' ? paragraph(block) : block)));
}

/** Tells at length what a rule set changes. */
export function seeDlc(name: string): void {
  const text = dlcTexts.get(name);
  if (text) showText(name, text());
}
