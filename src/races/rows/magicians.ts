/*
 * Runs the gem magic: the player opens an array of one quality, lays gems of that quality in it
 * and then performs a trick. The array and the gems exist only as statuses on the player, and the
 * helpers recognise them by name. A trick compares the laid gems with its ratio, and the number of
 * full sets and the quality of the array drive its strength. magicOver has to come last, since it
 * removes the statuses that the formulas read. It also adds the gems to usedGems, which weakens
 * later tricks.
 */
import { enemyName } from '../../battle/state';
import { getStatuNum, hasStatus, removeStatus } from '../../battle/status';
import { buffLayers } from '../../battle/statusKinds';
import { addObjHp } from '../../character/vitals';
import { getBatchItem, stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addItem, getNumByBag, reduceItem, reduceItemByStore } from '../../items/bag';
import { getHeld } from '../../items/pay';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { afflict, gain, strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const magicianSkills = {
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
 * The order carries meaning: the position decides both the level needed and the base number.
 */
const qualities = ['碎裂', '裂开', '完整', '无瑕', '完美', '璀璨'];

/**
 * Fixed as constants, so that the Color type can be derived from the list.
 */
const colors = ['红', '黄', '紫', '绿', '橙'] as const;

type Color = (typeof colors)[number];

/**
 * A colour that isn't named counts as 0 and mustn't be laid.
 */
type Ratio = Partial<Record<Color, number>>;

/** After so many used gems of a quality and colour, they have no effect any more. */
const gemLife = 1000;

/**
 * Only the item name of the orange gem has the longer form; the statuses use the single character
 * for all five colours.
 */
const getGem = (quality: string, color: string) => `${quality}的${color === '橙' ? '橙色' : color}宝石`;

/**
 * From level 1 for 碎裂 in steps of ten up to 51 for 璀璨.
 */
const getLevel = (quality: string) => qualities.indexOf(quality) * 10 + 1;

/** Quality of the array that the player has laid. */
const getArray = () => qualities.find((quality) => hasStatus(data, `${quality}阵`));

/** The gems in the array: colour and number, in the order in which the colours were laid. */
const getLaid = (): [Color, number][] =>
  data.status
    .filter(({ name }) => name.length === 3 && name.endsWith('宝石'))
    .map(({ name, num }) => [name[0] as Color, num]);

/** How many times more than needed the gems fulfil the ratio (0 for exactly once); null if they don't. */
function checkGemNum(ratio: Ratio): number | null {
  // The colour laid first sets the multiple that the other colours have to match.
  const [first] = getLaid();
  if (!first) return null;
  // A colour outside the ratio divides by 0 and gives Infinity, which fails the integer check
  // below. For a ratio of 3 red, 6 red give 2, while 4 red give a fraction and fail.
  const times = first[1] / (ratio[first[0]] ?? 0);
  if (!Number.isInteger(times)) return null;
  // Goes through all five colours, so a surplus gem of an unwanted colour fails as well. Three
  // each of red, yellow and orange suit the fire trick and give 2 in the end.
  const fits = colors.every((color) => getStatuNum(data, `${color}宝石`) === (ratio[color] ?? 0) * times);
  return fits ? times - 1 : null;
}

/**
 * Runs from 1 to 6; without an array the index is -1 and the result 0.
 */
const getQualityBaseNum = () => qualities.indexOf(getArray() ?? '') + 1;

/** What is left of an effect, which weakens with every gem of these colours that was ever used. */
function getFinalNum(harm: number, ratio: Ratio): number {
  const quality = getArray();
  if (!quality) return harm;
  const counted = Object.keys(ratio);
  // Counts the colours in the ratio, not the gems: three colours share a life of 3000, however
  // many of each are needed.
  const life = counted.length * gemLife;
  const used = counted.reduce((sum, color) => sum + (data.usedGems[quality + color] ?? 0), 0);
  // With 1500 used out of 3000, a harm of 900 becomes 450. The use is pooled, so one colour can
  // wear down the share of the others. Past the full life, the result stays at 0.
  return Math.trunc((harm * Math.max(life - used, 0)) / life);
}

/** Ends a trick: uses up its gems and removes the array. */
function magicOver(): void {
  // Read before anything is removed, because the quality is half of each key in usedGems.
  const quality = getArray();
  if (!quality) return;
  // getLaid builds a fresh list, so removing statuses inside the loop doesn't disturb it.
  for (const [color, num] of getLaid()) {
    data.usedGems[quality + color] = (data.usedGems[quality + color] ?? 0) + num;
    removeStatus(data, `${color}宝石`);
  }
  removeStatus(data, `${quality}阵`);
}

/**
 * For the blast trick this gives 红:黄:紫:绿:橙=3:2:1:1:2.
 */
const tell = (ratio: Ratio) => `${Object.keys(ratio).join(':')}=${Object.values(ratio).join(':')}`;

/**
 * Only checks and explains; no gem is used up here, so the player can correct the inlay and try
 * again.
 */
function isReady(ratio: Ratio): boolean {
  if (!getArray()) return refuse('请先设定一个宝石阵');
  return checkGemNum(ratio) !== null || refuse(`宝石镶嵌错误，需要【${tell(ratio)}】`);
}

/** Removes the array and gives its gems back. */
function clearArray(): void {
  // Unlike magicOver, this leaves usedGems alone, since the gems go back to the bag. The old
  // quality is needed to name them.
  const old = getArray();
  if (!old) return;
  for (const [color, num] of getLaid()) {
    addItem(getGem(old, color), num);
    removeStatus(data, `${color}宝石`);
  }
  removeStatus(data, `${old}阵`);
}

/**
 * Makes one stone for each quality, all with the same steps.
 */
const arrays = getBatchItem<Partial<ElementCfg>>(qualities, (quality) => ({
  [`宝石阵_${quality}`]: {
    battleUse: true,
    gold: 0,
    text: `展开${quality}阵，之后可以镶嵌${quality}的宝石。需要${getLevel(quality)}级。展开其他宝石阵时，已镶嵌的宝石会返还。`,
    func() {
      const array = `${quality}阵`;
      const level = getLevel(quality);
      if (hasStatus(data, array)) return refuse(`身上没有“${array}”状态才能使用`);
      if (data.level < level) return refuse(`${level}级以上才能使用`);
      // Runs after the refusals and before the new array is gained. There may be only one array at
      // a time, as getArray stops at the first quality it finds.
      clearArray();
      addBattleLog(`你展开了${array}`);
      gain(array);
      return true;
    },
  },
}));

const inlays = getBatchItem<Partial<ElementCfg>>(colors, (color) => ({
  [`${color}宝石镶嵌`]: {
    battleUse: true,
    gold: 0,
    text: `消耗1个与宝石阵同品质的${color === '橙' ? '橙色' : color}宝石，镶嵌到宝石阵中。`,
    func() {
      const quality = getArray();
      if (!quality) return refuse('请先设定一个宝石阵');
      const gem = getGem(quality, color);
      if (!getHeld(gem)) return refuse(`需要消耗1个${gem}`);
      // Takes the gem from the bag if there is one there and turns to the store otherwise.
      if (getNumByBag(gem)) reduceItem(gem);
      else reduceItemByStore(gem);
      // The status carries the count: its num is what getLaid and checkGemNum work with.
      gain(`${color}宝石`);
      addBattleLog(`你给宝石阵镶嵌了一个${color}宝石`);
      return true;
    },
  },
}));

const fire: Ratio = { 红: 1, 黄: 1, 橙: 1 };

const frost: Ratio = { 紫: 1, 绿: 1, 橙: 1 };

const rainbow: Ratio = { 红: 1, 黄: 1, 紫: 1, 绿: 1, 橙: 1 };

/**
 * The numbers are gems, not shares: a single set already takes 122 of them.
 */
const aurora: Ratio = { 红: 35, 黄: 26, 紫: 18, 绿: 22, 橙: 21 };

const blast: Ratio = { 红: 3, 黄: 2, 紫: 1, 绿: 1, 橙: 2 };

const meteor: Ratio = { 红: 30, 黄: 55, 紫: 12, 绿: 5, 橙: 27 };

/**
 * Turns the surplus into the number of full sets, with 0 for gems that don't fit.
 */
const getTimes = (ratio: Ratio) => (checkGemNum(ratio) ?? -1) + 1;

const getFire = () => getFinalNum(strike(getTimes(fire)), fire);

function crash(): number {
  // Without a monster there is no maximum to take a share of, so the result is 0.
  const monster = data.battleMonster;
  if (!monster) return 0;
  // One set in a 完美 array gives 0.1 + 0.5 = 60% of the maximum hit points; a second set raises
  // that to 80%.
  const share = 0.1 + 0.2 * (checkGemNum(meteor) ?? 0) + 0.1 * getQualityBaseNum();
  return getFinalNum(Math.trunc(monster.maxHp * share), meteor);
}

/** Swaps the hit points with the missing ones. A gain also gives a shield, a loss hurts the enemy. */
function swapHp(): void {
  // Copied before data.hp is overwritten, since everything below compares the old values.
  const { hp, maxHp } = data;
  const lost = maxHp - hp;
  const times = getTimes(rainbow);
  data.hp = lost;
  // With 200 of 1000 hit points, one set and no wear, the player ends at 800 and gets a shield of
  // 600.
  if (lost > hp) {
    const shield = getFinalNum((lost - hp) * times, rainbow);
    data.shield += shield;
    addBattleLog(`你使用了彩虹魔术，恢复${lost - hp}生命值，并获得${shield}护盾`);
    return;
  }
  // With 800 of 1000 hit points and one set in a 完整 array, the loss of 600 becomes 600 * 0.2 * 3 =
  // 360.
  const harm = getFinalNum((hp - lost) * times * 0.2 * getQualityBaseNum(), rainbow);
  enemy().maxHp -= harm;
  addObjHp(enemy(), 0);
  addBattleLog(`你使用了彩虹魔术，损失了${hp - lost}生命值，并使${enemyName()}减少了${harm}生命上限`);
}

const tricks: Rows<ElementCfg> = {
  火焰魔术: {
    noSuck: true,
    gold: 0,
    text: `需要镶嵌【${tell(fire)}】。造成攻击力（包含武器）*(倍率加值+1)*最终效果的伤害，并使敌人燃烧品质基数*2回合，每回合受到同样的伤害。不可吸血。`,
    myAtk: getFire,
    preFunc: () => isReady(fire),
    atkAfter() {
      // The gems are still laid here, so getFire can count the sets. After magicOver it would find
      // none.
      afflict('燃烧', { num: getQualityBaseNum() * 2, harm: getFire() });
      magicOver();
    },
  },
  冰霜魔术: {
    noSuck: true,
    gold: 0,
    text: `需要镶嵌【${tell(frost)}】。造成攻击力（包含武器）*品质基数*0.3*最终效果的伤害，并使敌人冰冻倍率加值*2+2回合。不可吸血。`,
    // Here the quality alone sets the damage; further sets only lengthen the freeze below.
    myAtk: () => getFinalNum(Math.trunc(strike(getQualityBaseNum()) * 0.3), frost),
    preFunc: () => isReady(frost),
    atkAfter() {
      // One set freezes for 2 turns, three sets for 6.
      afflict('冰冻', { num: 2 * getTimes(frost) });
      magicOver();
    },
  },
  爆炸魔术: {
    noSuck: true,
    gold: 0,
    text: `需要镶嵌【${tell(blast)}】。造成攻击力（包含武器）*品质基数*(倍率加值+1)*最终效果的伤害，并使敌人眩晕(倍率加值+品质基数)*2回合。不可吸血。`,
    // Two sets in a 完整 array make this strike(6).
    myAtk: () => getFinalNum(strike(getQualityBaseNum() * getTimes(blast)), blast),
    preFunc: () => isReady(blast),
    atkAfter() {
      // For the same two sets in a 完整 array: (2 - 1 + 3) * 2 = 8 turns.
      afflict('眩晕', { num: (getTimes(blast) - 1 + getQualityBaseNum()) * 2 });
      magicOver();
    },
  },
  陨石魔术: {
    noSuck: true,
    gold: 0,
    text: `需要镶嵌【${tell(meteor)}】。造成敌人生命上限*(0.1+0.2*倍率加值+0.1*品质基数)*最终效果的伤害。不可吸血。`,
    myAtk: crash,
    preFunc: () => isReady(meteor),
    atkAfter: magicOver,
  },
  彩虹魔术: {
    battleUse: true,
    gold: 0,
    text: `需要镶嵌【${tell(rainbow)}】。当前生命值和已损失生命值互换。生命值增加时，获得增加量*(倍率加值+1)*最终效果的护盾；减少时，敌人的生命上限降低减少量*(倍率加值+1)*0.2*品质基数*最终效果。`,
    func() {
      if (!isReady(rainbow)) return false;
      // At exactly half, the swap would change nothing and still use up the gems.
      if (data.hp * 2 === data.maxHp) return refuse('当前血量和已损失血量相同时无法使用');
      // At full health nothing is missing, so the swap would leave the player with 0 hit points.
      if (data.hp >= data.maxHp) return refuse('满血时无法使用');
      swapHp();
      magicOver();
      return true;
    },
  },
  极光魔术: {
    battleUse: true,
    gold: 0,
    text: `需要镶嵌【${tell(aurora)}】。你和敌人的生命值互换：你的变为敌人的生命值（不超过你的生命上限）*最终效果，敌人的变为你的生命值*(2-最终效果)。之后自己眩晕10-倍率加值-品质基数回合。`,
    func() {
      if (!isReady(aurora)) return false;
      // Kept from before the swap, because the enemy's new value is worked out from it after
      // data.hp has changed.
      const { hp, maxHp } = data;
      data.hp = getFinalNum(Math.min(enemy().hp, maxHp), aurora);
      // What wear takes from the effect goes to the enemy: at half effect, 500 hit points become
      // 1000 - 250 = 750, without wear they stay 500.
      enemy().hp = hp * 2 - getFinalNum(hp, aurora);
      // One set in a 璀璨 array gives 11 - 1 - 6 = 4 turns. Enough sets bring it to 0 or below, and
      // then there is no stun.
      const turns = 11 - getTimes(aurora) - getQualityBaseNum();
      if (turns > 0) gain('眩晕', { num: turns });
      addBattleLog('你使用了极光魔术，双方生命值发生翻转');
      magicOver();
      return true;
    },
  },
};

/**
 * The status names built at the end have to stay in step with those that gain, getArray and
 * getLaid use. A changed name would make laid gems or an open array go unnoticed.
 */
export const magicians: RacePack = {
  races: {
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
      skills: magicianSkills,
      get: '背包中有五种颜色的璀璨宝石至少各100个时，使用任意一个璀璨的宝石，即可解锁',
    },
    '魔术师-光影': {
      attrPoint: 2,
      godRace: '魔术师-璀璨',
      text: '魔术师一次觉醒种族',
      skills: { ...magicianSkills, 彩虹魔术: stone('纤维', 1000) },
    },
    '魔术师-璀璨': {
      attrPoint: 2,
      text: '魔术师-光影二次觉醒种族',
      skills: { ...magicianSkills, 彩虹魔术: stone('纤维', 1000), 极光魔术: stone('纤维', 1000) },
    },
    '魔术师-塑能': {
      attrPoint: 2,
      godRace: '魔术师-掌控',
      text: '魔术师一次觉醒种族',
      skills: { ...magicianSkills, 爆炸魔术: stone('纤维') },
    },
    '魔术师-掌控': {
      attrPoint: 2,
      text: '魔术师-塑能二次觉醒种族',
      skills: { ...magicianSkills, 爆炸魔术: stone('纤维'), 陨石魔术: stone('纤维') },
    },
  },
  stones: { ...arrays, ...inlays, ...tricks },
  statuses: {
    ...getBatchItem(qualities, (quality) => ({
      [`${quality}阵`]: { ...buffLayers, text: `你展开了${quality}阵` },
    })),
    ...getBatchItem(colors, (color) => ({
      [`${color}宝石`]: { ...buffLayers, text: `你镶嵌了${color}宝石` },
    })),
  },
};
