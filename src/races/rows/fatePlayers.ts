/*
 * Supplies the fate player race line, which cannot strike normally and lives off its skill stones.
 * Fate coins are the currency: some stones earn them at a price in defence or hit points, and
 * others spend them on gambles, healing, curses or richer drops. The race rows choose among three
 * tables of stones, one common and one for each awakening path. Effects that may happen once per
 * monster leave a mark on the enemy, which is tested before coins are taken.
 */
import { battleAddHp, reduceShield } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { getStatuNum, removeStatus } from '../../battle/status';
import { blinded, buffLayers, spiked } from '../../battle/statusKinds';
import { changePoints } from '../../character/level';
import { createRecipesCfg, stone } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { marksWork, setReviveMark } from '../../death/revival';
import { addItem, getNumByBag, reduceItem } from '../../items/bag';
import { report } from '../../items/effects';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { afflict, gain, lacks } from '../../skills/shared';
import { checkRace } from '../../skills/stones';
import { showAllMap } from '../../world/grid';
import type { RacePack } from '../pack';

/**
 * Shorthand for a stone made from fate coins. Calls without an argument ask for 1000, while
 * stronger ones pass 1.
 */
const byCoin = (getNum = 1000) => stone('命运硬币', getNum);

const sense = createRecipesCfg({ 命运硬币: 10 });

const omenSkills = {
  探索命运: byCoin(),
  命运剥夺: byCoin(),
  命运转盘: byCoin(),
  命运回溯: byCoin(),
  命运挽歌: byCoin(1),
  命运操控: byCoin(1),
  恶兆之花: byCoin(),
  灾厄化身: byCoin(),
  同生共死: byCoin(),
};

const fortuneSkills = {
  探索命运: byCoin(),
  命运剥夺: byCoin(),
  命运转盘: byCoin(),
  命运回溯: byCoin(),
  命运感知: sense,
  命运挽歌: byCoin(1),
  命运之眼: byCoin(),
  命运连线: byCoin(),
};

/**
 * Attack is stated as 0 again because these rows do not spread the base race.
 */
const awakenedFate = { hp: 400, atk: 0, attrPoint: 2 };

const coin = '命运硬币';

const crystal = '神性结晶';

/**
 * Takes the whole price or nothing. Stones with another condition to check call lacks() and
 * reduceItem() separately instead, so that a later refusal costs no coins.
 */
function payCoins(num: number): boolean {
  if (lacks(coin, num)) return false;
  reduceItem(coin, num);
  return true;
}

/** The six results of 命运转盘. */
const wheel: (() => string)[] = [
  () => {
    addItem(coin, 2);
    return '你获得了2个命运硬币';
  },
  () => {
    // There is always a coin left to lose, because the stone demands two and has taken one before
    // the wheel is turned.
    reduceItem(coin);
    return '你失去了1个命运硬币';
  },
  () => {
    changePoints(1);
    return '你获得了1属性点';
  },
  () => {
    changePoints(-1);
    return '你失去了1属性点';
  },
  () => {
    // A crystal is won only by a player who already owns one, so the wheel can never supply the
    // first. The losing result below likewise does nothing without one.
    if (!getNumByBag(crystal)) return '你试图欺瞒命运，骗取神性结晶，但是什么也没得到';
    addItem(crystal);
    return '你获得了1个神性结晶';
  },
  () => {
    if (!getNumByBag(crystal)) return '你成功欺瞒了命运，没有神性结晶可以失去';
    reduceItem(crystal);
    return '你失去了1个神性结晶';
  },
];

/**
 * The share is 30%, truncated: 250 gives 75.
 */
const getThird = (value: number) => Math.trunc(value * 0.3);

/** The five effects of 拨动命运, of which one is drawn. */
const turns: (() => string)[] = [
  () => {
    const num = getThird(data.atk);
    data.atk += num;
    return `你的攻击力提高了${num}`;
  },
  () => {
    const num = getThird(data.def);
    data.def += num;
    return `你的防御力提高了${num}`;
  },
  () => {
    const num = getThird(enemy().atk);
    enemy().atk -= num;
    return `${enemyName()}的攻击力降低了${num}`;
  },
  () => {
    const num = getThird(enemy().def);
    enemy().def -= num;
    return `${enemyName()}的防御力降低了${num}`;
  },
  () => {
    const atk = getThird(data.atk);
    const def = getThird(data.def);
    data.atk -= atk;
    data.def -= def;
    return `你的攻击力降低了${atk}，防御力降低了${def}`;
  },
];

