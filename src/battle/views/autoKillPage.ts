import { html } from 'lit-html';
import { status } from '../../character/views/status';
import { conf } from '../../core/record';
import { session } from '../../core/session';
import { getMonsterName } from '../../monsters/names';
import { floatingWithin } from '../../page/dialogues';
import { drawLogLine } from '../../page/log';
import { show } from '../../page/parts';
import type { View } from '../../page/view';
import { fightsByItself, latest } from '../autoKill';
import { stopAutomation } from '../state';
import { drawHp } from './label';

/** Any tap stops the automatic fights, whatever else it does, except on elements with `data-quiet`. */
function onTap(event: Event): void {
  if (session.stopAutoKillMonster || (event.target as Element).closest('[data-quiet]')) return;
  stopAutomation('因为手动点击了任意位置所以停止自动打怪');
}

/** Escape stops the automatic fights, and nothing else: by keyboard no button can be reached between two. */
function onKey(event: KeyboardEvent): void {
  if (session.stopAutoKillMonster || event.key !== 'Escape') return;
  event.stopImmediatePropagation();
  stopAutomation('因为按了Esc键停止自动打怪');
}

const howToStop = html`<small>点一下屏幕停止</small>`;

function drawTally() {
  const kills = Object.entries(session.autoKillMonsterCount);
  if (conf.noAutoKillMonsterCount || !kills.length) return howToStop;
  return html`<header><b>本次自动打怪统计</b> <small>可在功能里关闭</small> ${howToStop}</header>
    ${kills.map(([monster, count]) => html`<p><span>${monster}：</span>${count}</p>`)}`;
}

/** How the loop is stopped and what it has killed so far, while it waits for the next monster to come. */
export const tally: View = {
  name: 'auto-kill-monster-count',
  kind: 'overlay',
  shows: () => !session.stopAutoKillMonster && !fightsByItself(),
  listen() {
    document.addEventListener('click', onTap, true);
    document.addEventListener('keydown', onKey, true);
  },
  draw: () => html`<div>${drawTally()}</div>`,
};

/** As many lines as the largest phone has room for. */
const lines = 12;

function drawLatest() {
  const { enemy } = latest;
  if (!enemy) return html`<h2>寻找怪物中</h2>`;
  return html`<h2 class=${enemy.type}>${show(getMonsterName(enemy))}</h2>
    ${drawHp(enemy, enemy.showName ?? enemy.name)}`;
}

/**
 * The page of the automatic fights, of which there are many a second: the latest enemy, what was won, the
 * player's state. Each part keeps its place, and nothing here takes the tap that stops the fights.
 */
export function drawAutomaticFights() {
  return html`<div class="automatic">
  <button type="button" class="unseen">停止自动打怪</button>
  <header class="battle-enemy">${drawLatest()}</header>
  <div class="won">${session.bodyLog.slice(0, lines).map(drawLogLine)}</div>
  <div class="over-log">${floatingWithin(session.bodyLog[0])}</div>
  <div class="attrs">${status.draw()}</div>
  <div class="tally ${conf.noAutoKillMonsterCount ? 'off' : ''}">${drawTally()}</div>
</div>`;
}
