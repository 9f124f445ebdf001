/**
 * Pieces of every window, so that the whole game looks and feels like one. A window is a `View`:
 *
 *     export const store: View = {
 *       name: 'store',
 *       kind: 'window',
 *       title: '仓库',
 *       draw: () => html`${section('装备')} ${getStored().map(({ id, name }) => entry(name, () => withdrawItem(id)))}`,
 *     };
 *
 * The page gives the frame, the close button and the scrolling, and draws anew after every tap. What the
 * player has chosen in a window is a `let` of the view's file where only the drawing reads it, such as a
 * tab; what a rule reads is one object at the head of that rule's file, such as `work` of `home/crafting`.
 * Texts of the game go through `show`; a plain string is shown to the letter wherever it stands. `lists` keeps
 * long lists quick, and their things in place under the thumb. What a list repeats writes `${`x${num}`}` and not
 * `x${num}`, which would be two texts to the browser, each laid out by itself.
 */
import { html, noChange, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { type Text, toHtml, toPlain } from '../core/markup';
import { clean } from './clean';

export type Label = Text | TemplateResult;

const isTemplate = (label: Label): label is TemplateResult =>
  typeof label === 'object' && '_$litType$' in label;

const keptTemplates = 300;
const templates = new Map<string, TemplateResult>();

/** Clean markup as a template. It is remembered, so that what shows all over the game is parsed once. */
function template(markup: string): TemplateResult {
  const known = templates.get(markup);
  if (known) return known;
  const made = html(Object.assign([markup], { raw: [markup] }));
  if (templates.size >= keptTemplates) templates.clear();
  templates.set(markup, made);
  return made;
}

/** A text of the game. A plain string is plain text, its line breaks kept; markup is cleaned first. */
export function show(text: Text) {
  if (typeof text === 'string' && !text.includes('\n')) return text;
  const html = clean(toHtml(text).replaceAll('\n', '<br>'));
  // Most lines of the logs hold no markup, and to parse each of them would cost more than all else.
  return /[<&]/.test(html) ? template(html) : html;
}

/** A line that is kept as markup: of the logs, of a dialogue. */
export const showStored = (line: string) => show({ html: line });

const shown = (label: Label) => (isTemplate(label) ? label : show(label));

interface ButtonLook {
  /**
   * One `main` button a window, for what the player most likely wants; `danger` for what can't be undone. For
   * buttons that a list repeats: `text` has no box, `pill` marks the one that is wanted most.
   */
  kind?: 'main' | 'danger' | 'plain' | 'small' | 'text' | 'pill';
  disabled?: boolean;
  /** It costs more than the player has: it looks disabled, but a tap still says why. */
  beyond?: boolean;
  /** A tap on it leaves a running automatic fight alone. */
  quiet?: boolean;
  /** More classes, for styles or for tests. */
  name?: string;
  /** Marked as chosen. */
  active?: boolean;
}

export const button = (
  label: Label,
  tap: () => void,
  { kind = 'plain', disabled = false, beyond = false, quiet = false, name = '', active }: ButtonLook = {},
) => html`<button
  type="button"
  class="button ${kind} ${name} ${beyond ? 'beyond' : ''} ${active ? 'active' : ''}"
  ?disabled=${disabled}
  ?data-quiet=${quiet}
  aria-pressed=${active ?? nothing}
  @click=${tap}
>${shown(label)}</button>`;

/** For a word that stands on each row of a list, such as 购买: screen readers also hear the name of the thing. */
export const named = (word: string, thing: string) => html`${word}<span class="unseen">${thing}</span>`;

/**
 * A button that goes on with what was chosen. The request in brackets shows only until something is chosen:
 * `confirmChoice('确认', '请先选择难度', Boolean(marked), goOn)`.
 */
export const confirmChoice = (label: string, request: string, isChosen: boolean, goOn: () => void) =>
  button(
    html`<span>${label}<span class=${isChosen ? 'heeded' : ''} aria-hidden=${isChosen}>(${request})</span></span>`,
    goOn,
    {
      kind: 'main',
      disabled: !isChosen,
    },
  );

/** Buttons side by side, all of one width. */
export const buttons = (...list: unknown[]) => html`<div class="buttons">${list}</div>`;

/** Buttons that change a number. */
export const steps = <Step extends string>(names: readonly Step[], change: (step: Step) => void) =>
  html`<div class="steps">${names.map((step) => button(step, () => change(step), { kind: 'small' }))}</div>`;

interface EntryLook {
  /** Smaller, below the label. */
  note?: Label;
  /** At the right edge: a number, a price, a state. */
  mark?: Label | number;
  disabled?: boolean;
  /** Marked as chosen. */
  active?: boolean;
  name?: string;
}

/** A row of a list. */
export const entry = (
  label: Label,
  tap: () => void,
  { note, mark, disabled = false, active, name = '' }: EntryLook = {},
) => html`<button
  type="button"
  class="entry ${name} ${active ? 'active' : ''}"
  ?disabled=${disabled}
  aria-pressed=${active ?? nothing}
  @click=${tap}
><span class="entry-text"><span class="entry-label">${shown(label)}</span>${
  note ? html`<span class="entry-note">${shown(note)}</span>` : nothing
}</span>${
  mark === undefined || mark === '' ? nothing : html`<span class="entry-mark">${shownMark(mark)}</span>`
}</button>`;

const wordsOf = (label: Label): string => (isTemplate(label) ? '' : toPlain(toHtml(label)).trim());

const shownMark = (mark: Label | number) => (typeof mark === 'number' ? mark : shown(mark));

/**
 * A row of a shop: the name, and below it the price, its number in a `<b>`, beside the buttons that spend
 * it. `aside` is small, at the right of the name. Without a price all stands in one line.
 * Screen readers hear the name with the first button; if `label` is a template, `name` has to give it in plain words.
 *
 *     offer(name, html`单价：<b>${price}</b>金币`, [
 *       lot('买1个', 1, buy, { beyond: gold < price }),
 *       lot('买10个', 10, buy, { beyond: gold < price * 10 }),
 *     ], { aside: `卖家：${merchant}` })
 */
export const offer = (
  label: Label,
  price: Label,
  choices: unknown,
  { aside = '', name = wordsOf(label) }: { aside?: Label; name?: string } = {},
) => html`<div class="offer ${price ? '' : 'free'}" role="group" aria-label=${name}>
  <p class="offer-name"><span>${shown(label)}</span>${aside ? html`<small>${shown(aside)}</small>` : nothing}</p>
  ${price ? html`<p class="offer-price">${shown(price)}</p>` : nothing}
  <div class="offer-choices">${choices}</div>
</div>`;

/** The button of an offer that deals `num` at once, or as many as can be paid: then `beyond` means none. */
export const lot = (
  label: string,
  num: number,
  deal: (num: number) => void,
  look: Pick<ButtonLook, 'beyond' | 'disabled'> = {},
) => button(label, () => deal(num), { kind: num === 1 ? 'pill' : 'text', ...look });

/**
 * Every "x/y" of what is needed and what is there: green, or red while something lacks. The button that
 * spends it is `main` only when it suffices.
 */
export const enough = (text: string | number, suffices: boolean) =>
  html`<b class=${suffices ? 'suffices' : 'lacks'}>${text}</b>`;

/**
 * What the next tap takes, in one line right above its button: `foot: () => html`${cost(field('需要变异点：',
 * enough(…)))}${button('附魔', …)}``. What a choice adds comes in here, so that no list moves under the thumb.
 */
export const cost = (...fields: unknown[]) => html`<div class="cost">${fields}</div>`;

/**
 * Scrolls to an element, no further than needed, so that what a tap chose or changed shows on small phones, too.
 * It runs after the next drawing, which the tap has already asked for.
 */
export const bringIntoView = (selector: string) =>
  requestAnimationFrame(() => document.querySelector(selector)?.scrollIntoView({ block: 'nearest' }));

/** Lets a long name break in its middle, so that no character stands alone on the second line. */
const halved = (name: string) =>
  name.length < 4
    ? name
    : html`${name.slice(0, Math.ceil(name.length / 2))}<wbr />${name.slice(Math.ceil(name.length / 2))}`;

/** Scrolls the window to its top, after a choice or a search at its foot. */
const seeTop = ({ currentTarget }: Event) =>
  (currentTarget as Element).closest('.win-foot')?.parentElement?.querySelector('.win-body')?.scrollTo(0, 0);

/** One of several pages or filters. */
export const tabs = <Name extends string>(
  names: readonly Name[],
  active: Name | null,
  choose: (name: Name) => void,
) =>
  html`<div class="tabs" role="tablist">${names.map(
    (name) => html`<button
    type="button"
    class="tab-head ${name === active ? 'active' : ''}"
    role="tab"
    aria-selected=${name === active}
    @click=${(event: Event) => {
      choose(name);
      seeTop(event);
    }}
  >${halved(name)}</button>`,
  )}</div>`;

/** The field in which a keyboard composes a word. No drawing may touch that, as long as the field has the focus. */
export const composing = { field: null as EventTarget | null };
const isComposing = () => composing.field !== null && composing.field === document.activeElement;

/**
 * Filters a list while the player types. `live`, since a tap that ends a word may empty the field at once, before the
 * word was ever drawn.
 */
export const search = (value: string, change: (text: string) => void, hint = '搜索') => html`<input
  class="search-input"
  type="search"
  enterkeyhint="done"
  autocomplete="off"
  .value=${isComposing() ? noChange : live(value)}
  placeholder=${hint}
  aria-label=${hint}
  @input=${(event: Event) => {
    change((event.target as HTMLInputElement).value);
    seeTop(event);
  }}
/>`;

/** A name and its value, for facts; several stand in one `facts`. */
export const field = (label: string, value: Label | number) =>
  html`<div class="field"><span class="field-label">${label}</span><span class="field-value">${shownMark(value)}</span></div>`;
export const facts = (...fields: unknown[]) => html`<div class="facts">${fields}</div>`;

/** Heading within a window, with a remark or a small button at its right. */
export const section = (title: Label, aside: unknown = nothing) =>
  html`<div class="section"><h3>${shown(title)}</h3>${aside}</div>`;

/** What stands where a list has nothing: say what would be here, and how it gets here. */
export const empty = (text: Text) => html`<p class="empty">${show(text)}</p>`;

/** A text to read: a description, a story. */
export const prose = (text: Text) => html`<p class="prose">${show(text)}</p>`;

/** A small word beside a name. */
export const badge = (text: string | number, kind: '' | 'good' | 'warn' | 'bad' = '') =>
  html`<span class="badge ${kind}">${text}</span>`;

/** Things side by side; as many columns as fit. */
export const grid = (tiles: unknown) => html`<div class="grid">${tiles}</div>`;

interface TileLook {
  mark?: Label | number;
  active?: boolean;
  disabled?: boolean;
  name?: string;
}

export const tile = (
  label: Label,
  tap: () => void,
  { mark, active, disabled = false, name = '' }: TileLook = {},
) => html`<button
  type="button"
  class="tile ${name} ${active ? 'active' : ''}"
  ?disabled=${disabled}
  aria-pressed=${active ?? nothing}
  @click=${tap}
><span class="tile-label">${shown(label)}</span>${
  mark === undefined || mark === '' ? nothing : html`<span class="tile-mark">${shownMark(mark)}</span>`
}</button>`;

/** A switch in a list of settings; `note` says in small what it does. */
export const onOff = (label: Label, on: boolean, tap: () => void, note?: Label) => html`<button
  type="button"
  class="entry on-off ${on ? 'open' : ''}"
  role="switch"
  aria-checked=${on}
  data-quiet
  @click=${tap}
><span class="entry-text"><span class="entry-label">${shown(label)}</span>${
  note ? html`<span class="entry-note">${shown(note)}</span>` : nothing
}</span><span class="on-off-core"></span></button>`;

/** A share of a whole as a bar: hit points, progress. */
export const bar = (part: number, whole: number, name = '') => {
  const share = whole > 0 ? Math.max(0, Math.min(1, part / whole)) : 0;
  return html`<span class="bar ${name}" aria-hidden="true"><i style="transform:scaleX(${share.toFixed(3)})"></i></span>`;
};

/** What confirms or goes on, below all that scrolls; readers jump there by its name. */
export const foot = (content: unknown) =>
  html`<footer class="win-foot" role="region" aria-label="操作">${content}</footer>`;

/** Frame of a window without a `title` of its own in the list of views. */
export const frame = (
  title: Label,
  shut: () => void,
  body: unknown,
  actions: unknown = nothing,
) => html`<header class="win-head">
    <h2>${shown(title)}</h2>
    <button type="button" class="win-close-title" aria-label="关闭" data-quiet @click=${shut}></button>
  </header>
  <div class="win-body">${body}</div>
  ${actions === nothing ? nothing : foot(actions)}`;
