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

/** Hunger and water that a span costs, counted in whole steps. */
export function getNeedWaterAndHungerByMin(minutes: number, { inBed = false } = {}) {
  if (raceRow().isTimeless || livesOnFaith()) return { hunger: 0, water: 0 };
  const steps = Math.trunc(minutes / session.statusMin);
  const { hunger = 0, water = 0 } = raceRow().getNeeds?.(inBed) ?? {};
  const ofSeason = getSeason() === '夏' ? 1 : 0;
  return {
    hunger: steps * (1 + hunger),
    water: steps * (1 + ofSeason + water),
  };
}

/**
 * Charges hunger and water for every step that is due; what is left of the span waits for the next
 * call. What the character lacks costs hit points; a sleep in which nothing lacked heals.
 */
export function passSteps(inBed: boolean): void {
  if (raceRow().isTimeless || data.hp <= 0) return;
  const { hunger, water } = getNeedWaterAndHungerByMin(session.statusMin, { inBed });
  const price = getNoHunger() ? 1 : Math.trunc(data.maxHp / 100);
  let steps = 0;
  let lacked = 0;
  for (; getPassMin(data.statusDate, data.date) >= session.statusMin; steps++) {
    const missing = Math.max(hunger - data.hunger, 0) + Math.max(water - data.water, 0);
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