/**
 * Draws anew on every call: 30 to 600 at level 30. The number myHp returns is therefore a
 * different draw from the amount func heals.
 */
const getRewound = () => randomNum(data.level, 20 * data.level);

const playerStones: Rows<ElementCfg> = {
  探索命运: {
    battleUse: true,
    text: '防御力降低等级/3，最少5点，持续到战斗结束，获得1个命运硬币。不能对比自己低11级以上的怪物使用。',
    func() {
      // At level 50 a level 40 monster is still accepted and one of level 39 is refused.
      if (data.level - enemy().level > 10) return refuse('该技能只能对低于自己10级以内的怪物使用');
      // Level 60 costs 20 defence, and level 12 costs 5 because a third would be only 4. The loss
      // adds up with each use and has no lower limit here.
      const num = Math.max(Math.trunc(data.level / 3), 5);
      data.def -= num;
      addItem(coin);
      addBattleLog(`你使用了探索命运，防御力-${num}，获得了1个命运硬币`);
      return true;
    },
  },
  命运剥夺: {
    battleUse: true,
    text: '消耗生命上限10%的生命值，造成其0.1~10倍的伤害，无视防御，获得2个命运硬币。',
    func() {
      const price = Math.trunc(data.maxHp * 0.1);
      // Equality is refused too, so paying never brings the player to 0.
      if (data.hp <= price) return refuse('生命值不足');
      // Drawing up to 100 times the price and dividing by 10 gives the fractional range. With
      // maxHp 1000 the price is 100, the draw runs from 100 to 10000, and the damage from 10 to
      // 1000.
      const harm = Math.trunc(randomNum(price, 100 * price) / 10);
      data.hp -= price;
      // What reduceShield() returns, not the full harm, comes off the hit points. As the damage is
      // applied by hand, the stone must itself report a win when the enemy drops to 0.
      enemy().hp -= reduceShield(enemy(), harm);
      addItem(coin, 2);
      addBattleLog(`你使用了命运剥夺，对${enemyName()}造成了${harm}伤害`);
      return enemy().hp <= 0 ? 'win' : true;
    },
  },
  命运转盘: {
    canUse: true,
    text: '消耗1个命运硬币转动命运，随机获得或失去命运硬币、属性点、神性结晶中的一种。至少需要2个命运硬币。',
    func() {
      if (lacks(coin, 2)) return false;
      reduceItem(coin);
      // The draw includes both ends, so 1 to 6 maps to the indexes 0 to 5. Adding a result to the
      // wheel means raising the 6 here.
      winMsg(wheel[randomNum(1, 6) - 1]());
      return true;
    },
  },
  拨动命运: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗5个命运硬币，随机使自己的攻击力或防御力提高30%，或敌人的降低30%，也可能使自己的攻击力和防御力都降低30%。每场战斗只能使用一次。',
    func() {
      if (lacks(coin, 5)) return false;
      // The mark sits on the monster, so it blocks a second use through any copy of the stone. It
      // is tested before the coins are taken.
      if (enemy().marks.changeFate) return refuse('本场战斗的命运已经被拨动');
      enemy().marks.changeFate = 1;
      const text = turns[randomNum(1, 5) - 1]();
      reduceItem(coin, 5);
      addBattleLog(`你拨动了命运，${text}`);
      return true;
    },
  },
  命运回溯: {
    battleUse: true,
    canUse: true,
    text: '消耗3个命运硬币，恢复等级*1~等级*20的生命值。',
    myHp: getRewound,
    func() {
      if (!payCoins(3)) return false;
      report(`使用了命运回溯，恢复${battleAddHp(data, getRewound())}HP`);
      return true;
    },
  },
  命运感知: {
    canUse: true,
    text: '探明当前地图的所有格子。',
    func() {
      showAllMap();
      winMsg('命运指引着你');
      return true;
    },
  },
  命运挽歌: {
    canUse: true,
    text: '设置复活标记。死亡时，消耗等级*5*(已复活次数+1)个命运硬币，原地满血复活；命运硬币不足则无法复活，神话坐骑也救不了你。',
    fitsRace: () => checkRace('命运挽歌'),
    func() {
      if (data.bind) return refuse('你已经设置了复活标记了。');
      // With isTold the race check explains a refusal to the player, whereas fitsRace asks the
      // same question silently. No coins are charged at this point.
      if (!checkRace('命运挽歌', { isTold: true }) || !marksWork()) return false;
      setReviveMark('命运挽歌');
      winMsg('命运的挽歌在此响起，你戏弄了谁的命运？可曾想过你的命运或许只是一场游戏而已。');
      return true;
    },
  },
};

