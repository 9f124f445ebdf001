/*
 * Supplies the divine slime race line: its race rows, the skill stones they use, and the stacking
 * status that weakens repeated healing. The pool they share is data.divinity. Beaten monsters,
 * absorbed items and the goddess's favour fill it, and most of the stones drain it for healing,
 * battle boosts or an instant kill. A stone that costs divinity compares the pool with its price
 * before it changes anything, so a refusal leaves the player as they were. Bonuses are written
 * straight into the fields of data, so the order of reading and writing matters within a stone.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatuNum, removeAllDebuff } from '../../battle/status';
import { buffLayers } from '../../battle/statusKinds';
import { stone } from '../../core/builders';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { standing } from '../../deities/temples';
import { addItem } from '../../items/bag';
import { cleanse, decline, report } from '../../items/effects';
import { takeFree } from '../../items/locks';
import { enemy } from '../../monsters/casting';
import type { MonsterType } from '../../monsters/types';
import { gain, strike } from '../../skills/shared';
import type { RacePack } from '../pack';
import type { RaceCfg } from '../types';

const divineBody = { hp: 300, hunger: 150, water: 150, def: 1 };

const awakenedDivineBody = { ...divineBody, hpUp: 20, attrPoint: 2 };

/** Gains divinity from each beaten monster of the tier 神话. */
const blasphemer: Partial<RaceCfg> = {
  ...awakenedDivineBody,
  // Dungeon wins give nothing. Elsewhere the share is truncated, so a level 50 monster of that
  // tier yields 16 and one below level 3 yields 0.
  onWin({ type, level }) {
    if (!data.inDungeon && type === '神话') data.divinity += Math.trunc(level / 3);
  },
};

const divineSkills = {
  凝结: stone('粘液', 1000),
  融入: stone('粘液', 1000),
  神疗术: stone('粘液', 1000),
  净化: stone('粘液', 1000),
  神性爆发: stone('粘液', 1000),
};

const blasphemerSkills = {
  凝结: stone('粘液', 1000),
  融入: stone('粘液', 1000),
  神疗术: stone('粘液', 1000),
  神性爆发: stone('粘液', 1000),
  奉献: stone('粘液', 1000),
};

const goddess = '水之女神';

/** Most divinity that one outburst uses up. */
const maxOutburst = 300;

/** Divinity that 律令死亡 costs. */
const deathPrice: Record<MonsterType, number> = { '': 1, 精英: 15, 传说: 50, 神话: 0 };

/** Most stacks of 饱和, each of which takes a tenth off the healing. */
const maxSaturation = 10;

/**
 * Each stack takes a tenth of maxHp off the result: with maxHp 1000 and 3 stacks it returns 700.
 * At ten stacks it would return 0, and 神疗术 refuses to start from there.
 */
const getDivineHealing = () => Math.round(data.maxHp * (1 - getStatuNum(data, '饱和') / maxSaturation));

/**
 * One constant feeds both the value written at creation and the race hook, so the two cannot drift
 * apart.
 */
const ownReduction = 0.2;

