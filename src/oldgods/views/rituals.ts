/*
 * Draws the window in which a ritual is picked and held, and the sheet of a summoned god. A row
 * hands its name to selectRitual; the list and the foot both read chosen.ritual, so the marked row
 * and the details agree. Both windows show a god's interest through drawInterest, and leave every
 * change to the functions of '../rituals'.
 */
import { html, nothing } from 'lit-html';
import { raceRow } from '../../character/race';
import { data } from '../../core/record';
import { close } from '../../core/screen';
import { rituals } from '../../core/tables';
import { drawBill } from '../../home/views/work';
import { canPay } from '../../items/pay';
import { bar, bringIntoView, button, empty, entry, frame } from '../../page/parts';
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
import type { Ritual } from '../types';

/** Whether the player believes in a god, and its interest in him. */
function drawInterest(god: string) {
  const state = getGodState(god);
  const most = getMaxInterest(state);
  return html`<div class="interest ${state.belief ? 'believed' : ''}">
    <p><b>${state.belief ? '信仰' : '未信仰'}</b><span>兴趣值：${state.interest} / ${most}</span></p>
    ${bar(state.interest, most)}
  </div>`;
}

/**
 * Undefined if the table has no ritual of the chosen name; the foot then stays empty.
 */
const getChosen = () => rituals.get(chosen.ritual);

/** Warns that a summoning may fail, or be deadly. */
const drawDanger = (god: string) =>
  html`<p class="danger">成功率${Math.max(getGodState(god).interest, 0)}%，失败也会消耗材料；理智${data.san}，召唤成功会降低1~100点，${raceRow().staysSane ? '最低降到1' : '降到0就会死亡'}</p>`;

/** A ritual's god and its price. */
const drawDetail = ({ god, need }: Ritual) =>
  html`<div class="recipe-detail">
    <h3>${god}</h3>
    ${drawInterest(god)}
    <h3>${chosen.ritual}</h3>
    ${drawBill(need)}
  </div>`;

function drawRitual(name: string) {
  // The choice comes before the scrolling, since the selector looks for the active row, and a row
  // is active only while its name equals chosen.ritual.
  const select = () => {
    selectRitual(name);
    // The details at the foot make the list shorter, and might hide the chosen row.
    bringIntoView('.ritual .ritual-list-row.active');
  };
  return entry(name, select, { active: name === chosen.ritual, name: 'ritual-list-row' });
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
    // With materials lacking, the god and the price still show, but neither the warning nor the
    // button.
    if (!canPay(shown.need)) return html`${drawDetail(shown)}<p class="lacking">材料不足</p>`;
    // Only a summoning carries the warning. Its chance is the god's interest, with 0 as the floor:
    // 35 reads as 35%, -5 as 0%. The button reads chosen.ritual when it is pressed, not when it is
    // drawn.
    return html`${drawDetail(shown)}${shown.type === '召唤' ? drawDanger(shown.god) : nothing}
      ${button('举行仪式', () => startRitual(chosen.ritual), { kind: 'main' })}`;
  },
};

/** The god's name in letters that the styles move about. */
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

/** The window of a summoned god. */
export const cthulhuGod: View = {
  name: 'cthulhu-god-win',
  kind: 'window',
  form: 'sheet',
  // The god is read from chosen at each drawing, so one view serves them all. The name given to
  // close has to match the view's own.
  draw: () => frame(drawName(chosen.god), () => close('cthulhu-god-win'), drawActs(chosen.god)),
};
