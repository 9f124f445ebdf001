import { html, nothing } from 'lit-html';
import { startBattle } from '../../battle/start';
import { data, here } from '../../core/record';
import { monsterCfgs } from '../../core/tables';
import { empty } from '../../page/parts';
import type { View } from '../../page/view';
import { gatherElement } from '../gather';

const thing = (name: string, label: string, note: string, tap: () => void) => html`<button
  type="button"
  class="thing ${name}"
  @click=${tap}
><span>${label}</span>${note ? html`<small>${note}</small>` : nothing}</button>`;

/** What stands on the player's cell. */
export const cell: View = {
  name: 'cell',
  kind: 'block',
  draw: () => {
    const { elementList = [], monsterList = [] } = data.world.mapElements[here()] ?? {};
    if (!elementList.length && !monsterList.length) return empty('这里什么也没有');
    return html`<div class="body">
      ${elementList.map((piece) => thing('element', piece.name, String(piece.num), () => gatherElement(piece.id)))}
      ${monsterList.map((entry) => {
        const name = entry.split('(')[0];
        const { level, type } = monsterCfgs.row(name);
        return thing(`monster ${type ?? ''}`, name, `LV${level}${type ?? ''}`, () => startBattle(name, true));
      })}
    </div>`;
  },
};
