/*
 * Defines the blank state of home data and the readers that restore its fields from a save.
 */
import {
  counts,
  isObject,
  list,
  location,
  map,
  number,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { piece } from '../items/saved';
import type { FacilityEntry, Home, HomeRecord, HomeWorld } from './types';

/**
 * Builds new arrays on each call, because upgrading a home pushes into its facility list in place.
 */
export const noHome = (): Home => ({ location: [], level: 0, facilitys: [], store: [], kitchenFire: null });

const facilities = list<FacilityEntry>(record(() => ({ name: '', level: 0 }), {}));
const home = record<Home>(noHome, {
  // Falls back to an empty place, which counts as having no home, so the player can settle again.
  location: (stored) => location(stored) ?? [],
  facilitys: facilities,
  store: list(piece),
  kitchenFire: text,
});

export const homeWorld: Share<HomeWorld> = {
  blank: () => ({ home: noHome(), myFacilitys: null }),
  readers: { home, myFacilitys: facilities },
};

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
