/*
 * Items that change what the player is: world power, race unlocks, awakenings, and the way back to
 * a base race or on to the next playthrough. Many rows come from batch builders that derive the
 * item name from a level, a point value or a race, so the names are keys that other code relies
 * on. The race-changing handlers check and confirm first, then take equipment off, replace
 * `data.race`, reset level and experience, and recompute attributes. `whyNever` gives a reason why
 * an item is of no use to this character, or a falsy value when there is none.
 */
import { initAttr } from '../../character/attributes';
import { createRace, firstAwakenings, raceRow, unlockRace } from '../../character/race';
import { getBatchItem } from '../../core/builders';
import { host } from '../../core/host';
import { refuse, says, winMsg } from '../../core/messages';
import { data, diff, getMinLevel, isRace } from '../../core/record';
import { type Rows, races } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { loseEnchantments, tellEnchantmentLoss } from '../../races/ancestors';
import { changeCost, checkRaceOnceAwaken, talentAwakening, whyNoAwakening } from '../../races/awakening';
import { setSuperRace } from '../../races/transcend';
import { useSagesStone } from '../../start/playthrough';
import { addItem, reduceItemById } from '../bag';
import { getWorn, putAllOn, takeAllOff } from '../equip';
import type { ElementCfg, ElementInstance } from '../types';

/**
 * Used both to build the item names and to cut the points out of them again, so the number has to
 * follow it directly.
 */
const worldPowerName = '世界之力：';

/**
 * `own` is spread last and so replaces any default, which is how the universal stones get their
 * own price and text. Using a stone from the bag is refused, since it only works in the socket
 * puncher.
 */
const punchStone = (piece: string, own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  quality: 4,
  voidDust: 1000,
  gold: 5000,
  text: `可以在装备打孔器给${piece}增加1个孔，给不大于打孔石等级的装备打孔100%成功，打孔的装备每比打孔石高1级，成功率降低3%，用打孔石增加的孔数最多可以增加到9个。在1周目以上，打孔石的判定等级会默认加上【（周目-1）*90】，即10级打孔石在2周目可以认为是100级打孔石，在3周目认为是190级打孔石，以此类推`,
  func: () => refuse('请在装备打孔器使用'),
  ...own,
});
const universalStone = (piece: string) =>
  punchStone(piece, {
    voidDust: 10000,
    gold: 2000,
    text: `只能从藏宝图的宝藏和成就中获得，可以在装备打孔器给${piece}增加1个孔，最多可以增加到12个`,
  });

/** Stones that punch sockets; `items/sockets` finds them by these names. */
export const punchStones: Rows<ElementCfg> = {
  ...getBatchItem([10, 20, 30, 40, 50, 60, 70, 80, 90], (level) => ({
    [`${level}级武器打孔石`]: punchStone('武器', {}),
    [`${level}级护甲打孔石`]: punchStone('护甲', {}),
  })),
  万能武器打孔石: universalStone('武器'),
  万能护甲打孔石: universalStone('护甲'),
};

/** Turns all world power in the bag into points. One unit of the used entry is left for the use itself to spend. */
function absorbWorldPower(used: ElementInstance): true {
  let sum = 0;
  // The filter makes a new array, so removing entries inside the loop does not disturb the
  // iteration.
  for (const { id, name, quantity } of data.bag.filter((piece) => piece.name.startsWith(worldPowerName))) {
    // `parseInt` stops at the first character that is not a digit, so `4点` reads as 4. Three of
    // those and one `16点` add up to 28 points.
    sum += Number.parseInt(name.slice(worldPowerName.length), 10) * quantity;
    // If the used entry has 3 units, 2 are removed here and the last one is spent by the use. With
    // a single unit nothing is left to take, hence the check for zero.
    const taken = id === used.id ? quantity - 1 : quantity;
    if (taken) reduceItemById(id, taken);
  }
  data.worldPower += sum;
  winMsg(`获得${sum}点世界之力`);
  return true;
}

