import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../../items/types';

export const cthulhuItems: Rows<ElementCfg> = {};
