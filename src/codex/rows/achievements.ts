/*
 * Builds the achievement rows: each pairs a text and an award with two closures, one that words
 * the progress and one that tells whether the goal is met. Most rows spread in the result of a
 * small goal builder, while a few spell both closures out because their text needs a special case.
 * The closures read the shared record when they are called, so progress is current without
 * rebuilding the rows. The race table is different: it is read while the rows are being built, so
 * it has to be filled before either exported function runs.
 */
import { initRaces } from '../../character/race';
import { conf, data, inBattle, isRace } from '../../core/record';
import { races } from '../../core/tables';
import { formatNumber, parseFloat2Fiexd } from '../../core/texts';
import type { AchievementCfg } from '../types';

/**
 * The part of a row that a builder supplies. Text, award and the optional own flag stay in the row
 * itself, and the spread completes it.
 */
type Goal = Pick<AchievementCfg, 'ask' | 'check'>;

/** A goal that is reached at a number. */
const reach = (label: string, count: () => number, needed: number): Goal => ({
  // The count isn't capped, so 250 kills against a goal of 100 read 250/100.
  ask: () => `${label}：${count()}/${needed}`,
  // Reaching the number exactly is enough. The needed value was fixed when the row was built,
  // while the count is taken anew.
  check: () => count() >= needed,
});

/** A goal that both the worn weapon and the worn armour have to meet. */
function wearBoth(label: string, fits: (slot: 'weapon' | 'armor') => boolean): Goal {
  // Number turns the test into 1 or 0, so a slot reads 1/1 when it fits and 0/1 when it doesn't.
  const line = (kind: string, slot: 'weapon' | 'armor') => `装备${label}的${kind}：${Number(fits(slot))}/1`;
  return {
    ask: () => `${line('武器', 'weapon')}\n${line('护甲', 'armor')}`,
    check: () => fits('weapon') && fits('armor'),
  };
}

/** A goal without a number: it is either reached or not. */
const happen = (ask: string, check: () => boolean): Goal => ({ ask: () => ask, check });

/**
 * Keys with a hyphen are left out: A, A-B and C count as 2. The result goes into a goal as its
 * needed number, so races added after the rows are built don't raise it.
 */
const countBaseRaces = () => [...races.keys()].filter((name) => !name.includes('-')).length;
/**
 * Both conditions must hold. As soon as a second world is in the list, the goal that uses this
 * reads as impossible and its check fails, whatever the level.
 */
const hasOnlySeenFirstWorld = () => data.order === 1 && data.worlds.length === 1;
/**
 * For display only. The product goes through the helper before it is cut, because a float product
 * such as 1.15 * 100 gives 114.99999999999999, which Math.trunc alone would turn into 114.
 */
const getReduction = () => Math.trunc(parseFloat2Fiexd(parseFloat2Fiexd(data.reduceHart) * 100));

