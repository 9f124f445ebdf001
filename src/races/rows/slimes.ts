/*
 * Defines the slime races, which run on data.mucus, a store filled by swallowing items from the
 * bag. Acid skills pay from it through payMucus, lower the enemy's defence in corrode and then
 * strike; digestion turns it into HP. The giant branch has no acid and instead spends HP, crystals
 * or its own defence. Stones check their costs before they change anything.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { hasStatus, removeStatus } from '../../battle/status';
import { spiked } from '../../battle/statusKinds';
import { stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { addItem, reduceItem } from '../../items/bag';
import { takeFree } from '../../items/locks';
import { enemy } from '../../monsters/casting';
import { afflict, announce, gain, lacks, strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const slimeBody = { hp: 250, hunger: 120, water: 120, weight: 80, def: 1 };

/**
 * Adds attack and attrPoint to the plain slime's body, which has no attack of its own; the base
 * race sets 2 in its row.
 */
const acidBody = { ...slimeBody, atk: 5, attrPoint: 2 };

/**
 * Leaves out hp and hpUp, which both giant races set for themselves.
 */
const giantBody = { hunger: 200, water: 200, weight: 200, def: 2, hungerUp: 5, waterUp: 5, attrPoint: 2 };

const slimeSkills = {
  吞噬: stone('粘液', 1000),
  消化: stone('粘液', 1000),
  腐蚀: stone('粘液'),
  强酸腐蚀: stone('强酸粘液'),
};

const acidSkills = { ...slimeSkills, 强酸护甲: stone('强酸粘液', 1000) };

const giantSkills = { 吞噬: stone('粘液', 1000), 消化: stone('粘液', 1000), 分裂: stone('粘液', 1000) };

/**
 * Takes the whole price or nothing. Callers must stop on a false result, or the effect would be
 * free.
 */
function payMucus(price: number): boolean {
  if (data.mucus < price) return refuse('你的粘液值不足');
  data.mucus -= price;
  return true;
}

/**
 * Pays and weakens the enemy as the preFunc of the three acid attacks, whose damage comes from
 * myAtk. The defence has no lower bound here and can go below 0. At level 30, 枯朽 takes 30 defence
 * and adds poison of 300 for 5 rounds.
 */
function corrode(skill: string, price: number, def: number): boolean {
  if (!payMucus(price)) return false;
  if (skill === '枯朽') afflict('中毒', { num: 5, harm: data.level * 10 });
  enemy().def -= def;
  addBattleLog(`使用了${skill}，${enemyName()}减少了${def}点防御力`);
  return true;
}

/**
 * At most one point for each level, and never below 0 even if the store is negative. The preview
 * in myHp and the skill share it, so both use the same amount.
 */
const getDigestible = () => Math.max(Math.min(data.level, data.mucus), 0);

