import type { RaceCfg } from '../../character/types';
import type { Rows } from '../../core/tables';

export const elves: Rows<RaceCfg> = {};
