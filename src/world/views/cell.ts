import { html, nothing } from 'lit-html';
import { keyed } from 'lit-html/directives/keyed.js';
import { mayFight, startBattle } from '../../battle/start';
import { renderEdu } from '../../companion/talk';
import { getDayOrNight } from '../../core/calendar';
import { conf, inBattle } from '../../core/record';
import { isOpen } from '../../core/screen';
import { save } from '../../core/store';
import { elementCfgs } from '../../core/tables';
import { openTemple } from '../../deities/worship';
import { renderMercenaryGuildWin } from '../../guilds/shops';
import { clickLeaveDungeon, reloadDungeon } from '../../monsters/dungeons';
import { inspirationStruck } from '../../oldgods/inspiration';
import { clickCthulhuGod } from '../../oldgods/rituals';
import { keepPlacesAwhile, shortenLists } from '../../page/lists';
import { empty } from '../../page/parts';
import type { View } from '../../page/view';
import { clickNpc } from '../../residents/talk';
import { renderWanderingMerchantShop } from '../../trade/pointShops';
import { cellFilter, isShown, lookAgain } from '../cell';
import { entriesHere } from '../entries';
import { gatherElement, getGatherWay } from '../gather';
import { contentsHere } from '../grid';
import { isPitchDark } from '../hazards';
import { clickWorldExit } from '../travel';
import { digTreasure } from '../treasure';
import type { CellEntry } from '../types';

/** A second tap before the battle shows would start another, which ends the first. */
function attack(name: string): void {
  if (inBattle() || !mayFight(name)) return;
  startBattle(name, { isPlayerFirst: true });
  save();
}

const taps: Record<CellEntry['kind'], ((key: string) => void) | null> = {
  explosive: null,
  edu: renderEdu,
  element: gatherElement,
  monster: attack,
  'leave-dungeon': clickLeaveDungeon,
  'reload-dungeon': reloadDungeon,
  'to-world': (tier) => clickWorldExit(Number(tier)),
  'temple-map': openTemple,
  'mercenary-guild-obj': renderMercenaryGuildWin,
  'cthulhu-god': clickCthulhuGod,
  'wandering-merchant': renderWanderingMerchantShop,
  'inspiration-struck': inspirationStruck,
  excavate: digTreasure,
  npc: clickNpc,
};

const fact = (text: string, name = '') => html`<small class=${name}>${text}</small>`;

/** With what an element is taken, and how long that takes. */
function drawWay(id: string) {
  const element = contentsHere()?.elementList.find((piece) => piece.id === id);
  if (!element) return nothing;
  const way = getGatherWay(element);
  const { needItem } = elementCfgs.row(element.name);
  if (!way) return fact(`缺${needItem[0]}`, 'lacking');
  const means = way.tool ?? (needItem.length ? '徒手' : '');
  return fact(`${means}${way.minutes}分`);
}

/** A label in two parts stands on two lines where one is too short. */
const drawName = ({ label, firstPart = '' }: CellEntry) =>
  firstPart && label.startsWith(firstPart)
    ? html`${firstPart}<wbr />${label.slice(firstPart.length)}`
    : label;

/** A name of up to so many characters has the count beside it, a longer one below. */
const shortName = 3;

/** What stands below the name. */
function drawFacts({ kind, key, label, uses, level, rank }: CellEntry) {
  if (kind === 'element') {
    return html`<span class="thing-facts">${label.length > shortName ? fact(`(${uses})`) : nothing}${drawWay(key)}</span>`;
  }
  if (level === undefined && !rank) return nothing;
  return html`<span class="thing-facts">${level === undefined ? nothing : fact(`(LV${level})`)}${
    rank ? fact(`(${rank})`, 'rank') : nothing
  }</span>`;
}

function drawEntry(entry: CellEntry | null) {
  if (!entry) return html`<i class="thing gone"></i>`;
  const { kind, key, label, uses, rank, hasTask } = entry;
  const look = `thing ${kind} ${rank ?? ''} ${hasTask ? 'get-task-npc' : ''}`;
  const tap = taps[kind];
  const count = uses !== undefined && label.length <= shortName ? fact(`(${uses})`) : nothing;
  const text = html`<span class="thing-name">${drawName(entry)}${count}</span>${drawFacts(entry)}`;
  if (!tap) return html`<span class=${look}>${text}</span>`;
  // What comes to stand in the place of another kind has its own button, so that a quick second tap doesn't hit it.
  return keyed(
    kind,
    html`<button type="button" class=${look} aria-description=${hasTask ? '有未完成的任务' : nothing} @click=${() => tap(key)}>${text}</button>`,
  );
}

