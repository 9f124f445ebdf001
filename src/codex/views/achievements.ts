/*
 * Draws the achievement window. The names open to the character are sorted by whether they are
 * done and claimed, passed through keepPlaces and drawn as cards in a long list. Card, claim
 * button and sorting all ask the same two questions, isDone and isClaimed, so they agree within
 * one drawing.
 */
import { html } from 'lit-html';
import { achievements } from '../../core/tables';
import { keepPlaces, longList } from '../../page/lists';
import { button, empty, named, show } from '../../page/parts';
import { sign } from '../../page/signs';
import type { View } from '../../page/view';
import { claimAchievement, claimAllAchievements, getAchievements, isClaimed, isDone } from '../achievements';
import { entryLink, joined } from './links';

function drawClaim(name: string) {
  // Tested before the claim, so a goal that isn't done gets this disabled button whatever
  // isClaimed says.
  if (!isDone(name)) return button(named('需要完成成就', name), () => {}, { kind: 'text', disabled: true });
  if (isClaimed(name)) return button(named('已领取', name), () => {}, { kind: 'text', disabled: true });
  return button(named('点击领取', name), () => claimAchievement(name), { kind: 'main' });
}

function card(name: string) {
  // The name must have a row. Since ask is called apart from its row, it can't rely on this.
  const { text, award, ask } = achievements.get(name)!;
  const done = isDone(name);
  return html`<article class="achievement-card ${done ? 'completed' : 'incomplete'}">
    <h3>${sign('cup')}${name}</h3>
    <p class="achievement-text">${text}</p>
    <p class="achievement-state">${done ? '已完成' : show(ask())}</p>
    <footer>
      <p>奖励：${joined(Object.entries(award).map(([item, num]) => html`${entryLink(item)}*${num}`))}</p>
      ${drawClaim(name)}
    </footer>
  </article>`;
}

/** Sorts the cards: first those with a reward to take, then open goals, then those that are done with. */
const rank = (name: string) => (isDone(name) ? (isClaimed(name) ? 2 : 0) : 1);

function drawCards() {
  // toSorted leaves the given list untouched and is stable, so cards of equal rank keep the order
  // of getAchievements.
  const names = getAchievements().toSorted((a, b) => rank(a) - rank(b));
  if (!names.length) return empty('这个种族不能完成成就');
  const placed = keepPlaces('achievement', names, (name) => name);
  return html`<div class="achievements">${longList('achievement', placed, (name) => card(name!), { first: 6 })}</div>`;
}

export const achievementWindow: View = {
  name: 'achievement',
  kind: 'window',
  title: '成就',
  draw: () =>
    html`<p class="achievement-notice">如果不想看见成就领取提示的红点，可以在【功能-显示设置】里关掉“成就领取提示”</p>
      ${drawCards()}`,
  foot: () => button('一键领取全部奖励', claimAllAchievements, { kind: 'main' }),
};
