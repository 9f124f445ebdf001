import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../../items/types';

export const transcended: Rows<ElementCfg> = {};
