import { html } from 'lit-html';
import { badge, button } from '../../page/parts';
import type { View } from '../../page/view';
import { getKitchenRecipes, kitchenPage } from '../crafting';
import { getFireTime, getSleepEffects, lightKitchenFire, sleepHours, sleepInBed } from '../rest';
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

function fire() {
  const left = getFireTime();
  return left
    ? html`<p class="kitchen-fire lit">已燃烧，剩余${left}分钟</p>`
    : html`<div class="kitchen-fire"><p>未燃烧</p>${button('点燃(1燧石+3树枝+1木材)', lightKitchenFire, { kind: 'main' })}</div>`;
}

export const kitchen: View = {
  name: 'kitchen',
  kind: 'window',
  title: '厨房',
  draw: () => html`${fire()}
    <div class="list work-list">${recipeList(getKitchenRecipes())}</div>`,
  foot: () => html`${recipeDetail(getKitchenRecipes(), kitchenPage, !getFireTime())}${batchChoice()}`,
};
