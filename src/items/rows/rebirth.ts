/*
 * Holds the items that change what the player is: race changes, awakenings, race unlocks and
 * revival marks. The race-changing functions check and ask first, then take the new race, start
 * the level over and call initAttr once race and level are settled. A result of true spends the
 * item and false keeps it, so a cancelled question costs nothing. The flag dcrRaceFlag ties two of
 * the items together: awakenAgain sets it and turnBack reads it.
 */
import { initAttr } from '../../character/attributes';
import { changePoints } from '../../character/level';
import { firstAwakenings, raceRow, unlockRace } from '../../character/race';
import { getBatchItem } from '../../core/builders';
import { host } from '../../core/host';
import { refuse, says, winMsg } from '../../core/messages';
import { data, diff, isRace } from '../../core/record';
import { close } from '../../core/screen';
import { type Rows, races } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { marksWork, mayReplaceMark, setReviveMark } from '../../death/revival';
import { loseEnchantments } from '../../races/ancestors';
import {
  changeCost,
  checkRaceOnceAwaken,
  openRebirth,
  startOver,
  talentAwakening,
  tellStartOver,
} from '../../races/awakening';
import { takeRace, tellDesignLoss } from '../../races/transcend';
import { useSagesStone } from '../../start/playthrough';
import { addItem } from '../bag';
import { decline } from '../effects';
import { getWorn, putAllOn, takeAllOff, takeOff } from '../equip';
import type { ElementCfg } from '../types';

/** Back to the base race, at the level where this playthrough began. */
function turnBack(): boolean {
  // The question stands before the first change, since nothing here can be undone after the gear
  // comes off.
  if (!host.confirm('是否确认使用扭曲怀表？')) return false;
  takeAllOff();
  // On 扩展难度 awakenAgain sets dcrRaceFlag but then refuses the awakening, so the race is still
  // 断肠人-独竹 there; on other difficulties the name looked for is 断肠人-黑邪.
  const lover = diff === '扩展难度' ? '断肠人-独竹' : '断肠人-黑邪';
  if (data.dcrRaceFlag && data.race.name === lover) {
    data.dcrNqhbFlag = true;
    says('鸳……等我');
  }
  // The enchantments and the onLeaveRace hook belong to the race being left, so both are dealt
  // with before takeRace replaces it. The hook is optional.
  loseEnchantments();
  raceRow().onLeaveRace?.();
  takeRace(getFirstName(data.race.name));
  startOver();
  initAttr();
  return true;
}

export const timeItems: Rows<ElementCfg> = {
  扭曲怀表: {
    canUse: true,
    quality: 2,
    voidDust: 100,
    gold: 500,
    text: '脱下所有装备，变回未觉醒的基础种族，失去先祖附魔，等级回到当前周目的最低等级，经验清零，洗点',
    func: turnBack,
  },
  贤者之石: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '结束当前周目，带着角色前往下一个周目：世界、家和仓库重新开始，怪物提升90级。背包重量不能超过种族的初始负重，无重量的物品按1计算；贤者之石、神恩口袋、神力精华和弑神之证无法带走。没有花完的种族周目点数会作废，再按到达过2周目的种族数量重新发放。砾舟使用后从1级重生，失去背包和装备，并永久获得5点属性点。不能在副本中使用',
    func: useSagesStone,
  },
};

/**
 * The second argument may be left out whole or in part: news then falls back to the standard
 * message and more does nothing. Rows that spread the result can override single fields after it,
 * as 影魔传说 does with its prices.
 */
const unlocking = (
  race: string,
  { news = `恭喜你解锁了${race}种族！`, more = () => {} } = {},
): Partial<ElementCfg> => ({
  canUse: true,
  quality: 4,
  voidDust: 1000,
  gold: 5000,
  text: `使用后解锁${race}种族`,
  func() {
    // unlockRace gives a false result for a race that is already unlocked; the refusal then keeps
    // the scroll, and more is not run.
    if (!unlockRace(race, news)) return refuse(`你已经解锁${race}种族！`);
    more();
    return true;
  },
});

