/*
 * Holds the items that work on weapons and armour: punch stones, and things that wash, dissolve or
 * harden what is worn. Several rows have no effect of their own here and only describe where they
 * are put to use. The others change the piece in data.weapon or data.armor directly, and their
 * true or false result says whether the item is spent.
 */
import { getBatchItem } from '../../core/builders';
import { host } from '../../core/host';
import { refuse } from '../../core/messages';
import { data, getMinLevel } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addItem, reduceItemById } from '../bag';
import { decline, useAll } from '../effects';
import { takeOff } from '../equip';
import { isSkillStone } from '../piece';
import type { ElementCfg } from '../types';

/**
 * The fields in own are spread last and so win over the shared ones. Direct use is refused,
 * because the stones are meant for the punching device.
 */
const punchStone = (piece: string, own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  quality: 4,
  voidDust: 1000,
  gold: 5000,
  text: `可以在装备打孔器给${piece}增加1个孔，给不大于打孔石等级的装备打孔100%成功，打孔的装备每比打孔石高1级，成功率降低3%，用打孔石增加的孔数最多可以增加到9个。在1周目以上，打孔石的判定等级会默认加上【（周目-1）*90】，即10级打孔石在2周目可以认为是100级打孔石，在3周目认为是190级打孔石，以此类推`,
  func: () => refuse('请在装备打孔器使用'),
  ...own,
});

/**
 * Keeps the quality and the refusal of punchStone but replaces the prices and the text.
 */
const universalStone = (piece: string) =>
  punchStone(piece, {
    voidDust: 10000,
    gold: 2000,
    text: `只能从藏宝图的宝藏和成就中获得，可以在装备打孔器给${piece}增加1个孔，最多可以增加到12个`,
  });

/** Stones that punch sockets; `items/sockets` finds them by these names. */
export const punchStones: Rows<ElementCfg> = {
  ...getBatchItem([10, 20, 30, 40, 50, 60, 70, 80, 90], (level) => ({
    [`${level}级武器打孔石`]: punchStone('武器', {}),
    [`${level}级护甲打孔石`]: punchStone('护甲', {}),
  })),
  万能武器打孔石: universalStone('武器'),
  万能护甲打孔石: universalStone('护甲'),
};

/** Destroys the worn weapon and armour and gives their inlays back. */
function dissolve(): boolean {
  if (!host.confirm('是否确认使用溶解药水？使用后你装备的武器和护甲将被销毁')) return false;
  for (const slot of ['weapon', 'armor'] as const) {
    // Held in a variable because takeOff empties the slot, while the inlays and the id are still
    // needed after it.
    const piece = data[slot];
    if (!piece) continue;
    takeOff(slot);
    // Empty sockets are falsy and skipped, so a piece with three holes and one inlay gives back
    // one item.
    for (const inlay of piece.hole) if (inlay) addItem(inlay);
    reduceItemById(piece.id);
  }
  return true;
}

/** What improves, mends, washes or dissolves weapons and armour. */
export const smithItems: Rows<ElementCfg> = {
  装备保养油: {
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '在虚空修复器中保养装备，使修复的花费恢复到最初',
  },
  欺诈宝石: {
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '放在背包或仓库中，家里会出现欺诈工作台；每次给装备改名消耗1个',
  },
  幸运卷轴: {
    canUse: true,
    onlyOne: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使用后，下一件锻造的装备所有属性都取浮动的最大值',
    func() {
      if (data.usedXyjz) return refuse('你已经使用过幸运卷轴了');
      // A flag, not a counter, so a second scroll is refused while it is set.
      data.usedXyjz = true;
      return true;
    },
  },
  洗涤灵泉: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '将已装备的武器和护甲的等级洗为当前周目的最低等级，其他属性不变；洗涤过的装备无法再打孔',
    func() {
      const washed = { level: getMinLevel(), washing: true };
      // Object.assign copies just level and washing into the piece and leaves its other properties
      // alone. An empty slot is skipped, and the item is spent even if both are empty.
      for (const piece of [data.weapon, data.armor]) if (piece) Object.assign(piece, washed);
      return true;
    },
  },
  溶解药水: {
    canUse: true,
    quality: 2,
    voidDust: 0,
    gold: 0,
    text: '溶解已装备的武器和护甲，取回其中所有的镶嵌物，装备会被销毁',
    func: dissolve,
  },
  武器固化卷轴: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使已装备的武器永不磨损，对技能石无效',
    func() {
      if (!data.weapon) return decline('你没有装备武器');
      // Comes after the test for an empty slot, since isSkillStone needs a piece to look at.
      if (isSkillStone(data.weapon)) return refuse('技能石不能固化');
      data.weapon.noWear = true;
      return true;
    },
  },
  护甲固化卷轴: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使已装备的护甲永不磨损',
    func() {
      if (!data.armor) return decline('你没有装备护甲');
      data.armor.noWear = true;
      return true;
    },
  },
  锻造笔记: {
    canUse: true,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '一次性使用背包中所有的锻造笔记，每本获得1000点锻造熟练度',
    func(piece) {
      // Five notes add 5000 to forgeExp in one use.
      data.forgeExp += 1000 * useAll(piece);
      return true;
    },
  },
  变异核心: { weight: 0, voidDust: 3, gold: 50, text: '自动转化为变异点，用于附魔装备' },
};
