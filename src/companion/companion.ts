import { addObjHunger, addObjWater } from '../character/vitals';
import { getSeason } from '../core/calendar';
import { getRandom, getRandoms } from '../core/chance';
import { addDay, addMin, getPassMin } from '../core/dates';
import { msg, says } from '../core/messages';
import { data, isInHome } from '../core/record';
import { getNewId, save } from '../core/store';
import { getBagItemByName, reduceItem } from '../items/bag';
import type { ElementInstance } from '../items/types';
import type { EduRole } from './types';

const roleNames =
  '黛丝 米莉亚 戴莉贝尔 薇薇安 莉莉丝 拉蒂 蕾娜 黛薇儿 莉尔薇 贝莎 安娜 贝蒂 洛丽塔 艾莉丝 蕾米莉亚 克莉丝 塞蕾丝 缇雅 米娜';
const maybeLikeFood =
  '浆果 仙人掌肉 蘑菇 血肉果实 肉干 水果 哥布林之心 血肉花蕊 烤肉 烤鱼 鱼汤 蟹肉大餐 蘑菇煲 烤羊肉 烤魔兽肉 蜜汁血蕊 亚龙肉排';
const maybeHateFood = '鱼 螃蟹 羊肉 肉 魔兽肉 亚龙肉';

/** A new companion with tastes of her own. */
export function createEduRole(): EduRole {
  const likeFood = getRandoms(maybeLikeFood.split(' '), 3);
  const others = `${maybeLikeFood} ${maybeHateFood}`.split(' ').filter((food) => !likeFood.includes(food));
  return {
    id: getNewId(),
    name: getRandom(roleNames.split(' '))!,
    hunger: 100,
    water: 100,
    friendliness: 200,
    eatDay: data.date,
    sayDay: data.date,
    likeFood,
    hateFood: getRandoms(others, 5),
    knowLike: [],
    knowHate: [],
    isInit: true,
    items: [],
    maked: [],
    follow: null,
    saidNeedFood: false,
    saidNeedWater: false,
    over: false,
    qixiSay: null,
    qixiGet: false,
  };
}

/** Whether the companion's amulet of that name is worn for the player. */
export const hasAmulet = (_name: string): boolean => false;
/** Below it she asks for food or water. */
export const needNum = 40;

/** Whether she stands beside the player. */
export const companionIsHere = (): boolean =>
  Boolean(data.edu && (data.edu.follow || (!data.inDungeon && isInHome())));

/** What the player finds when he comes upon her: she may be gone for good, or in need. */
export function meetCompanion(): void {
  const { edu } = data;
  if (!edu || !companionIsHere()) return;
  if (edu.hunger <= 0) lose(`你发现了${edu.name}的尸体，她似乎已经饿死了`);
  else if (edu.water <= 0) lose(`你发现了${edu.name}的尸体，她似乎已经渴死了`);
  else if (edu.friendliness <= 0) lose(`${edu.name}不见了，你无论在哪里都找不到她，她似乎已经离开了`);
  else if (edu.hunger <= needNum && !edu.saidNeedFood) {
    says('肚子饿了……');
    edu.saidNeedFood = true;
  } else if (edu.water <= needNum && !edu.saidNeedWater) {
    says('好渴……');
    edu.saidNeedWater = true;
  }
}

function lose(text: string): void {
  says(text);
  data.edu = null;
  save();
}

/** Up to here she helps herself to what the quick slots hold. */
const eatsAt = needNum + 20;
const full = 100;
const friendlinessForFood = { liked: 5, hated: -10, other: 1 };

/** Her hours, meals and words as time passes. */
export function passCompanionTime(): void {
  const { edu } = data;
  if (!edu) return;
  const thirst = getSeason() === '夏' ? 2 : 1;
  for (; getPassMin(edu.eatDay, data.date) >= 60; edu.eatDay = addMin(edu.eatDay, 60)) {
    edu.hunger--;
    edu.water -= thirst;
  }
  for (; getPassMin(edu.sayDay, data.date) > 24 * 60; edu.sayDay = addDay(edu.sayDay, 1)) edu.friendliness--;
  if (edu.over && edu.follow) shareMeal(edu);
}

/** Once her story has ended well, the quick slots feed both: the first eats, the second drinks, the third is hers. */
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

/** As many as there is room for. */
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
  const { name } = piece;
  if (piece.hunger > 0) Object.assign(edu, { hunger: full, saidNeedFood: false });
  if (piece.water > 0) Object.assign(edu, { water: full, saidNeedWater: false });
  msg(`${edu.name}自己吃了1个${name}`);
  reduceItem(name);
  const taste = edu.likeFood.includes(name) ? 'liked' : edu.hateFood.includes(name) ? 'hated' : 'other';
  edu.friendliness += friendlinessForFood[taste];
}
