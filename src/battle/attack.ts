import type { ElementInstance } from '../items/types';

/** An attack with a weapon or an attack stone. */
export function useWeaponAtk(_piece: ElementInstance): void {}