const omenStones: Rows<ElementCfg> = {
  命运操控: {
    noSuck: true,
    text: '消耗1个命运硬币，造成敌人攻击力3倍的伤害。不可吸血。',
    // Built on the enemy's attack, as the player's own starts at 0. Without a battle it gives 0.
    myAtk: () => (data.battleMonster?.atk ?? 0) * 3,
    preFunc: () => payCoins(1),
  },
  恶兆之花: {
    battleUse: true,
    text: '消耗10个命运硬币，使敌人陷入厄运，命中率降低30%，直到战斗结束。',
    func() {
      if (!payCoins(10)) return false;
      afflict('厄运', { num: 1, keep: true });
      addBattleLog(`你使用了恶兆之花，给${enemyName()}附加了厄运状态`);
      return true;
    },
  },
  灾厄化身: {
    battleUse: true,
    text: '消耗10个命运硬币，敌人每回合受到等级*5的伤害，直到战斗结束。',
    func() {
      if (!payCoins(10)) return false;
      // The status goes on the player, not the enemy, and carries the damage to return. It is
      // fixed at the time of use, 200 at level 40.
      gain('天灾', { num: 1, keep: true, returnHarm: 5 * data.level });
      addBattleLog('你使用了灾厄化身，获得了天灾状态');
      return true;
    },
  },
  同生共死: {
    battleUse: true,
    text: '与敌人同归于尽：直接杀死敌人，自己的生命值变为0。',
    func() {
      // Tested before the question, so the player is not asked to confirm something that would be
      // refused anyway.
      if (enemy().noOneKill) return refuse('该怪物免疫即死技能');
      if (!host.confirm('是否确认使用同生共死？')) return false;
      data.hp = 0;
      return 'win';
    },
  },
  迷之蝶: {
    battleUse: true,
    text: '敌人的命中率降低50%，直到战斗结束。',
    func() {
      // The reduction is passed explicitly here, while 厄运 relies on what its status already
      // defines.
      afflict('迷之蝶', { num: 1, keep: true, reduceHitRate: 50 });
      addBattleLog(`你给${enemyName()}附加了迷之蝶状态。`);
      return true;
    },
  },
};

/** Makes a rare drop about twice as likely, or a common one larger by one piece. */
const improve = (min: number, max: number) =>
  min < 0 ? { minNum: Math.trunc(min / 2), maxNum: max } : { minNum: min + 1, maxNum: max + 1 };

