import { raceRow } from '../character/race';
import { refuse } from '../core/messages';
import type { Rows } from '../core/tables';
import { getFirstName } from '../core/texts';
import type { ElementCfg } from '../items/types';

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
