/*
 * Holds the tables for several families of races and merges them into `demons`. Bodies, stones and
 * recipes that relatives share are constants spread into each entry, and a second awakening
 * usually adds to the stones of the first. Most of it is plain data. The functions work on `data`
 * when they are called: they set up a new character, change values on entering a race, or replace
 * the player's numbers with those of a controlled monster.
 */
import type { RaceCfg } from '../../character/types';
import { addObjSan } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';

/**
 * Shared by the vampires and the star spirits. The flag goes together with zero values for hunger
 * and water and for their growth, so keep them in step.
 */
const noHunger = { noHunger: true, hunger: 0, water: 0, hungerUp: 0, waterUp: 0 };

/**
 * The cost grows with the level and with `data.useEmbs`: level 20 with 3 of them needs 400 * 13 =
 * 5200.
 */
const shadow = { getLevelUpExp: () => data.level * data.level * (10 + data.useEmbs) };
const smithStones = { 恶魔变身: stone('肉', 1000), 暗影附加: stone('肉', 1000), 暗影锻造: stone('肉', 1000) };
const shadeStones = { 恶魔变身: stone('肉', 1000), 暗影融合: stone('肉', 1000) };

/**
 * `godRace` names the second awakening and must match its key in this table. The last race of each
 * branch has none.
 */
const shadows: Rows<RaceCfg> = {
  影魔: {
    ...shadow,
    text: '夜晚攻击力和防御力提高20%，并使敌人的命中率持续降低20%；白天攻击力和防御力降低20%。',
    initItems: [{ name: '技能石：恶魔变身', num: 1000 }],
    skills: { 恶魔变身: stone('肉', 1000) },
    get: '击败深渊怪物有几率掉落“影魔传说”，使用后解锁',
  },
  '影魔-暗影工匠': {
    ...shadow,
    attrPoint: 2,
    godRace: '影魔-暗影神匠',
    text: '影魔一次觉醒种族，用暗影之力锻造装备。',
    skills: smithStones,
  },
  '影魔-暗影神匠': {
    ...shadow,
    attrPoint: 2,
    text: '影魔-暗影工匠二次觉醒种族，能锻造暗影神器。',
    skills: { ...smithStones, 暗影神器: stone('肉', 1000) },
  },
  '影魔-暗影生物': {
    ...shadow,
    attrPoint: 2,
    godRace: '影魔-虚空大君',
    text: '影魔一次觉醒种族，可以在夜晚恢复所有生命值，近乎不死。',
    skills: shadeStones,
  },
  '影魔-虚空大君': {
    ...shadow,
    attrPoint: 2,
    text: '影魔-暗影生物二次觉醒种族，在虚空中无处不在，低语能扭曲敌人的心灵。',
    skills: { ...shadeStones, 虚空低语: stone('肉', 1000) },
  },
};

const lizardBody = { hp: 300, hunger: 150, water: 150, weight: 150, atk: 5, def: 2, hpUp: 15, weightUp: 20 };
const ancestorStone = { 先祖附魔: stone('肉', 1000) };
/**
 * 先祖狂暴 takes two materials, so it is written as a full recipe instead of with `stone`.
 */
const ancestorWarriorStones = {
  ...ancestorStone,
  先祖狂暴: createRecipesCfg({ 魔晶石: 20, 神性结晶: 1 }),
};
const witchStones = { ...ancestorStone, 制造传承药剂: stone('肉', 1000) };

const lizardmen: Rows<RaceCfg> = {
  蜥蜴人: {
    ...lizardBody,
    text: '时刻保持警惕，被偷袭时敌人不会先手，可以立即逃跑。无法装备武器、护甲和背包，但可以用武器附魔利爪，用护甲附魔鳞片。利爪和鳞片各能附魔一次，新的附魔会替换旧的。',
    initItems: [
      { name: '肉', num: 10 },
      { name: '水', num: 10 },
    ],
    skills: ancestorStone,
    get: '当一个2周目或以上的角色进入游戏时，将自动解锁',
  },
  '蜥蜴人-先祖战士': {
    ...lizardBody,
    attrPoint: 2,
    godRace: '蜥蜴人-卡格拉玛',
    text: '蜥蜴人一次觉醒种族，唤醒了更多先祖之力：“先祖狂暴”使附魔的攻击力和防御力再提高50%。',
    skills: ancestorWarriorStones,
  },
  '蜥蜴人-卡格拉玛': {
    ...lizardBody,
    attrPoint: 2,
    text: '蜥蜴人-先祖战士二次觉醒种族。卡格拉玛是最强战士的称号，鳞片也可以用武器附魔。',
    skills: ancestorWarriorStones,
  },
  '蜥蜴人-巫医': {
    ...lizardBody,
    attrPoint: 2,
    godRace: '蜥蜴人-巫祖',
    text: '蜥蜴人一次觉醒种族，能调制传承药剂，恢复全部生命值并增加100%吸血。',
    skills: witchStones,
  },
  '蜥蜴人-巫祖': {
    ...lizardBody,
    attrPoint: 2,
    text: '蜥蜴人-巫医二次觉醒种族，精通黑魔法，召唤啃食灵魂的幽灵虫。',
    skills: { ...witchStones, 幽灵虫: stone('肉') },
  },
};

