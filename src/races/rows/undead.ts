import type { RaceCfg } from '../../character/types';
import { createRecipesCfg, stone } from '../../core/builders';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';

const noHunger = { noHunger: true, hunger: 0, water: 0, hungerUp: 0, waterUp: 0 };
const soulRecipes = {
  灵魂碎片: createRecipesCfg({ 肉: 5 }),
  灵魂残骸: createRecipesCfg({ 魔兽肉: 5 }),
  残缺灵魂: createRecipesCfg({ 亚龙肉: 5 }),
};
const noSouls = () => {
  data.soul = 0;
};

const undeadRace: Rows<RaceCfg> = {
  亡灵族: {
    ...noHunger,
    hp: 300,
    weight: 300,
    hpUp: 20,
    weightUp: 20,
    text: '无法觉醒。击杀怪物后恢复怪物生命上限的20%。不知疲倦，在地图上移动一格只需要30分钟。可以超重移动，负重每超过一倍（不足一倍按一倍算），移动时间翻倍。每击杀一只等级不低于自身等级-10的怪物，获得1个灵魂。',
    initItems: [{ name: '灵魂碎片', num: 10 }],
    skills: { 死魂灵: stone('灵魂碎片') },
    recipes: soulRecipes,
    get: '在生命祭坛制造“灵魂标记：亡灵族”，使用后解锁，使用“灵魂标记：巫妖”会同时解锁亡灵族',
    onCreate: noSouls,
  },
};

const lichBody = { ...noHunger, hp: 250, weight: 200, atk: 5, hpUp: 15, weightUp: 10, recipes: soulRecipes };
const soulMasterStones = {
  巫妖学识: stone('灵魂碎片', 1000),
  灵魂打击: stone('灵魂碎片'),
  制造命匣: stone('灵魂碎片'),
  灵魂屠戮: stone('灵魂碎片'),
};

const liches: Rows<RaceCfg> = {
  巫妖: {
    ...lichBody,
    text: '获得经验后不会自动升级，而是储存起来，由你决定何时升级，最多储存升级所需经验的10倍。击杀怪物后恢复怪物生命上限的20%。每击杀一只等级不低于自身等级-10的怪物，获得1个灵魂。',
    initItems: [{ name: '灵魂碎片', num: 10 }],
    skills: {
      巫妖学识: stone('灵魂碎片', 1000),
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      亡灵天灾: stone('灵魂碎片'),
    },
    get: '在生命祭坛制造“灵魂标记：巫妖”，使用后解锁，或者亡灵族使用“巫妖生态研究笔记”解锁',
    onCreate: noSouls,
  },
  '巫妖-魂师': {
    ...lichBody,
    attrPoint: 2,
    godRace: '巫妖-灵魂主宰',
    text: '巫妖一次觉醒种族，保留击杀怪物后的恢复。每次击杀获得3个灵魂，不受怪物等级限制。',
    skills: soulMasterStones,
  },
  '巫妖-灵魂主宰': {
    ...lichBody,
    attrPoint: 2,
    text: '巫妖-魂师二次觉醒种族，可以让自己控制的灵魂在敌人身边爆炸。',
    skills: { ...soulMasterStones, 灵魂爆炸: stone('灵魂碎片') },
  },
  '巫妖-死神': {
    ...lichBody,
    attrPoint: 2,
    godRace: '巫妖-死亡主宰',
    text: '巫妖一次觉醒种族，保留击杀怪物后的恢复和灵魂。使用灵魂打击时，怪物的生命上限降低，数值等于你的攻击力（包含护甲，不包含武器）。',
    skills: {
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      灵魂收割: stone('灵魂碎片', 1000),
      灵魂提取: stone('魔晶石'),
    },
  },
  '巫妖-死亡主宰': {
    ...lichBody,
    attrPoint: 2,
    text: '巫妖-死神二次觉醒种族，保留巫妖-死神的特性。在战斗中死亡时，如果灵魂不少于300个，则消耗300个灵魂满血复活，攻击力和防御力各提高300点，每场战斗一次。',
    skills: {
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      灵魂收割: stone('灵魂碎片'),
      灵魂提取: stone('魔晶石'),
    },
  },
};

const waterEssence = { 水之精华: createRecipesCfg({ 水: 20 }) };
const iceRecipes = { ...waterEssence, 冰霜结晶: createRecipesCfg({ 水: 5 }) };
const waterStones = {
  水疗术: stone('水', 1000),
  花鸟风月: stone('水', 1000),
  转换: stone('水', 1000),
  水弹: stone('水'),
  水甲: stone('水', 1000),
};
const waterMageStones = {
  ...waterStones,
  生生不息: stone('水', 1000),
  水龙术: stone('水'),
  源水护盾: stone('水', 1000),
};
const iceStones = { 冰棱柱: stone('冰霜结晶'), 寒冰甲: stone('冰霜结晶', 1000), 冰封千里: stone('冰霜结晶') };
const waterMageBody = { hp: 100, water: 300, def: 2, waterUp: 20, attrPoint: 2, recipes: waterEssence };
const iceMageBody = { hp: 100, water: 150, atk: 5, waterUp: 10, attrPoint: 2, recipes: iceRecipes };

