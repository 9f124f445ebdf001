/*
 * Describes the saved task progress: blank values for a new record, and readers for its two id
 * lists.
 */
import { type Share, texts } from '../core/reading';
import type { TasksRecord } from './types';

export const tasksRecord: Share<TasksRecord> = {
  blank: () => ({
    taskSection: 0,
    overTask: [],
    getAwardTask: [],
  }),
  readers: {
    overTask: texts,
    getAwardTask: texts,
  },
};
