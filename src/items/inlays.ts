import { data } from '../core/record';
import type { MonsterType } from '../monsters/types';
import { createPiece, getAtk, getHp } from './piece';
import type { DropEntry, ElementInstance, InlayValues } from './types';

const ranks: MonsterType[] = ['', '精英', '传说', '神话'];
/** The least that monsters of each rank drop. The most is always 1, so a lower number makes the drop rarer. */
type Rarity = [normal: number, elite: number, legend: number, myth: number];

interface Rune {
  name: string;
  sound: string;
  /** The lowest level of monsters that drop it. */
  level: number;
  values: InlayValues;
  least: Rarity;
}

/** The n-th rune has the number n. */
export const runes: Rune[] = [
  { name: 'la', sound: '拉', level: 1, values: { hp: 20 }, least: [-8, -3, 0, 1] },
  { name: 'ta', sound: '塔', level: 1, values: { endurance: 20 }, least: [-8, -3, 0, 1] },
  { name: 'bel', sound: '贝尔', level: 1, values: { atk: 2 }, least: [-8, -3, 0, 1] },
  { name: 'lu', sound: '鲁', level: 1, values: { def: 1 }, least: [-10, -5, -3, -1] },
  { name: 'fail', sound: '费尔', level: 1, values: { suck: 2 }, least: [-10, -5, -3, -1] },
  { name: 'xi', sound: '西', level: 11, values: { hp: 50 }, least: [-10, -5, -3, -1] },
  { name: 'ben', sound: '本', level: 11, values: { endurance: 50 }, least: [-15, -10, -5, -2] },
  { name: 'tin', sound: '汀', level: 11, values: { atk: 5 }, least: [-15, -10, -5, -2] },
  { name: 'hal', sound: '哈尔', level: 11, values: { def: 3 }, least: [-15, -10, -5, -2] },
  { name: 'fa', sound: '发', level: 11, values: { suck: 3 }, least: [-40, -30, -20, -3] },
  { name: 'at', sound: '艾特', level: 21, values: { hp: 100 }, least: [-50, -40, -30, -3] },
  { name: 'pol', sound: '波尔', level: 21, values: { endurance: 100 }, least: [-60, -50, -40, -4] },
  { name: 'lo', sound: '罗', level: 21, values: { atk: 8 }, least: [-80, -70, -60, -4] },
  { name: 'na', sound: '纳', level: 21, values: { def: 5 }, least: [-90, -80, -70, -5] },
  { name: 'pit', sound: '皮特', level: 21, values: { suck: 5 }, least: [-100, -90, -80, -6] },
  { name: 'cal', sound: '卡尔', level: 31, values: { hp: 200 }, least: [-120, -100, -80, -7] },
  { name: 'lin', sound: '琳', level: 31, values: { endurance: 200 }, least: [-150, -130, -110, -8] },
  { name: 'nir', sound: '尼尔', level: 31, values: { atk: 12 }, least: [-200, -180, -160, -9] },
  { name: 'luf', sound: '鲁夫', level: 31, values: { def: 8 }, least: [-300, -250, -200, -10] },
  { name: 'xia', sound: '夏', level: 31, values: { suck: 7 }, least: [-500, -400, -300, -15] },
  { name: 'bill', sound: '比尔', level: 41, values: { hp: 300 }, least: [-800, -600, -400, -15] },
  { name: 'jar', sound: '杰', level: 41, values: { endurance: 300 }, least: [-1000, -800, -600, -15] },
  { name: 'our', sound: '奥尔', level: 41, values: { atk: 18 }, least: [-1500, -1200, -900, -20] },
  { name: 'vin', sound: '文', level: 41, values: { def: 12 }, least: [-2000, -1500, -1000, -20] },
  { name: 'tel', sound: '特尔', level: 41, values: { suck: 10 }, least: [-2500, -2000, -1500, -20] },
  { name: 'co', sound: '克', level: 51, values: { hp: 500 }, least: [-3500, -3000, -2000, -25] },
  { name: 'fen', sound: '芬', level: 61, values: { endurance: 500 }, least: [-10000, -8000, -6000, -25] },
  { name: 'ur', sound: '乌尔', level: 71, values: { atk: 25 }, least: [-20000, -15000, -10000, -30] },
  { name: 'beta', sound: '贝塔', level: 81, values: { def: 16 }, least: [-50000, -40000, -30000, -40] },
  { name: 'tir', sound: '泰尔', level: 81, values: { suck: 12 }, least: [-100000, -80000, -60000, -50] },
  {
    name: 'mik',
    sound: '米克',
    level: 81,
    values: { noWear: true },
    least: [-500000, -400000, -300000, -60],
  },
];

