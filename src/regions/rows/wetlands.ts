/*
 * Describes one map of tier 3, for levels 31 to 40, as a single constant whose tables are tied
 * together by names. Seven terrains are its own, with colours and joins; 苔洞 and 遗迹 are shared with
 * other maps and come in through moreJoins. Monsters drop the parts that the forge recipes turn
 * into equipment, and the same parts serve as offerings and shop goods. Poison runs through all of
 * it, from skills and gathered plants to whips and a blowpipe, with 龙人咆哮 as the armour against it.
 * The functions in the rows run during battle and work on the player's record and the current
 * enemy.
 */
import { addStatus, getStatus } from '../../battle/status';
import { armour, demands, drop, grantSkill, monster, weapon } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { decline, heal } from '../../items/effects';
import { always, chance, enemy, holds, piercing, put } from '../../monsters/casting';
import { worldBossAddAttr } from '../../monsters/skills';
import type { RegionPack } from '../types';

/** 湿地, beside 大陆: poison, and what is left of the dragon-men. */
export const wetlands: RegionPack = {
  index: 3,
  map: {
    name: '湿地',
    level: [31, 40],
    worldBoss: '龙人活尸',
    mythMonster: ['龙人祖灵', '绿龙幼崽', '龙人尸山'],
    finalBoss: '泰坦蜥',
  },
  palette: '泥潭 土丘 林沼 腐地 死水 河道 密林 苔洞 遗迹',
  joins: { '泥潭 土丘 林沼 腐地 死水 河道 密林': '泥潭 土丘 林沼 腐地 死水 河道 密林 苔洞 遗迹' },
  moreJoins: { 苔洞: '泥潭 土丘 林沼 腐地 死水 河道 密林', 遗迹: '泥潭 土丘 林沼 腐地 死水 河道 密林' },
  colors: {
    泥潭: '#a90000',
    土丘: '#b3806d',
    林沼: '#0007d4',
    腐地: '#9c27b0',
    死水: '#2196f3',
    河道: '#89ccdb',
    密林: '#9e9e9e',
  },

  terrainElements: {
    泥潭: {
      monster: { 人脸蜈蚣: 60, 泥浆野猪: 80, 水蜘蛛: 30, 恐鳄: 70, 三角河马: 90 },
      elements: { 水源: { num: [2, 3], maxNum: 5 }, 泥石: { num: [1, 3], maxNum: 3 } },
    },
    土丘: {
      monster: { 泥浆野猪: 40, 恐鳄: 30, 半龙人: 80, 幼年泰坦蜥: 70, 兽人酋长: 10 },
      elements: {
        浆果丛: { num: [0, 1], maxNum: 2 },
        草丛: { num: [1, 2], maxNum: 3 },
        草药丛: { num: [0, 1], maxNum: 2 },
        树木: { num: [1, 2], maxNum: 3 },
      },
    },
    林沼: {
      monster: { 人脸蜈蚣: 80, 绿尾蛇: 90, 水蜘蛛: 60, 恐鳄: 80, 暴水獭: 5 },
      elements: {
        水源: { num: [2, 3], maxNum: 5 },
        鱼群: { num: [0, 1], maxNum: 2 },
        芦苇从: { num: [1, 2], maxNum: 3 },
        毒沼花丛: { num: [1, 2], maxNum: 3 },
        树木: { num: [2, 3], maxNum: 5 },
        泥石: { num: [1, 3], maxNum: 3 },
      },
    },
    腐地: {
      monster: { 人脸蜈蚣: 60, 绿尾蛇: 90, 黑泥蛞蝓: 90 },
      elements: {
        草药丛: { num: [0, 1], maxNum: 2 },
        毒沼花丛: { num: [0, 1], maxNum: 2 },
        树木: { num: [2, 3], maxNum: 4 },
      },
    },
    死水: {
      monster: { 绿尾蛇: 70, 水蜘蛛: 90, 食脑蚊: 90, 幼年泰坦蜥: 80, 暴水獭: 5 },
      elements: {
        水源: { num: [2, 3], maxNum: 5 },
        草药丛: { num: [0, 1], maxNum: 2 },
        毒沼花丛: { num: [0, 1], maxNum: 2 },
        树木: { num: [2, 3], maxNum: 4 },
      },
    },
    河道: {
      monster: { 绿尾蛇: 90, 水蜘蛛: 80, 恐鳄: 70, 三角河马: 90, 暴水獭: 5 },
      elements: { 水源: { num: [2, 3], maxNum: 5 }, 鱼群: { num: [2, 3], maxNum: 5 } },
    },
    密林: {
      monster: {
        人脸蜈蚣: 60,
        泥浆野猪: 20,
        绿尾蛇: 80,
        半龙人: 50,
        幼年泰坦蜥: 90,
        黑泥蛞蝓: 70,
        重瞳魔猿: 10,
      },
      elements: {
        浆果丛: { num: [1, 2], maxNum: 3 },
        草丛: { num: [2, 3], maxNum: 4 },
        草药丛: { num: [1, 3], maxNum: 4 },
        树木: { num: [2, 4], maxNum: 5 },
      },
    },
    苔洞: { monster: { 人脸蜈蚣: 90, 绿尾蛇: 80, 食脑蚊: 50, 黑泥蛞蝓: 90 } },
    遗迹: { monster: { 人脸蜈蚣: 50, 半龙人: 90, 幼年泰坦蜥: 70 } },
  },

  monsters: {
    人脸蜈蚣: monster(
      { level: 31, hp: 1000, atk: 90, def: 20, exp: 1300, atkTime: '夜', atkProb: 5, tags: ['魔兽'] },
      drop('人脸虫甲', 0, 1),
      drop('蜈蚣节肢', 3, 5),
    ),
    泥浆野猪: monster(
      { level: 32, hp: 1200, atk: 105, def: 50, exp: 1350, atkTime: '夜', atkProb: 5, tags: ['魔兽'] },
      drop('污泥猪皮', 1, 2),
      drop('污泥猪牙', 1, 2),
      drop('魔兽肉', 2, 3),
    ),
    绿尾蛇: monster(
      {
        level: 33,
        hp: 1300,
        atk: 100,
        def: 25,
        exp: 1400,
        atkSpd: 2,
        atkTime: '夜',
        atkProb: 5,
        tags: ['魔兽'],
      },
      drop('绿蛇鳞', 1, 3),
      drop('中空毒牙', 1, 2),
      drop('魔兽肉', 1, 2),
      drop('蛇胆'),
    ),
    水蜘蛛: monster(
      { level: 34, hp: 1200, atk: 110, def: 30, exp: 1450, atkTime: '夜', atkProb: 5, tags: ['魔兽'] },
      drop('水纹毒丝', 1, 2),
      drop('水纹毒牙', 1, 2),
    ),
    半龙人: monster(
      { level: 35, hp: 2000, atk: 100, def: 50, exp: 1500, atkTime: '日', atkProb: 5, tags: ['人型生物'] },
      drop('半龙爪', 1, 2),
      drop('半龙尾'),
    ),
    恐鳄: monster(
      { level: 36, hp: 1700, atk: 120, def: 60, exp: 1600, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('鳄鱼皮', 1, 2),
      drop('重鄂'),
    ),
    食脑蚊: monster(
      {
        level: 37,
        hp: 1000,
        atk: 200,
        def: 10,
        exp: 1700,
        atkTime: '夜',
        atkProb: 5,
        suck: 15,
        tags: ['魔兽'],
      },
      drop('长针管'),
      drop('浓缩脑液'),
    ),
    三角河马: monster(
      { level: 38, hp: 2300, atk: 140, def: 70, exp: 1800, atkTime: '日', atkProb: 5, tags: ['魔兽'] },
      drop('异角', 1, 3),
      drop('河马皮', 1, 2),
      drop('魔兽肉', 2, 3),
    ),
    幼年泰坦蜥: monster(
      { level: 39, hp: 2100, atk: 150, def: 50, exp: 1900, atkProb: 5, tags: ['魔兽'] },
      drop('泰坦硬皮', 1, 2),
      drop('泰坦菌牙', 1, 2),
      drop('魔兽肉', 2, 3),
    ),
    黑泥蛞蝓: monster(
      {
        level: 40,
        hp: 2500,
        atk: 130,
        def: 10,
        exp: 2000,
        atkSpd: 1,
        atkTime: '夜',
        atkProb: 5,
        tags: ['魔兽'],
      },
      drop('病毒粘液', 1, 3),
      drop('病毒脑核'),
    ),
    暴水獭: monster(
      { type: '精英', level: 40, hp: 8000, atk: 180, def: 50, exp: 5000, atkTime: '夜', tags: ['魔兽'] },
      drop('红纹毛皮', 1, 2),
      drop('红纹大尾'),
      drop('狂暴内胆'),
    ),
    龙人活尸: monster(
      { type: '传说', level: 40, hp: 16000, atk: 180, def: 100, exp: 8000, tags: ['不死族', '人型生物'] },
      drop('龙人残魂'),
      drop('腐朽龙尾'),
    ),
    龙人祖灵: monster(
      {
        type: '神话',
        level: 40,
        hp: 20000,
        atk: 320,
        def: 50,
        exp: 10000,
        tags: ['人型生物', '不死族', '幽灵'],
      },
      drop('位面坐标：后院', -3, 1),
      drop('技能石：荒芜大地', 1, 5),
      drop('神性结晶', 2, 3),
      drop('龙人神魂'),
      drop('信仰结晶'),
    ),
    龙人尸山: monster(
      {
        type: '神话',
        level: 40,
        hp: 30000,
        atk: 350,
        def: 40,
        exp: 12000,
        atkSpd: 1,
        tags: ['污染', '巨型生物'],
      },
      drop('位面坐标：深渊', -3, 1),
      drop('影魔传说', -100, 1),
    ),
    泰坦蜥: monster(
      {
        type: '神话',
        level: 40,
        hp: 80000,
        atk: 150,
        def: 80,
        exp: 50000,
        tags: ['魔兽', '巨型生物'],
        noOneKill: true,
      },
      drop('40级武器打孔石', 1, 3),
      drop('40级护甲打孔石', 1, 3),
      drop('世界之力：8点'),
    ),
  },

  monsterSkill: {
    人脸蜈蚣: ['毒牙'],
    绿尾蛇: ['毒牙'],
    水蜘蛛: ['毒牙'],
    暴水獭: [{ name: '狂抓', extend: '二连斩' }],
    龙人活尸: [
      {
        name: '尸毒爪',
        normalAtk: true,
        text: '代替普通攻击使用，造成1倍伤害，当玩家有尸毒状态时，20%几率造成2倍伤害。并给玩家附加尸毒状态，每回合造成怪物攻击力20%的伤害，持续3回合',
        check: always,
        // The roll for double damage happens only while the player already holds 尸毒, so a first
        // blow on a player without it does plain damage: 180 at the row's attack, and 360 when the
        // roll succeeds later. The brackets are needed, because multiplication binds tighter than
        // the && and the choice; without them the result would be a bare 2 or 1 instead of a
        // multiple of the attack.
        getNum: () => enemy().atk * (holds('尸毒') && chance(20) ? 2 : 1),
        // Each blow brings the poison that the doubling above depends on, so the name has to be
        // the same in both places. The harm is fixed from the enemy's attack at the time of the
        // blow: 180 gives 36 a round, or 108 over the three rounds. Truncating keeps it whole when
        // the attack isn't a multiple of five.
        getStatus: () => getStatus('尸毒', { num: 3, harm: Math.trunc(enemy().atk * 0.2) }),
      },
    ],
    龙人祖灵: [
      {
        name: '灵魂威压',
        text: '10%几率使用，造成0.5倍伤害，无视防御，并使玩家陷入僵直状态，无法行动，持续2回合',
        // Leaves nine casts in ten to something else. 灵魂撕咬 below has a check that always passes,
        // so this boss has a skill to use whenever the roll fails.
        check: () => chance(10),
        // The inner call makes a damage function and the second pair of brackets runs it at once,
        // since a number is needed for truncating. Half of an odd attack would otherwise leave a
        // fraction: 320 gives 160, and 321 gives 160 instead of 160.5. The outer arrow function
        // has to stay, or the enemy would be asked for while the module loads, before there is a
        // battle.
        getNum: () => Math.trunc(piercing(0.5)()),
        // Carries only a duration and no harm: what this status costs the player is two rounds
        // without acting. The damage of the cast comes from getNum alone.
        getStatus: () => getStatus('僵直', { num: 2 }),
      },
      {
        name: '灵魂撕咬',
        normalAtk: true,
        text: '代替普通攻击使用，造成1倍伤害，无视防御',
        check: always,
        getNum: piercing(1),
      },
    ],
    龙人尸山: ['血肉转移'],
    泰坦蜥: [
      {
        name: '碾压',
        normalAtk: true,
        text: '代替普通攻击使用，造成攻击力+玩家生命上限的5%的伤害。并在当前属性的基础上提高10%攻击力和5%防御力，最少提高10点。',
        check: always,
        // Part of the damage grows with the player, so a large health pool doesn't make the blow
        // trivial: attack 150 against a maximum health of 2000 gives 150 + 100 = 250. It goes by
        // maximum health, not by what is left, so a wounded player takes just as much. Only the
        // health share is truncated; the attack is added as it stands.
        getNum: () => enemy().atk + Math.trunc(data.maxHp * 0.05),
        // Strengthens the boss and gives the player no status, as void turns the result into
        // undefined. By the text's figures, attack 150 gains 15, while 5% of defence 80 would be 4
        // and is lifted to the minimum of 10. The raised attack then enters the sum in getNum at
        // later blows, so both parts of this skill work together.
        getStatus: () => void worldBossAddAttr(),
      },
    ],
  },

  elements: {
    毒沼花丛: { canGather: true, time: 10, num: 3, day: 3, mopUp: true, getItem: [drop('毒沼花', 1, 2)] },
    泥石: {
      canGather: true,
      time: 30,
      num: 1,
      needItem: ['木镐', '石镐', '铁镐', '光荣镐'],
      mopUp: true,
      getItem: [drop('石头', 1, 2), drop('毒晶', 0, 1)],
    },
    毒沼花: { voidDust: 10, gold: 50, elemental: { 土: 5 } },
    毒晶: { canUse: true, hp: 3, voidDust: 6, gold: 30, elemental: { 木: 1 } },
    狂暴心脉精华: {
      battleUse: true,
      voidDust: 30,
      gold: 250,
      text: '没有狂暴和虚弱状态时才能使用，恢复15%血量，最少200点，给自己附加狂暴状态，增加100攻击，持续10回合。狂暴状态消失时，提供的100攻击力消失，并给自己附加虚弱状态，降低自身150攻击力和50防御力，持续5回合',
      // The floor of 200 helps weak characters: a maximum health of 1000 would give 150 and gets
      // 200, while 2000 gives 300. The percentage overtakes the floor at about 1340. It is a
      // function and not a number because maximum health has to be read at the time of use, not
      // when this table is built.
      myHp: () => Math.max(Math.trunc(data.maxHp * 0.15), 200),
      func(essence) {
        // Has to come before anything else, so that a refused use leaves health and statuses as
        // they were. Both names are tested because the weakness follows the rage: by the text's
        // figures, 10 rounds of one and then 5 of the other pass before a second dose is accepted.
        // Without the test for 虚弱 the player could cover the weakness with a new rage.
        if (holds('狂暴') || holds('虚弱')) return decline('没有狂暴和虚弱状态时才能使用');
        // No figures are passed, so the 100 attack and the 10 rounds of the text aren't set on
        // this line. Nor does this function touch attack itself, in contrast to 血咒 in the spirit
        // valley, which adds its gain to the record directly.
        put('狂暴');
        // The healing takes place while this message is being put together, as the call to heal
        // sits inside it and its result is the amount shown. Taking the message out, or building
        // it only under some condition, would take the healing away as well.
        addBattleLog(`使用了狂暴心脉精华，恢复${heal(essence)}HP，获得狂暴状态`);
        // Reached only after the rage and the healing have been given; the refusal above leaves
        // earlier with the result of decline.
        return true;
      },
    },
    病毒吹箭: {
      isThrow: true,
      atk: 100,
      weight: 5,
      endurance: 1,
      voidDust: 200,
      gold: 1000,
      text: '给怪物附加中毒状态，每回合造成300伤害，持续3回合',
      // Names its target outright, because the poison goes to the monster and not to the player.
      // The monster is looked up at the moment of the throw, so the row holds no reference to an
      // old one. The harm is flat, 300 a round and 900 over three rounds, and depends neither on
      // the thrower's attack nor on the 100 of the weapon itself.
      throwFunc: () => addStatus(data.battleMonster, getStatus('中毒', { harm: 300, num: 3 })),
    },
  },

  monsterItems: {
    人脸虫甲: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 金: 3, 木: 2 } },
    蜈蚣节肢: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 金: 2, 木: 1 } },
    污泥猪皮: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 木: 4, 土: 2 } },
    污泥猪牙: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 金: 5, 木: 1 } },
    绿蛇鳞: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 4, 木: 1 } },
    中空毒牙: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 2, 木: 5 } },
    水纹毒丝: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 木: 3, 水: 2 } },
    水纹毒牙: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 2, 水: 6 } },
    半龙爪: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 1, 木: 5 } },
    半龙尾: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 1, 木: 6 } },
    鳄鱼皮: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 4, 土: 6 } },
    重鄂: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 6, 木: 3 } },
    长针管: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 2, 木: 5 } },
    浓缩脑液: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 6, 水: 3 } },
    异角: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 7, 木: 2 } },
    河马皮: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 5, 土: 4 } },
    泰坦硬皮: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 木: 4, 土: 6 } },
    泰坦菌牙: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 木: 7, 土: 3 } },
    病毒粘液: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 木: 2, 水: 7 } },
    病毒脑核: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 木: 4, 土: 5 } },
    红纹毛皮: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 水: 10, 极: 10 } },
    红纹大尾: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 水: 10, 极: 10 } },
    狂暴内胆: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 木: 10, 极: 10 } },
    龙人残魂: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 极: 15 } },
    腐朽龙尾: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 木: 10, 土: 5 } },
    龙人神魂: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 极: 20 } },
    信仰结晶: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 极: 20 } },
  },

  equip: {
    荆棘毒鞭: weapon({
      level: 33,
      atk: 65,
      endurance: 600,
      weight: 10,
      voidDust: 400,
      gold: 2000,
      skills: grantSkill('毒击'),
    }),
    污泥鳞甲: armour({ level: 33, def: 75, endurance: 500, weight: 10, voidDust: 400, gold: 2000 }),
    水纹钉耙: weapon({
      level: 37,
      atk: 75,
      endurance: 600,
      weight: 15,
      voidDust: 500,
      gold: 2500,
      skills: grantSkill('毒击'),
    }),
    野兽皮肤: armour({ level: 37, def: 90, endurance: 500, weight: 20, voidDust: 500, gold: 2500 }),
    病菌手爪: weapon({
      level: 40,
      atk: 85,
      endurance: 600,
      weight: 15,
      voidDust: 600,
      gold: 3000,
      skills: grantSkill('毒击'),
    }),
    病菌皮甲: armour({ level: 40, def: 105, endurance: 500, weight: 30, voidDust: 600, gold: 3000 }),
    红纹骨鞭: weapon({
      level: 40,
      atk: 120,
      atkSpd: 2,
      quality: 3,
      hole: 4,
      endurance: 1000,
      weight: 20,
      voidDust: 2000,
      gold: 10000,
      skills: grantSkill('毒击'),
    }),
    龙人咆哮: armour({
      level: 50,
      atk: 50,
      def: 200,
      hp: 1000,
      fixNeedDust: 2,
      quality: 4,
      hole: 6,
      endurance: 2000,
      weight: 30,
      voidDust: 20000,
      gold: 100000,
      text: '进入战斗时获得“毒素免疫”状态，不会被附加其他名字带有“毒”的状态，该状态不会自动消失',
      // Put in place as the battle starts, so the protection is there before a monster's first
      // blow. By its text it goes by names: 尸毒 from 龙人活尸 contains 毒 and is kept off, while a new
      // poison whose name lacks that character would get through. The name 毒素免疫 contains it too,
      // which is why the text speaks of other states. No duration is given, in keeping with a
      // state that doesn't end by itself.
      onStartBattle: () => put('毒素免疫'),
    }),
  },
  forgeRecipes: {
    荆棘毒鞭: { 蜈蚣节肢: 20, 污泥猪牙: 5, 中空毒牙: 5, 污泥猪皮: 5 },
    污泥鳞甲: { 人脸虫甲: 5, 污泥猪皮: 5, 绿蛇鳞: 10, 蜈蚣节肢: 20 },
    水纹钉耙: { 水纹毒丝: 5, 水纹毒牙: 5, 半龙爪: 5, 长针管: 5 },
    野兽皮肤: { 水纹毒丝: 5, 半龙尾: 5, 鳄鱼皮: 5, 重鄂: 5, 浓缩脑液: 5 },
    病菌手爪: { 异角: 10, 泰坦菌牙: 5, 病毒粘液: 10, 病毒脑核: 5, 毒晶: 5 },
    病菌皮甲: { 河马皮: 5, 泰坦硬皮: 5, 病毒粘液: 10, 病毒脑核: 5, 毒晶: 5 },
    红纹骨鞭: { 红纹毛皮: 5, 红纹大尾: 3, 腐朽龙尾: 3, 病毒脑核: 5 },
    龙人咆哮: { 龙人残魂: 5, 龙人神魂: 5, 信仰结晶: 5 },
  },

  deity: {
    水之女神: {
      hates: [
        ...demands('人脸蜈蚣 绿尾蛇 水蜘蛛', 10, 40),
        ...demands('食脑蚊 黑泥蛞蝓', 10, 50),
        ...demands('龙人活尸', 1, 80),
      ],
      likes: [...demands('信仰结晶', 1, 80)],
    },
    狩猎之神: {
      hates: [
        ...demands('人脸蜈蚣 泥浆野猪 绿尾蛇', 10, 40),
        ...demands('恐鳄 三角河马 幼年泰坦蜥', 10, 50),
        ...demands('暴水獭', 1, 70),
      ],
      likes: [
        ...demands('人脸虫甲 蜈蚣节肢 污泥猪皮 污泥猪牙 绿蛇鳞 水纹毒丝 水纹毒牙', 10, 40),
        ...demands('鳄鱼皮 重鄂 异角 河马皮 泰坦硬皮 泰坦菌牙', 10, 50),
        ...demands('红纹毛皮 红纹大尾 狂暴内胆', 1, 70),
      ],
    },
  },

  shop: {
    资源: '纤维 木材 树枝 石头 芦苇 魔晶石 毒沼花 毒晶',
    食物: '鱼 水 魔兽肉 浆果 蘑菇',
    素材: '人脸虫甲 蜈蚣节肢 污泥猪皮 污泥猪牙 绿蛇鳞 中空毒牙 水纹毒丝 水纹毒牙 半龙爪 半龙尾 鳄鱼皮 重鄂 长针管 浓缩脑液 异角 河马皮 泰坦硬皮 泰坦菌牙 病毒粘液 病毒脑核 兽人之牙 兽人之心',
    料理: '烤肉 烤魔兽肉 鱼汤',
    药品: '草药 微光蘑菇',
    稀有物品:
      '红纹毛皮 红纹大尾 狂暴内胆 龙人残魂 腐朽龙尾 龙人神魂 信仰结晶 神性结晶 疯狂之血 疯狂的心 魔力毛皮 石化重瞳 石化猿脑 幼龙鳞 幼龙皮',
  },
};
