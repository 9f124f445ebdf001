import {
  counts,
  isObject,
  list,
  location,
  map,
  number,
  type Read,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { piece } from '../items/saved';
import type { FacilityEntry, Home, HomeRecord } from './types';

export const noHome = (): Home => ({ location: [], level: 0, facilitys: [], store: [], kitchenFire: null });

export const facilities = list<FacilityEntry>(record(() => ({ name: '', level: 0 }), {}));
export const home: Read<Home> = record(noHome, {
  location: (stored) => location(stored) ?? [],
  facilitys: facilities,
  store: list(piece),
  kitchenFire: text,
});

export const homeRecord: Share<HomeRecord> = {
  blank: () => ({
    forgeExp: 0,
    forgeRecipes: [],
    forgeCount: {},
    autoDestroyEquip: [],
  }),
  readers: {
    forgeRecipes: texts,
    forgeCount: map((stored) => (isObject(stored) ? counts(stored) : number(stored))),
    autoDestroyEquip: texts,
  },
};
