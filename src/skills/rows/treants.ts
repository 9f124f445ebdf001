import { openAutoKill } from '../../battle/autoKill';
import { enemyName } from '../../battle/state';
import { hasStatus, riseFormula } from '../../battle/status';
import { addObjHp } from '../../character/vitals';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle, isRace } from '../../core/record';
import { close, open } from '../../core/screen';
import { session } from '../../core/session';
import { type Rows, races } from '../../core/tables';
import { reduceItemById, weigh } from '../../items/bag';
import { getSlot, isWorn, takeOff } from '../../items/equip';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { openRebirth } from '../../races/awakening';
import { timeLapses } from '../../world/clock';
import { afflict, gain, strike } from '../shared';

const getDef = () => Math.max(data.def, 0);
const isRooted = (): boolean => hasStatus(data, '扎根') || refuse('必须先扎根');

function root(): boolean {
  if (inBattle()) {
    if (hasStatus(data, '扎根')) return refuse('你已经扎根了');
    data.atkSpd -= 2;
    gain('扎根');
    addBattleLog('你使用了扎根，攻击速度-2');
    return true;
  }
  timeLapses(60);
  // The hour may have been the last one.
  if (session.isDie) return true;
  const healed = getDef() * 10;
  addObjHp(data, healed);
  winMsg(`你使用了扎根，恢复了${healed}HP`);
  return true;
}

const treantStones: Rows<ElementCfg> = {
  扎根: {
    battleUse: true,
    canUse: true,
    gold: 0,
    text: '树人种族技能，战斗外使用时，时间流逝1小时，恢复防御力*10的生命值；战斗内使用时，攻击速度-2，给自己附加“扎根”状态，该状态不会自动消失，已经扎根时无法使用',
    myHp: () => (inBattle() ? 0 : getDef() * 10),
    func: root,
  },
  摄取: {
    battleUse: true,
    gold: 0,
    text: '树人种族技能，扎根后才能使用，恢复防御力*3的生命值，该恢复效果不会受到减少治疗效果的影响',
    myHp: () => getDef() * 3,
    func() {
      if (!isRooted()) return false;
      addObjHp(data, getDef() * 3);
      addBattleLog(`你使用了摄取，恢复${getDef() * 3}HP`);
      return true;
    },
  },
  抽取: {
    battleUse: true,
    gold: 0,
    text: '树人-血藤种族技能，扎根后才能使用，抽取对方的生命值，抽取量相当于自身的防御力。抽取对怪物造成的伤害为绝对伤害。',
    myHp: getDef,
    func() {
      if (!isRooted()) return false;
      const drawn = getDef();
      addObjHp(data, drawn);
      enemy().hp -= drawn;
      const hardens = isRace('树人-血枝');
      if (hardens) data.def = Math.trunc(data.def * 1.01);
      addBattleLog(`你使用了抽取，恢复${drawn}HP${hardens ? '防御力增加了1%' : ''}`);
      return true;
    },
  },
  寄生种子: {
    battleUse: true,
    gold: 0,
    text: '树人-寄生种族技能，只能在对方没有寄生种子状态时使用，给敌方附加寄生状态，第一回合受到相当于玩家防御力10%的伤害，之后每回合受到的伤害在上一回合的基础上增加5%。该状态也不会自动消失。',
    func() {
      if (hasStatus(enemy(), '寄生')) return refuse('对方已经被寄生');
      const growth = isRace('树人-吞噬') ? 1.08 : 1.05;
      afflict('寄生', { baseHarm: Math.trunc(getDef() * 0.1), calcStr: riseFormula(growth) });
      addBattleLog(`你使用了寄生种子，给${enemyName()}附加了寄生状态`);
      return true;
    },
  },
};

const gemWorth = 20;
const isGem = (name: string) => name.includes('宝石');

/** Every kind in the bag excites a collector, and gems some of them most. */
function getExcitement(): number {
  const worth = isRace('收藏家-宝石专家', '收藏家-宝石骑士') ? gemWorth : 1;
  const names = new Set(data.bag.map(({ name }) => name));
  return [...names].reduce((sum, name) => sum + (isGem(name) ? worth : 1), 0);
}

const empower = '技能石：宝石强化';

const collectorStones: Rows<ElementCfg> = {
  兴奋打击: {
    gold: 0,
    text: '收藏家种族技能，背包中每有一种物品，该技能造成的伤害+1。计算种类时只按原始名称计算，例如带词缀的利齿匕首和白板利齿匕首，是同一种物品',
    myAtk: () => strike() + getExcitement(),
    preFunc: () => true,
  },
  宝石强化: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '收藏家-宝石骑士种族技能，消耗背包中所有名字带有宝石的物品，每消耗一种物品（同名的多个物品只算1种），攻击力增加2%，防御力增加1%。每场战斗只能使用一次',
    func() {
      const gems = data.bag.filter(({ name }) => isGem(name) && name !== empower);
      const kinds = new Set(gems.map(({ name }) => name)).size;
      for (const gem of gems) {
        if (isWorn(gem)) takeOff(getSlot(gem));
        reduceItemById(gem.id, gem.quantity);
      }
      const atk = Math.trunc(data.atk * kinds * 0.02);
      const def = Math.trunc(data.def * kinds * 0.01);
      data.atk += atk;
      data.def += def;
      addBattleLog(`你使用了宝石强化，你的攻击力增加了${atk}，防御力增加了${def}`);
      return true;
    },
  },
};

const giantStones: Rows<ElementCfg> = {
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
      const cap = data.maxWeight * races.row(data.race.name).maxBodyWeightRate;
      if (data.bodyWeight < cap) return refuse('当体重值为满值时才能使用');
      data.bodyWeight = 0;
      weigh();
      data.reduceHart += 0.2;
      addBattleLog('你使用了压缩躯体，增加20%减伤');
      return true;
    },
  },
};

const hyperStones: Rows<ElementCfg> = {
  超维计时: {
    canUse: true,
    gold: 0,
    text: '超维精灵种族技能，选择游戏中的任意节日并立即开始。选择的节日优先于现实时间，更换存档或难度后需要重新选择。',
    func() {
      close('item-use-win');
      open('select-festival-win');
      return true;
    },
  },
  超维入侵: {
    canUse: true,
    gold: 0,
    text: '超维精灵种族技能，使用后可以转变为其他已经解锁的种族（除了挑战种族和教学种族）。转变后等级变为1级，经验清空，并自动进行一次洗点。使用该技能转变为其他种族后，可以正常登神和超脱。',
    func() {
      openRebirth(false);
      close('item-use-win');
      return true;
    },
  },
  自动战斗: {
    canUse: true,
    gold: 0,
    text: '超维精灵种族技能，效果与自动打怪规则相同，并且在战斗外会自动使用恢复生命值、饥饿和水分的物品，按此顺序尝试。',
    func: () => openAutoKill(true),
  },
};

export const treants: Rows<ElementCfg> = {
  ...treantStones,
  ...collectorStones,
  ...giantStones,
  ...hyperStones,
};
