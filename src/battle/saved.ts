import { statusDefaults } from '../core/defaults';
import {
  isObject,
  list,
  number,
  positive,
  type Read,
  record,
  type Share,
  text,
  texts,
  together,
  truth,
} from '../core/reading';
import type { AutoKillMonsterCfg, BattleRecord, BattleSnapshot, StatusEntry } from './types';

const { text: _text, ...statusFields } = statusDefaults;
export const status = list<StatusEntry>(record(() => ({ ...statusFields }), {}));
const snapshot = together<BattleSnapshot>({
  level: number,
  maxHunger: number,
  maxHp: number,
  atk: number,
  def: number,
  reduceHart: number,
  atkSpd: number,
  suck: number,
  spd: number,
  dodge: number,
});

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
    selfAttrs: snapshot,
    autoKillMonsterCfg: autoKill,
    autoKillMonsterSpd: positive,
  },
};
