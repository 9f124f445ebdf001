/*
 * Draws the bed, which offers a rest for each length in `sleepHours`, and the kitchen, which cooks
 * over a fire. The kitchen shares its recipe list, details and batch choice with the work window.
 * `getFireTime` decides both what stands above the list and whether the make buttons work.
 */
import { html } from 'lit-html';
import { canPay, getHeld } from '../../items/pay';
import { badge, button, enough } from '../../page/parts';
import type { View } from '../../page/view';
import { getKitchenRecipes, kitchenPage } from '../crafting';
import { fuel, getFireTime, getSleepEffects, lightKitchenFire, sleepHours, sleepInBed } from '../rest';
import { batchChoice, recipeDetail, recipeList } from './work';

const sleep = (
  hours: number,
) => html`<button type="button" class="entry sleep" @click=${() => sleepInBed(hours)}>
    <span class="entry-label">休息${hours}小时</span>
    <span class="sleep-effects">${getSleepEffects(hours).map(({ text, isShort }) => badge(text, isShort ? 'bad' : 'good'))}</span>
  </button>`;

export const bed: View = {
  name: 'bed',
  kind: 'window',
  form: 'sheet',
  title: '床',
  draw: () => html`<div class="list">${sleepHours.map(sleep)}</div>`,
};

/** The button names the fuel, and marks what is missing. */
function fireButton() {
  // Once the whole fuel can be paid, the parts are plain text; otherwise each part is marked by
  // itself. The button is not disabled then, so a tap still reaches `lightKitchenFire`.
  const isReady = canPay(fuel);
  const needs = Object.entries(fuel).map(([name, need], place) => {
    const part = `${need}${name}`;
    return html`${place ? '+' : ''}${isReady ? part : enough(part, getHeld(name) >= need)}`;
  });
  return button(html`<span>点燃(${needs})</span>`, lightKitchenFire, { kind: isReady ? 'main' : 'plain' });
}

function fire() {
  // 0 minutes is falsy and so counts as unlit.
  const left = getFireTime();
  return left
    ? html`<p class="kitchen-fire lit">已燃烧，剩余${left}分钟</p>`
    : html`<div class="kitchen-fire"><p>未燃烧</p>${fireButton()}</div>`;
}

export const kitchen: View = {
  name: 'kitchen',
  kind: 'window',
  title: '厨房',
  keepsPlace: () => true,
  draw: () => html`${fire()}
    <div class="list work-list">${recipeList(getKitchenRecipes())}</div>`,
  // Without a fire the recipes can still be read and chosen, but their make buttons are disabled.
  foot: () => html`${recipeDetail(getKitchenRecipes(), kitchenPage, getFireTime() > 0)}${batchChoice()}`,
};