function evolve(): boolean {
  if (data.order > 1) return refuse('该物品只能在1周目使用');
  if (!isRace('史莱姆')) return refuse('只有史莱姆能使用');
  const question = `是否确认使用史莱姆进化石？${tellStartOver('神性史莱姆')}，${changeCost}${tellDesignLoss('神性史莱姆')}`;
  if (!host.confirm(question)) return false;
  // Remembers the gear before takeAllOff empties the slots; putAllOn needs this list after the
  // race has changed.
  const worn = getWorn();
  takeAllOff();
  takeRace('神性史莱姆');
  races.row('神性史莱姆').onCreate?.();
  // The gear goes back on before startOver resets the level, so keep these two in this order.
  putAllOn(worn);
  startOver();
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
    ...unlocking('神性史莱姆', {
      // Runs with the first unlock only, so a second 进化刻印 is refused and brings no second stone.
      more() {
        data.hasSlmjhs = true;
        addItem('史莱姆进化石');
      },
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
  影魔传说: { ...unlocking('影魔', { news: '使用后解锁影魔种族' }), voidDust: 50, gold: 250 },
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
      // The use hands over to checkRaceOnceAwaken, and its result decides whether the item is
      // spent.
      func: () => checkRaceOnceAwaken(race),
    },
  }));

/**
 * Works through level, race and difficulty in turn. The story of 断肠人-独竹 sits between the last two,
 * so it is told once even on 扩展难度, where the item is then refused and kept.
 */
function awakenAgain(): boolean {
  if (data.level < 90) return refuse('至少90级才可以使用！');
  const { godRace } = raceRow();
  // A row can say in two ways that there is no second awakening: by having no godRace or by
  // holding '-1'.
  if (!godRace || godRace === '-1') return refuse('该种族无法二次觉醒！');
  // He learns how his love ended even where he can't awaken.
  if (data.race.name === '断肠人-独竹' && !data.dcrRaceFlag) {
    says(
      '神灵之力抚平了泷的灵魂。他想起了与鸳共度的一生，也终于明白，鸳的灵魂早已破灭。泷疯了，心中只剩下最后一个执念。',
    );
    // Keeps the tale from being told again, and lets turnBack recognise a player who has heard it.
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
    func: awakenAgain,
  },
};

/**
 * The unlocks come first and their results are ignored, so even a use that is refused further down
 * leaves the races unlocked. Any mark already set blocks this one, whereas bearCross and 世界庇佑 ask
 * mayReplaceMark instead.
 */
function bindSoul(race: '亡灵族' | '巫妖'): boolean {
  unlockRace('亡灵族', '恭喜你解锁了亡灵族！');
  unlockRace(race, `恭喜你解锁了${race}！`);
  if (data.order > 1) return refuse('该物品只能在1周目使用。');
  if (data.bind) return refuse('你已经设置了复活标记了。');
  if (isRace('亡灵族', '巫妖', '机械族')) return refuse('亡灵族、巫妖和机械族无法设置灵魂标记。');
  if (!marksWork()) return false;
  if (!host.confirm('严重警告！请确保你已经仔细阅读了该物品的说明！是否确认使用？')) return false;
  setReviveMark(race);
  winMsg('设置灵魂标记成功！');
  return true;
}

/** Sets the revival mark of the gods. If it is set already, gives back a lost attribute point instead. */
function bearCross(): boolean {
  // With lost points to mend, the cross has a use even where marks do not work, so marksWork is
  // asked only when consumePoint is 0 or less.
  if (data.consumePoint <= 0 && !marksWork()) return false;
  // Sets the mark unless the player has it already or dlcHandSave is on; in those two cases the
  // cross can only mend.
  if (data.bind?.race !== '神力庇佑' && !data.dlcHandSave) {
    if (!mayReplaceMark('神力庇佑')) return false;
    setReviveMark('神力庇佑');
    winMsg('重生十字章使用成功，你受到了神力的庇护！');
    return true;
  }
  if (data.consumePoint <= 0) return decline('你已有神力的庇护，且身上没有暗伤，不需要使用重生十字章');
  winMsg(
    `重生十字章使用成功，${data.dlcHandSave ? '' : '你已有神力的庇护，'}神力恢复了你的暗伤，你获得1点额外属性点！`,
  );
  // One cross gives one point however many are lost: with consumePoint at 3, two more crosses are
  // needed.
  return changePoints(1);
}

