import { checkGodRaceName, getNoHunger, raceRow } from '../character/race';
import { addDieLog } from '../character/vitals';
import { getSeason } from '../core/calendar';
import { addMin, getPassMin } from '../core/dates';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { getNumByBag } from '../items/bag';

/** Hit points that a step of sleep heals, before amulets. */
export const sleepHp = 2;
export const sleepAddHp = () => sleepHp + (getNumByBag('护身符：沉眠') ? 1 : 0);

/** Deified races live without food, unless the player wants it otherwise. */
const livesOnFaith = () => checkGodRaceName() && !conf.godNeedEat;

interface Needs {
  hunger: number;
  water: number;
}

/** Hunger and water that a step costs, in the season of its date. */
function getStepNeeds(inBed: boolean, date = data.date): Needs {
  if (raceRow().isTimeless || livesOnFaith()) return { hunger: 0, water: 0 };
  const { hunger = 0, water = 0 } = raceRow().getNeeds?.(inBed) ?? {};
  const ofSeason = getSeason(date) === '夏' ? 1 : 0;
  return { hunger: 1 + hunger, water: 1 + ofSeason + water };
}

/** Hunger and water that a span from now on costs, in whole steps. The season at its end counts for all of it. */
export function getNeedWaterAndHungerByMin(minutes: number, { inBed = false } = {}): Needs {
  const steps = Math.trunc(minutes / session.statusMin);
  const { hunger, water } = getStepNeeds(inBed, addMin(data.date, minutes));
  return { hunger: steps * hunger, water: steps * water };
}

/** Points of hunger and water that the character doesn't have. */
const countMissing = ({ hunger, water }: Needs) =>
  Math.max(hunger - data.hunger, 0) + Math.max(water - data.water, 0);

/** Hit points that each of them costs: one, or one in a hundred of whoever eats. */
const getMissingPrice = () => (getNoHunger() ? 1 : Math.trunc(data.maxHp / 100));

/** Hit points that such needs will cost; 0 where nothing is missing. */
export const getHpCost = (needs: Needs): number => Math.trunc(countMissing(needs) * getMissingPrice());

/**
 * Charges hunger and water for every step that is due; what is left of the span waits for the next
 * call. What the character lacks costs hit points; a sleep in which nothing lacked heals.
 */
export function passSteps(inBed: boolean): void {
  if (raceRow().isTimeless || data.hp <= 0) return;
  const needs = getStepNeeds(inBed);
  const { hunger, water } = needs;
  const price = getMissingPrice();
  let steps = 0;
  let lacked = 0;
  for (; getPassMin(data.statusDate, data.date) >= session.statusMin; steps++) {
    const missing = countMissing(needs);
    data.hunger = Math.max(data.hunger - hunger, 0);
    data.water = Math.max(data.water - water, 0);
    data.hp -= missing * price;
    lacked += missing;
    raceRow().onStep?.(inBed, hunger);
    data.statusDate = addMin(data.statusDate, session.statusMin);
  }
  data.hunger = Math.ceil(data.hunger);
  data.hp = Math.ceil(data.hp);
  if (data.hp <= 0) addDieLog(`${inBed ? '睡觉时' : ''}饥饿或水分不足，扣血后死亡`);
  if (inBed && !lacked) heal(steps * sleepAddHp());
}

/** Who sleeps until he is whole also finds his mind again. */
function heal(hp: number): void {
  data.hp += hp;
  if (data.hp <= data.maxHp) return;
  data.hp = data.maxHp;
  data.san = Math.max(data.san, 1);
}
