import { html, noChange, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { getDayOrNight, getSeason } from '../../core/calendar';
import { reportError } from '../../core/messages';
import { conf } from '../../core/record';
import { elementCfgs, monsterCfgs } from '../../core/tables';
import { qualityAttr } from '../../items/quality';
import { longList, shortenLists } from '../../page/lists';
import { button, empty, search, tabs } from '../../page/parts';
import { getImg } from '../../page/pictures';
import type { View } from '../../page/view';
import {
  codex,
  codexTypes,
  getCybernetList,
  getShownEntries,
  openCybernetLink,
  returnToList,
  searchCybernet,
  selectCybernetItem,
  selectCybernetType,
  stepBack,
  trail,
} from '../codex';
import { seeDlc } from '../topics';
import { entryName } from './links';
import { getRenderCybernetBodyHtml } from './pages';

const windowName = 'cybernet';
/** Enough to fill the screen with some to spare, so that opening draws once. */
const firstEntries = 32;

const rankColors = { '': '', 精英: 'blue', 传说: 'orange', 神话: 'red' };

function getColor(name: string): string {
  if (codex.type === '怪物') return rankColors[monsterCfgs.row(name).type];
  return elementCfgs.has(name) ? qualityAttr[elementCfgs.row(name).quality].color : '';
}

/** The player's own picture of the entry, or of any place. */
function drawPicture(name: string) {
  if (!conf.showItemImg || !name) return nothing;
  const season = getSeason();
  const half = getDayOrNight();
  const variants = (of: string) => [`${of}-${season}-${half}`, `${of}-${season}`, `${of}-${half}`];
  const plain = codex.type === '种族' ? [`种族：${name}`, name] : [name];
  const names = [...variants(name), ...plain, ...variants('地图'), '地图'];
  const picture = names.map(getImg).find(Boolean);
  return picture ? html`<img class="cybernet-bg" src=${picture} alt="" />` : nothing;
}

const drawItem = (name: string, active: string) => html`<button
  type="button"
  class="cybernet-item ${getColor(name)} ${name === active ? 'active' : ''}"
  data-name=${name}
  ?data-focus=${name === codex.entry}
  @click=${() => selectCybernetItem(name)}
>${entryName(name)}</button>`;

/** The entry whose page failed last: told once, not after every tap. */
let failed = '';

function drawPage(name: string) {
  try {
    return getRenderCybernetBodyHtml(codex.type, name);
  } catch (error) {
    if (failed !== name) reportError(error);
    failed = name;
    return nothing;
  }
}

function drawList() {
  const names = getShownEntries();
  if (names.length)
    return longList(windowName, names, (name) => drawItem(name, codex.entry || names[0]), {
      key: `${windowName}：${codex.type}`,
      first: firstEntries,
      marked: codex.entry,
    });
  return html`${empty('没有找到。换个更短的词试试')}${codex.type === '种族' ? drawAllRaces() : nothing}`;
}

/**
 * The texts of all races, shown when none has the searched name: the player may find his race by its text. Two of them
 * fill the screen.
 */
const drawAllRaces = () =>
  longList(windowName, getCybernetList('种族'), drawPage, { key: `${windowName}：所有种族`, first: 2 });

/** The title of a page. The text of a race already shows its name, so there the title is for screen readers only. */
const heading = () =>
  codex.type === '种族'
    ? html`<h2 class="unseen" tabindex="-1" data-focus>${codex.entry}</h2>`
    : html`<header>
        <small>${codex.type}</small><h2 class=${getColor(codex.entry)} tabindex="-1" data-focus>${codex.entry}</h2>
      </header>`;

/** New elements for each subject. Unlike `keyed`, it lets go of long lists that the old ones held. */
const anew = (subject: string, draw: () => unknown) => repeat([subject], () => subject, draw);

let listed = '';

/**
 * The type and the search text of the list on the page. It stays while links lead to pages of other types. Another
 * list is drawn from its top, however far it was read before.
 */
function getListed(): string {
  const wanted = `${codex.type}：${codex.search}`;
  if (codex.isReading || listed === wanted) return listed;
  shortenLists(windowName);
  listed = wanted;
  return listed;
}

const getPage = () => document.querySelector('.cybernet-body');

/** All that can be looked up: a list of names, and over it the page that is being read. */
export const codexWindow: View = {
  name: windowName,
  kind: 'window',
  title: '图鉴',
  taps: {
    'to-cybernet': ({ name = '' }) => {
      codex.readTo = getPage()?.scrollTop ?? 0;
      openCybernetLink(name);
    },
    'see-dlc': ({ name = '' }) => seeDlc(name),
  },
  steps: () => trail.length,
  stepBack() {
    stepBack();
    requestAnimationFrame(() => getPage()?.scrollTo(0, codex.readTo));
  },
  // The list keeps its place while a page is read, and begins at the top when another one takes its place.
  draw: () => html`
    ${anew(
      getListed(),
      () => html`<div class="cybernet-items" ?inert=${codex.isReading}>
        <div class="cybernet-grid">${codex.isReading ? noChange : drawList()}</div>
      </div>`,
    )}
    ${
      codex.isReading
        ? anew(
            `${codex.type}：${codex.entry}`,
            () => html`<article class="cybernet-body">
              ${drawPicture(codex.entry)} ${heading()} ${drawPage(codex.entry)}
            </article>`,
          )
        : nothing
    }`,
  foot: () =>
    codex.isReading
      ? button(`返回${codex.type}列表`, returnToList)
      : html`<div class="tools">
            ${search(codex.search, searchCybernet, '输入关键字搜索')}${button('清空', () => searchCybernet(''), { kind: 'small' })}
          </div>
          ${tabs(codexTypes, codex.type, selectCybernetType)}`,
};
