/*
 * Holds the rows of the starting, challenge and unlockable races, grouped by family and merged
 * into one table at the end. Within a family, shared bodies and skill sets are plain objects
 * spread into the rows, so a change to one of them reaches each form that spreads it. Most of this
 * is static data; the few functions read or write the player's record when they are called. The
 * godRace field names the row a form awakens into next, so it has to match a key exactly.
 */
import type { RaceCfg } from '../../character/types';
import { createRecipesCfg, stone } from '../../core/builders';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';

const tutorial: Rows<RaceCfg> = {
  教学种族: {
    hp: 300,
    hunger: 200,
    water: 200,
    weight: 500,
    atk: 5,
    hpUp: 20,
    hungerUp: 10,
    waterUp: 10,
    weightUp: 20,
    attrPoint: 2,
    text: '供新玩家熟悉基本玩法的种族，学会之后请换成其他种族。它没有值得一提的能力，不能完成成就，也不能使用镶嵌物仓库。',
    initItems: [
      { name: '短程传送卷轴', num: 10 },
      { name: '重生十字章', num: 10 },
      { name: '草药膏', num: 50 },
    ],
  },
};

/**
 * Used as it stands by the first awakening and spread by the second, which adds one skill. The
 * base human lists its single skill itself.
 */
const warriorStones = { 血气斩: stone('肉'), 浴血奋战: stone('肉') };
/**
 * Both mage forms point to this same object, so changing it through one row would change the other
 * too.
 */
const mageStones = { 寒冰箭: stone('魔晶石'), 火球术: stone('魔晶石') };

/**
 * The two branches part after the base race: warriors gain 3 attribute points a level and mages 2,
 * and each first awakening names its own godRace.
 */
const humans: Rows<RaceCfg> = {
  人类: {
    text: '多加生命上限：它的5%会加进种族技能“血气斩”的伤害。',
    initItems: [
      { name: '技能石：血气斩', num: 1 },
      { name: '浆果', num: 10 },
      { name: '水', num: 10 },
    ],
    skills: { 血气斩: stone('肉') },
  },
  '人类-战士': {
    attrPoint: 3,
    godRace: '人类-神孽',
    text: '人类一次觉醒种族，每级比其他一次觉醒种族多获得1点属性点。“浴血奋战”每损失1%生命值，伤害提高3%：战斗越久，战士越强。',
    skills: warriorStones,
  },
  '人类-神孽': {
    attrPoint: 3,
    text: '人类-战士二次觉醒种族，“狂暴治疗”恢复已损失生命值的20%：伤得越重，恢复越多。',
    skills: { ...warriorStones, 狂暴治疗: stone('肉', 1000) },
  },
  '人类-法师': {
    hpUp: 8,
    weightUp: 4,
    attrPoint: 2,
    godRace: '人类-元素师',
    text: '人类一次觉醒种族，用精神施展法术。精神上限为等级*10，睡觉时每15分钟恢复5点，清醒时每15分钟恢复1点，与饥饿和水分无关。',
    skills: mageStones,
    // Writes a fixed amount instead of working it out from the level: 600 is what the cap of
    // level*10 quoted in the text comes to at level 60. The second mage form has no such function,
    // so awakening into it leaves spi as it was.
    onToRace() {
      data.spi = 600;
    },
  },
  '人类-元素师': {
    hpUp: 8,
    weightUp: 4,
    attrPoint: 2,
    text: '人类-法师二次觉醒种族，施法不再需要念咒。精神上限提高为等级*30，恢复速度翻倍。',
    skills: mageStones,
  },
};

const slimeBody = { hp: 250, hunger: 120, water: 120, weight: 80, def: 1 };
/**
 * Inherits hp 250 and def 1 from slimeBody; only attack and attribute points are added.
 */
const acidBody = { ...slimeBody, atk: 5, attrPoint: 2 };
/**
 * Stands apart from slimeBody, so edits there do not reach the giants. It has no hp or hpUp: the
 * first form sets 400 and 20, the second 500 and 40.
 */
const giantBody = { hunger: 200, water: 200, weight: 200, def: 2, hungerUp: 5, waterUp: 5, attrPoint: 2 };
const slimeStones = {
  吞噬: stone('粘液', 1000),
  消化: stone('粘液', 1000),
  腐蚀: stone('粘液'),
  强酸腐蚀: stone('强酸粘液'),
};
/**
 * Keeps all four base skills, so the acid line loses nothing by awakening; the second form spreads
 * this again and adds one more.
 */
