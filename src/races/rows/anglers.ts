/*
 * Describes the angler races purely as data, without hooks or stones. Two branches lead from the
 * base race, and `godRace` names the next stage of each. The `fishing` flags are written out in
 * full in each row, including those of the stage before.
 */
import type { RacePack } from '../pack';

/**
 * Has no closing punctuation, since one text continues it with a bracket and the other with a full
 * stop.
 */
const catches =
  '没钓到鱼时能获得的物品包括：当前地图商店的商品，以及当前地图所有采集物的产出和所有怪物的掉落，世界BOSS的掉落也在其中';

export const anglers: RacePack = {
  races: {
    钓鱼佬: {
      text: '不空军的钓鱼佬不是真正的钓鱼佬。钓鱼佬在钓鱼时，一定钓不到鱼，所以会直接进入判定是否钓到物品的阶段',
      initItems: [{ name: '鱼竿', num: 1 }],
      get: '钓鱼时，连续5次没有钓到鱼（钓到物品也属于没钓到鱼）时解锁',
      fishing: { missesFish: true },
    },
    '钓鱼佬-不走空': {
      attrPoint: 2,
      godRace: '钓鱼佬-比鱼好啊',
      text: '钓鱼佬一次觉醒种族，略过获得物品的判定，必定钓到一件物品',
      fishing: { missesFish: true, isSure: true },
    },
    '钓鱼佬-比鱼好啊': {
      attrPoint: 2,
      text: '钓鱼佬-不走空二次觉醒种族，略过获得物品的判定，必定钓到一件物品，然后再额外获得一件商店中分类为“稀有物品”的物品',
      fishing: { missesFish: true, isSure: true, findsTreasure: true },
    },
    '钓鱼佬-啥没见过': {
      attrPoint: 2,
      godRace: '钓鱼佬-这叫技巧',
      text: `钓鱼佬一次觉醒种族，${catches}（不包括额外掉落）`,
      fishing: { missesFish: true, findsAll: true },
    },
    '钓鱼佬-这叫技巧': {
      attrPoint: 2,
      text: `钓鱼佬-啥没见过二次觉醒种族，${catches}。每次抛竿判定3次，只消耗1份鱼群`,
      fishing: { missesFish: true, findsAll: true, rounds: 3 },
    },
  },
};
