import {
  count,
  counts,
  fields,
  isObject,
  list,
  oneOf,
  type Read,
  type Readers,
  record,
  type Share,
  text,
} from '../core/reading';
import { newSkill } from './designer';
import type { CustomRole, CustomSkillCfg, RacesRecord, SuperRaceCfg } from './types';

/** A skill that the player designed: every option of its kind. */
export const skill: Read<CustomSkillCfg> = (stored) => {
  if (!isObject(stored)) return undefined;
  const type = oneOf('攻击类' as const, '效果类' as const)(stored.type) ?? null;
  const { type: _kind, ...options } = newSkill(type);
  return { ...fields<object>(stored, options, {}), type } as CustomSkillCfg;
};

const role: Readers<CustomRole> = { attrChange: counts, skills: list(skill) };
export const design = record<SuperRaceCfg>(
  () => ({ id: '', superName: null, usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
  { ...role, superName: text },
);

export const racesRecord: Share<RacesRecord> = {
  blank: () => ({
    order: 1,
    orderPoint: 0,
    useOrder: 0,
    orderRole: false,
    superRaceCfg: null,
    customRole: null,
  }),
  readers: {
    order: count(1_000),
    superRaceCfg: design,
    customRole: record<CustomRole>(
      () => ({ usedAttrNum: 0, attrChange: {}, skills: [], usedSkillNum: 0 }),
      role,
    ),
  },
};
