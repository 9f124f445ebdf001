/*
 * Exports three monster tables, all of them empty.
 */
import type { Rows } from '../../core/tables';
import type { MonsterCfg } from '../types';

export const late: Rows<MonsterCfg> = {};
export const gods: Rows<MonsterCfg> = {};
export const professions: Rows<MonsterCfg> = {};
