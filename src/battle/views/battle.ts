/*
 * Draws the battle window and turns taps and held touches into moves. Each draw shows either the
 * page of the automatic fights or, from `data.battleMonster`, the enemy, the log, the player and
 * the tiles of the chosen tab. A tapped tile notes how long the log was, runs the handler for its
 * kind and then has the new hit points spoken, and the next draw marks the lines added since. The
 * chosen tab and that count live in module variables, so they outlast a redraw. A separate overlay
 * ends an attack that continues by itself, while touch listeners on the document start and end one
 * that is held.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { getAtkSpd } from '../../character/race';
import { isLowHp } from '../../character/vitals';
import { codexLink } from '../../core/markup';
import { says, speak } from '../../core/messages';
import { conf, data } from '../../core/record';
import { isOpen } from '../../core/screen';
import { session } from '../../core/session';
import { saveConf } from '../../core/store';
import { formatNumber, parseFloat2Fiexd } from '../../core/texts';
import { getNumByBag } from '../../items/bag';
import { isSkillStone } from '../../items/piece';
import { getMonsterName } from '../../monsters/names';
import type { BattleMonster } from '../../monsters/types';
import { floatingWithin } from '../../page/dialogues';
import { keepPlaces, longList, longLog } from '../../page/lists';
import { empty, show, showStored, tabs } from '../../page/parts';
import { getImg } from '../../page/pictures';
import type { View } from '../../page/view';
import { fightsByItself } from '../autoKill';
import { getReduceCap } from '../damage';
import { killPlayer } from '../flight';
import { battleUseItem, throwAtk } from '../items';
import { battleClickWeapon, callAutoBattle, letGo, toggleKeepAtk } from '../moves';
import { enemyName, stopAttacking } from '../state';
import { isSeal } from '../status';
import { type BattleTab, type BattleTile, battleTabs, getTiles } from '../tiles';
import type { Combatant } from '../types';
import { drawAutomaticFights } from './autoKillPage';
import { drawHp, drawPieceName, getPlayerLabel } from './label';

let tab: BattleTab = '全部';

/**
 * The `Record` type demands a handler for each kind, so a new kind won't compile until it has one
 * here. `drawTile` gives `only-show` tiles no button, so their empty handler is there for the type
 * alone.
 */
const taps: Record<BattleTile['kind'], (id: string) => void> = {
  weapon: battleClickWeapon,
  drug: battleUseItem,
  throw: throwAtk,
  'kill-player': killPlayer,
  'only-show': () => {},
};

/** How many lines had been written before the player's last move. */
let read = 0;

/** Tells screen readers the hit points of both sides. */
function speakState(): void {
  // A move can end the battle and leave no enemy; then nothing is spoken.
  const enemy = data.battleMonster;
  if (enemy) speak(`HP ${formatNumber(data.hp)}，${enemyName()} ${formatNumber(enemy.hp)}`);
}

/** Whoever has read back in the log sees what his move brings, and all that it sets going. */
const seeNewest = () => document.querySelector('.battle-log')?.scrollTo(0, 0);

function act({ kind, id }: BattleTile): void {
  seeNewest();
  // Must be noted before the handler writes its lines. With 40 lines before the move and 43 after
  // it, `drawLine` marks indexes 0 to 2, the newest, as new.
  read = session.battleLines;
  taps[kind](id);
  speakState();
}

/**
 * A harmful status has the class `debuff` whatever its type, and so has one without a type.
 */
const drawStatuses = ({ status }: Combatant, name: string) =>
  status.length
    ? html`<ul class="battle-status ${name}">${status.map(
        (entry) =>
          html`<li class=${entry.harm ? 'debuff' : entry.type || 'debuff'}>${entry.name}(${formatNumber(entry.num)})</li>`,
      )}</ul>`
    : nothing;

const percent = (share: number) => Math.round(share * 100);

/**
 * Gives a truthy or falsy value rather than a boolean. It also decides whether the player's own
 * attributes are drawn, not just the enemy's.
 */
const seesAttrs = (enemy: BattleMonster) => enemy.marks.ngd || getNumByBag('观察之眼');

/**
 * `atkSpd` may be text because the enemy's speed comes already formatted. Without `rest` a fifth,
 * empty span is still drawn.
 */
