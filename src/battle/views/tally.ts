import { html } from 'lit-html';
import { conf } from '../../core/record';
import { session } from '../../core/session';
import type { View } from '../../page/view';

/** What the running loop has killed so far. */
export const tally: View = {
  name: 'auto-kill-monster-count',
  kind: 'overlay',
  shows: () =>
    !session.stopAutoKillMonster &&
    !conf.noAutoKillMonsterCount &&
    Object.keys(session.autoKillMonsterCount).length > 0,
  draw: () => html`<div>
    <b>本次自动打怪统计</b><small>可在功能里关闭</small>
    ${Object.entries(session.autoKillMonsterCount).map(([monster, kills]) => html`<p>${monster}：${kills}</p>`)}
  </div>`,
};