/** Asked for once all races are filled in: one of these goals counts them. */
export const achievements = (): Record<string, AchievementCfg> => ({
  '我爱吃果冻！': {
    text: '软软的，弹弹的，还会自己跳进碗里。',
    award: { 草药膏: 10 },
    ...reach('击杀史莱姆', () => data.killedMonster.史莱姆 ?? 0, 100),
  },
  伐木工: {
    text: '森林记住了你的脚步声。',
    award: { 石斧: 1 },
    ...reach('采集树木', () => data.gathered.树木 ?? 0, 100),
  },
  祖传装备: {
    text: '爷爷用过，孙子还能接着用。',
    award: { '永恒珠宝(赠)': 1 },
    ...wearBoth('永不磨损', (slot) => Boolean(data[slot]?.noWear)),
  },
  十年生死两茫茫: {
    text: '十年过去，当初的营火早已冷透，你还在路上。',
    award: { 虚空行走: 1 },
    ask: () =>
      isRace('星灵') ? '星灵无法完成该成就' : `游戏时间的年份达到：${data.date.getUTCFullYear()}/1010`,
    // Repeats the race test of the text above, so that a race told it can't finish this doesn't
    // get it through the year alone.
    check: () => !isRace('星灵') && data.date.getUTCFullYear() >= 1010,
  },
  神话猎人: {
    text: '传说里它们不可战胜，传说需要改一改了。',
    award: { 神性结晶: 5 },
    ...reach('击杀神话生物种类', () => data.killedMyth.length, 10),
  },
  生物学家: {
    text: '你的研究方法十分直接。',
    award: { 灵魂追猎: 1 },
    ...reach('击杀怪物种类', () => Object.keys(data.killedMonster).length, 100),
  },
  '你不要过来啊！': {
    text: '腿在跑，心在跑，就是人没跑掉。',
    award: { 短程传送卷轴: 3 },
    ...happen('在一场战斗中逃跑失败10次', () => (data.battleMonster?.runFail ?? 0) >= 10),
  },
  这游戏真简单: {
    text: '换一副身体，再走一遍。',
    award: { 种族周目点数券: 10 },
    ...reach(
      '至少达到2周目的种族数量',
      () => Object.values(conf.raceMaxOrder).filter((order) => order > 1).length,
      10,
    ),
  },
  女神舔狗宁有种乎: {
    text: '她什么都没说，你什么都给了。',
    award: { 水之女神回城卷: 10 },
    ...reach('水之女神神眷达到', () => data.deitys.水之女神?.godFavor ?? 0, 10_000),
  },
  肝穿孔: {
    text: '装备上的孔，每一个都是熬夜熬出来的。',
    award: { 万能武器打孔石: 3, 万能护甲打孔石: 3 },
    ...wearBoth('12孔', (slot) => (data[slot]?.hole.length ?? 0) >= 12),
  },
  强迫症: {
    text: '列表里有一个灰的，就睡不着觉。',
    award: { 种族周目点数券: 1 },
    ...reach('解锁种族数', () => conf.races.length, countBaseRaces() - initRaces.length),
  },
  破甲: {
    text: '它的盔甲现在只会碍事。',
    award: { '技能石：荒芜大地': 10 },
    ...happen('在战斗中让怪物防御降低到-1000', () => (data.battleMonster?.def ?? 0) <= -1000),
  },
  钓鱼翁: {
    text: '鱼不重要，重要的是坐着。',
    award: { 鱼竿: 1 },
    ...reach('钓鱼', () => data.gathered.鱼群 ?? 0, 100),
  },
  鸭梨山大: {
    text: '能背多少，就会背多少。',
    award: { 皮包: 1 },
    ...reach('负重上限', () => data.maxWeight, 1000),
  },
  背包不够用啊: {
    text: '好东西总是一来就来一堆。',
    award: { 神力背包: 1 },
    own: true,
    ...reach('幸运值', () => data.luck, 20),
  },
  哥布林杀手: {
    text: '第一颗最难下咽，后来就习惯了。',
    award: { 哥布林心脉精华: 5 },
    ...reach('吃100个哥布林之心', () => data.eatGoblinHart, 100),
  },
  '哈哈，我通关了': {
    text: '这座岛已经没有对手，至于岛外面，等会儿再说。',
    award: { 水晶球: 1 },
    ask: () =>
      `在一周目，且没去过图二的情况下升到30级：${hasOnlySeenFirstWorld() ? data.level : '无法完成'}/30`,
    check: () => hasOnlySeenFirstWorld() && data.level >= 30,
  },
  老古董: {
    text: '修它的钱够买一百件新的，可是新的没有故事。',
    award: { 虚空粉尘: 10_000 },
    ...reach('修理1次消耗粉尘数量在一百万以上的装备', () => data.maxUseVoidDust, 1_000_000),
  },
  我对钱没有兴趣: {
    text: '它只是背包里最不占地方的东西。',
    award: { 金锭: 10 },
    ask: () => `持有一亿金币：${formatNumber(data.gold)}/100000000`,
    // Compares the raw number; the formatted one above is a text for reading.
    check: () => data.gold >= 100_000_000,
  },
  灵魂吸引: {
    text: '铲子碰到了什么，它也碰到了你。',
    award: { 神秘印记: 1 },
    ...happen('灵魂沾染上神秘的力量（隐藏成就，完成方式自行探索）', () => data.hasSoul),
  },
  入侵者: {
    text: '居民们开始用你的名字吓唬孩子。',
    award: { 我既是正义: 1 },
    ...reach('拥有1000罪恶值', () => data.evil, 1000),
  },
  金刚不坏: {
    text: '打你的人，手比你疼。',
    award: { 先生的外套: 1 },
    ask: () => `在非战斗中时拥有120%减伤：${getReduction()}%`,
    // The reduction is a fraction, so 1.2 means 120%. The text shows the percentage during a
    // battle too, and may read 120% while this is still false.
    check: () => !inBattle() && data.reduceHart >= 1.2,
  },
  欧皇: {
    text: '铁匠铺里一片安静，所有人都在看你的手。',
    award: { 幸运卷轴: 1 },
    ...happen(
      '不靠幸运卷轴的效果，锻造出一件至少拥有[攻击/防御/血量/吸血]中3个属性，且全属性波动都是最大值的装备',
      () => data.isOuHuang,
    ),
  },
  非酋: {
    text: '能倒霉得这么整齐，也是一种本事。',
    award: { 幸运卷轴: 1 },
    ...happen(
      '锻造出一件至少拥有[攻击/防御/血量/吸血]中3个属性，且全属性波动都是最小值的装备',
      () => data.isFeiQiu,
    ),
  },
});

/** An achievement for each race that can reach a second playthrough. */
export function racePaths(): Record<string, AchievementCfg> {
  // Hyphenated keys, challenge races and the tutorial race get no path. The names are gathered at
  // the time of the call.
  const names = [...races.keys()].filter(
    (name) => !name.includes('-') && !races.row(name).challenge && name !== '教学种族',
  );
  // A race without an entry counts as 0, and an entry of 1 is not enough: the goal is met from 2
  // on.
  const path = (race: string): AchievementCfg => ({
    text: `${race}走完了自己的第一段路`,
    award: { 种族周目点数券: 1 },
    ...happen(`${race}通关一次`, () => (conf.raceMaxOrder[race] ?? 0) > 1),
  });
  return Object.fromEntries(names.map((name) => [`${name}之路`, path(name)]));
}