const acidStones = { ...slimeStones, 强酸护甲: stone('强酸粘液', 1000) };
/**
 * The giants give up the two corrosion skills and get 分裂 instead, which is why this does not
 * spread slimeStones.
 */
const giantStones = { 吞噬: stone('粘液', 1000), 消化: stone('粘液', 1000), 分裂: stone('粘液', 1000) };

const slimes: Rows<RaceCfg> = {
  史莱姆: {
    ...slimeBody,
    atk: 2,
    text: '吞噬粘液，再用它恢复生命值、腐蚀敌人的防御。恢复能力强，伤害也高，只是粘液收集起来比较麻烦。',
    initItems: [
      { name: '技能石：吞噬', num: 1000 },
      { name: '粘液', num: 10 },
    ],
    skills: slimeStones,
  },
  '史莱姆-强酸': {
    ...acidBody,
    godRace: '史莱姆-毒液',
    text: '史莱姆一次觉醒种族，用强酸保护自己，敌人每回合都会被灼伤。',
    skills: acidStones,
  },
  '史莱姆-毒液': {
    ...acidBody,
    text: '史莱姆-强酸二次觉醒种族，身怀剧毒：“枯朽”让敌人中毒5回合，并大幅降低防御力。',
    skills: { ...acidStones, 枯朽: stone('枯朽粘液') },
  },
  '史莱姆-巨化': {
    ...giantBody,
    hp: 400,
    hpUp: 20,
    godRace: '史莱姆-王者',
    text: '史莱姆一次觉醒种族，庞大的身躯能承受更多伤害，恢复能力也十分惊人。',
    skills: giantStones,
  },
  '史莱姆-王者': {
    ...giantBody,
    hp: 500,
    hpUp: 40,
    text: '史莱姆-巨化二次觉醒种族。王者首先要活下来，所以它的生命力无比旺盛。',
    skills: { ...giantStones, 王者护卫: stone('粘液', 1000) },
  },
};

/**
 * The four skills of the base goblin plus 行商. The base row spells its four out, so a change to a
 * shared skill has to be made in both places.
 */
const merchantStones = {
  伪装求饶: stone('魔晶石'),
  偷窃: stone('魔晶石'),
  神之手指: stone('神性结晶'),
  行商: stone('魔晶石', 1000),
};
/**
 * Shares no skill with the base goblin: this branch replaces the set instead of extending it.
 */
const villainStones = { 抽刀: stone('魔晶石'), 夺目: stone('魔晶石'), 放血: stone('魔晶石') };
const merchantBody = { hp: 150, hunger: 70, water: 70, atk: 5, attrPoint: 2 };
/**
 * Unlike merchantBody, this sets no hunger or water but adds growth in hp and attack per level.
 */
const villainBody = { hp: 100, atk: 5, hpUp: 5, atkUp: 1, attrPoint: 2 };

const goblins: Rows<RaceCfg> = {
  哥布林: {
    hp: 100,
    hunger: 70,
    water: 70,
    atk: 5,
    text: '怪物总是小看哥布林：每场战斗中，在你第一次攻击或投掷之前，怪物对你造成的伤害降低30%，可以与盾牌的减伤叠加（装备龙盾时共70%）。',
    initItems: [{ name: '技能石：偷袭', num: 1 }],
    skills: {
      偷袭: stone('魔晶石'),
      伪装求饶: stone('魔晶石'),
      偷窃: stone('魔晶石'),
      神之手指: stone('神性结晶'),
    },
  },
  '哥布林-商人': {
    ...merchantBody,
    godRace: '哥布林-神壕',
    text: '哥布林一次觉醒种族，保留哥布林的减伤。可以随时打开自己的交易页面，不限量购买当前地图出售的所有商品，卖出价为原价的一半，而不是五分之一。',
    skills: merchantStones,
  },
  '哥布林-神壕': {
    ...merchantBody,
    text: '哥布林-商人二次觉醒种族，可以用金币买到等级。',
    skills: { ...merchantStones, 金钱至上: stone('魔晶石', 1000), 金钱万岁: stone('魔晶石', 1000) },
  },
  '哥布林-卑劣者': {
    ...villainBody,
    godRace: '哥布林-恶徒',
    text: '哥布林一次觉醒种族，保留哥布林的减伤。惯用卑劣的手段，身体脆弱，攻击性极强。',
    skills: villainStones,
  },
  '哥布林-恶徒': {
    ...villainBody,
    text: '哥布林-卑劣者二次觉醒种族，“疯狂连击”有30%概率眩晕敌人，理论上可以无限连击。',
    skills: { ...villainStones, 疯狂连击: stone('魔晶石') },
  },
};

/**
 * The base race uses this object directly, and both branches spread it, so all five forms keep the
 * four suits.
 */
