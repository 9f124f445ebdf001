/*
 * Tables of shields, amulets and bags. Shields fill the weapon slot, and their specials hang on
 * three hooks: `preFunc` before a blow, `getAtkNum` for the number of hits, and `myAtk` for the
 * attack value. Most specials go through `strike`, which draws once and puts a status on the
 * current enemy, while others work on the player or on the numbers of the blow. Amulets and bags
 * are plain data here: their rows hold no handlers.
 */
import { enemyName } from '../../battle/state';
import { addStatus, getStatus } from '../../battle/status';
import type { StatusEntry } from '../../battle/types';
import { randomNum } from '../../core/chance';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import type { ElementCfg } from '../types';

/** Before a blow with a shield: a chance to put a status on the enemy. The blow follows either way. */
function strike(chance: number, status: string, happens: string, own?: Partial<StatusEntry>): true {
  // Without an enemy no number is drawn and nothing happens. A draw equal to the chance still
  // succeeds, so for 20 a draw of 20 hits and 21 misses.
  if (data.battleMonster && randomNum() <= chance) {
    addBattleLog(`${enemyName()}${happens}。`);
    addStatus(data.battleMonster, getStatus(status, own));
  }
  // The result does not tell whether the status landed. It is true on a miss as well, which keeps
  // the blow going and lets several strikes be chained.
  return true;
}

/** Worn in the place of a weapon. */
export const shields: Rows<ElementCfg> = {
  黄昏盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 20,
    defProp: 0.1,
    endurance: 300,
    weight: 20,
    voidDust: 100,
    gold: 500,
    text: '使用该盾牌攻击有20%概率使对方眩晕1回合',
    // No values are passed for the status, so its strength and length are whatever `getStatus`
    // gives for that name.
    preFunc: () => strike(20, '眩晕', '眩晕了'),
  },
  海洋盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 20,
    defProp: 0.1,
    endurance: 300,
    weight: 20,
    voidDust: 100,
    gold: 500,
    text: '20%概率触发2次伤害，5%概率触发3次伤害，1%概率触发4次伤害',
    // A single draw decides the number of hits, so the outcomes exclude each other. The limits
    // have to be tested from the smallest up, because each larger one also covers the smaller: a
    // draw of 1 gives 4 hits, 4 gives 3, 12 gives 2 and 60 gives 1.
    getAtkNum() {
      const draw = randomNum();
      return draw <= 1 ? 4 : draw <= 5 ? 3 : draw <= 20 ? 2 : 1;
    },
  },
  紫星盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 30,
    defProp: 0.15,
    endurance: 400,
    weight: 30,
    voidDust: 200,
    gold: 1000,
    text: '使用该盾牌攻击有30%概率使敌人眩晕1回合',
    preFunc: () => strike(30, '眩晕', '眩晕了'),
  },
  山岭盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 30,
    def: 80,
    defProp: 0.15,
    endurance: 400,
    weight: 50,
    voidDust: 200,
    gold: 1000,
    text: '无特效，就是防御高一些',
  },
  世界之盾: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 40,
    defProp: 0.2,
    endurance: 500,
    weight: 40,
    voidDust: 300,
    gold: 1500,
    text: '使用该盾牌攻击有30%概率使敌人眩晕1回合',
    preFunc: () => strike(30, '眩晕', '眩晕了'),
  },
  病毒之盾: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 40,
    defProp: 0.2,
    endurance: 500,
    weight: 40,
    voidDust: 300,
    gold: 1500,
    text: '使用该盾牌攻击有30%概率使敌人中毒，每回合受到100点伤害，持续3回合',
    // Here the status gets its own numbers, 100 harm for 3 turns, where the stunning shields rely
    // on the defaults.
    preFunc: () => strike(30, '中毒', '中毒了', { num: 3, harm: 100 }),
  },
  幽灵盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 50,
    defProp: 0.25,
    endurance: 600,
    fixNeedDust: 2,
    weight: 10,
    voidDust: 500,
    gold: 2500,
    text: '使用该盾牌攻击时无视防御',
    // Defence is countered by adding the enemy's defence to the shield's own attack, not by
    // changing the enemy. With 100 attack against 40 defence the result is 140.
    myAtk(piece) {
      // Compared by id, not by name, so a second shield of the same kind lying in the bag keeps
      // its plain attack value.
      const worn = data.weapon?.id === piece.id;
      // A negative defence counts as 0, so it cannot lower the attack: against -20 a shield of 100
      // stays at 100. Outside battle nothing is added either.
      return piece.atk + (worn && data.battleMonster ? Math.max(0, data.battleMonster.def) : 0);
    },
  },
  冠军盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 60,
    defProp: 0.3,
    endurance: 800,
    fixNeedDust: 2,
    weight: 30,
    voidDust: 700,
    gold: 3500,
    text: '使用该盾牌攻击有30%概率使敌人眩晕1回合，另有30%概率使敌人受内伤，3回合内受到的治疗减少75%',
    // Since `strike` returns true even on a miss, `&&` does not cut the second draw off. The two
    // statuses are drawn independently, and one blow can bring both, one or neither.
    preFunc: () => strike(30, '眩晕', '眩晕了') && strike(30, '内伤', '受了内伤'),
  },
  暴风盾牌: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 70,
    defProp: 0.35,
    endurance: 1000,
    fixNeedDust: 2,
    weight: 20,
    voidDust: 1000,
    gold: 5000,
    text: '使用该盾牌攻击有30%概率使敌人被封印，3回合内无法使用技能',
    preFunc: () => strike(30, '封印', '被封印了'),
  },
  龙盾: {
    isWeapon: true,
    isDunpai: true,
    onlyOne: true,
    level: 80,
    defProp: 0.4,
    endurance: 1200,
    fixNeedDust: 2,
    weight: 50,
    voidDust: 1500,
    gold: 7500,
    text: '使用该盾牌攻击有50%概率获得龙棘状态，持续1回合，攻击你的怪物会受到等同于自身攻击力的伤害',
    // Does not use `strike`, because the status goes to the player instead of the enemy and needs
    // a value taken from the enemy.
    preFunc() {
      // The name check ties the effect to a 龙盾 in the weapon slot. The draw comes last, so no
      // number is used up when the other conditions already fail.
      if (data.battleMonster && data.weapon?.name === '龙盾' && randomNum() <= 50) {
        addBattleLog('你获得了龙棘状态');
        // The harm returned is copied from the enemy's attack at this moment. Against an enemy
        // with 500 attack it is 500, and a change of that attack afterwards does not alter this
        // status.
        addStatus(data, getStatus('龙棘', { returnHarm: data.battleMonster.atk, num: 1 }));
      }
      // The blow goes ahead whether or not the status was gained, as with `strike`.
      return true;
    },
  },
};

