import type { Text } from '../core/markup';

export interface TaskSection {
  name: string;
}

export type TaskAward =
  | { type: 'item'; name: string; num: number }
  /** Raises a field of the record; the name is its label. */
  | { type: 'attr'; name: string; attr: 'gold' | 'variationNum'; num: number };

export interface GuideTask {
  id: string;
  /** Name of its chapter. */
  section: string;
  name: string;
  text: Text;
  award: TaskAward[];
}

export interface TasksRecord {
  /** The chapter on show, from 0. */
  taskSection: number;
  /** Ids of the tasks done. */
  overTask: string[];
  /** Ids of those whose award was taken. */
  getAwardTask: string[];
}