const bloodStone = { 抽取血液: stone('纤维', 1000) };

const vampires: Rows<RaceCfg> = {
  吸血鬼: {
    ...noHunger,
    text: '天生拥有20%的吸血，吸血不会降低自己的生命上限。',
    initItems: [
      { name: '草药膏', num: 10 },
      { name: '微效治疗药剂', num: 10 },
    ],
    get: '在战斗中攻击时，触发200%的吸血时解锁',
    // Sets the value outright for a new character. The awakenings below add to it instead.
    onCreate() {
      data.suck = 20;
    },
  },
  '吸血鬼-刀锋战士': {
    ...noHunger,
    attrPoint: 2,
    godRace: '吸血鬼-收割者',
    text: '吸血鬼一次觉醒种族，抽取濒死怪物的血液，战斗中饮用可以获得它一半的攻击力和防御力。',
    skills: bloodStone,
  },
  '吸血鬼-收割者': {
    ...noHunger,
    attrPoint: 2,
    text: '吸血鬼-刀锋战士二次觉醒种族，一场战斗中可以多次饮用血液，从第二次开始，每次获得血液20%的攻击力和防御力。',
    skills: bloodStone,
  },
  '吸血鬼-伯爵': {
    ...noHunger,
    attrPoint: 2,
    godRace: '吸血鬼-亲王',
    text: '吸血鬼一次觉醒种族，天生的吸血提高到80%。',
    // Added rather than set, so lifesteal from elsewhere survives: the 20 from the start becomes
    // 80.
    onToRace() {
      data.suck += 60;
    },
  },
  '吸血鬼-亲王': {
    ...noHunger,
    attrPoint: 2,
    text: '吸血鬼-伯爵二次觉醒种族，天生的吸血提高到120%。',
    // Builds on the 60 that 吸血鬼-伯爵 has added: 80 becomes 120. It counts on the player coming from
    // that race.
    onToRace() {
      data.suck += 40;
    },
  },
};

const buddhaStones = {
  超度: stone('神性结晶', 1000),
  无量法相: stone('神性结晶', 1000),
  功德无量: stone('神性结晶', 1000),
};
const swordStones = {
  天剑: stone('神性结晶'),
  雷剑: stone('神性结晶'),
  天雷合并: stone('神性结晶'),
  昊天镜: stone('神性结晶', 1000),
  日金轮: stone('神性结晶', 1000),
  月金轮: stone('神性结晶', 1000),
};
/**
 * Both sword races can make these. 强化月金轮 costs ten times as much of everything as 月金轮, so keep the
 * two in proportion.
 */
const artefacts = {
  天剑: createRecipesCfg({ 神性结晶: 10, 铁锭: 100, 璀璨的红宝石: 5, 虚空粉尘: 20000 }),
  雷剑: createRecipesCfg({ 神性结晶: 10, 铁锭: 100, 璀璨的紫宝石: 5, 虚空粉尘: 20000 }),
  昊天镜: createRecipesCfg({ 神性结晶: 10, 铜锭: 100, 璀璨的黄宝石: 5, 虚空粉尘: 20000 }),
  日金轮: createRecipesCfg({ 神性结晶: 10, 金锭: 100, 璀璨的绿宝石: 5, 虚空粉尘: 20000 }),
  月金轮: createRecipesCfg({ 神性结晶: 10, 金锭: 100, 璀璨的紫宝石: 5, 虚空粉尘: 20000 }),
  强化月金轮: createRecipesCfg({ 神性结晶: 100, 金锭: 1000, 璀璨的紫宝石: 50, 虚空粉尘: 200000 }),
};
/**
 * Spread after `artefacts` for 地球人-酒剑仙, who can therefore make both groups.
 */
const wines = {
  青果酿: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 浆果: 100 }),
  女儿红: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 神性液体: 10 }),
  竹叶青: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 龙血: 10 }),
  醉红尘: createRecipesCfg({ 神性结晶: 100, 芦苇: 100, 五彩石: 1 }),
};

/**
 * The `godRace` of 地球人-佛门 is '-1', which matches no race in these tables; the way on from there is
 * the skill 功德圆满.
 */
