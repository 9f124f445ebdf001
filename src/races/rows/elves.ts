import type { RaceCfg } from '../../character/types';
import { createRecipesCfg, stone } from '../../core/builders';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';

const elfBody = { hp: 100, weight: 80, atk: 2 };
const bows = {
  弓胚: createRecipesCfg({ 木材: 5, 纤维: 10 }),
  '弓胚：猎人': createRecipesCfg({ 铜锭: 5, 兽皮: 10, 蜘蛛丝: 5 }),
  '弓胚：灵魂': createRecipesCfg({ 木材: 5, 哥布林魔晶: 3, 魔晶石: 10, 蜘蛛丝: 5, 闪耀的皮: 10 }),
  '弓胚：巨人杀手': createRecipesCfg({ 铁锭: 10, 蜘蛛丝: 20, 疯狂之血: 5, 疯狂的心: 3 }),
};
const rangerBows = {
  ...bows,
  '弓胚：游侠': createRecipesCfg({ 木材: 10, 蜘蛛丝: 20, 精密骨骼: 20, 魔法宝石: 20 }),
  '弓胚：屠龙者': createRecipesCfg({ 铁锭: 10, 蜘蛛丝: 50, 龙皮: 10, 龙鳞: 10, 龙晶: 3 }),
};
const arrows = {
  自然附着: stone('纤维', 1000),
  木箭: createRecipesCfg({ 木材: 1, 纤维: 2 }),
  魔法箭: createRecipesCfg({ 木材: 1, 蜘蛛丝: 2, 魔晶石: 2, 羽毛: 1 }),
  火焰箭: createRecipesCfg({ 木材: 1, 蜘蛛丝: 2, 纯净水晶: 2, 羽毛: 1 }),
};
const corrosive = createRecipesCfg({ 木材: 5, 强酸粘液: 20, 纤维: 20, 闪耀的皮: 1 });
const piercing = createRecipesCfg({ 铁锭: 1, 尖牙: 2, 哥布林魔晶: 1, 魔晶石: 1 });
const explosive = createRecipesCfg({ 附魔箭矢: 1, 元素印记: 2, 飓风魔核: 1, 女妖翅膀: 1 });
const druidStones = {
  ...arrows,
  变身巨熊: stone('纤维', 1000),
  变身猎豹: stone('纤维', 1000),
  撼地击: stone('纤维'),
  双爪撕裂: stone('纤维'),
};

const elfRaces: Rows<RaceCfg> = {
  精灵: {
    ...elfBody,
    text: '能制作弓和箭，并用它们攻击。',
    initItems: [
      { name: '技能石：木箭', num: 5 },
      { name: '弓胚', num: 1 },
      { name: '技能石：自然附着', num: 1000 },
      { name: '石矛', num: 1 },
    ],
    skills: arrows,
    recipes: bows,
    get: '累计采集1000个浆果丛（包括扫荡，采集5次采空才算1个），次数可在统计中查看',
  },
  '精灵-游侠': {
    ...elfBody,
    attrPoint: 2,
    godRace: '精灵-游侠将军',
    text: '精灵一次觉醒种族，掌握更多箭矢的制作方法。',
    skills: { ...arrows, 腐蚀箭: corrosive, 穿甲箭: piercing, 爆裂箭: explosive },
    recipes: rangerBows,
  },
  '精灵-游侠将军': {
    ...elfBody,
    attrPoint: 2,
    text: '精灵-游侠二次觉醒种族，所有箭矢的攻击次数+1。',
    skills: { ...arrows, 腐蚀箭: corrosive, '穿甲箭-1': piercing, 爆裂箭: explosive },
    recipes: rangerBows,
  },
  '精灵-德鲁伊': {
    ...elfBody,
    attrPoint: 2,
    godRace: '精灵-荒野半神',
    text: '精灵一次觉醒种族，可以变身为动物。',
    skills: druidStones,
    recipes: bows,
  },
  '精灵-荒野半神': {
    ...elfBody,
    attrPoint: 2,
    text: '精灵-德鲁伊二次觉醒种族，拥有更强的动物形态。',
    skills: { ...druidStones, 大地之熊: stone('纤维', 1000), 幻影猎豹: stone('纤维', 1000) },
    recipes: bows,
  },
};

const charge = { 冲锋: stone('纤维') };

