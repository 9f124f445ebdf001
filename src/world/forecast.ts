import { getNoHunger, raceRow } from '../character/race';
import { lowSan } from '../character/vitals';
import { foretellLoss } from '../companion/companion';
import { addMin } from '../core/dates';
import { host } from '../core/host';
import { agrees } from '../core/messages';
import { data, isRace } from '../core/record';
import { session } from '../core/session';
import { getNumByBag } from '../items/bag';
import { inEndlessDungeon } from '../monsters/scaling';
import { getMonsterSkillList } from '../monsters/skills';
import { getDarkCost, getFlash, getLightningRisk } from './hazards';
import {
  getCollapseChance,
  getHpCost,
  getNeedWaterAndHungerByMin,
  getSleepGain,
  getWakingCost,
} from './survival';

interface Forecast {
  /** Hit points that it costs for want of food, of sleep and of light. */
  costs: { food: number; sleep: number; light: number };
  /** Hit points that it changes the character by, in all. */
  hp: number;
}

/** What so many minutes from now on will do to the character's health, if nothing interrupts them. */
export function foretell(minutes: number, { inBed = false } = {}): Forecast {
  const end = addMin(data.date, minutes);
  const costs = {
    food: getHpCost(getNeedWaterAndHungerByMin(minutes, { inBed })),
    sleep: inBed ? 0 : getWakingCost(minutes, end),
    light: getDarkCost(end),
  };
  const gain = inBed ? Math.min(getSleepGain(minutes), data.maxHp - data.hp) : 0;
  return { costs, hp: gain - costs.food - costs.sleep - costs.light };
}

type Risk = 'death' | 'loss' | 'collapse' | 'flash' | 'flashes' | 'shock' | 'madness';

/** What the player may lose for good within a span: his life, or the companion. */
interface Peril {
  /** `session.agreed` remembers a yes by it. */
  risk: Risk;
  why: string;
  /** What may happen, as the end of a sentence that begins with the act. */
  what: string;
  /** From 0 to 1. */
  chance: number;
}

/** From this chance on the player is asked each time; about a smaller one once, until it has been gone. */
const grave = 0.05;

const halfDay = 12 * 60;
/** When a small risk is gone. Each act adds to it, so the player is asked anew when it comes back. */
const isGone: Partial<Record<string, () => boolean>> = {
  // Whoever won't collapse within half a day has slept.
  collapse: () => !getCollapseChance(addMin(data.date, halfDay)),
  flash: () => data.hp > getFlash(),
  // Not even the longest sleep would be dangerous now.
  flashes: () => !getLightningRisk(2 * halfDay, data.hp),
} satisfies Partial<Record<Risk, () => boolean>>;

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
    perils.push({ risk: 'death', why: getLack(worst), what: '将导致死亡', chance: 1 });
  }
  // Where death isn't the end for him, this still is for her.
  const loss = foretellLoss(end);
  if (loss !== null) {
    perils.push({ risk: 'loss', why: `你没有照顾好${data.edu!.name}`, what: `她${loss}`, chance: 1 });
  }
  if (left <= 0) return perils;
  const collapse = inBed ? 0 : getCollapseChance(end);
  if (collapse) {
    perils.push({ risk: 'collapse', why: lacks.sleep, what: '随时可能猝死', chance: collapse });
  }
  const exposed = Math.min(left, healthy);
  const lightning = getLightningRisk(minutes, exposed);
  if (lightning) {
    const risk = exposed > getFlash() ? 'flashes' : 'flash';
    const what = `${lightning > 0.5 ? '很' : ''}可能会被${risk === 'flashes' ? '几道' : ''}雷劈死`;
    perils.push({ risk, why: '你的血量挡不住雷电', what, chance: lightning });
  }
  return perils.sort((one, other) => other.chance - one.chance);
}

