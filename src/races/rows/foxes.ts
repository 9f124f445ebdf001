/*
 * Defines the fox races with their skill stones and the two battle statuses those stones rely on.
 * A skill with a price goes through starve first, in preFunc for attacks and in func for the
 * others, so hunger and water in the shared data record are spent before the effect. The storm
 * skills form a chain kept in the enemy's statuses: 呼风 leaves 烈风, 唤雨 turns that into 风雨交加, and 招雷
 * refuses without the latter.
 */
import { getBaseAtk } from '../../battle/damage';
import { battleEnd } from '../../battle/end';
import { battleRunMin } from '../../battle/flight';
import { hasStatus, removeStatus } from '../../battle/status';
import { burning } from '../../battle/statusKinds';
import { stone } from '../../core/builders';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { session } from '../../core/session';
import { formatNumber } from '../../core/texts';
import { mayLeaveBattle } from '../../items/effects';
import { chance, enemy } from '../../monsters/casting';
import { afflict, strike } from '../../skills/shared';
import { timeLapses } from '../../world/clock';
import type { RacePack } from '../pack';

const foxSpiritBody = {
  hp: 300,
  hunger: 200,
  water: 200,
  weight: 200,
  atk: 5,
  def: 3,
  hpUp: 15,
  hungerUp: 10,
  waterUp: 10,
  weightUp: 10,
  attrPoint: 3,
};

/**
 * Both awakened forms use this map; 狐族-狐仙 spreads it and adds the three storm skills.
 */
const foxSkills = { 狐火: stone('纤维'), 唤灵: stone('纤维'), 迷魂: stone('纤维', 1000) };

/** Pays for a skill in hunger and in water; refuses if either is short. */
function starve(price: number, mayCast: () => boolean = () => true): boolean {
  // Both balances and mayCast are checked before anything is subtracted, so a refusal costs
  // nothing. Exactly the price is enough: 10 hunger and 10 water pay a price of 10 and leave 0 of
  // each.
  if (data.hunger < price) return refuse('饥饿不足');
  if (data.water < price) return refuse('水分不足');
  if (!mayCast()) return false;
  data.hunger -= price;
  data.water -= price;
  return true;
}

/** Scares the enemy away: ends the battle after a moment, unless it is over by then. */
function leaveSoon(): void {
  // The monster is remembered now because the callback runs later. Without the comparison, a
  // battle begun in the meantime against another monster would be ended instead.
  const monster = enemy();
  host.later(() => {
    if (data.battleMonster !== monster || session.isDie) return;
    msg('对方被你吓走了');
    battleEnd();
    timeLapses(battleRunMin);
  }, 50);
}

const getDef = () => data.battleMonster?.def ?? 0;

/** Whole percent of its hit points that the enemy has lost. */
function getWounds(): number {
  const monster = data.battleMonster;
  // With 100 of 300 hit points left, 66.67 is cut to 66. Without a monster the result is 0, which
  // leaves 招雷 at a rate of 1.
  return monster ? Math.trunc(((monster.maxHp - monster.hp) / monster.maxHp) * 100) : 0;
}

const tellHunger = () => `[饥饿：${formatNumber(data.hunger)}；水分：${formatNumber(data.water)}]`;

