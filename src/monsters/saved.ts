/*
 * Rebuilds the monster part of a save from untyped stored data. A stored enemy is checked, then
 * read field by field over a monster freshly made from its table row, while `monstersRecord` gives
 * the starting values and the readers for the whole record.
 */
import { status } from '../battle/saved';
import {
  count,
  counts,
  fields,
  isObject,
  list,
  map,
  number,
  type Read,
  record,
  type Share,
  text,
  texts,
} from '../core/reading';
import { monsterCfgs } from '../core/tables';
import { drop, piece } from '../items/saved';
import { fromRow } from './factory';
import type { BattleMonster, MonstersRecord, StartAttrs } from './types';

const startAttrs = record<StartAttrs>(() => ({ maxHp: 1, atk: 0, def: 0, atkSpd: 0 }), {});
/** An enemy without its name or hit points is dropped: made-up numbers would decide the fight. */
export const monster: Read<BattleMonster> = (stored) => {
  if (!isObject(stored)) return undefined;
  const name = text(stored.name);
  if (!name || number(stored.maxHp) === undefined) return undefined;
  // The row supplies what the save lacks, so the name has to be read first.
  return fields<BattleMonster>(stored, fromRow(name, monsterCfgs.row(name)), {
    tags: texts,
    items: list(drop),
    reallyItems: list(drop),
    // Ignores the stored description, so the one from the table row stands.
    text: () => undefined,
    showName: text,
    status,
    startAttrs,
    distortedObjs: texts,
    affixes: counts,
    weapon: piece,
    armor: piece,
    npcId: text,
    hasItems: texts,
    used: counts,
    marks: counts,
    customUsed: counts,
    oldAttrs: map(counts),
  });
};

export const monstersRecord: Share<MonstersRecord> = {
  // A function, so each new record gets its own lists and objects instead of sharing them.
  blank: () => ({
    battleMonster: null,
    killedMonster: {},
    killedMyth: [],
    mythCurse: false,
    dungeon: [],
    inDungeon: false,
    dungeonKilled: [],
    dungeonLevel: 1,
    dungeonLog: false,
    killedLevels: {},
  }),
  readers: {
    battleMonster: monster,
    killedMonster: counts,
    killedMyth: texts,
    dungeon: texts,
    dungeonKilled: texts,
    dungeonLevel: count(10_000),
    killedLevels: counts,
  },
};