/** The word before a gem's colour, with the level at which monsters begin to drop it. */
export const gemTiers: { name: string; level: number; least: Rarity }[] = [
  { name: '碎裂的', level: 1, least: [-50, -10, -5, -1] },
  { name: '裂开的', level: 11, least: [-200, -20, -10, -1] },
  { name: '完整的', level: 21, least: [-500, -30, -5, -1] },
  { name: '无瑕的', level: 31, least: [-2000, -40, -15, -1] },
  { name: '完美的', level: 41, least: [-10000, -50, -20, -1] },
  { name: '璀璨的', level: 51, least: [-50000, -60, -25, -1] },
];

/** Each colour gives one value, which grows with the tier. */
export const gemColors: { name: string; value: keyof InlayValues; nums: number[] }[] = [
  { name: '红宝石', value: 'hp', nums: [20, 50, 100, 200, 300, 500] },
  { name: '黄宝石', value: 'endurance', nums: [20, 50, 100, 200, 300, 500] },
  { name: '紫宝石', value: 'atk', nums: [2, 5, 8, 12, 18, 25] },
  { name: '绿宝石', value: 'def', nums: [1, 3, 5, 8, 12, 16] },
  { name: '橙色宝石', value: 'suck', nums: [2, 3, 5, 7, 10, 12] },
];

const eternalJewel = { name: '永恒珠宝', level: 1, least: [-10_000, -9000, -5000, -1000] as Rarity };

/** Runes, gems and jewels that monsters drop, in the order in which they are rolled. */
export const dropped = [
  ...runes,
  ...gemTiers.flatMap((tier) => gemColors.map((color) => ({ ...tier, name: tier.name + color.name }))),
  eternalJewel,
];

/** The five gems of a level's grade, as drops. */
export const getGemByLevel = (level: number): DropEntry[] =>
  gemTiers
    .filter((tier) => tier.level === level)
    .flatMap((tier) => gemColors.map(({ name }) => ({ name: tier.name + name, minNum: 1, maxNum: 1 })));

/** Runes and gems that a monster of that rank and level may drop. */
export function getMonsterRunes(type: MonsterType, level: number): DropEntry[] {
  if (data.dlcOriginal) return [];
  const rank = ranks.indexOf(type);
  return dropped
    .filter((inlay) => inlay.level <= level)
    .map(({ name, least }) => ({ name, minNum: least[rank], maxNum: 1 }));
}

/** How a tag changes the damage. */
export const getTagText = ({ atkTags }: Pick<ElementInstance, 'atkTags'>) =>
  atkTags.map(({ tag, rate }) => `对[${tag}]${rate < 0 ? '减少' : '增加'}${rate}倍伤害`).join('，');

/** What an inlay gives, a line for each value. */
export function getInlayText(name: string): string[] {
  const piece = createPiece({ name });
  const hp = getHp(piece);
  const atk = getAtk(piece);
  return [
    hp ? `HP+${hp}` : '',
    atk ? `攻击：${atk}` : '',
    piece.def ? `防御：${piece.def}` : '',
    piece.suck ? `吸血：${piece.suck}%` : '',
    piece.endurance ? `耐久度+${piece.endurance}` : '',
    piece.noWear ? '永不磨损' : '',
    getTagText(piece),
  ].filter(Boolean);
}

/** The bounds between which monsters of each rank drop an inlay, as a text. */
export const getOdds = ({ least }: { least: Rarity }): string =>
  ranks.map((rank, place) => `${rank || '普通'}(${least[place]}~1)`).join('，');

/** Ancient cores of that kind in a piece's sockets. */
export const countCores = ({ hole }: ElementInstance, kind: string) =>
  hole.filter((inlay) => inlay === `远古核心：${kind}`).length;
