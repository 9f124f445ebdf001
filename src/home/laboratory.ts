import { host } from '../core/host';
import { alertWin, refuse, winMsg } from '../core/messages';
import { conf, data } from '../core/record';
import { open } from '../core/screen';
import { save, saveConf } from '../core/store';
import { elementalRecipes, elementCfgs } from '../core/tables';
import { addItem, getBagItemById, getBagItemByName, getNumByBag, reduceItemById } from '../items/bag';
import type { ElementInstance } from '../items/types';
import type { ElementalMixture, ElementalName, ElementalRecipe } from './types';

export const elementNames: ElementalName[] = ['金', '木', '水', '火', '土', '极'];
const mostKinds = 5;
const mostOfKind = 10;

/** One material of the mixture: a bag entry, and how many of it. */
export interface Portion {
  id: string;
  num: number;
}

export const laboratory = {
  mixture: [] as Portion[],
  /** The potion that is researched. */
  target: '力量药剂',
  /** Elements of which a material must have one; none shows all. */
  filter: [] as ElementalName[],
};

export function renderElemental(): void {
  laboratory.mixture = [];
  open('elemental-win');
}

const getElements = (name: string) => elementCfgs.row(name).elemental;

/** Whether an item has any of these elements, or any at all. */
function hasElement(name: string, wanted: ElementalName[]): boolean {
  const elements = getElements(name);
  return elements !== null && (!wanted.length || wanted.some((element) => elements[element]));
}

export const getMaterials = (): ElementInstance[] =>
  data.bag.filter(({ name }) => hasElement(name, laboratory.filter));

/** What a mixture adds up to, in the order in which its elements come up. */
function addUp(mixture: Iterable<[name: string, num: number]>): Record<string, number> {
  const sums: Record<string, number> = {};
  for (const [name, num] of mixture) {
    for (const [element, points] of Object.entries(getElements(name) ?? {})) {
      sums[element] = (sums[element] ?? 0) + points * num;
    }
  }
  return sums;
}

/** The mixture, without what has left the bag since it was put in. */
const getPortions = () =>
  laboratory.mixture.flatMap(({ id, num }) => {
    const piece = getBagItemById(id);
    return piece ? [{ piece, num: Math.min(num, piece.quantity) }] : [];
  });

const getMixture = (): [string, number][] => getPortions().map(({ piece, num }) => [piece.name, num]);

export const countElemental = () => addUp(getMixture());

/** Hints at what is wrong with a mixture's sums for a potion; none when they fit. */
function getHints(sums: Record<string, number>, recipe: ElementalRecipe): string[] {
  return Object.entries(recipe).flatMap(([element, [min, max]]) => {
    const sum = sums[element] ?? 0;
    if (!sum) return max ? [`似乎需要${element}元素`] : [];
    if (sum > max) return [`${element}元素反应过于剧烈`];
    return sum < min ? [`${element}元素反应过于微弱`] : [];
  });
}

/** One more of a material. */
export function addElementalMaterial(id: string): void {
  const { mixture } = laboratory;
  const portion = mixture.find((one) => one.id === id);
  if (!portion) {
    if (mixture.length >= mostKinds) refuse('最多只能放入5种素材');
    else mixture.push({ id, num: 1 });
  } else if (portion.num >= mostOfKind) refuse('每种素材最多只能放入10个');
  else if ((getBagItemById(id)?.quantity ?? 0) > portion.num) portion.num++;
}

export function reduceElementalMaterial(id: string): void {
  const portion = laboratory.mixture.find((one) => one.id === id);
  if (!portion) return;
  portion.num--;
  laboratory.mixture = laboratory.mixture.filter(({ num }) => num);
}

export const isSame = (one: ElementalMixture, other: ElementalMixture) => {
  const names = Object.keys(one);
  return names.length === Object.keys(other).length && names.every((name) => one[name] === other[name]);
};

/** Remembers the mixture for all games on this device. */
function addElementalRecipes(potion: string): void {
  const mixture = Object.fromEntries(getMixture());
  conf.elementalRecipes[potion] ??= [];
  const known = conf.elementalRecipes[potion];
  if (known.some((one) => isSame(one, mixture))) return;
  known.push(mixture);
  saveConf();
}

function spendMixture(): void {
  for (const { piece, num } of getPortions()) reduceItemById(piece.id, num);
  laboratory.mixture = [];
  save();
}

/** Brews whatever the mixture makes; the materials are gone either way. */
export function harmoniseElements(): void {
  if (!getPortions().length) return;
  const sums = countElemental();
  const potion = [...elementalRecipes].find(([, recipe]) => !getHints(sums, recipe).length)?.[0];
  if (potion) {
    addItem(potion);
    winMsg(`调和成功，你获得了[${potion}*1]`);
    addElementalRecipes(potion);
  } else winMsg('本次调和失败了，什么也没有获得');
  spendMixture();
}

/** Tries for the chosen potion, and learns what was wrong when it fails. */
export function researchElemental(): void {
  const { target } = laboratory;
  const hints = getHints(countElemental(), elementalRecipes.get(target)!);
  if (hints.length) alertWin(hints.join('，'));
  else {
    addItem(target);
    winMsg(`研究成功，你获得了[${target}*1]`);
    addElementalRecipes(target);
  }
  spendMixture();
}

const countMakes = (mixture: ElementalMixture) =>
  Math.min(...Object.entries(mixture).map(([name, num]) => Math.trunc(getNumByBag(name) / num)));

/** Puts a remembered mixture together again; answers whether there is enough for it. */
export function loadElementalMixture(mixture: ElementalMixture): boolean {
  if (!countMakes(mixture)) return refuse('材料不足');
  laboratory.mixture = Object.entries(mixture).map(([name, num]) => ({
    id: getBagItemByName(name)!.id,
    num,
  }));
  return true;
}

/** Brews a remembered mixture as often as the bag allows. */
export function makeAllElemental(potion: string, mixture: ElementalMixture): void {
  const recipe = elementalRecipes.get(potion);
  if (!recipe || getHints(addUp(Object.entries(mixture)), recipe).length) {
    winMsg('配方错误');
    return;
  }
  if (!host.confirm('是否按照该配方全部制造？')) return;
  const times = countMakes(mixture);
  if (!times) {
    refuse('材料不足');
    return;
  }
  for (const [name, num] of Object.entries(mixture)) reduceItemById(getBagItemByName(name)!.id, num * times);
  // The mixture in the laboratory may hold some of what is gone.
  laboratory.mixture = getPortions().map(({ piece, num }) => ({ id: piece.id, num }));
  addItem(potion, times);
  winMsg(`你制造了[${potion}*${times}]`);
  save();
}

export function deleteElementalMixture(potion: string, mixture: ElementalMixture): void {
  if (!host.confirm('是否确认删除该配方？')) return;
  conf.elementalRecipes[potion] = conf.elementalRecipes[potion].filter((one) => !isSame(one, mixture));
  saveConf();
}

/** Every item with elements, for the book of elements. */
export const getElementalItems = (wanted: ElementalName[]): string[] =>
  [...elementCfgs.keys()].filter((name) => hasElement(name, wanted));

/** "金(2)，土(1)" */
export const getElementText = (elements: Record<string, number>): string =>
  Object.entries(elements)
    .map(([element, points]) => `${element}(${points})`)
    .join('，');
