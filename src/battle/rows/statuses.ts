/*
 * Defines what battle statuses do to their holder, plus the order in which the codex shows them.
 * Many rows spread a shared kind from `statusKinds` and override single fields. Where a status
 * changes attributes, its hooks write straight into the holder, so a bonus given in `onGet` stays
 * until `lost` takes it off again. Some hooks bypass the holder and work on the shared `data`
 * instead, on the current enemy or the potions in `tempStatus`. One status can also lead to
 * another, when its `lost` calls `addStatus`.
 */
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addStatus, getStatus } from '../status';
import { bleeding, blinded, buffLayers, burning, healing, layers, spiked, stunned } from '../statusKinds';
import type { StatusCfg, StatusHooks } from '../types';

/**
 * Builds both hooks from one number, so that what is given and what is taken back can't drift
 * apart. With `by` at -2, a speed of 5 falls to 3 and returns to 5 on loss. Being additive, it
 * undoes itself correctly even if other effects changed the speed in between.
 */
const changeSpeed = (by: number): StatusHooks => ({
  onGet(holder) {
    holder.atkSpd += by;
  },
  lost(holder) {
    holder.atkSpd -= by;
  },
});

/**
 * Strictly below the share: with 1000 maximum hit points and a share of 0.8, 799 counts and 800
 * doesn't. Without an enemy it is false.
 */
const isEnemyBelow = (share: number) =>
  data.battleMonster !== null && data.battleMonster.hp < data.battleMonster.maxHp * share;

/** A timed potion of the merchants ends when its status is taken away in battle. */
const endPotion = (name: string) => {
  // Matches by name alone, so several entries of the same potion go together.
  data.tempStatus = data.tempStatus.filter((potion) => potion.name !== name);
};

/**
 * Fields written after a spread win over those of the kind, so their position matters: 烈阳 burns
 * like the others, but with `num` 1 and no adding up. The texts are written by hand, so a number
 * changed in a hook has to be changed in its text too.
 */
