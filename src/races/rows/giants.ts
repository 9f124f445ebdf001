/*
 * Holds the race rows of treants, collectors, anglers, mountain giants and 超维精灵, grouped by family
 * and merged into one exported table at the end. Shared bodies and skill maps are spread into the
 * rows, so a change to one of them reaches several forms. In a first awakening, godRace holds the
 * key of the form that follows it, so renaming a row means changing that string as well. The rows
 * are plain data apart from onCreate, which resets a stored body weight.
 */
import type { RaceCfg } from '../../character/types';
import { stone } from '../../core/builders';
import { colored, markup } from '../../core/markup';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';

/**
 * Spread into the base treant and its four awakened forms. It has no attrPoint, because only the
 * awakened rows set one.
 */
const treantBody = { hp: 300, hunger: 300, water: 300, weight: 200, atk: 2, def: 2, hpUp: 20, atkSpd: 2 };
const rootStones = { 扎根: stone('纤维', 1000), 摄取: stone('纤维', 1000) };
/**
 * Adds one skill to the shared root pair; seedStones does the same for the other branch, so the
 * two branches differ in a single stone.
 */
const vineStones = { ...rootStones, 抽取: stone('纤维', 1000) };
const seedStones = { ...rootStones, 寄生种子: stone('纤维', 1000) };

const treants: Rows<RaceCfg> = {
  树人: {
    ...treantBody,
    text: '树人的攻击速度比正常种族少1点，且移动时消耗的时间翻倍。树人的水分消耗翻倍（夏天时总共是3倍而不是4倍）。战斗中树人自身的生命恢复的效果降低90%（例如喝药加100血，实际只加10点血），当身上还有其他降低生命恢复的效果时，只会取最高值，不会和其他相同效果累加',
    skills: rootStones,
    get: '在没使用过床的情况下通关第一周目（即使用贤者之石），只有更新该种族后创建的角色才能解锁该种族',
  },
  '树人-血藤': {
    ...treantBody,
    attrPoint: 2,
    godRace: '树人-血枝',
    text: '树人一次觉醒种族，可使用根系抽取敌方的血量。',
    skills: vineStones,
  },
  '树人-血枝': {
    ...treantBody,
    attrPoint: 2,
    text: '树人-血藤二次觉醒种族，抽取技能附加额外效果：防御力在当前基础上增加1%',
    skills: vineStones,
  },
  '树人-寄生': {
    ...treantBody,
    attrPoint: 2,
    godRace: '树人-吞噬',
    text: '树人一次觉醒种族，可以在敌方身上播种，随着时间推移，对敌方造成的伤害会越来越高',
    skills: seedStones,
  },
  '树人-吞噬': {
    ...treantBody,
    attrPoint: 2,
    text: '树人-寄生二次觉醒种族，寄生种子每回合的增幅提高为8%',
    skills: seedStones,
  },
};

/**
 * The five collector rows share this one object, and only 收藏家-宝石骑士 spreads it into a new map to
 * add a skill. Changing it in place would change the other four together.
 */
const collectorStones = { 兴奋打击: stone('纤维') };

const collectors: Rows<RaceCfg> = {
  收藏家: {
    text: '收藏家喜欢收集一切物品，众多的收藏能让他兴奋',
    skills: collectorStones,
    get: '背包中同时存在这7个（渔夫, 打捞者, 透明人, 鹰眼, 沉眠, 铁匠, 逃离）护身符的情况下，时间流逝时自动解锁',
  },
  '收藏家-宝石专家': {
    attrPoint: 2,
    godRace: '收藏家-宝石骑士',
    text: '收藏家一次觉醒种族，对宝石情有独钟，背包中每一种名字带有“宝石”的物品，可以为兴奋打击技能提供20点攻击力',
    skills: collectorStones,
  },
  '收藏家-宝石骑士': {
    attrPoint: 2,
    text: '收藏家-宝石专家二次觉醒种族，可以使用宝石增强自己',
    skills: { ...collectorStones, 宝石强化: stone('纤维', 1000) },
  },
  '收藏家-驯兽大师': {
    attrPoint: 2,
    godRace: '收藏家-御兽宗师',
    text: '收藏家一次觉醒种族，对坐骑有着独特的捕捉技巧，捕捉坐骑时不限制缰绳品质，且100%捕捉成功',
    skills: collectorStones,
  },
  '收藏家-御兽宗师': {
    attrPoint: 2,
    text: '收藏家-驯兽大师二次觉醒种族，死亡时坐骑不会逃跑，神话坐骑也不会替死。',
    skills: collectorStones,
  },
};

/**
 * Has no closing full stop because both texts that embed it continue the sentence, one with a
 * bracketed exception and one with a further rule.
 */
const catches =
  '没钓到鱼时能获得的物品包括：当前地图商店的商品，以及当前地图所有采集物的产出和所有怪物的掉落，世界BOSS的掉落也在其中';

/**
 * Only the base row has initItems, and no row here has skills; the forms differ in their texts and
 * in the awakening fields.
 */