const waterHeirs: Rows<RaceCfg> = {
  水之神裔: {
    hp: 100,
    water: 150,
    atk: 2,
    def: 2,
    waterUp: 10,
    text: '水之女神的后裔，初始拥有水之女神2000点神眷和2000点信仰。',
    initItems: [
      { name: '水', num: 20 },
      { name: '水之女神回城卷', num: 10 },
    ],
    skills: waterStones,
    recipes: waterEssence,
    deity: { name: '水之女神', godFavor: 2000, belief: 2000 },
    get: '在水之神殿购买“转生卷轴：水之神裔”，使用后解锁',
  },
  '水之神裔-水法师': {
    ...waterMageBody,
    godRace: '水之神裔-海王',
    text: '水之神裔一次觉醒种族，精通对水的控制和运用，每念咒施法一次，“水龙术”的倍率就提高1倍。',
    skills: waterMageStones,
  },
  '水之神裔-海王': {
    ...waterMageBody,
    text: '水之神裔-水法师二次觉醒种族，能将敌人拖入深海。',
    skills: { ...waterMageStones, 深海: stone('水', 1000) },
  },
  '水之神裔-冰法师': {
    ...iceMageBody,
    godRace: '水之神裔-冰皇',
    text: '水之神裔一次觉醒种族，精通冰系魔法。',
    skills: iceStones,
  },
  '水之神裔-冰皇': {
    ...iceMageBody,
    text: '水之神裔-冰法师二次觉醒种族，能将冰锻造成武器。',
    skills: { ...iceStones, 寒冰锻造: stone('冰霜结晶') },
  },
};

const huntStones = {
  永恒追猎: createRecipesCfg({ 魔晶石: 10 }),
  荣耀追猎: createRecipesCfg({ 魔晶石: 10 }),
  狩猎神罚: stone('魔晶石'),
  神话狙杀: stone('魔晶石', 1000),
};
const lairStones = { ...huntStones, 精英巢穴: stone('魔晶石'), 传说领地: stone('魔晶石') };

const hunters: Rows<RaceCfg> = {
  狩猎神裔: {
    atk: 4,
    text: '狩猎之神的后裔，初始拥有狩猎之神2000点神眷和2000点信仰。攻击非神话怪物时，伤害浮动为1.2~1.5倍；攻击神话怪物时，固定为1.5倍。',
    initItems: [
      { name: '技能石：永恒追猎', num: 1 },
      { name: '狩猎之神回城卷', num: 10 },
    ],
    skills: huntStones,
    deity: { name: '狩猎之神', godFavor: 2000, belief: 2000 },
    get: '在狩猎神殿购买“转生卷轴：狩猎神裔”，使用后解锁',
  },
  '狩猎神裔-追猎者': {
    atk: 4,
    attrPoint: 2,
    godRace: '狩猎神裔-陷阱大师',
    text: '狩猎神裔一次觉醒种族，更擅长追猎，能找到精英和传说怪物的巢穴。',
    skills: lairStones,
  },
  '狩猎神裔-陷阱大师': {
    atk: 4,
    attrPoint: 2,
    text: '狩猎神裔-追猎者二次觉醒种族。战斗开始时，怪物的生命值变为50%，防御力降低50%，并且落入陷阱，3回合无法行动。',
    skills: lairStones,
  },
  '狩猎神裔-防御大师': {
    def: 1,
    defUp: 1,
    attrPoint: 2,
    godRace: '狩猎神裔-铠甲神匠',
    text: '狩猎神裔一次觉醒种族，攻击神话怪物时，伤害浮动固定为最大值。武器和护甲提供的防御力提高50%。',
    skills: huntStones,
  },
  '狩猎神裔-铠甲神匠': {
    def: 1,
    defUp: 1,
    attrPoint: 2,
    text: '狩猎神裔-防御大师二次觉醒种族，能用神性结晶制造狩猎之神的铠甲。锻造的护甲必定是极品，但这样锻造无法完成成就“欧皇”。',
    skills: { ...huntStones, 神甲锻造: stone('魔晶石') },
  },
};

const coin = (getNum = 1000) => stone('命运硬币', getNum);
const sense = createRecipesCfg({ 命运硬币: 10 });
const omenStones = {
  探索命运: coin(),
  命运剥夺: coin(),
  命运转盘: coin(),
  命运回溯: coin(),
  命运挽歌: coin(1),
  命运操控: coin(1),
  恶兆之花: coin(),
  灾厄化身: coin(),
  同生共死: coin(),
};
const fortuneStones = {
  探索命运: coin(),
  命运剥夺: coin(),
  命运转盘: coin(),
  命运回溯: coin(),
  命运感知: sense,
  命运挽歌: coin(1),
  命运之眼: coin(),
  命运连线: coin(),
};
const awakenedFate = { hp: 400, atk: 0, attrPoint: 2 };