export const foxes: RacePack = {
  races: {
    狐族: {
      hp: 100,
      hunger: 50,
      water: 50,
      weight: 50,
      atk: 2,
      hpUp: 5,
      hungerUp: 1,
      waterUp: 1,
      weightUp: 2,
      attrPoint: 3,
      text: '蜀山中的一只小狐狸，沾染了“天雷合并”的剑气，被卷入这个世界。觉醒之前十分弱小，但学得很快，每级获得3点属性点，觉醒之后比其他种族更强。',
      skills: { 吓唬: stone('纤维', 1000) },
      get: '地球人-蜀山在使用天雷合并时，有1%概率解锁狐族',
    },
    '狐族-狐妖': {
      ...foxSpiritBody,
      godRace: '狐族-狐仙',
      text: '狐族一次觉醒种族，狐族只有这一个一次觉醒种族。已经脱离凡兽，会一些妖术。',
      skills: foxSkills,
      battleNote: tellHunger,
    },
    '狐族-狐仙': {
      ...foxSpiritBody,
      text: '狐族-狐妖二次觉醒种族，能呼风唤雨、招来雷电。建议将属性点加在饥饿和水分上。',
      skills: { ...foxSkills, 呼风: stone('纤维', 1000), 唤雨: stone('纤维'), 招雷: stone('纤维') },
      battleNote: tellHunger,
    },
  },
  stones: {
    吓唬: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '吓走普通怪物，成功率为(100-怪物等级*3)%，对34级及以上的怪物无效。失败时怪物的攻击力提高20%。每场战斗只能使用一次。',
      func() {
        if (!mayLeaveBattle()) return false;
        // The chance is 70 at level 10, 1 at level 33 and negative from level 34 on. An enemy
        // whose type is set fails without a roll.
        if (!enemy().type && chance(100 - 3 * enemy().level)) leaveSoon();
        else {
          // The raise is cut to a whole number: 14 attack gains 2, and anything below 5 gains
          // nothing.
          enemy().atk += Math.trunc(enemy().atk * 0.2);
          addBattleLog('对方没有被你吓住，反而激发了凶性，攻击力提高20%');
        }
        return true;
      },
    },
    狐火: {
      noSuck: true,
      gold: 0,
      text: '消耗10点饥饿和水分，造成攻击力（包含武器）1.2倍的伤害，无视60%防御。不可吸血。',
      // Half the defence goes in as extra attack: 50 defence gives 25, and 25 times the rate of
      // 1.2 is 30, the 60% named in the text.
      myAtk: () => getBaseAtk({ otherAtk: Math.trunc(getDef() / 2), rate: 1.2 }),
      preFunc: () => starve(10),
    },
    唤灵: {
      noSuck: true,
      gold: 0,
      text: '消耗50点饥饿和水分，造成攻击力（包含武器）2倍的伤害，无视防御，并附加等同于敌人防御力的伤害。不可吸血。',
      myAtk: () => getBaseAtk({ pierces: true, rate: 2 }),
      preFunc: () => starve(50),
    },
    迷魂: {
      canUse: true,
      gold: 0,
      text: '消耗200点饥饿和水分，当前格子的怪物不会再主动攻击你，直到战斗或采集。',
      func() {
        if (!starve(200)) return false;
        data.safeRun = true;
        return true;
      },
    },
    呼风: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '消耗100点饥饿和水分，敌人的防御力降低一半，每回合受到等同于所降防御力的伤害，直到战斗结束。每场战斗只能使用一次。',
      func() {
        if (!starve(100)) return false;
        // 101 defence loses 50 and keeps 51. The floor of 0 matters for negative defence, where
        // subtracting a negative loss would raise it and make the harm negative too.
        const lost = Math.max(Math.trunc(enemy().def / 2), 0);
        enemy().def -= lost;
        afflict('烈风', { harm: lost });
        addBattleLog('风来！');
        return true;
      },
    },
    唤雨: {
      noSuck: true,
      gold: 0,
      atkNum: 10,
      text: '消耗20点饥饿和水分，攻击10次，每次造成(攻击力+等级)*50%的伤害，攻击力包含武器。敌人处于烈风中时，变为风雨交加，每回合受到2倍防御力的伤害。不可吸血。',
      myAtk: () => getBaseAtk({ otherAtk: data.level, rate: 0.5 }),
      preFunc: () => starve(20),
      atkAfter() {
        if (!hasStatus(enemy(), '烈风')) return;
        removeStatus(enemy(), '烈风');
        // The harm is taken from the defence as it stands now, already halved by 呼风: 100 became
        // 50, so the doubled value is 100 again.
        afflict('风雨交加', { harm: enemy().def * 2 });
      },
    },
    招雷: {
      noSuck: true,
      gold: 0,
      text: '敌人处于风雨交加中时才能使用，消耗500点饥饿和水分，造成等同于攻击力（包含武器）的伤害，敌人每损失1%生命值，伤害提高1倍。不可吸血。',
      // An enemy that has lost 25% of its hit points is struck at a rate of 26.
      myAtk: () => strike(1 + getWounds()),
      // The status test is passed as mayCast, so it runs after the balance checks but before
      // payment, and a missing storm does not cost the 500.
      preFunc: () =>
        starve(500, () => hasStatus(enemy(), '风雨交加') || refuse('你应当先呼风唤雨，方能招雷')),
    },
  },
  statuses: {
    烈风: { ...burning, keep: true, num: 1 },
    风雨交加: { ...burning, keep: true, num: 1 },
  },
};