const suits = {
  黑桃: stone('纤维', 1000),
  红桃: stone('纤维', 1000),
  梅花: stone('纤维'),
  方片: stone('纤维', 1000),
};
/**
 * Repeats 重置 from the other branch instead of putting it into suits, since the base race must not
 * have it.
 */
const rangerStones = { ...suits, 重置: stone('纤维', 1000), 连击: stone('纤维', 1000) };
const rebelStones = {
  ...suits,
  重置: stone('纤维', 1000),
  红王: stone('纤维', 1000),
  黑王: stone('纤维', 1000),
};

const pokerMen: Rows<RaceCfg> = {
  扑克人: {
    text: '用四种花色战斗：方片抽牌，梅花攻击，黑桃防御，红桃治疗，点数全凭手气。它曾是最强的初始种族，削弱之后，也许仍然是。',
    initItems: [
      { name: '技能石：黑桃', num: 1000 },
      { name: '技能石：红桃', num: 1000 },
      { name: '技能石：梅花', num: 1 },
      { name: '技能石：方片', num: 1000 },
    ],
    skills: suits,
  },
  '扑克人-游侠': {
    attrPoint: 2,
    godRace: '扑克人-剑神',
    text: '扑克人一次觉醒种族，擅长连击：一次最多打出4张牌，花色各不相同。',
    skills: rangerStones,
  },
  '扑克人-剑神': {
    attrPoint: 2,
    text: '扑克人-游侠二次觉醒种族，擅长爆发：“开天”用2张牌，点数相乘。',
    skills: { ...rangerStones, 开天: stone('纤维') },
  },
  '扑克人-反王': {
    attrPoint: 2,
    godRace: '扑克人-全王',
    text: '扑克人一次觉醒种族，可以强化花色：红王强化红桃和方片，黑王强化黑桃和梅花，另一边减半。',
    skills: rebelStones,
  },
  '扑克人-全王': {
    attrPoint: 2,
    text: '扑克人-反王二次觉醒种族，四种花色的效果全部翻倍。',
    skills: { ...rebelStones, 全王: stone('纤维', 1000) },
  },
};

/**
 * Traits common to the challenge races. Rows spread it first and then add what sets them apart, as
 * 墨岩翁 does with its weight.
 */
const challenge = {
  challenge: true,
  hp: 100,
  hungerUp: 0,
  waterUp: 0,
  weightUp: 0,
  attrPoint: 0,
  // Experience needed for the next level, read from the record at each call so that it follows the
  // current level: 500 at level 10 and 2000 at level 20.
  getLevelUpExp: () => data.level * data.level * 5,
};
/**
 * One object shared by the initItems of all four challenge races. Whoever hands out starting items
 * must copy it before changing num.
 */
const scrolls = { name: '短程传送卷轴', num: 3 };

const challengers: Rows<RaceCfg> = {
  踏荒人: {
    ...challenge,
    text: '挑战种族。不能完成成就（成就页面为空），没有镶嵌物仓库和种族周目商店，不会遇到神话诅咒。逃跑成功率为30%，每10分钟消耗一次饥饿和水分（其他种族为15分钟），升级所需经验减半。',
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
    // Speed is a starting value in the record, not a field of the row, so it has to be written
    // when the character is created.
    onCreate() {
      data.spd = 30;
    },
  },
  砾舟: {
    ...challenge,
    text: '挑战种族，拥有踏荒人的所有特性。使用贤者之石不会进入下一周目，而是重生：地图、仓库、背包和装备全部消失，额外属性点无论正负都会保留，每次重生再获得5点。登神后可以进入2周目，但在2周目使用贤者之石仍然只能重生，所以没有3周目。',
    initItems: [scrolls],
  },
};

const divineBody = { hp: 300, hunger: 150, water: 150, def: 1 };
/**
 * The base race sets hpUp 15 itself, while all four awakened forms take 20 from here.
 */
const awakenedDivineBody = { ...divineBody, hpUp: 20, attrPoint: 2 };
/**
 * 律令死亡 is left out because the two forms that have it pass different arguments to stone, so each
 * row names it.
 */
const divineStones = {
  凝结: stone('粘液', 1000),
  融入: stone('粘液', 1000),
  神疗术: stone('粘液', 1000),
  净化: stone('粘液', 1000),
  神性爆发: stone('粘液', 1000),
};
/**
 * The same list without 净化 and with 奉献, written out because spreading divineStones would bring 净化
 * back.
 */
