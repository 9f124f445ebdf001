/*
 * Builds the centaurs around one number, the speed bonus `data.spd`. It selects a pace, and the
 * pace sets the damage, the piercing, the second attack and the after-effects of 冲锋. 提速 and 神速
 * raise the same number before a charge. `atkAfter` then takes the layers of 提速 away again, so it
 * has to run after the damage is worked out.
 */
import { getBaseAtk } from '../../battle/damage';
import { getStatuNum, hasStatus, removeStatus } from '../../battle/status';
import { buffLayers, stunned } from '../../battle/statusKinds';
import { stone } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { parseFloat2Fiexd } from '../../core/texts';
import { chance } from '../../monsters/casting';
import { afflict, gain } from '../../skills/shared';
import type { RacePack } from '../pack';

/** Speed bonus that centaurs begin with, and that the heavy cavalry loses. */
const ownSpeed = 50;

const chargeSkill = { 冲锋: stone('纤维') };

interface Pace {
  /** Chance that a charge ignores the enemy's defence. */
  ignores: number;
  /** Lowest and highest factor with which the speed bonus raises the damage. */
  force: [number, number];
  /** Factor with which 重骑兵 adds his defence to the damage. */
  weight: number;
  /** Turns that the player loses after the charge. */
  stop: number;
  /** Chance that the enemy loses a turn. */
  overruns: number;
  /** Chance that 轻骑兵 attacks twice. */
  again: number;
}

/**
 * Ordered from the highest threshold down, because `getPace` takes the first one that the speed
 * reaches: 250 gets the first row, 150 the second, and anything below 100 falls through to `slow`.
 * In ascending order the fastest row would never be found.
 */
const paces: [least: number, pace: Pace][] = [
  [199, { ignores: 100, force: [2, 4], weight: 2, stop: 3, overruns: 50, again: 60 }],
  [100, { ignores: 30, force: [2, 3], weight: 1, stop: 2, overruns: 30, again: 40 }],
];

const slow: Pace = { ignores: 10, force: [2, 2], weight: 0.5, stop: 1, overruns: 10, again: 20 };

const getPace = () => paces.find(([least]) => data.spd >= least)?.[1] ?? slow;

const isExactly = (name: string) => data.race.name === name;

/**
 * Turns the speed bonus into a rate. At 50 the force is fixed at 2, so the rate is 1 + 100 / 100 =
 * 2; at 120 the speed is drawn between 240 and 360, which gives a rate from 3.4 to 4.6.
 */
function charge(): number {
  const { ignores, force, weight } = getPace();
  const isIron = isExactly('半人马-西凉铁骑');
  // 半人马-西凉铁骑 and the fastest pace pierce without a roll.
  const pierces = isIron || ignores === 100 || chance(ignores);
  const [low, high] = force;
  const speed = low === high ? low * data.spd : randomNum(low * data.spd, high * data.spd);
  // 半人马-西凉铁骑 adds triple defence at any speed, while 半人马-重骑兵 depends on the pace: 101 defence adds
  // 50 at the slowest and 202 at the fastest. Other races add nothing.
  const mass = isIron ? 3 * data.def : isExactly('半人马-重骑兵') ? Math.trunc(data.def * weight) : 0;
  return getBaseAtk({ otherAtk: mass, pierces, rate: parseFloat2Fiexd(1 + speed / 100) });
}

/**
 * Both the limit for 提速 and the number of layers at which a charge stuns, so the stun needs a full
 * stack.
 */
const maxSpeedUp = 5;

/**
 * Added for each layer and taken back by the charge, so both sides must use this constant.
 */
const speedUp = 15;

