import type { Rows } from '../../core/tables';
import type { StatusCfg } from '../types';

export const statuses: Rows<StatusCfg> = {};
