/*
 * Draws the home as a grid of facilities, and the sheet that raises its level. A tap on a tile
 * runs `openFacility`; the button in the foot opens the sheet, where `upgradeHome` is called. Both
 * windows work from `getLevelUpBill` and `canUpgradeHome`, so they agree on whether a next level
 * exists and can be had.
 */
import { html, nothing } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { conf, data } from '../../core/record';
import { open } from '../../core/screen';
import { button } from '../../page/parts';
import type { View } from '../../page/view';
import { canUpgradeHome, getLevelUpBill, getTiles, openFacility, upgradeHome } from '../home';
import { drawFacility } from './facilities';
import { material } from './work';

/** Opens a facility. Sorted by use, it moves to the top, so the home is scrolled there. */
function enter(name: string): void {
  openFacility(name);
  if (conf.homeOrder) document.querySelector('.home .win-body')?.scrollTo(0, 0);
}

/**
 * `conf.homeNum` sets both the class and the grid: 3 gives the class "facility3" here and
 * `--columns:3` in `draw`.
 */
const facility = (name: string) =>
  html`<button type="button" class="facility facility${conf.homeNum}" @click=${() => enter(name)}>${drawFacility(name)}</button>`;

export const home: View = {
  name: 'home',
  kind: 'window',
  // With `homeOrder` on, tiles change places by use, so an old scroll position would show other
  // facilities.
  keepsPlace: () => !conf.homeOrder,
  title: () => markup`家(等级${data.world.home.level})${codexLink('安家')}`,
  draw: () =>
    html`<div class="facilities" style="--columns:${conf.homeNum}">${getTiles().map(facility)}</div>`,
  // No bill means no button. If the upgrade can't be had yet, the button just looks plain and
  // still opens the sheet, where the player sees what is lacking.
  foot: () =>
    getLevelUpBill()
      ? button('升级', () => open('home-level-up'), {
          kind: canUpgradeHome() ? 'main' : 'plain',
        })
      : nothing,
};

export const homeLevelUp: View = {
  name: 'home-level-up',
  kind: 'window',
  form: 'sheet',
  title: '升级',
  // The bill may be gone while the sheet is still open; the empty object then draws no lines.
  draw: () => html`<div class="materials">${Object.entries(getLevelUpBill() ?? {}).map(material)}</div>`,
  foot: () => (canUpgradeHome() ? button('升级', upgradeHome, { kind: 'main' }) : nothing),
};
