/*
 * Builds the rows of everything that fits into a socket: gems by tier and colour, gems against
 * monster tags, single jewels, and runes. The inlay builder gives most of them their price by
 * level and shared defaults. Using a gem or rune runs its merge hook, which finds the next one in
 * the order of gemTiers or runes and leaves the counting, refusing and exchanging to merge. The
 * order of those two lists therefore decides what merges into what.
 */
import { unlockRace } from '../../character/race';
import { getBatchItem } from '../../core/builders';
import { refuse, winMsg } from '../../core/messages';
import type { Rows } from '../../core/tables';
import { addItem, getNumByBag, reduceItem } from '../bag';
import { gemColors, gemTiers, runes } from '../inlays';
import { qualityAttr } from '../quality';
import type { ElementCfg, ElementInstance } from '../types';

type Row = Partial<ElementCfg>;

/** Void dust of an inlay by its level; it is worth five times as much gold. */
const voidDust: Record<number, number> = {
  1: 10,
  11: 20,
  21: 50,
  31: 100,
  41: 200,
  51: 500,
  61: 1000,
  71: 1500,
  80: 2000,
  81: 2000,
};

/**
 * The level must be a key of voidDust unless the row states its own prices; otherwise the dust is
 * undefined and the gold NaN. Level 11 gives 20 dust and 100 gold.
 */
const inlay = (level: number, own: Row): Row => ({
  isInlay: true,
  weight: 0,
  level,
  voidDust: voidDust[level],
  gold: voidDust[level] * 5,
  // An inlay adds durability only if its own row says so.
  endurance: null,
  ...own,
});

/** Turns every `each` units into one of `next`. One unit is left for the use itself to spend. */
function merge(name: string, each: number, next: string | undefined, none: string): boolean {
  // Only the bag counts, so units in a store are kept. With 17 gems at 5 each, 3 are made: 14 are
  // taken here and 1 by the use, which leaves 2.
  const made = Math.trunc(getNumByBag(name) / each);
  if (!made) return refuse('数量不足，无法合成');
  // Both refusals come before anything is taken, so the bag stays as it was.
  if (!next) return refuse(none);
  // The check spares a call for 0 units, which would arise if one unit made one.
  if (made * each > 1) reduceItem(name, made * each - 1);
  addItem(next, made);
  winMsg(`合成${next}*${made}`);
  return true;
}

/** How many 璀璨的 gems of each colour unlock the magician. */
const magicianGems = 100;

/**
 * Asks for 100 of each colour in the bag at once, and takes none of them.
 */
function unlockMagician(): void {
  const isRich = gemColors.every(({ name }) => getNumByBag(`璀璨的${name}`) >= magicianGems);
  if (isRich) unlockRace('魔术师', '恭喜你解锁了魔术师种族！');
}

const gemsToMerge = 5;

function mergeGems({ name }: ElementInstance): boolean {
  // The first tier whose name starts the gem's name wins, so no tier's name may begin with that of
  // an earlier one.
  const tier = gemTiers.findIndex((one) => name.startsWith(one.name));
  const next = gemTiers[tier + 1];
  // Only the top tier has no next. Using 5 or more such gems tries the unlock, and merge then
  // still refuses.
  if (!next && getNumByBag(name) >= gemsToMerge) unlockMagician();
  const color = name.slice(gemTiers[tier].name.length);
  return merge(name, gemsToMerge, next && next.name + color, '没有更上级的宝石了');
}

const gemText =
  '可以在镶嵌台镶嵌到有孔的装备里。5个同级别宝石可以合成高1级的宝石，使用后会将该宝石全部合成为更高级的宝石，不想全部合成的话请把要保留的放入仓库';

/**
 * The place is the tier's index in gemTiers and picks the value from nums, so each colour's nums
 * must follow the order of the tiers.
 */
const gem = (tier: (typeof gemTiers)[number], place: number): Rows<ElementCfg> =>
  Object.fromEntries(
    gemColors.map(({ name, value, nums }) => [
      tier.name + name,
      inlay(tier.level, { [value]: nums[place], canUse: true, func: mergeGems, text: gemText }),
    ]),
  );

/**
 * These words are part of the item names and are matched exactly against an enemy's tags in
 * getAtk, so respelling one would break gems in old saves. Quality 0 gives level 1 and rate 0.05,
 * quality 4 level 41 and 0.25.
 */
const tags = [
  '魔物',
  '史莱姆',
  '人型生物',
  '哥布林',
  '野兽',
  '巨型生物',
  '污染',
  '傀儡',
  '不死族',
  '魔兽',
  '元素生物',
  '幽灵',
  '植物',
  '兽人',
  '龙',
  '神',
  '旧日支配者',
  '古神',
  '外神',
  '克系神',
];

/** Nothing gives these any more; those in old saves go on working. */
const tagGems = (quality: number): Rows<ElementCfg> =>
  getBatchItem(tags, (tag) => ({
    [`${qualityAttr[quality].name}的${tag}宝石`]: inlay(quality * 10 + 1, {
      quality,
      atkTags: [{ tag, rate: (quality + 1) / 20 }],
      text: '已废弃',
    }),
  }));

/**
 * Where names coincide, the later entry wins. Jewels written without inlay get no price or level
 * from it and state what they need themselves.
 */
export const inlayRows: Rows<ElementCfg> = {
  ...Object.assign({}, ...qualityAttr.map((_, quality) => tagGems(quality))),
  ...Object.assign({}, ...gemTiers.map(gem)),
  永恒珠宝: inlay(1, {
    noWear: true,
    text: '所有怪物都有至少万分之一概率掉落，也可以在神殿购买。可以在镶嵌台镶嵌到有孔的装备里',
  }),
  龙魂宝石: inlay(80, {
    hp: 1000,
    atk: 30,
    def: 20,
    text: '可以在镶嵌台镶嵌到有孔的装备里',
  }),
  耐磨珠宝: {
    isInlay: true,
    endurance: 1000,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '从宝藏中挖到的珠宝，可以在镶嵌台镶嵌到有孔的装备里',
  },
  '永恒珠宝(赠)': {
    isInlay: true,
    endurance: null,
    noWear: true,
    text: '成就奖励，不能放入镶嵌物仓库；可以在镶嵌台镶嵌到有孔的装备里',
  },
};

const runesToMerge = 3;

/**
 * The last rune has no successor, so next is undefined and merge refuses with the given text.
 */
const mergeRunes = ({ name }: ElementInstance): boolean =>
  merge(
    name,
    runesToMerge,
    runes[runes.findIndex((rune) => rune.name === name) + 1]?.name,
    '没有更上级的符文了',
  );

/**
 * A rune's number is its place in the list plus one, and merging follows the same order, so moving
 * a rune changes both. Its values are spread first, so the fields after them win.
 */
export const runeRows: Rows<ElementCfg> = Object.fromEntries(
  runes.map(({ name, sound, level, values }, place) => [
    name,
    inlay(level, {
      ...values,
      showName: `${name}(${place + 1}#符文)`,
      no: place + 1,
      canUse: true,
      func: mergeRunes,
      text: `${place + 1}#符文-${sound}\n最低掉落等级：${level}。可以在镶嵌台镶嵌到有孔的装备里，按照一定顺序镶嵌可以组成符文之语。点击使用可将3个符文合成为1个更高级符文(3个1#会合成1个2#，而不是3个加攻击的合成变成1个加更多攻击的)，使用后会将该符文全部合成为更高级的符文，不想全部合成的话请把要保留的放入仓库`,
    }),
  ]),
);
