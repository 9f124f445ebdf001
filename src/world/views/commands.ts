import { html, nothing } from 'lit-html';
import { keyed } from 'lit-html/directives/keyed.js';
import { renderAreaWin } from '../../areas/areas';
import { hasArea } from '../../areas/land';
import { openAutoKill } from '../../battle/autoKill';
import { hasReward } from '../../codex/achievements';
import { conf, data, isInHome } from '../../core/record';
import { isOpen, open } from '../../core/screen';
import { session } from '../../core/session';
import { openHome, settleHome } from '../../home/home';
import { pickUpLosts } from '../../items/discard';
import type { View } from '../../page/view';
import { saveByHand } from '../../system/slots';
import { exploreCell, searchMin } from '../gather';
import { contentsHere } from '../grid';
import { canMopUp } from '../sweep';

export interface Command {
  label: string;
  name: string;
  /** The time that it takes. */
  cost?: string;
  /** The key that presses it on a desktop. */
  key?: string;
  tap: () => void;
  /** Whether it is offered now. */
  isOffered?: () => boolean;
  /** Whether something new waits behind it. */
  hasNews?: () => boolean;
}

export const explore: Command = {
  label: '探索',
  cost: `${searchMin}分`,
  name: 'search',
  key: 'R',
  tap: exploreCell,
};
export const mopUp: Command = {
  label: '扫荡',
  name: 'gather-all',
  key: 'G',
  tap: () => open('mop-up'),
  isOffered: canMopUp,
};
export const auto: Command = {
  label: '自动',
  name: 'auto-kill-monster',
  tap: () => openAutoKill(),
  isOffered: () => data.dlcAutoKillMonster,
};

/** Commands that only some cells offer, and saving by hand. The large pad shows the first that fit. */
export const local: Command[] = [
  {
    label: '拾取',
    name: 'get-losts',
    tap: pickUpLosts,
    isOffered: () => Boolean(contentsHere()?.losts.length),
  },
  {
    label: '安家',
    name: 'create-home',
    tap: settleHome,
    isOffered: () => !data.inDungeon && !data.world.home.location.length,
  },
  {
    label: '回家',
    name: 'go-home',
    key: 'H',
    tap: openHome,
    isOffered: () => !data.inDungeon && isInHome(),
  },
  {
    label: '区域',
    name: 'area',
    tap: renderAreaWin,
    isOffered: () => !data.inDungeon && hasArea(),
  },
  { label: '保存', name: 'hand-save-btn', tap: saveByHand, isOffered: () => data.dlcHandSave },
];

/** From the bottom up. Commands that are always there come first, so that the others don't move them. */
const list: Command[] = [
  explore,
  { label: '功能', name: 'show-function', tap: () => open('function-win'), hasNews: hasReward },
  { label: '藏宝图', name: 'treasure-map', key: 'T', tap: () => open('treasure-map-win') },
  mopUp,
  auto,
  ...local.toReversed(),
];

/** Each has its own button, so that a quick second tap hits none that takes the place of another. */
export const drawCommand = ({ label, cost, name, key, tap, isOffered, hasNews }: Command) =>
  isOffered && !isOffered()
    ? nothing
    : keyed(
        name,
        html`<button type="button" class="command ${name}" pc-click=${key ?? nothing} @click=${tap}>${label}${cost ? html`<small>${cost}</small>` : nothing}${
          key ? html`<kbd class="only-pc">${key}</kbd>` : nothing
        }${hasNews?.() ? html`<i class="dot" aria-label="有奖励"></i>` : nothing}</button>`,
      );

/** Whether the large pad stands in place of commands and small pad. */
export const hasLargePad = () =>
  session.playing && isOpen('move-keys') && !conf.hideMapBtnBox && !data.inDungeon;

/** How many commands fit beside the small pad. */
const places = 7;
const getOffered = () => list.filter(({ isOffered }) => isOffered?.() ?? true);

/** The commands beyond that number, for the free corners of the small pad. */
export const getFurther = () => getOffered().slice(places);

/** What can be done on the player's cell. */
export const commands: View = {
  name: 'commands',
  kind: 'block',
  label: '行动',
  shows: () => session.playing && !hasLargePad(),
  draw: () => html`${getOffered().slice(0, places).map(drawCommand)}`,
};
