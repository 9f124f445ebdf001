import type { ElementInstance } from './types';

/** Puts a weapon or armour on, or takes it off when that very piece is worn. */
export function equip(_piece: ElementInstance): void {}
export function equipMount(_piece: ElementInstance): void {}
export function equipBag(_piece: ElementInstance): void {}
export const hasEquipSkill = (_skill: string): boolean => false;
export function selectEquip(_index: number): void {}
