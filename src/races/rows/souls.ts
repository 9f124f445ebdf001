/*
 * Holds the table rows of four race families: two souls in one body, angels, magicians and bounty
 * hunters. They are kept as separate tables and merged into one at the end. Nearly all of it is
 * data; the exception is the two-soul base race, whose functions choose the first soul and later
 * swap it, with data.soulName as the state that both share.
 */
import { addStatus, getStatus } from '../../battle/status';
import type { RaceCfg } from '../../character/types';
import { addObjSan } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { getRandom, randomNum } from '../../core/chance';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { type Rows, races } from '../../core/tables';

/**
 * Used by both 断肠人-花魂 and 断肠人-双仙, which refer to this same object; a change to it reaches both.
 */
const loversStones = { 风月情浓: stone('纤维', 1000), 死生契阔: stone('纤维') };

/**
 * The keys under says must equal the values that soulName can take, as changeSoul looks up the
 * lines by that name. Two branches end the swapping by their text, and their skills belong to one
 * soul each.
 */
const twinSouls: Rows<RaceCfg> = {
  断肠人: {
    text: '泷与鸳自幼相识，约定共度一生。战乱之中，鸳替泷挡下一箭，死在他怀里。泷抱着她走进传说能令人还魂的深谷，三日三夜不曾合眼。第四日，谷中走出一个人，时而是泷，时而是鸳。他们终于再不分离，却也再不能相见。\n初始理智上限为99，缺少的这1点不算克苏鲁学识，也不会触动灵感。初始灵魂随机为泷或鸳。战斗中每次陷入疯狂，另一个灵魂就会接管身体，并获得不会消失的“心悸”状态。两个灵魂各有自己的技能。',
    skills: {
      悲怨: stone('纤维'),
      痴念: stone('纤维', 1000),
      癫狂: stone('纤维'),
      肝肠寸断: createRecipesCfg({ 天赋神晶: 1 }),
    },
    get: '使用“小型传送阵”在地图上传送时(星灵传送时不消耗小型传送阵，所以无法解锁)，有1%几率解锁断肠人',
    says: {
      泷: [
        '十年踪迹十年心，灯下无人问夜深。',
        '江水东流君不见，空留明月照孤舟。',
        '相思似草春还绿，一夜西风白了头。',
        '谷中三日无晨暮，怀里余温是旧盟。',
        '山盟犹在耳，人隔一身中。',
        '欲寄此情无雁过，满天风雪下关山。',
        '铜镜分明双影在，伸手只触一人寒。',
      ],
      鸳: [
        '妾身化作窗前月，夜夜随君过小楼。',
        '梧桐叶落秋声起，犹唤当年旧姓名。',
        '一箭穿心浑不悔，只悔未曾共白头。',
        '借君双眼看春色，春色如初不见君。',
        '来世若为同林鸟，莫教风雨各西东。',
        '红豆生来原是泪，年年滴在旧罗衣。',
        '此身已是君身里，犹恨君心隔万重。',
        '灯花落尽人无语，半枕凉衾半枕霜。',
      ],
    },
    // Lowers the sanity limit to 99 but leaves a smaller one alone. The call with 0 follows the
    // new limit, so addObjSan works with it.
    onCreate() {
      if (data.maxSan > 99) {
        data.maxSan = 99;
        addObjSan(0);
      }
      data.soulName = randomNum() <= 50 ? '泷' : '鸳';
    },
    // Swaps the active soul and clears what the former one leaves behind. Any name other than 泷
    // turns into 泷, so the result is always one of the two.
    changeSoul() {
      data.soulName = data.soulName === '泷' ? '鸳' : '泷';
      // Takes back just the share of damage reduction recorded in cnReduceHart and keeps the rest:
      // 0.5 with a share of 0.3 leaves 0.2. Resetting the record below keeps the next swap from
      // subtracting it again.
      data.reduceHart -= data.cnReduceHart;
      data.cnReduceHart = 0;
      addStatus(data, getStatus('心悸'));
      // Picks a random line after the swap, so the soul that takes over is the one speaking. The
      // row is read from the races table when the swap happens.
      addBattleLog(getRandom(races.row('断肠人').says?.[data.soulName] ?? []) ?? '');
    },
  },
  '断肠人-孤芳': {
    attrPoint: 2,
    godRace: '断肠人-红煞',
    text: '断肠人一次觉醒种族。鸳寻遍身体的每个角落，再也听不见泷的声音。她把他的名字刻在心上，独自开成一朵无人来看的花。\n只能通过技能“肝肠寸断”觉醒，此后灵魂不再转换。',
    skills: { 万年霜雪: stone('纤维', 1000), 残花落尽: stone('纤维', 1000) },
  },
  '断肠人-红煞': {
    attrPoint: 2,
    text: '断肠人-孤芳二次觉醒种族。等待太久，思念成了怨，怨成了煞。鸳穿上当年没能穿上的嫁衣，所过之处，一片血红。',
    skills: { 疯魔: stone('纤维') },
  },
  '断肠人-独竹': {
    attrPoint: 2,
    godRace: '断肠人-黑邪',
    text: '断肠人一次觉醒种族。鸳的气息从身体里散去，泷又成了一个人。他在谷口种下一株竹子，风来时，只有它应声。\n只能通过技能“肝肠寸断”觉醒，此后灵魂不再转换。',
    skills: { 心茫然: stone('纤维', 1000) },
  },
  '断肠人-黑邪': {
    attrPoint: 2,
    text: '断肠人-独竹二次觉醒种族。既然天地夺走了她，泷便不再信天地。他走进禁忌之中，只为找到一条能唤她回来的路。',
    skills: { 崩灵: stone('纤维', 1000) },
  },
  '断肠人-花魂': {
    attrPoint: 2,
    godRace: '断肠人-双仙',
    text: '断肠人一次觉醒种族，隐藏种族，觉醒方式不予公开。身体永远属于泷，鸳化作灵体陪伴在他身边。',
    skills: loversStones,
  },
  '断肠人-双仙': {
    attrPoint: 2,
    text: '断肠人-花魂二次觉醒种族，战斗中死亡时，可满血复活（每场战斗一次），并获得“双仙”状态，你受到攻击时，敌方将受到相当于你攻击力（包含已装备的武器的攻击力）的伤害，该状态不会自动消失',
    skills: loversStones,
  },
};

