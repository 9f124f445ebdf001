/*
 * Mixes materials into potions by the elements they hold, with windows for remembered mixtures and
 * for the elements of things. The mixture, the filter and the research target live in
 * `laboratory`, shared with the functions that change them. Tapping a material adds it to the
 * mixture, `countElemental` sums up the elements, and the foot harmonises the mixture or
 * researches the target. A remembered mixture is loaded back into the laboratory from its own
 * window, which then closes.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { conf } from '../../core/record';
import { close, open } from '../../core/screen';
import { elementalRecipes, elementCfgs } from '../../core/tables';
import { getBagItemById, getNumByBag } from '../../items/bag';
import { getQualityClass, pieceTile } from '../../items/views/tile';
import { longList } from '../../page/lists';
import { bringIntoView, button, buttons, empty, enough } from '../../page/parts';
import type { View } from '../../page/view';
import {
  addElementalMaterial,
  countElemental,
  deleteElementalMixture,
  elementNames,
  getElementalItems,
  getElementText,
  getMaterials,
  harmoniseElements,
  laboratory,
  loadElementalMixture,
  makeAllElemental,
  type Portion,
  reduceElementalMaterial,
  researchElemental,
} from '../laboratory';
import type { ElementalMixture, ElementalName } from '../types';

/** Elements to filter by; several may be on. */
const elementFilter = (chosen: ElementalName[], change: (chosen: ElementalName[]) => void) =>
  html`<div class="choices elements">${elementNames.map((element) => {
    const isOn = chosen.includes(element);
    const next = isOn ? chosen.filter((one) => one !== element) : [...chosen, element];
    return button(element, () => change(next), { kind: 'small', active: isOn });
  })}</div>`;

/**
 * The options have no value of their own, so the select reports their text, and that text must
 * remain the exact key in `elementalRecipes`. `.selected` is bound as a property because the
 * attribute would no longer move the choice once the player has used the select.
 */
const targetChoice = () => html`<label class="research-target"
  >选择要研究的配方<select
    @change=${(event: Event) => {
      laboratory.target = (event.target as HTMLSelectElement).value;
    }}
  >${[...elementalRecipes.keys()].map(
    (potion) => html`<option .selected=${potion === laboratory.target}>${potion}</option>`,
  )}</select></label
>`;

/**
 * A portion holds just an id and a count, so the name is looked up at each drawing. If the piece
 * is no longer found, the name stays blank and the count still shows.
 */
const portion = ({ id, num }: Portion) =>
  html`<div class="portion">
    <span>${getBagItemById(id)?.name}*${num}</span>
    ${button('+1', () => addElementalMaterial(id), { kind: 'text' })}
    ${button('-1', () => reduceElementalMaterial(id), { kind: 'text' })}
  </div>`;

/** Brews potions from the elements that materials hold. */
export const elementalLaboratory: View = {
  name: 'elemental-win',
  kind: 'window',
  title: '元素实验室',
  draw() {
    // Read once, since the list decides both what is drawn and whether the hint for an empty bag
    // appears.
    const materials = getMaterials();
    const sums = Object.entries(countElemental());
    // `repeat` is keyed by id, so when a material leaves the mixture the other rows keep their own
    // elements. A tap on a tile that is already active adds again; taking out is done with -1. A
    // new filter is stored before the list is brought into view.
    return html`<div class="bench">
      <div class="bench-piece mixture">
        <header>
          <p class="element-sums">${sums.map(([element, sum]) => html`<span>${element}(${sum})</span>`)}</p>
          ${button('已记录配方', () => open('elemental-recipes-win'), { kind: 'text' })}
        </header>
        ${
          laboratory.mixture.length
            ? repeat(laboratory.mixture, ({ id }) => id, portion)
            : empty('点击列表中的素材，放入最多5种。\n不论成败，素材都会用掉。\n具体说明见图鉴')
        }
      </div>
      ${elementFilter(laboratory.filter, (filter) => {
        laboratory.filter = filter;
        bringIntoView('.elemental-win .bag-item');
      })}
      <div class="bench-list">${
        materials.length
          ? html`<div class="bag-grid">${longList('elemental-win', materials, (piece) =>
              pieceTile(piece, ({ id }) => addElementalMaterial(id), {
                active: laboratory.mixture.some(({ id }) => id === piece.id),
                note: getElementText(elementCfgs.row(piece.name).elemental!),
              }),
            )}</div>`
          : empty('背包中没有含有元素的素材')
      }</div>
    </div>`;
  },
  // 元素调和 is disabled while the mixture is empty; 配方研究 can be pressed even then.
  foot: () =>
    html`${targetChoice()}${buttons(
      button('元素图鉴', () => open('elemental-cybernet-win')),
      button('元素调和', harmoniseElements, { kind: 'main', disabled: !laboratory.mixture.length }),
      button('配方研究', researchElemental),
    )}`,
};

