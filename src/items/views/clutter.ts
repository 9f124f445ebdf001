/*
 * Draws a window that destroys items of the bag or the warehouse by kind, with a third tab that
 * empties the bag. The tab held in `page` decides what `draw` builds: the clearing page, or
 * `list`, which takes that same tab name as the place to read. Taps on the buttons go on to
 * `destroyClutter` and `clearBag`.
 */
import { html, nothing } from 'lit-html';
import { keepPlaces, longList } from '../../page/lists';
import { button, empty, offer, prose, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { type CrowdedPlace, clearBag, destroyClutter, getClutter } from '../clutter';

const pages = ['背包', '仓库', '清空背包'] as const;
let page: (typeof pages)[number] = '背包';

function list(place: CrowdedPlace) {
  const kinds = [...getClutter(place)];
  if (!kinds.length) return empty('没有可以销毁的物品。这里只列出不可堆叠、没有上锁、也没有穿戴的物品');
  const placed = keepPlaces('anti-jamming', kinds, ([name]) => name, place);
  const row = (kind: [string, number] | null) => {
    // A null entry still gets a row, marked as destroyed and without buttons.
    if (!kind) return offer('已销毁', '', nothing);
    const [name, count] = kind;
    // `num` is how many go. Half is cut to a whole number, so a count of 5 offers 2.
    const drop = (label: string, num: number) =>
      button(label, () => destroyClutter(place, name, num), { kind: 'text' });
    return offer(`${name} * ${count}`, '', [
      drop('丢1个', 1),
      drop('丢一半', Math.trunc(count / 2)),
      drop('丢全部', count),
    ]);
  };
  return html`<div class="list">${longList('anti-jamming', placed, row, { key: `销毁${place}` })}</div>`;
}

const clearing = () => html`${prose('背包中没有上锁、也没有穿戴的物品会全部销毁，不能找回。')}
  ${button('清空背包', clearBag, { kind: 'danger' })}`;

/** For bags so full that the game gets slow: whole kinds go at once. */
export const antiJamming: View = {
  name: 'anti-jamming',
  kind: 'window',
  title: '防卡死销毁物品',
  draw: () => (page === '清空背包' ? clearing() : list(page)),
  foot: () =>
    tabs(pages, page, (name) => {
      page = name;
    }),
};
