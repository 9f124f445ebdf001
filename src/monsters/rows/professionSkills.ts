import type { Rows } from '../../core/tables';
import type { MonsterSkill } from '../types';

export const professionSkills: Rows<MonsterSkill> = {};