/** Potions whose mixtures are folded away. */
const folded = new Set<string>();

/**
 * `choose` closes the window when `loadElementalMixture` reports success; otherwise it stays open
 * for another choice.
 */
function remembered(potion: string, mixture: ElementalMixture) {
  const choose = () => {
    if (loadElementalMixture(mixture)) close('elemental-recipes-win');
  };
  // The line shows need before stock: a need of 2 with 5 in the bag reads "*2 / 5" and counts as
  // enough. Making and deleting get the potion's name together with the mixture, because one
  // potion can have several.
  return html`<div class="remembered">
    <div class="bill">${Object.entries(mixture).map(([name, num]) => {
      const held = getNumByBag(name);
      return html`<p class="material"><span>${name}</span>${enough(`*${num} / ${held}`, held >= num)}</p>`;
    })}</div>
    ${buttons(
      button('选择', choose, { kind: 'small' }),
      button('全部制造', () => makeAllElemental(potion, mixture), { kind: 'small' }),
      button('删除', () => deleteElementalMixture(potion, mixture), { kind: 'danger' }),
    )}
  </div>`;
}

/** Mixtures that have worked before. */
export const elementalMixtures: View = {
  name: 'elemental-recipes-win',
  kind: 'window',
  title: '已记录配方',
  draw() {
    // A potion may be left with an empty list of mixtures, and is skipped so that no heading
    // stands over nothing. If no potion remains, the hint takes the place of the list.
    const known = Object.entries(conf.elementalRecipes).filter(([, mixtures]) => mixtures.length);
    if (!known.length) return empty('还没有记录配方。调和或研究成功后，配方会自动记录在这里');
    return html`${known.map(([potion, mixtures]) => {
      const isFolded = folded.has(potion);
      const fold = () => void (isFolded ? folded.delete(potion) : folded.add(potion));
      return html`<div class="list">
        <button type="button" class="entry" aria-expanded=${!isFolded} @click=${fold}>${potion}(点击展开/收起)</button>
        ${isFolded ? nothing : mixtures.map((mixture) => remembered(potion, mixture))}
      </div>`;
    })}`;
  },
};

/**
 * Kept apart from `laboratory.filter`, so filtering the book leaves the laboratory's list as it
 * was. It outlives the closing of the window.
 */
let shownElements: ElementalName[] = [];

/** Which elements everything holds. */
export const elementBook: View = {
  name: 'elemental-cybernet-win',
  kind: 'window',
  title: '元素图鉴',
  // These are names from the tables, not pieces from the bag, so the tiles have no tap and need no
  // id. `showName` wins over the name where it is set.
  draw: () =>
    html`<div class="bag-grid">${longList(
      'elemental-cybernet-win',
      getElementalItems(shownElements),
      (name) => {
        const row = elementCfgs.row(name);
        const label = html`<span class=${getQualityClass(row)}>${row.showName || name}</span><small>${getElementText(row.elemental!)}</small>`;
        return html`<div class="tile">${label}</div>`;
      },
    )}</div>`,
  foot: () =>
    elementFilter(shownElements, (elements) => {
      // `elementFilter` hands over a new array and leaves the old one unchanged, so it has to be
      // stored here or the tap would have no effect.
      shownElements = elements;
      bringIntoView('.elemental-cybernet-win .tile');
    }),
};
