/**
 * Text that may hold markup. Plain strings are plain text; markup is made only here, and whatever
 * is put into it is escaped, so that a name typed by a player is always shown to the letter.
 */
export interface Markup {
  readonly html: string;
}
export type Text = string | Markup;
type Part = Text | number;

const codes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

export function toHtml(text: Part): string {
  return typeof text === 'object' ? text.html : String(text).replace(/[&<>"']/g, (sign) => codes[sign]);
}

const signs = new Map(Object.entries(codes).map(([sign, code]) => [code, sign]));

/** The text without its markup and magnifiers, to be read out. */
export const toPlain = (html: string): string =>
  html
    .replace(/<br>|\n/g, ' ')
    .replace(/<[^>]*>|🔍/gu, '')
    .replace(/&#?\w+;/g, (code) => signs.get(code) ?? code);

export function markup(texts: TemplateStringsArray, ...parts: (Part | Part[])[]): Markup {
  let html = texts[0];
  parts.forEach((part, i) => {
    html += (Array.isArray(part) ? part.map(toHtml).join('') : toHtml(part)) + texts[i + 1];
  });
  return { html };
}

export function join(parts: readonly Part[], separator: Text = ''): Markup {
  return { html: parts.map(toHtml).join(toHtml(separator)) };
}

/** A link that opens an entry of the codex. */
export function codexLink(name: string, label: Text = '🔍'): Markup {
  return markup`<a class="to-cybernet" role="button" tabindex="0" data-name="${name}" aria-label="点击前往图鉴：${name}">${label}</a>`;
}

/** Text in a colour or a style class of the page. */
export const colored = (color: string, text: Part | Part[]) =>
  markup`<span style="color:${color}">${text}</span>`;
export const styled = (name: string, text: Part | Part[]) => markup`<span class="${name}">${text}</span>`;
