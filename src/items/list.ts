import type { ElementInstance } from './types';

/** A piece, where in the list it was last seen, and how many of its name there are. */
interface Sighting {
  piece: ElementInstance;
  place: number;
  count: number;
}

/** The first piece of each name, and the piece of each id. */
interface Index {
  length: number;
  names: Map<string, Sighting>;
  ids: Map<string, Sighting>;
}

/**
 * An index for each bag and store, which are plain lists so that they can be saved and changed as such. A list
 * that is new, or has another length than its index says, is indexed again.
 */
const indexes = new WeakMap<ElementInstance[], Index>();

function note({ names, ids }: Index, piece: ElementInstance, place: number): void {
  const first = names.get(piece.name);
  if (first) first.count++;
  else names.set(piece.name, { piece, place, count: 1 });
  ids.set(piece.id, { piece, place, count: 1 });
}

function lookThrough(list: ElementInstance[]): Index {
  const index: Index = { length: list.length, names: new Map(), ids: new Map() };
  list.forEach((piece, place) => {
    note(index, piece, place);
  });
  indexes.set(list, index);
  return index;
}

function getIndex(list: ElementInstance[]): Index {
  const index = indexes.get(list);
  return index?.length === list.length ? index : lookThrough(list);
}

/** Whether the piece is still in the list, though maybe at another place. */
function isThere(list: ElementInstance[], sighting: Sighting): boolean {
  if (list[sighting.place] !== sighting.piece) sighting.place = list.indexOf(sighting.piece);
  return sighting.place >= 0;
}

/** The first piece of that name in the bag, a store or a pile. */
export function findByName(list: ElementInstance[], name: string): ElementInstance | undefined {
  const sighting = getIndex(list).names.get(name);
  if (!sighting || isThere(list, sighting)) return sighting?.piece;
  return lookThrough(list).names.get(name)?.piece;
}

export function findById(list: ElementInstance[], id: string): ElementInstance | undefined {
  const sighting = getIndex(list).ids.get(id);
  if (sighting && isThere(list, sighting)) return sighting.piece;
  return list.find((piece) => piece.id === id);
}

export function append(list: ElementInstance[], piece: ElementInstance): void {
  const index = getIndex(list);
  note(index, piece, list.length);
  index.length = list.push(piece);
}

/** A new list without one piece. The old one stays as it is, for loops that are still running over it. */
export function without(list: ElementInstance[], piece: ElementInstance): ElementInstance[] {
  const place = list.indexOf(piece);
  if (place < 0) return list;
  const rest = list.toSpliced(place, 1);
  const index = getIndex(list);
  const first = index.names.get(piece.name);
  if (first) first.count--;
  if (first?.piece === piece) {
    const next = first.count ? rest.find(({ name }) => name === piece.name) : undefined;
    if (next) first.piece = next;
    else index.names.delete(piece.name);
  }
  index.ids.delete(piece.id);
  index.length = rest.length;
  indexes.delete(list);
  indexes.set(rest, index);
  return rest;
}

export function withoutName(list: ElementInstance[], name: string): ElementInstance[] {
  const first = getIndex(list).names.get(name);
  return first?.count === 1 ? without(list, first.piece) : list.filter((piece) => piece.name !== name);
}

/** Puts a piece into a store or a pile: units join the entry of their name, other pieces get an entry of their own. */
export function put(list: ElementInstance[], piece: ElementInstance): void {
  const same = piece.onlyOne ? undefined : findByName(list, piece.name);
  if (same) same.quantity += piece.quantity;
  else append(list, piece);
}