export const worldPower: Rows<ElementCfg> = getBatchItem<Partial<ElementCfg>>(
  [1, 2, 4, 8, 16, 32, 64, 128, 256],
  (points) => ({
    [`${worldPowerName}${points}点`]: {
      canUse: true,
      quality: 4,
      voidDust: 1000,
      gold: 5000,
      text: '使用时，会自动用掉背包中所有的世界之力，并且获得对应的世界之力点数',
      whyNever: () => data.dlcOriginal && '原初体验中没有流浪商人，世界之力点数无处可用',
      func: absorbWorldPower,
    },
  }),
);

/** Back to the base race, at the level where this playthrough began. */
function turnBack(): boolean {
  // The base name is taken from the current race first, because the question shows it and the race
  // is replaced further down.
  const base = getFirstName(data.race.name);
  const question = `是否确认使用扭曲怀表？你会变为${getMinLevel()}级${base}，经验清零${tellEnchantmentLoss()}`;
  if (!host.confirm(question)) return false;
  takeAllOff();
  const lover = diff === '扩展难度' ? '断肠人-独竹' : '断肠人-黑邪';
  // This must look at the old race, so it comes before the reassignment. The name that counts
  // depends on the difficulty, and the scene needs `dcrRaceFlag`, which `awakenAgain` sets.
  if (data.dcrRaceFlag && data.race.name === lover) {
    data.dcrNqhbFlag = true;
    says('鸳……等我');
  }
  loseEnchantments();
  // The old race's leaving hook runs while `data.race` still names that race.
  raceRow().onLeaveRace?.();
  data.race = createRace(base);
  setSuperRace();
  data.level = getMinLevel();
  data.exp = 0;
  // Attributes are recomputed last, once race, level and experience have their new values.
  initAttr();
  return true;
}

export const timeItems: Rows<ElementCfg> = {
  次元移动: {
    canUse: true,
    quality: 2,
    voidDust: 100,
    gold: 500,
    text: '使用后不会被怪物主动攻击，当进行采集或者触发战斗时失效',
    func() {
      data.safeRun = true;
      return true;
    },
  },
  扭曲怀表: {
    canUse: true,
    quality: 2,
    voidDust: 100,
    gold: 500,
    text: '脱下所有装备，变回未觉醒的基础种族，等级回到当前周目的最低等级，经验清零，洗点',
    func: turnBack,
  },
  贤者之石: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '结束当前周目，带着角色前往下一个周目：世界、家和仓库重新开始，怪物提升90级。背包重量不能超过种族的初始负重，无重量的物品按1计算；贤者之石、神恩口袋、神力精华和弑神之证无法带走。没有花完的种族周目点数会作废，再按到达过2周目的种族数量重新发放。砾舟使用后从当前周目的最低等级重生，失去背包和装备，并永久获得5点属性点。不能在副本中使用',
    func: useSagesStone,
  },
};

const unlocking = (
  race: string,
  news = `恭喜你解锁了${race}种族！`,
  more = () => {},
): Partial<ElementCfg> => ({
  canUse: true,
  quality: 4,
  voidDust: 1000,
  gold: 5000,
  text: `使用后解锁${race}种族`,
  func() {
    // `unlockRace` does the unlocking and its result tells whether anything was new. `more` runs
    // only after a success, so a repeated use cannot hand out its extras again.
    if (!unlockRace(race, news)) return refuse(`你已经解锁${race}种族！`);
    more();
    return true;
  },
});

function evolve(): boolean {
  if (data.order > 1) return refuse('该物品只能在1周目使用');
  if (!isRace('史莱姆')) return refuse('只有史莱姆能使用');
  const question = `是否确认使用史莱姆进化石？你会变为1级神性史莱姆，经验清零，${changeCost}`;
  if (!host.confirm(question)) return false;
  // The worn pieces are remembered before they come off, so that the same set can be put back on
  // once the new race is in place. `turnBack` leaves them off instead.
  const worn = getWorn();
  takeAllOff();
  data.race = createRace('神性史莱姆');
  setSuperRace(false, true);
  races.row('神性史莱姆').onCreate?.();
  putAllOn(worn);
  data.exp = 0;
  data.level = 1;
  data.changeRace = true;
  initAttr();
  winMsg('你变成神性史莱姆了！');
  return true;
}

