import { addObjHunger, addObjWater } from '../character/vitals';
import { getSeason } from '../core/calendar';
import { getRandom, getRandoms } from '../core/chance';
import { addDay, addMin, getPassMin } from '../core/dates';
import { msg, says } from '../core/messages';
import { data, isInHome } from '../core/record';
import { close, isOpen } from '../core/screen';
import { getNewId, save } from '../core/store';
import { eduStory } from '../core/tables';
import { getBagItemByName, reduceItem } from '../items/bag';
import type { ElementInstance } from '../items/types';
import { blankCompanion } from './saved';
import type { EduRole, Friendliness } from './types';

/** What her life is measured by. */
export const eduCfgs = {
  roleNames:
    '黛丝 米莉亚 戴莉贝尔 薇薇安 莉莉丝 拉蒂 蕾娜 黛薇儿 莉尔薇 贝莎 安娜 贝蒂 洛蕾娜 艾莉丝 蕾米莉亚 克莉丝 塞蕾丝 缇雅 米娜',
  maxHunger: 100,
  maxWater: 100,
  /** Minutes in which she loses `reduceOnce` of hunger and water. */
  reduceMin: 60,
  reduceOnce: 1,
  /** Hunger or water at which she asks for some. */
  needNum: 40,
  maybeLikeFood:
    '浆果 仙人掌肉 蘑菇 血肉果实 肉干 水果 哥布林之心 血肉花蕊 烤肉 烤鱼 鱼汤 蟹肉大餐 蘑菇煲 烤羊肉 烤魔兽肉 蜜汁血蕊 亚龙肉排',
  /** Hated as often as the foods above, but never liked. */
  maybeHateFood: '鱼 螃蟹 羊肉 肉 魔兽肉 亚龙肉',
  likeFoodNum: 3,
  hateFoodNum: 5,
  initFriendliness: 200,
  giveFoodAddFriendliness: 1,
  giveLikeFoodAddFriendliness: 5,
  giveHateFoodReduceFriendliness: 10,
  /** Hunger or water from which on she refuses more. */
  needFood: 80,
  reduceFriendliness4Day: 1,
  /** Friendliness up to which she is 冷漠, 一般 and 友好; above it she is 亲密. */
  friendlinessLine1: 100,
  friendlinessLine2: 500,
  friendlinessLine3: 800,
};

/** Hunger or water at which she eats and drinks by herself, once her story has ended well. */
const eatsAt = eduCfgs.needNum + 20;
const oneDay = 24 * 60;

/** What she has when the player meets her. */
export const firstNeeds = {
  hunger: eduCfgs.maxHunger,
  water: eduCfgs.maxWater,
  friendliness: eduCfgs.initFriendliness,
  saidNeedFood: false,
  saidNeedWater: false,
};

/** A new companion with tastes of her own. */
export function createEduRole(): EduRole {
  const { maybeLikeFood, maybeHateFood, likeFoodNum, hateFoodNum } = eduCfgs;
  const likeFood = getRandoms(maybeLikeFood.split(' '), likeFoodNum);
  const others = `${maybeLikeFood} ${maybeHateFood}`.split(' ').filter((food) => !likeFood.includes(food));
  const hateFood = getRandoms(others, hateFoodNum);
  return {
    ...blankCompanion(),
    id: getNewId(),
    name: getRandom(eduCfgs.roleNames.split(' '))!,
    ...firstNeeds,
    eatDay: data.date,
    sayDay: data.date,
    likeFood,
    hateFood,
    isInit: true,
  };
}

export function getFriendliness({ friendliness }: EduRole): Friendliness {
  if (friendliness <= eduCfgs.friendlinessLine1) return '冷漠';
  if (friendliness <= eduCfgs.friendlinessLine2) return '一般';
  return friendliness <= eduCfgs.friendlinessLine3 ? '友好' : '亲密';
}

/** Puts her name into a text of hers. */
export const withName = (text: string, { name }: EduRole) => text.replaceAll('{name}', () => name);

/** Tells a scene of her story. */
export function tellStory(scene: string, edu: EduRole, done?: () => void): void {
  const lines = eduStory.get(scene) ?? [];
  says(
    lines.map((line) => withName(line, edu)),
    done,
  );
}

/** Whether a piece is that amulet, made by the present companion. */
export const isHers = (piece: ElementInstance, name: string): boolean =>
  piece.name === name && piece.isAmulet && piece.roleId === data.edu?.id;

/** Whether the player carries that amulet of the present companion. */
export const hasAmulet = (name: string): boolean =>
  data.edu !== null && data.bag.some((piece) => isHers(piece, name));

/** Whether she stands beside the player. */
export const companionIsHere = (): boolean =>
  Boolean(data.edu && (data.edu.follow || (!data.inDungeon && isInHome())));

/** Checks on her when she is with the player: she may be dead or gone, or ask for food or water. */
export function meetCompanion(): void {
  const { edu } = data;
  if (!edu || !companionIsHere()) return;
  if (edu.hunger <= 0) lose(`你发现了${edu.name}的尸体，她似乎已经饿死了`);
  else if (edu.water <= 0) lose(`你发现了${edu.name}的尸体，她似乎已经渴死了`);
  else if (edu.friendliness <= 0) lose(`${edu.name}不见了，你无论在哪里都找不到她，她似乎已经离开了`);
  else if (!isOpen('say-win')) askForHelp(edu);
}

