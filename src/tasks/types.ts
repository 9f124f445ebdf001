import type { Text } from '../core/markup';

export interface GuideTask {
  id: string;
  /** Name of its chapter. */
  section: string;
  name: string;
  text: Text;
  /** Item, 金币 or 变异点 → how many. */
  award: Record<string, number>;
}

export interface TasksRecord {
  /** The chapter on show, from 0. */
  taskSection: number;
  /** Ids of the tasks done. */
  overTask: string[];
  /** Ids of those whose award was taken. */
  getAwardTask: string[];
}