const centaurs: Rows<RaceCfg> = {
  半人马: {
    text: '初始拥有50%的速度加成。',
    skills: charge,
    get: '速度加成达到50%后，触发时间流逝（例如跑图，探索，采集，睡觉，打怪）即解锁',
    onCreate() {
      data.spd = 50;
    },
  },
  '半人马-轻骑兵': {
    attrPoint: 2,
    godRace: '半人马-白马义从',
    text: '半人马一次觉醒种族，“冲锋”可能攻击2次：速度加成低于100%时概率为20%，低于199%时为40%，达到199%时为60%。',
    skills: charge,
  },
  '半人马-白马义从': {
    attrPoint: 2,
    text: '半人马-轻骑兵二次觉醒种族，可以将速度提升到极致：“神速”使速度加成翻倍，代价是命中率降低30%。',
    skills: { ...charge, 神速: stone('纤维', 1000), 解除神速: stone('纤维', 1000) },
  },
  '半人马-重骑兵': {
    attrPoint: 2,
    godRace: '半人马-西凉铁骑',
    text: '半人马一次觉醒种族，失去50%的速度加成，“冲锋”附加防御力一半的伤害，速度加成达到100%时附加全部，达到199%时附加2倍。',
    skills: { ...charge, 提速: stone('纤维', 1000) },
    onToRace() {
      data.spd -= 50;
    },
  },
  '半人马-西凉铁骑': {
    attrPoint: 2,
    text: '半人马-重骑兵二次觉醒种族，“冲锋”附加3倍防御力的伤害，并无视敌人的防御。',
    skills: { ...charge, 提速: stone('纤维', 1000) },
  },
};

const furnace = '熔炉';
const powder = {
  '硫磺-1': createRecipesCfg({ 铜矿: 1 }, 0, furnace),
  '硫磺-2': createRecipesCfg({ 铁矿: 1 }, 0, furnace),
  '硫磺-3': createRecipesCfg({ 金矿: 1 }, 0, furnace),
  硝酸钾: createRecipesCfg({ 纤维: 10, 木材: 1 }, 0, furnace),
  木炭: createRecipesCfg({ 木材: 1 }, 0, furnace),
  黑火药: createRecipesCfg({ 硝酸钾: 15, 木炭: 3, 硫磺: 2 }, 1, null, 20),
  强化黑火药: createRecipesCfg({ 黑火药: 3, 魔力水晶: 1 }, 1),
};
const charges = {
  劣质炸药: createRecipesCfg({ 黑火药: 3, 石头: 2, 兽皮: 1, 纤维: 2 }, 1),
  魔晶炸药: createRecipesCfg({ 黑火药: 10, 魔晶石: 5, 兽皮: 1, 纤维: 2 }, 1),
  '骨刺炸药-1': createRecipesCfg({ 强化黑火药: 5, 骨刺: 10, 大地之皮: 2, 幽灵蛛丝: 4 }, 1),
  '骨刺炸药-2': createRecipesCfg({ 强化黑火药: 5, 蜈蚣节肢: 10, 鳄鱼皮: 2, 水纹毒丝: 4 }, 1),
};
const blasting = {
  ...powder,
  信仰火药: createRecipesCfg({ 黑火药: 5, 信仰雕像: 5 }, 1),
  ...charges,
  魔法炸药: createRecipesCfg({ 强化黑火药: 10, 魔法宝石: 5, 灰白的皮: 3, 枯朽粘液: 5 }, 1),
  飓风炸药: createRecipesCfg({ 信仰火药: 2, 飓风魔核: 5, 飓风魔皮: 3, 染血锁环: 5 }, 1),
};
const engineering = {
  '坐骑：伐木机器人': createRecipesCfg({ 铁锭: 500, 铜锭: 300, 神性结晶: 3, 魔力之源: 5 }, 1),
  心脏起搏器: createRecipesCfg({ 雷角: 10, 铁锭: 2, 铜锭: 1 }, 1),
  空间撕裂器: createRecipesCfg({ 铁锭: 3, 铜锭: 1, 时空粉尘: 1 }, 1),
};
const masterworks = {
  某元素235: createRecipesCfg({ 神格: 1 }, 1),
  某元素239: createRecipesCfg({ 神格: 1, 虚空粉尘: 10000 }, 1),
  某元素241: createRecipesCfg({ 神格: 1, 龙魂宝石: 1 }, 1),
  会裂开的炸药: createRecipesCfg({ 某元素235: 5, 某元素239: 5, 某元素241: 10, 铁锭: 50, 铜锭: 20 }, 1),
  '坐骑：载弹机器人': createRecipesCfg({ 铁锭: 300, 铜锭: 200, 暴风龙眼: 3, 魔力之源: 5 }, 1),
};
const gnomeBody = { hp: 100, hunger: 50, water: 50 };
const mineStones = { 埋雷: stone('木炭', 1000), 引诱: stone('纤维', 1000) };

