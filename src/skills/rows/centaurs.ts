/*
 * Holds the skills of three groups, for charges, buried explosives and robots, and joins them in
 * one table. Charges draw their numbers from a Pace chosen by the present speed, and 提速 and 神速
 * change data.spd directly, so whatever adds to it must also be taken off again. The explosives
 * are looked up in data.buryExplosive by world and cell, and the robot skills work on data.mount,
 * whose yzd flag tells whether a bomb is loaded.
 */
import { battleOtherAtk, getBaseAtk, reduceShield } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { getStatuNum, hasStatus, removeStatus } from '../../battle/status';
import { randomNum } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, here } from '../../core/record';
import { close, open } from '../../core/screen';
import { elementCfgs, type Rows } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { addItem, getNumByBag, reduceItem, reduceItemById } from '../../items/bag';
import { takeOff } from '../../items/equip';
import type { ElementCfg, ElementInstance } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import { isExplosive } from '../../world/explosives';
import { nuclearExplosion } from '../../world/ruin';
import { afflict, gain } from '../shared';

interface Pace {
  /** Chance to strike past the defence. */
  ignores: number;
  /** Bounds of the speed's share in the blow, in times the speed. */
  force: [number, number];
  /** Times the defence that a heavy rider adds. */
  weight: number;
  /** Turns that it takes to stop. */
  stop: number;
  /** Chance that the enemy is overrun. */
  overruns: number;
  /** Chance of a light rider's second blow. */
  again: number;
}

/**
 * Fastest first, since find stops at the first row whose bound is reached: 199 takes the upper
 * row, 150 the lower one, and 99 falls through to slow.
 */
const paces: [least: number, pace: Pace][] = [
  [199, { ignores: 100, force: [2, 4], weight: 2, stop: 3, overruns: 50, again: 60 }],
  [100, { ignores: 30, force: [2, 3], weight: 1, stop: 2, overruns: 30, again: 40 }],
];
const slow: Pace = { ignores: 10, force: [2, 2], weight: 0.5, stop: 1, overruns: 10, again: 20 };
const getPace = () => paces.find(([least]) => data.spd >= least)?.[1] ?? slow;

const isExactly = (name: string) => data.race.name === name;

/**
 * Adds the rider's mass to the attack and multiplies by 1 plus the speed share in hundredths. A
 * 半人马-重骑兵 with 120 speed and 40 defence adds 40, rolls a speed between 240 and 360, and so strikes
 * with 3.4 to 4.6 times the sum.
 */
function charge(): number {
  const { ignores, force, weight } = getPace();
  const isIron = isExactly('半人马-西凉铁骑');
  const isPiercing = isIron || ignores === 100 || chance(ignores);
  const [low, high] = force;
  const speed = low === high ? low * data.spd : randomNum(low * data.spd, high * data.spd);
  const mass = isIron ? 3 * data.def : isExactly('半人马-重骑兵') ? Math.trunc(data.def * weight) : 0;
  return getBaseAtk(mass, true, true, isPiercing, parseFloat2Fiexd(1 + speed / 100));
}

const maxSpeedUp = 5;
const speedUp = 15;

