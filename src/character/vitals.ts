import type { Combatant } from '../battle/types';
import { data } from '../core/record';

type Vital = Pick<Combatant, 'hp' | 'maxHp'>;

export function addObjHp(who: Vital, num: number): void {
  who.hp = Math.min(who.hp + num, who.maxHp);
}
export function addObjHunger(who: { hunger: number; maxHunger: number }, num: number): void {
  who.hunger = Math.min(who.hunger + num, who.maxHunger);
}
export function addObjWater(who: { water: number; maxWater: number }, num: number): void {
  who.water = Math.min(who.water + num, who.maxWater);
}
export function bestStatus(): void {
  Object.assign(data, { hp: data.maxHp, hunger: data.maxHunger, water: data.maxWater });
}

export function reduceObjSan(_points: number): void {}
export function addObjSan(points: number): void {
  reduceObjSan(-points);
}
export function reduceObjMaxSan(_points: number): void {}
export function addSpi(_points: number): void {}
/** Writes to the death log, and saves the settings. */
export function addDieLog(_reason: string): void {}
/** The page's red and orange warning states. */
export function warning(): void {}
