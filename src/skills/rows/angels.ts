/*
 * Holds the skills of two groups as table rows and merges them into one table. Rows that strike
 * use preFunc to check and pay, myAtk for the damage and atkAfter for what follows, while the
 * others do everything in func and answer whether it went through. The first group leans on
 * sanity: isSane tests it, paySanity also takes it, and getGap turns what has been lost into
 * strength. The second group reads data.evil or flips it.
 */
import { battleAddHp, getBaseAtk } from '../../battle/damage';
import { hasStatus, removeStatus } from '../../battle/status';
import { getPlayerCamp } from '../../character/camp';
import { reduceObjSan } from '../../character/vitals';
import { getRandom } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { type Rows, races } from '../../core/tables';
import { report } from '../../items/effects';
import type { ElementCfg } from '../../items/types';
import { checkRaceOnceAwaken } from '../../races/awakening';
import { afflict, announce, gain, strike } from '../shared';

/** How far the mind has slipped. */
const getGap = () => data.maxSan - data.san;

function isSane(price: number): boolean {
  // Strictly more than the price, so paying can't take the last point; with 2 left, a price of 2
  // is refused.
  return data.san > price || refuse('你的理智不足');
}
function paySanity(price: number): boolean {
  if (!isSane(price)) return false;
  reduceObjSan(price);
  return true;
}

const sigh = () => addBattleLog(getRandom(races.row('断肠人').says?.[data.soulName] ?? []) ?? '');

const bodyStones: Rows<ElementCfg> = {
  悲怨: {
    gold: 0,
    text: '只有泷能使用。消耗2点理智，造成等同于攻击力（包含武器）的伤害，每损失1点理智，伤害提高5%。',
    myAtk: () => strike(1 + 0.05 * getGap()),
    preFunc() {
      if (data.soulName !== '泷') return refuse('我应当没有这个能力才是，但……好熟悉');
      return paySanity(2);
    },
    atkAfter: sigh,
  },
  痴念: {
    battleUse: true,
    gold: 0,
    text: '只有鸳能使用。消耗1点理智，增加15%减伤，直到战斗结束或灵魂转换。',
    func() {
      if (data.soulName !== '鸳') return refuse('鸳……我好想你');
      if (!paySanity(1)) return false;
      data.reduceHart += 0.15;
      data.cnReduceHart += 0.15;
      sigh();
      return true;
    },
  },
  癫狂: {
    noSuck: true,
    gold: 0,
    atkNum: 5,
    text: '心悸时才能使用，攻击5次，每损失1点理智，每次造成攻击力（包含武器）10%的伤害，无视防御。之后恢复所有理智，移除心悸，每恢复1点理智，防御力降低2%，持续到战斗结束。不可吸血。',
    myAtk: () => getBaseAtk(0, true, true, true, 0.1 * getGap()),
    preFunc: () => hasStatus(data, '心悸') || refuse('你心如死灰'),
    atkAfter() {
      addBattleLog(data.soulName === '泷' ? '鸳！你在对吗，是你吗鸳？' : '泷，泷！你在哪里？泷！');
      removeStatus(data, '心悸');
      // The gap is read before sanity is refilled, or the loss would be 0. The share comes from
      // selfAttrs.def: 200 there and 15 points lost take 200 * 15 * 0.02 = 60 off data.def.
      if (data.selfAttrs) data.def -= Math.trunc(data.selfAttrs.def * getGap() * 0.02);
      data.san = data.maxSan;
    },
  },
  肝肠寸断: {
    canUse: true,
    gold: 0,
    text: '至少60级才能使用。斩断与另一个灵魂的联系，泷觉醒为断肠人-独竹，鸳觉醒为断肠人-孤芳。',
    func() {
      if (data.level < 60) return refuse('至少60级才可以使用！');
      winMsg('枯藤老树昏鸦，小桥流水人家，古道西风瘦马，夕阳西下，断肠人在天涯');
      return checkRaceOnceAwaken(data.soulName === '泷' ? '断肠人-独竹' : '断肠人-孤芳');
    },
  },
  万年霜雪: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '消耗1点理智，每损失1点理智，敌人每回合受到攻击力（不包含武器）10%的伤害，直到战斗结束，每损失5点理智再冰冻1回合。每场战斗只能使用一次。',
    func() {
      if (!paySanity(1)) return false;
      // Measured after paying, so the point just spent counts. From 80 of 100 sanity the gap is
      // 21: with an attack of 50 the harm is 105 a turn, and 21 / 5 is cut to 4 frozen turns.
      // Below a gap of 5 nothing is frozen.
      const gap = getGap();
      afflict('万年霜雪', { harm: Math.trunc(data.atk * gap * 0.1) });
      const turns = Math.trunc(gap / 5);
      if (turns > 0) afflict('冰冻', { num: turns });
      return true;
    },
  },
  残花落尽: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '消耗10点理智，保持冷静10回合，期间不会陷入疯狂。每场战斗只能使用一次。',
    func() {
      if (!paySanity(10)) return false;
      gain('冷静');
      return true;
    },
  },
  疯魔: {
    noSuck: true,
    gold: 0,
    text: '消耗理智直到只剩1点，每消耗1点攻击1次，每次造成等同于攻击力（包含武器）的伤害，无视防御。不可吸血。',
    myAtk: () => getBaseAtk(0, true, true, true),
    // One blow for each point above 1, so 8 sanity gives 7; isSane(1) in preFunc rules out a cast
    // with no blows.
    getAtkNum: () => data.san - 1,
    preFunc: () => isSane(1),
    atkAfter() {
      data.san = 1;
    },
  },
  心茫然: {
    battleUse: true,
    gold: 0,
    text: '消耗1点理智，恢复10%生命值，并使敌人茫然1回合，无法行动。',
    func() {
      if (!paySanity(1)) return false;
      const healed = battleAddHp(data, Math.trunc(data.maxHp * 0.1));
      afflict('茫然');
      addBattleLog(`你使用了心茫然，恢复${healed}HP`);
      return true;
    },
  },
  崩灵: {
    battleUse: true,
    gold: 0,
    text: '消耗理智直到只剩1点，每消耗1点使敌人茫然1回合，无法行动。',
    func() {
      if (!isSane(1)) return false;
      // The turns are counted before sanity drops to 1; the other way round they would be 0.
      afflict('茫然', { num: data.san - 1 });
      data.san = 1;
      return true;
    },
  },
  风月情浓: {
    battleUse: true,
    canUse: true,
    text: '消耗1点理智，恢复所有生命值。',
    func() {
      if (!paySanity(1)) return false;
      if (inBattle()) battleAddHp(data, data.maxHp);
      else data.hp = data.maxHp;
      report('使用了风月情浓，生命值完全恢复');
      return true;
    },
  },
  死生契阔: {
    gold: 0,
    atkNum: 2,
    text: '攻击2次，每次造成等同于攻击力（包含武器）的伤害，每损失1点理智，伤害提高1%。',
    myAtk: () => strike(1 + 0.01 * getGap()),
    preFunc: () => true,
  },
};