const blasphemerStones = {
  凝结: stone('粘液', 1000),
  融入: stone('粘液', 1000),
  神疗术: stone('粘液', 1000),
  神性爆发: stone('粘液', 1000),
  奉献: stone('粘液', 1000),
};

const divineSlimes: Rows<RaceCfg> = {
  神性史莱姆: {
    ...divineBody,
    hpUp: 15,
    text: '固定拥有20%的减伤。',
    initItems: [{ name: '神性液体', num: 10 }],
    skills: divineStones,
    deity: { name: '水之女神', godFavor: 1000, belief: 0 },
    get: '史莱姆吃50个神性液体，会获得进化刻印，使用进化刻印解锁',
    // These are assignments, not additions, so they replace whatever the record held. The awakened
    // forms have no onCreate of their own, which makes this the one place in the group where the
    // two values are set.
    onCreate() {
      data.divinity = 50;
      data.reduceHart = 0.2;
    },
  },
  '神性史莱姆-神化': {
    ...awakenedDivineBody,
    godRace: '神性史莱姆-半神',
    text: '神性史莱姆一次觉醒种族，保留20%的减伤，用水之女神的神眷换取神性，再用神性直接杀死敌人。',
    skills: { ...divineStones, 索求: stone('粘液', 1000), 律令死亡: stone('粘液') },
  },
  '神性史莱姆-半神': {
    ...awakenedDivineBody,
    text: '神性史莱姆-神化二次觉醒种族，用神性强化自身：“祈祷”使攻击力、防御力和生命上限翻倍。',
    skills: {
      ...divineStones,
      索求: stone('粘液', 1000),
      律令死亡: stone('粘液', 1000),
      祈祷: stone('粘液', 1000),
    },
  },
  '神性史莱姆-亵渎': {
    ...awakenedDivineBody,
    godRace: '神性史莱姆-狩神者',
    text: '神性史莱姆一次觉醒种族，保留20%的减伤，可以用神性换取水之女神的神眷和信仰。在副本外每击杀一只神话怪物，获得怪物等级/3点神性。',
    skills: blasphemerStones,
  },
  '神性史莱姆-狩神者': {
    ...awakenedDivineBody,
    text: '神性史莱姆-亵渎二次觉醒种族，“狩神”对神话怪物造成5倍伤害。',
    skills: { ...blasphemerStones, 狩神: stone('粘液') },
  },
};

const might = { name: '技能石：龙威', num: 1 };
/**
 * Spread into every dragon form, so 龙威 survives each awakening. The breath skills do not: the last
 * form has neither 烈焰 nor 凋零, only 三色龙息.
 */
const mightStone = { 龙威: stone('龙晶') };

/**
 * Both coloured dragons name the same godRace, so the two branches meet again in one final form.
 */
const dragons: Rows<RaceCfg> = {
  巨龙: {
    weight: 200,
    text: '龙的血脉让普通生物畏惧，怪物不会主动攻击你。你攻击普通怪物时，如果它的攻击力*0.8不高于你的防御力，并且你的攻击力*1.5（包含护甲，不包含武器）高于它的防御力，则不用战斗直接获胜，也不消耗装备耐久。该特性只对普通怪物有效。',
    initItems: [might],
    skills: mightStone,
    get: '在生命祭坛制造“转生卷轴：巨龙”，使用后解锁',
  },
  '巨龙-红龙': {
    weight: 200,
    atkUp: 1,
    attrPoint: 2,
    godRace: '巨龙-三头龙',
    text: '巨龙一次觉醒种族，保留血脉的威慑，唤醒了红龙之血。',
    initItems: [might],
    skills: { ...mightStone, 烈焰: stone('魔晶石') },
  },
  '巨龙-黑龙': {
    weight: 200,
    defUp: 1,
    attrPoint: 2,
    godRace: '巨龙-三头龙',
    text: '巨龙一次觉醒种族，保留血脉的威慑，唤醒了黑龙之血。',
    initItems: [might],
    skills: { ...mightStone, 凋零: stone('魔晶石') },
  },
  '巨龙-三头龙': {
    weight: 200,
    defUp: 1,
    attrPoint: 2,
    text: '巨龙-红龙和巨龙-黑龙共同的二次觉醒种族，能同时喷吐三种颜色的龙息。',
    initItems: [might],
    skills: { ...mightStone, 三色龙息: stone('魔晶石') },
  },
};

/**
 * Later groups win if a key occurs twice, so a new race needs a name that no other group uses.
 */
export const starters: Rows<RaceCfg> = {
  ...tutorial,
  ...humans,
  ...slimes,
  ...goblins,
  ...pokerMen,
  ...challengers,
  ...divineSlimes,
  ...dragons,
};
