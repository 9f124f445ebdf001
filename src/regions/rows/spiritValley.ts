/*
 * Describes one map of tier 4, for levels 41 to 50, as a single constant whose tables refer to one
 * another by name. A terrain names the monsters that prowl on it, a monster's name leads to its
 * row, its drops and its skills, and the drops feed the forge recipes, the gods' wishes and the
 * shop. A name therefore has to change in each table at once; some, such as 龙人活尸, have their row
 * in another region's pack. The tables are built when the module loads, while the skill and item
 * functions run in battle and read the player's record and the current enemy then.
 */
import { getStatus, riseFormula } from '../../battle/status';
import { armour, demands, drop, monster, weapon } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { always, chance, enemy, holds, isBelow, piercing, put, tell } from '../../monsters/casting';
import { worldBossAddAttr } from '../../monsters/skills';
import type { RegionPack } from '../types';

/** 灵谷, beside 死地: ghosts, whose blows no armour stops. */
export const spiritValley: RegionPack = {
  index: 4,
  map: {
    name: '灵谷',
    level: [41, 50],
    worldBoss: '驱灵人',
    mythMonster: ['灾祸之灵', '黑暗低语'],
    finalBoss: '无形意志',
  },
  palette: '灵丛 寒池 光壁 星柱 祭坛 黑雾 莹巢 鬼林',
  joins: { '灵丛 寒池 光壁 星柱 祭坛 黑雾 莹巢 鬼林': '灵丛 寒池 光壁 星柱 祭坛 黑雾 莹巢 鬼林' },
  moreJoins: {},
  colors: {
    灵丛: '#89ccdb',
    寒池: '#2196f3',
    光壁: '#29ffe9',
    星柱: '#cb6904',
    祭坛: '#6b6c6b',
    黑雾: '#795548',
    莹巢: '#009688',
    鬼林: '#9c27b0',
  },

  terrainElements: {
    灵丛: {
      monster: { 幽光精灵: 80, 草木精魂: 90, 自然之灵: 80, 半灵人: 5, 龙人活尸: 3 },
      elements: { 幽灵花丛: { num: [1, 3], maxNum: 5 } },
    },
    寒池: {
      monster: { 幽光精灵: 60, 游荡残魂: 80, 寄灵死尸: 90, 灵魂缝合怪: 30 },
      elements: {
        水源: { num: [1, 3], maxNum: 5 },
        鱼群: { num: [2, 4], maxNum: 5 },
        幽灵矿脉: { num: [0, 1], maxNum: 1 },
      },
    },
    光壁: { monster: { 黑暗之影: 80, 幽灵魔像: 90 }, elements: { 幽灵矿脉: { num: [1, 3], maxNum: 3 } } },
    星柱: {
      monster: { 黑暗之影: 50, 游荡残魂: 70, 幽灵魔像: 80 },
      elements: { 幽灵矿脉: { num: [1, 2], maxNum: 2 } },
    },
    祭坛: { monster: { 寄灵死尸: 80, 灵魂缝合怪: 90, 半灵人: 5, 复活的血肉: 5, 龙人活尸: 3 } },
    黑雾: {
      monster: {
        幽光精灵: 60,
        黑暗之影: 90,
        游荡残魂: 50,
        噬魂兽: 80,
        幽灵猎手: 70,
        半灵人: 5,
        复活的血肉: 5,
        死亡骑士: 3,
        龙人活尸: 3,
      },
      elements: { 幽灵花丛: { num: [0, 2], maxNum: 3 } },
    },
    莹巢: {
      monster: { 草木精魂: 90, 噬魂兽: 70, 自然之灵: 90 },
      elements: { 幽灵花丛: { num: [0, 2], maxNum: 3 } },
    },
    鬼林: {
      monster: { 草木精魂: 90, 噬魂兽: 80, 幽灵猎手: 90, 半灵人: 5, 复活的血肉: 5, 龙人活尸: 3 },
      elements: { 活树: { num: [1, 3], maxNum: 5 } },
    },
  },

  monsters: {
    幽光精灵: monster(
      { level: 41, hp: 1800, atk: 100, exp: 2000, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('精灵气息'),
      drop('幽光碎片', 1, 2),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    黑暗之影: monster(
      { level: 42, hp: 1900, atk: 120, exp: 2100, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('黑暗灵团', 1, 2),
      drop('暗影精油', 0, 2),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    草木精魂: monster(
      { level: 43, hp: 2000, atk: 130, exp: 2200, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('草木精华'),
      drop('自然魂魄'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    游荡残魂: monster(
      { level: 44, hp: 2300, atk: 150, exp: 2300, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('残破的记忆', 1, 3),
      drop('迷茫的灵魂'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    寄灵死尸: monster(
      { level: 45, hp: 3500, atk: 150, def: 50, exp: 2400, atkProb: 5, tags: ['不死族', '人型生物'] },
      drop('风干骨肉', 1, 3),
      drop('萎缩脑核'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    噬魂兽: monster(
      { level: 46, hp: 4000, atk: 160, def: 100, exp: 2500, atkProb: 5, tags: ['不死族', '魔兽'] },
      drop('噬灵獠牙', 1, 2),
      drop('破魂利爪', 1, 2),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    自然之灵: monster(
      { level: 47, hp: 3000, atk: 150, exp: 2600, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('自然之心'),
      drop('静谧的灵魂'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    幽灵猎手: monster(
      { level: 48, hp: 3000, atk: 200, exp: 2700, atkProb: 5, tags: ['不死族', '幽灵', '人型生物'] },
      drop('幽灵猎刀'),
      drop('杀戮意志'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    幽灵魔像: monster(
      { level: 49, hp: 4000, atk: 180, exp: 2800, atkProb: 5, tags: ['不死族', '幽灵', '傀儡'] },
      drop('幽灵石', 1, 3),
      drop('幽灵核心'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    灵魂缝合怪: monster(
      { level: 50, hp: 4000, atk: 200, exp: 2900, atkSpd: 5, atkProb: 5, tags: ['不死族', '幽灵'] },
      drop('灵魂粘合剂', 1, 2),
      drop('缝合的意识'),
      drop('不死印记', -98, 1),
      drop('不灭灵魂', -98, 1),
    ),
    半灵人: monster(
      { type: '精英', level: 50, hp: 12000, atk: 200, exp: 9000, tags: ['不死族', '幽灵', '人型生物'] },
      drop('不死印记', 0, 1),
      drop('不灭灵魂', 0, 1),
      drop('死灵之书'),
      drop('灵魂护符'),
    ),
    复活的血肉: monster(
      { type: '精英', level: 50, hp: 30000, atk: 220, def: 100, exp: 9000, tags: ['不死族'] },
      drop('不死印记', 0, 1),
      drop('不灭灵魂', 0, 1),
      drop('特制尸油', 1, 3),
    ),
    驱灵人: monster(
      {
        type: '传说',
        level: 50,
        hp: 30000,
        atk: 350,
        def: 50,
        exp: 12000,
        atkTime: '日',
        tags: ['人型生物'],
        human: true,
      },
      drop('驱灵印记'),
      drop('咒术心脏'),
    ),
    灾祸之灵: monster(
      { type: '神话', level: 50, hp: 30000, atk: 380, exp: 15000, tags: ['不死族', '幽灵'] },
      drop('位面坐标：后院', -3, 1),
      drop('技能石：灵魂折磨', -1, 1),
      drop('神性结晶', 2, 4),
      drop('灾祸气息', 1, 3),
      drop('灾祸预兆'),
      drop('不死印记'),
      drop('不灭灵魂'),
    ),
    黑暗低语: monster(
      { type: '神话', level: 50, hp: 35000, atk: 400, exp: 15000, tags: ['污染'] },
      drop('位面坐标：深渊', -3, 1),
      drop('影魔传说', -50, 1),
    ),
    无形意志: monster(
      {
        type: '神话',
        level: 50,
        hp: 100000,
        atk: 200,
        exp: 90000,
        tags: ['不死族', '幽灵'],
        noOneKill: true,
      },
      drop('50级武器打孔石', 1, 3),
      drop('50级护甲打孔石', 1, 3),
      drop('世界之力：16点'),
    ),
  },

  monsterSkill: {
    幽光精灵: ['灵魂攻击'],
    黑暗之影: ['灵魂攻击'],
    草木精魂: ['灵魂攻击'],
    游荡残魂: ['灵魂攻击'],
    噬魂兽: ['灵魂攻击'],
    自然之灵: ['灵魂攻击'],
    幽灵猎手: ['灵魂攻击'],
    半灵人: ['灵魂攻击'],
    寄灵死尸: [{ name: '幽灵一击', extend: '横扫' }],
    幽灵魔像: [{ name: '灵魂重拳', extend: '灵魂尖啸' }],
    灵魂缝合怪: [{ name: '灵魂分散', extend: '陨石术' }],
    复活的血肉: [{ name: '再生', extend: '同化' }],
    驱灵人: [
      {
        name: '灵魂撕裂',
        text: '玩家有封印状态时，20%概率使用，造成1.5倍无视防御伤害',
        // The seal is tested first, so the 20% roll happens only while 封印 is held; without it the
        // skill can't be chosen at all. The name has to match the status that 封灵 hands out below,
        // since that is how this boss makes its own opening for the stronger blow. At the row's
        // attack of 350, 1.5 times is 525, against 280 for 封灵.
        check: () => holds('封印') && chance(20),
        getNum: piercing(1.5),
      },
      {
        name: '封灵',
        text: '20%概率使用，造成0.8倍无视防御伤害，并封印玩家3回合',
        // Asks nothing but the roll, so the boss can open with this skill, and can also choose it
        // again while an earlier seal still lasts.
        check: () => chance(20),
        getNum: piercing(0.8),
        // The getStatus called inside is the imported function, not this property: a property name
        // is no variable in its own arrow function, so nothing calls itself. A new status is made
        // for each cast, which keeps one battle's countdown out of the next. The 3 is the number
        // of rounds that the text promises, so the two have to change together.
        getStatus: () => getStatus('封印', { num: 3 }),
      },
    ],
    灾祸之灵: [
      {
        name: '灾难降临',
        type: 'berserk',
        text: '生命值低于50%时必然使用，给玩家附加灾难状态，每回合降低生命上限的5%的血量，治疗效果减少50%。该状态不会自动消失。该技能只会使用一次',
        // Two conditions make this a skill for once in a fight: no mark under its own name yet,
        // and health under half, which is 15000 of the row's 30000. There is no roll, so the first
        // check that finds both true passes. The mark is read from the enemy and not from this
        // row, because the row is one object shared by all battles.
        check: ({ name }) => !enemy().marks[name] && isBelow(0.5),
        // Does its whole work here instead of giving getNum and getStatus as the boss skills above
        // do. No damage is worked out for the cast itself; the harm comes from the status that it
        // leaves behind.
        use(cast) {
          // The harm is worked out once, from the player's maximum health at the moment of the
          // cast, and is cut to a whole number: 1000 gives 50, 1019 still gives 50, and anything
          // under 20 gives 0. Unlike 封印 it is given no num, in keeping with a state that doesn't
          // wear off.
          put('灾难', { harm: Math.trunc(data.maxHp * 0.05) });
          // The 5% in this message is plain text, as it is in the description above, and neither
          // follows the 0.05 in the code. A change to the rate has to be made in all three places.
          tell(cast, '给你附加了灾难状态，每回合降低生命上限的5%的血量，治疗效果减少50%');
          // Sets the mark that check looks for, under the same skill name. Without it the check
          // would pass again each time while health stays under half, and the disaster would be
          // cast over and over.
          enemy().marks[cast.name] = 1;
        },
      },
    ],
    黑暗低语: [{ name: '混沌低语', extend: '血肉转移' }],
    无形意志: [
      {
        name: '意志操控',
        normalAtk: true,
        text: '代替普通攻击使用，造成1倍无视防御伤害。并在当前属性的基础上提高10%攻击力和5%防御力，最少提高10点。',
        check: always,
        getNum: piercing(1),
        // Used for its effect alone: the void operator drops whatever worldBossAddAttr returns, so
        // this hook yields undefined and no status for the player. The growth goes by current
        // values, as the text has it, so it compounds: attack 200 gains 20, and the next 10% is
        // taken from 220. Since check is always, the fight gets harder the longer it lasts.
        getStatus: () => void worldBossAddAttr(),
      },
    ],
  },

  elements: {
    幽灵矿脉: {
      canGather: true,
      time: 10,
      num: 3,
      needItem: ['铁镐', '光荣镐'],
      mopUp: true,
      getItem: [drop('幽灵结晶', 1, 2)],
    },
    幽灵花丛: { canGather: true, time: 10, num: 3, day: 3, mopUp: true, getItem: [drop('幽灵花', 1, 2)] },
    活树: {
      canGather: true,
      time: 20,
      num: 10,
      day: 5,
      needItem: ['铁斧', '光荣斧'],
      mopUp: true,
      getItem: [drop('活木头', 0, 1)],
    },
    幽灵结晶: { voidDust: 10, gold: 50, elemental: { 土: 5 } },
    幽灵花: { canUse: true, hp: 3, voidDust: 6, gold: 30, elemental: { 木: 1 } },
    活木头: { voidDust: 20, gold: 100, elemental: { 土: 4, 木: 3 } },
    血咒: {
      battleUse: true,
      weight: 0,
      battleCanUseNum: 1,
      voidDust: 0,
      text: '每场战斗只能使用一次，攻击力增加50%，给自己附加血咒状态，第一回合受到相当于增加的攻击力30%的伤害，之后每回合受到的伤害在上一回合的基础上增加20%。该状态无法被清除状态的效果清除，也不会自动消失',
      // Nothing in here guards against a second use; the limit of one per battle stands in
      // battleCanUseNum on the row. It matters because the gain is taken from current attack: 400
      // becomes 600, and a second use would make that 900.
      func() {
        // Kept in a variable because three later steps need the same figure: the raise, the harm
        // and the message. It has to be taken before attack changes. An odd attack loses its half
        // point, so 201 gives 100.
        const gain = Math.trunc(data.atk * 0.5);
        data.atk += gain;
        // The price follows from the gain, not from the new total: attack 400 gains 200, so the
        // first round costs 60. The factor 1.2 stands for the 20% rise per round in the text,
        // which makes the second round 72. Small gains are cut down to nothing, as a gain of 3
        // gives a harm of 0.
        put('血咒', { baseHarm: Math.trunc(gain * 0.3), calcStr: riseFormula(1.2) });
        addBattleLog(`你使用了血咒，攻击力增加${gain}，并给自己附加了血咒状态`);
        // Reports that the item was used. There is no refusing path here, unlike 狂暴心脉精华 in the
        // wetlands, which returns decline when its conditions aren't met.
        return true;
      },
    },
  },

  monsterItems: {
    精灵气息: { fromMonster: true, voidDust: 25, gold: 75, elemental: { 木: 4, 土: 6 } },
    幽光碎片: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 土: 8 } },
    黑暗灵团: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 4, 土: 6 } },
    暗影精油: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 7, 土: 4 } },
    草木精华: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 7, 木: 4 } },
    自然魂魄: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 木: 3, 土: 4 } },
    残破的记忆: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 金: 4, 土: 5 } },
    迷茫的灵魂: { fromMonster: true, voidDust: 60, gold: 300, elemental: { 木: 7, 土: 2 } },
    风干骨肉: { fromMonster: true, voidDust: 60, gold: 300, elemental: { 木: 6, 土: 2 } },
    萎缩脑核: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 5, 土: 3 } },
    噬灵獠牙: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 6, 土: 4 } },
    破魂利爪: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 金: 3, 土: 5 } },
    自然之心: { fromMonster: true, voidDust: 65, gold: 325, elemental: { 木: 3, 水: 8 } },
    静谧的灵魂: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 4, 土: 5 } },
    幽灵猎刀: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 7, 土: 4 } },
    杀戮意志: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 土: 7, 金: 3 } },
    幽灵石: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 2, 金: 5 } },
    幽灵核心: { fromMonster: true, voidDust: 80, gold: 400, elemental: { 土: 10 } },
    灵魂粘合剂: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 土: 5 } },
    缝合的意识: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 3, 金: 2 } },
    驱灵印记: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 3, 金: 2 } },
    咒术心脏: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 极: 8 } },
    灾祸气息: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 10, 极: 1 } },
    灾祸预兆: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 8, 土: 5, 极: 1 } },
  },

  equip: {
    灵魂之手: weapon({
      level: 40,
      atk: 150,
      def: -30,
      endurance: 300,
      fixNeedDust: 2,
      voidDust: 800,
      gold: 4000,
    }),
    灵魂外套: armour({
      level: 40,
      atk: 30,
      def: 90,
      endurance: 300,
      fixNeedDust: 2,
      voidDust: 800,
      gold: 4000,
    }),
    嗜灵之戟: weapon({
      level: 47,
      atk: 200,
      def: -40,
      endurance: 350,
      fixNeedDust: 2,
      voidDust: 1000,
      gold: 5000,
    }),
    静谧之心: armour({
      level: 47,
      atk: 40,
      def: 120,
      endurance: 350,
      fixNeedDust: 2,
      voidDust: 1000,
      gold: 5000,
    }),
    猎杀意志: weapon({
      level: 50,
      atk: 230,
      def: -50,
      endurance: 400,
      fixNeedDust: 2,
      voidDust: 1100,
      gold: 5500,
    }),
    幽灵盔甲: armour({
      level: 50,
      atk: 50,
      def: 130,
      endurance: 400,
      fixNeedDust: 2,
      voidDust: 1100,
      gold: 5500,
    }),
  },
  forgeRecipes: {
    灵魂之手: { 精灵气息: 5, 暗影精油: 10, 黑暗灵团: 10, 自然魂魄: 5 },
    灵魂外套: { 幽光碎片: 10, 草木精华: 5, 暗影精油: 10, 黑暗灵团: 10 },
    嗜灵之戟: { 迷茫的灵魂: 5, 风干骨肉: 15, 噬灵獠牙: 10, 破魂利爪: 10, 静谧的灵魂: 5 },
    静谧之心: { 残破的记忆: 15, 萎缩脑核: 5, 噬灵獠牙: 10, 自然之心: 5, 静谧的灵魂: 5 },
    猎杀意志: { 幽灵猎刀: 5, 杀戮意志: 5, 幽灵核心: 5, 缝合的意识: 5 },
    幽灵盔甲: { 杀戮意志: 5, 幽灵石: 15, 幽灵核心: 5, 灵魂粘合剂: 10 },
  },

  deity: {
    水之女神: {
      hates: [
        ...demands('黑暗之影', 10, 50),
        ...demands('寄灵死尸', 10, 60),
        ...demands('灵魂缝合怪', 10, 80),
      ],
      likes: [
        ...demands('精灵气息 幽光碎片 草木精华 自然魂魄', 10, 50),
        ...demands('自然之心 静谧的灵魂', 10, 70),
      ],
    },
    狩猎之神: {
      hates: [...demands('噬魂兽', 10, 60), ...demands('幽灵猎手', 10, 70)],
      likes: [...demands('噬灵獠牙 破魂利爪', 10, 60), ...demands('幽灵猎刀 杀戮意志', 10, 70)],
    },
  },

  shop: {
    资源: '纤维 木材 树枝 燧石 石头 幽灵结晶 幽灵花 活木头',
    食物: '水',
    素材: '铁锭 铜锭 金锭 精灵气息 幽光碎片 黑暗灵团 暗影精油 草木精华 自然魂魄 残破的记忆 迷茫的灵魂 风干骨肉 萎缩脑核 噬灵獠牙 破魂利爪 自然之心 静谧的灵魂 幽灵猎刀 杀戮意志 幽灵石 幽灵核心 灵魂粘合剂 缝合的意识 虚空粉尘',
    药品: '幽灵花 灵魂药膏',
    稀有物品: '不死印记 不灭灵魂 死灵之书 灵魂护符 神性结晶 驱灵印记 咒术心脏 灾祸气息 灾祸预兆',
  },
};
