import type { ElementInstance } from './types';

/** One durability off a carried tool. */
export function reduceEndurance(_name: string): void {}
export function reduceItemEndurance(_piece: ElementInstance, _num = 1): void {}
export const reduceWeaponEndurance = (_id: string, _must = false): ElementInstance | undefined => undefined;
export const reduceArmorEndurance = (_id: string): ElementInstance | undefined => undefined;
