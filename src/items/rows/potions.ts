import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const elementalItems: Rows<ElementCfg> = {};
export const throwables: Rows<ElementCfg> = {};
export const medicines: Rows<ElementCfg> = {};
export const battlePotions: Rows<ElementCfg> = {};
export const food: Rows<ElementCfg> = {};
