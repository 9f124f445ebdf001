/*
 * Holds the skills of two groups in one table. Most of the first pay with hunger and water through
 * starve, and three form a chain: 呼风 puts 烈风 on the enemy, 唤雨 turns that into 风雨交加, and 招雷 can't
 * be cast without it. The second group absorbs an enemy's essence into data.blood at the cost of
 * levels and lists what was gained. Where a skill ends the fight, time passes in a host.later
 * callback, which first checks that the situation still fits.
 */
import { getBaseAtk } from '../../battle/damage';
import { battleEnd } from '../../battle/end';
import { hasStatus, removeStatus } from '../../battle/status';
import { initAttr } from '../../character/attributes';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse, showText, winMsg } from '../../core/messages';
import { data, getMinLevel, inBattle } from '../../core/record';
import { battleRunMin, battleWinMin, session } from '../../core/session';
import { monsterCfgs, type Rows } from '../../core/tables';
import { takeOff } from '../../items/equip';
import type { ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterCfg, MonsterType } from '../../monsters/types';
import { timeLapses } from '../../world/clock';
import { afflict, strike } from '../shared';

/** Foxes pay with hunger and water alike. */
function starve(price: number, mayCast: () => boolean = () => true): boolean {
  if (data.hunger < price) return refuse('饥饿不足');
  if (data.water < price) return refuse('水分不足');
  // mayCast runs after both stores are checked and before either is charged, so a refused cast
  // costs nothing.
  if (!mayCast()) return false;
  data.hunger -= price;
  data.water -= price;
  return true;
}

/** A moment later the battle is over, unless it is over already. */
function leaveSoon(): void {
  // Kept to compare in the callback: within the 50 ms this fight may have ended or another begun,
  // and that one must not be ended from here.
  const monster = enemy();
  host.later(() => {
    if (data.battleMonster !== monster || session.isDie) return;
    msg('对方被你吓走了');
    battleEnd();
    timeLapses(battleRunMin);
  }, 50);
}

const getDef = () => data.battleMonster?.def ?? 0;
/** Whole percent of its hit points that the enemy has lost. */
function getWounds(): number {
  // Cut to a whole percent: 130 of 300 hit points left gives 56, and 招雷 then strikes at 57 times.
  // No enemy gives 0.
  const monster = data.battleMonster;
  return monster ? Math.trunc(((monster.maxHp - monster.hp) / monster.maxHp) * 100) : 0;
}

const foxStones: Rows<ElementCfg> = {
  吓唬: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '吓走普通怪物，成功率为(100-怪物等级*3)%，对34级及以上的怪物无效。失败时怪物的攻击力提高20%。每场战斗只能使用一次。',
    func() {
      // A monster with a type can't be scared at all. For the others level 10 gives 100 - 30 = 70,
      // and from level 34 on the number is below 0.
      if (!enemy().type && chance(100 - 3 * enemy().level)) leaveSoon();
      else {
        enemy().atk += Math.trunc(enemy().atk * 0.2);
        addBattleLog('对方没有被你吓住，反而激发了凶性，攻击力提高20%');
      }
      return true;
    },
  },
  狐火: {
    noSuck: true,
    gold: 0,
    text: '消耗10点饥饿和水分，造成攻击力（包含武器）1.2倍的伤害，无视一半防御。不可吸血。',
    myAtk: () => getBaseAtk(Math.trunc(getDef() / 2), true, true, false, 1.2),
    preFunc: () => starve(10),
  },
  唤灵: {
    noSuck: true,
    gold: 0,
    text: '消耗50点饥饿和水分，造成攻击力（包含武器）2倍的伤害，无视防御。不可吸血。',
    myAtk: () => getBaseAtk(0, true, true, true, 2),
    preFunc: () => starve(50),
  },
  迷魂: {
    canUse: true,
    gold: 0,
    text: '消耗200点饥饿和水分，当前格子的怪物不会再主动攻击你，直到战斗或采集。',
    func() {
      if (!starve(200)) return false;
      data.safeRun = true;
      return true;
    },
  },
  呼风: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '消耗100点饥饿和水分，敌人的防御力降低一半，每回合受到等同于所降防御力的伤害，直到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!starve(100)) return false;
      // A defence of 75 loses 37; the floor of 0 keeps a negative one from being raised.
      const lost = Math.max(Math.trunc(enemy().def / 2), 0);
      enemy().def -= lost;
      afflict('烈风', { harm: lost });
      addBattleLog('风来！');
      return true;
    },
  },
  唤雨: {
    noSuck: true,
    gold: 0,
    atkNum: 10,
    text: '消耗20点饥饿和水分，攻击10次，每次造成(攻击力+等级)*50%的伤害，攻击力包含武器。敌人处于烈风中时，变为风雨交加，每回合受到2倍防御力的伤害。不可吸血。',
    myAtk: () => getBaseAtk(data.level, true, true, false, 0.5),
    preFunc: () => starve(20),
    atkAfter() {
      if (!hasStatus(enemy(), '烈风')) return;
      removeStatus(enemy(), '烈风');
      // The harm uses the defence as it is now, so 100 halved to 50 by 呼风 gives 100 a turn.
      // Without 烈风 only the blows count.
      afflict('风雨交加', { harm: enemy().def * 2 });
    },
  },
  招雷: {
    noSuck: true,
    gold: 0,
    text: '敌人处于风雨交加中时才能使用，消耗500点饥饿和水分，造成等同于攻击力（包含武器）的伤害，敌人每损失1%生命值，伤害提高1倍。不可吸血。',
    myAtk: () => strike(1 + getWounds()),
    preFunc: () => starve(500, () => hasStatus(enemy(), '风雨交加') || refuse('你应当先呼风唤雨，方能招雷')),
  },
};

