/*
 * Defines a family of giant races that turn spent hunger into lost body weight and body weight
 * into force. Each step wears data.bodyWeight down at a rate set by the race; the fist skill reads
 * that weight for damage, and the compressing skill burns all of it for damage reduction. Body
 * weight is part of the load, so both places that lower it in play call weigh() straight after.
 */
import { raceRow } from '../../character/race';
import { stone } from '../../core/builders';
import { colored, markup } from '../../core/markup';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { weigh } from '../../items/bag';
import { strike } from '../../skills/shared';
import type { RacePack } from '../pack';

/**
 * Spread first in each race row, so a key written after it wins: 山岭巨人-贪食 ends with fattening 2,
 * 山岭巨人-肉山 with maxBodyWeightRate 8.
 */
const giantBody = {
  atk: 3,
  def: 1,
  weight: 200,
  hungerUp: 5,
  waterUp: 5,
  weightUp: 15,
  maxBodyWeightRate: 5,
  fattening: 1,
  onCreate() {
    data.bodyWeight = 0;
  },
};

/** Body weight that these races lose for each point of hunger spent; the others lose 1. */
const burning: Record<string, number> = { '山岭巨人-贪食': 3, '山岭巨人-吞噬者': 5 };

const fistSkill = { 重拳: stone('肉') };

export const mountainGiants: RacePack = {
  races: {
    山岭巨人: {
      ...giantBody,
      text: markup`${colored('red', '注意：体重使总重量超过负重上限时，将完全无法移动，只能在原地探索，靠消耗饥饿来减轻体重；登神后要先打开“登神也要吃喝”。')}<br>饥饿已满时可以继续进食，溢出的饥饿值累加到体重上，体重最高为负重上限的5倍。每消耗1点饥饿值，体重-1，最低为0。体重会占用负重。`,
      initItems: [
        { name: '肉', num: 10 },
        { name: '技能石：重拳', num: 1 },
      ],
      skills: fistSkill,
      get: '在身穿装备等级为40级的山脉之心和装备等级为30级的山岭重锤的情况下，击杀山脉之神时解锁',
    },
    '山岭巨人-贪食': {
      ...giantBody,
      attrPoint: 2,
      fattening: 2,
      godRace: '山岭巨人-吞噬者',
      text: '山岭巨人一次觉醒种族，溢出的饥饿值累加到体重值上时，每溢出1点饥饿值，体重+2。每消耗1点饥饿值，体重-3',
      skills: fistSkill,
    },
    '山岭巨人-吞噬者': {
      ...giantBody,
      attrPoint: 2,
      fattening: 3,
      text: '山岭巨人-贪食二次觉醒种族，溢出的饥饿值累加到体重值上时，每溢出1点饥饿值，体重+3。每消耗1点饥饿值，体重-5',
      skills: fistSkill,
    },
    '山岭巨人-肉山': {
      ...giantBody,
      maxBodyWeightRate: 8,
      attrPoint: 2,
      godRace: '山岭巨人-岩神',
      text: '山岭巨人一次觉醒种族，体重上限变为负重上限的8倍',
      skills: fistSkill,
    },
    '山岭巨人-岩神': {
      ...giantBody,
      maxBodyWeightRate: 8,
      attrPoint: 2,
      text: '山岭巨人-肉山二次觉醒种族，可以将自己肉体压缩，增加防御能力',
      skills: { ...fistSkill, 压缩躯体: stone('肉', 1000) },
    },
  },
  hooks: {
    sheetNote: () => `(体重：${formatNumber(data.bodyWeight)})`,
    // The mount's note has precedence; body weight shows when mount is null or undefined.
    battleNote: (mount) => mount ?? `[体重：${formatNumber(data.bodyWeight)}]`,
    onStep(_inBed, hunger) {
      // With weight 100 and 30 hunger spent, 山岭巨人-贪食 drops to 10, while 山岭巨人-吞噬者 would reach -50
      // and is held at 0.
      data.bodyWeight = Math.max(data.bodyWeight - hunger * (burning[data.race.name] ?? 1), 0);
      weigh();
    },
  },
  stones: {
    重拳: {
      gold: 0,
      text: '山岭巨人种族技能，在玩家攻击力+武器攻击力的基础上，额外造成体重*0.2伤害。',
      myAtk: () => strike() + Math.trunc(0.2 * data.bodyWeight),
    },
    压缩躯体: {
      battleUse: true,
      battleCanUseNum: 1,
      weight: 1,
      voidDust: 20,
      gold: 50,
      text: '山岭巨人-岩神种族技能，当体重值为满值时才能使用，消耗所有体重值，给自己附加20%减伤，每场战斗只能使用一次',
      func() {
        // The cap follows maxWeight: 200 at rate 8 asks for 1600. The check stands before the
        // changes, so a refusal costs nothing.
        const cap = data.maxWeight * raceRow().maxBodyWeightRate;
        if (data.bodyWeight < cap) return refuse('当体重值为满值时才能使用');
        data.bodyWeight = 0;
        weigh();
        data.reduceHart += 0.2;
        addBattleLog('你使用了压缩躯体，增加20%减伤');
        return true;
      },
    },
  },
};