export const statuses: Rows<StatusCfg> = {
  攻速积累: { ...buffLayers, text: '积累到10层可以额外攻击一次' },
  冰冻: { ...stunned },
  燃烧: { ...burning },
  目盲: { ...blinded },
  丢失目标: { reduceHitRate: 100, text: '降低100%命中率' },
  封印: { num: 3, seal: true, text: '无法使用技能' },
  放血: { ...bleeding },
  灾难: { ...layers, reduceRecover: 0.5, text: '每回合造成生命上限5%的伤害，减少战斗中50%治疗效果' },
  悲剧: { num: 2, canAddNum: true, text: '每回合造成生命上限5%的伤害' },
  缠绕: { num: 4, canAddNum: true, text: '根系缠身，累计到10回合会被束缚' },
  种子: { num: 10, canAddNum: true, text: '体内埋着种子，随时可能爆发' },
  山岭: { num: 2, canAddNum: true, text: '被山岭之力压迫，每有1回合，被眩晕的概率增加10%' },
  大地: { num: 3, type: 'buff', canAddNum: true, text: '汇聚大地之力，累计到10回合化为铠甲' },
  力量: { keep: true, text: '攻击力已经翻倍' },
  狂乱: { ...buffLayers, text: '每层使狂乱多攻击一次' },
  生命之种: { ...buffLayers, text: '每层使生命转移减少的生命上限增加1倍' },
  生命剥削: { ...layers, text: '每层使生命剥削的伤害增加生命上限的0.1%' },
  生命积累: { ...layers, text: '每层使生命转移多减少攻击力10%的生命上限' },
  恢复: { ...healing },
  念咒: { ...buffLayers, text: '你正在念咒' },
  灵魂守护: { type: 'buff', keep: true, text: '她的灵魂守护着你' },
  受损: { ...buffLayers, text: '每回合减少生命值，且该状态无法被清除负面状态的效果清除' },
  制造旧日: { ...layers, text: '旧日正在成形，满10层时，你减少1D100点理智，每点理智再受到100点伤害' },
  愤怒: { ...layers, text: '每层使仁慈多减少5%的生命值' },
  圣诞快乐: { ...layers, text: '每层使受到的圣诞礼炮伤害提高20%' },
  持有武器: { keep: true, noClear: true, text: '该怪物拿着武器' },
  穿戴护甲: { keep: true, noClear: true, text: '该怪物穿着护甲' },
  飞龙在天: { type: 'buff', keep: true, text: '攻击波动时直接取最大值' },
  毒素免疫: { type: 'buff', keep: true, text: '不会被附加其他名字带有“毒”的状态' },
  财阀扩张: {
    num: 5,
    text: '状态结束后获得财富',
    // The wealth goes to the current enemy, not to a holder passed in.
    lost: () => addStatus(data.battleMonster, getStatus('财富')),
  },
  财富: { ...layers, text: '财富越积越多' },
  大地之心: {
    num: 5,
    type: 'buff',
    canAddNum: true,
    text: '增加50防御',
    // The row has no `onGet`, so this only balances if the 50 were added to `def` when the status
    // was given.
    lost(holder) {
      holder.def -= 50;
    },
  },
  龟缩: {
    type: 'buff',
    sleep: true,
    text: '无法行动，防御力增加100，每回合恢复2%生命值',
    // Asked afresh on each call, so the answer turns false once the enemy has healed to 80% or
    // more.
    getKeep: () => isEnemyBelow(0.8),
    lost() {
      if (data.battleMonster) data.battleMonster.def -= 100;
    },
  },
  狂暴: {
    num: 10,
    type: 'buff',
    text: '增加100攻击，状态结束后获得虚弱状态',
    // A flat amount, so that `lost` can take off exactly the same, whatever else has changed the
    // attack meanwhile.
    onGet(holder) {
      holder.atk += 100;
    },
    // The bonus goes first, then the weakness comes on top: an attack of 200 is 300 during the
    // frenzy, 200 again here, and 50 once the `onGet` of 虚弱 has taken its 150.
    lost(holder) {
      holder.atk -= 100;
      addStatus(holder, getStatus('虚弱'));
    },
  },
  虚弱: {
    num: 5,
    canAddNum: true,
    text: '减少150攻击和50防御',
    onGet(holder) {
      holder.atk -= 150;
      holder.def -= 50;
    },
    // Mirrors `onGet`; change the amounts in both or the holder keeps a difference for the rest of
    // the battle.
    lost(holder) {
      holder.atk += 150;
      holder.def += 50;
    },
  },
  复活: {
    type: 'buff',
    keep: true,
    revive: true,
    text: '死亡后复活，恢复一半生命值，复活时会清除自身携带的所有带有复活效果的状态',
    getReviveHp: (holder) => holder.maxHp / 2,
  },
  亡者之躯: {
    type: 'buff',
    keep: true,
    revive: true,
    text: '死亡后复活，恢复一半生命值，复活时会清除自身携带的所有带有复活效果的状态，并将防御力变为0',
    // Not a mere lookup: asking for the hit points also strips the defence, so call it only when
    // the holder really revives.
    getReviveHp(holder) {
      holder.def = 0;
      return holder.maxHp / 2;
    },
  },
  粘液: {
    num: 2,
    canAddNum: true,
    keep: true,
    text: '攻速-2',
    ...changeSpeed(-2),
  },
  时间尘埃: { ...layers, text: '身上落满时间的尘埃' },
  逆转思维: { type: 'buff', keep: true, text: '失去理智上限时，改为失去理智和生命上限' },
  分裂: { ...layers, text: '每层都是一次分裂' },
  被连击: { text: '每层使敌人多行动一次' },
  重压: {
    keep: true,
    noClear: true,
    reduceHitRate: 30,
    reduceRecover: 0.3,
    text: '攻速-1，治疗效果-30%',
    ...changeSpeed(-1),
  },
  极光: {
    type: 'buff',
    keep: true,
    noClear: true,
    text: '攻速+2',
    ...changeSpeed(2),
  },
  星辰: { ...buffLayers, text: '满10层时可以凝聚极星' },
  血咒: {
    type: 'rise',
    canAddNum: true,
    keep: true,
    noClear: true,
    text: '受到的伤害会随着回合变动不断增加',
  },

  星光: { ...healing },
  邪恶赐福: { ...healing },
  闪烁: { ...healing, keep: true, num: 1 },
  心灵守护: { ...healing, num: 3 },
  目标隐匿: { reduceHitRate: 100, text: '降低100%命中率', keep: true },
  闷棍: { ...stunned, keep: true },
  失魂: { ...stunned },
  断筋: { ...stunned, keep: true },
  割喉: { num: 3, seal: true, text: '无法使用技能', keep: true },
  痛苦: { ...bleeding },
  骨折: { ...bleeding },
  流血: { ...burning },
  神权: { ...burning },
  烈阳: { ...burning, keep: true, num: 1, noClear: true, canAddNum: false },
  寄生虫: { ...buffLayers, text: '每回合减少生命值，且该状态无法被清除负面状态的效果清除' },
  眩晕: { ...stunned },
  时间停止: { ...stunned },
  力竭: { ...stunned },
  僵直: { ...stunned },
  反应不及: { ...stunned },
  麻痹: { ...stunned },
  石化: { ...stunned },
  奥术飞弹: { ...stunned },
  拉开距离: { ...stunned },
  枯萎: { ...burning },
  地刺: { ...spiked, keep: true },
  空中目标: { ...blinded },
  捉摸不透: { ...blinded, reduceHitRate: 15, text: '降低15%命中率' },
  不可直视: {
    ...blinded,
    reduceHitRate: 70,
    keep: true,
    noClear: true,
    num: 1,
    canAddNum: false,
    text: '降低70%命中率',
  },
  罡风: { ...burning },
  元素风暴: { ...burning },
  血战: { ...spiked },
  沙尘: { ...blinded },
  灼烧: { ...burning },
  腐蚀: { ...burning },
  中毒: { ...burning },
  尸毒: { ...burning },
  纠缠: { ...burning, keep: true, num: 1 },
  蛇毒: { ...burning },
  生命流逝: { ...burning },
  难以观察: { ...blinded },
  闪避: { ...blinded },
  内伤: { ...bleeding },
  龙棘: { ...spiked },
  束缚: { ...stunned },
  铁木树人: { ...spiked },
  紫衫树人: { ...spiked },
  黑刺树人: { ...spiked },
  躲藏: { ...stunned },
  刺骨: { num: 4, canAddNum: true, text: '刺骨的寒冷' },
  疯狂: { ...stunned },

  狂化: {
    type: 'buff',
    keep: true,
    text: '增加50%自身攻击力，失去该状态时攻击力降低80%',
    // Truncated to keep the attack whole: 101 becomes 151.
    onGet(holder) {
      holder.atk = Math.trunc(holder.atk * 1.5);
    },
    // Takes 80% off the raised attack rather than restoring the old one: 101 had become 151 and
    // now drops to 30, well below where it began.
    lost(holder) {
      holder.atk = Math.trunc(holder.atk * 0.2);
      endPotion('狂化');
    },
  },
  钢铁皮肤: {
    type: 'buff',
    keep: true,
    text: '增加25%防御力',
    onGet(holder) {
      holder.def = Math.trunc(holder.def * 1.25);
    },
    // Leaves `def` as it is and ends only the potion.
    lost: () => endPotion('钢铁皮肤'),
  },
};

