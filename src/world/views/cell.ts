import { html, nothing } from 'lit-html';
import { startBattle } from '../../battle/start';
import { renderEdu } from '../../companion/talk';
import { getDayOrNight } from '../../core/calendar';
import { refuse } from '../../core/messages';
import { conf, data, here, inBattle } from '../../core/record';
import { isOpen } from '../../core/screen';
import { save } from '../../core/store';
import { elementCfgs } from '../../core/tables';
import { openTemple } from '../../deities/worship';
import { renderMercenaryGuildWin } from '../../guilds/shops';
import { leaveDungeon, reloadDungeon } from '../../monsters/dungeons';
import { inspirationStruck } from '../../oldgods/inspiration';
import { clickCthulhuGod } from '../../oldgods/rituals';
import { keepPlaces } from '../../page/lists';
import { empty } from '../../page/parts';
import type { View } from '../../page/view';
import { clickNpc } from '../../residents/talk';
import { renderWanderingMerchantShop } from '../../trade/pointShops';
import { cellFilter } from '../cell';
import { entriesHere } from '../entries';
import { gatherElement, getGatherWay } from '../gather';
import { contentsHere } from '../grid';
import { countTorches } from '../hazards';
import { clickWorldExit } from '../travel';
import { digTreasure } from '../treasure';
import type { CellEntry } from '../types';

/** A second tap, before the battle shows, would end it. */
function attack(name: string): void {
  if (inBattle()) return;
  startBattle(name, { isPlayerFirst: true });
  save();
}

/** When the player gathered last. */
let gatheredAt = '';
const getMoment = () => `${Number(data.date)} ${here()}`;
/** Grows with every drawing that doesn't follow on a gathering. */
let scene = 0;
/** How many others stand before the resources. */
let before = 0;

function gather(id: string): void {
  gatherElement(id);
  gatheredAt = getMoment();
}

/** Until something else is done, a thumb that gathers finds everything where it was. */
function placeEntries(entries: CellEntry[]): (CellEntry | null)[] {
  const elements = entries.filter(({ kind }) => kind === 'element');
  const others = entries.filter(({ kind }) => kind !== 'element');
  if (gatheredAt !== getMoment()) {
    scene++;
    before = Math.max(0, entries.indexOf(elements[0]));
  }
  const placed = keepPlaces('cell', elements, ({ label }) => label, String(scene));
  return [...others.slice(0, before), ...placed, ...others.slice(before)];
}

const taps: Record<CellEntry['kind'], ((key: string) => void) | null> = {
  explosive: null,
  edu: renderEdu,
  element: gather,
  monster: attack,
  'leave-dungeon': leaveDungeon,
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

/** With what an element is taken, and how long that takes. */
function drawWay(id: string) {
  const element = contentsHere()?.elementList.find((piece) => piece.id === id);
  if (!element) return nothing;
  const way = getGatherWay(element);
  const { needItem } = elementCfgs.row(element.name);
  if (!way) return html`<small class="way lacking">缺${needItem[0]}</small>`;
  const means = way.tool ?? (needItem.length ? '徒手' : '');
  return html`<small class="way">${means}${way.minutes}分</small>`;
}

const isResource = (entry: CellEntry | null) => !entry || entry.kind === 'element';

/** A resident's trade and name stand on two lines where one is too short. */
const drawLabel = ({ label, trade = '' }: CellEntry) =>
  trade && label.startsWith(trade) ? html`${trade}<wbr />${label.slice(trade.length)}` : label;

function drawEntry(entry: CellEntry | null) {
  if (!entry) return html`<i class="thing gone"></i>`;
  const { kind, key, uses, level, rank, hasTask } = entry;
  const look = `thing ${kind} ${rank ?? ''} ${hasTask ? 'get-task-npc' : ''}`;
  const tap = taps[kind];
  const text = html`<span class="thing-name"
      >${drawLabel(entry)}${uses === undefined ? nothing : html`<small>(${uses})</small>`}${
        level === undefined ? nothing : html`<small>(LV${level})</small>`
      }${rank ? html`<small class="rank">(${rank})</small>` : nothing}</span
    >${kind === 'element' ? drawWay(key) : nothing}`;
  if (!tap) return html`<span class=${look}>${text}</span>`;
  return html`<button type="button" class=${look} aria-description=${hasTask ? '有未完成的任务' : nothing} @click=${() => tap(key)}>${text}</button>`;
}

/** With more things than these, a group keeps room for a good part of them, unless the small map needs it. */
const few = { taken: 8, met: 5 };
const hasRoom = () => !isOpen('mini-map');

function drawGroup(group: keyof typeof few, entries: (CellEntry | null)[]) {
  if (!entries.length) return nothing;
  const isDark = data.dlcKeepDark && !countTorches();
  const look = `body ${group} ${entries.length > few[group] && hasRoom() ? 'many' : ''} ${isDark ? 'darkness' : ''}`;
  return html`<div class=${look}>${entries.map(drawEntry)}</div>`;
}

/**
 * What can be taken and what can bite stand apart, so that a quick thumb doesn't slip from one to the
 * other. Each group scrolls by itself: many resources don't push out of sight what stands beside them.
 */
function drawEntries(entries: (CellEntry | null)[]) {
  const taken = entries.map(isResource).lastIndexOf(true) + 1;
  return html`${drawGroup('taken', entries.slice(0, taken))}${drawGroup('met', entries.slice(taken))}`;
}

const kinds = ['资源', '怪物', 'NPC'] as const;

/** What of the cell is shown. */
function drawFilter() {
  const refresh = () => {
    gatheredAt = '';
  };
  const flip = (kind: (typeof kinds)[number]) => {
    cellFilter[kind] = !cellFilter[kind];
    if (!cellFilter[kind]) refuse(`${kind}已隐藏，再点一次就会显示`);
    refresh();
  };
  const search = (event: Event) => {
    cellFilter.names = (event.target as HTMLInputElement).value;
    refresh();
  };
  return html`<div class="cell-filter">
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
  draw: () => {
    const entries = placeEntries(entriesHere());
    return html`${drawSky()}
      ${entries.length ? drawEntries(entries) : empty(isFiltered() ? '过滤之后什么也不剩' : '这里什么也没有')}
      ${conf.showEleFilter && hasRoom() ? drawFilter() : nothing}`;
  },
};
