/*
 * Draws the window with the achievements and help buttons on top and the groups of switches below.
 * The rows come from the table switchGroups; their state is read and changed through isSwitchedOn
 * and flipSwitch, so a new setting needs only a row there.
 */
import { html, nothing } from 'lit-html';
import { hasReward } from '../../codex/achievements';
import { open } from '../../core/screen';
import { button, buttons, onOff, section } from '../../page/parts';
import type { View } from '../../page/view';
import { renderAiAskWin, renderAskWin } from '../help';
import { flipSwitch, isSwitchedOn, type SwitchCfg, switchGroups } from '../switches';

const draw = (one: SwitchCfg) => onOff(one.label, isSwitchedOn(one), () => flipSwitch(one));

/** Every setting, with its state. */
export const functions: View = {
  name: 'function-win',
  kind: 'window',
  title: '功能',
  // A row without isOffered gives undefined, which ?? turns into true, so it is shown. A false
  // from isOffered isn't replaced and hides the row.
  draw: () => html`${section('常用功能')}
    ${buttons(
      button(
        html`成就${hasReward() ? html`<i class="dot" aria-label="有奖励"></i>` : nothing}`,
        () => open('achievement'),
        { name: 'achievement-btn' },
      ),
      button('常见问题', renderAskWin),
      button('关键字搜索', renderAiAskWin),
    )}
    ${switchGroups.map(
      ({ title, switches }) => html`${section(title)}
        <div class="switches">${switches.filter(({ isOffered }) => isOffered?.() ?? true).map(draw)}</div>`,
    )}`,
};