/**
 * godRace holds the key of the next awakening, so renaming a row means changing it there too:
 * 天使-混沌 leads to 天使-伪神, which has no further step.
 */
const angels: Rows<RaceCfg> = {
  天使: {
    text: '天使翅膀的颜色会随着善恶的变化而变化，所以一眼就能看出所属阵营，当你和NPC接触时，NPC不会消耗阵营卷轴，会立即获取你的阵营，并根据你所属阵营给出反应。天使对阵营的感知同样很强，能感知到同阵营的人物所在，在地图上同阵营的NPC会以褐色标注所在位置',
    get: '拥有1000善良值或1000邪恶值时解锁',
  },
  '天使-混沌': {
    attrPoint: 2,
    godRace: '天使-伪神',
    text: '天使一次觉醒种族，天使只有这一个一次觉醒种族。获得的善良值或邪恶值翻倍；获得另一阵营的点数时，不会增加，而是直接转换阵营。例如拥有100邪恶值，获得任意善良值后变为100善良值；再获得5点善良值，翻倍后为110善良值。',
    skills: { 混沌审判: stone('纤维', 1000) },
  },
  '天使-伪神': {
    attrPoint: 2,
    text: '天使-混沌二次觉醒种族，可以自由转换阵营。保留天使-混沌的特性，并且当获取善良值或者邪恶值时，获取的值变为3倍',
    skills: { 混沌审判: stone('纤维', 1000), 阵营转换: stone('纤维', 1000) },
  },
};

/**
 * The set that all magician races start from. Awakened rows spread it and add their own magic, so
 * a stone added here reaches the whole family.
 */
const magicianStones = {
  宝石阵_碎裂: stone('纤维', 1000),
  宝石阵_裂开: stone('纤维', 1000),
  宝石阵_完整: stone('纤维', 1000),
  宝石阵_无瑕: stone('纤维', 1000),
  宝石阵_完美: stone('纤维', 1000),
  宝石阵_璀璨: stone('纤维', 1000),
  红宝石镶嵌: stone('纤维', 1000),
  黄宝石镶嵌: stone('纤维', 1000),
  紫宝石镶嵌: stone('纤维', 1000),
  绿宝石镶嵌: stone('纤维', 1000),
  橙宝石镶嵌: stone('纤维', 1000),
  火焰魔术: stone('纤维'),
  冰霜魔术: stone('纤维'),
};

