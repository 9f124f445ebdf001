import { hasStatus } from '../battle/status';
import type { Combatant } from '../battle/types';
import { getTime } from '../core/dates';
import { game } from '../core/game';
import { host } from '../core/host';
import { addBattleLog, hint, msg, speak } from '../core/messages';
import { conf, data } from '../core/record';
import { isOpen } from '../core/screen';
import { type Session, session } from '../core/session';
import { formatNumber } from '../core/texts';
import { carriesByGod, isOverloaded } from '../items/bag';
import { getLevelUpExp, getNoHunger, raceRow } from './race';

/** Under 逆转思维, maximum hit points lost in place of one point of maximum sanity. */
const hpForSan = 100;
/** Sanity up to which a mind loses four turns of five in a battle. */
export const lowSan = 20;
/** Hunger and water below which the page warns. */
const lowFood = 20;

export function addObjHp(who: Pick<Combatant, 'hp' | 'maxHp'>, num: number): void {
  who.hp = Math.min(who.hp + num, who.maxHp);
}
export function addObjHunger(who: { hunger: number; maxHunger: number }, num: number): void {
  who.hunger = Math.min(who.hunger + num, who.maxHunger);
}
export function addObjWater(who: { water: number; maxWater: number }, num: number): void {
  who.water = Math.min(who.water + num, who.maxWater);
}
export function bestStatus(): void {
  Object.assign(data, { hp: data.maxHp, hunger: data.maxHunger, water: data.maxWater });
}

/** Takes sanity; at 0 it ends in madness. */
export function reduceObjSan(points: number): void {
  data.san -= points;
  if (raceRow().staysSane) data.san = Math.max(data.san, 1);
  data.san = Math.min(data.san, data.maxSan);
  if (data.san > 0) return;
  msg('你陷入了永恒的疯狂');
  data.hp = 0;
  game.die('你的理智降为0，陷入了永恒的疯狂');
}

export function addObjSan(points: number): void {
  reduceObjSan(-points);
}

export function reduceObjMaxSan(points: number): void {
  if (hasStatus(data, '逆转思维')) {
    const hp = points * hpForSan;
    data.maxHp -= hp;
    addObjHp(data, 0);
    addBattleLog(
      `你本该减少${points}点理智上限，但因为“逆转思维”状态，你减少${points}点理智，并减少${hp}点生命上限`,
    );
    reduceObjSan(points);
    return;
  }
  data.maxSan -= points;
  data.san = Math.min(data.san, data.maxSan);
}

/** Spirit, which mages can hold only so much of. */
export function addSpi(points: number): void {
  const most = raceRow().getMaxSpi?.() ?? Number.POSITIVE_INFINITY;
  data.spi = Math.min(data.spi + points, most);
}

/** Whole hours since the last sleep, until now or until a later date. */
export const getHoursAwake = (end = data.date) => getTime(end.getTime() - data.sleepTime).hour;

/** Hours awake from which the page warns a race that needs sleep. */
const maxAwake = 10;
const isAwakeTooLong = () => Boolean(raceRow().needsSleep) && getHoursAwake() >= maxAwake;

/** Whether hunger or water is low, for a race that eats and drinks. */
const isLowFood = (value: number) => value < lowFood && !getNoHunger();

/** Whether the main screen gets a red edge. */
export function isInDanger(): boolean {
  return (
    (conf.hpWarning && data.hp < data.maxHp * conf.hpWarningHpPer) ||
    (conf.hungerWarning && isLowFood(data.hunger)) ||
    (conf.waterWarning && isLowFood(data.water)) ||
    (conf.weightWarning && isOverloaded()) ||
    isAwakeTooLong()
  );
}

/** Whether the main screen gets an orange edge. */
export const isNearlyOverloaded = () =>
  conf.weightWarning && data.weight >= data.maxWeight * 0.8 && !carriesByGod();

/** Warns the player: in a dialogue that stops him when something has just turned bad, then only by a floating text. */
export function alarm(found: Partial<Session['alarms']>, text: string): void {
  const kinds = Object.keys(found) as (keyof Session['alarms'])[];
  const isNew = kinds.some((kind) => found[kind] && !session.alarms[kind]);
  const isBad = kinds.some((kind) => found[kind]);
  Object.assign(session.alarms, found);
  if (isNew) host.alert(text);
  else if (isBad) hint(text);
}

/** Below this share of their maximum, hit points and sanity are shown as low. */
const lowShare = 0.2;
export const isLowHp = () => data.hp < data.maxHp * lowShare;

export interface Vital {
  name: string;
  label: string;
  part: number;
  whole: number;
  /** Numbers written as they are. */
  plain?: boolean;
  isBad: boolean;
}

/** The character's values as the main screen shows them. */
export function getVitals(): Vital[] {
  const { hp, maxHp, san, maxSan, exp, hunger, maxHunger, water, maxWater, weight, maxWeight } = data;
  return [
    { name: 'exp', label: 'EXP', part: exp, whole: getLevelUpExp(), isBad: false },
    { name: 'san', label: '理智', part: san, whole: maxSan, plain: true, isBad: san < maxSan * lowShare },
    { name: 'hp', label: 'HP', part: hp, whole: maxHp, isBad: isLowHp() },
    { name: 'hunger', label: '饥饿', part: hunger, whole: maxHunger, isBad: isLowFood(hunger) },
    { name: 'water', label: '水分', part: water, whole: maxWater, isBad: isLowFood(water) },
    { name: 'weight', label: '负重', part: weight, whole: maxWeight, isBad: weight > maxWeight },
  ];
}

/** Has each value read out once when it turns red. */
function speakLow(): void {
  if (!session.stopAutoKillMonster) return;
  const bad = getVitals().filter(({ isBad }) => isBad);
  const fresh = bad.filter(({ name }) => !session.toldLow.includes(name));
  session.toldLow = bad.map(({ name }) => name);
  if (!fresh.length) return;
  speak(`注意：${fresh.map(({ label, part }) => `${label} ${formatNumber(part)}`).join('，')}`);
}

/** Checks the character's state. The map hides the red edge of the main screen, so there a message warns instead. */
export function warning(): void {
  speakLow();
  const state = isInDanger();
  if (!state || isOpen('map-win')) alarm({ state }, '请注意你的状态');
}
