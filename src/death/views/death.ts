/*
 * Shows what the session logged up to the player's death, and leaves by a reload that waits on
 * whenSaved. The tab labels are the keys of the log table, so the picked label also finds its
 * lines.
 */
import { html } from 'lit-html';
import { host } from '../../core/host';
import { session } from '../../core/session';
import { whenSaved } from '../../core/store';
import { button, showStored, tabs } from '../../page/parts';
import type { View } from '../../page/view';

const logs = { 游戏日志: () => session.bodyLog, 战斗日志: () => session.battleLog };
const names = Object.keys(logs) as (keyof typeof logs)[];
/**
 * Kept outside the view so that the choice outlasts a redraw.
 */
let tab = names[0];

/** The window after the final death: both logs, and the button that starts anew. */
export const death: View = {
  name: 'die',
  kind: 'window',
  noBack: true,
  draw: () => html`<header class="die-head"><h2>你死了</h2></header>
    <div class="die-logs">
      ${tabs(names, tab, (name) => {
        tab = name;
      })}
      <div class="die-log" role="log">${logs[tab]().map((line) => html`<p>${showStored(line)}</p>`)}</div>
      ${button('重新开始', () => whenSaved(host.reload), { kind: 'main', name: 'restart' })}
    </div>`,
};
