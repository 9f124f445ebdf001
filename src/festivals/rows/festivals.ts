/*
 * Holds the rows of the festivals: their days, gifts, recipes, goods, spawns and drops, as data
 * with a few hooks. The helpers above the table shape recurring parts: cook, byHand and
 * atWorkbench for recipes, activity for monsters described by tags, one skill and drops,
 * festivalMonster for those with values of their own. Skills read the current enemy when they act,
 * and gift keeps its count in that enemy's marks, not in the row. Row order matters where dates
 * overlap: 2 and 3 April lie in both 愚人节活动 and 清明节活动, and the former stands first.
 */
import { createRecipesCfg, drop, monster, terrainElement } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { game } from '../../core/game';
import { addBattleLog, msg } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addItem } from '../../items/bag';
import { leaveBattle } from '../../items/effects';
import type { DropEntry, RecipeCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterRow, MonsterSkill } from '../../monsters/types';
import { canBeSurprised } from '../../world/ambush';
import { couplet } from '../shop';
import type { ActivityMonster, Festival } from '../types';

/**
 * getNum is how many pieces one cooking yields: 饺子皮 gives 5 for 10 面粉 and 3 水, while 面粉 keeps the
 * default of 1.
 */
const cook = (items: RecipeCfg['items'], getNum = 1) => createRecipesCfg(items, 1, '厨房', getNum);
const byHand = (items: RecipeCfg['items']) => createRecipesCfg(items);
const atWorkbench = (items: RecipeCfg['items']) => createRecipesCfg(items, 1);

type Skill = Partial<MonsterSkill> & { name: string };

/** A blow that also drops gifts, as many in one battle as the monster's level allows. */
const gift = (
  name: string,
  item: string,
  [least, most]: [number, number],
  perTenLevels: number,
  news: string,
): Skill => ({
  name,
  priority: 10,
  text: `10%概率使用，造成1.5倍攻击力的伤害，玩家获得${least === most ? least : `${least}~${most}`}个${item}，每场战斗最多获得[怪物等级/10*${perTenLevels}]个。`,
  // This draw decides whether the skill is used at all; the number of gifts is drawn apart from it
  // in getStatus.
  check: () => chance(10),
  // Reads the enemy's attack at the time of the blow and cuts off the fraction: 25 gives 37.
  getNum: () => Math.trunc(enemy().atk * 1.5),
  // The limit grows with the level: at level 25 and 5 per ten levels it is trunc(2.5 * 5) = 12.
  // With 11 given so far, a draw of 3 is cut to 1, and later blows give nothing, though getNum
  // doesn't depend on that.
  getStatus() {
    const { level, marks } = enemy();
    // The count lives in the enemy's marks and so belongs to this one enemy; an unset mark counts
    // as 0.
    const given = marks.sendItem || 0;
    const drawn = least === most ? least : randomNum(least, most);
    const num = Math.min(drawn, Math.trunc((level / 10) * perTenLevels) - given);
    // Covers a used-up limit and also levels too low for one: level 3 with 3 per ten levels gives
    // trunc(0.9) = 0. Without the return, a zero count would reach addItem and the battle log.
    if (num <= 0) return;
    // Adds the reduced number, not the drawn one, so the sum can't pass the limit.
    marks.sendItem = given + num;
    addItem(item, num);
    addBattleLog(`${news}你获得了${num}个${item}`);
  },
});

/** Never fights: it throws a cake and runs. */
const throwCake: Skill = {
  name: '吃月饼叭~',
  type: 'start',
  text: '战斗开始时使用，丢给玩家1个月饼后逃走。玩家等级不高于怪物等级+10时，有1%概率改为丢出五仁月饼。',
  // The rare cake needs both conditions, and the 1% is drawn only if the level allows it: against
  // a level 60 monster a player of level 70 may get it, one of level 71 can't. The battle is left
  // last, when the enemy's level has been read and the cake handed over.
  use() {
    const isRare = data.level <= enemy().level + 10 && chance(1);
    const cake = isRare ? '五仁月饼' : '月饼';
    addItem(cake);
    msg(`玉兔丢给你1个${cake}，然后逃走了`);
    leaveBattle();
  },
};

/**
 * The row has no level, HP or attack of its own; they must come from wherever the monster is
 * placed. The single skill is wrapped in a list, and the remaining arguments become the drops,
 * which may be none, as for 玉兔.
 */
const activity = (tags: string[], skill: Skill, ...items: DropEntry[]): ActivityMonster => ({
  tags,
  items,
  skills: [skill],
});

/**
 * own is spread last, so a row can replace the type and both flags given here.
 */
const festivalMonster = (own: MonsterRow, item: DropEntry) =>
  monster({ type: '神话', isFestival: true, noOneKill: true, ...own }, item);