export const divineSlimes: RacePack = {
  races: {
    神性史莱姆: {
      ...divineBody,
      hpUp: 15,
      text: '固定拥有20%的减伤。',
      initItems: [{ name: '神性液体', num: 10 }],
      skills: divineSkills,
      deity: { name: '水之女神', godFavor: 1000, belief: 0 },
      get: '史莱姆吃50个神性液体，会获得进化刻印，使用进化刻印解锁',
      // Sets the starting pool and writes the reduction into data as a fraction, 0.2 meaning 20%.
      onCreate() {
        data.divinity = 50;
        data.reduceHart = ownReduction;
      },
    },
    '神性史莱姆-神化': {
      ...awakenedDivineBody,
      godRace: '神性史莱姆-半神',
      text: '神性史莱姆一次觉醒种族，保留20%的减伤，用水之女神的神眷换取神性，再用神性直接杀死敌人。',
      skills: { ...divineSkills, 索求: stone('粘液', 1000), 律令死亡: stone('粘液') },
    },
    '神性史莱姆-半神': {
      ...awakenedDivineBody,
      text: '神性史莱姆-神化二次觉醒种族，用神性强化自身：“祈祷”使攻击力、防御力和生命上限翻倍。',
      skills: {
        ...divineSkills,
        索求: stone('粘液', 1000),
        律令死亡: stone('粘液', 1000),
        祈祷: stone('粘液', 1000),
      },
    },
    '神性史莱姆-亵渎': {
      ...blasphemer,
      godRace: '神性史莱姆-狩神者',
      text: '神性史莱姆一次觉醒种族，保留20%的减伤，可以用神性换取水之女神的神眷和信仰。在副本外每击杀一只神话怪物，获得怪物等级/3点神性。',
      skills: blasphemerSkills,
    },
    '神性史莱姆-狩神者': {
      ...blasphemer,
      text: '神性史莱姆-亵渎二次觉醒种族，“狩神”对神话怪物造成5倍伤害。',
      skills: { ...blasphemerSkills, 狩神: stone('粘液') },
    },
  },
  hooks: {
    ownReduction,
    sheetNote: () => `(神性：${formatNumber(data.divinity)})`,
    battleNote: () => `[神性：${formatNumber(data.divinity)}]`,
  },
  stones: {
    凝结: {
      canUse: true,
      gold: 0,
      text: '消耗10点神性，获得1个神性结晶。',
      func() {
        if (data.divinity < 10) return refuse('无法使用凝结，神性不足');
        data.divinity -= 10;
        addItem('神性结晶');
        return true;
      },
    },
    融入: {
      canUse: true,
      gold: 0,
      text: '融入背包中所有未锁定的神性液体，每个获得5点神性。',
      // takeFree's result is used as the number of pieces taken, so 4 pieces give 20 divinity.
      // With none to take the pool stays the same and the use still counts as done.
      func() {
        data.divinity += 5 * takeFree('神性液体');
        return true;
      },
    },
    神疗术: {
      canUse: true,
      battleUse: true,
      gold: 0,
      text: '消耗5点神性，恢复所有生命值；战斗中恢复90%，同一场战斗中每使用一次再降低10%。',
      myHp: getDivineHealing,
      func() {
        // Tested before the price, so a saturated player loses no divinity.
        if (getStatuNum(data, '饱和') >= maxSaturation) return refuse('你体内的神力已经饱和');
        if (data.divinity < 5) return refuse('无法使用神疗术，神性不足');
        data.divinity -= 5;
        // The stack is added before getDivineHealing() runs on the next line, so the first use in
        // a battle already heals 90% and the second 80%. Swapping the two lines would make the
        // first heal complete. Outside battle no stack is added.
        if (inBattle()) gain('饱和');
        report(`使用了神疗术，恢复${battleAddHp(data, getDivineHealing())}HP`);
        return true;
      },
    },
    净化: {
      battleUse: true,
      gold: 0,
      text: '清除自己的所有负面状态。',
      func: () => cleanse('你使用了净化，清除了所有负面状态'),
    },
    神性爆发: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '清除所有负面状态，恢复所有生命值，并消耗最多300点神性，每点使攻击力和防御力提高0.2%，持续到战斗结束。至少需要10点神性。每场战斗只能使用一次。',
      myHp: () => data.maxHp,
      func() {
        if (data.divinity < 10) return decline('神性不足');
        removeAllDebuff(data);
        // Fixed once, before anything changes, because the attack bonus, the defence bonus, the
        // message and the payment must all use the same amount. The player's whole pool goes if it
        // holds 300 or less.
        const need = Math.min(data.divinity, maxOutburst);
        battleAddHp(data, data.maxHp);
        // Each point is worth 0.2%: with 200 attack and 100 divinity the gain is 200 * 100 * 0.002
        // = 40, which is the 20% that need / 5 prints in the message.
        data.atk += Math.trunc(data.atk * need * 0.002);
        data.def += Math.trunc(data.def * need * 0.002);
        addBattleLog(`使用了神性爆发，生命值完全恢复，攻击力和防御力增加${need / 5}%`);
        data.divinity -= need;
        return true;
      },
    },
    索求: {
      canUse: true,
      gold: 0,
      text: '消耗水之女神的50点神眷，获得10点神性。',
      func() {
        const deity = standing(goddess);
        if (deity.godFavor < 50) return refuse('神眷不足');
        deity.godFavor -= 50;
        data.divinity += 10;
        winMsg('使用了索求，获得10神性');
        return true;
      },
    },
    律令死亡: {
      battleUse: true,
      gold: 0,
      text: '直接杀死敌人，普通、精英、传说怪物分别消耗1、15、50点神性，对神话怪物无效。',
      // The top tier is turned away first, so its price of 0 in deathPrice is never charged; the
      // entry is there because the Record type demands every tier. Returning 'win' instead of true
      // reports the battle as won.
      func() {
        if (enemy().type === '神话') return refuse('律令死亡对神话怪无效');
        const need = deathPrice[enemy().type];
        if (data.divinity < need) return refuse(`神性不足，需要${need}点神性`);
        data.divinity -= need;
        return 'win';
      },
    },
    祈祷: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '消耗周目*10点神性，攻击力、防御力和生命上限翻倍，持续到战斗结束，并恢复所有生命值。每场战斗只能使用一次。',
      func() {
        // The price grows with data.order: 10 in the first round, 30 when it is 3.
        const need = data.order * 10;
        if (data.divinity < need) return refuse(`神性不足，需要${need}点神性`);
        data.divinity -= need;
        data.maxHp *= 2;
        // The lower bound matters for a value that has been pushed below zero: a defence of -20
        // would double to -40, and becomes 0 instead.
        data.atk = Math.max(data.atk * 2, 0);
        data.def = Math.max(data.def * 2, 0);
        // Must follow the doubling of maxHp, or the player would be filled only to the old
        // maximum.
        data.hp = data.maxHp;
        addBattleLog('你使用了祈祷，生命值完全恢复，攻击、防御和血量上限翻倍');
        return true;
      },
    },
    奉献: {
      canUse: true,
      gold: 0,
      text: '消耗10点神性，获得水之女神的50点信仰和50点神眷。',
      func() {
        if (data.divinity < 10) return refuse('神性不足');
        data.divinity -= 10;
        const deity = standing(goddess);
        deity.godFavor += 50;
        deity.belief += 50;
        winMsg('使用了奉献，获得水之女神的50信仰和50神眷');
        return true;
      },
    },
    狩神: {
      text: '只能对神话怪物使用，造成攻击力（包含武器）5倍的伤害。',
      myAtk: () => strike(5),
      // Yields true for the one tier allowed; otherwise refuse() tells the player why and its
      // false stops the attack.
      preFunc: () => enemy().type === '神话' || refuse('只能对神话生物使用'),
    },
  },
  statuses: {
    饱和: { ...buffLayers, text: '神力充斥着你的身体' },
  },
};
