import { getBaseAtk } from '../battle/damage';
import { addStatus, getStatus, hasStatus, removeStatus } from '../battle/status';
import { monsterAtk } from '../battle/turn';
import type { StatusEntry } from '../battle/types';
import { raceRow } from '../character/race';
import { randomNum } from '../core/chance';
import { addBattleLog, refuse, winMsg } from '../core/messages';
import { data, getLevelNow } from '../core/record';
import { type Rows, terrainElements } from '../core/tables';
import { getFirstName } from '../core/texts';
import type { DeityStanding } from '../deities/types';
import { getNumByBag } from '../items/bag';
import type { ElementCfg } from '../items/types';
import type { TerrainMonsterCfg } from '../monsters/types';
import { terrainHere } from '../world/grid';
import { fitsLevels } from '../world/spawn';

/** Whether the character's race may use a stone. */
export function checkRace(skill: string, { isTold = false } = {}): boolean {
  const known = Object.keys(raceRow().skills).some((key) => getFirstName(key) === skill);
  return known || (isTold && refuse('你的种族不能使用该技能'));
}

const everyStone = { weight: 0, voidDust: 0, quality: 1 };
/** Attack stones lose durability like a weapon; all others are used up at once. */
const attackStone = { isWeapon: true, onlyOne: true, endurance: 1000, weight: 5 };

/** Rows of stones by their skill: 重击 stands for the item 技能石：重击. Those with `myAtk` are attack stones. */
export const skillStones = (rows: Rows<ElementCfg>): Rows<ElementCfg> =>
  Object.fromEntries(
    Object.entries(rows).map(([skill, own]) => [
      `技能石：${skill}`,
      { ...everyStone, ...(own.myAtk && attackStone), ...own },
    ]),
  );

function onlyForRace(skill: string, own: Partial<ElementCfg>): Partial<ElementCfg> {
  const { fitsRace, func, preFunc, myAtk } = own;
  // A row with its own `fitsRace` checks the race itself, or is for every race.
  if (fitsRace) return own;
  const mayUse = () => checkRace(skill, { isTold: true });
  return {
    ...own,
    fitsRace: () => checkRace(skill),
    ...(func && { func: (piece, ctx) => mayUse() && func(piece, ctx) }),
    ...(preFunc && { preFunc: (piece) => mayUse() && preFunc(piece) }),
    ...(myAtk && { myAtk: (piece) => (checkRace(skill) ? myAtk(piece) : 0) }),
  };
}

/** The same for stones of races: the others can't use them, and see an attack of 0. */
export const raceStones = (rows: Rows<ElementCfg>): Rows<ElementCfg> =>
  skillStones(
    Object.fromEntries(Object.entries(rows).map(([skill, own]) => [skill, onlyForRace(skill, own)])),
  );

// The words in which the rows of stones are written.

/** The player's attack with the weapon's, times `rate`. */
export const strike = (rate = 1) => getBaseAtk({ rate });

/** Puts a status on the enemy. */
export const afflict = (name: string, own?: Partial<StatusEntry>) =>
  addStatus(data.battleMonster, getStatus(name, own));
/** Puts a status on the player. */
export const gain = (name: string, own?: Partial<StatusEntry>) => addStatus(data, getStatus(name, own));

/** Whether the bag lacks an item; refuses if so. */
export const lacks = (name: string, num = 1): boolean => getNumByBag(name) < num && !refuse(`${name}不足`);

/** A floating message, which both logs keep. */
export function announce(text: string): void {
  winMsg(text);
  addBattleLog(text);
}

/** A spell takes two turns: one to chant, then its effect. Answers whether this is the second one. */
export function chant(): boolean {
  if (hasStatus(data, '念咒')) {
    removeStatus(data, '念咒');
    return true;
  }
  gain('念咒');
  addBattleLog('你开始念咒');
  monsterAtk();
  return false;
}

/** The player's favour and belief with a deity. */
export function standing(deity: string): DeityStanding {
  data.deitys[deity] ??= { godFavor: 0, belief: 0 };
  return data.deitys[deity];
}

/**
 * Monsters that `times` explorations of this cell would meet, repetitions included, of those that `fits`
 * accepts; it gets a monster with its level in this playthrough.
 */
export function meetMonsters(
  times: number,
  fits: (monster: TerrainMonsterCfg & { name: string }, level: number) => boolean,
): string[] {
  const monsters = Object.entries(terrainElements.get(terrainHere())?.monster ?? {});
  const met: string[] = [];
  for (let i = 0; i < times; i++) {
    for (const [name, monster] of monsters) {
      if (randomNum() > monster.prob || !fitsLevels(monster, data.world.level)) continue;
      if (fits({ ...monster, name }, getLevelNow(monster.level))) met.push(name);
    }
  }
  return met;
}