/**
 * Two branches lead on from the base race, 光影 to 璀璨 and 塑能 to 掌控. A second awakening lists the
 * first one's magic again, because rows don't take over skills from each other here.
 */
const magicians: Rows<RaceCfg> = {
  魔术师: {
    text: '魔术师用宝石施展魔术。战斗中先展开一个品质的宝石阵，再逐个镶嵌该品质的宝石，最后施展魔术。\n镶嵌的颜色和数量必须正好是魔术所需比例的整数倍，多1倍，“倍率加值”就+1。宝石阵的品质决定“品质基数”，从碎裂到璀璨依次为1到6。\n魔术会耗尽镶嵌的宝石，每耗尽1个，该品质该颜色的“最终效果”永久降低千分之一，其他品质不受影响，进入下一周目后重置。魔术用到多种颜色时，取这些颜色的平均值。\n例如火焰魔术用到红、黄、橙三色，如果已耗尽3个碎裂的红宝石和5个碎裂的黄宝石，则在碎裂阵中，原本6000点的伤害变为6000*(3000-8)/3000=5984点。',
    initItems: [
      { name: '技能石：宝石阵_碎裂', num: 1000 },
      { name: '技能石：红宝石镶嵌', num: 1000 },
      { name: '技能石：黄宝石镶嵌', num: 1000 },
      { name: '技能石：紫宝石镶嵌', num: 1000 },
      { name: '技能石：绿宝石镶嵌', num: 1000 },
      { name: '技能石：橙宝石镶嵌', num: 1000 },
      { name: '技能石：火焰魔术', num: 1 },
      { name: '技能石：冰霜魔术', num: 1 },
    ],
    skills: magicianStones,
    get: '背包中有五种颜色的璀璨宝石至少各100个时，使用任意一个璀璨的宝石，即可解锁',
  },
  '魔术师-光影': {
    attrPoint: 2,
    godRace: '魔术师-璀璨',
    text: '魔术师一次觉醒种族',
    skills: { ...magicianStones, 彩虹魔术: stone('纤维', 1000) },
  },
  '魔术师-璀璨': {
    attrPoint: 2,
    text: '魔术师-光影二次觉醒种族',
    skills: { ...magicianStones, 彩虹魔术: stone('纤维', 1000), 极光魔术: stone('纤维', 1000) },
  },
  '魔术师-塑能': {
    attrPoint: 2,
    godRace: '魔术师-掌控',
    text: '魔术师一次觉醒种族',
    skills: { ...magicianStones, 爆炸魔术: stone('纤维') },
  },
  '魔术师-掌控': {
    attrPoint: 2,
    text: '魔术师-塑能二次觉醒种族',
    skills: { ...magicianStones, 爆炸魔术: stone('纤维'), 陨石魔术: stone('纤维') },
  },
};

/**
 * These rows carry no skills; what sets the races apart is described in their text.
 */
const bountyHunters: Rows<RaceCfg> = {
  赏金猎人: {
    text: '当地图刷出的NPC带有任务时，赏金猎人会直接领取该任务。赏金猎人拒绝刺杀任务时不会被攻击。',
    get: '完成一轮跑环（共300个任务）后解锁',
  },
  '赏金猎人-著名猎人': {
    attrPoint: 2,
    godRace: '赏金猎人-传奇猎人',
    text: '赏金猎人一次觉醒种族，赏金猎人只有这一个一次觉醒种族。可以在NPC的任务页面，要求该NPC随机换一个任务，无代价。更换任务无法将普通任务变为跑环任务，也不会将跑环任务变为普通任务，跑环任务当前是多少环，变更任务后依旧是多少环。',
  },
  '赏金猎人-传奇猎人': {
    attrPoint: 2,
    text: '赏金猎人-著名猎人二次觉醒种族，可以在NPC的任务页面，以属性点永久-1（即额外属性点也会-1）为代价，要求该NPC将任务变为跑环任务（任务不变，只是变成跑环任务的第一环了）',
  },
};

/**
 * In a spread the later table wins, so a race name used in two families would silently lose its
 * earlier row. Keys must stay unique across all four.
 */
export const souls: Rows<RaceCfg> = { ...twinSouls, ...angels, ...magicians, ...bountyHunters };
