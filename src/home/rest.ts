import { checkGodRaceName, getNoHunger, raceRow } from '../character/race';
import { formatDate, getPassMin, readDate } from '../core/dates';
import { host } from '../core/host';
import { refuse } from '../core/messages';
import { data, isInHome } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { formatNumber } from '../core/texts';
import { type Bill, getHeld, pay } from '../items/pay';
import { timeLapses } from '../world/clock';
import { foretell, getPeril, mayPass } from '../world/forecast';

/** Hours that can be slept in one go. */
export const sleepHours = [1, 2, 3, 5, 8, 24];

/** Something that a sleep takes or gives; `isShort` marks what won't suffice, or does harm. */
interface Effect {
  text: string;
  isShort: boolean;
}

/** Whether the character doesn't eat, but loses hit points as time passes. */
const livesOnHp = () => getNoHunger() && !checkGodRaceName();

/** What so many hours of sleep do. */
export function getSleepEffects(hours: number): Effect[] {
  const { hunger, water, hp, costs } = foretell(hours * 60, { inBed: true });
  const isDeadly = data.hp + hp <= 0;
  const health =
    hp < 0
      ? {
          text: `${formatNumber(hp)}/${formatNumber(data.hp)}HP`,
          isShort: isDeadly || costs.light > 0 || !livesOnHp(),
        }
      : { text: `+${formatNumber(hp)}HP`, isShort: false };
  if (raceRow().isTimeless) return hp ? [health] : [];
  if (livesOnHp()) return [health];
  return [
    { text: `-${hunger}/${data.hunger}饥饿`, isShort: hunger > data.hunger },
    { text: `-${water}/${data.water}水分`, isShort: water > data.water },
    health,
  ];
}

function maySleep(hours: number): boolean {
  const minutes = hours * 60;
  const { costs } = foretell(minutes, { inBed: true });
  if (livesOnHp() && data.hp <= costs.food) return refuse('你的血量不足，休息这么久将导致死亡');
  if (getPeril(minutes, { inBed: true })) return mayPass(minutes, { inBed: true, act: '休息这么久' });
  if (!getSleepEffects(hours).some(({ isShort }) => isShort)) return true;
  const lack = costs.light ? '火把' : '饥饿或水分';
  return host.confirm(`你的${lack}不足，本次休息可能会导致扣血，是否要休息？`);
}

export function sleepInBed(hours: number): void {
  if (!maySleep(hours)) return;
  timeLapses(hours * 60, { inBed: true });
  close('bed');
  // A player who died in his sleep may have woken up elsewhere.
  if (!isInHome()) close('home');
  else if (!session.isDie)
    refuse(`休息了${hours}小时，HP${formatNumber(data.hp)}/${formatNumber(data.maxHp)}`);
}

const fireMinutes = 60;
/** What lights the kitchen fire. */
export const fuel: Bill = { 燧石: 1, 树枝: 3, 木材: 1 };

/** Minutes for which the kitchen fire of this world still burns. */
export function getFireTime(): number {
  const { kitchenFire } = data.world.home;
  return kitchenFire ? Math.max(0, fireMinutes - getPassMin(readDate(kitchenFire), data.date)) : 0;
}

/** What is missing to light the kitchen fire; nothing while it burns. */
const getMissingFuel = (): string | undefined =>
  getFireTime() ? undefined : Object.keys(fuel).find((name) => getHeld(name) < fuel[name]);

export function lightKitchenFire(): void {
  if (getFireTime()) return;
  const missing = getMissingFuel();
  if (missing) {
    refuse(`${missing}不足`);
    return;
  }
  pay(fuel);
  data.world.home.kitchenFire = formatDate(data.date, 'yyyy-MM-dd hh:mm:ss');
  save();
}
