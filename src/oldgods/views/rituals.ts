import { html, nothing } from 'lit-html';
import { close } from '../../core/screen';
import { rituals } from '../../core/tables';
import { material } from '../../home/views/work';
import { canPay } from '../../items/pay';
import { bar, button, empty, entry, frame } from '../../page/parts';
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

const getChosen = () => rituals.get(chosen.ritual);

/** Whom the chosen ritual calls, and what it takes. */
function drawDetail() {
  const ritual = getChosen();
  if (!ritual) return nothing;
  return html`<div class="ritual-detail">
    <h3>${ritual.god}</h3>
    ${drawInterest(ritual.god)}
    <div class="materials">${Object.entries(ritual.need).map(material)}</div>
  </div>`;
}

function drawRitual(name: string) {
  const active = name === chosen.ritual;
  return html`${entry(name, () => selectRitual(name), { active, name: 'ritual-list-row' })}${active ? drawDetail() : nothing}`;
}

export const ritual: View = {
  name: 'ritual',
  kind: 'window',
  title: '仪式台',
  draw: () => {
    const learned = getLearnedRituals();
    return learned.length
      ? html`<div class="list">${learned.map(drawRitual)}</div>`
      : empty('你不会任何仪式');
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
  html`<span class="god-name" role="text" aria-label=${god}
    >${[...god].map((letter) => html`<i aria-hidden="true">${letter}</i>`)}</span
  >`;

const drawActs = (god: string) => html`${drawInterest(god)}
  <p class="god-air">它没有看你。它一直在看你。</p>
  <div class="god-acts">
    ${button('乞求恩赐', () => cthulhuGodGrace(god))}
    ${button('献上信仰', () => cthulhuGodBelief(god))}
    ${button('发起攻击', () => atkCthulhuGod(god), { kind: 'danger' })}
  </div>`;

/** One who was called, face to face. */
export const cthulhuGod: View = {
  name: 'cthulhu-god-win',
  kind: 'window',
  form: 'sheet',
  draw: () => frame(drawName(chosen.god), () => close('cthulhu-god-win'), drawActs(chosen.god)),
};
