/*
 * Draws two windows: the companion's sheet with its actions, and inside it the choice of food or a
 * present. The entries hand over to the functions of talk and ending, which change the record. The
 * choice itself lives in `present`: a click on an entry stores its id, and the button at the foot
 * gives that piece.
 */
import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { close } from '../../core/screen';
import { getShowName } from '../../items/piece';
import { longList } from '../../page/lists';
import { badge, button, empty, entry, frame } from '../../page/parts';
import type { View } from '../../page/view';
import { eduCfgs, getFriendliness } from '../companion';
import { canRefine, refineEdu } from '../ending';
import {
  canRecite,
  driveEduAway,
  getPresents,
  giveFood,
  giveItem,
  openEduFoodChoice,
  openEduGiftChoice,
  present,
  qixiRecite,
  talkToEdu,
  toggleEduFollow,
} from '../talk';
import type { EduRole } from '../types';

/** Tastes found out so far, with question marks for the others. */
const tastes = (known: string[], count: number) =>
  Array.from({ length: count }, (_, place) => known[place] ?? '???').join('，');

/**
 * The counts match how many tastes `createEduRole` draws, so with one of three liked foods known,
 * the line shows its name and two "???".
 */
const meal = (edu: EduRole) => html`
  <span id="edu-like-food">喜欢：${tastes(edu.knowLike, eduCfgs.likeFoodNum)}</span>
  <span id="edu-hate-food">讨厌：${tastes(edu.knowHate, eduCfgs.hateFoodNum)}</span>`;

function nameOf(edu: EduRole) {
  // The degree is used both as text and as a CSS class, so styles depend on these very words.
  const closeness = getFriendliness(edu);
  return html`<span class="edu-name ${closeness}">
    <i aria-hidden="true">${edu.name[0]}</i>
    <span>${edu.name}<small>(${closeness}：${edu.friendliness})</small></span>
  </span>`;
}

/**
 * Both null and false for `follow` show the invitation. The entries for the poem and the refining
 * appear only while their conditions hold.
 */
const controls = (edu: EduRole) => html`<div class="list">
    ${entry('对话', () => talkToEdu(edu), { name: 'tell' })}
    ${entry('送食物', () => openEduFoodChoice(edu), { name: 'food', note: meal(edu) })}
    ${entry('送礼物', openEduGiftChoice, { name: 'gift' })}
    ${entry(edu.follow ? '取消跟随' : '邀请跟随', () => toggleEduFollow(edu), { name: 'follow' })}
    ${canRecite(edu) ? entry('鹊桥仙', () => qixiRecite(edu), { name: 'qixi' }) : nothing}
    ${canRefine() ? entry('炼制', refineEdu, { name: 'refine' }) : nothing}
  </div>
  ${button('赶走', () => driveEduAway(edu), { kind: 'small', name: 'drive' })}`;

/** The companion, and all that the player can do with her. */
export const companion: View = {
  name: 'edu-win',
  kind: 'window',
  form: 'sheet',
  // `data.edu` turns null when she dies, leaves or is sent away, and then there is nothing to
  // draw.
  draw: () => (data.edu ? frame(nameOf(data.edu), () => close('edu-win'), controls(data.edu)) : nothing),
};

/** Marks food that she is known to like or to hate. */
function taste(name: string) {
  // Looks only at tastes already found out, so an untried food gets no badge and gives nothing
  // away.
  if (data.edu?.knowLike.includes(name)) return badge('喜欢', 'good');
  return data.edu?.knowHate.includes(name) ? badge('讨厌', 'bad') : nothing;
}

/** Food or a present for her, out of the bag. */
export const presents: View = {
  name: 'edu-items-win',
  kind: 'window',
  form: 'sheet',
  inside: 'edu-win',
  // One window serves both purposes, so title, list, hint and button each go by `present.kind`.
  title: () => (present.kind === 'food' ? '送食物' : '送礼物'),
  draw: () => {
    // Taken from the bag at each draw, so the list follows what the player still has.
    const list = getPresents();
    if (!list.length) {
      return empty(present.kind === 'food' ? '背包里没有吃的和喝的' : '背包里没有能送出的东西');
    }
    // Edible pieces offered as gifts get no badge, because `giveItem` takes no account of her
    // taste in food.
    const isFood = present.kind === 'food';
    return html`<div class="list edu-items-win-items">${longList('edu-items-win', list, (piece) =>
      entry(
        html`${getShowName(piece)} ${isFood ? taste(piece.name) : nothing}`,
        () => {
          present.id = piece.id;
        },
        { mark: piece.quantity, active: present.id === piece.id },
      ),
    )}</div>`;
  },
  foot: () => {
    const { edu } = data;
    if (!edu) return nothing;
    // Either function answers with a refusal if no piece is chosen yet, so the button needs no
    // check of its own.
    return present.kind === 'food'
      ? button('给予', () => giveFood(edu), { kind: 'main', name: 'five-food' })
      : button('给予', () => giveItem(edu), { kind: 'main', name: 'five-item' });
  },
};
