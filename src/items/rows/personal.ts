/*
 * Exports two item tables, both of which hold no rows.
 */
import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const ownRows: Rows<ElementCfg> = {};
export const laterJewel: Rows<ElementCfg> = {};
