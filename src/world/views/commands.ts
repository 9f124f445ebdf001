import { html, nothing } from 'lit-html';
import { data, isInHome } from '../../core/record';
import { open } from '../../core/screen';
import { searchMin } from '../../core/session';
import type { View } from '../../page/view';
import { taskOver } from '../../tasks/guide';
import { timeLapses } from '../clock';

/** Costs time only; what is found is what time brings. */
function exploreCell(): void {
  taskOver('203');
  timeLapses(searchMin);
}

const command = (label: string, tap: () => void, key = '', name = '') => html`<button
  type="button"
  class="command ${name}"
  pc-click=${key || nothing}
  @click=${tap}
>${label}${key ? html`<kbd class="only-pc">${key}</kbd>` : nothing}</button>`;

/** What can be done on the player's cell. */
export const commands: View = {
  name: 'commands',
  kind: 'block',
  follows: ['cell'],
  draw: () => html`${isInHome() && !data.inDungeon ? command('回家', () => open('home'), 'H') : nothing}
    ${command('功能', () => open('function-win'))}
    ${command('探索', exploreCell, 'R', 'search')}`,
};
