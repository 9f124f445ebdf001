/*
 * Lists the races open to a rebirth beside the description of the one picked, and confirms the
 * pick. The chosen name is module state and outlives the window, so it is cleared both on closing
 * and after a confirmation that shut the window.
 */
import { html } from 'lit-html';
import { close, isOpen } from '../../core/screen';
import { confirmChoice, empty } from '../../page/parts';
import type { View } from '../../page/view';
import { getRebirthRaces, superRebirthSelectRace } from '../awakening';
import { raceName } from './names';
import { getRaceText } from './text';

let chosen = '';

function choose(name: string): void {
  chosen = name;
  // The box is reused from race to race and would otherwise keep the scroll position of the last
  // text.
  document.querySelector('.super-select-race .race-info')?.scrollTo(0, 0);
}

function shut(): void {
  chosen = '';
  close('super-select-race');
}

function confirm(): void {
  if (!chosen) return;
  superRebirthSelectRace(chosen);
  // After a no the window stays, and the choice with it.
  if (!isOpen('super-select-race')) chosen = '';
}

/** The window in which the player chooses another race. */
export const rebirthChoice: View = {
  name: 'super-select-race',
  kind: 'window',
  title: '选择种族',
  onClose: shut,
  draw: () => html`<div class="panels">
    <nav class="race-list" aria-label="种族">${getRebirthRaces().map(
      (name) => html`<button
      type="button"
      class="race ${name === chosen ? 'active' : ''}"
      aria-pressed=${name === chosen}
      @click=${() => choose(name)}
    >${raceName(name)}</button>`,
    )}</nav>
    <div class="race-info">${chosen ? getRaceText(chosen) : empty('点击种族，查看它的能力、技能和配方')}</div>
  </div>`,
  foot: () => html`${confirmChoice('确定', '请先选择种族', Boolean(chosen), confirm)}`,
};
