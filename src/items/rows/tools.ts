/*
 * Holds tools and carried kit. Many rows are plain data, with durability and prices but no func,
 * so their effect lies with the code that looks for them in the bag or the slot. The few that act
 * open the kitchen, dig for clay or change the current battle, and return true to be spent or
 * false to stay.
 */
import { randomNum } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { conf, data, isRace } from '../../core/record';
import { close, open } from '../../core/screen';
import type { Rows } from '../../core/tables';
import { addItem } from '../bag';
import type { ElementCfg } from '../types';

/**
 * The clay is given on every permitted dig; the soul is an extra on top and does not change the
 * result.
 */
function digClay(): boolean {
  if (isRace('栖鸦')) return refuse('栖鸦不能使用木铲');
  addItem('观音土', 10);
  winMsg('你获得了10个观音土');
  // randomNum() <= 1 is a 1% chance, on the same scale where the 5% of 回城卷轴 is written as <= 5.
  // With the achievement in hand no number is drawn.
  if (!conf.achievement.includes('灵魂吸引') && randomNum() <= 1) {
    data.hasSoul = true;
    winMsg('一股神秘的力量从土里窜出，沾染了你的灵魂');
  }
  return true;
}

export const tools: Rows<ElementCfg> = {
  木斧: { onlyOne: true, weight: 5, endurance: 20, voidDust: 2, gold: 5 },
  石斧: { onlyOne: true, weight: 10, endurance: 50, voidDust: 5, gold: 5 },
  铁斧: { onlyOne: true, weight: 20, endurance: 200, voidDust: 10, gold: 10 },
  木镐: { onlyOne: true, weight: 5, endurance: 20, voidDust: 2, gold: 5 },
  石镐: { onlyOne: true, weight: 10, endurance: 50, voidDust: 5, gold: 5 },
  铁镐: { onlyOne: true, weight: 20, endurance: 200, voidDust: 10, gold: 10 },
  木铲: { canUse: true, voidDust: 0, text: '用于挖掘观音土', func: digClay },
  鱼竿: {
    onlyOne: true,
    weight: 10,
    endurance: 100,
    voidDust: 10,
    gold: 25,
    text: '用来钓鱼；没有鱼上钩时，有30%概率钓到一件当前地图商店出售的物品：60%为资源、食物或素材，35%为料理或药品，5%为稀有物品',
  },
};

/** Of use on the way and in a fight, to whoever carries them. */
export const kit: Rows<ElementCfg> = {
  火把: {
    onlyOne: true,
    endurance: 20,
    weight: 5,
    voidDust: 10,
    gold: 50,
    text: '放在背包中照亮黑暗；开启黑暗侵蚀时，每小时消耗1点耐久',
  },
  一次性烹饪锅: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '随时随地使用一次厨房',
    func() {
      open('kitchen');
      return true;
    },
  },
  神恩烹饪锅: {
    canUse: true,
    onlyOne: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '随时随地使用厨房，不会消耗',
    func() {
      open('kitchen');
      // The pan is never spent, so it closes the use window itself and returns false.
      close('item-use-win');
      return false;
    },
  },
  观察之眼: {
    voidDust: 0,
    gold: 0,
    text: '放在背包中，战斗时可以看到双方的攻击力、防御力和吸血',
    func: () => refuse('此物品已经不需要使用了'),
  },
  灵魂威慑: {
    isWeapon: true,
    onlyOne: true,
    quality: 3,
    endurance: 50,
    weight: 5,
    voidDust: 50,
    gold: 500,
    text: '装备后主动攻击怪物，如果你的防御力不低于它攻击力的1.2倍，且你的攻击力*1.2高于它的防御力，则不战而胜，护甲照常磨损；固化后依然会磨损',
  },
  先生的外套: {
    battleUse: true,
    battleCanUseNum: 1,
    voidDust: 1000,
    gold: 5000,
    text: '只能从成就获得；使用后消失，本场战斗增加20%减伤',
    func() {
      // Added to whatever reduction is there already: 0.1 becomes 0.3. battleCanUseNum is set to 1
      // for this row.
      data.reduceHart += 0.2;
      addBattleLog('使用了先生的外套，增加20%减伤');
      return true;
    },
  },
};
