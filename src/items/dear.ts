import { raceRow } from '../character/race';
import { host } from '../core/host';
import { agrees } from '../core/messages';
import { data } from '../core/record';
import { elementalRecipes, elementCfgs, recipes } from '../core/tables';
import { distinct } from '../core/texts';
import { isEquipment, isInSet, isWorn } from './equip';
import { createPiece, getShowName, isSkillStone } from './piece';
import { isAlwaysTop, qualityAttr } from './quality';
import type { ElementInstance } from './types';

const legendary = 3;
/** In gold. From here on it is a pity to get less for a piece than a sale would pay. */
const costly = 50_000;
/** Sockets that few pieces have, and that long rune words need. */
const manySockets = 6;

/** Whether the player may give that very piece away for good: throw it away, sell it, melt it down. */
export const canLose = (piece: ElementInstance): boolean => !piece.isLock && !isWorn(piece);

/** Whether a piece may go with others, or by itself, though the player didn't choose that very one. */
export const isSpare = (piece: ElementInstance): boolean => !piece.isLock && !isInSet(piece);

/** Whether the player named a piece. Names that the game gives contain that of its row, but for those of bows. */
const isRenamed = (piece: ElementInstance): boolean =>
  isEquipment(piece) &&
  !isSkillStone(piece) &&
  !piece.isBow &&
  !getShowName(piece).includes(piece.name.replace('坐骑：', ''));

/** Whether a piece can bear a long rune word, which only plain ones can. */
export const isRuneBase = ({ quality, hole }: ElementInstance): boolean =>
  !quality && hole.length >= manySockets;

const pick = (table: [condition: unknown, words: string][]): string[] =>
  table.flatMap(([condition, words]) => (condition ? words : []));

/** What the player has made of a piece, in words: a new one has nothing of it. */
const getWork = (piece: ElementInstance): string[] =>
  pick([
    [piece.enhancements, '附过魔'],
    [piece.warpSmelter?.length, '有扭曲词条'],
    [piece.temperNum || piece.temperAttr, '锤炼过'],
    // Rewards of achievements bear the mark, too, so that they stay out of the inlay store.
    [piece.washing && (piece.isWeapon || piece.isArmor), '洗涤过'],
    [piece.zjtc || piece.ayfj, '强化过'],
    [piece.noWear && !elementCfgs.row(piece.name).noWear, '永不磨损'],
    [isRenamed(piece), '改过名'],
  ]);

/** What makes a piece dear, in words; nothing for those that a forge gives by the dozen. */
const getMerits = (piece: ElementInstance): string[] => [
  ...pick([
    [piece.quality >= legendary, `${qualityAttr[piece.quality].name}品质`],
    // Nothing special where all are.
    [piece.jp && !isAlwaysTop(piece), '极品'],
    [
      piece.hole.length >= manySockets && piece.hole.length > elementCfgs.row(piece.name).hole,
      `${piece.hole.length}孔`,
    ],
    [piece.hole.some(Boolean), '有镶嵌物'],
    // Few residents ever have one. What is worth no dust has lost its effect.
    [piece.isAmulet && piece.voidDust > 0, '带在背包中就有效'],
    [piece.yzd, '装着会裂开的炸药'],
    [piece.roleId && piece.roleId === data.edu?.id, `是${data.edu?.name}亲手做的`],
  ]),
  ...getWork(piece),
];

/**
 * What it costs in gold to buy what a piece is made of, however many steps that takes; 0 if it can't be made. `products`
 * are what it is bought for: machines make cores of shards and shards of cores.
 */
function getMaterialWorth(name: string, products: string[] = []): number {
  // The table learns the race's own recipes only when the player opens it.
  const recipe = raceRow().recipes[name] ?? recipes.get(name);
  if (!recipe || products.includes(name)) return 0;
  const prices = Object.entries(recipe.items).map(
    ([material, need]) => getWorth(material, [...products, name]) * need,
  );
  return Math.trunc(prices.reduce((sum, price) => sum + price, 0) / recipe.getNum);
}

const getWorth = (name: string, products?: string[]): number =>
  Math.max(elementCfgs.row(name).gold, getMaterialWorth(name, products));

/** Whether a piece is a reward or a find that nobody can make, and on which no machine or element puts a value. */
function isSingular(piece: ElementInstance): boolean {
  const { name, isWeapon, isArmor, isAmulet } = piece;
  const { voidDust, elemental } = elementCfgs.row(name);
  const isMade = recipes.has(name) || elementalRecipes.has(name) || isSkillStone(piece);
  return !(voidDust || elemental || isMade || isWeapon || isArmor || isAmulet);
}

/** Whether a piece is dearer than others of its name: who marks that name as rubbish doesn't mean this one. */
export function isBetterThanItsKind(piece: ElementInstance): boolean {
  const usual = getMerits(createPiece({ name: piece.name }));
  return getMerits(piece).some((merit) => !usual.includes(merit));
}

export const isDear = (piece: ElementInstance): boolean =>
  getWorth(piece.name) >= costly || isSingular(piece) || getMerits(piece).length > 0;

/** Names the dear ones among pieces that go together; empty if there are none. */
export function nameDear(pieces: ElementInstance[]): string {
  const names = distinct(pieces.filter(isDear).map((piece) => `[${getShowName(piece)}]`));
  return names.slice(0, 3).join('、') + (names.length > 3 ? `等${names.length}种` : '');
}

/** Asks before a dear piece is gone for good; true at once for all others. */
export function mayPartWith(
  piece: ElementInstance,
  act: '出售' | '分解' | '赠送' | '丢弃',
  count = 1,
): boolean {
  const reasons = getMerits(piece);
  // A buyer says what he pays, but not what went into it.
  const worth = act === '出售' ? getMaterialWorth(piece.name) : getWorth(piece.name);
  if (worth >= costly) reasons.push(`价值${worth}金币`);
  if (!reasons.length) return true;
  // What lies on the ground is lost only with the next step.
  const end = act === '丢弃' ? '离开这里后就无法找回' : `${act}后无法找回`;
  const ask = (num: number) =>
    `是否确认${act}[${getShowName(piece)}]${num > 1 ? `*${num}` : ''}？${reasons.join('，')}，${end}`;
  // Who has no use for what monsters drop every day throws it away every day: one yes is enough.
  const isAgreeable = act === '丢弃' && worth < costly && !elementCfgs.row(piece.name).onlyOne;
  return isAgreeable ? agrees(ask(1)) : host.confirm(ask(count));
}
