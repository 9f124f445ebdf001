import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const punchStones: Rows<ElementCfg> = {};
export const worldPower: Rows<ElementCfg> = {};
export const timeItems: Rows<ElementCfg> = {};
export const rebirthItems: Rows<ElementCfg> = {};
export const godPower: Rows<ElementCfg> = {};
