import { html, nothing } from 'lit-html';
import { sheet } from '../../character/views/sheet';
import { conf, data } from '../../core/record';
import { races } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { longList, shortenLists } from '../../page/lists';
import { bringIntoView, button, empty, search, tabs } from '../../page/parts';
import { getImg } from '../../page/pictures';
import type { View } from '../../page/view';
import { unRubbish } from '../discard';
import { filterPieces, type ItemType, itemTypes, skillMerge, sortBag } from '../tidy';
import { clickBagItem } from '../use';
import { chooseForSlot, slotBar } from './quickSlots';
import { pieceTile } from './tile';

let type: ItemType = '全部';
let wanted = '';

/** How many pieces are drawn at first: more once the attributes have scrolled away and left their room to the list. */
let atFirst = 24;

/** Scrolls to the head of the list, after another type or search text was chosen. */
function seeAnew(): void {
  atFirst = 36;
  shortenLists('bag');
  // The page has asked for this frame before, so the new list is already drawn when this runs.
  requestAnimationFrame(() => document.querySelector('.bag-grid')?.scrollIntoView());
}

/** On a small phone the list begins below what shows: its first row comes into sight. */
function sort(): void {
  sortBag();
  bringIntoView('.bag-grid .bag-item');
}

function grid() {
  const pieces = filterPieces(data.bag, type, conf.hideBagSearch ? '' : wanted);
  if (!data.bag.length) return empty('背包是空的。在地图上采集、探索，找到的东西会放在这里');
  if (!pieces.length) return empty('没有符合条件的物品');
  return html`<div class="bag-grid" role="region" aria-label="背包" tabindex="-1" data-focus>${longList('bag', pieces, (piece) => pieceTile(piece, clickBagItem), { first: atFirst })}</div>`;
}

const searchBox = () =>
  search(
    wanted,
    (text) => {
      wanted = text;
      seeAnew();
    },
    '输入名称过滤',
  );

/** The player's own picture of the race, or of one that it comes from. */
function getPicture(): string {
  const { name } = data.race;
  const before = [...races.keys()].filter((race) => races.row(race).godRace === name);
  const pictures = [name, ...before, getFirstName(name)].map(
    (race) => getImg(`种族：${race}`) || getImg(race),
  );
  return pictures.find(Boolean) ?? '';
}

function background() {
  const picture = conf.showItemImg && getPicture();
  return picture ? html`<img class="bag-bg" src=${picture} alt="" />` : nothing;
}

/** The character's sheet, and below it everything in the bag. */
export const bag: View = {
  name: 'bag',
  kind: 'window',
  title: '物品',
  keepsPlace: () => true,
  taps: { 'un-rubbish': ({ name = '' }) => unRubbish(name) },
  draw: () => html`${background()}${sheet(conf.splitAttrBar)}
    <div class="carried">
      <div class="tools bag-tools">
        ${conf.hideBagSearch ? nothing : searchBox()}
        ${button('技能石合并', skillMerge, { kind: 'small' })}${button('整理', sort, { kind: 'small' })}
      </div>
      ${grid()}
    </div>`,
  foot: () => html`<div class="ks">${slotBar(chooseForSlot)}</div>
    ${tabs(itemTypes, type, (name) => {
      type = name;
      seeAnew();
    })}`,
};