const anglers: Rows<RaceCfg> = {
  钓鱼佬: {
    text: '不空军的钓鱼佬不是真正的钓鱼佬。钓鱼佬在钓鱼时，一定钓不到鱼，所以会直接进入判定是否钓到物品的阶段',
    initItems: [{ name: '鱼竿', num: 1 }],
    get: '钓鱼时，连续5次没有钓到鱼（钓到物品也属于没钓到鱼）时解锁',
  },
  '钓鱼佬-不走空': {
    attrPoint: 2,
    godRace: '钓鱼佬-比鱼好啊',
    text: '钓鱼佬一次觉醒种族，略过获得物品的判定，必定钓到一件物品',
  },
  '钓鱼佬-比鱼好啊': {
    attrPoint: 2,
    text: '钓鱼佬-不走空二次觉醒种族，略过获得物品的判定，必定钓到一件物品，然后再额外获得一件商店中分类为“稀有物品”的物品',
  },
  '钓鱼佬-啥没见过': {
    attrPoint: 2,
    godRace: '钓鱼佬-这叫技巧',
    text: `钓鱼佬一次觉醒种族，${catches}（不包括额外掉落）`,
  },
  '钓鱼佬-这叫技巧': {
    attrPoint: 2,
    text: `钓鱼佬-啥没见过二次觉醒种族，${catches}。每次抛竿判定3次，只消耗1份鱼群`,
  },
};

/**
 * A row that needs another value must set it after the spread, as the two forms with a
 * maxBodyWeightRate of 8 do; placed before the spread, the 8 would be overwritten by 5.
 */
const giantBody = {
  atk: 3,
  def: 1,
  weight: 200,
  hungerUp: 5,
  waterUp: 5,
  weightUp: 15,
  maxBodyWeightRate: 5,
  // Gives the record a numeric body weight to count from. The spread carries this function into
  // the five giant rows, so a row written without giantBody would lack it.
  onCreate() {
    data.bodyWeight = 0;
  },
};
const fistStone = { 重拳: stone('肉') };

const mountainGiants: Rows<RaceCfg> = {
  山岭巨人: {
    ...giantBody,
    text: markup`${colored('red', '注意：体重使总重量超过负重上限时，将完全无法移动，只能在原地探索，靠消耗饥饿和水分来减轻体重。')}<br>饥饿已满时可以继续进食，溢出的饥饿值累加到体重上，体重最高为负重上限的5倍。每消耗1点饥饿值，体重-1，最低为0。体重会占用负重。`,
    initItems: [
      { name: '肉', num: 10 },
      { name: '技能石：重拳', num: 1 },
    ],
    skills: fistStone,
    get: '在身穿装备等级为40级的山脉之心和装备等级为30级的山岭重锤的情况下，击杀山脉之神时解锁',
  },
  '山岭巨人-贪食': {
    ...giantBody,
    attrPoint: 2,
    godRace: '山岭巨人-吞噬者',
    text: '山岭巨人一次觉醒种族，溢出的饥饿值累加到体重值上时，每溢出1点饥饿值，体重+2。每消耗1点饥饿值，体重-3',
    skills: fistStone,
  },
  '山岭巨人-吞噬者': {
    ...giantBody,
    attrPoint: 2,
    text: '山岭巨人-贪食二次觉醒种族，溢出的饥饿值累加到体重值上时，每溢出1点饥饿值，体重+3。每消耗1点饥饿值，体重-5',
    skills: fistStone,
  },
  '山岭巨人-肉山': {
    ...giantBody,
    maxBodyWeightRate: 8,
    attrPoint: 2,
    godRace: '山岭巨人-岩神',
    text: '山岭巨人一次觉醒种族，体重上限变为负重上限的8倍',
    skills: fistStone,
  },
  '山岭巨人-岩神': {
    ...giantBody,
    maxBodyWeightRate: 8,
    attrPoint: 2,
    text: '山岭巨人-肉山二次觉醒种族，可以将自己肉体压缩，增加防御能力',
    skills: { ...fistStone, 压缩躯体: stone('肉', 1000) },
  },
};

/**
 * A single row with neither attrPoint nor godRace, in line with its text, which says it has no
 * awakenings.
 */
const hyperElf: Rows<RaceCfg> = {
  超维精灵: {
    text: '该种族没有一转和二转。超维精灵从更高维度直接修改时间，也可以入侵低维度世界，重新定义自己的种族。',
    skills: { 超维计时: stone('纤维', 1000), 超维入侵: stone('纤维', 1000), 自动战斗: stone('纤维', 1000) },
    get: '时间流逝时，检测到玩家至少拥有3个已登神的种族，则自动解锁该种族',
  },
};

/**
 * The family keys do not overlap. If a new row repeated a key, the later spread would silently
 * replace the earlier row.
 */
export const giants: Rows<RaceCfg> = {
  ...treants,
  ...collectors,
  ...anglers,
  ...mountainGiants,
  ...hyperElf,
};
