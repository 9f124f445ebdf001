import { html, nothing } from 'lit-html';
import { getLevelUpExp, raceRow } from '../../character/race';
import { getDayOrNight, getMonthName, getSeason } from '../../core/calendar';
import { formatDate, getTimeWords } from '../../core/dates';
import { alertWin } from '../../core/messages';
import { conf, data, here } from '../../core/record';
import { session } from '../../core/session';
import { formatNumber, percentage } from '../../core/texts';
import { seeFestival } from '../../festivals/pages';
import { getImg } from '../../page/pictures';
import type { View } from '../../page/view';
import { terrainHere } from '../grid';
import { countTorches } from '../hazards';
import { inkOf } from './marks';

/** The player's own picture of this place at this season and hour, or of any place. */
function getPicture(): string | undefined {
  if (!conf.showItemImg) return undefined;
  const season = getSeason();
  const half = getDayOrNight();
  const names = [terrainHere(), '地图'].flatMap((place) => [
    `${place}-${season}-${half}`,
    `${place}-${season}`,
    `${place}-${half}`,
    place,
  ]);
  return names.map(getImg).find(Boolean);
}

export const placePicture: View = {
  name: 'place-picture',
  kind: 'block',
  shows: () => session.playing && Boolean(getPicture()),
  draw: () => html`<img src=${getPicture()} alt="" />`,
};

/** A line that is too long breaks before the date, not within it. */
function drawDate() {
  const { worldReallyNum, order, date } = data;
  return html`${worldReallyNum > 0 ? `[真实度:${worldReallyNum}%]` : ''}${order > 1 ? `${order}周目` : ''}<span>${formatDate(date, 'yyyy年MM月dd日 hh:mm')}</span>`;
}

function drawLevel() {
  const { level, exp } = data;
  return html`<p class="level">LV <b>${formatNumber(level)}</b>(${percentage(exp, getLevelUpExp())}%)</p>`;
}

/** The cell on which `drawTimes` last had something to show. */
let timedAt = '';

/**
 * The time since the last sleep, and how long the juice still shows. When both are over, their line stays
 * until the player leaves the cell, so that nothing below moves up under a resting thumb.
 */
function drawTimes() {
  const { date, sleepTime, guozhiTime } = data;
  const times = [
    raceRow().needsSleep ? `(上次睡觉：${getTimeWords(date.getTime() - sleepTime)}前)` : '',
    date.getTime() < guozhiTime ? `(🍺：${getTimeWords(guozhiTime - date.getTime())})` : '',
  ].join('');
  if (times) timedAt = here();
  return timedAt === here() ? html`<p class="times">${times || '\u00a0'}</p>` : nothing;
}

function tellMonth(): void {
  if (data.monthType) alertWin(`本月为[${data.monthType.name}]，${data.monthType.text}`);
}

/** A tap on place or time tells the theme of the month, where there is one. */
const withMonth = (text: unknown) =>
  getMonthName() ? html`<button type="button" @click=${tellMonth}>${text}</button>` : text;

function drawPlace() {
  const { world, location } = data;
  return html`<h1 class="map-name">${withMonth(
    html`${world.name}：<b class="ink" style=${inkOf(location)}>${terrainHere()}</b><small>[${location.join()}]</small>`,
  )}</h1>`;
}

function drawFestival() {
  const { festival } = session;
  if (!festival) return nothing;
  const { name } = festival;
  return html`<button type="button" class="festival" @click=${() => seeFestival(name)}>${name.replace('活动', '')}</button>`;
}

function drawTime() {
  if (!conf.showSeasonDayNight) return nothing;
  const half = getDayOrNight();
  return html`<p class="time ${half === '夜' ? 'night' : 'day'}"><span>${getSeason()}</span><span>${half}</span></p>`;
}

/** Which of the great roaming monsters live. */
function drawMyths() {
  const { mythMonster } = data.world;
  if (!conf.showMythStatus || !mythMonster.length) return nothing;
  return html`<ul class="myths">${mythMonster.map(
    ({ name, deathTime }) =>
      html`<li class=${deathTime === null ? 'alive' : 'dead'}>${deathTime === null ? '存活' : '死亡'}：${name}</li>`,
  )}</ul>`;
}

export const header: View = {
  name: 'head',
  kind: 'block',
  label: '地点',
  draw: () => html`<i class="horizon" style=${inkOf(data.location)}></i>
    <div class="where">
      ${drawPlace()}
      <div class="signs">
        ${drawFestival()}${data.dlcKeepDark ? html`<span class="torches">🔥${countTorches()}</span>` : nothing}${drawTime()}
      </div>
    </div>
    <div class="when"><p class="date">${withMonth(drawDate())}</p>${drawLevel()}</div>
    ${drawTimes()}${drawMyths()}`,
};
