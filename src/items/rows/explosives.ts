import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const dragonEggs: Rows<ElementCfg> = {};