export const rebirthItems: Rows<ElementCfg> = {
  巨龙血脉: { voidDust: 20000, gold: 100000, text: '巨龙的血脉，制造材料' },
  神血: { voidDust: 1000, gold: 5000, text: '神灵的血，制造材料，也可以在神殿购买' },
  '转生卷轴：巨龙': unlocking('巨龙'),
  '转生卷轴：水之神裔': unlocking('水之神裔'),
  '转生卷轴：狩猎神裔': unlocking('狩猎神裔'),
  进化刻印: {
    ...unlocking('神性史莱姆', undefined, () => {
      // Runs through `more`, so the flag and the stone come only with the first unlock.
      data.hasSlmjhs = true;
      addItem('史莱姆进化石');
    }),
    text: '使用后解锁神性史莱姆种族，并获得1个史莱姆进化石',
  },
  史莱姆进化石: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '史莱姆使用后变为1级神性史莱姆，此后无法登神，也无法超脱；只能在1周目使用',
    func: evolve,
  },
  影魔传说: { ...unlocking('影魔'), voidDust: 50, gold: 250 },
};

/** One item for each first awakening, under the race's own name. */
export const awakeningItems = (): Rows<ElementCfg> =>
  getBatchItem<Partial<ElementCfg>>(firstAwakenings(), (race) => ({
    [race]: {
      canUse: true,
      quality: 4,
      voidDust: 1000,
      gold: 5000,
      text: `${getFirstName(race)}觉醒道具，至少60级才可以使用，使用后觉醒天赋，变为${race}，并自动进行一次洗点。`,
      whyNever: whyNoAwakening,
      func: () => checkRaceOnceAwaken(race),
    },
  }));

/** On 扩展难度 it only ends the story of 独竹. */
function whyNoSecondAwakening() {
  // The story counts as open only until `dcrRaceFlag` is set. On 扩展难度 an open story is the one
  // thing that lifts the difficulty's own objection; a reason from `whyNoAwakening` still takes
  // precedence.
  const hasStory = data.race.name === '断肠人-独竹' && !data.dcrRaceFlag;
  return whyNoAwakening() || (diff === '扩展难度' && !hasStory && '扩展难度无法二次觉醒！');
}

function awakenAgain(): boolean {
  if (data.level < 90) return refuse('至少90级才可以使用！');
  const { godRace } = raceRow();
  // A missing `godRace` and the value `-1` both mean that the race has no second awakening.
  if (!godRace || godRace === '-1') return refuse('该种族无法二次觉醒！');
  if (data.race.name === '断肠人-独竹' && !data.dcrRaceFlag) {
    says(
      '神灵之力抚平了泷的灵魂。他想起了与鸳共度的一生，也终于明白，鸳的灵魂早已破灭。泷疯了，心中只剩下最后一个执念。',
    );
    // The story is told and the flag set before the difficulty check, so on 扩展难度 the scene still
    // plays although the awakening itself is then refused.
    data.dcrRaceFlag = true;
  }
  if (diff === '扩展难度') return refuse('扩展难度无法二次觉醒！');
  talentAwakening(godRace);
  winMsg('恭喜你完成了二次觉醒！');
  return true;
}

export const godPower: Rows<ElementCfg> = {
  神灵之力: {
    canUse: true,
    quality: 4,
    voidDust: 1000,
    gold: 5000,
    text: '已觉醒的种族在90级以上使用，完成二次觉醒；扩展难度无法使用',
    whyNever: whyNoSecondAwakening,
    func: awakenAgain,
  },
};
