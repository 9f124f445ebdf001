/*
 * Defines the shadow races, whose strength depends on the time of day. Their attack and defence
 * shift with day and night, and the demon form and the shadow healing work at night only. The
 * demon form is paid for in experience, and data.useEmbs makes later levels dearer for it; the
 * other branches forge or strengthen weapons, or twist the enemy's mind. Marks on the enemy hold
 * what must be remembered for a single fight.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { getStatuNum } from '../../battle/status';
import { buffLayers, burning } from '../../battle/statusKinds';
import { getLevelUpExp } from '../../character/race';
import { stone } from '../../core/builders';
import { getDayOrNight } from '../../core/calendar';
import { host } from '../../core/host';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { addItem, getBagItemById, reduceItem } from '../../items/bag';
import { report } from '../../items/effects';
import { changePiece } from '../../items/equip';
import { chance, enemy } from '../../monsters/casting';
import { afflict, gain, lacks } from '../../skills/shared';
import type { RacePack } from '../pack';

/**
 * Each use of the demon form adds a tenth of the base price: level 10 needs 1000 at first, 1100
 * after one use and 1200 after two.
 */
const shadow = { getLevelUpExp: () => data.level * data.level * (10 + data.useEmbs) };

const smithSkills = { 恶魔变身: stone('肉', 1000), 暗影附加: stone('肉', 1000), 暗影锻造: stone('肉', 1000) };

const shadeSkills = { 恶魔变身: stone('肉', 1000), 暗影融合: stone('肉', 1000) };

/** Most stacks of 暗影. */
const maxShadow = 13;

/**
 * Gives its own message when it isn't night, so callers just return false.
 */
const isNight = (): boolean => getDayOrNight() === '夜' || refuse('当前时间不能使用');

/**
 * Loses 8% of maximum HP for each stack: 1000 HP with 5 stacks gives 600. Twelve stacks still
 * leave 4%; at 13 the factor is negative and the result is held at 0, which is where maxShadow
 * stops the skill.
 */
const getShadowHealing = () => Math.max(Math.round(data.maxHp * (1 - 0.08 * getStatuNum(data, '暗影'))), 0);

/**
 * Checks for the material before taking it, so a failed attempt changes nothing in the bag.
 */
function forge(material: string, weapon: string): boolean {
  if (lacks(material)) return false;
  reduceItem(material);
  addItem(weapon);
  return true;
}

