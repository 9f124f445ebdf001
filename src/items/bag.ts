import { data, isRace } from '../core/record';
import { elementCfgs } from '../core/tables';
import { append, findById, findByName, without, withoutName } from './list';
import { createPiece } from './piece';
import type { ElementInstance } from './types';

export const getBagItemById = (id: string): ElementInstance | undefined => findById(data.bag, id);
export const getBagItemByName = (name: string): ElementInstance | undefined => findByName(data.bag, name);
export const getNumById = (id: string): number => getBagItemById(id)?.quantity ?? 0;

/** Units of the first entry of that name. Single pieces count 1. */
export const getNumByBag = (name: string): number => getBagItemByName(name)?.quantity ?? 0;
/** With those in the home store. */
export const getNumByAll = (name: string): number =>
  getNumByBag(name) + (findByName(data.world.home.store, name)?.quantity ?? 0);

/** The load: all that is in the bag, and the body of a mountain giant. Whatever changes either ends in it, or in `count`. */
export function weigh(): void {
  data.weight = data.bag.reduce(
    (sum, { quantity, weight }) => sum + quantity * weight,
    isRace('山岭巨人') ? data.bodyWeight : 0,
  );
}

/** Changes how many there are of an entry, and the load by that much: who takes a thousand needn't weigh all each time. */
function count(entry: ElementInstance, change: number): void {
  entry.quantity += change;
  data.weight += change * entry.weight;
}

/** Units join the entry of their kind, which keeps its fields; single pieces make an entry each. */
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

export function addItemBatch(names: string[], num = 1): void {
  for (const name of names) addItem(name, num);
}

/**
 * Takes units by name; answers whether the name is gone from the bag, or was never there.
 * Of single pieces it takes every one: whoever means one of them goes by its id.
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
export function reduceItemByStore(name: string, num = 1): boolean {
  const { home } = data.world;
  const entry = findByName(home.store, name);
  if (!entry) return true;
  entry.quantity -= num;
  if (entry.quantity > 0) return false;
  home.store = withoutName(home.store, name);
  return true;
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
