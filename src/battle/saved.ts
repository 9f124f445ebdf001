/*
 * Describes how the battle's share of a saved game is read back: `blank` gives the starting
 * values, and `readers` treats the fields that need their own check.
 */
import { statusDefaults } from '../core/defaults';
import { isObject, list, positive, type Read, record, type Share, text, texts, truth } from '../core/reading';
import type { AutoKillMonsterCfg, BattleRecord, StatusEntry } from './types';

/**
 * Drops `text` from the defaults, so the entries' template doesn't hold the description.
 */
const { text: _text, ...statusFields } = statusDefaults;
export const status = list<StatusEntry>(record(() => ({ ...statusFields }), {}));

/**
 * Anything but an object gives undefined; an object is rebuilt field by field, so unknown keys
 * don't come along.
 */
const autoKill: Read<AutoKillMonsterCfg> = (stored) =>
  isObject(stored)
    ? {
        selectMonster: texts(stored.selectMonster),
        selectSkill: text(stored.selectSkill),
        selectHpItem: text(stored.selectHpItem),
        selectHungerItem: text(stored.selectHungerItem),
        selectWaterItem: text(stored.selectWaterItem),
        run: truth(stored.run),
      }
    : undefined;

export const battleRecord: Share<BattleRecord> = {
  // A function, so that each record gets its own `autoKillMonsterCfg` object.
  blank: () => ({
    selfAttrs: null,
    shield: 0,
    otherReduceHart: 0,
    cnReduceHart: 0,
    safeRun: false,
    autoKillMonsterCfg: {},
    autoKillMonsterSpd: 50,
    hungerStopAutoKill: true,
    waterStopAutoKill: true,
    cthulhuStopAutoKill: true,
    dlcAutoKillMonsterHpPer: 0.2,
    keepAtkLog: false,
  }),
  readers: {
    // `wholeGame` reads it, for what it lacks is as it is now.
    selfAttrs: () => undefined,
    autoKillMonsterCfg: autoKill,
    autoKillMonsterSpd: positive,
  },
};
