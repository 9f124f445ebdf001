/*
 * Describes the tutorial race as a pack with a single row: a sturdy body, generous supplies and no
 * hooks, skills or stones of its own.
 */
import type { RacePack } from '../pack';

export const tutorial: RacePack = {
  races: {
    教学种族: {
      hp: 300,
      hunger: 200,
      water: 200,
      weight: 500,
      atk: 5,
      hpUp: 20,
      hungerUp: 10,
      waterUp: 10,
      weightUp: 20,
      attrPoint: 2,
      text: '供新玩家熟悉基本玩法的种族，学会之后请换成其他种族。它没有值得一提的能力，不能完成成就，也不能使用镶嵌物仓库。逃跑成功率为30%，每10分钟消耗一次饥饿和水分（其他种族为15分钟，新人难度都是1小时）。',
      initItems: [
        { name: '短程传送卷轴', num: 10 },
        { name: '重生十字章', num: 10 },
        { name: '草药膏', num: 50 },
      ],
    },
  },
};
