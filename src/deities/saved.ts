/*
 * Turns stored temples and deity standings back into typed records, and supplies the empty state
 * to begin from. Temples are read from the outside in, by world, then by cell, and each temple has
 * its oracle task checked before its other fields are read.
 */
import { fields, isObject, map, orNull, type Read, record, type Share, text } from '../core/reading';
import { deitys } from '../core/tables';
import type { DeitiesRecord, DeityStanding, OracleTask, Temple } from './types';

const oracle: Read<OracleTask> = (stored) => {
  if (!isObject(stored)) return undefined;
  const terms = { name: '', num: 1, godFavor: 0, belief: 0 };
  if (stored.type === 'kill' && text(stored.monster))
    return fields<OracleTask>(stored, { type: 'kill', ...terms, monster: '', killed: 0 }, {});
  return stored.type === 'get' && text(stored.item)
    ? fields<OracleTask>(stored, { type: 'get', ...terms, item: '' }, {})
    : undefined;
};
/** A temple without a known deity or a task is dropped. */
const temple: Read<Temple> = (stored) => {
  // False for an unknown deity, undefined for a bad task; both refuse the temple. A good task is
  // handed on below as already read.
  const task = isObject(stored) && deitys.has(String(stored.deity)) && oracle(stored.task);
  return task
    ? fields<Temple>(stored, { id: '', name: '', deity: '', task, divinity: 0 }, { task: () => task })
    : undefined;
};

export const deitiesRecord: Share<DeitiesRecord> = {
  blank: () => ({
    temples: {},
    deitys: {},
  }),
  readers: {
    temples: map(map(orNull(temple))),
    deitys: map<DeityStanding>(record(() => ({ godFavor: 0, belief: 0 }), {})),
  },
};
