import { refuse, speak } from '../core/messages';
import { conf, data } from '../core/record';
import { open } from '../core/screen';
import { getNewId, save, saveConf, saveExchange } from '../core/store';
import { elementCfgs } from '../core/tables';
import { weigh } from '../items/bag';
import { isWorn } from '../items/equip';
import { findById, put } from '../items/list';
import { countFree } from '../items/locks';
import { copyPiece, getShowName } from '../items/piece';
import { sortByTable } from '../items/tidy';
import type { ElementInstance } from '../items/types';

/** How many a tap on a piece moves. */
export const moveNums = [1, 10, 100, 1000, 10_000, Number.POSITIVE_INFINITY];
export const storeTypes = ['装备', '可使用'] as const;
type StoreType = (typeof storeTypes)[number];

/** How the store window is used, as long as the page lives. */
export const storage = {
  /** Shows the inlay store, which every slot and difficulty shares, instead of this world's home store. */
  isRunesStore: false,
  moveNum: 1,
  type: null as StoreType | null,
  search: '',
};

function show(isRunesStore: boolean): void {
  Object.assign(storage, { isRunesStore, search: '' });
  dropUnknown();
  open('store');
}

/** Opens the home store, from anywhere. */
export const openStore = () => show(false);
export const openRunesStore = () => show(true);

const getStore = () => (storage.isRunesStore ? conf.runesStore : data.world.home.store);

function setStore(list: ElementInstance[]): void {
  if (storage.isRunesStore) conf.runesStore = list;
  else data.world.home.store = list;
}

/** Deletes stored items that the game no longer has. */
function dropUnknown(): void {
  const known = getStore().filter(({ name }) => elementCfgs.has(name));
  if (known.length < getStore().length) setStore(known);
}

const isStorableInlay = (piece: ElementInstance) =>
  piece.isInlay && !piece.washing && !piece.name.includes('(赠)');

/** What can be put into the open store. */
export const getStorable = (): ElementInstance[] =>
  data.bag.filter(
    (piece) => countFree(piece) > 0 && (storage.isRunesStore ? isStorableInlay(piece) : !isWorn(piece)),
  );

const isOfType = (piece: ElementInstance, type: StoreType) =>
  type === '装备' ? piece.onlyOne : piece.canUse;

/** What of the open store the player wants to see. */
export const getStored = (): ElementInstance[] =>
  getStore().filter(
    (piece) =>
      (!storage.type || isOfType(piece, storage.type)) && getShowName(piece).includes(storage.search.trim()),
  );

/** So many of a piece: the piece itself, or a part of it. */
function take(piece: ElementInstance, count: number): ElementInstance {
  if (count === piece.quantity) return piece;
  piece.quantity -= count;
  // It needs an id of its own: both parts may lie in one list again.
  return copyPiece(piece, { id: getNewId(), quantity: count });
}

/** Moves pieces, at most so many of each; answers whether anything moved. */
function itemMove(way: 'in' | 'out', pieces: ElementInstance[], most = Infinity): boolean {
  const isStoring = way === 'in';
  const moved = pieces.flatMap((piece) => {
    const count = Math.min(most, isStoring ? countFree(piece) : piece.quantity);
    return count > 0 ? [take(piece, count)] : [];
  });
  if (!moved.length) return false;
  const [first] = moved;
  const what = moved.length > 1 ? `${moved.length}种物品` : `${first.quantity}个[${getShowName(first)}]`;
  speak(`${isStoring ? '存入' : '取出'}${what}`);
  const gone = new Set(moved);
  const isLeft = (piece: ElementInstance) => !gone.has(piece);
  if (isStoring) data.bag = data.bag.filter(isLeft);
  else setStore(getStore().filter(isLeft));
  for (const piece of moved) {
    put(isStoring ? getStore() : data.bag, Object.assign(piece, { isLock: false, lockNum: null }));
  }
  save();
  return true;
}

/** The inlay store is saved at once. With saving by hand, an older bag could still hold what was put in. */
const mayStore = () =>
  !(storage.isRunesStore && data.dlcHandSave) || refuse('手动存档DLC开启后不允许将物品存入镶嵌物仓库');

function finish(): void {
  weigh();
  if (storage.isRunesStore) saveExchange();
}

export function depositItem(id: string): void {
  if (!mayStore()) return;
  const piece = findById(data.bag, id);
  if (piece && itemMove('in', [piece], storage.moveNum)) finish();
}

export function withdrawItem(id: string): void {
  const piece = findById(getStore(), id);
  if (piece && itemMove('out', [piece], storage.moveNum)) finish();
}

/** Stores all that can be stored, or only items of which the store already holds some. */
export function storeAll({ onlyExisting = false } = {}): void {
  if (!mayStore()) return;
  const names = new Set(getStore().map(({ name }) => name));
  const wanted = getStorable().filter(({ name }) => !onlyExisting || names.has(name));
  if (itemMove('in', wanted)) finish();
}
export const storeExisting = () => storeAll({ onlyExisting: true });

export function takeAllFromStore(): void {
  if (itemMove('out', getStore())) finish();
}

export function sortStore(): void {
  setStore(sortByTable(getStore()));
  if (storage.isRunesStore) saveConf();
  else save();
}
