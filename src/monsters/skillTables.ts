import { monsterCfgs, monsterSkillMapping, monsterSkills, type Rows, tagSkills } from '../core/tables';
import type { MonsterRow, MonsterSkill, MonsterSkillEntry } from './types';

/** Adds skills; each is shown under its key unless its row names another. */
export function addSkillRows(rows: Rows<MonsterSkill>): void {
  for (const [name, row] of Object.entries(rows)) monsterSkills.fill({ [name]: { name, ...row } });
}

/** Adds a copy of a skill under another name. */
export function cloneSkill(base: string, name: string): void {
  addSkillRows({ [name]: { ...monsterSkills.row(base), name } });
}

/** Gives a monster its skills, adding those that its row brings. */
export function setMonsterSkills(monster: string, entries: readonly MonsterSkillEntry[]): void {
  const names = entries.map((entry) => {
    if (typeof entry === 'string') return entry;
    if ('extend' in entry) cloneSkill(entry.extend, entry.name);
    else addSkillRows({ [entry.name]: entry });
    return entry.name;
  });
  monsterSkillMapping.set(monster, names);
}

/** Adds monsters. Skills are kept out of their rows, since a saved battle holds a copy of the row. */
export function addMonsters(rows: Record<string, MonsterRow>): void {
  for (const [name, { skills, ...row }] of Object.entries(rows)) {
    monsterCfgs.fill({ [name]: row });
    if (skills) setMonsterSkills(name, skills);
  }
}

/** Gives every monster of a tag one more skill, behind those it has. */
export function addTagSkill(tag: string, skill: Partial<MonsterSkill> & { name: string }): void {
  const { name } = skill;
  addSkillRows({ [name]: skill });
  tagSkills.set(tag, [name]);
  for (const [monster, { tags }] of monsterCfgs) {
    if (tags.includes(tag))
      monsterSkillMapping.set(monster, [...(monsterSkillMapping.get(monster) ?? []), name]);
  }
}