const earthlings: Rows<RaceCfg> = {
  地球人: {
    atkUp: 1,
    attrPoint: 2,
    text: '无法装备武器，投掷品的直接伤害翻倍。',
    get: '使用“回城卷轴”（不包括两种神殿回城卷）时，5%概率遭遇时空乱流，回城失败并解锁该种族',
  },
  '地球人-佛门': {
    defUp: 1,
    attrPoint: 2,
    godRace: '-1',
    text: '地球人一次觉醒种族。用“超度”渡化怪物获得功德，杀生则每次损失1点功德。每100点功德，“无量法相”增加1%减伤。无法使用神灵之力，只能通过技能“功德圆满”改变种族。',
    skills: { ...buddhaStones, 功德圆满: stone('神性结晶'), 轮回: stone('神性结晶') },
    // Starts both counts at zero on entering. 地球人-活佛 has no such hook, so what was gathered isn't
    // wiped on the way there, and its attack and defence depend on that.
    onToRace() {
      data.merit = 0;
      data.karma = 0;
    },
  },
  '地球人-活佛': {
    defUp: 1,
    attrPoint: 2,
    text: '地球人-佛门功德圆满后的种族。每次重新计算属性时，每1点善业提供1点攻击力和1点防御力。',
    skills: { ...buddhaStones, 轮回: stone('神性结晶') },
  },
  '地球人-蜀山': {
    atkUp: 1,
    attrPoint: 2,
    godRace: '地球人-酒剑仙',
    text: '地球人一次觉醒种族，能制造飞剑和法宝。',
    skills: swordStones,
    recipes: artefacts,
  },
  '地球人-酒剑仙': {
    atkUp: 1,
    attrPoint: 2,
    text: '地球人-蜀山二次觉醒种族，饮酒能强化自身。\n一壶浊酒伴长风，\n醉里挥毫剑似虹。\n踏遍青山人未老，\n回头四海月明中。',
    skills: swordStones,
    recipes: { ...artefacts, ...wines },
  },
};

const ogreBody = { hp: 300, hunger: 200, atk: 4, def: 1, weight: 150, hpUp: 15, hungerUp: 5, weightUp: 10 };
/**
 * The order matters: the values after the spread replace those of `ogreBody`, so weight becomes
 * 200, `hpUp` 20 and `hungerUp` 10, while hp and hunger stay as they were.
 */
const gluttonBody = { ...ogreBody, weight: 200, hpUp: 20, hungerUp: 10, attrPoint: 2 };
const ogreStones = { 掠食: stone('肉'), 狂暴: stone('肉', 1000), 自食: stone('肉', 1000) };
const gluttonStones = { ...ogreStones, 无尽暴食: stone('肉', 1000) };
const blastStone = { 爆轰术: stone('肉') };

const ogres: Rows<RaceCfg> = {
  食人魔: {
    ...ogreBody,
    text: '只吃肉（不恢复饥饿的食物不受限制），饥饿消耗翻倍。',
    initItems: [
      { name: '肉', num: 10 },
      { name: '烤肉', num: 10 },
    ],
    skills: ogreStones,
    get: '吃掉100个哥布林之心',
  },
  '食人魔-暴食': {
    ...gluttonBody,
    godRace: '食人魔-暴君',
    text: '食人魔一次觉醒种族，对掉落肉类的敌人使用“掠食”时，伤害翻倍。',
    skills: gluttonStones,
  },
  '食人魔-暴君': {
    ...gluttonBody,
    text: '食人魔-暴食二次觉醒种族，可以进入铁血状态，吸血翻倍。',
    skills: { ...gluttonStones, 铁血: stone('肉', 1000) },
  },
  '食人魔-双头法师': {
    ...ogreBody,
    attrPoint: 2,
    godRace: '食人魔-血法师',
    text: '食人魔一次觉醒种族，克制了自己的饥饿，两个头可以各施法一次。',
    skills: blastStone,
  },
  '食人魔-血法师': {
    ...ogreBody,
    attrPoint: 2,
    text: '食人魔-双头法师二次觉醒种族，“爆轰术”还会降低敌人的生命上限，数值为该技能石攻击力的20%。',
    skills: blastStone,
  },
};

/**
 * Neither race can awaken, so there is no `godRace` here.
 */
