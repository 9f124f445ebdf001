import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addStatus, getStatus } from '../status';
import type { StatusCfg, StatusHooks } from '../types';

type Row = Partial<StatusCfg>;

/** Layers that never run out by themselves; skills read how many there are. */
const layers: Row = { canAddNum: true, keep: true };
const buffLayers: Row = { ...layers, type: 'buff' };

const changeSpeed = (by: number): StatusHooks => ({
  onGet(holder) {
    holder.atkSpd += by;
  },
  lost(holder) {
    holder.atkSpd -= by;
  },
});

const isEnemyBelow = (share: number) =>
  data.battleMonster !== null && data.battleMonster.hp < data.battleMonster.maxHp * share;

const originals: Rows<StatusCfg> = {
  攻速积累: { ...buffLayers, text: '积累到10层可以额外攻击一次' },
  冰冻: { sleep: true, text: '无法行动' },
  燃烧: { num: 3, canAddNum: true, text: '每回合造成伤害' },
  强酸: { num: 3, type: 'buff', canAddNum: true, text: '受到攻击时，攻击方也会受到伤害' },
  目盲: { num: 3, canAddNum: true, reduceHitRate: 30, text: '降低命中率，默认降低30%' },
  丢失目标: { reduceHitRate: 100, text: '降低100%命中率' },
  封印: { num: 3, seal: true, text: '无法使用技能' },
  放血: { num: 3, canAddNum: true, reduceRecover: 0.75, text: '减少战斗中所有治疗能力，默认75%' },
  灾难: { ...layers, reduceRecover: 0.5, text: '每回合造成生命上限5%的伤害，减少战斗中50%治疗效果' },
  悲剧: { num: 2, canAddNum: true, text: '每回合造成生命上限5%的伤害' },
  红王: { type: 'buff', canAddNum: true, text: '红桃和方片效果翻倍，黑桃和梅花效果减半' },
  黑王: { type: 'buff', canAddNum: true, text: '黑桃和梅花效果翻倍，红桃和方片效果减半' },
  缠绕: { num: 4, canAddNum: true, text: '根系缠身，累计到10回合会被束缚' },
  种子: { num: 10, canAddNum: true, text: '体内埋着种子，随时可能爆发' },
  山岭: { num: 2, canAddNum: true, text: '被山岭之力压迫，每有1回合，被眩晕的概率增加10%' },
  大地: { num: 3, type: 'buff', canAddNum: true, text: '汇聚大地之力，累计到10回合化为铠甲' },
  力量: { keep: true, text: '攻击力已经翻倍' },
  狂乱: { ...buffLayers, text: '每层使狂乱多攻击一次' },
  生命之种: { ...buffLayers, text: '每层使生命转移减少的生命上限增加1倍' },
  生命剥削: { ...layers, text: '每层使生命剥削的伤害增加生命上限的0.1%' },
  生命积累: { ...layers, text: '每层使生命转移多减少攻击力10%的生命上限' },
  恢复: { num: 5, type: 'buff', text: '每回合恢复生命值' },
  天剑: { num: 10, type: 'buff', text: '天剑已出鞘' },
  雷剑: { num: 10, type: 'buff', text: '雷剑已出鞘' },
  昊天镜: { text: '昊!天!镜!' },
  念咒: { ...buffLayers, text: '你正在念咒' },
  狂热: { ...buffLayers, text: '你念咒的速度越来越快' },
  强效: { ...buffLayers, text: '你的法术被增强了' },
  春之歌: { ...buffLayers, text: '命运的春夜之歌' },
  临江: { ...buffLayers, text: '青果酿下肚，昊天镜和日金轮威力大增' },
  蔷薇: { ...buffLayers, text: '女儿红下肚，天剑和雷剑威力大增' },
  神游: { ...buffLayers, text: '竹叶青下肚，天剑和雷剑相互呼应' },
  饱和: { ...buffLayers, text: '神力充斥着你的身体' },
  暗影: { ...buffLayers, text: '你已逐渐融入阴影之中' },
  灵魂守护: { type: 'buff', keep: true, text: '她的灵魂守护着你' },
  受损: { ...buffLayers, text: '每回合减少生命值，且该状态无法被清除负面状态的效果清除' },
  制造旧日: { ...layers, text: '旧日正在成形' },
  扭曲形态: { ...buffLayers, text: '你的身体越发扭曲' },
  愤怒: { ...layers, text: '每层使仁慈多减少5%的生命值' },
  圣诞快乐: { ...layers, text: '每层使受到的圣诞礼炮伤害提高20%' },
  持有武器: { keep: true, noClear: true, text: '该怪物拿着武器' },
  穿戴护甲: { keep: true, noClear: true, text: '该怪物穿着护甲' },
  动物形态: { type: 'buff', keep: true, text: '你变身为了动物形态' },
  巨熊形态: { type: 'buff', keep: true, text: '你变身为了巨熊形态' },
  猎豹形态: { type: 'buff', keep: true, text: '你变身为了猎豹形态' },
  提速: { ...buffLayers, text: '你正在提速' },
  神速: { type: 'buff', keep: true, reduceHitRate: 30, text: '命中率降低30%，速度加成翻倍' },
  飞龙在天: { type: 'buff', keep: true, text: '攻击波动时直接取最大值' },
  心悸: { type: 'buff', keep: true, text: '你感到一阵心悸，似乎抓住了什么，又似乎失去了什么' },
  ...Object.fromEntries(
    ['碎裂', '裂开', '完整', '无瑕', '完美', '璀璨'].map((grade) => [
      `${grade}阵`,
      { ...buffLayers, text: `你展开了${grade}阵` },
    ]),
  ),
  ...Object.fromEntries(
    ['红', '黄', '紫', '绿', '橙'].map((color) => [
      `${color}宝石`,
      { ...buffLayers, text: `你镶嵌了${color}宝石` },
    ]),
  ),
  冷静: { num: 10, type: 'buff', text: '你保持着冷静，不会因为理智原因而陷入疯狂' },
  腰痛: { keep: true, noClear: true, text: '攻击力降低10%，防御力降低20%，该状态无法被清除' },
  煎熬: { keep: true, noClear: true, text: '攻击力降低30%，防御力降低50%，该状态无法被清除' },
  崩溃: { keep: true, noClear: true, text: '攻击力降低50%，防御力降低80%，该状态无法被清除' },
  扎根: { type: 'buff', keep: true, text: '扎根到地底' },
  毒素免疫: { type: 'buff', keep: true, text: '不会被附加其他名字带有“毒”的状态' },
  不灭: {
    type: 'buff',
    noDie: true,
    text: '每回合减少10点善良值，善良值不足时该状态自动消失',
    getKeep: () => data.evil <= -20,
    onReduce() {
      data.evil += 10;
    },
  },
  杀欲: {
    type: 'buff',
    text: '每回合减少10点邪恶值，邪恶值不足时该状态自动消失',
    getKeep: () => data.evil >= 20,
    onReduce() {
      data.evil -= 10;
    },
    lost() {
      data.atk -= data.level * 3;
    },
  },
  财阀扩张: {
    num: 5,
    text: '状态结束后获得财富',
    lost: () => addStatus(data.battleMonster, getStatus('财富')),
  },
  财富: { ...layers, text: '财富越积越多' },
  大地之心: {
    num: 5,
    type: 'buff',
    canAddNum: true,
    text: '增加50防御',
    lost(holder) {
      holder.def -= 50;
    },
  },
  龟缩: {
    type: 'buff',
    sleep: true,
    text: '无法行动，防御力增加100，每回合恢复2%生命值',
    getKeep: () => isEnemyBelow(0.8),
    lost() {
      if (data.battleMonster) data.battleMonster.def -= 100;
    },
  },
  狂暴: {
    num: 10,
    type: 'buff',
    text: '增加100攻击，状态结束后获得虚弱状态',
    onGet(holder) {
      holder.atk += 100;
    },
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
  寄生: { type: 'rise', canAddNum: true, keep: true, text: '受到的伤害会随着回合变动不断增加' },
};

/** A status that works as another one does, under a name of its own. */
const like = (name: string, own: Row = {}): Row => ({ ...originals[name], ...own });

/** A timed potion of the merchants ends when its status is taken away in battle. */
const endPotion = (name: string) => {
  data.tempStatus = data.tempStatus.filter((potion) => potion.name !== name);
};

export const statuses: Rows<StatusCfg> = {
  ...originals,

  星光: like('恢复'),
  邪恶赐福: like('恢复'),
  闪烁: like('恢复', { keep: true, num: 1 }),
  心灵守护: like('恢复', { num: 3 }),
  目标隐匿: like('丢失目标', { keep: true }),
  闷棍: like('冰冻', { keep: true }),
  失魂: like('冰冻'),
  断筋: like('冰冻', { keep: true }),
  茫然: like('冰冻'),
  割喉: like('封印', { keep: true }),
  痛苦: like('放血'),
  骨折: like('放血'),
  流血: like('燃烧'),
  神权: like('燃烧'),
  烈阳: like('燃烧', { keep: true, num: 1, noClear: true, canAddNum: false }),
  寄生虫: like('受损'),
  扭曲: like('燃烧'),
  眩晕: like('冰冻'),
  时间停止: like('冰冻'),
  力竭: like('冰冻'),
  僵直: like('冰冻'),
  反应不及: like('冰冻'),
  减速: like('冰冻'),
  麻痹: like('冰冻'),
  石化: like('冰冻'),
  奥术飞弹: like('冰冻'),
  拉开距离: like('冰冻'),
  枯萎: like('燃烧'),
  万年霜雪: like('燃烧', { num: 1, keep: true, canAddNum: false }),
  冰霜护体: like('强酸'),
  地刺: like('强酸', { keep: true }),
  双仙: like('强酸', { num: 1, keep: true }),
  空中目标: like('目盲'),
  捉摸不透: like('目盲', { reduceHitRate: 15 }),
  不可直视: like('目盲', { reduceHitRate: 70, keep: true, noClear: true, num: 1, canAddNum: false }),
  罡风: like('燃烧'),
  元素风暴: like('燃烧'),
  血战: like('强酸'),
  沙尘: like('目盲'),
  灼烧: like('燃烧'),
  腐蚀: like('燃烧'),
  厄运: like('目盲'),
  天灾: like('强酸'),
  中毒: like('燃烧'),
  尸毒: like('燃烧'),
  纠缠: like('燃烧', { keep: true, num: 1 }),
  蛇毒: like('燃烧'),
  生命流逝: like('燃烧'),
  超载: like('冰冻'),
  维修中: like('冰冻'),
  难以观察: like('目盲'),
  闪避: like('目盲'),
  火花: like('强酸'),
  暴走: like('燃烧', { type: 'buff' }),
  内伤: like('放血'),
  龙棘: like('强酸'),
  束缚: like('冰冻'),
  铁木树人: like('强酸'),
  紫衫树人: like('强酸'),
  黑刺树人: like('强酸'),
  躲藏: like('冰冻'),
  护卫: like('强酸'),
  刺骨: like('缠绕', { text: '刺骨的寒冷' }),
  深海: like('燃烧'),
  陷阱: like('冰冻'),
  迷之蝶: like('目盲'),
  幽灵虫: like('燃烧'),
  疯狂: like('冰冻'),
  烈风: like('燃烧', { keep: true, num: 1 }),
  风雨交加: like('燃烧', { keep: true, num: 1 }),
  畏缩: like('冰冻', { keep: true }),

  狂化: {
    type: 'buff',
    keep: true,
    text: '增加50%自身攻击力，失去该状态时攻击力降低80%',
    onGet(holder) {
      holder.atk = Math.trunc(holder.atk * 1.5);
    },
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
    lost: () => endPotion('钢铁皮肤'),
  },
};
