import { isWorldBoss } from '../battle/state';
import { isSeal } from '../battle/status';
import { derangedArray, randomNum } from '../core/chance';
import { data } from '../core/record';
import { monsterItemDlcSkills, monsterSkillMapping, monsterSkills } from '../core/tables';
import { distinct } from '../core/texts';
import { isCthulhuGod } from '../oldgods/checks';
import type { BattleMonster, MonsterSkill, MonsterSkillChoice } from './types';

/** Percent of monsters that carry items, if the rule set `dlcMonsterItem` is on. */
const carryRate = 10;

const skillsOf = (name: string) => monsterSkillMapping.get(name) ?? [];

/** Names of a monster's skills; a distorted one has those of all that it was made of. */
export function getMonsterSkillList(monster: BattleMonster | string): string[] {
  if (typeof monster === 'string') return skillsOf(monster);
  const { name, distortedObjs } = monster;
  return distortedObjs ? distinct(distortedObjs.flatMap(skillsOf)) : skillsOf(name);
}

const isKnownYet = (skill: MonsterSkill) => data.dlcMonsterAllSkill || skill.order <= data.order;
const byPriority = (a: MonsterSkill, b: MonsterSkill) => b.priority - a.priority;

/** What the monster carries, rolled once a battle. */
function getCarriedItems(monster: BattleMonster): string[] {
  if (!data.dlcMonsterItem || isWorldBoss() || isCthulhuGod(monster)) return [];
  monster.hasItems ??= randomNum() <= carryRate ? drawItems(monster.level) : [];
  return monster.hasItems;
}

function drawItems(level: number): string[] {
  const fitting = [...monsterItemDlcSkills].filter(([, row]) => row.level <= level).map(([name]) => name);
  return derangedArray(fitting).slice(0, randomNum(1, Math.trunc(level / 10) + 1));
}

/** The skill that the enemy uses now; null for a plain attack. Only with `isUsed` does it count as used. */
export function checkUseSkill({ isUsed = false } = {}): MonsterSkillChoice | null {
  const monster = data.battleMonster;
  if (!monster) return null;
  const carried = getCarriedItems(monster);
  const rowOf = (name: string) =>
    (carried.length ? monsterItemDlcSkills.get(name) : undefined) ?? monsterSkills.get(name);
  const sealed = isSeal(monster);
  const skills = [...carried, ...getMonsterSkillList(monster)]
    .map(rowOf)
    .filter((skill) => skill !== undefined)
    .filter((skill) => isKnownYet(skill) && (skill.normalAtk || !sealed))
    .sort(byPriority);
  for (const skill of skills) {
    const cast = { name: skill.name, num: 0 };
    if (skill.check(cast, isUsed)) return { ...cast, num: skill.getNum?.(cast) ?? 0, skill };
  }
  return null;
}

const getPassiveSkills = (monster: BattleMonster, types: MonsterSkill['type'][]) =>
  getMonsterSkillList(monster)
    .map((name) => monsterSkills.get(name))
    .filter((skill) => skill !== undefined)
    .filter((skill) => isKnownYet(skill) && types.includes(skill.type))
    .sort(byPriority);

/** Runs what the enemy does as the battle opens. A skill that fails must not keep it from opening. */
export function useStartMonsterSkill(): void {
  if (!data.battleMonster) return;
  for (const skill of getPassiveSkills(data.battleMonster, ['start', 'every'])) {
    if (!data.battleMonster) return;
    try {
      skill.use?.({ name: skill.name, num: 0 });
    } catch {}
  }
}

/** Runs what the enemy does after every turn. */
export function useEveryMonsterSkill(): void {
  if (!data.battleMonster) return;
  for (const skill of getPassiveSkills(data.battleMonster, ['every'])) {
    if (data.battleMonster) skill.use?.({ name: skill.name, num: 0 });
  }
}
