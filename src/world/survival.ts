import { checkGodRaceName, getNoHunger, raceRow } from '../character/race';
import { getHoursAwake } from '../character/vitals';
import { getSeason } from '../core/calendar';
import { addMin, getPassMin } from '../core/dates';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { addDieLog } from '../death/log';
import { getNumByBag } from '../items/bag';

/** Hit points that a step of sleep heals, before amulets. */
export const sleepHp = 2;
const sleepAddHp = () => sleepHp + (getNumByBag('护身符：沉眠') ? 1 : 0);

/** Deified races live without food, unless the player wants it otherwise. */
const livesOnFaith = () => checkGodRaceName() && !conf.godNeedEat;

interface Needs {
  hunger: number;
  water: number;
}

/** Hunger and water that a step costs, in the season of its date. */
function getStepNeeds(inBed: boolean, date: Date): Needs {
  if (raceRow().isTimeless || livesOnFaith()) return { hunger: 0, water: 0 };
  const { hunger = 0, water = 0 } = raceRow().getNeeds?.(inBed) ?? {};
  const ofSeason = getSeason(date) === '夏' ? 1 : 0;
  return { hunger: 1 + hunger, water: 1 + ofSeason + water };
}

/** Steps of `session.statusMin` minutes that are due at a date, with what earlier spans left over. */
const countSteps = (until: Date) =>
  Math.max(Math.trunc(getPassMin(data.statusDate, until) / session.statusMin), 0);

/** Hunger and water that a span from now on costs. The season at its end counts for all of it. */
export function getNeedWaterAndHungerByMin(minutes: number, { inBed = false } = {}): Needs {
  const until = addMin(data.date, minutes);
  const { hunger, water } = getStepNeeds(inBed, until);
  const steps = countSteps(until);
  return { hunger: steps * hunger, water: steps * water };
}

/** Hit points for each missing point of hunger or water: 1% of the maximum, or 1 for those who never eat. */
export function getHpCost({ hunger, water }: Needs): number {
  const missing = Math.max(hunger - data.hunger, 0) + Math.max(water - data.water, 0);
  return Math.trunc(missing * (getNoHunger() ? 1 : Math.trunc(data.maxHp / 100)));
}

/** Hit points that a sleep of so many minutes gives back; none where something lacked in it. */
export function getSleepGain(minutes: number): number {
  const { hunger, water } = getNeedWaterAndHungerByMin(minutes, { inBed: true });
  if (raceRow().isTimeless || hunger > data.hunger || water > data.water) return 0;
  return countSteps(addMin(data.date, minutes)) * sleepAddHp();
}

/**
 * Charges hunger and water for every step that is due; what is left of the span waits for the next
 * call. What the character lacks costs hit points; a sleep in which nothing lacked heals.
 */
export function passSteps(inBed: boolean): void {
  if (raceRow().isTimeless || data.hp <= 0) return;
  const steps = countSteps(data.date);
  const needs = getNeedWaterAndHungerByMin(0, { inBed });
  const gain = inBed ? getSleepGain(0) : 0;
  data.hp = Math.ceil(data.hp - getHpCost(needs));
  data.hunger = Math.ceil(Math.max(data.hunger - needs.hunger, 0));
  data.water = Math.max(data.water - needs.water, 0);
  const { hunger } = getStepNeeds(inBed, data.date);
  for (let step = 0; step < steps; step++) raceRow().onStep?.(inBed, hunger);
  data.statusDate = addMin(data.statusDate, steps * session.statusMin);
  if (data.hp <= 0) addDieLog(`${inBed ? '睡觉时' : ''}饥饿或水分不足，扣血后死亡`);
  if (gain) heal(gain);
}

/** Adds hit points; more than the maximum holds also bring sanity back to at least 1. */
function heal(hp: number): void {
  data.hp += hp;
  if (data.hp <= data.maxHp) return;
  data.hp = data.maxHp;
  data.san = Math.max(data.san, 1);
}

/** Hours awake from which a 墨岩翁 pays for each minute with his health, and those from which he may drop dead. */
const painfulHours = 15;
const deadlyHours = 24;

/** Hit points that a span awake costs: one a minute, if the character lacks sleep at its end. */
export const getWakingCost = (minutes: number, end: Date): number =>
  raceRow().needsSleep && getHoursAwake(end) >= painfulHours ? minutes : 0;

/** Chance, from 0 to 1, that the character drops dead for lack of sleep at the end of a span. */
export function getCollapseChance(end: Date): number {
  const late = getHoursAwake(end) - deadlyHours;
  return raceRow().needsSleep && late >= 0 ? Math.min((late * 3 + 1) / 100, 1) : 0;
}
