import type { ElementInstance } from './types';

export function addItem(_name: string, _num = 1, _attr: Partial<ElementInstance> = {}): void {}
/** By name. True when the name left the bag or was not there. */
export const reduceItem = (_name: string, _num = 1): boolean => true;
export const reduceItemById = (_id: string, _num = 1): boolean => true;
export const reduceItemByStore = (_name: string, _num = 1): boolean => true;
export function reduceItemByAll(_name: string, _need = 1): void {}
export const getNumByBag = (_name: string, _inHome = false): number => 0;
export const getBagItemById = (_id: string): ElementInstance | undefined => undefined;
export const getBagItemByName = (_name: string): ElementInstance | undefined => undefined;
export const getNumById = (_id: string): number => 0;

/** Hit points that a step of sleep heals, the chance to flee, the spread of the forge: less or more by amulets. */
export const sleepAddHp = (): number => 2;
export const runSuccessRate = (): number => 50;
export const equipAttrFloatNum = (): number => 20;