export const slimes: RacePack = {
  races: {
    史莱姆: {
      ...slimeBody,
      atk: 2,
      text: '吞噬粘液，再用它恢复生命值、腐蚀敌人的防御。恢复能力强，伤害也高，只是粘液收集起来比较麻烦。',
      initItems: [
        { name: '技能石：吞噬', num: 1000 },
        { name: '粘液', num: 10 },
      ],
      skills: slimeSkills,
    },
    '史莱姆-强酸': {
      ...acidBody,
      godRace: '史莱姆-毒液',
      text: '史莱姆一次觉醒种族，用强酸保护自己，敌人每回合都会被灼伤。',
      skills: acidSkills,
    },
    '史莱姆-毒液': {
      ...acidBody,
      text: '史莱姆-强酸二次觉醒种族，身怀剧毒：“枯朽”让敌人中毒5回合，并大幅降低防御力。',
      skills: { ...acidSkills, 枯朽: stone('枯朽粘液') },
    },
    '史莱姆-巨化': {
      ...giantBody,
      hp: 400,
      hpUp: 20,
      godRace: '史莱姆-王者',
      text: '史莱姆一次觉醒种族，庞大的身躯能承受更多伤害，恢复能力也十分惊人。',
      skills: giantSkills,
    },
    '史莱姆-王者': {
      ...giantBody,
      hp: 500,
      hpUp: 40,
      text: '史莱姆-巨化二次觉醒种族。王者首先要活下来，所以它的生命力无比旺盛。',
      skills: { ...giantSkills, 王者护卫: stone('粘液', 1000) },
    },
  },
  hooks: {
    sheetNote: () => `(粘液：${formatNumber(data.mucus)})`,
    battleNote: () => `[粘液：${formatNumber(data.mucus)}]`,
  },
  stones: {
    吞噬: {
      canUse: true,
      gold: 0,
      text: '吞噬背包中所有未锁定的粘液和史莱姆精华，每个粘液获得1点粘液值，每个史莱姆精华获得5点。其他种族技能要用粘液制造，请先制造再吞噬。',
      // Takes both kinds in one go: 12 pieces of mucus and 3 essences add 27. With nothing to take
      // it adds 0 and still succeeds.
      func() {
        // What is locked waits to be made into something.
        data.mucus += takeFree('粘液') + 5 * takeFree('史莱姆精华');
        return true;
      },
    },
    消化: {
      canUse: true,
      battleUse: true,
      gold: 0,
      text: '消耗粘液值恢复生命值，每点恢复10HP，一次消耗的粘液值不超过你的等级。',
      myHp: () => getDigestible() * 10,
      func() {
        if (data.mucus <= 0) return refuse('你没有粘液值了');
        // Fixed before the store shrinks, as getDigestible would give another number afterwards.
        // At level 20 with 50 mucus it heals up to 200 and leaves 30. The full amount is spent
        // even if less HP was healed.
        const need = getDigestible();
        announce(`你使用了消化，恢复${battleAddHp(data, need * 10)}HP`);
        data.mucus -= need;
        return true;
      },
    },
    腐蚀: {
      gold: 0,
      text: '消耗5点粘液值，造成攻击力（包含武器）0.8倍的伤害，敌人的防御力降低5点。',
      myAtk: () => strike(0.8),
      preFunc: () => corrode('腐蚀', 5, 5),
    },
    强酸腐蚀: {
      gold: 0,
      text: '消耗20点粘液值，造成等同于攻击力（包含武器）的伤害，敌人的防御力降低10点。',
      myAtk: () => strike(),
      preFunc: () => corrode('强酸腐蚀', 20, 10),
    },
    强酸护甲: {
      battleUse: true,
      gold: 0,
      text: '消耗30点粘液值，防御力提高10点，并且99回合内，敌人每回合受到等同于你的等级的伤害。',
      func() {
        if (!payMucus(30)) return false;
        data.def += 10;
        // The harm is set from the level at the time of casting. The 10 defence is added
        // separately and doesn't depend on this status.
        gain('强酸', { num: 99, returnHarm: data.level });
        addBattleLog('使用了强酸护甲，防御力+10，获得强酸状态');
        return true;
      },
    },
    枯朽: {
      gold: 0,
      text: '消耗50点粘液值，造成等同于攻击力（包含武器）的伤害，敌人的防御力降低，数值等于你的等级，并中毒5回合，每回合受到等级*10的伤害。',
      myAtk: () => strike(),
      preFunc: () => corrode('枯朽', 50, data.level),
    },
    分裂: {
      canUse: true,
      gold: 0,
      text: '消耗30%生命上限的生命值和1个神性结晶，获得1个史莱姆之心。',
      func() {
        // With 400 maximum HP this is 120, so 121 HP is the least that works. Both HP and crystal
        // are checked before either is spent.
        const need = Math.trunc(data.maxHp * 0.3);
        if (data.hp <= need) return refuse('无法使用分裂，HP不足');
        if (lacks('神性结晶')) return false;
        data.hp -= need;
        reduceItem('神性结晶');
        addItem('史莱姆之心');
        return true;
      },
    },
    王者护卫: {
      battleUse: true,
      gold: 0,
      text: '召唤护卫作战10回合，敌人每回合受到使用次数*等级*5的伤害，你的防御力降低，数值等于你的等级。',
      func() {
        const { marks } = enemy();
        // Counts the casts against this enemy, and each one hits harder: the second at level 20
        // returns 2 * 20 * 5 = 200. Defence drops by the level every time, so two casts cost 40.
        marks.wzhw = (marks.wzhw || 0) + 1;
        data.def -= data.level;
        // Clears the old guard first, so the new one starts with its own 10 rounds and higher harm
        // instead of meeting an existing status.
        if (hasStatus(data, '护卫')) removeStatus(data, '护卫');
        gain('护卫', { num: 10, returnHarm: marks.wzhw * data.level * 5 });
        addBattleLog('一批史莱姆护卫加入战场');
        return true;
      },
    },
  },
  statuses: {
    强酸: { ...spiked },
    护卫: { ...spiked },
  },
};
