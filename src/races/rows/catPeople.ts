/*
 * Defines the cat races with their skill stones, statuses, awakening items and recipes, and ties
 * them to battle events through `hears`. When a battle starts, `hunt` applies the night bonus, the
 * cloak and the dancer's starting dodge. Statuses change the numbers in `data`, note what they
 * added in the enemy's marks, and subtract the same amounts when they end. Dancers depend on
 * `data.dodge`: 风之舞 raises it, and both the hit rate penalty and the dodge tile are worked out
 * from it. An enemy's miss comes back as a log line and opens the strike of 弱点刺杀.
 */
import { getBaseAtk } from '../../battle/damage';
import { enemyName, renderBattlePage } from '../../battle/state';
import { hasStatus, reduceStatusNum, removeAllDebuff, removeStatus } from '../../battle/status';
import type { BattleTile } from '../../battle/tiles';
import { monsterAtk } from '../../battle/turn';
import type { StatusCfg } from '../../battle/types';
import { getAtkSpd, unlockRace } from '../../character/race';
import { createRecipesCfg, stone } from '../../core/builders';
import { getDayOrNight } from '../../core/calendar';
import { host } from '../../core/host';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { decline } from '../../items/effects';
import type { ElementCfg, RecipeCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { BattleMarks } from '../../monsters/types';
import { afflict, gain, strike } from '../../skills/shared';
import { checkRaceOnceAwaken } from '../awakening';
import type { RacePack } from '../pack';
import type { RaceCfg } from '../types';

/**
 * Spread first into every cat race, so a field that the race sets after it wins.
 */
const family: Partial<RaceCfg> = {
  hp: 150,
  hunger: 120,
  water: 120,
  weight: 90,
  atk: 4,
  hungerUp: 3,
  waterUp: 3,
  weightUp: 4,
};

const assassinStones = { 绝命毒抓: stone('烤鱼'), 暗影步: stone('烤鱼', 1000) };
const dancerStones = { 风之舞: stone('鱼汤', 1000), 花之舞: stone('鱼汤', 1000), 弱点刺杀: stone('鱼汤') };

/**
 * The keys are looked up again in `nightAtk`, `cloaks` and `dancers`, so a renamed race must
 * change there too. A cat race without an entry in `nightAtk` gets nothing from `hunt`, and
 * `godRace` has to repeat the key of the second awakening exactly.
 */
const races: Rows<RaceCfg> = {
  猫人: {
    ...family,
    atkSpd: 4,
    text: '兽人的一支，夜视能力极佳，夜晚攻击力提高20%。身手敏捷，初始攻速为4，闪避按钮（在“功能-战斗设置”中打开）变为“灵巧闪避”，有50%概率闪避。',
    get: '击杀一次兽人酋长',
    initItems: [
      { name: '鱼', num: 10 },
      { name: '技能石：轻身卸甲', num: 1000 },
    ],
    skills: { 高速连抓: stone('鱼'), 轻身卸甲: stone('鱼', 1000) },
  },
  '猫人-刺客': {
    ...family,
    atkSpd: 5,
    atkUp: 1,
    attrPoint: 2,
    godRace: '猫人-见影',
    text: '猫人一次觉醒种族，潜伏在阴影之中。保留灵巧闪避，夜晚攻击力提高30%，初始攻速为5。进入战斗时获得1回合“影遁”：攻击力增加1.4*等级*攻速，敌人的命中率降低100%。',
    skills: assassinStones,
  },
  '猫人-见影': {
    ...family,
    atkSpd: 6,
    atkUp: 2,
    attrPoint: 2,
    text: '猫人-刺客二次觉醒种族。夜晚攻击力提高40%，初始攻速为6，“影遁”增加的攻击力变为4*等级*攻速。',
    skills: { ...assassinStones, 噬影: stone('烤鱼', 1000) },
  },
  '猫人-舞姬': {
    ...family,
    atkSpd: 4,
    attrPoint: 2,
    godRace: '猫人-翩跹',
    text: '猫人一次觉醒种族，舍弃了野蛮的战斗方式，以优雅的舞步躲避攻击。保留夜视能力，灵巧闪避的概率变为60%，闪避成功后获得1回合“弱点侦破”。',
    skills: dancerStones,
  },
  '猫人-翩跹': {
    ...family,
    atkSpd: 4,
    attrPoint: 2,
    text: '猫人-舞姬二次觉醒种族。保留夜视能力，灵巧闪避的概率变为70%。',
    skills: { ...dancerStones, 雪·月: stone('鱼汤', 1000) },
  },
};

/** The factor by which a race's attack rises at night. */
const nightAtk: Record<string, number> = {
  猫人: 1.2,
  '猫人-刺客': 1.3,
  '猫人-见影': 1.4,
  '猫人-舞姬': 1.2,
  '猫人-翩跹': 1.2,
};

/** Attack that 影遁 adds, as a factor for `byLevelAndSpeed`. */
const cloaks: Record<string, number> = { '猫人-刺客': 1.4, '猫人-见影': 4 };

interface Dancer {
  /** The dodge value at the start of a battle, and what 风之舞 adds to it. */
  dodge: number;
  addDodge: number;
  addAtkSpd: number;
  /** Attack that 风之舞 adds, as a factor for `byLevelAndSpeed`. */
  addAtk: number;
  /** What 花之舞 gives: damage reduction, and healing as a multiple of the level. */
  reduceHart: number;
  heal: number;
  /** Dodge value → percent by which a dodge lowers the enemy's hit rate. */
  nimble: Record<number, number>;
}

/**
 * The keys of `nimble` must be `dodge` and `dodge + addDodge`: 60 and 70 for 猫人-舞姬, 70 and 90 for
 * 猫人-翩跹. With any other dodge value the lookup finds nothing and `slipAway` does nothing, so
 * change these numbers together.
 */
const dancers: Record<string, Dancer> = {
  '猫人-舞姬': {
    dodge: 60,
    addDodge: 10,
    addAtkSpd: 1,
    addAtk: 0.7,
    reduceHart: 0.1,
    heal: 3,
    nimble: { 60: 60, 70: 70 },
  },
  '猫人-翩跹': {
    dodge: 70,
    addDodge: 20,
    addAtkSpd: 2,
    addAtk: 1.4,
    reduceHart: 0.2,
    heal: 7,
    nimble: { 70: 80, 90: 90 },
  },
};

const getDancer = (): Dancer | undefined => dancers[data.race.name];
/**
 * Cuts off the fraction: at level 31 and attack speed 5, a factor of 0.5 gives 77, not 77.5. The
 * result depends on the present speed, so a status that must undo its bonus keeps the amount
 * instead of working it out again.
 */
const byLevelAndSpeed = (times: number) => Math.trunc(data.level * getAtkSpd() * times);

/** Percent by which 灵巧闪避 lowers the enemy's hit rate; undefined for races without it. */
function getNimbleDodge(): number | undefined {
  // Dancers come first because they are in `nightAtk` as well and would otherwise get the flat 50.
  // Here `nightAtk` merely serves as the list of cat races.
  const dancer = getDancer();
  if (dancer) return dancer.nimble[data.dodge];
  return data.race.name in nightAtk ? 50 : undefined;
}

function slipAway(): void {
  const reduceHitRate = getNimbleDodge();
  if (reduceHitRate) afflict('闪避', { num: 1, reduceHitRate });
}

/** Raises the attack at night; answers the line for the log. */
function shineAtNight(times: number): string {
  data.atk = Math.floor(data.atk * times);
  // Rounded because 1.2 - 1 is slightly less than 0.2 in floating point; the log still shows 20.
  return `🌙 月色下猫人的双眼如同宝石般发出摄人的光芒，攻击力提升${Math.round((times - 1) * 100)}%`;
}

/** Starts a dance. It ends the other one, and can't be repeated for a while. */
function dance(name: '风之舞' | '花之舞', addHp = 0): boolean {
  // Both checks come before any change, so a declined dance leaves the other dance running and
  // starts no cooldown.
  if (hasStatus(data, name)) return decline(`你已经是${name}状态了`);
  if (hasStatus(data, `${name}冷却中`)) return decline(`${name}冷却中`);
  removeStatus(data, name === '风之舞' ? '花之舞' : '风之舞');
  // A player who isn't a dancer gets the cooldown and the log line but no dance status.
  if (getDancer()) gain(name, { addHp });
  gain(`${name}冷却中`, { num: 26 });
  addBattleLog(`你使用了${name}`);
  return true;
}

const onceABattle = { battleUse: true, battleCanUseNum: 1 };

const stones: Rows<ElementCfg> = {
  高速连抓: {
    atkNum: 4,
    gold: 0,
    text: '抓击4次，每次造成0.6倍攻击力（包含武器）的伤害，并附加等级*0.6的伤害。',
    preFunc: () => true,
    // The level goes in as extra attack and shares the rate, which is how the text gets level *
    // 0.6: at level 50 that is 30 more for each claw.
    myAtk: () => getBaseAtk({ otherAtk: data.level, rate: 0.6 }),
  },
  轻身卸甲: {
    ...onceABattle,
    text: '防御力变为0，攻速+1，攻击力增加0.5*等级*攻速，敌人的命中率降低20%，持续到战斗结束。每场战斗只能使用1次。',
    func() {
      data.def = 0;
      // Raised before the next line, which works out its bonus from the attack speed.
      data.atkSpd += 1;
      data.atk += byLevelAndSpeed(0.5);
      afflict('难以观察', { num: 1, keep: true, reduceHitRate: 20 });
      addBattleLog('你使用了轻身卸甲');
      return true;
    },
  },
  绝命毒抓: {
    atkNum: 4,
    gold: 0,
    text: '抓击4次，每次造成0.8倍攻击力（包含武器）的伤害，并附加等级*0.8的伤害。44%概率使敌人中毒4回合，每回合损失剩余生命值的4%，最多为等级*10。命中后使敌人的防御力减少4点。',
    // Answers true with or without poison, so the claws follow either way. The harm is fixed at
    // this moment from the enemy's current hp: at level 30, 5000 hp gives 200, while 10000 hp
    // would give 400 and is capped at 300.
    preFunc() {
      if (!chance(44)) return true;
      addBattleLog(`${enemyName()}被附加了中毒状态。`);
      afflict('中毒', { num: 4, harm: Math.min(Math.trunc(enemy().hp * 0.04), data.level * 10) });
      return true;
    },
    myAtk: () => getBaseAtk({ otherAtk: data.level, rate: 0.8 }),
    atkAfter() {
      enemy().def -= 4;
      addBattleLog(`绝命毒抓使${enemyName()}减少了4点防御力`);
    },
  },
  暗影步: {
    ...onceABattle,
    text: '攻击力增加0.5*等级*攻速，猫人-见影增加0.8*等级*攻速，持续到战斗结束。每场战斗只能使用1次。',
    func() {
      const gained = byLevelAndSpeed(data.race.name === '猫人-见影' ? 0.8 : 0.5);
      data.atk += gained;
      addBattleLog(`你使用了暗影步，你的攻击力增加了${gained}`);
      return true;
    },
  },
  噬影: {
    ...onceABattle,
    text: '对敌人造成其生命上限20%的绝对伤害，并吞噬同样多的生命上限，加到自己的生命上限上，持续到战斗结束。每场战斗只能使用1次。',
    func() {
      // Worked out once, before the maximum falls, so that the damage, the loss and the gain are
      // the same number: 5000 maximum hp gives 1000. The player's maximum grows, but the current
      // hp isn't refilled.
      const bite = Math.trunc(enemy().maxHp * 0.2);
      enemy().hp -= bite;
      enemy().maxHp -= bite;
      data.maxHp += bite;
      addBattleLog(
        `🌑如影吞光，不留余尽。对${enemyName()}造成${bite}点伤害，并吞噬其${bite}点生命值上限，将其加到自己的生命值上限上`,
      );
      return true;
    },
  },
  风之舞: {
    battleUse: true,
    text: '持续20回合，冷却25回合，不能与花之舞同时持续。猫人-舞姬攻速+1，攻击力增加0.7*等级*攻速，闪避率+10%；猫人-翩跹攻速+2，攻击力增加1.4*等级*攻速，闪避率+20%。',
    func: () => dance('风之舞'),
  },
  花之舞: {
    battleUse: true,
    text: '清除自己的所有负面状态，持续20回合，冷却25回合，不能与风之舞同时持续。猫人-舞姬减伤+10%，每回合恢复等级*3的HP；猫人-翩跹减伤+20%，每回合恢复等级*7的HP。',
    // The healing is settled when the dance starts: 猫人-舞姬 at level 40 gets 120 a turn. For a race
    // that doesn't dance it is 0.
    func: () => dance('花之舞', data.level * (getDancer()?.heal ?? 0)),
  },
  弱点刺杀: {
    gold: 0,
    text: '没有“弱点侦破”状态时，进行一次灵巧闪避。拥有该状态时，造成攻击力（包含武器）*攻速/2的伤害，并移除该状态。',
    // With 弱点侦破 the strike goes ahead. Without it the turn becomes a dodge: the penalty must be on
    // the enemy before `monsterAtk` lets it strike, and a miss then reaches `findWeakness`, which
    // grants the status for the next use.
    preFunc() {
      if (hasStatus(data, '弱点侦破')) return true;
      slipAway();
      addBattleLog('你正在进行闪避');
      monsterAtk();
      return false;
    },
    myAtk: () => strike(getAtkSpd() / 2),
  },
  雪·月: {
    ...onceABattle,
    text: '天象被锚定为夜间，双方进入7回合“月蚀”：猫人-翩跹的舞蹈每回合多减少2回合冷却，敌人的月蚀每回合造成生命上限1%的伤害。敌人被冰冻4回合。每场战斗只能使用1次。',
    func() {
      // When a battle starts at night `hunt` has already raised the attack, so the bonus is added
      // here just for other hours. 1.2 is the factor that `nightAtk` holds for 猫人-翩跹.
      if (getDayOrNight() !== '夜') {
        addBattleLog(`月色侵蚀了日间的光芒，天象被锚定为夜间！\n${shineAtNight(1.2)}`);
      }
      gain('月蚀');
      afflict('月蚀', { harm: Math.trunc(enemy().maxHp * 0.01) });
      afflict('冰冻', { num: 4 });
      addBattleLog('雪尽，对方已被冰封');
      return true;
    },
  },
};

/**
 * One object serves three statuses, so an edit here changes them all. `dance` passes its own 26
 * turns instead of these 4.
 */
const cooldown: Partial<StatusCfg> = { num: 4, type: 'buff', text: '技能冷却中，无法再次使用' };

/** Keeps what a status has added until it is taken back: in the enemy's marks, which end with the battle. */
const note = (amounts: BattleMarks) => Object.assign(enemy().marks, amounts);
/**
 * Deletes the mark as it reads it, so a second call gives 0 and a bonus can't be subtracted twice.
 * A status that noted nothing also gets 0.
 */
function takeBack(name: keyof BattleMarks): number {
  const { marks } = enemy();
  const amount = marks[name] || 0;
  delete marks[name];
  return amount;
}

const statuses: Rows<StatusCfg> = {
  影遁: {
    type: 'buff',
    text: '身形融入暗影，寻找破绽蓄势待发',
    onGet(holder) {
      // 猫人-刺客 at level 40 with attack speed 5 gains 40 * 5 * 1.4 = 280. The amount is noted
      // because level or speed may differ by the time `lost` runs.
      const increaseAtkYd = byLevelAndSpeed(cloaks[data.race.name] ?? 0);
      note({ increaseAtkYd });
      holder.atk += increaseAtkYd;
      renderBattlePage();
    },
    lost(holder) {
      holder.atk -= takeBack('increaseAtkYd');
    },
  },
  技能冷却中: cooldown,
  风之舞: {
    num: 21,
    type: 'buff',
    text: '随风灵而舞，增加攻速、攻击、闪避',
    // The speed goes up first, since the attack bonus is worked out from it. All three amounts are
    // noted for `lost`. The dodge moves to the second key of `nimble`, for example from 70 to 90
    // for 猫人-翩跹, which strengthens 灵巧闪避 while the dance lasts.
    onGet(holder) {
      const dancer = getDancer();
      if (!dancer) return;
      const { addAtkSpd, addAtk, addDodge } = dancer;
      holder.atkSpd += addAtkSpd;
      const increaseAtk = byLevelAndSpeed(addAtk);
      holder.atk += increaseAtk;
      data.dodge += addDodge;
      note({ increaseAtkSpd: addAtkSpd, increaseAtk, increaseDodge: addDodge });
      renderBattlePage();
    },
    lost(holder) {
      holder.atkSpd -= takeBack('increaseAtkSpd');
      holder.atk -= takeBack('increaseAtk');
      data.dodge -= takeBack('increaseDodge');
    },
  },
  风之舞冷却中: cooldown,
  花之舞: {
    num: 21,
    type: 'buff',
    text: '随花意而舞，每回合恢复生命值',
    onGet() {
      removeAllDebuff(data);
      const increaseReduceHart = getDancer()?.reduceHart ?? 0;
      note({ increaseReduceHart });
      data.reduceHart += increaseReduceHart;
    },
    lost() {
      data.reduceHart -= takeBack('increaseReduceHart');
    },
  },
  花之舞冷却中: cooldown,
  弱点侦破: { text: '机会来了！' },
  月蚀: {
    num: 7,
    text: '月亮似乎变得更加通透了',
    // Shortens the cooldown of a dance while that dance is still running; once it has ended, its
    // cooldown gets no help from here. The hook doesn't look at the holder, so it cuts the
    // player's cooldown whichever side's 月蚀 it is called for.
    onReduce() {
      if (data.race.name !== '猫人-翩跹') return;
      for (const name of ['花之舞', '风之舞']) {
        if (hasStatus(data, name)) reduceStatusNum(data, `${name}冷却中`);
      }
      renderBattlePage();
    },
  },
};

/**
 * Each name is at once a race, the item that awakens it and the recipe for that item. A name added
 * here gets both the item and the recipe, and needs a race of the same name.
 */
const awakenings = ['猫人-刺客', '猫人-舞姬'];

const awakeningItems: Rows<ElementCfg> = Object.fromEntries(
  awakenings.map((race) => [
    race,
    {
      canUse: true,
      quality: 4,
      voidDust: 1000,
      gold: 5000,
      text: `猫人一次觉醒道具，至少60级才可以使用，使用后觉醒天赋，变为${race}。保留经验，并自动进行一次洗点。`,
      func: () => checkRaceOnceAwaken(race),
    },
  ]),
);

const recipes: Record<string, RecipeCfg> = Object.fromEntries(
  awakenings.map((race) => [race, createRecipesCfg({ 天赋神晶: 1 }, 1, '天赋祭坛')]),
);

/** Gives the cat people what they have in battles. Runs after the enemy's first strike. */
function hunt(): void {
  // The event comes for every race, and a missing factor is what sends the others away.
  const night = nightAtk[data.race.name];
  if (!night) return;
  // The night factor comes before 影遁, so the cloak's flat bonus isn't multiplied and can be
  // subtracted exactly. With 1000 attack and a bonus of 280, 猫人-刺客 gets 1300 + 280 = 1580; the
  // other order would give 1664.
  if (getDayOrNight() !== '日') addBattleLog(shineAtNight(night));
  if (data.race.name in cloaks) {
    gain('影遁');
    afflict('丢失目标', { num: 1 });
  }
  // Puts dancers back on the first key of `nimble`; other cats keep the dodge they have.
  data.dodge = getDancer()?.dodge ?? data.dodge;
  renderBattlePage();
}

/** Shows the name and the chance of 灵巧闪避 on the dodge tile; dancers read their dodge value there. */
function showNimbleDodge(tiles: BattleTile[]): void {
  const rate = getNimbleDodge();
  const tile = rate && tiles.find(({ id }) => id === 'dodge');
  const note = `${getDancer() ? data.dodge : rate}%概率闪避`;
  if (tile) Object.assign(tile, { name: '🐾 灵巧闪避', note, look: 'orange' });
}

/** Puts 灵巧闪避 on the enemy before the plain dodge, which then keeps the better chance. */
function dodgeNimbly(id: string): void {
  if (id === 'dodge') slipAway();
}

/** An enemy that misses a dancer gives her 弱点侦破. */
function findWeakness(line: string): void {
  if (!getDancer() || !data.battleMonster || !line.includes('没有击中你')) return;
  // Removed first so that every miss starts the status afresh at 2, whatever was left of the last
  // one.
  removeStatus(data, '弱点侦破');
  gain('弱点侦破', { num: 2 });
}

/** Waits a moment, so that the victory's own messages come first. */
function unlockCats(name: string | undefined): void {
  host.later(() => {
    if (name === '兽人酋长') unlockRace('猫人', '恭喜你解锁了猫人！');
  }, 0);
}

export const catPeople: RacePack = {
  races,
  stones,
  statuses,
  items: awakeningItems,
  recipes,
  hears: {
    battleStarted: hunt,
    battlePageRendered: showNimbleDodge,
    battleButton: dodgeNimbly,
    battleWon: unlockCats,
    battleLogLine: findWeakness,
  },
};
