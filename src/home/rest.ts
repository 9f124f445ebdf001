import { checkGodRaceName, getNoHunger, raceRow } from '../character/race';
import { formatDate, getPassMin, readDate } from '../core/dates';
import { host } from '../core/host';
import { refuse, speak } from '../core/messages';
import { data, isInHome } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { formatNumber } from '../core/texts';
import { type Bill, getHeld, pay } from '../items/pay';
import { timeLapses } from '../world/clock';
import { getPeril, mayPass } from '../world/forecast';
import { getHpCost, getNeedWaterAndHungerByMin, getSleepGain } from '../world/survival';

/** Hours that can be slept in one go. */
export const sleepHours = [1, 2, 3, 5, 8, 24];

/** Something that a sleep takes or gives; `isShort` marks what won't suffice, or does harm. */
interface Effect {
  text: string;
  isShort: boolean;
}

/** Whether the character doesn't eat, but loses hit points as time passes. */
const livesOnHp = () => getNoHunger() && !checkGodRaceName();

/** What so many hours of sleep do; hit points are lost only for want of food. */
export function getSleepEffects(hours: number): Effect[] {
  if (raceRow().isTimeless) return [];
  const minutes = hours * 60;
  const { hunger, water } = getNeedWaterAndHungerByMin(minutes, { inBed: true });
  const loss = getHpCost({ hunger, water });
  const gain = Math.min(getSleepGain(minutes), data.maxHp - data.hp);
  const health = loss
    ? { text: `-${formatNumber(loss)}/${formatNumber(data.hp)}HP`, isShort: loss >= data.hp || !livesOnHp() }
    : { text: `+${formatNumber(gain)}HP`, isShort: false };
  if (livesOnHp()) return [health];
  return [
    { text: `-${hunger}/${data.hunger}饥饿`, isShort: hunger > data.hunger },
    { text: `-${water}/${data.water}水分`, isShort: water > data.water },
    health,
  ];
}

function maySleep(hours: number): boolean {
  const minutes = hours * 60;
  const isShort = getSleepEffects(hours).some((effect) => effect.isShort);
  if (isShort && livesOnHp()) return refuse('你的血量不足，休息这么久将导致死亡');
  const isDeadly = getPeril(minutes, { inBed: true })?.risk === 'death';
  if (!mayPass(minutes, { inBed: true, act: '休息这么久' })) return false;
  // Whoever would die of it has been asked that instead.
  return !isShort || isDeadly || host.confirm('你的饥饿或水分不足，本次休息可能会导致扣血，是否要休息？');
}

export function sleepInBed(hours: number): void {
  if (!maySleep(hours)) return;
  timeLapses(hours * 60, { inBed: true });
  close('bed');
  // A player who died in his sleep may have woken up elsewhere.
  if (!isInHome()) close('home');
  else if (!session.isDie) speak(`休息了${hours}小时`);
}

const fireMinutes = 60;
/** What lights the kitchen fire. */
export const fuel: Bill = { 燧石: 1, 树枝: 3, 木材: 1 };

/** Minutes for which the kitchen fire of this world still burns. */
export function getFireTime(): number {
  const { kitchenFire } = data.world.home;
  return kitchenFire ? Math.max(0, fireMinutes - getPassMin(readDate(kitchenFire), data.date)) : 0;
}

export function lightKitchenFire(): void {
  if (getFireTime()) return;
  const missing = Object.keys(fuel).find((name) => getHeld(name) < fuel[name]);
  if (missing) {
    refuse(`${missing}不足`);
    return;
  }
  pay(fuel);
  data.world.home.kitchenFire = formatDate(data.date, 'yyyy-MM-dd hh:mm:ss');
  save();
}