/** The order in which the codex lists statuses, wherever their rows stand. */
export const statusOrder = `
  攻速积累 冰冻 燃烧 强酸 目盲 丢失目标 封印 放血 灾难 悲剧 红王 黑王 缠绕 种子 山岭 大地
  力量 狂乱 生命之种 生命剥削 生命积累 恢复 天剑 雷剑 昊天镜 念咒 狂热 强效 春之歌 临江 蔷薇
  神游 饱和 暗影 灵魂守护 受损 制造旧日 扭曲形态 愤怒 圣诞快乐 持有武器 穿戴护甲 动物形态
  巨熊形态 猎豹形态 提速 神速 飞龙在天 心悸 碎裂阵 裂开阵 完整阵 无瑕阵 完美阵 璀璨阵 红宝石
  黄宝石 紫宝石 绿宝石 橙宝石 冷静 腰痛 煎熬 崩溃 扎根 毒素免疫 不灭 杀欲 财阀扩张 财富
  大地之心 龟缩 狂暴 虚弱 复活 亡者之躯 粘液 时间尘埃 逆转思维 分裂 被连击 重压 极光 星辰
  血咒 寄生 星光 邪恶赐福 闪烁 心灵守护 目标隐匿 闷棍 失魂 断筋 茫然 割喉 痛苦 骨折 流血
  神权 烈阳 寄生虫 扭曲 眩晕 时间停止 力竭 僵直 反应不及 减速 麻痹 石化 奥术飞弹 拉开距离
  枯萎 万年霜雪 冰霜护体 地刺 双仙 空中目标 捉摸不透 不可直视 罡风 元素风暴 血战 沙尘 灼烧
  腐蚀 厄运 天灾 中毒 尸毒 纠缠 蛇毒 生命流逝 超载 维修中 难以观察 闪避 火花 暴走 内伤 龙棘
  束缚 铁木树人 紫衫树人 黑刺树人 躲藏 护卫 刺骨 深海 陷阱 迷之蝶 幽灵虫 疯狂 烈风 风雨交加
  畏缩 狂化 钢铁皮肤
`;
