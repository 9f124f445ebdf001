import { html, nothing } from 'lit-html';
import { codexLink } from '../../core/markup';
import { conf, data } from '../../core/record';
import { type Bill, canPay, countAffordable, getHeld } from '../../items/pay';
import type { RecipeCfg } from '../../items/types';
import { bringIntoView, button, buttons, empty, enough, entry, search, show } from '../../page/parts';
import type { View } from '../../page/view';
import {
  batches,
  countMade,
  getBatch,
  getCanRecipes,
  getProduct,
  make,
  type WorkPage,
  work,
} from '../crafting';

/** How many are made at once, in this window and in the kitchen. */
export const batchChoice = () => html`<label class="batch"
  >批量<select
    aria-label="选择批量制造的个数："
    @change=${(event: Event) => {
      work.batch = Number((event.target as HTMLSelectElement).value);
    }}
  >${batches.map((num) => html`<option value=${num} .selected=${num === work.batch}>${num}</option>`)}</select></label
>`;

/** One line of a bill: what is there, and what it takes. */
export const material = ([name, need]: [string, number]) => {
  const held = getHeld(name);
  return html`<p class="material">
    <span>${name}${show(codexLink(name))}</span>${enough(`${held}/${need}`, held >= need)}
  </p>`;
};

/** What something takes, side by side. */
export const drawBill = (items: Bill) => html`<div class="bill">${Object.entries(items).map(material)}</div>`;

/**
 * What the chosen recipe takes, and the buttons that make it: below the list, where the thumb finds them
 * again. The kitchen makes nothing without a fire.
 */
export function recipeDetail(recipes: Iterable<[string, RecipeCfg]>, page: WorkPage, isReady = true) {
  const [key, recipe] = [...recipes].find(([name]) => name === work.chosen) ?? [];
  if (!key || !recipe) return nothing;
  const { items, getNum } = recipe;
  const batch = getBatch(key);
  const makeButton = (label: string, times: number, kind: 'main' | 'plain') =>
    button(label, () => make(key, page, times), {
      kind,
      disabled: !isReady || !canPay(items, times),
    });
  return html`<div class="recipe-detail">
    <h3>${key}${show(codexLink(getProduct(key)))}*${getNum}</h3>
    ${drawBill(items)}
    ${buttons(makeButton('制造', 1, 'main'), makeButton(`批量 ${batch}`, batch, 'plain'))}
  </div>`;
}

/** A line for each recipe. */
export function recipeList(recipes: Iterable<[string, RecipeCfg]>) {
  const row = ([key, { items }]: [string, RecipeCfg]) => {
    const count = countAffordable(items);
    const isChosen = key === work.chosen;
    const choose = () => {
      work.chosen = isChosen ? '' : key;
      // Its details shorten the list, which may hide its line.
      bringIntoView('.win:not([hidden]) .work-list .active');
    };
    const mark = count ? `(${count})` : '';
    const name = count ? 'can-make' : '';
    const note = conf.makeShowBugNum ? `背包内拥有：${countMade(key)}` : undefined;
    return entry(key, choose, { note, mark, active: isChosen, name });
  };
  return [...recipes].map(row);
}

/** The 天赋祭坛 offers only awakenings whose names begin with the character's race. */
const isOffered = ([key]: [string, RecipeCfg]) =>
  key.includes(work.search.trim()) && (work.page.need !== '天赋祭坛' || key.startsWith(data.race.name));
const getOffered = () => [...getCanRecipes(work.page)].filter(isOffered);

/** What bare hands, the workbench or a facility can make. */
export const workWindow: View = {
  name: 'work',
  kind: 'window',
  title: () => work.page.need ?? (work.page.level ? '工作台' : '制作'),
  keepsPlace: () => true,
  draw: () => {
    const offered = getOffered();
    return offered.length
      ? html`<div class="list work-list">${recipeList(offered)}</div>`
      : empty(
          work.search ? `没有名字带“${work.search}”的物品。\n清空搜索，就能看到全部` : '没有可以制造的物品',
        );
  },
  foot: () => html`${recipeDetail(getOffered(), work.page)}<div class="tools">
    ${search(
      work.search,
      (text) => {
        work.search = text;
      },
      '输入关键字搜索',
    )}${batchChoice()}
  </div>`,
};
