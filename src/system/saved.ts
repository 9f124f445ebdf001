/*
 * Supplies the system's share of the game record: its defaults, and readers for the fields that
 * need more care. `wholeGame` relies on these readers when it restores a stored game.
 */
import { initDate } from '../core/dates';
import { logLines } from '../core/messages';
import { number, record, type Share, text, texts } from '../core/reading';
import type { SystemRecord } from './types';

export const systemRecord: Share<SystemRecord> = {
  // Called anew for each record, so two games don't share one `logs` list.
  blank: () => ({
    version: '0.1',
    useSuper: false,
    startTime: 1,
    logs: [],
    restoreNum: 0,
    lentOrder: 0,
    dlcMonsterEquip: false,
    dlcMonsterItem: false,
    dlcFateMonth: false,
    dlcWorldEnd: false,
    dlcLastMagic: false,
    dlcOriginal: false,
    dlcDragonKnight: false,
    dlcSleepTime: false,
    dlcKeepDark: false,
    dlcKeepWinter: false,
    dlcAccDecay: false,
    dlcHandSave: false,
    dlcAutoKillMonster: false,
    dlcMonsterAllSkill: false,
    dlcExperience: false,
    monthType: null,
    darkTime: initDate.getTime(),
    getHuoba: false,
    doomsday: null,
    hideLeipiAlert: false,
  }),
  readers: {
    // An empty text counts as no version.
    version: (stored) => text(stored) || undefined,
    // Without a readable number this is null, which stays distinct from the 1 of a new record.
    startTime: (stored) => number(stored) ?? null,
    // Cuts from the end: the first `logLines` entries stay.
    logs: (stored) => texts(stored)?.slice(0, logLines),
    monthType: record(() => ({ name: '', text: '', month: '' }), {}),
    doomsday: text,
  },
};
