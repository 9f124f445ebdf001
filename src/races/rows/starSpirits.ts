/*
 * Defines the star spirit races, the traits they share and the skill that jumps through time. Each
 * form spreads the same base row and adds its own perks, while the hooks object stands once for
 * the whole pack. Using the skill only swaps windows; the jump itself is left to the window it
 * opens.
 */
import { stone } from '../../core/builders';
import { close, open } from '../../core/screen';
import { noHunger, type RacePack } from '../pack';

/**
 * Spread first in each row, so a field written after it in a row wins over the shared one.
 */
const shuttle = { ...noHunger, skills: { 时间穿梭: stone('时空碎片', 1000) } };

export const starSpirits: RacePack = {
  races: {
    星灵: {
      ...shuttle,
      text: '可以在地图的可见范围内无限传送，如同拥有用不完的小型传送阵：用小地图移动时无视负重，在大地图上再次点击已选中的格子即可传送过去。可以让时间加速到未来的任意时刻，因此无法完成成就“十年生死两茫茫”。不受时间流逝的影响，不会因此损失生命值。在任何战斗中逃跑必定成功。不喜欢战斗，伤害浮动为70%~80%。',
      initItems: [{ name: '时空碎片', num: 10 }],
      get: '击杀一次创世神获得，不需要战斗胜利，只要将创世神血量打光，触发一次创世神的复活即可。',
    },
    '星灵-空间行者': {
      ...shuttle,
      attrPoint: 2,
      godRace: '星灵-宇',
      crossesFree: true,
      text: '星灵一次觉醒种族，使用传送门不消耗时空粉尘和时空碎片。',
    },
    '星灵-宇': {
      ...shuttle,
      attrPoint: 2,
      text: '星灵-空间行者二次觉醒种族，能直接从空间中取得材料：锻造时优先使用已有的材料，不足的部分无需补齐。',
      crossesFree: true,
      forgesFromNothing: true,
    },
    '星灵-时间旅者': {
      ...shuttle,
      attrPoint: 2,
      godRace: '星灵-宙',
      sparesEquipment: true,
      text: '星灵一次觉醒种族，锤炼装备后，下一次所需的神圣重锤不会翻倍，战斗不消耗武器和护甲的耐久。',
    },
    '星灵-宙': {
      ...shuttle,
      attrPoint: 2,
      text: '星灵-时间旅者二次觉醒种族，附魔不消耗变异点。',
      sparesEquipment: true,
      enchantsFree: true,
    },
  },
  hooks: {
    isTimeless: true,
    teleports: true,
    escapes: true,
    // A pair of bounds for the damage factor: a blow of 100 lands between 70 and 80.
    blow: () => [0.7, 0.8],
  },
  stones: {
    时间穿梭: {
      canUse: true,
      gold: 0,
      text: '穿梭到未来，可以选择1小时、8小时、1天、5天或30天，关闭窗口前不限次数。一次穿梭不论多少天，建造、农场、佣兵和行情都只算过了一天。',
      func() {
        // Closes the windows the skill can be used from before the shuttle window opens.
        close('item-use-win', 'bag', 'home', 'map-win');
        open('time-shuttle');
        return true;
      },
    },
  },
};
