import type { BattleMonster, MonsterSkillChoice } from './types';

export const getMonsterSkillList = (_monster: BattleMonster | string): string[] => [];
/** What the enemy does now; null for a plain attack. */
export const checkUseSkill = (_use = false): MonsterSkillChoice | null => null;
export function useStartMonsterSkill(): void {}
export function useEveryMonsterSkill(): void {}
export function worldBossAddAttr(_atkRate = 0.1, _defRate = 0.05): void {}