const centaurStones: Rows<ElementCfg> = {
  冲锋: {
    gold: 0,
    text: '造成攻击力（包含武器）*(1+速度加成*2)的伤害，10%概率无视防御，10%概率使敌人反应不及1回合，自己减速1回合。速度加成达到100%时，速度加成按2~3倍计算，概率均为30%，减速2回合；达到199%时，按2~4倍计算，必定无视防御，50%概率使敌人反应不及，减速3回合。',
    myAtk: charge,
    getAtkNum: () => (isExactly('半人马-轻骑兵') && chance(getPace().again) ? 2 : 1),
    preFunc: () => true,
    atkAfter() {
      // The pace is read before the 提速 bonus leaves data.spd, so stopping and overrunning go by
      // the speed of the charge.
      const { overruns, stop } = getPace();
      if (chance(overruns)) afflict('反应不及');
      gain('减速', { num: stop });
      // Counted before the status is removed: the count decides both the stun at 5 and the speed
      // to take back, such as 3 * 15 = 45.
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
      if (hasStatus(data, '神速')) return refuse('你已经是神速状态了');
      gain('神速');
      // The refusal above keeps this from doubling twice, and 解除神速 halves only while the status is
      // held.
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
};

const gnomeStones: Rows<ElementCfg> = {
  埋雷: {
    canUse: true,
    gold: 0,
    text: '在当前格子埋藏炸药，关闭窗口前不限次数。每次时间流逝时，这一格每埋有1个炸药，就有1%概率被怪物触发，全部白白炸掉。',
    func() {
      if (!data.bag.some(isExplosive)) return refuse('你背包中没有炸药');
      // Only opens the choice of explosive; nothing is buried yet when this returns true.
      close('item-use-win');
      open('select-explosive-win');
      return true;
    },
  },
  引诱: {
    battleUse: true,
    gold: 0,
    text: '将敌人引到埋藏的炸药上并全部引爆，造成炸药总攻击力30%~60%的伤害，无视防御。伤害达到敌人生命上限的一半时，使敌人眩晕3回合。',
    func() {
      // Explosives are kept by world name, then by cell, then as a number for each name. The empty
      // fallback is never written to, because an empty cell is refused before cells is changed.
      const cells = data.buryExplosive[data.world.name] ?? {};
      const buried = Object.entries(cells[here()] ?? {});
      if (!buried.length) return refuse('这里没有埋藏炸药');
      // Two of 300 attack and one of 400 make 1000, so the harm lies between 300 and 600.
      const power = buried.reduce((sum, [name, num]) => sum + elementCfgs.row(name).atk * num, 0);
      if (power <= 0) return refuse('这里没有埋藏炸药或炸药总伤害小于等于0');
      const harm = randomNum(Math.trunc(0.3 * power), Math.trunc(0.6 * power));
      cells[here()] = {};
      // Hit points lose only what reduceShield returns, while the log and the stun go by the full
      // harm.
      enemy().hp -= reduceShield(enemy(), harm);
      addBattleLog(`你引爆了埋藏的炸药，${enemyName()}受到了${harm}伤害`);
      if (harm >= Math.trunc(enemy().maxHp / 2)) afflict('眩晕', { num: 3 });
      // The skill deals its harm by itself, so a kill is answered with 'win' instead of true.
      return enemy().hp <= 0 ? 'win' : true;
    },
  },
};

const bomb = '会裂开的炸药';
const bombAtk = 10_000_000;

/**
 * Matches the end of the name, so a prefix is allowed; without a mount the test is false.
 */
const drives = (robot: string): boolean =>
  Boolean(data.mount?.name.endsWith(robot)) || refuse(`必须驾驶${robot}时才能使用`);

/** The robot is gone for good, without blowing itself up once more. */
function sacrifice(): void {
  const robot = data.mount;
  if (!robot) return;
  takeOff('mount');
  reduceItemById(robot.id);
}

function load(robot: ElementInstance, isLoaded: boolean): void {
  robot.yzd = isLoaded;
  robot.showName = isLoaded ? '载弹机器人-已装弹' : null;
}

const robotStones: Rows<ElementCfg> = {
  启动备用模式: {
    noSuck: true,
    gold: 0,
    text: '需要乘骑伐木机器人。让它撞向敌人并自爆，造成等同于剩余耐久的伤害，使敌人眩晕3回合，自己受到剩余耐久20%的伤害。不可吸血。',
    myAtk: () => data.mount?.endurance ?? 0,
    preFunc: () => drives('伐木机器人'),
    atkAfter() {
      afflict('眩晕', { num: 3 });
      // Worked out before sacrifice, while the robot is still mounted: 250 endurance costs the
      // rider 50.
      battleOtherAtk(Math.trunc((data.mount?.endurance ?? 0) * 0.2), data, false);
      sacrifice();
    },
  },
  地精万岁: {
    noSuck: true,
    gold: 0,
    text: '需要乘骑已装弹的载弹机器人。引爆会裂开的炸药，对敌人和自己造成10000000点伤害，并摧毁周围5*5的地形。不能在副本中使用。不可吸血。',
    myAtk: () => bombAtk,
    preFunc() {
      if (data.inDungeon) return refuse('不能在副本中使用');
      if (!drives('载弹机器人')) return false;
      return Boolean(data.mount?.yzd) || refuse('你驾驶的载弹机器人未装弹');
    },
    atkAfter() {
      const harm = battleOtherAtk(bombAtk, data, false);
      sacrifice();
      addBattleLog(`你受到了${bomb}造成的${parseFloat2Fiexd(harm)}伤害`);
      nuclearExplosion();
    },
  },
  装弹: {
    canUse: true,
    gold: 0,
    text: '需要乘骑载弹机器人。装载1个会裂开的炸药。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('不能在副本中使用');
      // drives has already told the player why; the second test is for the compiler, since a
      // passed drives doesn't narrow data.mount.
      if (!drives('载弹机器人') || !data.mount) return false;
      if (data.mount.yzd) return refuse('你驾驶的载弹机器人已装弹');
      if (!getNumByBag(bomb)) return refuse(`你背包中没有${bomb}`);
      load(data.mount, true);
      reduceItem(bomb);
      winMsg('装弹完成', false, false);
      return true;
    },
  },
  卸弹: {
    canUse: true,
    gold: 0,
    text: '需要乘骑载弹机器人。卸下装载的会裂开的炸药。',
    func() {
      if (!drives('载弹机器人') || !data.mount) return false;
      if (!data.mount.yzd) return refuse('你驾驶的载弹机器人未装弹');
      load(data.mount, false);
      // Gives back the one bomb that 装弹 took.
      addItem(bomb);
      winMsg('卸弹完成', false, false);
      return true;
    },
  },
};

export const centaurs: Rows<ElementCfg> = { ...centaurStones, ...gnomeStones, ...robotStones };
