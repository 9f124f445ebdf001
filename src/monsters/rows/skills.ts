import type { Rows } from '../../core/tables';
import type { MonsterSkill } from '../types';

export const mapSkills: Rows<MonsterSkill> = {};
