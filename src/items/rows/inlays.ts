import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const inlayRows: Rows<ElementCfg> = {};
export const runeRows: Rows<ElementCfg> = {};