export const shadows: RacePack = {
  races: {
    影魔: {
      ...shadow,
      text: '夜晚攻击力和防御力提高20%，并使敌人的命中率持续降低20%；白天攻击力和防御力降低20%。',
      initItems: [{ name: '技能石：恶魔变身', num: 1000 }],
      skills: { 恶魔变身: stone('肉', 1000) },
      get: '击败深渊怪物有几率掉落“影魔传说”，使用后解锁',
    },
    '影魔-暗影工匠': {
      ...shadow,
      attrPoint: 2,
      godRace: '影魔-暗影神匠',
      text: '影魔一次觉醒种族，用暗影之力锻造装备。',
      skills: smithSkills,
    },
    '影魔-暗影神匠': {
      ...shadow,
      attrPoint: 2,
      text: '影魔-暗影工匠二次觉醒种族，能锻造暗影神器。',
      skills: { ...smithSkills, 暗影神器: stone('肉', 1000) },
    },
    '影魔-暗影生物': {
      ...shadow,
      attrPoint: 2,
      godRace: '影魔-虚空大君',
      text: '影魔一次觉醒种族，可以在夜晚恢复所有生命值，近乎不死。',
      skills: shadeSkills,
    },
    '影魔-虚空大君': {
      ...shadow,
      attrPoint: 2,
      text: '影魔-暗影生物二次觉醒种族，在虚空中无处不在，低语能扭曲敌人的心灵。',
      skills: { ...shadeSkills, 虚空低语: stone('肉', 1000) },
    },
  },
  hooks: {
    /** Weak by day, strong and hard to see at night. */
    feelTheNight() {
      const isDay = getDayOrNight() === '日';
      const strength = isDay ? 0.8 : 1.2;
      // Rounded down both ways: 33 attack becomes 26 by day and 39 at night.
      data.atk = Math.trunc(data.atk * strength);
      data.def = Math.trunc(data.def * strength);
      if (!isDay) afflict('难以观察', { num: 1, reduceHitRate: 20, keep: true });
    },
  },
  stones: {
    恶魔变身: {
      battleUse: true,
      text: '只能在夜晚使用。消耗升级所需的全部经验，攻击力、防御力、当前生命值和生命上限变为3倍，持续到战斗结束。每使用一次，以后升级所需的经验增加原本的10%，进入下一周目时重置。',
      func() {
        // All refusals and the question come before the first change, so backing out at any point
        // costs nothing.
        if (enemy().marks.embs) return refuse('你已经是恶魔形态了');
        if (!isNight()) return false;
        if (data.exp <= 0) return refuse('经验值不足');
        if (!host.confirm('是否确认使用恶魔变身？')) return false;
        // Charged before useEmbs grows, so this use still pays the old price. The check above asks
        // just for more than 0 experience, so the balance can go negative: 300 minus a price of
        // 1000 leaves -700.
        data.exp -= getLevelUpExp();
        data.useEmbs++;
        enemy().marks.embs = 1;
        // Tripling a value below 0 would make it worse, so a negative attack or defence becomes 0
        // instead.
        data.atk = Math.max(data.atk * 3, 0);
        data.def = Math.max(data.def * 3, 0);
        data.maxHp *= 3;
        data.hp *= 3;
        addBattleLog('你使用了恶魔变身，变为了恶魔形态，攻击力、防御力、当前血量和血量上限变为3倍');
        return true;
      },
    },
    暗影附加: {
      canUse: true,
      text: '已装备的武器永久增加攻击力，数值等于你的等级。每件武器只能附加一次。',
      func() {
        // Prefers the bag's entry with the same id and falls back to the equipped object when the
        // bag has none.
        const weapon = data.weapon && (getBagItemById(data.weapon.id) ?? data.weapon);
        if (!weapon) return refuse('你没有装备武器');
        if (weapon.ayfj) return refuse('你穿戴的装备已经附加了暗影之力');
        // The flag and the attack are set inside the callback, so changePiece can act both before
        // and after the change. The flag stays on the weapon itself and blocks a second bonus,
        // whatever the player's level is by then.
        changePiece(weapon, () => {
          weapon.ayfj = true;
          weapon.atk += data.level;
        });
        winMsg(`使用了暗影附加，你装备的武器增加了${data.level}攻击力。`);
        return true;
      },
    },
    暗影锻造: {
      canUse: true,
      gold: 0,
      text: '消耗1个神性结晶，锻造1把暗影匕首。',
      func: () => forge('神性结晶', '暗影匕首'),
    },
    暗影神器: {
      canUse: true,
      gold: 0,
      text: '消耗1个神格，锻造1把暗影神枪。',
      func: () => forge('神格', '暗影神枪'),
    },
    暗影融合: {
      battleUse: true,
      canUse: true,
      text: '只能在夜晚使用，恢复所有生命值。同一场战斗中每使用一次，恢复量降低8%。',
      myHp: getShadowHealing,
      func() {
        if (!isNight()) return false;
        if (getStatuNum(data, '暗影') >= maxShadow) return refuse('你已经和暗影融为一体了');
        if (inBattle()) gain('暗影');
        battleAddHp(data, getShadowHealing());
        report('使用了暗影融合，生命值完全恢复');
        return true;
      },
    },
    虚空低语: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '扭曲敌人的心灵，10%概率使敌人每回合受到1000点伤害，直到战斗结束。每场战斗只能使用一次。',
      func() {
        const { marks } = enemy();
        // Counted before the roll and whether or not it succeeds, so the harm is never below 1000.
        marks.nqyj = (marks.nqyj || 0) + 1;
        const succeeds = chance(10);
        if (succeeds) afflict('扭曲', { keep: true, harm: 1000 * marks.nqyj });
        addBattleLog(`${enemyName()}的心灵被${succeeds ? '完全' : '略微'}扭曲了`);
        return true;
      },
    },
  },
  statuses: {
    暗影: { ...buffLayers, text: '你已逐渐融入阴影之中' },
    扭曲: { ...burning },
  },
};
