import { html, nothing } from 'lit-html';
import { rituals } from '../../core/tables';
import { material } from '../../home/views/work';
import { canPay } from '../../items/pay';
import { bar, button, empty, entry, prose } from '../../page/parts';
import type { View } from '../../page/view';
import {
  atkCthulhuGod,
  chosen,
  cthulhuGodBelief,
  cthulhuGodGrace,
  getGodState,
  getLearnedRituals,
  getMaxInterest,
  selectRitual,
  startRitual,
} from '../rituals';

/** How a god stands to the player. */
function drawInterest(god: string) {
  const state = getGodState(god);
  const most = getMaxInterest(state);
  return html`<div class="interest ${state.belief ? 'believed' : ''}">
    <p><b>${state.belief ? '信仰' : '未信仰'}</b><span>兴趣值：${state.interest} / ${most}</span></p>
    ${bar(state.interest, most)}
  </div>`;
}

const drawRitual = (name: string) =>
  entry(name, () => selectRitual(name), { active: name === chosen.ritual, name: 'ritual-list-row' });

const getChosen = () => rituals.get(chosen.ritual);

export const ritual: View = {
  name: 'ritual',
  kind: 'window',
  title: '仪式台',
  draw: () => {
    const learned = getLearnedRituals();
    if (!learned.length) return empty('你不会任何仪式');
    const shown = getChosen();
    return html`<div class="list">${learned.map(drawRitual)}</div>
      ${
        shown
          ? html`<article class="ritual-detail">
            <h3>${shown.god}</h3>
            ${drawInterest(shown.god)}
            <h4>${chosen.ritual}</h4>
            <div class="materials">${Object.entries(shown.need).map(material)}</div>
          </article>`
          : nothing
      }`;
  },
  foot: () => {
    const shown = getChosen();
    if (!shown) return nothing;
    return canPay(shown.need)
      ? button('举行仪式', () => startRitual(chosen.ritual), { kind: 'main', name: 'wide' })
      : html`<p class="lacking">材料不足</p>`;
  },
};

/** Letters that don't quite keep their place. */
const drawName = (god: string) =>
  html`<h3 class="god-name" aria-label=${god}>${[...god].map((letter) => html`<span aria-hidden="true">${letter}</span>`)}</h3>`;

/** One who was called, face to face. */
export const cthulhuGod: View = {
  name: 'cthulhu-god-win',
  kind: 'window',
  form: 'sheet',
  title: '',
  draw: () => {
    const { god } = chosen;
    return html`${drawName(god)} ${drawInterest(god)}
      ${prose('它没有看你。它一直在看你。')}
      <div class="god-acts">
        ${button('乞求恩赐', () => cthulhuGodGrace(god))}
        ${button('献上信仰', () => cthulhuGodBelief(god))}
        ${button('发起攻击', () => atkCthulhuGod(god), { kind: 'danger' })}
      </div>`;
  },
};
