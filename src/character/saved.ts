/*
 * Rebuilds a character from stored data of unknown shape. `blank` gives the values of a character
 * about whom nothing is known, and `readers` holds the checks for fields that need more than their
 * blank value tells, such as nested objects, lists and fields that start as null. Monsters, items
 * and battle statuses are read by their own modules.
 */
import { status } from '../battle/saved';
import {
  count,
  counts,
  isObject,
  list,
  location,
  type Read,
  record,
  type Share,
  text,
} from '../core/reading';
import { piece } from '../items/saved';
import { monster } from '../monsters/saved';
import { createRace } from './race';
import type { CharacterRecord, TempStatus } from './types';

/** A potion whose time can't be read has worn off. */
const potion: Read<TempStatus> = (stored) => {
  const own = record<TempStatus>(() => ({ name: '', attr: {}, useMin: '', keepMin: 0, text: '' }), {
    attr: counts,
  })(stored);
  // The blank's '' and 0 are both falsy, so a potion without a time of drinking or with a duration
  // of 0 gives undefined instead of an entry.
  return own?.useMin && own.keepMin ? own : undefined;
};
type Bind = NonNullable<CharacterRecord['bind']>;

export const characterRecord: Share<CharacterRecord> = {
  // A function, so that each call makes new arrays and objects and no two characters share a list
  // or a race.
  blank: () => ({
    race: createRace('人类'),
    level: 1,
    exp: 0,
    attrPoint: 0,
    consumePoint: 0,
    addHpPoint: 0,
    atk: 0,
    def: 0,
    hp: 1,
    maxHp: 1,
    hunger: 0,
    maxHunger: 0,
    water: 0,
    maxWater: 0,
    weight: 0,
    maxWeight: 0,
    san: 100,
    maxSan: 100,
    spi: 100,
    divinity: 0,
    soul: 0,
    mucus: 0,
    reduceHart: 0,
    suck: 0,
    spd: 0,
    atkSpd: 0,
    luck: 0,
    effectiveLuck: 0,
    expAddition: 0,
    effectiveExp: 0,
    evil: 0,
    status: [],
    tempStatus: [],
    worldPower: 0,
    bodyWeight: 0,
    soulName: '',
    merit: 0,
    karma: 0,
    blood: [],
    preBag: null,
    preMount: null,
    control: null,
    usedGems: {},
    useEmbs: 0,
    reviveNum: 0,
    bind: null,
    changeRace: false,
    patriarchEnchantWeapon: null,
    patriarchEnchantArmor: null,
    dodge: 0,
    eatGyt: 0,
    eatGoblinHart: 0,
    getJhky: false,
    hasSlmjhs: false,
    dcrNqhbFlag: false,
    dcrRaceFlag: false,
    zhc: false,
  }),
  readers: {
    // Only the name is taken from what was stored; the numbers come afresh from the races table,
    // and `usedSuperCfg` is null again, so the new object counts as having no design applied. A
    // stored value that is no object, or has no usable name, gives 人类.
    race: (stored) => createRace((isObject(stored) && text(stored.name)) || '人类'),
    level: count(10_000),
    status,
    tempStatus: list(potion),
    blood: list(record(() => ({ name: '', num: 0 }), {})),
    preBag: text,
    preMount: text,
    control: monster,
    usedGems: counts,
    bind: record<Bind>(() => ({ index: 0, location: [0, 0], race: '' }), { location }),
    patriarchEnchantWeapon: piece,
    patriarchEnchantArmor: piece,
  },
};