/** Points of either camp that a judgement needs at least. */
const minFaith = 10;

const angelStones: Rows<ElementCfg> = {
  混沌审判: {
    battleUse: true,
    gold: 0,
    text: '善良阵营获得不灭，生命值最低降到1；邪恶阵营获得杀欲，攻击力提高等级*3。每回合消耗10点善良值或邪恶值，不足20点时消失。至少需要10点。',
    func() {
      // evil is one signed number, below 0 for the good camp and above 0 for the evil one, so its
      // size is checked first and its sign then picks the status.
      if (Math.abs(data.evil) < minFaith) return refuse('你的善良值/邪恶值不足');
      const name = data.evil < 0 ? '不灭' : '杀欲';
      if (hasStatus(data, name)) return refuse(`你已经拥有${name}状态`);
      // A second use is refused above, before the bonus is added again; at level 40 it is 120.
      if (name === '杀欲') data.atk += data.level * 3;
      addBattleLog(`你使用了混沌审判，获得了${name === '不灭' ? '不灭状态' : `${data.level * 3}攻击力`}`);
      gain(name);
      return true;
    },
  },
  阵营转换: {
    battleUse: true,
    canUse: true,
    gold: 0,
    text: '善良值变为等量的邪恶值，或邪恶值变为等量的善良值。',
    func() {
      if (!data.evil) return refuse('你当前为中立阵营，无法转换阵营');
      data.evil = -data.evil;
      // The flip comes first so that the message names the new camp.
      announce(`你的阵营转为了${getPlayerCamp()}`);
      return true;
    },
  },
};

/**
 * In a spread the later row wins, so no name may stand in both tables.
 */
export const angels: Rows<ElementCfg> = { ...bodyStones, ...angelStones };