const drawAttrs = (atk: number, def: number, suck: number, atkSpd: number | string, rest = '') => {
  const texts = [
    `攻击：${formatNumber(atk)}`,
    `防御：${formatNumber(def)}`,
    `吸血：${formatNumber(suck)}%`,
    `攻速：${atkSpd}`,
  ];
  return html`<p class="battle-attrs">${[...texts, rest].map((text) => html`<span>${text}</span>`)}</p>`;
};

function drawOwnAttrs() {
  const suck = (data.weapon?.suck ?? 0) + (data.armor?.suck ?? 0) + data.suck;
  // Nothing here lowers the figure to the cap; the two are printed side by side. A share of 0.35
  // reads as 35%.
  const reduced = percent(parseFloat2Fiexd(data.reduceHart));
  const reduction = `减伤：${reduced}%(最大:${percent(getReduceCap())}%)`;
  return drawAttrs(data.atk, data.def, suck, getAtkSpd(), reduction);
}

function drawTile(tile: BattleTile | null) {
  // A null entry stands for an empty place and is drawn as a bare element, so that the tiles after
  // it don't move up.
  if (!tile) return html`<i></i>`;
  const { kind, id, name, mark, note, look = '' } = tile;
  const label = html`<span class="tile-name">${drawPieceName(name)}</span>${
    mark ? html`<span class="tile-mark">(${mark})</span>` : nothing
  }<span class="tile-note">${note}</span>`;
  if (kind === 'only-show') return html`<div class="battle-tile only-show ${look}">${label}</div>`;
  // `listenToHolds` finds a weapon by the class that `kind` gives and by `data-id`; changing
  // either here breaks holding a tile.
  return html`<button
    type="button"
    class="battle-tile ${kind} ${look}"
    data-id=${id}
    @click=${() => act(tile)}
  >${label}</button>`;
}

/**
 * `auto` counts as fixed to keep it out of the changing list, though `drawActions` takes it out
 * again and draws it beside the tabs.
 */
const isFixed = ({ id, look }: BattleTile) =>
  look === 'hand' || ['armor', 'hand', 'dodge', 'run', 'give-up', 'auto'].includes(id);

const drawSwitch = (label: string, on: boolean, tap: () => void) => html`<button
  type="button"
  class="battle-switch"
  role="switch"
  aria-checked=${on}
  @click=${tap}
><span>${label}：</span>${on ? '已开启' : '已关闭'}</button>`;

function toggleAuto(): void {
  conf.showAutoBattle = !conf.showAutoBattle;
  saveConf();
}

function drawEnemy(enemy: BattleMonster) {
  return html`<header class="battle-enemy">
    <h2 class=${enemy.type}>${show(getMonsterName(enemy))}${show(codexLink(enemy.name))}</h2>
    ${drawHp(enemy, enemyName())}
    ${seesAttrs(enemy) ? drawAttrs(enemy.atk, enemy.def, enemy.suck, formatNumber(enemy.atkSpd)) : nothing}
    ${drawStatuses(enemy, 'enemy')}
  </header>`;
}

/** The player's actions. Tabs and permanent tiles are at the very foot, where nothing moves them. */
function drawActions() {
  const tiles = getTiles(tab);
  const auto = tiles.find(({ id }) => id === 'auto');
  const rest = keepPlaces(
    'battle',
    tiles.filter((tile) => !isFixed(tile)),
    ({ id }) => id,
    tab,
  );
  const isSilenced = isSeal(data) && data.bag.some(isSkillStone);
  return html`<div class="battle-acts ${conf.hideEquipColor ? 'hideEquipColor' : ''}">
    ${isSilenced ? html`<p class="battle-hint">你被封印，技能石无法使用</p>` : nothing}
    ${rest.length ? html`<div class="battle-more"><div class="weapons">${longList('battle', rest, drawTile)}</div></div>` : nothing}
    <div class="weapons fixed">${repeat(
      tiles.filter((tile) => isFixed(tile) && tile !== auto),
      // When the weapon breaks, the next blow is struck with the same tile.
      ({ id, look }) => look ?? id,
      drawTile,
    )}</div>
    <div class="battle-tabs">
      ${tabs(battleTabs, tab, (name) => {
        tab = name;
      })}
      ${auto ? drawTile(auto) : nothing}
    </div>
  </div>`;
}

/** A longer label has a line of its own. */
const longestLabel = 6;

