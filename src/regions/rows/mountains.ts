/*
 * Declares one region as plain data, with small callbacks for what skills and items do in a fight.
 * Names tie the tables together: a drop counts as a material only if it matches a key in
 * forgeRecipes letter for letter. Merging looks up a recipe for each key of equip, so a piece
 * without one would throw there. 土狼, level 21, drops materials of 鳞刀, 齿甲 and 山脉皮甲, and so their
 * blueprints too: the first two from -3, the last, a level 23 piece, from -8.
 */
import { addStatus, getStatus } from '../../battle/status';
import { armour, demands, drop, monster, weapon } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import {
  blow,
  chance,
  enemy,
  holds,
  isBelow,
  ownCount,
  put,
  putOnSelf,
  tell,
  worldBossAddAttr,
} from '../../monsters/casting';
import type { RegionPack } from '../types';

/** 山地, beside 半岛: stone everywhere, and beasts turning into it. */
export const mountains: RegionPack = {
  index: 2,
  map: {
    name: '山地',
    level: [21, 30],
    worldBoss: '重瞳魔猿',
    mythMonster: ['赤土龙龟', '污浊山魄'],
    finalBoss: '土元素领主',
  },
  palette: '溪流 地脉 悬崖 孤峰 山脊 海崖 峡谷 盆地 兽穴',
  joins: { '溪流 地脉 悬崖 孤峰 山脊': '溪流 地脉 悬崖 孤峰 山脊 海崖 峡谷 盆地 兽穴' },
  moreJoins: {
    峡谷: '溪流 地脉 悬崖 孤峰 山脊 海崖',
    盆地: '溪流 地脉 悬崖 孤峰 山脊 海崖',
    兽穴: '溪流 地脉 悬崖 孤峰 山脊 海崖',
  },
  colors: {
    溪流: '#89ccdb',
    地脉: '#795548',
    悬崖: '#a90000',
    孤峰: '#9e9e9e',
    山脊: '#cb6904',
    海崖: '#0037ff',
  },

  terrainElements: {
    溪流: {
      monster: { 土狼: 80, 穿山兽: 70, 森蚺: 90, 石猴: 50, 地钉仓鼠: 30, 圆角山羊: 10, 石甲巨鹰: 20 },
      elements: {
        水源: { num: [1, 3], maxNum: 5 },
        鱼群: { num: [1, 2], maxNum: 3 },
        草丛: { num: [1, 2], maxNum: 3 },
        树木: { num: [1, 2], maxNum: 3 },
        浆果丛: { num: [0, 2], maxNum: 3 },
        石块: { num: [0, 1], maxNum: 1 },
        石冉树: { num: [1, 2], maxNum: 4 },
      },
    },
    地脉: {
      monster: { 穿山兽: 50, 地钉仓鼠: 90, 厚土毒蝎: 90, 壮硕石元素: 80 },
      elements: {
        石块: { num: [0, 1], maxNum: 1 },
        铁矿石: { num: [0, 2], maxNum: 2 },
        铜矿石: { num: [0, 2], maxNum: 2 },
        金矿石: { num: [0, 2], maxNum: 2 },
        魔晶矿脉: { num: [2, 4], maxNum: 1 },
        黄晶矿: { num: [1, 3], maxNum: 3 },
        岩缝: { num: [1, 3], maxNum: 3 },
      },
    },
    悬崖: {
      monster: { 岩雀: 80, 森蚺: 50, 石甲巨鹰: 70, 山岭巨人: 5 },
      elements: {
        草丛: { num: [0, 1], maxNum: 2 },
        树木: { num: [0, 1], maxNum: 2 },
        石块: { num: [1, 2], maxNum: 2 },
        岩缝: { num: [0, 2], maxNum: 2 },
        红色藤蔓: { num: [1, 3], maxNum: 5 },
        石冉树: { num: [1, 3], maxNum: 4 },
      },
    },
    孤峰: {
      monster: { 穿山兽: 80, 圆角山羊: 90, 石甲巨鹰: 80, 山岭巨人: 5 },
      elements: {
        草丛: { num: [1, 3], maxNum: 4 },
        树木: { num: [1, 2], maxNum: 3 },
        浆果丛: { num: [1, 2], maxNum: 3 },
        石块: { num: [0, 2], maxNum: 2 },
        岩缝: { num: [0, 1], maxNum: 1 },
        黄晶矿: { num: [-1, 2], maxNum: 2 },
        红色藤蔓: { num: [0, 1], maxNum: 2 },
        石冉树: { num: [2, 3], maxNum: 5 },
      },
    },
    山脊: {
      monster: {
        穿山兽: 60,
        圆角山羊: 70,
        厚土毒蝎: 50,
        岩雀: 70,
        石甲巨鹰: 90,
        壮硕石元素: 30,
        山岭巨人: 5,
      },
      elements: {
        草丛: { num: [1, 2], maxNum: 3 },
        石块: { num: [0, 1], maxNum: 1 },
        岩缝: { num: [0, 1], maxNum: 1 },
        石冉树: { num: [0, 1], maxNum: 2 },
      },
    },
    海崖: {
      monster: { 石猴: 30, 岩雀: 90, 石甲巨鹰: 80, 独角海象: 10, 弄潮鱼人: 5 },
      elements: {
        草丛: { num: [0, 2], maxNum: 3 },
        石块: { num: [0, 2], maxNum: 2 },
        红色藤蔓: { num: [1, 2], maxNum: 3 },
      },
    },
    峡谷: {
      monster: { 土狼: 70, 穿山兽: 90, 石猴: 80, 地钉仓鼠: 30, 厚土毒蝎: 60, 壮硕石元素: 10 },
      elements: { 红色藤蔓: { num: [0, 1], maxNum: 2 } },
    },
    盆地: {
      monster: { 土狼: 80, 森蚺: 90, 石猴: 90, 厚土毒蝎: 80 },
      elements: { 石冉树: { num: [1, 2], maxNum: 3 }, 红色藤蔓: { num: [2, 3], maxNum: 5 } },
    },
    兽穴: {
      monster: { 土狼: 90, 穿山兽: 80, 森蚺: 90, 石猴: 70, 地穴领主: 10 },
      elements: { 红色藤蔓: { num: [0, 1], maxNum: 2 } },
    },
  },

  monsters: {
    土狼: monster(
      { level: 21, hp: 450, atk: 50, def: 5, exp: 100, atkTime: '日', atkProb: 5, tags: ['野兽'] },
      drop('肉', 1, 3),
      drop('硬狼皮', 1, 2),
      drop('石化尖牙', 1, 2),
      drop('石化利爪', 1, 2),
    ),
    穿山兽: monster(
      { level: 22, hp: 350, atk: 40, def: 30, exp: 150, atkProb: 5, tags: ['野兽'] },
      drop('石化鳞片', 2, 4),
      drop('石化尖牙', 1, 2),
      drop('石化利爪', 1, 2),
    ),
    森蚺: monster(
      {
        level: 23,
        hp: 500,
        atk: 45,
        def: 25,
        exp: 300,
        atkSpd: 4,
        atkTime: '夜',
        atkProb: 5,
        tags: ['野兽'],
      },
      drop('蛇胆'),
      drop('石化鳞片', 1, 3),
      drop('大蛇牙', 1, 2),
      drop('肉', 2, 3),
    ),
    岩雀: monster(
      { level: 24, hp: 550, atk: 50, def: 20, exp: 400, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('石化羽毛', 1, 3),
      drop('魔核'),
      drop('魔兽肉', 1, 2),
      drop('石化喙', 0, 1),
      drop('石化利爪', 1, 2),
    ),
    石猴: monster(
      { level: 25, hp: 600, atk: 55, def: 20, exp: 450, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('石化毛皮'),
      drop('魔核'),
      drop('魔兽肉', 2, 3),
      drop('石化尖牙', 1, 3),
    ),
    地钉仓鼠: monster(
      {
        level: 26,
        hp: 500,
        atk: 50,
        def: 10,
        exp: 500,
        atkTime: '夜',
        atkProb: 5,
        tags: ['魔兽'],
        skills: [
          {
            name: '地刺',
            type: 'start',
            text: '进入战斗时触发，给自己附加地刺状态，受到玩家攻击时，给玩家造成怪物自身50%攻击力的伤害，该状态不会自动消失。',
            // The monster is read in here and not while the table is built, since the one meant is
            // the opponent of the current fight. The type makes this a skill for the start of the
            // fight.
            use(cast) {
              // The harm is worked out now and handed over as a finished number: an attack of 50
              // gives 25, and 55 gives 27, because the fraction is dropped. If the monster's
              // attack changes later, the number passed here doesn't follow.
              putOnSelf('地刺', { returnHarm: Math.trunc(enemy().atk * 0.5) });
              tell(cast, '获得了地刺状态。');
            },
          },
        ],
      },
      drop('石化颊囊', 1, 2),
      drop('魔兽肉', 0, 1),
      drop('魔核'),
    ),
    圆角山羊: monster(
      { level: 27, hp: 600, atk: 60, def: 30, exp: 600, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('圆角', 1, 2),
      drop('石化毛皮'),
      drop('魔兽肉', 2, 4),
      drop('魔核'),
    ),
    厚土毒蝎: monster(
      {
        level: 28,
        hp: 500,
        atk: 90,
        def: 30,
        exp: 700,
        atkSpd: 2,
        atkTime: '夜',
        atkProb: 5,
        tags: ['魔兽'],
      },
      drop('石化甲壳'),
      drop('石化钳子', 1, 2),
      drop('土毒蝎尾'),
      drop('魔兽肉', 1, 2),
      drop('魔核'),
    ),
    石甲巨鹰: monster(
      { level: 29, hp: 700, atk: 70, def: 40, exp: 800, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('石化大羽', 1, 3),
      drop('石化巨爪', 1, 2),
      drop('石化大喙'),
      drop('石化皮肤'),
      drop('魔兽肉', 1, 2),
      drop('魔核'),
    ),
    壮硕石元素: monster(
      {
        level: 30,
        hp: 1000,
        atk: 70,
        def: 50,
        exp: 1000,
        atkSpd: 2,
        atkTime: '日',
        atkProb: 5,
        tags: ['元素生物'],
      },
      drop('石之核'),
      drop('元素碎石', 2, 5),
    ),
    山岭巨人: monster(
      {
        type: '精英',
        level: 30,
        hp: 3000,
        atk: 90,
        def: 50,
        exp: 2500,
        atkSpd: 1,
        tags: ['人型生物', '巨型生物'],
        skills: [
          {
            name: '山岭重拳',
            atr: 50,
            text: '30%概率使用，使用时命中率为50%，命中即造成3.5倍攻击力的伤害。无论是否命中，都会给自身附加僵直状态，无法行动，持续1回合。',
            // Wrapped in a function so that the dice are thrown at each check; a bare chance(30)
            // would be thrown once, while the table is built, and its result would stay. This roll
            // only decides whether the skill is used. The hit is a separate matter, set by atr, so
            // with 30% and then 50% about 15 of 100 checks end in damage.
            check: () => chance(30),
            getNum: blow(3.5),
            // The state goes on the giant itself, as the price of the blow, and according to the
            // text a miss costs it just as much. The void makes the arrow return undefined;
            // without it, whatever putOnSelf gives back would reach the caller of getStatus.
            getStatus: () => void putOnSelf('僵直', { num: 2 }),
          },
        ],
      },
      drop('山岭之心'),
      drop('石巨人之眼', 1, 2),
      drop('魔力之源'),
    ),
    重瞳魔猿: monster(
      {
        type: '传说',
        level: 30,
        hp: 8000,
        atk: 120,
        def: 45,
        exp: 4000,
        atkSpd: 4,
        atkTime: '日',
        tags: ['魔兽', '人型生物'],
        skills: [{ name: '重拳', extend: '横扫' }],
      },
      drop('魔力毛皮'),
      drop('石化重瞳', 1, 2),
      drop('石化猿脑'),
    ),
    赤土龙龟: monster(
      {
        type: '神话',
        level: 30,
        hp: 15000,
        atk: 120,
        def: 80,
        exp: 6000,
        atkSpd: 1,
        tags: ['魔兽', '巨型生物'],
        skills: [
          {
            name: '龟缩',
            type: 'berserk',
            text: '生命值低于50%，且身上没有龟缩状态时，有10%几率使用，缩入龟壳中，获得龟缩状态，无法行动，防御力增加100，每回合恢复2%生命值。龟缩状态不会随回合结束而减少层数，当生命值高于80%时自动取消龟缩状态',
            // The tests run from left to right and stop at the first that fails, so the 10% roll
            // is made only when life is low and the state is absent. Note the units: isBelow takes
            // a fraction, chance a percentage. The middle test also protects the defence, because
            // use adds its 100 without looking: a second use during the same state would take 80
            // to 180 and then to 280.
            check: () => isBelow(0.5) && !ownCount('龟缩') && chance(10),
            use(cast) {
              // This is written to the monster and outlasts the call. The status put on below
              // carries only the recovery, not these 100 points, so anything that undoes the rise
              // has to use the same number.
              enemy().def += 100;
              // The recovery is a share of the maximum, not of the life that is left, and is fixed
              // as a whole number at the moment of use. A maximum of 15000 gives 300 a round.
              putOnSelf('龟缩', { addHp: Math.trunc(enemy().maxHp * 0.02) });
              tell(cast, '缩入了龟壳中');
            },
          },
        ],
      },
      drop('位面坐标：后院', -3, 1),
      drop('技能石：石甲术', 1, 3),
      drop('神性结晶', 1, 3),
      drop('龙龟碎壳', 2, 5),
      drop('赤土之源'),
    ),
    污浊山魄: monster(
      {
        type: '神话',
        level: 30,
        hp: 11000,
        atk: 155,
        def: 40,
        exp: 6500,
        tags: ['不死族', '幽灵', '污染'],
        skills: ['腐蚀'],
      },
      drop('位面坐标：深渊', -3, 1),
      drop('影魔传说', -200, 1),
    ),
    土元素领主: monster(
      {
        type: '神话',
        level: 30,
        hp: 30000,
        atk: 90,
        def: 40,
        exp: 25000,
        tags: ['元素生物', '巨型生物'],
        noOneKill: true,
        skills: [
          {
            name: '硬化',
            type: 'berserk',
            text: '20%概率使用，在当前属性的基础上提高10%攻击力和20%防御力，最少提高10点。',
            // Only the dice are asked, not whether the skill was used before. It can therefore
            // come again and again, on average at one check in five, and by its text each use
            // builds on the attributes reached by then.
            check: () => chance(20),
            use(cast) {
              // Both shares are fractions, attack first and defence second. For the row's 90 and
              // 40 they come to 9 and 8, less than the 10 that the text names as the smallest
              // rise. That minimum isn't an argument here, so editing it in the text alone changes
              // nothing in the fight. The percentages in the text and in the message below are
              // written out by hand as well and must be kept in step with this call.
              worldBossAddAttr(0.1, 0.2);
              tell(cast, '提高了10%攻击力和20%防御力');
            },
          },
          '世界之力',
        ],
      },
      drop('30级武器打孔石', 1, 3),
      drop('30级护甲打孔石', 1, 3),
      drop('世界之力：4点'),
    ),
  },

  elements: {
    黄晶矿: {
      canGather: true,
      time: 10,
      num: 3,
      needItem: ['铁镐', '光荣镐'],
      mopUp: true,
      getItem: [drop('黄水晶', 1, 2), drop('魔力水晶', 0, 1)],
    },
    红色藤蔓: { canGather: true, time: 10, num: 3, day: 3, mopUp: true, getItem: [drop('石血藤', 1, 2)] },
    岩缝: {
      canGather: true,
      time: 30,
      num: 1,
      needItem: ['木镐', '石镐', '铁镐', '光荣镐'],
      mopUp: true,
      getItem: [drop('石头', 1, 2), drop('大地之心', -3, 1)],
    },
    石冉树: {
      canGather: true,
      time: 20,
      num: 10,
      day: 5,
      needItem: ['铁斧', '光荣斧'],
      mopUp: true,
      getItem: [drop('石冉木', 0, 1)],
    },
    黄水晶: { voidDust: 10, gold: 50, elemental: { 土: 5 } },
    石血藤: { canUse: true, hp: 3, voidDust: 6, gold: 30, elemental: { 木: 1 } },
    大地之心: {
      battleUse: true,
      voidDust: 1000,
      gold: 5000,
      text: '使用后获得大地之心状态，防御力增加50，持续5回合，多次使用可叠加持续回合数',
      func() {
        // This has to be tested before put, for afterwards the state would be held and the bonus
        // would never be given. From a defence of 100 the first use leads to 150. A second use
        // while the state lasts leaves it at 150 and goes straight on to put. Once the state is
        // gone, the next use adds 50 again.
        if (!holds('大地之心')) data.def += 50;
        // Called on every use, not just the first, since by the text a repeat lengthens the state.
        // The 50 points aren't passed along, so the amount above is known only to the line that
        // adds it.
        put('大地之心');
        return true;
      },
    },
    石冉木: { voidDust: 20, gold: 100, elemental: { 土: 4, 木: 3 } },
    石化炸弹: {
      isThrow: true,
      atk: 300,
      weight: 10,
      endurance: 1,
      voidDust: 200,
      gold: 1000,
      text: '30%概率使怪物石化1回合',
      throwFunc() {
        // The status is fetched only after the roll has succeeded, so a failed one leaves the
        // monster's states untouched. The target is named outright as the monster of the current
        // fight, whereas put, used for 大地之心 above, takes none. The 30 is a percentage and is
        // repeated by hand in the text.
        if (chance(30)) addStatus(data.battleMonster, getStatus('石化'));
      },
    },
  },

  monsterItems: {
    硬狼皮: { fromMonster: true, voidDust: 25, gold: 75, elemental: { 木: 4, 土: 6 } },
    石化尖牙: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 土: 8 } },
    石化鳞片: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 4, 土: 6 } },
    石化利爪: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 7, 土: 4 } },
    大蛇牙: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 7, 木: 4 } },
    石化羽毛: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 木: 3, 土: 4 } },
    石化喙: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 金: 4, 土: 5 } },
    石化毛皮: { fromMonster: true, voidDust: 60, gold: 300, elemental: { 木: 7, 土: 2 } },
    石化颊囊: { fromMonster: true, voidDust: 60, gold: 300, elemental: { 木: 6, 土: 2 } },
    圆角: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 5, 土: 3 } },
    石化甲壳: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 6, 土: 4 } },
    石化钳子: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 3, 土: 5 } },
    土毒蝎尾: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 木: 3, 水: 8 } },
    石化大羽: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 4, 土: 5 } },
    石化皮肤: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 7, 土: 4 } },
    石化巨爪: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 土: 7, 金: 3 } },
    石化大喙: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 2, 金: 5 } },
    石之核: { fromMonster: true, voidDust: 80, gold: 400, elemental: { 土: 10 } },
    元素碎石: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 土: 5 } },
    山岭之心: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 3, 金: 2 } },
    石巨人之眼: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 3, 金: 2 } },
    魔力之源: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 极: 8 } },
    魔力毛皮: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 10, 极: 1 } },
    石化重瞳: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 8, 土: 5, 极: 1 } },
    石化猿脑: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 极: 10 } },
    龙龟碎壳: { fromMonster: true, voidDust: 500, gold: 2500, elemental: { 金: 5, 极: 2 } },
    赤土之源: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 土: 20, 极: 2 } },
    '技能石：石甲术': {
      battleUse: true,
      battleCanUseNum: 1,
      quality: 1,
      voidDust: 20,
      gold: 50,
      text: '防御力增加30%，攻速-1，每场战斗只能使用一次',
      func() {
        // Takes 30% of the defence at this moment, cut to a whole number: 105 gains 31 and becomes
        // 136, while 3 gains nothing. Bonuses already in the defence are raised too, so the order
        // of items matters. From 100, 大地之心 followed by this stone gives 195, but the stone
        // followed by 大地之心 gives 180.
        data.def += Math.trunc(data.def * 0.3);
        // A fixed step, with no lower bound at this point. The limit of one use per fight isn't
        // tested in this function either; it is stated by battleCanUseNum in the row. Without that
        // limit each use would raise the already raised defence and cost another point of speed.
        data.atkSpd -= 1;
        addBattleLog('使用了石甲术，防御力增加30%，攻速-1');
        return true;
      },
    },
  },

  equip: {
    鳞刀: weapon({ level: 20, atk: 25, def: 5, endurance: 700, weight: 20, voidDust: 250, gold: 800 }),
    齿甲: armour({ level: 20, def: 30, endurance: 700, weight: 10, voidDust: 250, gold: 800 }),
    狼牙棒: weapon({ level: 23, atk: 33, def: 10, endurance: 700, weight: 30, voidDust: 300, gold: 1000 }),
    山脉皮甲: armour({ level: 23, def: 40, endurance: 700, weight: 20, voidDust: 300, gold: 1000 }),
    荆棘毒镰: weapon({ level: 27, atk: 40, def: 15, endurance: 700, weight: 25, voidDust: 350, gold: 1200 }),
    镶嵌石甲: armour({ level: 27, def: 50, endurance: 700, weight: 30, voidDust: 350, gold: 1200 }),
    山岭重锤: weapon({
      level: 30,
      atk: 100,
      def: 30,
      atkSpd: -2,
      quality: 3,
      hole: 4,
      endurance: 1000,
      weight: 50,
      voidDust: 1500,
      gold: 7500,
      text: '装备的护甲为山脉之心时，攻击力提高30%',
      // Worked out at each call from the armour worn then, so changing armour shows in the next
      // result while the piece itself stays as it is. With no armour the optional chain gives
      // undefined, which doesn't equal the name, and the factor is 1. The sum starts from the
      // piece's own attack and not from the 100 written above: 100 becomes 130, and a piece with
      // 115 gets 149, as the fraction is dropped.
      myAtk: (piece) => Math.trunc(piece.atk * (data.armor?.name === '山脉之心' ? 1.3 : 1)),
    }),
    山脉之心: armour({
      level: 40,
      atk: 50,
      def: 180,
      hp: 1500,
      quality: 4,
      hole: 6,
      endurance: 2000,
      weight: 50,
      voidDust: 5000,
      gold: 25000,
    }),
  },
  forgeRecipes: {
    鳞刀: { 硬狼皮: 5, 石化尖牙: 5, 石化鳞片: 10, 石化利爪: 5 },
    齿甲: { 硬狼皮: 5, 石化尖牙: 5, 石化鳞片: 10, 大蛇牙: 5 },
    狼牙棒: { 石化喙: 5, 圆角: 5, 石冉木: 10, 石化颊囊: 5 },
    山脉皮甲: { 石化羽毛: 5, 石化毛皮: 5, 黄水晶: 10, 石化尖牙: 5 },
    荆棘毒镰: { 石化巨爪: 10, 石化大喙: 5, 土毒蝎尾: 5, 石化钳子: 5 },
    镶嵌石甲: { 石化甲壳: 5, 石化大羽: 10, 黄水晶: 5, 石化鳞片: 10 },
    山岭重锤: { 石巨人之眼: 4, 石化重瞳: 4, 山岭之心: 3, 铁锭: 20 },
    山脉之心: { 龙龟碎壳: 15, 赤土之源: 5, 魔力毛皮: 5, 石化猿脑: 5 },
  },

  deity: {
    水之女神: {
      hates: [...demands('土狼 森蚺', 10, 30), ...demands('厚土毒蝎', 10, 40)],
      likes: [...demands('石之核', 10, 40), ...demands('石巨人之眼', 3, 50), ...demands('魔力毛皮', 1, 50)],
    },
    狩猎之神: {
      hates: [
        ...demands('土狼 穿山兽 森蚺 岩雀 石猴', 10, 30),
        ...demands('地钉仓鼠 圆角山羊 厚土毒蝎', 10, 40),
        ...demands('赤土龙龟', 1, 60),
      ],
      likes: [
        ...demands('硬狼皮 石化尖牙 石化鳞片 石化利爪 石化羽毛 石化喙 石化毛皮', 10, 30),
        ...demands('石化颊囊 圆角 石化甲壳 石化钳子 土毒蝎尾 石化大羽 石化皮肤 石化巨爪', 10, 40),
        ...demands('石化重瞳 石化猿脑', 1, 50),
        ...demands('龙龟碎壳', 2, 60),
      ],
    },
  },

  shop: {
    资源: '纤维 木材 树枝 燧石 石头 黄水晶 魔力水晶 黑曜石 魔晶石 石冉木',
    食物: '鱼 肉 水 魔兽肉 浆果',
    素材: '铁锭 铜锭 金锭 硬狼皮 石化尖牙 石化鳞片 石化利爪 大蛇牙 石化羽毛 石化喙 石化毛皮 石化颊囊 圆角 石化甲壳 石化钳子 土毒蝎尾 石化大羽 石化皮肤 石化巨爪 石化大喙 虚空粉尘',
    料理: '烤肉 烤鱼 烤魔兽肉 鱼汤',
    药品: '草药 石血藤 猩红药膏',
    稀有物品:
      '地穴领主之爪 地穴领主的壳 海象角 海象皮 海象牙 石之核 元素碎石 神性结晶 山岭之心 石巨人之眼 魔力毛皮 魔力之源 石化重瞳 石化猿脑 龙龟碎壳 赤土之源 大地之心',
  },
};
