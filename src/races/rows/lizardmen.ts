/*
 * Defines the lizard races, which share one body and fight with enchantments in place of gear. The
 * pack's hooks refuse all equipment, and getEnchantment supplies the values of claws and scales.
 * One stone opens the window for enchanting, another turns half of those values into a boost in
 * battle. The shaman branch brews potions and summons a worm whose harm grows through a counter
 * kept on the enemy.
 */
import { burning } from '../../battle/statusKinds';
import { createRecipesCfg, stone } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import { addItem, reduceItem } from '../../items/bag';
import { enemy } from '../../monsters/casting';
import { afflict, lacks } from '../../skills/shared';
import { getEnchantment } from '../ancestors';
import type { RacePack } from '../pack';

/**
 * Spread first in each row, so an entry written after it in a row would win over the shared value.
 */
const lizardBody = { hp: 300, hunger: 150, water: 150, weight: 150, atk: 5, def: 2, hpUp: 15, weightUp: 20 };

const ancestorSkill = { 先祖附魔: stone('肉', 1000) };

const ancestorWarriorSkills = {
  ...ancestorSkill,
  先祖狂暴: createRecipesCfg({ 魔晶石: 20, 神性结晶: 1 }),
};

const witchSkills = { ...ancestorSkill, 制造传承药剂: stone('肉', 1000) };

/** Half of what both enchantments give. */
const getFury = (attr: 'atk' | 'def') =>
  Math.trunc(((getEnchantment('利爪')?.[attr] ?? 0) + (getEnchantment('鳞片')?.[attr] ?? 0)) * 0.5);

export const lizardmen: RacePack = {
  races: {
    蜥蜴人: {
      ...lizardBody,
      text: '时刻保持警惕，被偷袭时敌人不会先手，可以立即逃跑。无法装备武器、护甲和背包，但可以用武器附魔利爪，用护甲附魔鳞片。利爪和鳞片各能附魔一次，新的附魔会替换旧的。',
      initItems: [
        { name: '肉', num: 10 },
        { name: '水', num: 10 },
      ],
      skills: ancestorSkill,
      get: '当一个2周目或以上的角色进入游戏时，将自动解锁',
    },
    '蜥蜴人-先祖战士': {
      ...lizardBody,
      attrPoint: 2,
      godRace: '蜥蜴人-卡格拉玛',
      text: '蜥蜴人一次觉醒种族，唤醒了更多先祖之力：“先祖狂暴”使附魔的攻击力和防御力再提高50%。',
      skills: ancestorWarriorSkills,
    },
    '蜥蜴人-卡格拉玛': {
      ...lizardBody,
      attrPoint: 2,
      text: '蜥蜴人-先祖战士二次觉醒种族。卡格拉玛是最强战士的称号，鳞片也可以用武器附魔。',
      skills: ancestorWarriorSkills,
    },
    '蜥蜴人-巫医': {
      ...lizardBody,
      attrPoint: 2,
      godRace: '蜥蜴人-巫祖',
      text: '蜥蜴人一次觉醒种族，能调制传承药剂，恢复全部生命值并增加100%吸血。',
      skills: witchSkills,
    },
    '蜥蜴人-巫祖': {
      ...lizardBody,
      attrPoint: 2,
      text: '蜥蜴人-巫医二次觉醒种族，精通黑魔法，召唤啃食灵魂的幽灵虫。',
      skills: { ...witchSkills, 幽灵虫: stone('肉') },
    },
  },
  hooks: {
    // Refuses whatever piece is asked about, without looking at its kind.
    mayWear: () => false,
    onInitAttr() {
      data.reduceHart = 0;
    },
  },
  stones: {
    先祖附魔: {
      canUse: true,
      text: '用武器附魔利爪，用护甲附魔鳞片，获得它们的攻击力、防御力、减伤、生命值和吸血。装备会消失，新的附魔会替换旧的。',
      // Only swaps the windows; no gear is used up here.
      func() {
        close('item-use-win');
        open('patriarch-enchant');
        return true;
      },
    },
    先祖狂暴: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '攻击力和防御力提高利爪和鳞片附魔的50%，持续到战斗结束。每场战斗只能使用一次。',
      // Both values are worked out before either is added, and the log shows the same numbers.
      // Claws with 101 attack and scales with 40 give 70. A missing enchantment counts as 0.
      func() {
        const atk = getFury('atk');
        const def = getFury('def');
        data.atk += atk;
        data.def += def;
        addBattleLog(`你使用了先祖狂暴，攻击增加${atk}，防御增加${def}`);
        return true;
      },
    },
    制造传承药剂: {
      canUse: true,
      text: '消耗25个哥布林心脉精华和3个神性结晶，制造1瓶传承药剂。',
      // Both ingredients are checked before either is taken, so lacking crystals doesn't cost any
      // essence.
      func() {
        if (lacks('哥布林心脉精华', 25) || lacks('神性结晶', 3)) return false;
        reduceItem('哥布林心脉精华', 25);
        reduceItem('神性结晶', 3);
        addItem('传承药剂');
        return true;
      },
    },
    幽灵虫: {
      isWeapon: true,
      onlyOne: true,
      endurance: 1000,
      weight: 5,
      text: '召唤啃食灵魂的幽灵虫，敌人10回合内每回合受到200点伤害，本场战斗中每多召唤一次，伤害提高200点。',
      preFunc() {
        // The counter sits in the enemy's marks, so it belongs to this one opponent; an unset mark
        // counts as 0.
        const { marks } = enemy();
        marks.ylc = (marks.ylc || 0) + 1;
        // The harm follows the number of summonings: the first gives 200 a turn, the third 600.
        afflict('幽灵虫', { num: 10, harm: 200 * marks.ylc });
        addBattleLog('你召唤了1只幽灵虫');
        return true;
      },
    },
  },
  statuses: {
    幽灵虫: { ...burning },
  },
};