/** She asks once, until she has had it. */
function askForHelp(edu: EduRole): void {
  if (edu.hunger <= eduCfgs.needNum && !edu.saidNeedFood) {
    says('肚子饿了……');
    edu.saidNeedFood = true;
  } else if (edu.water <= eduCfgs.needNum && !edu.saidNeedWater) {
    says('好渴……');
    edu.saidNeedWater = true;
  }
}

function lose(text: string): void {
  says(text);
  // Her window is still open if a meal that she hates has driven her away.
  close('edu-win');
  data.edu = null;
  save();
}

/** Whole hours and days at a date that aren't charged to her yet. A day without a talk counts once it is over. */
function getDue({ isInit, eatDay, sayDay }: EduRole, end: Date): { hours: number; days: number } {
  // Nobody can look after her before he has met her.
  if (isInit) return { hours: 0, days: 0 };
  return {
    hours: Math.max(Math.trunc(getPassMin(eatDay, end) / eduCfgs.reduceMin), 0),
    days: Math.max(Math.ceil(getPassMin(sayDay, end) / oneDay) - 1, 0),
  };
}

/** What she will have left at a date. */
function getLeft(edu: EduRole, end: Date): Pick<EduRole, 'hunger' | 'water' | 'friendliness'> {
  const { hours, days } = getDue(edu, end);
  const cost = hours * eduCfgs.reduceOnce;
  const thirst = getSeason(end) === '夏' ? 2 : 1;
  return {
    hunger: edu.hunger - cost,
    water: edu.water - cost * thirst,
    friendliness: edu.friendliness - days * eduCfgs.reduceFriendliness4Day,
  };
}

/** Whether she has starved or left, which shows when the player next comes to her. */
export const isLost = ({ hunger, water, friendliness }: EduRole): boolean =>
  Math.min(hunger, water, friendliness) <= 0;

/** How she will be lost until a date if nobody looks after her; null where she stays, or is lost already. */
export function foretellLoss(end: Date): string | null {
  const { edu } = data;
  if (!edu || isLost(edu)) return null;
  const left = getLeft(edu, end);
  if (left.hunger <= 0) return '会饿死';
  if (left.water <= 0) return '会渴死';
  return left.friendliness <= 0 ? '会离开你' : null;
}

/** Charges the time that has passed to her. Once her story has ended well, she feeds herself and the player. */
export function passCompanionTime(): void {
  const { edu } = data;
  if (!edu) return;
  const { hours, days } = getDue(edu, data.date);
  Object.assign(edu, getLeft(edu, data.date));
  edu.eatDay = addMin(edu.eatDay, hours * eduCfgs.reduceMin);
  edu.sayDay = addDay(edu.sayDay, days);
  if (edu.over && edu.follow) shareMeal(edu);
}

type Taste = 'likeFood' | 'hateFood' | 'giveFood';
const friendlinessForFood: Record<Taste, number> = {
  likeFood: eduCfgs.giveLikeFoodAddFriendliness,
  hateFood: -eduCfgs.giveHateFoodReduceFriendliness,
  giveFood: eduCfgs.giveFoodAddFriendliness,
};

/** She eats or drinks one piece, which fills her however small it is. Answers how she likes it. */
export function eat(edu: EduRole, { name, hunger, water }: ElementInstance): Taste {
  if (hunger > 0) Object.assign(edu, { hunger: eduCfgs.maxHunger, saidNeedFood: false });
  if (water > 0) Object.assign(edu, { water: eduCfgs.maxWater, saidNeedWater: false });
  const taste = edu.likeFood.includes(name)
    ? 'likeFood'
    : edu.hateFood.includes(name)
      ? 'hateFood'
      : 'giveFood';
  edu.friendliness += friendlinessForFood[taste];
  return taste;
}

/** The quick slots feed both: from the first the player eats, from the second he drinks, the third is hers. */
function shareMeal(edu: EduRole): void {
  // Each meal may empty the slot that the next would come from.
  const take = (slot: number) => getBagItemByName(data.ks[slot]);
  const food = take(0);
  const kept = Math.max(food?.water ?? 0, 0);
  if (food) feedPlayer(edu, food, 'hunger', () => data.maxHunger - data.hunger);
  const drink = take(1);
  if (drink) feedPlayer(edu, drink, 'water', () => data.maxWater - data.water - kept);
  const choose = (need: 'hunger' | 'water', other: number) => {
    const own = take(2);
    return own && own[need] > 0 ? own : take(other);
  };
  if (edu.hunger <= eatsAt) feedHerself(edu, choose('hunger', 0));
  if (edu.water <= eatsAt) feedHerself(edu, choose('water', 1));
}

/** The player eats as many as he has room for. */
function feedPlayer(
  edu: EduRole,
  piece: ElementInstance,
  need: 'hunger' | 'water',
  room: () => number,
): void {
  const { name, quantity } = piece;
  let count = 0;
  for (; piece[need] > 0 && room() >= piece[need] && count < quantity; count++) {
    addObjHunger(data, piece.hunger);
    addObjWater(data, piece.water);
  }
  if (!count) return;
  reduceItem(name, count);
  msg(`${edu.name}喂你吃了${count}个${name}`);
  save();
}

function feedHerself(edu: EduRole, piece?: ElementInstance): void {
  if (!piece || !(piece.hunger > 0 || piece.water > 0)) return;
  eat(edu, piece);
  msg(`${edu.name}自己吃了1个${piece.name}`);
  reduceItem(piece.name);
}