const fatePlayers: Rows<RaceCfg> = {
  戏命师: {
    atk: 0,
    text: '无法进行普通攻击和武器攻击，也不能装备武器，但可以使用技能石（例如重击）攻击。戏命师的存在会扰动命运，战斗中的伤害浮动由0.8~1.2倍变为0.5~1.5倍。',
    initItems: [
      { name: '技能石：命运剥夺', num: 1000 },
      { name: '命运硬币', num: 10 },
    ],
    skills: {
      探索命运: coin(),
      命运剥夺: coin(),
      拨动命运: coin(),
      命运转盘: coin(),
      命运回溯: coin(),
      命运感知: sense,
      命运挽歌: coin(1),
    },
    get: '任意60级以上的角色，进入游戏时解锁',
  },
  '戏命师-厄兆': {
    ...awakenedFate,
    godRace: '戏命师-迷雾',
    text: '戏命师一次觉醒种族，保留戏命师的特性，给敌人带来无尽的厄运：命中率降低，每回合受到伤害。',
    skills: omenStones,
  },
  '戏命师-迷雾': {
    ...awakenedFate,
    text: '戏命师-厄兆二次觉醒种族，命运笼罩在迷雾之中，敌人无法看清。',
    skills: { ...omenStones, 迷之蝶: coin() },
  },
  '戏命师-强运': {
    ...awakenedFate,
    godRace: '戏命师-黑花',
    text: '戏命师一次觉醒种族，保留戏命师的特性，能扭转运气，让敌人多掉落物品。',
    skills: fortuneStones,
  },
  '戏命师-黑花': {
    ...awakenedFate,
    text: '戏命师-强运二次觉醒种族，命运之花已经绽放：“春之歌”能强化“命运连线”。',
    skills: { ...fortuneStones, 春之歌: coin() },
  },
};

const machineRecipes = {
  机械核心: createRecipesCfg({ 机械碎片: 50 }),
  机械碎片: createRecipesCfg({ 机械核心: 1 }, 0, null, 20),
};
const machineBody = {
  ...noHunger,
  hp: 300,
  weight: 500,
  def: 1,
  hpUp: 20,
  weightUp: 10,
  recipes: machineRecipes,
};
const armouredBody = { ...machineBody, hp: 400, def: 2, attrPoint: 2 };
const combatBody = {
  hp: 300,
  hunger: 200,
  water: 200,
  weight: 300,
  atk: 5,
  hpUp: 20,
  weightUp: 10,
  attrPoint: 2,
  recipes: machineRecipes,
};
const armourStones = {
  紧急维修: stone('机械碎片', 1000),
  大维修: stone('机械碎片', 1000),
  纳米装甲: stone('机械碎片', 1000),
  装甲涂层: stone('机械碎片', 1000),
};
const combatStones = {
  超载攻击: stone('机械碎片'),
  大维修: stone('机械碎片', 1000),
  AT立场: stone('机械碎片', 1000),
  暴走: stone('机械碎片', 1000),
};

const machines: Rows<RaceCfg> = {
  机械族: {
    ...machineBody,
    text: '内置的感应器更容易在怪物身上找到零件：机械碎片的掉落概率为20%（其他种族5%），机械核心约为1%（其他种族0.5%）。',
    initItems: [
      { name: '技能石：超载攻击', num: 1 },
      { name: '机械碎片', num: 10 },
    ],
    skills: {
      超载攻击: stone('机械碎片'),
      紧急维修: stone('机械碎片', 1000),
      大维修: stone('机械碎片', 1000),
    },
    get: '击败任意怪物都有几率掉落机械碎片和机械核心，背包中准备20个机械碎片，然后使用机械核心解锁',
  },
  '机械族-装甲': {
    ...armouredBody,
    godRace: '机械族-机械神',
    text: '机械族一次觉醒种族，用最厚的装甲，挨最狠的打。',
    skills: armourStones,
  },
  '机械族-机械神': {
    ...armouredBody,
    text: '机械族-装甲二次觉醒种族，机械飞升。',
    skills: { ...armourStones, 机械神降: stone('机械碎片', 1000) },
  },
  '机械族-战斗': {
    ...combatBody,
    godRace: '机械族-补全机',
    text: '机械族一次觉醒种族，没有名字的机型，需要进食和饮水。',
    skills: combatStones,
  },
  '机械族-补全机': {
    ...combatBody,
    text: '机械族-战斗二次觉醒种族，它完成了补全人类的计划。',
    skills: { ...combatStones, 歼星: stone('机械碎片') },
  },
};

export const undead: Rows<RaceCfg> = {
  ...undeadRace,
  ...liches,
  ...waterHeirs,
  ...hunters,
  ...fatePlayers,
  ...machines,
};
