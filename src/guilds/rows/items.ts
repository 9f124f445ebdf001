/*
 * Builds the item rows and recipes of the merchants' city. Small builders turn a name and a few
 * numbers into rows keyed by item name, which are spread into one table, so a repeated name would
 * replace the earlier row. Prices and texts are worked out once, when the module loads, while each
 * func runs at use and reads the record as it is then. The functions written out here answer true
 * when the use succeeded, and false when it was refused or the item is a device that isn't used
 * up.
 */
import { addProtection, buildings, roomOfCell, startBuild } from '../../areas/buildings';
import { hireSerfs } from '../../areas/farms';
import type { AreaBuildName } from '../../areas/types';
import { createRecipesCfg, getBatchItem } from '../../core/builders';
import { refuse, says, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import { open } from '../../core/screen';
import type { Rows } from '../../core/tables';
import { shorten } from '../../core/texts';
import { decline } from '../../items/effects';
import type { ElementCfg, RecipeCfg } from '../../items/types';
import { renderOldMercenaryGuildWin } from '../membership';
import { drinkTimedPotion } from '../potions';

/** The void decomposer gives a fifth of what the merchants ask. */
const priced = (gold: number): Partial<ElementCfg> => ({ gold, voidDust: gold / 5 });

/** A seed that only the farming guild sells, and what grows from it. */
const seed = (crop: string, gold: number, days: number, num = 1): Rows<ElementCfg> => ({
  [`${crop}种子`]: {
    ...priced(gold),
    canFarm: true,
    farmGrowthCycle: days,
    farmHarvestNum: num,
    farmHarvestItems: [crop],
    text: `只能通过欧伦斯城通讯器在种植工会购买。种植后${days}天成熟，收获${num}个${crop}。`,
  },
});
/**
 * Seed and crop are tied by name alone, so the same name has to be passed to both builders.
 */
const crop = (name: string, gold: number): Rows<ElementCfg> => ({
  [name]: { ...priced(gold), text: `仅能通过在区域农场中，由${name}种子种植获得。` },
});

/**
 * The status must also be in the list in potions.ts that addTempStatusToBattle checks; otherwise
 * the potion is drunk and timed but gives nothing in battle.
 */
const timedPotion = (name: string, status: string, effect: string): Rows<ElementCfg> => ({
  [name]: {
    ...priced(1000),
    canUse: true,
    quality: 2,
    text: `${effect}剩余的时间会一同失去：24小时只过了3小时，余下的21小时也就没有了。`,
    // Answers false while the status is still running, so a second potion doesn't extend the
    // first.
    func: () => drinkTimedPotion(name, status, effect),
  },
});

const poison = '麻痹毒药';
const poisonUses = 1000;

function coatWeapon(): boolean {
  const { weapon } = data;
  if (!weapon) return refuse('你没有装备武器');
  // Read before the binder is replaced, because the messages tell a refill, a change of coating
  // and a first coating apart.
  const coat = weapon.binder;
  // Only a full coat of the same poison is refused; at 999 uses left it can already be renewed.
  if (coat?.name === poison && coat.num >= poisonUses) {
    return refuse(`你的武器上已经涂满附着合剂【${poison}】了`);
  }
  if (coat?.name === poison) winMsg(`你重新在你的武器上涂满了附着合剂【${poison}】`);
  else if (coat) winMsg(`你的武器上涂抹的附着合剂变为了【${poison}】`);
  else winMsg(`你在你的武器上涂抹了附着合剂【${poison}】`);
  // Replaces the coat instead of adding to it: 400 uses left become 1000, not 1400, and what
  // remained of another agent is lost.
  weapon.binder = {
    name: poison,
    num: poisonUses,
    text: '每次使用该武器普通攻击消耗1次，30%概率使敌人麻痹1回合',
  };
  return true;
}

/**
 * True outside a dungeon; inside, decline speaks and its answer is passed on. Callers put it
 * before && so that nothing else happens after a refusal.
 */
const isOutside = () => !data.inDungeon || decline('不能在副本内使用');

/**
 * Only text for the player; whether building may begin is decided by startBuild. The Record type
 * demands an entry for each new kind of building.
 */
const conditions: Record<AreaBuildName, string> = {
  城墙: '需要先用区域保护清理合约保护该区域。',
  农场: '需要区域内已有城墙。',
  牧场: '需要区域内已有城墙。养殖还在开发中，建成的牧场暂时没有用处。',
};

function buildContract(kind: AreaBuildName): Rows<ElementCfg> {
  const { materials, days, space } = buildings[kind];
  const bill = Object.entries(materials).map(([name, num]) => `${shorten(num)}个${name}`);
  // A building of 20 days shows 5% a day. One whose space is zero or missing is described as
  // giving room instead of taking it.
  const text = [
    `在所在的区域修建${kind}。${conditions[kind]}`,
    '使用后消耗合约和材料，取消修建不会归还。',
    `修建需要${days}天，每天完成${100 / days}%，只在区域受保护或已有城墙时推进。`,
    space ? `占用${space}单位空间。` : `建成后提供${roomOfCell}单位空间。`,
    '需要材料（背包和当前地图的家仓库里的都算）：',
    ...bill,
  ];
  return {
    [`${kind}修建承包合约`]: {
      ...priced(100_000),
      canUse: true,
      text: text.join('\n'),
      func() {
        // In a dungeon startBuild isn't called, so no building is begun. Otherwise it gives null
        // on success, or the reason to tell the player.
        const obstacle = isOutside() && startBuild(kind);
        if (obstacle) says(obstacle);
        // Compares with null on purpose: !obstacle would also take the refusal in a dungeon for a
        // success.
        return obstacle === null;
      },
    },
  };
}

/**
 * The days come as text for the item's name and are turned into a number for price and effect: 10
 * days cost 500,000 gold.
 */
const protectionContract = (days: string): Rows<ElementCfg> => ({
  [`区域保护清理合约：${days}天`]: {
    ...priced(50_000 * Number(days)),
    canUse: true,
    text: `与佣兵工会签订的合约：在所在的区域部署保护人员并清理怪物，期间该区域不会刷新怪物，游荡的神话怪和守关BOSS除外。使用后消耗合约，增加${days}天。不足一天按一天计算：23点使用，到零点就过去了一天。可重复使用，天数累加，没有上限。`,
    func: () => isOutside() && addProtection(Number(days)),
  },
});

/** What the merchants' city sells, and what is grown and made from it. */
export const merchantGuildElement: Rows<ElementCfg> = {
  欧伦斯城商会通讯器: {
    ...priced(0),
    canUse: true,
    onlyOne: true,
    text: '欧伦斯城商会制造，可以联系城内的各个工会。使用次数不限，不会消耗。',
    func() {
      open('merchant-guild-win');
      // False keeps the communicator in the bag, as its text promises.
      return false;
    },
  },
  牧草: { ...priced(5), canFarm: true, farmGrowthCycle: 5, farmHarvestNum: 100 },
  ...seed('百叶花', 100, 5),
  ...seed('木莲', 100, 10),
  ...seed('长须根', 200, 10),
  ...seed('火焰草', 200, 15),
  ...crop('百叶花', 200),
  ...crop('木莲', 200),
  ...crop('长须根', 400),
  ...crop('火焰草', 400),
  ...seed('黑藤', 50, 3),
  ...seed('五色花', 250, 12),
  ...seed('红果', 100, 5, 5),
  ...seed('鼠尾草', 150, 8),
  ...crop('黑藤', 100),
  ...crop('五色花', 500),
  ...crop('红果', 200),
  ...crop('鼠尾草', 300),
  ...seed('麻痹南瓜', 250, 24, 3),
  ...seed('粘粘蕨', 600, 10),
  ...crop('麻痹南瓜', 500),
  ...crop('粘粘蕨', 1200),
  ...timedPotion(
    '狂化药剂',
    '狂化',
    '24小时内，每次进入战斗都会获得狂化状态：自身攻击提高50%，不会自行消退。在战斗中失去该状态时，攻击降低80%，药效立即结束。',
  ),
  ...timedPotion(
    '钢铁药剂',
    '钢铁皮肤',
    '24小时内，每次进入战斗都会获得钢铁皮肤状态：防御提高25%，不会自行消退。在战斗中失去该状态时，药效立即结束。',
  ),
  [poison]: {
    ...priced(5000),
    canUse: true,
    isBinder: true,
    quality: 3,
    text: `涂抹在装备的武器上，可使用${poisonUses}次。每次普通攻击消耗1次，30%概率使敌人麻痹1回合。对同一把武器再次使用会补满次数。一把武器只能涂抹一种附着合剂，新的会替换旧的。`,
    func: coatWeapon,
  },
  农奴契约: {
    ...priced(50_000),
    canUse: true,
    text: '使用一次会消耗背包中所有的农奴契约，获得同样数量的农奴。农奴可以分配到区域农场耕种，每个农场最多12个。',
    func: hireSerfs,
  },
  佣兵大厅远程联络器: {
    ...priced(50_000),
    canUse: true,
    onlyOne: true,
    text: '欧伦斯城佣兵工会制造，可以直接联系佣兵大厅。使用次数不限，不会消耗。',
    func() {
      // The house rule is checked in there: from world 7 on the player gets a message and no
      // window. The device is kept either way.
      renderOldMercenaryGuildWin();
      return false;
    },
  },
  ...buildContract('城墙'),
  ...buildContract('农场'),
  ...buildContract('牧场'),
  ...getBatchItem([1, 5, 10, 30], protectionContract),
};

/** Brewed by the player from what the guild's seeds give. */
export const merchantGuildRecipes: Record<string, RecipeCfg> = {
  狂化药剂: createRecipesCfg({ 百叶花: 7, 木莲: 13, 长须根: 4, 火焰草: 8, 水: 200 }, 1, '炼金室'),
  钢铁药剂: createRecipesCfg({ 黑藤: 20, 五色花: 3, 红果: 10, 鼠尾草: 2, 水: 200 }, 1, '炼金室'),
  麻痹毒药: createRecipesCfg({ 麻痹南瓜: 5, 粘液: 20, 粘粘蕨: 1, 石血藤: 10 }, 1, '炼金室'),
};