function becomeLich(): boolean {
  if (data.race.name !== '亡灵族') return refuse('只有亡灵族能转化为巫妖');
  const question = `是否确认使用巫妖生态研究笔记？${tellStartOver('巫妖', 1)}，${changeCost}${tellDesignLoss('巫妖')}`;
  if (!host.confirm(question)) return false;
  takeRace('巫妖');
  // Starts at level 1 outright, where evolve and turnBack leave the level to the default of
  // startOver.
  startOver(1);
  // A lich made by this item also receives the things listed in initItems of the 巫妖 row.
  for (const { name, num } of races.row('巫妖').initItems) addItem(name, num);
  initAttr();
  winMsg('恭喜你通过自己的研究转化成了巫妖！');
  data.changeRace = true;
  unlockRace('巫妖', '恭喜你解锁了巫妖！');
  return true;
}

/** Marks that revive the player, and what else begins a life anew. */
export const rebirthMarks: Rows<ElementCfg> = {
  超级转生卷轴: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '选择一个已解锁的种族，从1级重新开始，保留背包中的物品；只能在1周目使用，挑战种族无法使用',
    func() {
      if (data.order > 1) return refuse('该物品只能在1周目使用');
      if (data.race.challenge) return refuse('挑战种族无法使用');
      // The window takes the scroll when a race is chosen.
      openRebirth({ byScroll: true });
      close('item-use-win');
      return false;
    },
  },
  世界庇佑: {
    canUse: true,
    voidDust: 0,
    text: '设置复活标记：死亡时消耗3点属性点原地复活，被世界BOSS杀死则不消耗；挑战种族会失去一切。新人难度和简单难度不用它也会复活，失去的属性点更少',
    // The checks go from general to particular: whether marks work at all, whether this very mark
    // is set, and whether another one may be given up for it.
    func() {
      if (!marksWork()) return false;
      if (data.bind?.race === '世界庇佑') return decline('你已经准备好窃取世界之力了');
      if (!mayReplaceMark('世界庇佑')) return false;
      setReviveMark('世界庇佑');
      winMsg('世界庇佑使用成功，你已经准备好窃取世界之力了！');
      return true;
    },
  },
  时光砂砾: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '等级回到当前周目的最低等级，经验清零，洗点，并脱下武器和护甲',
    func() {
      if (!host.confirm(`是否确认使用时光砂砾？${tellStartOver()}`)) return false;
      // Only these two slots are emptied; 扭曲怀表 takes off everything.
      takeOff('weapon');
      takeOff('armor');
      startOver();
      initAttr();
      return true;
    },
  },
  '灵魂标记：亡灵族': {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '设置复活标记：死亡后在标记处以1级亡灵族重生，背包中的所有物品都会消失，此后无法使用登神长阶和超脱之门；只能在1周目使用，亡灵族、巫妖和机械族无法使用',
    func: () => bindSoul('亡灵族'),
  },
  '灵魂标记：巫妖': {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '设置复活标记：死亡后在标记处以1级巫妖重生，背包中的所有物品都会消失，此后无法使用登神长阶和超脱之门；只能在1周目使用，亡灵族、巫妖和机械族无法使用',
    func: () => bindSoul('巫妖'),
  },
  巫妖生态研究笔记: {
    canUse: true,
    quality: 4,
    voidDust: 1000,
    gold: 5000,
    text: '只有亡灵族可以使用，使用后变为1级巫妖，此后无法登神，也无法超脱',
    func: becomeLich,
  },
  重生十字章: {
    canUse: true,
    voidDust: 40000,
    gold: 200000,
    text: '设置复活标记：死亡时受到神力庇佑，原地复活；已有神力庇佑时，改为恢复1点因暗伤失去的属性点',
    func: bearCross,
  },
  潮湿的爆炸物: {
    ...unlocking('地精'),
    quality: 0,
    gold: 1000,
    // It goes off either way.
    func() {
      // Replaces the func spread in from unlocking, which would refuse a second time; here the
      // result of unlockRace has no say.
      unlockRace('地精', '恭喜你解锁了地精！');
      return true;
    },
  },
};
