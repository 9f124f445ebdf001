/*
 * Exports an empty monster table, so it contributes no rows.
 */
import type { Rows } from '../../core/tables';
import type { MonsterCfg } from '../types';

export const early: Rows<MonsterCfg> = {};