const gnomes: Rows<RaceCfg> = {
  地精: {
    ...gnomeBody,
    text: '可以在熔炉制作硫磺、木炭和硝酸钾，在工作台制作黑火药和各种地精科技。商会不喜欢地精，次元交易所的价格为原来的10倍。',
    skills: mineStones,
    recipes: { ...powder, ...charges },
    get: '钓鱼时，如果没钓到鱼，则有1%几率获得“潮湿的爆炸物”，使用后解锁地精种族',
  },
  '地精-爆破师': {
    ...gnomeBody,
    attrPoint: 2,
    godRace: '地精-爆破工程师',
    text: '地精一次觉醒种族，能制作更强的炸药。',
    skills: mineStones,
    recipes: blasting,
  },
  '地精-工程师': {
    ...gnomeBody,
    attrPoint: 2,
    godRace: '地精-爆破工程师',
    text: '地精一次觉醒种族，放弃炸药，专攻工程。',
    recipes: engineering,
  },
  '地精-爆破工程师': {
    ...gnomeBody,
    attrPoint: 2,
    text: '地精-爆破师和地精-工程师共同的二次觉醒种族，集两家之长。',
    skills: mineStones,
    recipes: { ...blasting, ...engineering, ...masterworks },
  },
};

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
const foxStones = { 狐火: stone('纤维'), 唤灵: stone('纤维'), 迷魂: stone('纤维', 1000) };

const foxes: Rows<RaceCfg> = {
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
    skills: foxStones,
  },
  '狐族-狐仙': {
    ...foxSpiritBody,
    text: '狐族-狐妖二次觉醒种族，能呼风唤雨、招来雷电。建议将属性点加在饥饿和水分上。',
    skills: { ...foxStones, 呼风: stone('纤维', 1000), 唤雨: stone('纤维'), 招雷: stone('纤维') },
  },
};

const succubusStones = { 查看气息: stone('纤维', 1000), 魅惑: stone('纤维', 1000) };

const succubi: Rows<RaceCfg> = {
  魅魔: {
    text: '护甲只提供80%的防御力。敌人无法集中精神，伤害浮动变为80%~100%。击杀等级比自己高的怪物没有额外经验，击杀等级比自己低的怪物经验照常减少。\n可以魅惑生物并吸收它的精气，代价是等级降低，降低的数值等于它的等级（后续周目按它在1周目的等级），失去所有经验，并重新计算属性。被吸收过的生物不会再偷袭你。\n第一次吸收一种生物获得10%的精气，之后每次增加1%，没有上限；从2周目开始，这些百分比乘以(周目-1)*10。每1%精气提供该生物图鉴中1%的攻击力和防御力，以及0.1%的生命值。只在特定时间出现的生物（例如节日怪物），只有存在期间才有效。',
    skills: succubusStones,
    get: '养成人物迎来幸福结局时解锁：好感度达到2000后交谈，会与创世神战斗，背包中带着灵魂布偶被创世神击杀即可触发。如果以前已经完成她的故事，并且她还在身边，进入游戏时解锁',
    onCreate() {
      data.blood = [];
    },
  },
  '魅魔-首领': {
    weightUp: 10,
    attrPoint: 2,
    godRace: '魅魔-女王',
    text: '魅魔一次觉醒种族，魅魔只有这一个一次觉醒种族。还可以吸收精英怪物的精气。',
    skills: succubusStones,
  },
  '魅魔-女王': {
    weightUp: 10,
    attrPoint: 2,
    text: '魅魔-首领二次觉醒种族。可以使用吸收传说怪物的精气',
    skills: succubusStones,
  },
};

export const elves: Rows<RaceCfg> = {
  ...elfRaces,
  ...centaurs,
  ...gnomes,
  ...foxes,
  ...succubi,
};
