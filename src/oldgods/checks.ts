import { randomNum } from '../core/chance';
import { addBattleLog, msg } from '../core/messages';
import { conf, data, inBattle, isRace } from '../core/record';
import type { BattleMonster } from '../monsters/types';
import type { CthulhuGodState } from './types';

/** Whether a monster, by default the enemy, is one of the Old Gods. */
export const isCthulhuGod = (who: Pick<BattleMonster, 'tags'> | null = data.battleMonster): boolean =>
  Boolean(who?.tags.includes('克系神'));

/** Limits and prices of the interest that the Old Gods take in the player. */
export const ritualCommConfig = {
  /** The most interest in a player who doesn't believe in the god, which then accepts him as a believer. */
  noBeliefMaxInterest: 20,
  /** The most interest in a believer. */
  beliefMaxInterest: 80,
  /** Interest that a grace costs. */
  askNeedBelief: 10,
  /** Interest that a sacrifice adds. */
  addInterest: () => ndx(1, 4),
  addInterestText: '1d4',
};

const findGod = (fits: (state: CthulhuGodState) => boolean): string | null =>
  Object.entries(data.cthulhuData.gods).find(([, state]) => fits(state))?.[0] ?? null;

/** The Old God in whom the player believes. */
export const getCthulhuGodBelief = () => findGod(({ belief }) => belief);
/** An Old God who was summoned into a world. */
export const getCthulhuGodSummoned = () => findGod(({ summon }) => summon !== null);
/** An Old God whose interest in the player is high enough to keep the deities away. */
export const getCthulhuGodInterest = () =>
  findGod(({ interest }) => interest >= ritualCommConfig.noBeliefMaxInterest);

/** Raises 世界真实度 by 1%, up to 100%. */
export function makeWorldReal(): void {
  data.worldReallyNum = Math.min(data.worldReallyNum + 1, 100);
}

/** The player's scholarship (克苏鲁学识): the maximum sanity that he has lost. */
export const getCthulhuScholarship = (): number => (isRace('断肠人') ? 99 : 100) - data.maxSan;

/** An attack plus what scholarship adds to it: as many percent, and at least as many points. */
export function getSanAtk(atk = 0): number {
  const known = getCthulhuScholarship();
  return known > 0 ? atk + Math.max(known, Math.trunc((atk * known) / 100)) : atk;
}

/** So many dice of so many sides, added up. */
export function ndx(n = 1, x = 6): number {
  let sum = 0;
  for (let i = 0; i < n; i++) sum += randomNum(1, x);
  return sum;
}

interface Check {
  /** What the roll must not exceed. */
  attr: number;
  /** A hard one (2) counts half of that, an extreme one (5) a fifth. */
  diff: 1 | 2 | 5;
  /** More rolls of the tens: the lowest result counts with `reward`, else the highest. */
  dice: number;
  reward: boolean;
  isSecret: boolean;
}

/** Rolls 1 to 100 against an attribute, by default scholarship; answers whether the check succeeds. */
export function verification({
  attr = getCthulhuScholarship(),
  diff = 1,
  dice = 0,
  reward = true,
  isSecret = false,
}: Partial<Check> = {}): boolean {
  const tens = () => randomNum(0, 9) * 10;
  const first = tens();
  const ones = randomNum(0, 9);
  let roll = first + ones || 100;
  for (let i = 0; i < dice; i++) roll = Math[reward ? 'min' : 'max'](roll, tens() + ones || 100);
  const target = diff === 1 ? attr : Math.trunc(attr / diff);
  const success = roll <= target;
  if (!isSecret && conf.showVerification) {
    const kind = { 1: '普通', 2: '困难', 5: '极难' }[diff];
    const added = dice ? `${dice}个${reward ? '奖励' : '惩罚'}骰` : '';
    const line = `${kind}检定${added}：${roll}/${target}，检定${success ? '成功' : '失败'}`;
    if (inBattle()) addBattleLog(line);
    else msg(line);
  }
  return success;
}
