/*
 * Supplies the dragon race line: rows for the base dragon and its awakenings, hooks that let it
 * overawe monsters, and its breath and intimidation stones. The breath stones split their work in
 * two: myAtk gives the damage of the hit, while preFunc adds burning, lowered defence or freezing
 * to the enemy. The intimidation stone deals no damage and rolls against the level difference,
 * with limits that loosen as the race awakens.
 */
import { enemyName } from '../../battle/state';
import { hasStatus } from '../../battle/status';
import { stunned } from '../../battle/statusKinds';
import { raceRow } from '../../character/race';
import { stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterType } from '../../monsters/types';
import { afflict, strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const might = { name: '技能石：龙威', num: 1 };

const mightSkill = { 龙威: stone('龙晶') };

/** Divides the chance of 龙威, by the monster's tier. */
const courage: Record<MonsterType, number> = { '': 1, 精英: 2, 传说: 3, 神话: 5 };

/**
 * Awakening is read from the race row: a name without a hyphen is the base race and may target
 * divisors up to 2, a hyphenated race that still has a godRace up to 3, and one without a godRace
 * anything. Giving 巨龙-三头龙 a godRace would therefore bar it from the highest tier.
 */
function canCow(type: MonsterType): boolean {
  const { name, godRace } = raceRow();
  if (!name.includes('-') && courage[type] > 2) return refuse('只能对普通和精英怪物使用');
  return !(name.includes('-') && godRace && courage[type] > 3) || refuse('不能对神话怪物使用');
}

/**
 * Takes the full damage of the breath and burns for 30% of it, truncated: a hit of 500 gives 150
 * each turn.
 */
const burn = (atk: number) => afflict('燃烧', { harm: Math.trunc(atk * 0.3) });

export const dragons: RacePack = {
  races: {
    巨龙: {
      weight: 200,
      text: '龙的血脉让普通生物畏惧，怪物不会主动攻击你。你攻击普通怪物时，如果它的攻击力*0.8不高于你的防御力，并且你的攻击力*1.5（包含护甲，不包含武器）高于它的防御力，则不用战斗直接获胜，也不消耗装备耐久。该特性只对普通怪物有效。',
      initItems: [might],
      skills: mightSkill,
      get: '在生命祭坛制造“转生卷轴：巨龙”，使用后解锁',
    },
    '巨龙-红龙': {
      weight: 200,
      atkUp: 1,
      attrPoint: 2,
      godRace: '巨龙-三头龙',
      text: '巨龙一次觉醒种族，保留血脉的威慑，唤醒了红龙之血。',
      initItems: [might],
      skills: { ...mightSkill, 烈焰: stone('魔晶石') },
    },
    '巨龙-黑龙': {
      weight: 200,
      defUp: 1,
      attrPoint: 2,
      godRace: '巨龙-三头龙',
      text: '巨龙一次觉醒种族，保留血脉的威慑，唤醒了黑龙之血。',
      initItems: [might],
      skills: { ...mightSkill, 凋零: stone('魔晶石') },
    },
    '巨龙-三头龙': {
      weight: 200,
      defUp: 1,
      attrPoint: 2,
      text: '巨龙-红龙和巨龙-黑龙共同的二次觉醒种族，能同时喷吐三种颜色的龙息，不再有单独的“烈焰”和“凋零”。',
      initItems: [might],
      skills: { ...mightSkill, 三色龙息: stone('魔晶石') },
    },
  },
  hooks: {
    isSparedBy: () => true,
    // Ordinary monsters have the empty string as type, so !type admits only them. The first test
    // allows equality, the second does not. With 100 attack and 80 defence, the player overwhelms
    // a monster of 100 attack and 140 defence (80 <= 80, 150 > 140), but not one of 150 defence.
    overwhelms: ({ type, atk, def }) =>
      !type && Math.trunc(atk * 0.8) <= data.def && Math.trunc(data.atk * 1.5) > def,
  },
  stones: {
    龙威: {
      battleUse: true,
      gold: 0,
      text: '使敌人畏缩，直到战斗结束都无法行动。成功率为你比敌人高出的等级，对精英、传说、神话怪物分别除以2、3、5。巨龙只能对普通和精英怪物使用，一次觉醒后还能对传说怪物使用，二次觉醒后没有限制。',
      func() {
        const { type, noOneKill } = enemy();
        if (hasStatus(enemy(), '畏缩')) return refuse('对方已经是畏缩状态了');
        if (noOneKill) return refuse('该怪物不受此技能影响');
        if (data.inDungeon) return refuse('不能在副本中使用');
        // canCow() has already told the player the reason, so a bare false is enough.
        if (!canCow(type)) return false;
        // At level 50 against a level 20 elite the rate is 30 / 2 = 15. A monster of equal or
        // higher level gives zero or less. A failed roll still ends in true, so the attempt counts
        // as a use, unlike the refusals above.
        const rate = Math.trunc((data.level - enemy().level) / courage[type]);
        if (chance(rate)) {
          afflict('畏缩');
          addBattleLog(`你使用了龙威，${enemyName()}畏缩了`);
        } else addBattleLog(`你使用了龙威，${enemyName()}没有受到影响`);
        return true;
      },
    },
    烈焰: {
      noSuck: true,
      text: '造成攻击力（包含武器）2倍的伤害，并使敌人燃烧3回合，每回合受到该伤害的30%。不可吸血。',
      myAtk: () => strike(2),
      preFunc() {
        // The factor must equal the one in myAtk, since the burn is meant to be 30% of this same
        // hit.
        burn(strike(2));
        addBattleLog(`${enemyName()}被附加了燃烧状态。`);
        return true;
      },
    },
    凋零: {
      noSuck: true,
      text: '造成攻击力（包含武器）1.5倍的伤害，敌人的防御力降低15点。不可吸血。',
      myAtk: () => strike(1.5),
      preFunc() {
        // Written into the monster itself with no lower limit, so repeated uses add up and can
        // take its defence below zero.
        enemy().def -= 15;
        addBattleLog(`你使用了凋零，${enemyName()}减少了15防御`);
        return true;
      },
    },
    三色龙息: {
      noSuck: true,
      text: '造成攻击力（包含武器）1.5倍的伤害，使敌人燃烧3回合，每回合受到该伤害的30%，防御力降低15点，30%概率使敌人冰冻1回合。不可吸血。',
      myAtk: () => strike(1.5),
      preFunc() {
        burn(strike(1.5));
        enemy().def -= 15;
        // Rolled once and kept, so the status and the wording of the message agree.
        const frozen = chance(30);
        if (frozen) afflict('冰冻');
        addBattleLog(
          `你使用了三色龙息，${enemyName()}被附加了燃烧状态，减少了15防御${frozen ? '，并且被冰冻了' : ''}`,
        );
        return true;
      },
    },
  },
  statuses: {
    畏缩: { ...stunned, keep: true },
  },
};
