import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const shields: Rows<ElementCfg> = {};
export const amulets: Rows<ElementCfg> = {};
export const bags: Rows<ElementCfg> = {};
