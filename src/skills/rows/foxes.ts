import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../../items/types';

export const foxes: Rows<ElementCfg> = {};
