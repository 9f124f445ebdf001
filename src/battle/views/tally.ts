import { html } from 'lit-html';
import { winMsg } from '../../core/messages';
import { conf } from '../../core/record';
import { session } from '../../core/session';
import type { View } from '../../page/view';

/** A running automatic fight ends with any tap that isn't marked as its own, whatever else the tap does. */
function stopAutomaticFight(event: Event): void {
  if (session.stopAutoKillMonster || (event.target as Element).closest('[data-quiet]')) return;
  winMsg('因为手动点击了任意位置所以停止自动打怪');
  session.stopAutoKillMonster = true;
}

/** What the running loop has killed so far. */
export const tally: View = {
  name: 'auto-kill-monster-count',
  kind: 'overlay',
  shows: () =>
    !session.stopAutoKillMonster &&
    !conf.noAutoKillMonsterCount &&
    Object.keys(session.autoKillMonsterCount).length > 0,
  listen: () => document.addEventListener('click', stopAutomaticFight, true),
  draw: () => html`<div>
    <b>本次自动打怪统计</b><small>可在功能里关闭</small>
    ${Object.entries(session.autoKillMonsterCount).map(([monster, kills]) => html`<p>${monster}：${kills}</p>`)}
  </div>`,
};