/** The most places that the resources have taken up since the player came to this cell. */
let room: { cell: unknown; places: number } = { cell: null, places: 0 };

/** Shows everything from its beginning, without gaps. */
function seeAnew(): void {
  room = { cell: contentsHere(), places: 0 };
  shortenLists('cell');
}

/** Leaves gaps for used up resources, so that nothing from below moves up under the gathering thumb. */
function placeTaken(taken: CellEntry[]): (CellEntry | null)[] {
  if (room.cell !== contentsHere()) seeAnew();
  const placed = keepPlacesAwhile('cell', taken, ({ label }) => label);
  room.places = Math.max(room.places, placed.length);
  return [...placed, ...Array<null>(room.places - placed.length).fill(null)];
}

/** Why less shows here than the player may expect. */
function getNote(isEmpty: boolean): string {
  if (isPitchDark()) return '没有火把，看不见资源和怪物';
  if (!isEmpty) return '';
  return isFiltered() ? '过滤之后什么也不剩' : '这里什么也没有';
}

/**
 * What can be taken and what can be met stand apart and scroll apart, and neither grows or shrinks with who
 * comes: a thumb that gathers never finds a monster in the place of its berries.
 */
function drawEntries() {
  const entries = entriesHere();
  const end = entries.map(({ kind }) => kind).lastIndexOf('element') + 1;
  // Where the light has gone out, nothing is left to keep a place for.
  const taken = isPitchDark() ? [] : placeTaken(entries.slice(0, end));
  const met = entries.slice(end);
  const note = getNote(!entries.length);
  const body = (things: (CellEntry | null)[]) => html`<div class="body">${things.map(drawEntry)}</div>`;
  // The open mini map needs the filter's room, unless the filter hides something.
  const filter = conf.showEleFilter && (isFiltered() || !isOpen('mini-map')) ? drawFilter() : nothing;
  const takenLook = `taken ${isFiltered() ? 'filtered' : ''}`;
  const isIdle = !met.length && !isShown('怪物');
  const metLook = `met ${isPitchDark() ? 'darkness' : ''} ${isIdle ? 'idle' : ''} ${filter === nothing ? 'unfiltered' : ''}`;
  return html`${taken.length ? html`<div class=${takenLook}>${body(taken)}</div>` : nothing}
    <div class=${metLook}>
      ${met.length ? body(met) : nothing}
      ${note ? empty(note) : nothing}
      ${filter}
    </div>`;
}

const kinds = ['资源', '怪物', 'NPC'] as const;

/** The buttons and the text field that filter the cell. */
function drawFilter() {
  const flip = (kind: (typeof kinds)[number]) => {
    cellFilter[kind] = !cellFilter[kind];
    seeAnew();
    lookAgain();
  };
  const search = (event: Event) => {
    cellFilter.names = (event.target as HTMLInputElement).value;
    seeAnew();
  };
  return html`<div class="cell-filter ${isFiltered() ? 'filters' : ''}">
    ${kinds.map(
      (kind) =>
        html`<button type="button" role="checkbox" aria-checked=${cellFilter[kind]} @click=${() => flip(kind)}>${kind}</button>`,
    )}
    <input
      type="search"
      enterkeyhint="done"
      autocomplete="off"
      aria-label="过滤名称"
      placeholder="可用逗号分割"
      .value=${cellFilter.names}
      @input=${search}
    />
  </div>`;
}

const isFiltered = () =>
  conf.showEleFilter && (kinds.some((kind) => !cellFilter[kind]) || Boolean(cellFilter.names));

/** Sun or moon behind what stands here. */
const drawSky = () =>
  conf.showDayNightBack ? html`<i class="sky ${getDayOrNight() === '夜' ? 'night' : 'day'}"></i>` : nothing;

/** What stands on the player's cell. */
export const cell: View = {
  name: 'cell',
  kind: 'block',
  label: '此地',
  draw: () => html`${drawSky()}${drawEntries()}`,
};
