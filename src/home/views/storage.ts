/*
 * Draws the bag and a store side by side, where a tap moves a piece across. The window serves two
 * stores, and `storage.isRunesStore` says which is open. Search text, type filter and the number
 * to move are kept in `storage`, written here and shared with the functions that list and move
 * pieces. Single moves leave gaps so that tiles stay put, while sorting, filtering and moving in
 * bulk first call `seeAnew`.
 */
import { html, noChange } from 'lit-html';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import type { ElementInstance } from '../../items/types';
import { pieceTile } from '../../items/views/tile';
import { keepPlacesAwhile, longList, shortenLists } from '../../page/lists';
import { button, buttons, empty, search } from '../../page/parts';
import type { View } from '../../page/view';
import {
  depositItem,
  getStorable,
  getStored,
  moveNums,
  sortStore,
  storage,
  storeAll,
  storeExisting,
  storeTypes,
  takeAllFromStore,
  withdrawItem,
} from '../storage';

const title = () => (storage.isRunesStore ? '镶嵌物仓库' : '仓库');

/** Shows both lists from their tops and without gaps, as after moving, sorting or filtering everything. */
function seeAnew(): void {
  // The selector also matches the lists of the hidden store, so both stores go back to their tops.
  shortenLists('store');
  for (const list of document.querySelectorAll('.store-list')) list.scrollTo(0, 0);
}

const atOnce = (label: string, work: () => void) =>
  button(label, () => {
    // The lists are shortened and scrolled before the change, as with the type buttons and the
    // search, so that the next drawing starts afresh.
    seeAnew();
    work();
  });

function side(
  name: '背包' | '仓库',
  pieces: ElementInstance[],
  move: (id: string) => void,
  aside: unknown,
  hint: string,
) {
  // The key holds the store's title and the side, as in "store：镶嵌物仓库：背包". Without the title the
  // two stores would share remembered places.
  const list = `store：${title()}：${name}`;
  // Null stands where a piece has just left and is drawn as an empty tile, so the neighbours don't
  // shift between two taps. The hint depends on `pieces`, not on `placed`, so it appears once the
  // last piece is gone, even if gaps remain.
  const placed = keepPlacesAwhile(list, pieces, ({ id }) => id);
  const draw = (piece: ElementInstance | null) =>
    piece ? pieceTile(piece, ({ id }) => move(id)) : html`<i class="bag-item gone"></i>`;
  return html`<section class="store-side" aria-label=${name}>
    <h3>${name}<small>${aside}</small></h3>
    <div class="store-list">${pieces.length ? longList('store', placed, draw, { key: list }) : empty(hint)}</div>
  </section>`;
}

/** Screen readers hear "移动" with each button; on the page it stands once for the whole row. */
const moveNum = (num: number) => {
  // Infinity is the one number that stands for everything, so it gets words instead of a figure.
  const isAll = !Number.isFinite(num);
  return html`<button
    type="button"
    class=${num === storage.moveNum ? 'active' : ''}
    aria-pressed=${num === storage.moveNum}
    aria-label=${isAll ? '移动所有' : `移动${num}个`}
    @click=${() => {
      storage.moveNum = num;
    }}
  >${isAll ? '所有' : num}</button>`;
};

/**
 * One type at a time: a tap on the active type clears the filter with null, and a tap on another
 * replaces it.
 */
const typeButton = (type: (typeof storeTypes)[number]) =>
  button(
    type,
    () => {
      seeAnew();
      storage.type = storage.type === type ? null : type;
    },
    { kind: 'small', active: storage.type === type },
  );

function sides() {
  // Used for both the list and the count in its heading, so the two agree.
  const stored = getStored();
  return html`
    ${side(
      '背包',
      getStorable(),
      depositItem,
      html`${formatNumber(data.weight)}/<wbr />${formatNumber(data.maxWeight)}`,
      '没有可以存入的物品',
    )}
    ${side('仓库', stored, withdrawItem, String(stored.length), storage.search || storage.type ? '没有符合条件的物品' : '这里还是空的，点左边的物品存进来')}`;
}

/** Both stores keep their lists on the page, one hidden: drawing thousands of elements anew would take long. */
const bothStores = () =>
  [false, true].map((isRunesStore) => {
    // The order false, true must stay fixed, because lit-html matches the two blocks by position.
    // `noChange` leaves the hidden block as it was last drawn; it is brought up to date when its
    // store opens.
    const isOpen = isRunesStore === storage.isRunesStore;
    return html`<div class="store-sides" ?hidden=${!isOpen}>${isOpen ? sides() : noChange}</div>`;
  });

/** The bag beside a store: a tap on a piece takes it over. */
export const store: View = {
  name: 'store',
  kind: 'window',
  title,
  draw: () => html`<div class="tools">
      ${storeTypes.map(typeButton)}${search(
        storage.search,
        (text) => {
          seeAnew();
          storage.search = text;
        },
        '搜索仓库',
      )}
    </div>
    <div class="stores">${bothStores()}</div>`,
  // `depositItem` and `withdrawItem` get just an id from the tiles; the number chosen here is kept
  // in `storage.moveNum`.
  foot: () => html`<div class="move-nums" role="group"><span>移动</span>${moveNums.map(moveNum)}</div>
    ${buttons(
      atOnce('全部存入', () => storeAll()),
      atOnce('存入已有', storeExisting),
      atOnce('全部取出', takeAllFromStore),
      atOnce('整理仓库', sortStore),
    )}`,
};