const fortuneStones: Rows<ElementCfg> = {
  命运之眼: {
    battleUse: true,
    text: '消耗1个命运硬币，敌人的每种掉落物数量+1；稀有的掉落物改为掉落概率约翻倍，神话之力除外。每只怪物只能使用一次。',
    func() {
      if (lacks(coin)) return false;
      if (enemy().marks.lookFate) return refuse(`${enemyName()}的命运已经被你看破`);
      // A range of -9 to 1 becomes -4 to 1, which leaves one positive value among 6 instead of
      // among 11, while 1 to 3 becomes 2 to 4. New objects are built, so the drop entries the
      // monster came with are not altered.
      enemy().items = enemy().items.map((drop) =>
        drop.name === '神话之力' ? drop : { ...drop, ...improve(drop.minNum, drop.maxNum) },
      );
      enemy().marks.lookFate = 1;
      reduceItem(coin);
      addBattleLog(`你窥探了${enemyName()}的命运`);
      return true;
    },
  },
  命运连线: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗10个命运硬币，使敌人燃烧、流血（每回合各受到等级*5的伤害）、目盲、放血3~6回合，并冰冻2回合。消耗所有春之歌，每层使持续时间增加2回合，两种伤害各提高等级*1，每2层再封印敌人1回合。每场战斗只能使用一次。',
    func() {
      if (lacks(coin, 10)) return false;
      if (enemy().marks.fateLine) return refuse(`${enemyName()}的命运直线已经被改动`);
      enemy().marks.fateLine = 1;
      reduceItem(coin, 10);
      // Read once up front because the duration, the damage and the seal all depend on it; the
      // stacks are removed only at the end.
      const songs = getStatuNum(data, '春之歌');
      // A fifth of the level, held between 3 and 6, plus 2 per stack. Level 23 with 2 stacks gives
      // 4 + 4 = 8 turns, and the harm below is 23 * 7 = 161.
      const num = Math.min(Math.max(Math.trunc(data.level / 5), 3), 6) + 2 * songs;
      const harm = data.level * (5 + songs);
      afflict('燃烧', { num, harm });
      afflict('流血', { num, harm });
      afflict('目盲', { num });
      afflict('放血', { num });
      afflict('冰冻', { num: 2 });
      // One stack is not enough for a seal; 2 or 3 give one turn, 4 give two.
      if (songs >= 2) afflict('封印', { num: Math.trunc(songs / 2) });
      addBattleLog(`你直接操纵了命运之线，给${enemyName()}附加了燃烧、流血、目盲、放血状态`);
      removeStatus(data, '春之歌');
      return true;
    },
  },
  春之歌: {
    battleUse: true,
    text: '消耗5个命运硬币，获得1层春之歌，强化下一次命运连线。',
    func() {
      if (!payCoins(5)) return false;
      gain('春之歌');
      addBattleLog('命运之歌已经奏响');
      return true;
    },
  },
};

export const fatePlayers: RacePack = {
  races: {
    戏命师: {
      atk: 0,
      text: '无法进行普通攻击和武器攻击，也不能装备武器，但可以使用技能石（例如重击）攻击。戏命师的存在会扰动命运，战斗中的伤害浮动由0.8~1.2倍变为0.5~1.5倍。',
      initItems: [
        { name: '技能石：命运剥夺', num: 1000 },
        { name: '命运硬币', num: 10 },
      ],
      skills: {
        探索命运: byCoin(),
        命运剥夺: byCoin(),
        拨动命运: byCoin(),
        命运转盘: byCoin(),
        命运回溯: byCoin(),
        命运感知: sense,
        命运挽歌: byCoin(1),
      },
      get: '任意60级以上的角色，进入游戏时解锁',
    },
    '戏命师-厄兆': {
      ...awakenedFate,
      godRace: '戏命师-迷雾',
      text: '戏命师一次觉醒种族，保留戏命师的特性，给敌人带来无尽的厄运：命中率降低，每回合受到伤害。',
      skills: omenSkills,
    },
    '戏命师-迷雾': {
      ...awakenedFate,
      text: '戏命师-厄兆二次觉醒种族，命运笼罩在迷雾之中，敌人无法看清。',
      skills: { ...omenSkills, 迷之蝶: byCoin() },
    },
    '戏命师-强运': {
      ...awakenedFate,
      godRace: '戏命师-黑花',
      text: '戏命师一次觉醒种族，保留戏命师的特性，能扭转运气，让敌人多掉落物品。',
      skills: fortuneSkills,
    },
    '戏命师-黑花': {
      ...awakenedFate,
      text: '戏命师-强运二次觉醒种族，命运之花已经绽放：“春之歌”能强化“命运连线”。',
      skills: { ...fortuneSkills, 春之歌: byCoin() },
    },
  },
  hooks: {
    battleNote: () => `[命运硬币：${formatNumber(getNumByBag('命运硬币'))}]`,
    cantStrike: true,
    mayWear: ({ isWeapon }) => !isWeapon,
    // The damage of both sides varies more than usual.
    spread: [0.5, 1.5],
  },
  stones: { ...playerStones, ...omenStones, ...fortuneStones },
  statuses: {
    春之歌: { ...buffLayers, text: '命运的春夜之歌' },
    厄运: { ...blinded },
    天灾: { ...spiked },
    迷之蝶: { ...blinded },
  },
};
