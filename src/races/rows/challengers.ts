/*
 * Describes the challenge races, which share one set of base values, and gives 墨岩翁 a penalty for
 * staying awake. When a battle starts, `sufferBackache` turns the hours awake into lower attack
 * and defence. The matching status carries just a text and flags, since the numbers have already
 * been cut.
 */
import { getHoursAwake } from '../../character/vitals';
import { createRecipesCfg } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { gain } from '../../skills/shared';
import type { RacePack } from '../pack';

const challenge = {
  challenge: true,
  hp: 100,
  hungerUp: 0,
  waterUp: 0,
  weightUp: 0,
  attrPoint: 0,
  // Reads the level at the time of the call: level 10 needs 10 * 10 * 5 = 500.
  getLevelUpExp: () => data.level * data.level * 5,
};

/**
 * The same object stands in the lists of all four races, so a change to it reaches each of them.
 */
const scrolls = { name: '短程传送卷轴', num: 3 };

/** Hours without sleep, and what they leave of attack and defence. */
const backaches = [
  {
    hours: 15,
    status: '崩溃',
    atk: 0.5,
    def: 0.2,
    text: '你的腰痛让你甚至无法正常站立，每几十秒一次的心脏早搏让你感觉自己随时会猝死。攻击力降低50%，防御力降低80%',
  },
  {
    hours: 8,
    status: '煎熬',
    atk: 0.7,
    def: 0.5,
    text: '你的腰痛让你感到煎熬，攻击力降低30%，防御力降低50%',
  },
  { hours: 3, status: '腰痛', atk: 0.9, def: 0.8, text: '你感到腰痛，攻击力降低10%，防御力降低20%' },
];

function sufferBackache(): void {
  const awake = getHoursAwake();
  // The list runs from the longest time down and the first match wins, so one ache applies and
  // they don't add up. Nine hours give 煎熬: 101 attack becomes 70 and 100 defence becomes 50. Below
  // three hours nothing happens.
  const ache = backaches.find(({ hours }) => awake >= hours);
  if (!ache) return;
  data.atk = Math.trunc(data.atk * ache.atk);
  data.def = Math.trunc(data.def * ache.def);
  addBattleLog(ache.text);
  gain(ache.status);
}

export const challengers: RacePack = {
  races: {
    踏荒人: {
      ...challenge,
      text: '挑战种族。不能完成成就（成就页面为空），没有镶嵌物仓库和种族周目商店，无法获得神话诅咒。逃跑成功率为30%，每10分钟消耗一次饥饿和水分（其他种族为15分钟），升级所需经验减半。',
      initItems: [scrolls],
    },
    栖鸦: {
      ...challenge,
      text: '挑战种族，拥有踏荒人的所有特性。地图上始终显示神话怪物的位置。所有怪物（不只是神话怪物）全天都有10%的概率主动攻击你。怪物的等级每比你高1级，属性就提高5%。',
      initItems: [scrolls],
    },
    墨岩翁: {
      ...challenge,
      weight: 75,
      text: '挑战种族，拥有踏荒人的所有特性。移动速度提高30%。清醒时饥饿消耗为1.5倍，睡觉时正常。初始负重较低，但自带一个书包和一些饼干，它们无法再次制造。可以制造折叠床和果汁。\n清醒超过3小时，战斗开始时获得“腰痛”：攻击力-10%，防御力-20%；超过8小时为“煎熬”：攻击力-30%，防御力-50%；超过15小时为“崩溃”：攻击力-50%，防御力-80%，并且每过1分钟损失1点生命值。这些状态无法清除。距离上次睡觉的时间显示在主界面的时间后面。\n清醒满一天后，每次时间流逝都有1%的概率猝死，此后每多1小时，概率增加3%。',
      initItems: [scrolls, { name: '书包', num: 1 }, { name: '一包饼干', num: 10 }],
      recipes: {
        折叠床: createRecipesCfg({ 铁锭: 10, 布: 20, 纤维: 50 }),
        木罐: createRecipesCfg({ 木材: 3, 粘液: 10 }),
        果汁: createRecipesCfg({ 木罐: 1, 浆果: 10 }),
      },
      onCreate() {
        data.spd = 30;
      },
      needsSleep: true,
      onStartBattle: sufferBackache,
      // An extra share on top of the normal hunger, which makes the 1.5 times of the text while
      // awake and adds nothing in bed.
      getNeeds: (inBed) => ({ hunger: inBed ? 0 : 0.5 }),
    },
    砾舟: {
      ...challenge,
      text: '挑战种族，拥有踏荒人的所有特性。使用贤者之石不会进入下一周目，而是重生：地图、仓库、背包和装备全部消失，额外属性点无论正负都会保留，每次重生再获得5点。登神后可以进入2周目，但在2周目使用贤者之石仍然只能重生，所以没有3周目。',
      initItems: [scrolls],
      sheetNote: () => `(重生：${data.useOrder}次)`,
    },
  },
  statuses: {
    腰痛: { keep: true, noClear: true, text: '攻击力降低10%，防御力降低20%，该状态无法被清除' },
    煎熬: { keep: true, noClear: true, text: '攻击力降低30%，防御力降低50%，该状态无法被清除' },
    崩溃: { keep: true, noClear: true, text: '攻击力降低50%，防御力降低80%，该状态无法被清除' },
  },
};