const loners: Rows<RaceCfg> = {
  操脑蛛: {
    hp: 100,
    atk: 0,
    hpUp: 0,
    hungerUp: 0,
    waterUp: 0,
    weightUp: 0,
    attrPoint: 0,
    text: '无法觉醒。体型太小，没有操纵怪物时不会被偷袭。无法装备武器和护甲，只有操纵怪物时才能装备背包，自身的负重是灵魂空间。\n点击怪物可以操纵它：只能是等级不高于自己的普通怪物，精英、传说和神话怪物都不行，副本中也不行，被操纵的怪物可能是变异的。操纵后你的等级会降低，降低的数值等于怪物的等级（后续周目按它在1周目的等级），最低降到当前周目的最低等级。\n操纵期间，攻击力、防御力和吸血变为怪物的，生命值加上怪物的生命值，并以怪物的名义战斗，但无法使用怪物的技能。被操纵的怪物死亡，你也会死亡。\n解除操纵后恢复自己的属性，卸下背包和坐骑；再次操纵时，如果它们还在背包中，会重新装备。没有操纵怪物时需要进食和饮水，操纵期间饥饿和水分为0，是无饥饿种族。',
    initItems: [
      { name: '蜘蛛丝', num: 10 },
      { name: '草药膏', num: 10 },
    ],
    skills: {
      解除操纵: stone('蜘蛛丝', 1000),
      精神狂暴: stone('蜘蛛丝', 1000),
      怪物强化: stone('蜘蛛丝', 1000),
    },
    get: '连续5次吃观音土没有减少生命值上限则解锁该种族',
    // A function rather than the fixed flag of `noHunger`, because the answer changes as the
    // spider takes or leaves a monster.
    getNoHunger: () => Boolean(data.control),
    // Adds the monster's hp but replaces attack, defence and lifesteal. A spider with 80 of 100 hp
    // and a monster with 500 stand at 580 of 600. Because the hp is added, a second call on the
    // same values would count the monster twice. Without a controlled monster nothing changes.
    control() {
      const monster = data.control;
      if (!monster) return;
      data.maxHp += monster.hp;
      data.hp += monster.hp;
      data.atk = monster.atk;
      data.def = monster.def;
      data.suck = monster.suck;
      // Needs and their maximums both go to zero, in line with `getNoHunger`, which answers true
      // during control.
      data.hunger = 0;
      data.maxHunger = 0;
      data.water = 0;
      data.maxWater = 0;
    },
  },
  污染者: {
    text: '无法觉醒。因克系神的力量而生，初始拥有20点克苏鲁学识。战斗中不会因为理智过低而陷入疯狂，理智减少时最低降到1点，但理智上限降到0仍会陷入永恒的疯狂（删除存档）。每15分钟恢复1点理智。',
    initItems: [{ name: '技能石：自我扭曲', num: 1000 }],
    skills: { 自我扭曲: stone('纤维', 1000), 无智狂暴: stone('纤维', 1000) },
    get: '使用10个古神血液解锁',
    onCreate() {
      // Only lowers: a maximum of 100 becomes 80, while 60 stays 60.
      if (data.maxSan <= 80) return;
      data.maxSan = 80;
      // Comes after the cap, so that it works with the new maximum.
      addObjSan(0);
    },
  },
};

/**
 * Every star spirit spreads this, so they all share 时间穿梭 and the freedom from hunger. A race that
 * set its own `skills` after it would replace the whole object and lose the stone.
 */
const shuttle = { ...noHunger, skills: { 时间穿梭: stone('时空碎片', 1000) } };

const starSpirits: Rows<RaceCfg> = {
  星灵: {
    ...shuttle,
    text: '可以在地图的可见范围内无限传送，如同拥有用不完的小型传送阵：用小地图移动时无视负重，在大地图上再次点击已选中的格子即可传送过去。可以让时间加速到未来的任意时刻，因此无法完成成就“十年生死两茫茫”。不受时间流逝的影响，不会因此损失生命值。在任何战斗中逃跑必定成功。不喜欢战斗，伤害浮动为70%~80%。',
    initItems: [{ name: '时空碎片', num: 10 }],
    get: '击杀一次创世神获得，不需要战斗胜利，只要将创世神血量打光，触发一次创世神的复活即可。',
  },
  '星灵-空间行者': {
    ...shuttle,
    attrPoint: 2,
    godRace: '星灵-宇',
    text: '星灵一次觉醒种族，使用传送门不消耗时空粉尘和时空碎片。',
  },
  '星灵-宇': {
    ...shuttle,
    attrPoint: 2,
    text: '星灵-空间行者二次觉醒种族，能直接从空间中取得材料：锻造时优先使用已有的材料，不足的部分无需补齐。',
  },
  '星灵-时间旅者': {
    ...shuttle,
    attrPoint: 2,
    godRace: '星灵-宙',
    text: '星灵一次觉醒种族，锤炼装备后，下一次所需的神圣重锤不会翻倍，战斗不消耗武器和护甲的耐久。',
  },
  '星灵-宙': {
    ...shuttle,
    attrPoint: 2,
    text: '星灵-时间旅者二次觉醒种族，附魔不消耗变异点。',
  },
};

/**
 * Merged by key, so a name used in two families would keep just the later entry; the prefixes
 * before the dash help to keep them apart.
 */
export const demons: Rows<RaceCfg> = {
  ...shadows,
  ...lizardmen,
  ...vampires,
  ...earthlings,
  ...ogres,
  ...loners,
  ...starSpirits,
};
