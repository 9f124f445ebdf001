/*
 * Checks stored item data field by field and rebuilds live pieces and the items record from it. A
 * reader answers undefined for what it can't accept, and the code around it then leaves out that
 * field or falls back to a default. `piece` is the centre: it looks up a reader by field name and
 * hands the accepted values to `toPiece`, and the bag, worn slots and equipment sets all build on
 * it. The constants are evaluated in order, so a reader must stand above those that use it.
 */
import { pieceDefaults } from '../core/defaults';
import {
  counts,
  index,
  isObject,
  list,
  map,
  number,
  oneOf,
  orNull,
  plainReaders,
  type Read,
  type Readers,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { skill } from '../races/saved';
import { toPiece } from './piece';
import { qualityAttr } from './quality';
import type {
  AttachSoulAttrs,
  DropEntry,
  ElementInstance,
  Enhancement,
  EquipSet,
  ItemsRecord,
  RecipeCfg,
  WarpAffix,
} from './types';

/** How stored items are read and checked. */

export const drop: Read<DropEntry> = record(() => ({ name: '', minNum: 0, maxNum: 0 }), {});
const recipe = record<RecipeCfg>(() => ({ items: {}, level: 0, need: null, getNum: 1 }), {
  items: counts,
  need: text,
});

/** An enchantment: all its fields except name and skills are numbers. */
const enhancement: Read<Enhancement> = (stored) => {
  if (!isObject(stored)) return undefined;
  const [name, skills] = [text(stored.name), map(recipe)(stored.skills)];
  // Without a readable name the whole enchantment is dropped. `name` and `skills` come after the
  // spread so that their own readers decide them; unreadable skills are simply left out.
  return name === undefined ? undefined : { ...counts(stored), name, ...(skills && { skills }) };
};
const boundSoul: Read<AttachSoulAttrs> = (stored) => {
  const name = isObject(stored) ? text(stored.name) : undefined;
  return name === undefined ? undefined : { ...counts(stored), name };
};

const warpAttr = oneOf<WarpAffix['attr']>('atk', 'def', 'suck', 'defProp', 'endurance', 'hp');
const warpAffix: Read<WarpAffix> = (stored) => {
  const attr = isObject(stored) && warpAttr(stored.attr);
  // Covers both a value that isn't an object and an attribute outside the list above.
  if (!attr) return undefined;
  const nums = record(() => ({ value: 0, min: 0, max: 0 }), {})(stored.nums);
  // An affix carries either `nums` or a single `num`, never both; an unreadable `num` becomes 0.
  return nums ? { attr, nums } : { attr, num: number(stored.num) ?? 0 };
};

const special: Readers<Omit<ElementInstance, 'id' | 'name'>> = {
  endurance: orNull(number),
  maxEndurance: orNull(number),
  quality: (stored) => {
    // The value has to point into `qualityAttr`: with 6 entries, 5 would pass and 6 would not.
    // Comparing with undefined keeps quality 0 valid.
    const quality = index(stored);
    return quality !== undefined && quality < qualityAttr.length ? quality : undefined;
  },
  text,
  elemental: counts,
  needItem: texts,
  getItem: list(drop),
  getForgeRate: text,
  enhancements: enhancement,
  atkTags: list(record(() => ({ tag: '', rate: 0 }), {})),
  no: number,
  showName: text,
  skills: map(recipe),
  battleCanUseNum: number,
  farmHarvestItems: texts,
  // An unreadable inlay becomes null instead of being removed, because the position is the socket
  // number. Removing it would shift later runes and break the match with their rune word.
  hole: (stored) => (Array.isArray(stored) ? stored.map((inlay) => text(inlay) ?? null) : undefined),
  lockNum: number,
  floatNum: counts,
  attachSoulAttrs: boundSoul,
  warpSmelter: list(warpAffix),
  temperAttr: record(() => ({ endurance: 0, atk: 0, def: 0 }), {}),
  temperFixName: text,
  binder: record(() => ({ name: '', num: 0, text: '' }), {}),
  timeLapses: number,
  monster: record(() => ({ name: '', atk: 0, def: 0, hp: 0 }), {}),
  hasItems: counts,
  cfg: skill,
  roleId: text,
};
/**
 * The type of each default picks the reader, so a field whose default is a number gets the number
 * reader.
 */
const plain = Object.entries(pieceDefaults).map(([field, usual]) => [field, plainReaders[typeof usual]]);
/**
 * Later spreads win: `special` replaces the reader guessed from a default, and `id` and `name` are
 * always text.
 */
const readers = new Map<string, Read<unknown>>(
  Object.entries({ ...Object.fromEntries(plain), ...special, id: text, name: text }),
);

/** A stored piece with those of its fields that make sense; the others read the class defaults. */
export const piece: Read<ElementInstance> = (stored) => {
  if (!isObject(stored)) return undefined;
  const name = text(stored.name);
  if (name === undefined) return undefined;
  const own: Record<string, unknown> = {};
  for (const field of Object.keys(stored)) {
    const read = readers.get(field);
    // A field without a reader is kept as stored, while one whose reader rejects it is left out.
    const value = read ? read(stored[field]) : stored[field];
    if (value !== undefined) own[field] = value;
  }
  // The class default would break it at the next blow.
  if (own.maxEndurance) own.endurance ??= own.maxEndurance;
  return toPiece({ ...own, name });
};

/**
 * A function, so that each set is an object of its own and changing one can't alter another.
 */
const nothingWorn = (): EquipSet => ({ weapon: null, armor: null, bagEquip: null, mount: null });
const worn: Readers<EquipSet> = { weapon: piece, armor: piece, bagEquip: piece, mount: piece };
const equipSets = list(record<EquipSet>(nothingWorn, worn));

/** A list of exactly `count` entries; missing ones are empty. */
const places =
  <T>(count: number, read: Read<T[]>, empty: () => T): Read<T[]> =>
  (stored) => {
    // With a count of 3, one stored entry gains two empty ones, and a fourth would be cut. An
    // unreadable list stays undefined.
    const filled = read(stored);
    return filled && Array.from({ length: count }, (_, place) => filled[place] ?? empty());
  };

/**
 * The lengths 3 and 7 appear in both `blank` and `readers` and must be changed together.
 */
export const itemsRecord: Share<ItemsRecord> = {
  blank: () => ({
    bag: [],
    ...nothingWorn(),
    equipList: Array.from({ length: 3 }, nothingWorn),
    selecEquip: 0,
    ks: Array(7).fill(''),
    rubbish: [],
    gold: 0,
    variationNum: 0,
    buryExplosive: {},
    runStatus: {},
    getMonsterItemCount: {},
    usedXyjz: false,
  }),
  readers: {
    bag: list(piece),
    ...worn,
    equipList: places(3, equipSets, nothingWorn),
    ks: places(7, texts, () => ''),
    rubbish: texts,
    buryExplosive: map(map(counts)),
    runStatus: counts,
    getMonsterItemCount: counts,
  },
};
