import { data, isRace } from '../core/record';
import { elementCfgs } from '../core/tables';
import { append, findById, findByName, without, withoutName } from './list';
import { createPiece } from './piece';
import type { ElementInstance } from './types';

/** Pieces that don't stack take a bag entry each: at most so many are bought or made at once. */
export const maxSingles = 1000;

export const getBagItemById = (id: string): ElementInstance | undefined => findById(data.bag, id);
export const getBagItemByName = (name: string): ElementInstance | undefined => findByName(data.bag, name);
export const getNumById = (id: string): number => getBagItemById(id)?.quantity ?? 0;

/** Units of the first entry of that name. Single pieces count 1. */
export const getNumByBag = (name: string): number => getBagItemByName(name)?.quantity ?? 0;
/** Units of that name in the bag and in the home store together. */
export const getNumByAll = (name: string): number =>
  getNumByBag(name) + (findByName(data.world.home.store, name)?.quantity ?? 0);

/** What the player has laid by: the bag, and the store of each home. */
export const getBelongings = (): ElementInstance[][] => [
  data.bag,
  ...data.worlds.map(({ home }) => home.store),
];

/** Works out the load: the bag, and a mountain giant's body. Whatever changes these calls it, or `count`. */
export function weigh(): void {
  data.weight = data.bag.reduce(
    (sum, { quantity, weight }) => sum + quantity * weight,
    isRace('山岭巨人') ? data.bodyWeight : 0,
  );
}

/** Whether the player's bag weighs nothing, whatever is in it. */
export const carriesByGod = () => data.bagEquip?.name === '神力背包';
export const isOverloaded = () => data.weight > data.maxWeight && !carriesByGod();

/** Changes the quantity of an entry, and the load with it: weighing the whole bag each time would be slow. */
function count(entry: ElementInstance, change: number): void {
  entry.quantity += change;
  data.weight += change * entry.weight;
}

/** Adds units to the entry of that name, which keeps its fields; pieces that don't stack get an entry each. */
export function addItem(name: string, num = 1, attr: Partial<ElementInstance> = {}): void {
  const row = elementCfgs.row(name);
  const held = row.onlyOne ? undefined : getBagItemByName(name);
  if (held) {
    count(held, num);
    return;
  }
  if (!row.onlyOne) append(data.bag, createPiece({ name, quantity: num, ...attr }));
  else for (let i = 0; i < num; i++) append(data.bag, createPiece({ name, quantity: 1, ...attr }));
  weigh();
}

/**
 * Takes units by name; answers whether the name is gone from the bag, or was never there.
 * Of pieces that don't stack it takes every one of that name; `reduceItemById` takes a single one.
 */
export function reduceItem(name: string, num = 1): boolean {
  const entry = getBagItemByName(name);
  if (!entry) return true;
  count(entry, -num);
  const isGone = entry.quantity <= 0;
  if (isGone) {
    data.bag = withoutName(data.bag, name);
    weigh();
  }
  return isGone;
}

export function reduceItemById(id: string, num = 1): boolean {
  const entry = getBagItemById(id);
  if (!entry) return true;
  count(entry, -num);
  const isGone = entry.quantity <= 0;
  if (isGone) {
    data.bag = without(data.bag, entry);
    weigh();
  }
  return isGone;
}

/** As `reduceItem`, from the store of this world's home. */
export function reduceItemByStore(name: string, num = 1): void {
  const { home } = data.world;
  const entry = findByName(home.store, name);
  if (!entry) return;
  entry.quantity -= num;
  if (entry.quantity <= 0) home.store = withoutName(home.store, name);
}

/** Takes units from the bag first, and the rest from the home store. */
export function reduceItemByAll(name: string, need = 1): void {
  const held = getNumByBag(name);
  if (held >= need) {
    reduceItem(name, need);
    return;
  }
  if (held > 0) reduceItem(name, held);
  reduceItemByStore(name, need - held);
}
