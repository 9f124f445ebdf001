/*
 * Reads stored race data back into typed records, with a blank for each record to start from. The
 * readers build on each other: skill serves the list in role, and role serves both design and the
 * custom role in racesRecord.
 */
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
import { newSkill } from './design';
import type { CustomRole, CustomSkillCfg, RacesRecord, SuperRaceCfg } from './types';

/** A skill that the player designed: every option of its kind. */
export const skill: Read<CustomSkillCfg> = (stored) => {
  if (!isObject(stored)) return undefined;
  // The kind is settled first because newSkill builds the blank from it; an unknown kind becomes
  // null.
  const type = oneOf<CustomSkillCfg['type']>('攻击类', '效果类')(stored.type) ?? null;
  return fields<CustomSkillCfg>(stored, newSkill(type), { type: () => undefined });
};

/**
 * A function, so that each design gets its own object and array.
 */
export const emptyDesign = (): CustomRole => ({
  usedAttrNum: 0,
  attrChange: {},
  skills: [],
  usedSkillNum: 0,
});

const role: Readers<CustomRole> = { attrChange: counts, skills: list(skill) };
export const design = record<SuperRaceCfg>(() => ({ id: '', superName: null, ...emptyDesign() }), {
  ...role,
  superName: text,
});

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
    customRole: record<CustomRole>(emptyDesign, role),
  },
};
