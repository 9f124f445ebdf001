import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

export const raceItems: Rows<ElementCfg> = {};
