import {
  counts,
  isObject,
  list,
  location,
  map,
  number,
  oneOf,
  type Read,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { mercenaryGuildCfg } from './settings';
import type { GuildsRecord, MercenaryGuild, MercenaryTask } from './types';

const order: Read<MercenaryTask> = (stored) => {
  if (!isObject(stored) || !text(stored.targetName) || !number(stored.num)) return undefined;
  const grades = Object.keys(mercenaryGuildCfg.mercenaryLevels);
  return {
    ...stored,
    taskName: text(stored.taskName) ?? '',
    taskType: stored.taskType === '狩猎' ? '狩猎' : '采集',
    num: String(stored.num),
    mercenaryLevel: oneOf(...grades)(stored.mercenaryLevel) ?? 'D',
    getedNum: number(stored.getedNum) ?? 0,
    items: counts(stored.items) ?? {},
  } as MercenaryTask;
};

export const guildsRecord: Share<GuildsRecord> = {
  blank: () => ({
    mercenaryGuild: { level: 0, logs: [], locations: {}, tasks: {} },
  }),
  readers: {
    mercenaryGuild: record<MercenaryGuild>(() => ({ level: 0, logs: [], locations: {}, tasks: {} }), {
      logs: texts,
      locations: map(location),
      tasks: map(list(order)),
    }),
  },
};
