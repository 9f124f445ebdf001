/*
 * Draws the sheet for a meeting with a resident: his portrait, his text and the buttons for task,
 * trade and attack. The resident comes from getPartner on each draw, and both the close button and
 * onClose run endTalk.
 */
import { html, nothing } from 'lit-html';
import { open } from '../../core/screen';
import { badge, button } from '../../page/parts';
import type { View } from '../../page/view';
import { attackNpc, endTalk, getPartner } from '../talk';
import { renderNpcShop } from '../trade';
import { speech } from './portrait';

/** Somebody whom the player has met: a face, a word, and what there is to do. */
export const talk: View = {
  name: 'npc-win',
  kind: 'window',
  form: 'sheet',
  title: () => getPartner()?.name ?? '',
  onClose: endTalk,
  draw: () => {
    // Without a partner the sheet stays blank instead of failing.
    const npc = getPartner();
    if (!npc) return nothing;
    return html`${speech(npc, npc.text, npc.showCamp ? badge(npc.camp) : nothing)}
      <div class="npc-menu">
        ${npc.task.over ? nothing : button('任务', () => open('npc-task-win'), { kind: 'main', name: 'npc-task' })}
        ${button('交易', () => renderNpcShop(npc.id), { name: 'npc-shop' })}
        ${button('攻击', () => attackNpc(npc.id), { name: 'npc-atk' })}
        ${button('关闭', endTalk, { name: 'npc-close' })}
      </div>`;
  },
};