function drawPlayer(enemy: BattleMonster) {
  const { name, suffix } = getPlayerLabel();
  const label = html`<p class="self-name">${name}<span>${suffix}</span></p>`;
  // “我” alone has 1 character and stays beside the bar. “我，理智：80/100” has 11, more than 6, so it
  // moves above, and “HP” takes its place.
  const isLong = name.length + suffix.length > longestLabel;
  return html`<div class="battle-player">
    ${drawStatuses(data, 'player')} ${isLong ? label : nothing}
    <div class="own-line">
      <div class="self">${isLong ? html`<p class="self-name">HP</p>` : label} ${drawHp(data, 'HP', isLowHp())}</div>
      <div class="battle-switches">
        ${drawSwitch('自动攻击', conf.showAutoBattle, toggleAuto)}
        ${drawSwitch('连续攻击', conf.keepAtk, toggleKeepAtk)}
      </div>
    </div>
    ${seesAttrs(enemy) ? drawOwnAttrs() : nothing}
  </div>`;
}

/** A line of the log; those of the last turn stand out. */
const drawLine = (line: string, index: number) =>
  html`<p class=${index === 0 || index < session.battleLines - read ? 'new' : ''}>${showStored(line)}</p>`;

/** The log. New players are told there how to attack, since no button says “attack”. */
const drawLines = () =>
  session.battleLog.length || data.level > 1
    ? longLog('battle', session.battleLog, session.battleLines, drawLine)
    : empty('点击武器或技能，攻击敌人');

/**
 * `JSON.stringify` quotes and escapes the address for use inside `url()`. Without a picture,
 * `nothing` leaves the style attribute out altogether.
 */
const drawLog = (image: string) => html`<div
  class="battle-log"
  style=${image ? `--picture:url(${JSON.stringify(image)})` : nothing}
>${drawLines()}</div>`;

export const battle: View = {
  name: 'battle',
  kind: 'window',
  noBack: true,
  placesFloating: true,
  shows: () => isOpen('battle') || fightsByItself(),
  draw: () => {
    // Comes before the check for an enemy, because the automatic page must also be drawn while
    // there is none.
    if (fightsByItself()) return drawAutomaticFights();
    const enemy = data.battleMonster;
    if (!enemy) return nothing;
    return html`${drawEnemy(enemy)}
      ${drawLog(conf.showItemImg ? getImg(enemy.name) : '')}
      <div class="over-log">${floatingWithin(session.battleLog[0])}</div>
      ${drawPlayer(enemy)} ${drawActions()}`;
  },
  taps: { 'monster-affixes': ({ list = '' }) => says(list) },
};

/** An attack goes on for as long as the finger rests on its button. */
function listenToHolds(): void {
  const lift = (event: Event) => {
    // When `letGo` answers false, cancelling the touch keeps the browser from sending a click
    // after it, which would use the tile a second time.
    if (!letGo() && event.cancelable) event.preventDefault();
  };
  const hold = ({ target }: Event) => {
    // The touch may land on a span inside the tile, hence `closest`. The `auto` tile lies outside
    // `.weapons` and can't be held.
    const id = (target as Element).closest<HTMLElement>('.weapons .weapon')?.dataset.id;
    if (!id) return;
    if (conf.keepAtk) seeNewest();
    callAutoBattle(id);
    // The tile may go before the finger does, and then the page hears no more of it.
    target!.addEventListener('touchend', lift, { once: true });
    for (const end of ['touchmove', 'touchcancel']) {
      // Moving the finger, as in scrolling, ends the hold too. `letGo` is the same function each
      // time, so a listener left from an earlier touch on this element isn't added twice.
      target!.addEventListener(end, letGo, { once: true, passive: true });
    }
  };
  document.addEventListener('touchstart', hold, { passive: true });
  // A page that gets hidden may never hear the finger lift, so the hold ends here as well.
  document.addEventListener('visibilitychange', letGo);
}

function stop(): void {
  stopAttacking();
  speakState();
}

/** Lies over the battle while it goes on by itself; a tap anywhere stops that. */
export const stopAutoBattle: View = {
  name: 'stop-auto-battle',
  kind: 'overlay',
  listen: listenToHolds,
  placesFloating: true,
  onClose() {
    // A tile that is held stays so: its finger ends the attack.
    if (session.autoBattleId === null) stop();
  },
  // `session.autoBattleId` is null when the attack runs without a held tile, the same test as in
  // `onClose`. The text then asks for a tap; otherwise it asks to lift the finger.
  draw: () => html`<button
    type="button"
    class=${session.autoBattleId === null ? '' : 'held'}
    data-focus
    @click=${stop}
  ><span>${session.autoBattleId === null ? '自动攻击中，点击屏幕停止' : '连续攻击中，松手停止'}</span></button>`,
};
