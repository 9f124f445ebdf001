import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const mounts: Rows<ElementCfg> = {};
export const dragonMounts: Rows<ElementCfg> = {};
export const specialItems: Rows<ElementCfg> = {};
