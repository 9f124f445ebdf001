import type { ElementInstance } from './types';

/** Where each name and each id first stands in a list of pieces. */
interface Places {
  length: number;
  names: Map<string, number>;
  ids: Map<string, number>;
}

const known = new WeakMap<ElementInstance[], Places>();

function note({ names, ids }: Places, { name, id }: ElementInstance, place: number): void {
  if (!names.has(name)) names.set(name, place);
  if (!ids.has(id)) ids.set(id, place);
}

function takeStock(list: ElementInstance[]): Places {
  const places: Places = { length: list.length, names: new Map(), ids: new Map() };
  list.forEach((piece, place) => {
    note(places, piece, place);
  });
  known.set(list, places);
  return places;
}

/** Others may change a list without a word: a longer or shorter one is looked through again. */
function getPlaces(list: ElementInstance[]): Places {
  const places = known.get(list);
  return places?.length === list.length ? places : takeStock(list);
}

/** The first piece of that name in the bag, a store or a pile. */
export function findByName(list: ElementInstance[], name: string): ElementInstance | undefined {
  const place = getPlaces(list).names.get(name);
  if (place === undefined) return undefined;
  const piece = list[place];
  return piece.name === name ? piece : list[takeStock(list).names.get(name) ?? -1];
}

export function findById(list: ElementInstance[], id: string): ElementInstance | undefined {
  const piece = list[getPlaces(list).ids.get(id) ?? -1];
  return piece?.id === id ? piece : list[takeStock(list).ids.get(id) ?? -1];
}

export function append(list: ElementInstance[], piece: ElementInstance): void {
  const places = getPlaces(list);
  note(places, piece, list.length);
  places.length = list.push(piece);
}

/** Puts a piece into a store or a pile: units join their kind, a piece of its own stays itself. */
export function put(list: ElementInstance[], piece: ElementInstance): void {
  const same = piece.onlyOne ? undefined : findByName(list, piece.name);
  if (same) same.quantity += piece.quantity;
  else append(list, piece);
}