/**
 * The seven beasts of 端午节活动 share these values and differ in drop and skills. The range from -8 to
 * 1 holds ten whole numbers of which just 1 is above zero, so by the same count as the -98 in
 * hoaxes the item comes one time in ten.
 */
const mansionBeast = (item: string, ...skills: string[]) =>
  festivalMonster(
    {
      tags: ['魔兽'],
      level: 60,
      hp: 150000,
      atk: 600,
      def: 200,
      exp: 30000,
      text: '端午节专属怪物，秒杀技能对该怪物无效',
      skills,
    },
    drop(item, -8, 1),
  );

/** Drops that come one time in a hundred: a common item under the name of a better one. */
const hoaxes = (name: string, shownNames: string): DropEntry[] =>
  shownNames.split(' ').map((showName) => ({ ...drop(name, -98, 1), showName, attr: { showName } }));

/**
 * These four are shared by terrains and festivals below. Spreading joins two of them into a new
 * object, as for 草原, but herbs on 河滩 and bamboo on 森林 and 山脉 are handed over as they are, so a
 * change made to such an object would show wherever it is held.
 */
const wheat = terrainElement('小麦丛', [1, 3], 5);
const sesame = terrainElement('芝麻丛', [1, 3], 5);
const herbs = terrainElement('野菜丛', [3, 5], 7);
const bamboo = terrainElement('竹林', [1, 3], 5);

