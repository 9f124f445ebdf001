import { winMsg } from '../core/messages';
import { conf, data } from '../core/record';
import { saveConf } from '../core/store';
import { races } from '../core/tables';
import { getFirstName } from '../core/texts';
import type { Race } from './types';

/** Races that everybody may choose from the start. */
export const initRaces = [
  '人类',
  '史莱姆',
  '哥布林',
  '扑克人',
  '踏荒人',
  '栖鸦',
  '墨岩翁',
  '砾舟',
  '教学种族',
];

/** A character's own copy of what the race states. */
export function createRace(name: string): Race {
  const row = races.row(name);
  return {
    name,
    challenge: row.challenge,
    hp: row.hp,
    hunger: row.hunger,
    water: row.water,
    weight: row.weight,
    atk: row.atk,
    def: row.def,
    hpUp: row.hpUp,
    hungerUp: row.hungerUp,
    waterUp: row.waterUp,
    weightUp: row.weightUp,
    atkUp: row.atkUp,
    defUp: row.defUp,
    attrPoint: row.attrPoint,
    atkSpd: row.atkSpd,
    noHunger: row.noHunger,
    usedSuperCfg: null,
  };
}

/** The row of the character's race: what it states, and what it does. */
export const raceRow = () => races.row(data.race.name);

/** Whether a race that lives in monsters has none to live in: it wears nothing, and can't fight. */
export const lacksBody = () => Boolean(raceRow().control) && !data.control;

/** Whether the character neither eats nor drinks. */
export const getNoHunger = () => raceRow().getNoHunger?.() || data.race.noHunger;

export const getAtkSpd = () => data.race.atkSpd + data.atkSpd + (data.weapon?.atkSpd ?? 0);

/** Experience that the next level takes. */
export const getLevelUpExp = () => raceRow().getLevelUpExp?.() ?? data.level * data.level * 10;

/** Whether a race was deified (登神), or transcended (超脱). Its base race counts, so all its branches share this. */
export const checkGodRaceName = (name = data.race.name) => conf.godRaces.includes(getFirstName(name));
export const checkSuperRaceName = (name = data.race.name) => conf.superRaces.includes(getFirstName(name));

export const isUnlocked = (name: string) => initRaces.includes(name) || conf.races.includes(name);

/** Opens a race for new games, on this device. False when it was open already. */
export function unlockRace(name: string, news: string): boolean {
  if (conf.races.includes(name)) return false;
  conf.races.push(name);
  saveConf();
  winMsg(news);
  return true;
}

/** The races of a first awakening, each of which has an item that leads to it. */
export const firstAwakenings = (): string[] =>
  [...races]
    .filter(([name, row]) => name.includes('-') && row.godRace && !name.startsWith('断肠人'))
    .map(([name]) => name);
