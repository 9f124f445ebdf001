import { getNoHunger, raceRow } from '../character/race';
import { lowSan } from '../character/vitals';
import { foretellLoss } from '../companion/companion';
import { addMin } from '../core/dates';
import { host } from '../core/host';
import { data } from '../core/record';
import { session } from '../core/session';
import { getNumByBag } from '../items/bag';
import { inEndlessDungeon } from '../monsters/scaling';
import { getDarkCost, getFlash, getLightningRisk } from './hazards';
import {
  getCollapseChance,
  getHpCost,
  getNeedWaterAndHungerByMin,
  getSleepGain,
  getWakingCost,
} from './survival';

/** What a span from now on will do, if nothing interrupts it. */
interface Forecast {
  hunger: number;
  water: number;
  /** Hit points that it costs for want of food, of sleep and of light. */
  costs: { food: number; sleep: number; light: number };
  /** Hit points that it changes the character by, in all. */
  hp: number;
}

/** The one answer to what so many minutes will cost this character, in bed or awake. */
export function foretell(minutes: number, { inBed = false } = {}): Forecast {
  const end = addMin(data.date, minutes);
  const needs = getNeedWaterAndHungerByMin(minutes, { inBed });
  const costs = {
    food: getHpCost(needs),
    sleep: inBed ? 0 : getWakingCost(minutes, end),
    light: getDarkCost(end),
  };
  const gain = inBed ? Math.min(getSleepGain(minutes), data.maxHp - data.hp) : 0;
  return { ...needs, costs, hp: gain - costs.food - costs.sleep - costs.light };
}

/** What the player may lose for good within a span: his life, or the companion. */
interface Peril {
  why: string;
  /** What may happen, as the end of a sentence that begins with the act. */
  what: string;
  /** From 0 to 1. */
  chance: number;
}

/** From this chance on the player is asked each time; about a smaller one once a visit. */
export const grave = 0.05;

const lacks = { food: '你的饥饿或水分不足', sleep: '你太久没有睡觉', light: '你的火把不足' };
/** Races that don't eat pay for time with hit points. */
const getLack = (kind: keyof typeof lacks): string =>
  kind === 'food' && getNoHunger() ? '你的血量不足' : lacks[kind];

/** All perils of a span from now on, the likeliest first. */
function getPerils(minutes: number, { inBed = false } = {}): Peril[] {
  const perils: Peril[] = [];
  const end = addMin(data.date, minutes);
  const { costs, hp } = foretell(minutes, { inBed });
  // Who leaves an endless dungeon is healed first, and who falls there is only brought home.
  const healthy = inEndlessDungeon() ? data.maxHp : data.hp;
  const left = healthy + hp;
  if (left <= 0) {
    const kinds = Object.keys(lacks) as (keyof typeof lacks)[];
    const worst = kinds.reduce((one, other) => (costs[other] > costs[one] ? other : one));
    perils.push({ why: getLack(worst), what: '将导致死亡', chance: 1 });
  }
  // Where death isn't the end for him, this still is for her.
  const loss = foretellLoss(end);
  if (loss !== null) perils.push({ why: `你没有照顾好${data.edu!.name}`, what: `她${loss}`, chance: 1 });
  if (left <= 0) return perils;
  const collapse = inBed ? 0 : getCollapseChance(end);
  if (collapse) perils.push({ why: lacks.sleep, what: '随时可能猝死', chance: collapse });
  const exposed = Math.min(left, healthy);
  const lightning = getLightningRisk(minutes, exposed);
  if (lightning) {
    const what = `${lightning > 0.5 ? '很' : ''}可能会被${exposed > getFlash() ? '几道' : ''}雷劈死`;
    perils.push({ why: '你的血量挡不住雷电', what, chance: lightning });
  }
  return perils.sort((one, other) => other.chance - one.chance);
}

/** The likeliest peril of a span from now on; null where everybody is safe. */
export const getPeril = (minutes: number, how?: { inBed: boolean }): Peril | null =>
  getPerils(minutes, how)[0] ?? null;

/** Sanity that 精神侵蚀 takes at most as a fight begins: the amulet that keeps a mind clear doesn't help against that. */
const mostShock = 6;

/** Whether madness would take the player most of his turns against monsters that come upon him, or end him at once. */
function isHelpless(): boolean {
  if (data.inDungeon || raceRow().staysSane) return false;
  return data.san <= (getNumByBag('护身符：大脑改造') ? mostShock : lowSan);
}

/** Whether the player goes on with what takes so many minutes: he is asked where it may be the end. */
export function mayPass(minutes: number, { inBed = false, act = '继续行动' } = {}): boolean {
  const perils = getPerils(minutes, { inBed });
  if (!inBed && isHelpless()) {
    perils.push({ why: '你的理智太低', what: '可能会在疯狂中被怪物杀死', chance: 0 });
  }
  const asked = perils.filter(({ what, chance }) => chance >= grave || !session.agreed.includes(what));
  if (!asked.length) return true;
  const told = asked.map(({ why, what }, place) => `${why}，${place ? '' : act}${what}`);
  if (!host.confirm(`${told.join('；')}，是否${inBed ? '要休息' : '继续'}？`)) return false;
  session.agreed.push(...asked.map(({ what }) => what));
  return true;
}
