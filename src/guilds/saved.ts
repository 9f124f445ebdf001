/*
 * Defines how the guilds' part of a saved game starts out and how it is read back. The record's
 * reader goes from the guild to its logs, to one cell per key, and to a list of orders per key,
 * handing each stored order to the order reader, which can turn it away.
 */
import {
  counts,
  fields,
  isObject,
  keyOf,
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

/** An order without a target or a count is dropped. */
const order: Read<MercenaryTask> = (stored) => {
  // Checked before the fallbacks below come in, since '' and '1' would otherwise stand in for a
  // missing target or count.
  if (!isObject(stored) || !text(stored.targetName) || !number(stored.num)) return undefined;
  // The count is kept as digits, so String turns a stored 20 into '20'.
  return fields<MercenaryTask>(
    stored,
    {
      taskName: '',
      taskType: '采集',
      targetName: '',
      num: '1',
      mercenaryLevel: 'D',
      getedNum: 0,
      items: {},
    },
    {
      taskType: oneOf('采集', '狩猎'),
      num: String,
      mercenaryLevel: keyOf(mercenaryGuildCfg.mercenaryLevels),
      items: counts,
    },
  );
};

export const guildsRecord: Share<GuildsRecord> = {
  // A function, so that every call builds new arrays and objects and no two records share their
  // logs or tasks.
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
