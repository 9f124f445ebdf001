import type { Combatant } from './types';

/** Heals within a battle; answers the heal after its cuts, before the cap. */
export const battleAddHp = (_holder: Combatant, num: number): number => num;
/** Damage outside of a blow; answers what got through. */
export const battleOtherAtk = (_holder: Combatant, num: number): number => num;
export const reduceShield = (_holder: Combatant, num: number): number => num;
/** What the character strikes with: its own attack and the weapon's. */
export const getBaseAtk = (): number => 0;
/** True when somebody who should die lives on. */
export const preDie = (_holder: Combatant): boolean => false;