/** The likeliest peril of a span from now on; null where everybody is safe. */
export const getPeril = (minutes: number, how?: { inBed: boolean }): Peril | null =>
  getPerils(minutes, how)[0] ?? null;

/** Sanity that 精神侵蚀 takes at most as a fight begins: the amulet that keeps a mind clear doesn't help against that. */
const mostShock = 6;

/** Whether the first shock of a battle can't end the player: something saves him once in each, or nobody dies here. */
const outlivesShock = () =>
  getNumByBag('护身符：超越灵魂') > 0 || (isRace('断肠人-双仙') && !data.dlcHandSave) || inEndlessDungeon();

/** About one in so many distorted monsters has 精神侵蚀 from one that it merged. */
const shockingMix = 10;

/** Chance, from 0 to 1, that the mere sight of that monster ends the player, however strong he is. */
export function getShockRisk(monster: string): number {
  if (data.san > mostShock || raceRow().staysSane || outlivesShock()) return 0;
  // The more real the world is, the more monsters come distorted.
  const isShocking = getMonsterSkillList(monster).includes('精神侵蚀');
  const share = isShocking ? 1 : data.worldReallyNum / 100 / shockingMix;
  return share * (1 - (data.san - 1) / mostShock);
}

/** Whether the player risks his body against a monster that may take it for its own, however strong he is. */
export const mayRiskBody = (monster: string): boolean =>
  outlivesShock() ||
  !getMonsterSkillList(monster).includes('替换身体') ||
  agrees(`${monster}每回合有1%概率和你互换身体，你可能因此死亡，是否继续？`);

/** What monsters may do to a failing mind; null to a sound one. In a dungeon only the foe that he attacks himself. */
function getMadness(foe?: string): Peril | null {
  const chance = foe ? getShockRisk(foe) : 0;
  if (chance) {
    return { risk: 'shock', why: `你的理智只剩${data.san}`, what: '可能会陷入永恒的疯狂并死亡', chance };
  }
  const isAmongFoes = data.inDungeon ? foe && !inEndlessDungeon() : true;
  // Up to `lowSan` madness takes most turns of a battle, without the amulet that keeps a mind clear.
  const least = getNumByBag('护身符：大脑改造') ? mostShock : lowSan;
  if (!isAmongFoes || raceRow().staysSane || data.san > least) return null;
  return { risk: 'madness', why: '你的理智太低', what: '可能会在疯狂中被怪物杀死', chance: 0 };
}

interface Act {
  inBed?: boolean;
  /** What the question calls it. */
  act?: string;
  /** The monster that the player attacks. */
  foe?: string;
}

/** Whether the player goes on with what takes so many minutes: he is asked where it may be the end. */
export function mayPass(minutes: number, { inBed = false, act = '继续行动', foe }: Act = {}): boolean {
  session.agreed = session.agreed.filter((what) => !isGone[what]?.());
  const perils = getPerils(minutes, { inBed });
  const madness = inBed ? null : getMadness(foe);
  if (madness) perils.push(madness);
  const asked = perils.filter(({ risk, chance }) => chance >= grave || !session.agreed.includes(risk));
  if (!asked.length) return true;
  const told = asked.map(({ why, what }, place) => `${why}，${place ? '' : act}${what}`);
  if (!host.confirm(`${told.join('；')}，是否${inBed ? '要休息' : '继续'}？`)) return false;
  session.agreed.push(...asked.map(({ risk }) => risk));
  return true;
}

/**
 * Whether the player does what may end the battle, though the minutes that follow would be his certain death: in the
 * battle he can still heal. A yes holds until it is over.
 */
export function mayEnd(minutes: number, act: string): boolean {
  const marks = data.battleMonster?.marks;
  const peril = getPeril(minutes);
  if (!marks || marks.acceptsDeath || peril?.risk !== 'death') return true;
  if (!host.confirm(`${peril.why}，${act}${peril.what}，是否继续？`)) return false;
  marks.acceptsDeath = 1;
  return true;
}