const tooStrong: Record<string, [MonsterType[], string]> = {
  魅魔: [['精英', '传说', '神话'], '只能对普通怪物使用'],
  '魅魔-首领': [['传说', '神话'], '只能对普通和精英怪物使用'],
  '魅魔-女王': [['神话'], '不能对神话怪物使用'],
};

/** The first of a kind gives most; later playthroughs give more. */
function absorb(name: string): void {
  const held = data.blood.find((entry) => entry.name === name);
  // In the first playthrough, with an order of 1, a new kind gives 10 and a repeat 1; in the third
  // they give 200 and 20.
  const later = data.order - 1;
  if (held) held.num += later ? later * 10 : 1;
  else data.blood.push({ name, num: later ? later * 100 : 10 });
}

/** Essence is paid for with levels; the battle ends with it. */
function charm(): void {
  const { name, level } = enemy();
  winMsg(`你吸收了${name}的精气`);
  absorb(name);
  const lowest = getMinLevel();
  // Takes off the monster's level as counted from lowest, and stops at lowest. With a lowest of 1,
  // level 40 against 25 leaves 15; with 101, level 140 against 125 leaves 115.
  data.level = Math.max(data.level - (level - lowest + 1), lowest);
  if (data.selfAttrs) data.selfAttrs.level = data.level;
  data.exp = 0;
  for (const slot of ['weapon', 'armor'] as const) {
    if ((data[slot]?.level ?? 0) > data.level) takeOff(slot);
  }
  battleEnd();
  // Comes after the changes to level, blood and gear, so that it starts from the new values.
  initAttr();
  host.later(() => {
    if (!inBattle() && !session.isDie) timeLapses(battleWinMin);
  }, 10);
}

type Sum = Pick<MonsterCfg, 'atk' | 'def' | 'hp'>;
/**
 * num is a percentage for attack and defence, but counts only a tenth as much for hit points: 10
 * of 200 attack, 150 defence and 5000 HP gives 20, 15 and 50.
 */
const getEssence = ({ atk, def, hp }: Sum, num: number): Sum => ({
  atk: Math.trunc((atk * num) / 100),
  def: Math.trunc((def * num) / 100),
  hp: Math.trunc((hp * num) / 1000),
});
const tell = ({ atk, def, hp }: Sum) => `+${atk}攻击，+${def}防御，+${hp}HP`;

/** What was absorbed from whom, and who is left. */
function seeBlood(): void {
  const held = data.blood.filter(({ name }) => monsterCfgs.has(name));
  if (!held.length) {
    refuse('你没有吸收过精气');
    return;
  }
  // Filled while lines is being mapped, so it may be read only afterwards.
  const total: Sum = { atk: 0, def: 0, hp: 0 };
  const lines = [...held]
    .sort((one, other) => monsterCfgs.place(one.name) - monsterCfgs.place(other.name))
    .map(({ name, num }) => {
      const gained = getEssence(monsterCfgs.row(name), num);
      for (const attr of ['atk', 'def', 'hp'] as const) total[attr] += gained[attr];
      return `${name}(${num}%)：${tell(gained)}`;
    });
  const rest = [...monsterCfgs]
    .filter(([name, { type }]) => type !== '神话' && !held.some((entry) => entry.name === name))
    .map(([name]) => `${name}：未吸收`);
  showText([`总加成：${tell(total)}`, ...lines, ...rest].join('\n'));
}

const succubusStones: Rows<ElementCfg> = {
  魅惑: {
    battleUse: true,
    gold: 0,
    text: '魅惑怪物并吸收它的精气，战斗直接结束。自己的等级降低，数值等于怪物的等级（后续周目按它在1周目的等级），经验清空。比怪物高11级时成功率为1%，每再高1级提高1%。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('不能在副本中使用');
      // A race without an entry has no limit by type.
      const [types, refusal] = tooStrong[data.race.name] ?? [[], ''];
      if (types.includes(enemy().type)) return refuse(refusal);
      // The lead in levels less 10 is the highest roll that still succeeds: 15 levels above needs
      // a roll of 5 or lower.
      if (randomNum() > data.level - enemy().level - 10) addBattleLog('吸收失败');
      else charm();
      return true;
    },
  },
  查看气息: {
    battleUse: true,
    canUse: true,
    gold: 0,
    text: '查看已吸收的精气和它们提供的属性。',
    func() {
      seeBlood();
      return true;
    },
  },
};

export const foxes: Rows<ElementCfg> = { ...foxStones, ...succubusStones };