export const centaurs: RacePack = {
  races: {
    半人马: {
      ownSpeed,
      text: '初始拥有50%的速度加成。',
      skills: chargeSkill,
      get: '速度加成达到50%后，触发时间流逝（例如跑图，探索，采集，睡觉，打怪）即解锁',
      onCreate() {
        data.spd = ownSpeed;
      },
    },
    '半人马-轻骑兵': {
      attrPoint: 2,
      godRace: '半人马-白马义从',
      ownSpeed,
      text: '半人马一次觉醒种族，“冲锋”可能攻击2次：速度加成低于100%时概率为20%，低于199%时为40%，达到199%时为60%。',
      skills: chargeSkill,
    },
    '半人马-白马义从': {
      attrPoint: 2,
      ownSpeed,
      text: '半人马-轻骑兵二次觉醒种族，可以将速度提升到极致：“神速”使速度加成翻倍，代价是命中率降低30%。“冲锋”不再有攻击2次的机会。',
      skills: { ...chargeSkill, 神速: stone('纤维', 1000), 解除神速: stone('纤维', 1000) },
    },
    '半人马-重骑兵': {
      attrPoint: 2,
      godRace: '半人马-西凉铁骑',
      text: '半人马一次觉醒种族，失去50%的速度加成，“冲锋”的攻击力增加防御力的一半，速度加成达到100%时增加全部，达到199%时增加2倍。',
      skills: { ...chargeSkill, 提速: stone('纤维', 1000) },
      // Mirrors `onLeaveRace`: 50 becomes 0 on entering and 50 again on leaving.
      onToRace() {
        data.spd -= ownSpeed;
      },
      onLeaveRace() {
        data.spd += ownSpeed;
      },
    },
    '半人马-西凉铁骑': {
      attrPoint: 2,
      text: '半人马-重骑兵二次觉醒种族，“冲锋”的攻击力增加3倍防御力，并无视敌人的防御。',
      skills: { ...chargeSkill, 提速: stone('纤维', 1000) },
    },
  },
  stones: {
    冲锋: {
      gold: 0,
      text: '造成攻击力（包含武器）*(1+速度加成*2)的伤害，10%概率无视防御（敌人的防御力计入攻击力），10%概率使敌人反应不及1回合，自己减速1回合。速度加成达到100%时，速度加成按2~3倍计算，概率均为30%，减速2回合；达到199%时，按2~4倍计算，必定无视防御，50%概率使敌人反应不及，减速3回合。',
      myAtk: charge,
      getAtkNum: () => (isExactly('半人马-轻骑兵') && chance(getPace().again) ? 2 : 1),
      preFunc: () => true,
      atkAfter() {
        // Read before the speed falls, so the after-effects belong to the pace of the charge
        // itself. With 60 speed and five layers the charge ran at 135; after the subtraction the
        // same call would answer `slow`.
        const { overruns, stop } = getPace();
        if (chance(overruns)) afflict('反应不及');
        gain('减速', { num: stop });
        // The layers are counted before `removeStatus` clears them. Five take back 75 speed, none
        // takes back 0.
        const gained = getStatuNum(data, '提速');
        if (gained >= maxSpeedUp) afflict('眩晕', { num: 3 });
        data.spd -= speedUp * gained;
        removeStatus(data, '提速');
      },
    },
    神速: {
      battleUse: true,
      gold: 0,
      text: '速度加成翻倍，命中率降低30%，直到战斗结束或解除。',
      func() {
        // Without this check a second use would double the speed again, and one release halves it
        // just once.
        if (hasStatus(data, '神速')) return refuse('你已经是神速状态了');
        gain('神速');
        data.spd *= 2;
        addBattleLog('你使用了神速，速度翻倍，命中率降低30%');
        return true;
      },
    },
    解除神速: {
      battleUse: true,
      gold: 0,
      text: '解除神速状态。',
      func() {
        // Halving is right only after a doubling, and the status is the proof of it: 80 becomes
        // 160 and then 80 again.
        if (!hasStatus(data, '神速')) return refuse('你并不是神速状态');
        removeStatus(data, '神速');
        data.spd /= 2;
        addBattleLog('你解除了神速状态');
        return true;
      },
    },
    提速: {
      battleUse: true,
      gold: 0,
      text: '速度加成提高15%，最多叠加5次，下次冲锋后消失。叠加5次时，冲锋使敌人眩晕3回合。',
      func() {
        if (getStatuNum(data, '提速') >= maxSpeedUp) return refuse('你已经是全速前进了');
        gain('提速');
        data.spd += speedUp;
        addBattleLog('你使用了提速，速度增加15%');
        return true;
      },
    },
  },
  statuses: {
    提速: { ...buffLayers, text: '你正在提速' },
    神速: { type: 'buff', keep: true, reduceHitRate: 30, text: '命中率降低30%，速度加成翻倍' },
    减速: { ...stunned },
  },
};
