/*
 * Two item tables that share one row type and start empty.
 */
import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const equipment: Rows<ElementCfg> = {};
export const lateWeapons: Rows<ElementCfg> = {};
