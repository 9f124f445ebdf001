/*
 * Supplies item rows: a folding bed, juice, the parts that unlock 机械族, skill instruments, wines
 * and a small starting kit. Two factories fill in the rows that share a shape, and the others are
 * written out. A func reports by its result whether the item is spent: true uses it up, false
 * keeps it. Refusals therefore come before the changes to data that they guard.
 */
import { addStatus, getStatus, removeStatus } from '../../battle/status';
import { monsterAtk } from '../../battle/turn';
import { unlockRace } from '../../character/race';
import { warning } from '../../character/vitals';
import { addMin } from '../../core/dates';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { conf, data, inBattle } from '../../core/record';
import { open } from '../../core/screen';
import type { Rows } from '../../core/tables';
import { lookAgain } from '../../world/cell';
import { timeLapses } from '../../world/clock';
import { mayPass } from '../../world/forecast';
import { addItem, getNumByBag, reduceItem } from '../bag';
import type { ElementCfg, ElementInstance } from '../types';

/** Minutes that one use of the bed takes, and by how many it puts off the next sleep. */
const restMin = 15;
/**
 * 15 of these minutes cover the rest itself; the other 180 are the 3 hours of relief that the
 * item's text promises.
 */
const restedMin = 195;
const juiceMs = 5 * 3_600_000;

/**
 * Durability goes down before time passes, so a rest that is broken by an attack still costs 1
 * point. A bed without an endurance value counts as 0 and is spent at once.
 */
function rest(bed: ElementInstance): boolean {
  if (!mayPass(restMin)) return false;
  bed.endurance = (bed.endurance ?? 0) - 1;
  timeLapses(restMin);
  // Asked only after timeLapses, because the passing time is what can bring a monster.
  if (inBattle()) {
    winMsg('你在休息时被攻击了');
    addBattleLog('你在休息时突然被攻击，一阵手忙脚乱，怪物额外行动一次');
    monsterAtk();
  } else {
    winMsg('你休息了15分钟，感觉状态好多了');
    const rested = addMin(new Date(data.sleepTime), restedMin).getTime();
    // The cap keeps sleepTime out of the future: with sleepTime at 10:00 and the clock at 12:00,
    // 13:15 is cut to 12:00.
    data.sleepTime = Math.min(rested, data.date.getTime());
  }
  lookAgain();
  if (bed.endurance <= 0) return true;
  open('item-use-win');
  warning();
  return false;
}

const swordImmortal = '地球人-酒剑仙';

/** A wine that puts the player into a state, in place of that of another wine. */
const wine = (state: string, verse: string, text: string): Partial<ElementCfg> => ({
  battleUse: true,
  weight: 10,
  voidDust: 0,
  gold: 0,
  text: `只有酒剑仙才能饮用；进入${state}状态，${text}，持续到战斗结束或饮用其他酒`,
  func() {
    if (data.race.name !== swordImmortal) return refuse('只有酒剑仙才能饮用');
    // The list includes the wine's own state, so a second cup of the same wine renews the state
    // instead of adding it twice.
    for (const other of ['临江', '蔷薇', '神游']) removeStatus(data, other);
    addStatus(data, getStatus(state));
    addBattleLog(verse);
    return true;
  },
});

/** Carried, never worn: the skill of that name spends its durability. */
const instrument = (skill: string, endurance: number, weight: number): Partial<ElementCfg> => ({
  onlyOne: true,
  quality: 4,
  endurance,
  weight,
  voidDust: 0,
  gold: 0,
  text: `放在背包中，施放${skill}时消耗耐久`,
});

export const raceItems: Rows<ElementCfg> = {
  折叠床: {
    canUse: true,
    onlyOne: true,
    endurance: 1000,
    weight: 30,
    text: '随时随地休息15分钟，缓解3小时的困倦，每次消耗1点耐久；休息时可能被怪物攻击',
    func: rest,
  },
  木罐: { weight: 3, text: '制作果汁的材料，喝完果汁后归还' },
  果汁: {
    canUse: true,
    water: 20,
    weight: 5,
    text: '喝完归还1个木罐，此后5小时在页面顶部显示剩余时间',
    func() {
      // Stores the end time, not a duration; another juice restarts the five hours from now rather
      // than adding to them.
      data.guozhiTime = data.date.getTime() + juiceMs;
      addItem('木罐');
      return true;
    },
  },
  机械碎片: { weight: 0, text: '所有怪物都可能掉落，制造材料' },
  机械核心: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 50,
    gold: 250,
    text: '使用后消耗20个机械碎片，解锁机械族种族',
    func() {
      // Both refusals come before reduceItem, so a player who has the race or holds 19 pieces
      // loses nothing.
      if (conf.races.includes('机械族')) return refuse('你已经解锁机械族种族！');
      if (getNumByBag('机械碎片') < 20) return refuse('机械碎片不足');
      reduceItem('机械碎片', 20);
      return unlockRace('机械族', '恭喜你解锁了机械族种族！');
    },
  },
  天剑: instrument('天剑', 1000, 30),
  雷剑: instrument('雷剑', 1000, 30),
  昊天镜: instrument('昊天镜', 3000, 10),
  日金轮: instrument('日金轮', 100, 1),
  月金轮: instrument('月金轮', 10000, 1),
  强化月金轮: instrument('月金轮', 100000, 1),
  青果酿: wine('临江', '含情遥指碧波东，越王台殿蓼花红。', '昊天镜的伤害翻倍，日金轮的减伤提高到30%'),
  女儿红: wine('蔷薇', '去住闲人看，晴明远蝶来。', '飞剑的攻击力翻倍'),
  竹叶青: wine('神游', '竹叶青汾酒，三杯入画游。', '天剑和雷剑会互相引动'),
  醉红尘: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '只有酒剑仙才能饮用；进入剑仙状态，下一次施放月金轮时可以斩杀免疫即死的怪物',
    func() {
      if (data.race.name !== swordImmortal) return refuse('只有酒剑仙才能饮用');
      data.zhc = true;
      winMsg('香识花间客，醉邀月下人。');
      return true;
    },
  },
};

/** What a 墨岩翁 sets out with. */
export const provisions: Rows<ElementCfg> = {
  一包饼干: { canUse: true, hunger: 10 },
  书包: { onlyOne: true, addWeight: 50, weight: 5 },
};
