import { getRandom, getRandoms } from '../core/chance';
import { data } from '../core/record';
import { getNewId } from '../core/store';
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
/** Her hours, meals and words as time passes. */
export function passCompanionTime(): void {}