/** Where two festivals meet, the first one is held. */
export const festivalRows: Rows<Festival> = {
  双蛋活动: {
    date: ['1223', '0103'],
    dateType: '1',
    dateText: '12月23日~1月3日',
    giftDate: [
      {
        dateType: '1',
        date: '1225',
        text: '圣诞节快乐！',
        dateText: '12月25日',
        gifts: { 圣诞礼炮: 20 },
      },
      { dateType: '1', date: '0101', text: '元旦快乐！', dateText: '1月1日', gifts: { 汤圆: 20 } },
    ],
    recipes: { 面粉: cook({ 小麦: 2 }), 汤圆: cook({ 面粉: 3, 水: 2, 芝麻: 1 }) },
    monsters: {
      圣诞麋鹿: activity(
        ['魔兽'],
        gift('雪橇漂移', '圣诞彩灯', [1, 3], 5, '雪橇上的礼物掉下来了，'),
        drop('圣诞礼物'),
      ),
    },
    shop: { 圣诞礼炮: { 圣诞彩灯: 10, 圣诞礼物: 1 } },
    terrainElements: {
      草原: { elements: { ...wheat, ...sesame } },
      丘陵: { elements: { ...wheat, ...sesame } },
      森林: { elements: terrainElement('圣诞树', [1, 3], 5) },
    },
  },
  春节活动: {
    date: ['1228', '0108'],
    dateType: '2',
    dateText: '农历腊月廿八~正月初八',
    giftDate: [
      { dateType: '2', date: '0101', text: '新年快乐！', dateText: '正月初一', gifts: { 大红包: 100 } },
    ],
    recipes: {
      面粉: cook({ 小麦: 2 }),
      饺子皮: cook({ 面粉: 10, 水: 3 }, 5),
      冬笋馅: cook({ 冬笋: 5, 肉: 10 }, 5),
      野菜馅: cook({ 野菜: 10, 肉: 10 }, 5),
      蘑菇馅: cook({ 蘑菇: 10, 肉: 10 }, 5),
      冬笋饺子: cook({ 冬笋馅: 5, 饺子皮: 5, 水: 5 }, 5),
      野菜饺子: cook({ 野菜馅: 5, 饺子皮: 5, 水: 5 }, 5),
      蘑菇饺子: cook({ 蘑菇馅: 5, 饺子皮: 5, 水: 5 }, 5),
    },
    monsters: { 年兽: activity(['魔兽'], gift('恭喜发财', '大红包', [1, 1], 3, ''), drop('大红包', 3)) },
    shop: Object.fromEntries(couplet.map((character) => [character, { 大红包: 20 }])),
    terrainElements: {
      草原: { elements: { ...herbs, ...wheat } },
      丘陵: { elements: { ...herbs, ...wheat } },
      河滩: { elements: herbs },
      森林: { elements: bamboo },
      山脉: { elements: bamboo },
    },
  },
  情人节活动: {
    date: ['0212', '0216'],
    dateType: '1',
    dateText: '2月12日~2月16日',
    giftDate: [
      {
        dateType: '1',
        date: '0214',
        text: '祝有情人终成眷属！',
        dateText: '2月14日',
        gifts: { 爱神羽翼: 100 },
      },
    ],
    recipes: {
      秘银锭: createRecipesCfg({ 秘银: 20 }, 1, '熔炉'),
      巧克力: cook({ 可可豆: 50 }),
      戒托: atWorkbench({ 秘银锭: 10 }),
      灵魂晶核: atWorkbench({ 灵魂结晶: 1000 }),
      白水晶戒指: atWorkbench({ 戒托: 1, 神性结晶: 1 }),
      紫水晶戒指: atWorkbench({ 戒托: 1, 魔力之源: 1 }),
      '灵晶戒指-1': atWorkbench({ 戒托: 1, 灵魂晶核: 1 }),
      '灵晶戒指-2': atWorkbench({ 戒托: 1, 幽灵结晶: 1 }),
    },
    monsters: {
      丘比特: activity(['人型生物'], gift('羽毛攻击', '爱神羽翼', [1, 3], 5, ''), drop('爱神羽翼')),
    },
    shop: { 秘银: { 爱神羽翼: 10 } },
    terrainElements: { 森林: { elements: terrainElement('可可树', [1, 3], 5) } },
  },
  愚人节活动: {
    date: ['0330', '0403'],
    dateType: '1',
    dateText: '3月30日~4月3日',
    giftDate: [
      { dateType: '1', date: '0401', text: '愚人节快乐！', dateText: '4月1日', gifts: { 欺诈宝石: 10 } },
    ],
    shop: { 欺诈宝石: { 欺诈宝石: 1 } },
    monsterItems: [
      drop('欺诈宝石', -98, 1),
      ...hoaxes('石矛', '恒星冷却炮 大陆架粉碎器 二向箔 反物质湮灭炮 黑洞生成器 宇宙坍塌枪 星球分解炮'),
      ...hoaxes('草甲', '钛合金护甲 暗物质防护衣 反黑洞护甲 神力隔绝服'),
    ],
  },
  清明节活动: {
    date: ['0402', '0406'],
    dateType: '1',
    dateText: '4月2日~4月6日',
    terrainElements: { 山脉: { elements: terrainElement('古墓', [-48, 1], 1) } },
  },
  劳动节活动: {
    date: ['0429', '0503'],
    dateType: '1',
    dateText: '4月29日~5月3日',
    text: '采集资源时可能获得劳动奖章：采集每需要1分钟，概率提高1‰。例如需要30分钟的资源，概率为30‰。扫荡不会获得。劳动奖章可以在节日商店购买永不磨损的光荣斧和光荣镐。',
    giftDate: [
      { dateType: '1', date: '0501', text: '劳动节快乐！', dateText: '5月1日', gifts: { 劳动奖章: 10 } },
    ],
    shop: { 光荣斧: { 劳动奖章: 100 }, 光荣镐: { 劳动奖章: 100 } },
    // A draw from 1 to 1000 wins if it isn't above the minutes: 30 minutes win on 30 of the 1000
    // numbers, which is 30‰; 0 minutes win on none, and 1000 or more win on all.
    onGathered(minutes) {
      if (randomNum(1, 1000) > minutes) return;
      addItem('劳动奖章');
      msg('恭喜你获得劳动奖章');
    },
  },
  儿童节活动: {
    date: ['0530', '0603'],
    dateType: '1',
    dateText: '5月30日~6月3日',
    giftDate: [
      { dateType: '1', date: '0601', text: '儿童节快乐！', dateText: '6月1日', gifts: { 神话梦境卡: 10 } },
    ],
    monsters: {
      梦魇: activity(
        ['魔兽', '幽灵', '不死族'],
        gift('探索记忆', '儿时的梦', [1, 2], 5, '你想起了曾经的梦境，'),
        drop('儿时的梦'),
      ),
    },
    shop: {
      普通梦境卡: { 儿时的梦: 100 },
      精英梦境卡: { 普通梦境卡: 20 },
      传说梦境卡: { 精英梦境卡: 20 },
      神话梦境卡: { 传说梦境卡: 20 },
    },
  },
  端午节活动: {
    date: ['0503', '0507'],
    dateType: '2',
    dateText: '农历五月初三~五月初七',
    text: '仲夏端午，苍龙七宿升至正南中天，即“飞龙在天”，是一年中最吉祥的日子。',
    giftDate: [
      {
        dateType: '2',
        date: '0505',
        text: '端午节快乐！',
        dateText: '农历五月初五',
        gifts: { 房宿日: 1, 心宿月: 1, 亢宿金: 1, 角宿木: 1, 箕宿水: 1, 尾宿火: 1, 氐宿土: 1 },
      },
    ],
    recipes: {
      阴阳交融: byHand({ 房宿日: 5, 心宿月: 5 }),
      五行相生: byHand({ 亢宿金: 5, 角宿木: 5, 箕宿水: 5, 尾宿火: 5, 氐宿土: 5 }),
      '坐骑：七宿苍龙': byHand({ 阴阳交融: 1, 五行相生: 1 }),
    },
    festivalMonsters: {
      角木蛟: mansionBeast('角宿木', '缠咬', '冲撞', '摆尾'),
      亢金龙: mansionBeast('亢宿金', '仙食', '云涛', '弱羽'),
      氐土貉: mansionBeast('氐宿土', '灭跃', '饿撵', '弄蒲'),
      房日兔: mansionBeast('房宿日', '焦蹋', '曰远', '神翟'),
      心月狐: mansionBeast('心宿月', '生乌', '弦秋', '霜塑'),
      尾火虎: mansionBeast('尾宿火', '焙坷', '炬栅', '唁烬'),
      箕水豹: mansionBeast('箕宿水', '夯涛', '沧壶', '镰垄'),
    },
    terrainElements: {
      沼泽: { monster: { 角木蛟: 80 } },
      山脉: { monster: { 亢金龙: 80 } },
      坑洞: { monster: { 氐土貉: 80 } },
      丘陵: { monster: { 房日兔: 80 } },
      森林: { monster: { 心月狐: 80 } },
      草原: { monster: { 尾火虎: 80 } },
      湖泊: { monster: { 箕水豹: 80 } },
    },
  },
  七夕活动: {
    date: ['0705', '0709'],
    dateType: '2',
    dateText: '农历七月初五~七月初九',
    text: '每个游戏日第一次和养成人物对话时，恢复1点理智。养成人物以HappyEnd完成剧情后，她的页面会出现“鹊桥仙”，可以使用1次，将理智上限补满到100。',
  },
  中元节活动: {
    date: ['0713', '0717'],
    dateType: '2',
    dateText: '农历七月十三~七月十七',
    text: '七月半，鬼门开，无家可归的游魂在人间徘徊，夜里听见有人喊你的名字，不要回头。',
    giftDate: [
      {
        dateType: '2',
        date: '0715',
        text: '中元节快乐！',
        dateText: '农历七月十五',
        gifts: { 厉鬼魂魄: 1 },
      },
    ],
    recipes: { '技能石：灵魂出窍': byHand({ 厉鬼魂魄: 1, 残魂: 100 }) },
    monsters: {
      作恶游魂: activity(
        ['幽灵'],
        gift('散魂手', '残魂', [1, 3], 5, '作恶游魂身上飘出一些残魂，'),
        drop('残魂'),
      ),
    },
    festivalMonsters: {
      兴风厉鬼: festivalMonster(
        {
          tags: ['幽灵'],
          hp: 100000,
          atk: 800,
          atkSpd: 6,
          text: '中元节专属怪物，秒杀技能对该怪物无效',
          skills: ['惊现', '击魂'],
        },
        drop('厉鬼魂魄', -8, 1),
      ),
    },
    terrainElements: { 山脉: { monster: { 兴风厉鬼: 1 } } },
  },
  中秋国庆活动: {
    date: ['0929', '1010'],
    dateType: '1',
    dateText: '9月29日~10月10日',
    text: '锻造装备时，属性浮动由80%~120%变为100%~120%。',
    giftDate: [
      { dateType: '1', date: '1006', text: '中秋节快乐！', dateText: '10月6日', gifts: { 五仁月饼: 10 } },
      { dateType: '1', date: '1001', text: '国庆节快乐！', dateText: '10月1日', gifts: { 幸运卷轴: 1 } },
    ],
    monsters: { 玉兔: activity(['魔兽'], throwCake) },
    leastFloat: 100,
  },
  万圣节活动: {
    date: ['1030', '1103'],
    dateType: '1',
    dateText: '10月30日~11月3日',
    text: '每次时间流逝，都有1%的概率被捣蛋鬼攻击',
    giftDate: [
      { dateType: '1', date: '1101', text: '万圣节快乐！', dateText: '11月1日', gifts: { 幽灵卡片: 100 } },
    ],
    recipes: { 万圣节糖果: cook({ 浆果: 5 }) },
    shop: { 南瓜灯: { 幽灵卡片: 20 } },
    festivalMonsters: {
      捣蛋鬼: festivalMonster(
        {
          tags: ['幽灵'],
          hp: 100,
          atkSpd: 6,
          text: '万圣节专属怪物，秒杀技能对该怪物无效。不给糖果就捣乱！',
          skills: ['不给糖果就捣乱'],
        },
        drop('幽灵卡片'),
      ),
    },
    // canBeSurprised is asked first, so no draw is made while it says no. The monster is started
    // by its name, which has to match the key in festivalMonsters above.
    onTimePassed() {
      if (canBeSurprised() && randomNum() <= 1) game.startBattle('捣蛋鬼');
    },
  },
};
