import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const materials: Rows<ElementCfg> = {};
export const monsterDrops: Rows<ElementCfg> = {};
export const blueprints: Rows<ElementCfg> = {};
export const tools: Rows<ElementCfg> = {};
export const craftingMaterials: Rows<ElementCfg> = {};
export const craftedMaterials: Rows<ElementCfg> = {};
