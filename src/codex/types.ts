import type { Text } from '../core/markup';

/** What a page of explanations is made of: a plain string is a paragraph, markup stands as it is. */
export type Blocks = Text[];
/** A topic; a function where it reads tables or changes during play. */
export type Topic = Blocks | (() => Blocks);

export interface AchievementCfg {
  text: string;
  award: Record<string, number>;
  /** Earned by each character anew; others once for all. */
  own?: boolean;
  /** The progress towards the goal, as a text. */
  ask(): string;
  /** Whether it is reached now. */
  check(): boolean;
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
