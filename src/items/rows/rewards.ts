/*
 * Holds the reward items that turn into lasting gains: sanity, experience, luck, attribute points,
 * world power and race points. Most of them are used as a whole stack, where useAll supplies the
 * number of pieces and the func multiplies it by the gain. World power goes further and gathers
 * entries of different sizes in one use. As elsewhere, true spends the item and false keeps it.
 */
import { changePoints } from '../../character/level';
import { getBatchItem } from '../../core/builders';
import { refuse, says, winMsg } from '../../core/messages';
import { data, diff } from '../../core/record';
import type { Rows } from '../../core/tables';
import { reduceItemById } from '../bag';
import { useAll } from '../effects';
import type { ElementCfg, ElementInstance } from '../types';

/**
 * Both building the names and reading the points back out of them depend on this prefix.
 */
const worldPowerName = '世界之力：';

/** Turns all world power in the bag into points. One unit of the used entry is left for the use itself to spend. */
function absorbWorldPower(used: ElementInstance): boolean {
  if (data.dlcOriginal) return refuse('原初体验中没有流浪商人，世界之力点数无处可用');
  let sum = 0;
  // filter makes a new array, so reducing the bag inside the loop does not upset the walk through
  // it.
  for (const { id, name, quantity } of data.bag.filter((piece) => piece.name.startsWith(worldPowerName))) {
    // The number is read from the name: '世界之力：16点' without its prefix is '16点', and parseInt stops
    // at 点, giving 16. Three of them add 48.
    sum += Number.parseInt(name.slice(worldPowerName.length), 10) * quantity;
    // The used entry keeps one unit, because returning true spends it. If it had just one, taken
    // is 0 and the call is skipped.
    const taken = id === used.id ? quantity - 1 : quantity;
    if (taken) reduceItemById(id, taken);
  }
  data.worldPower += sum;
  winMsg(`获得${sum}点世界之力`);
  return true;
}

export const worldPower: Rows<ElementCfg> = getBatchItem<Partial<ElementCfg>>(
  [1, 2, 4, 8, 16, 32, 64, 128, 256],
  (points) => ({
    [`${worldPowerName}${points}点`]: {
      canUse: true,
      quality: 4,
      voidDust: 1000,
      gold: 5000,
      text: '使用时，会自动用掉背包中所有的世界之力，并且获得对应的世界之力点数',
      func: absorbWorldPower,
    },
  }),
);

export const rewards: Rows<ElementCfg> = {
  飞升石: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '理智和理智上限恢复到100',
    func() {
      // The limit is set along with the value, so a limit that had sunk below 100 is restored too.
      data.maxSan = 100;
      data.san = 100;
      return true;
    },
  },
  经验祝福: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的经验祝福，每个永久增加50%经验加成',
    func(piece) {
      // Three blessings in the bag give 150 at once, and the message names this sum.
      const gain = 50 * useAll(piece);
      data.expAddition += gain;
      winMsg(`你获得了${gain}%经验加成`);
      return true;
    },
  },
  幸运祝福: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的幸运祝福，每个永久增加1点幸运',
    func(piece) {
      const gain = useAll(piece);
      data.luck += gain;
      winMsg(`你获得了${gain}幸运值`);
      return true;
    },
  },
  DLC体验券: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '使用后可以在系统的DLC页面开启各种规则，扩展难度不可使用。请在1周目、10级之前使用，之后只能开关自动打怪',
    func() {
      if (diff === '扩展难度') return refuse('扩展难度不可使用该物品');
      // Refusing here keeps a second voucher from being spent on a flag that is already set.
      if (data.dlcExperience) return refuse('你已经使用过该物品');
      data.dlcExperience = true;
      return true;
    },
  },
  神恩赐福: {
    canUse: true,
    quality: 4,
    voidDust: 50000,
    gold: 10000,
    text: '一次性使用背包中所有的神恩赐福，每个永久获得1点属性点',
    func: (piece) => changePoints(useAll(piece)),
  },
  神话之力: {
    canUse: true,
    quality: 4,
    voidDust: 50000,
    gold: 10000,
    text: '一次性使用背包中所有的神话之力，每个永久获得3点属性点，新人难度为10点',
    // Two pieces give 6 points, or 20 on 新人难度.
    func: (piece) => changePoints(useAll(piece) * (diff === '新人难度' ? 10 : 3)),
  },
  成就礼包: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 1000,
    text: '成就奖励在成就页面领取',
    func() {
      says(
        '成就页面已经美化，现在可以直接在成就页面领取成就奖励了，怕老玩家不知道，所以这个礼包暂且留着，过几个版本再删除',
      );
      // Returning false keeps the package, since it only shows a message.
      return false;
    },
  },
  种族周目点数券: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 1000,
    text: '一次性使用背包中所有的点数券，每张获得1点种族周目点数，用于种族周目商店，进入下一周目前请花完',
    func(piece) {
      const count = useAll(piece);
      data.orderPoint += count;
      winMsg(`获得${count}种族周目点数`);
      return true;
    },
  },
};