/** They work while they are in the bag. The first five are gifts of a companion and work for nobody else. */
export const amulets: Rows<ElementCfg> = {
  草编戒指: {
    isAmulet: true,
    onlyOne: true,
    voidDust: 0,
    gold: 0,
    text: '同伴亲手编的戒指；怪物攻击时有10%概率愣住，让你乘机追击，对克系神无效；带在背包中即可生效，同名护身符效果无法叠加',
  },
  牙齿项链: {
    isAmulet: true,
    onlyOne: true,
    voidDust: 0,
    gold: 0,
    text: '同伴亲手串的项链；怪物将要先手时，有30%概率提前发觉，由你先行动；怪物还没行动时无法阻止你逃跑；带在背包中即可生效，同名护身符效果无法叠加',
  },
  水晶徽章: {
    isAmulet: true,
    onlyOne: true,
    voidDust: 0,
    gold: 0,
    text: '同伴亲手做的徽章；回合结束时生命值不高于30%，获得心灵守护，3回合内每回合恢复怪物攻击力2倍的生命值，每场战斗一次；带在背包中即可生效，同名护身符效果无法叠加',
  },
  灵魂布偶: {
    isAmulet: true,
    onlyOne: true,
    voidDust: 0,
    gold: 0,
    text: '同伴亲手缝的布偶；在你将要彻底死去时，救你一次；带在背包中即可生效，同名护身符效果无法叠加',
  },
  破烂的布偶: {
    isAmulet: true,
    onlyOne: true,
    voidDust: 0,
    gold: 0,
    text: '它替你挡下了死亡，已经没有任何效果',
  },
  '护身符：渔夫': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '钓鱼时，每种收获都有20%概率多钓到一些；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：打捞者': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '没有鱼上钩时，钓到物品的概率从30%提高到40%；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：透明人': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '怪物主动攻击你的概率减半；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：鹰眼': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '探索时看见距离2以内的地图，而不是1；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：沉眠': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '在床上睡觉时，每15分钟多恢复1点生命值（原本为2点）；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：铁匠': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '锻造装备的属性浮动从20%减少到15%；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：逃离': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '逃跑成功率提高10%；带在背包中即可生效，同名护身符效果无法叠加',
  },
  '护身符：警惕': {
    isAmulet: true,
    onlyOne: true,
    voidDust: 10000,
    gold: 50000,
    text: '战斗开始时，怪物不会先手攻击；带在背包中即可生效，同名护身符效果无法叠加',
  },
};

/**
 * Each row pairs the carrying capacity it adds with a weight of its own. For 背篓 that is 50 added
 * at a weight of 10, while 布包 adds 100 at a weight of 3. The last two weigh nothing, and what 神力背包
 * does beyond its 100 is described in its text but not carried out in this table.
 */
export const bags: Rows<ElementCfg> = {
  背篓: { onlyOne: true, addWeight: 50, weight: 10, voidDust: 5, gold: 5 },
  布包: { onlyOne: true, addWeight: 100, weight: 3, voidDust: 10, gold: 25 },
  皮包: { onlyOne: true, addWeight: 150, weight: 5, voidDust: 20, gold: 100 },
  灵纹布包: { onlyOne: true, addWeight: 200, weight: 5, voidDust: 50, gold: 500 },
  海胆皮包: { onlyOne: true, addWeight: 200, weight: 5, voidDust: 50, gold: 500 },
  毛线背包: { onlyOne: true, addWeight: 250, weight: 5, voidDust: 100, gold: 1000 },
  魔兽皮包: { onlyOne: true, addWeight: 300, weight: 10, voidDust: 100, gold: 1500 },
  珍贵皮包: { onlyOne: true, addWeight: 400, weight: 10, voidDust: 500, gold: 2500 },
  龙皮背包: { onlyOne: true, addWeight: 500, weight: 10, voidDust: 1000, gold: 5000 },
  真龙皮包: { onlyOne: true, addWeight: 700, weight: 10, voidDust: 2000, gold: 10000 },
  时空背包: {
    onlyOne: true,
    addWeight: 1000,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '可以从种族周目商店购买',
  },
  神力背包: {
    onlyOne: true,
    addWeight: 100,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '只能从成就获得；装备后移动不受负重限制',
  },
};
