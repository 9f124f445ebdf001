/*
 * Supplies the elf race line: bow and arrow crafting for the ranger path and animal forms for the
 * druid path. Arrows are items built on a shared template, which checks the worn bow before a shot
 * and combines the attack of player, bow and arrow. Druid stones first put a form status on the
 * player and rewrite their attributes, and the claw and slam stones then look for that status
 * before they strike.
 */
import { getBaseAtk } from '../../battle/damage';
import { hasStatus } from '../../battle/status';
import { addObjHp } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import type { Rows } from '../../core/tables';
import type { ElementCfg, ElementInstance } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import { afflict, gain, strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const elfBody = { hp: 100, weight: 80, atk: 2 };

const bows = {
  弓胚: createRecipesCfg({ 木材: 5, 纤维: 10 }),
  '弓胚：猎人': createRecipesCfg({ 铜锭: 5, 兽皮: 10, 蜘蛛丝: 5 }),
  '弓胚：灵魂': createRecipesCfg({ 木材: 5, 哥布林魔晶: 3, 魔晶石: 10, 蜘蛛丝: 5, 闪耀的皮: 10 }),
  '弓胚：巨人杀手': createRecipesCfg({ 铁锭: 10, 蜘蛛丝: 20, 疯狂之血: 5, 疯狂的心: 3 }),
};

const rangerBows = {
  ...bows,
  '弓胚：游侠': createRecipesCfg({ 木材: 10, 蜘蛛丝: 20, 精密骨骼: 20, 魔法宝石: 20 }),
  '弓胚：屠龙者': createRecipesCfg({ 铁锭: 10, 蜘蛛丝: 50, 龙皮: 10, 龙鳞: 10, 龙晶: 3 }),
};

/**
 * Shared by every elf race here: the base race uses it as it is, and the awakened ones spread it
 * and add their own. A change here reaches them all.
 */
const arrowSkills = {
  自然附着: stone('纤维', 1000),
  木箭: createRecipesCfg({ 木材: 1, 纤维: 2 }),
  魔法箭: createRecipesCfg({ 木材: 1, 蜘蛛丝: 2, 魔晶石: 2, 羽毛: 1 }),
  火焰箭: createRecipesCfg({ 木材: 1, 蜘蛛丝: 2, 纯净水晶: 2, 羽毛: 1 }),
};

const corrosive = createRecipesCfg({ 木材: 5, 强酸粘液: 20, 纤维: 20, 闪耀的皮: 1 });

const piercing = createRecipesCfg({ 铁锭: 1, 尖牙: 2, 哥布林魔晶: 1, 魔晶石: 1 });

const explosive = createRecipesCfg({ 附魔箭矢: 1, 元素印记: 2, 飓风魔核: 1, 女妖翅膀: 1 });

const druidSkills = {
  ...arrowSkills,
  变身巨熊: stone('纤维', 1000),
  变身猎豹: stone('纤维', 1000),
  撼地击: stone('纤维'),
  双爪撕裂: stone('纤维'),
};

/** Whether a bow is worn that can shoot such an arrow. */
function canShoot(arrow: ElementInstance): boolean {
  // Covers both an empty hand and a weapon that is not a bow.
  if (!data.weapon?.isBow) return refuse('必须装备弓类武器');
  // The bow's level must reach the arrow's: a level 10 bow can shoot 火焰箭 but not 腐蚀箭, which needs
  // 40.
  return data.weapon.level >= arrow.level || refuse('你的弓用不了这个箭矢');
}

/** Attack of player, bow and arrow together; `pierces` and `rate` are for special arrows. */
const shoot =
  ({ pierces = false, rate = 1 } = {}) =>
  (arrow: ElementInstance) =>
    getBaseAtk({ otherAtk: arrow.atk, pierces, rate });

/**
 * Template spread first into each arrow, so that fields written after it win. 穿甲箭 and 爆裂箭 depend
 * on this to replace myAtk while keeping the bow check.
 */
const arrow = { isArrow: true, endurance: 1, gold: 0, myAtk: shoot(), preFunc: canShoot };

const arrows: Rows<ElementCfg> = {
  自然附着: {
    canUse: true,
    text: '将一把武器的属性附着到弓胚上，制成可以装备的弓。武器会消失，弓也不能再打孔、镶嵌、附魔或锤炼，请先把武器强化好。',
    func() {
      // The stone only switches screens; choosing the weapon and the bow blank is left to the one
      // that opens.
      close('item-use-win');
      open('natural-attachment');
      return true;
    },
  },
  木箭: { ...arrow, atk: 10, level: 1, weight: 1, quality: 0, text: '需要装备弓。' },
  魔法箭: { ...arrow, atk: 50, level: 5, weight: 2, quality: 0, text: '需要装备5级以上的弓。' },
  火焰箭: {
    ...arrow,
    atk: 100,
    level: 10,
    weight: 2,
    text: '需要装备10级以上的弓。命中后使敌人燃烧3回合，每回合受到100点伤害。',
    // A flat 100 per turn, whatever the shot itself did.
    atkAfter: () => afflict('燃烧', { harm: 100 }),
  },
  腐蚀箭: {
    ...arrow,
    atk: 200,
    level: 40,
    weight: 1,
    quality: 2,
    text: '需要装备40级以上的弓。命中后敌人的防御力降低100点。',
    atkAfter() {
      // Lowers the monster's own defence with no lower limit, so every further arrow of this kind
      // takes off another 100.
      enemy().def -= 100;
    },
  },
  穿甲箭: {
    ...arrow,
    atk: 200,
    level: 50,
    weight: 3,
    quality: 2,
    text: '需要装备50级以上的弓。无视敌人的防御。',
    myAtk: shoot({ pierces: true }),
  },
  爆裂箭: {
    ...arrow,
    atk: 200,
    level: 50,
    weight: 2,
    quality: 2,
    atkNum: 5,
    text: '需要装备50级以上的弓。攻击5次，每次造成55%的伤害。',
    myAtk: shoot({ rate: 0.55 }),
  },
};

/** A stone that changes the player's form. Only one form can be taken in a battle. */
const form = (shape: '巨熊形态' | '猎豹形态', text: string, change: () => void): Partial<ElementCfg> => ({
  battleUse: true,
  battleCanUseNum: 1,
  gold: 0,
  text: `${text}，持续到战斗结束。每场战斗只能变身一次。`,
  func() {
    // battleCanUseNum belongs to one stone, so the shared status is what stops a bear from also
    // turning into a cheetah. The second status, named after the shape, is the one inForm() looks
    // for.
    if (hasStatus(data, '动物形态')) return refuse('你已经是动物形态了');
    gain('动物形态');
    gain(shape);
    change();
    // Comes after change(), which may have moved maxHp, so that hit points are handled against the
    // new maximum.
    addObjHp(data, 0);
    addBattleLog(`你变身为了${shape}`);
    return true;
  },
});

/**
 * The outer call fixes the shape when the table is built, and the inner function tests the status
 * at each use. The stronger stones grant the same shape names, so 撼地击 works after 变身巨熊 and 大地之熊
 * alike.
 */
const inForm = (shape: '巨熊形态' | '猎豹形态') => () =>
  hasStatus(data, shape) || refuse(`只能在变身为${shape}时使用`);

const druidStones: Rows<ElementCfg> = {
  变身巨熊: form('巨熊形态', '变身为巨熊，增加20%减伤，防御力提高30%（最少200点），生命上限翻倍', () => {
    data.reduceHart += 0.2;
    // The larger of 200 and 30% is added: defence 500 rises to 700, since 30% is only 150, while
    // 1000 rises to 1300.
    data.def += Math.max(200, Math.trunc(data.def * 0.3));
    data.maxHp *= 2;
  }),
  变身猎豹: form('猎豹形态', '变身为猎豹，攻击力翻倍，攻速+1，防御力和生命上限减半', () => {
    // Halves are truncated, so 301 defence becomes 150.
    data.def = Math.trunc(data.def / 2);
    data.maxHp = Math.trunc(data.maxHp / 2);
    data.atk *= 2;
    data.atkSpd++;
  }),
  大地之熊: form(
    '巨熊形态',
    '变身为大地之熊，增加30%减伤，防御力翻倍（最少提高500点），生命上限变为3倍',
    () => {
      data.reduceHart += 0.3;
      // Adding at least 500 makes 300 defence 800, while 900 is doubled to 1800.
      data.def += Math.max(500, data.def);
      data.maxHp *= 3;
    },
  ),
  幻影猎豹: form('猎豹形态', '变身为幻影猎豹，攻击力变为2.5倍，攻速+2', () => {
    data.atk = Math.trunc(data.atk * 2.5);
    data.atkSpd += 2;
  }),
  撼地击: {
    gold: 0,
    text: '只能在巨熊形态下使用，造成攻击力（包含武器）0.8倍的伤害，30%概率使敌人眩晕1回合。',
    myAtk: () => strike(0.8),
    preFunc: inForm('巨熊形态'),
    atkAfter() {
      if (chance(30)) afflict('眩晕');
    },
  },
  双爪撕裂: {
    gold: 0,
    atkNum: 2,
    text: '只能在猎豹形态下使用，攻击2次，每次造成攻击力（包含武器）0.7倍的伤害，30%概率使敌人流血3回合，每回合受到等级*4的伤害。',
    myAtk: () => strike(0.7),
    preFunc: inForm('猎豹形态'),
    atkAfter() {
      // Scales with level alone and not with attack: 200 per turn at level 50.
      if (chance(30)) afflict('流血', { harm: 4 * data.level });
    },
  },
};

export const elves: RacePack = {
  races: {
    精灵: {
      ...elfBody,
      text: '能制作弓和箭，并用它们攻击。',
      initItems: [
        { name: '技能石：木箭', num: 5 },
        { name: '弓胚', num: 1 },
        { name: '技能石：自然附着', num: 1000 },
        { name: '石矛', num: 1 },
      ],
      skills: arrowSkills,
      recipes: bows,
      get: '累计采集1000个浆果丛（包括扫荡，采集5次采空才算1个），次数可在统计中查看',
    },
    '精灵-游侠': {
      ...elfBody,
      attrPoint: 2,
      godRace: '精灵-游侠将军',
      text: '精灵一次觉醒种族，掌握更多箭矢的制作方法。',
      skills: { ...arrowSkills, 腐蚀箭: corrosive, 穿甲箭: piercing, 爆裂箭: explosive },
      recipes: rangerBows,
    },
    '精灵-游侠将军': {
      ...elfBody,
      attrPoint: 2,
      text: '精灵-游侠二次觉醒种族，所有箭矢的攻击次数+1。',
      skills: { ...arrowSkills, 腐蚀箭: corrosive, '穿甲箭-1': piercing, 爆裂箭: explosive },
      recipes: rangerBows,
    },
    '精灵-德鲁伊': {
      ...elfBody,
      attrPoint: 2,
      godRace: '精灵-荒野半神',
      text: '精灵一次觉醒种族，可以变身为动物。',
      skills: druidSkills,
      recipes: bows,
    },
    '精灵-荒野半神': {
      ...elfBody,
      attrPoint: 2,
      text: '精灵-德鲁伊二次觉醒种族，拥有更强的动物形态。',
      skills: { ...druidSkills, 大地之熊: stone('纤维', 1000), 幻影猎豹: stone('纤维', 1000) },
      recipes: bows,
    },
  },
  stones: { ...arrows, ...druidStones },
  statuses: {
    动物形态: { type: 'buff', keep: true, text: '你变身为了动物形态' },
    巨熊形态: { type: 'buff', keep: true, text: '你变身为了巨熊形态' },
    猎豹形态: { type: 'buff', keep: true, text: '你变身为了猎豹形态' },
  },
};
