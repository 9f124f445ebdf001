import type { Text } from '../core/markup';

export type CodexType =
  | '种族'
  | '地形'
  | '资源'
  | '物品'
  | '装备'
  | '镶嵌物'
  | '技能'
  | '坐骑'
  | '采集获得'
  | '怪物掉落'
  | '怪物'
  | '说明';

/** A page of explanations; a function where it changes during play. */
export type Explain = Text | (() => Text);

export interface AchievementCfg {
  name: string;
  text: string;
  award: Record<string, number>;
  /** Earned by each character anew; others once for all. */
  own?: boolean;
  need: {
    /** The goal, and how near it is. */
    ask(): Text;
    check(): boolean;
  };
  icon?: string;
}

export interface CodexRecord {
  /** Achievements whose reward this character has taken. */
  achievement: string[];
  /** Achievements that count for this character alone. */
  selfAchievement: string[];
  /** A forged piece had every floating attribute at its highest. */
  isOuHuang: boolean;
  /** And one had them all at their lowest. */
  isFeiQiu: boolean;
  /** Most void dust that one repair has cost. */
  maxUseVoidDust: number;
}
