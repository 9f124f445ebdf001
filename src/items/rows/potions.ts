/*
 * Tables of things that are drunk, thrown or eaten, together with the handlers behind them. Plain
 * medicines and food are pure data, while other rows build their behaviour from small factories
 * that close over their numbers. Handlers change the player's record `data` directly and put
 * lasting effects on the player or on `data.battleMonster` as statuses. Limits that count within
 * one fight are kept in the enemy's `marks`, so they belong to that enemy object and not to the
 * item. A handler's boolean result tells whether the item was spent.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName, isWorldBoss } from '../../battle/state';
import { addStatus, getStatus, hasStatus, removeAllDebuff } from '../../battle/status';
import type { StatusEntry } from '../../battle/types';
import { gameDate } from '../../core/calendar';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse } from '../../core/messages';
import { data, inBattle, isRace } from '../../core/record';
import type { Rows } from '../../core/tables';
import { cleanse, decline, heal, leaveBattle, mayLeaveBattle, report, useAll } from '../effects';
import { getShowName } from '../piece';
import type { ElementCfg, ElementInstance } from '../types';

/** A potion of which the whole stack is drunk at once; each piece gives so many charges. */
const counted = (charges: number, text: string): Partial<ElementCfg> => ({
  canUse: true,
  gold: 0,
  text: `一次性使用背包中所有的该药剂，每瓶${text}`,
  // New charges add to those left over. With 5 charges remaining, a stack of 3 at 40 charges each
  // gives 5 + 3 * 40 = 125. The counter is stored under the item's own name, so renaming a row
  // also changes the key under which its charges are kept.
  func(potion) {
    const { name } = potion;
    const left = (data.runStatus[name] ?? 0) + useAll(potion) * charges;
    data.runStatus[name] = left;
    msg(`${name}剩余：${left}`);
    host.later(() => msg(`你一次性使用了所有${name}，效果将按照使用数量累加`), 200);
    return true;
  },
});

/** What the elemental laboratory brews. */
export const elementalItems: Rows<ElementCfg> = {
  力量药剂: counted(40, '使接下来40次移动可以超重，但负重每满一倍上限，移动就多花一倍时间'),
  敏捷药剂: counted(40, '使接下来40次移动的时间减半'),
  学习药剂: counted(10, '使接下来10次获得经验时，因等级差距减少的经验减半，没有经验也算1次'),
  笨拙药剂: counted(10, '使接下来10次获得的经验变为0，没有经验也算1次'),
  经验药剂: counted(10, '使接下来10次获得的经验翻倍，没有经验也算1次'),
  香甜药水: {
    canUse: true,
    gold: 0,
    text: '使用后，在直到游戏时间的当天24点，所有怪物出现的概率增加10%',
    // The date of drinking is stored, not a mere flag, and while it is set a second potion is
    // declined instead of being wasted.
    func() {
      if (data.sweetPotion) return decline('你身上已经有香甜药水的效果了');
      data.sweetPotion = gameDate();
      return true;
    },
  },
};

/** A throw puts a status on the enemy, as likely as the chance says. */
const inflict =
  (status: string, own?: Partial<StatusEntry>, chance = 100): ElementCfg['throwFunc'] =>
  () => {
    // At the default chance of 100 no number is drawn. Otherwise a draw up to and including the
    // chance succeeds, so for 30 a draw of 30 hits and 31 misses. The enemy is read when the throw
    // happens, not when the table is built.
    if (chance === 100 || randomNum() <= chance) addStatus(data.battleMonster, getStatus(status, own));
  };

/**
 * A row's `atk` is separate from its `throwFunc`, which only adds an effect on top. Rows without a
 * `throwFunc` have no such effect.
 */
export const throwables: Rows<ElementCfg> = {
  巫毒药剂: {
    isThrow: true,
    atk: 30,
    weight: 5,
    voidDust: 20,
    gold: 100,
    text: '使敌人中毒，每回合受到10点伤害，持续5回合',
    throwFunc: inflict('中毒', { harm: 10, num: 5 }),
  },
  魔晶炸弹: {
    isThrow: true,
    atk: 100,
    weight: 10,
    voidDust: 50,
    gold: 150,
    text: '有30%概率使敌人眩晕1回合',
    throwFunc: inflict('眩晕', {}, 30),
  },
  火焰爆弹: {
    isThrow: true,
    atk: 200,
    weight: 5,
    voidDust: 100,
    gold: 250,
    text: '使敌人燃烧，每回合受到50点伤害，持续3回合',
    throwFunc: inflict('燃烧', { harm: 50, num: 3 }),
  },
  潮汐珠宝: {
    isThrow: true,
    atk: 200,
    weight: 5,
    voidDust: 100,
    gold: 250,
    text: '投掷后获得20点护盾',
    // Unlike the other throw effects here, this one goes to the player and not to the enemy, and
    // repeated throws add up.
    throwFunc() {
      data.shield += 20;
    },
  },
  飞雷矛: {
    isThrow: true,
    atk: 300,
    weight: 10,
    voidDust: 200,
    gold: 1000,
    text: '有30%概率使敌人麻痹1回合',
    throwFunc: inflict('麻痹', {}, 30),
  },
  幽灵猛毒: {
    isThrow: true,
    atk: 100,
    weight: 5,
    voidDust: 200,
    gold: 1000,
    text: '使敌人中毒，每回合受到300点伤害，持续3回合',
    throwFunc: inflict('中毒', { harm: 300, num: 3 }),
  },
  尸毒飞镖: {
    isThrow: true,
    atk: 300,
    weight: 5,
    voidDust: 300,
    gold: 1500,
    text: '使敌人中毒，每回合受到500点伤害，持续3回合',
    throwFunc: inflict('中毒', { harm: 500, num: 3 }),
  },
  驱灵符咒: { isThrow: true, atk: 800, voidDust: 300, gold: 1500, text: '只造成伤害，没有其他效果' },
  神性炸弹: {
    isThrow: true,
    atk: 500,
    voidDust: 1000,
    gold: 5000,
    text: '有50%概率使敌人眩晕2回合',
    throwFunc: inflict('眩晕', { num: 2 }, 50),
  },
  神性爆弹: {
    isThrow: true,
    atk: 1000,
    voidDust: 1000,
    gold: 5000,
    text: '有50%概率使敌人眩晕3回合',
    throwFunc: inflict('眩晕', { num: 3 }, 50),
  },
  暗影匕首: { isThrow: true, atk: 3000, voidDust: 0 },
  暗影神枪: { isThrow: true, atk: 10000, voidDust: 0 },
};

/**
 * These rows carry only numbers and no `func`; the healing amount is the fixed `hp`.
 */
export const medicines: Rows<ElementCfg> = {
  草药膏: { canUse: true, hp: 30, voidDust: 5, gold: 50 },
  蘑菇药膏: { canUse: true, hp: 80, voidDust: 10, gold: 100 },
  特效草药膏: { canUse: true, hp: 150, voidDust: 10, gold: 150 },
  猩红药膏: { canUse: true, hp: 200, voidDust: 30, gold: 200 },
  血肉药膏: { canUse: true, hp: 200, voidDust: 30, gold: 200 },
  血肉之心: { canUse: true, hp: 300, voidDust: 80, gold: 400 },
  灵魂药膏: { canUse: true, hp: 350, voidDust: 80, gold: 400 },
};

/**
 * The amount per turn is worked out by the caller and fixed when the status is added, so a later
 * change of maximum HP does not alter the `addHp` passed here.
 */
const recover = (addHp: number, num: number) => addStatus(data, getStatus('恢复', { addHp, num }));

/**
 * The healing happens inside the message text, through `heal`, so dropping the report would drop
 * the healing too. The constant true lets other handlers return this call directly.
 */
function drink(potion: ElementInstance): true {
  report(`使用了${potion.name}，恢复${heal(potion)}HP`);
  return true;
}

/** Heals at once, and in battle for some turns more. */
const healing = (hp: number, addHp: number, num: number): Partial<ElementCfg> => ({
  canUse: true,
  battleUse: true,
  text: `获得恢复状态，每回合恢复${addHp}生命值，持续${num}回合`,
  // The amount is given as a function, as in the rows below that depend on the player's current
  // maximum HP.
  myHp: () => hp,
  func(potion) {
    drink(potion);
    // The status is counted in battle turns, so outside battle only the immediate healing applies.
    // For `healing(50, 25, 3)` that means 50 HP at once, and in battle 25 more per turn for 3
    // turns.
    if (inBattle()) recover(addHp, num);
    return true;
  },
});

/**
 * Fractions are dropped: a tenth of 1234 maximum HP gives 123.
 */
const shareOfHp = (share: number) => Math.trunc(data.maxHp * share);

function inherit(potion: ElementInstance): true {
  drink(potion);
  const { battleMonster } = data;
  // The mark limits the life steal to once per enemy. A second potion in the same fight still
  // heals but adds nothing to `suck`, and outside battle only the healing happens.
  if (battleMonster && !battleMonster.marks.ccyj) {
    battleMonster.marks.ccyj = 1;
    data.suck += 100;
    addBattleLog('你增加了100%吸血');
  }
  return true;
}

/** Each seal of a battle lasts a turn less than the one before. */
function blowHorn(): boolean {
  const { battleMonster } = data;
  if (!battleMonster) return false;
  // A seal still running is refused before the counter moves, so a blocked attempt does not
  // shorten the next seal.
  if (hasStatus(battleMonster, '封印')) return refuse('对方已经被封印');
  const used = battleMonster.marks.fbhjNum || 0;
  // The first seal lasts 7 turns, the sixth 7 - 5 = 2. A seventh would last 1 and is refused
  // below, so one enemy can be sealed six times at most.
  const num = 7 - used;
  if (num <= 1) return refuse('对方已经适应了风暴的力量，无法再被封印');
  battleMonster.marks.fbhjNum = used + 1;
  addStatus(battleMonster, getStatus('封印', { num }));
  addBattleLog(`你使用了风暴号角，${enemyName()}获得了封印状态`);
  return true;
}

/** An empty scroll takes a weak enemy in; a filled one gives its strength to the player. */
function useSealingScroll(scroll: ElementInstance): boolean {
  // Whether the scroll holds a monster decides which half runs. The filled half needs no check of
  // the current enemy, as it only strengthens the player.
  if (scroll.monster) {
    const { atk, def, hp } = scroll.monster;
    data.atk += atk;
    data.def += def;
    const healed = battleAddHp(data, hp);
    addBattleLog(`使用了${getShowName(scroll)}，恢复${healed}HP，攻击力+${atk}，防御力+${def}`);
    return true;
  }
  const { battleMonster } = data;
  if (!battleMonster) return false;
  if (battleMonster.noOneKill) return refuse('该怪物不受此技能影响');
  if (data.inDungeon) return refuse('不能在副本中使用');
  // The limit itself is excluded: with 1000 maximum HP an enemy at 150 is declined and one at 149
  // can be taken.
  if (battleMonster.hp >= battleMonster.maxHp * 0.15) return decline('怪物血量低于15%时才能封印');
  // This has to be asked before the scroll is touched, or a refusal to leave would fill the scroll
  // while the fight goes on.
  if (!mayLeaveBattle()) return false;
  // The scroll keeps the enemy object itself, so the HP it has left at this point is what the
  // scroll can later restore, along with its attack and defence.
  scroll.monster = battleMonster;
  scroll.showName = `封：${battleMonster.name}`;
  msg(`封印${battleMonster.name}成功`);
  leaveBattle();
  // The filled scroll stays in the bag.
  return false;
}

/**
 * Needs both a stored blood owner and a running battle. The mark on the enemy tells a first drink
 * from a repeated one, and only the race 吸血鬼-收割者 gets past a repeat.
 */
function drinkBlood(blood: ElementInstance): boolean {
  const { battleMonster } = data;
  if (!blood.monster || !battleMonster) return false;
  if (!host.confirm('是否确认饮用血液')) return false;
  const again = Boolean(battleMonster.marks.xykc);
  if (again && data.race.name !== '吸血鬼-收割者') return refuse('你已经饮用过血液了');
  battleMonster.marks.xykc = 1;
  // A first drink gives half and a repeat a fifth, rounded down. From an owner with 333 attack
  // that is 166 at first and 66 on a repeat.
  const share = again ? 0.2 : 0.5;
  const atk = Math.trunc(blood.monster.atk * share);
  const def = Math.trunc(blood.monster.def * share);
  data.atk += atk;
  data.def += def;
  addBattleLog(`使用了${getShowName(blood)}，攻击力+${atk}，防御力+${def}`);
  return true;
}

export const battlePotions: Rows<ElementCfg> = {
  微效治疗药剂: { ...healing(20, 10, 2), voidDust: 10, gold: 100 },
  弱效治疗药剂: { ...healing(50, 25, 3), voidDust: 20, gold: 200 },
  中效治疗药剂: { ...healing(100, 70, 4), voidDust: 50, gold: 500 },
  高效治疗药剂: { ...healing(200, 200, 5), voidDust: 200, gold: 1000 },
  强效治疗药剂: { ...healing(300, 400, 6), voidDust: 400, gold: 2000 },
  龙血药剂: { ...healing(600, 700, 7), voidDust: 0 },
  哥布林心脉精华: {
    canUse: true,
    battleUse: true,
    voidDust: 30,
    gold: 250,
    text: '恢复生命上限10%的生命值，最少恢复100',
    // The fixed amount is a floor: with 700 maximum HP a tenth is only 70, so 100 is used, while
    // 5000 maximum HP gives 500.
    myHp: () => Math.max(100, shareOfHp(0.1)),
    func: drink,
  },
  魔蛟心脉精华: {
    canUse: true,
    battleUse: true,
    voidDust: 30,
    gold: 250,
    text: '恢复生命上限30%的生命值，最少恢复800',
    myHp: () => Math.max(800, shareOfHp(0.3)),
    func: drink,
  },
  传承药剂: {
    canUse: true,
    battleUse: true,
    voidDust: 300,
    gold: 1500,
    text: '恢复全部生命值，每场战斗第一次使用时增加100%吸血，持续到战斗结束',
    myHp: () => data.maxHp,
    func: inherit,
  },
  神性药剂: {
    canUse: true,
    battleUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '恢复生命上限50%的生命值，最少恢复3000',
    myHp: () => Math.max(3000, shareOfHp(0.5)),
    func: drink,
  },
  强效神性药剂: {
    canUse: true,
    battleUse: true,
    battleCanUseNum: 1,
    voidDust: 2000,
    gold: 10000,
    text: '恢复全部生命值，获得等同于生命上限的护盾，并清除所有负面效果，每场战斗只能使用一次',
    myHp: () => data.maxHp,
    func(potion) {
      // The shield is added to what is already there. Debuffs are removed before `heal` runs
      // inside the report, so the healing is worked out without them.
      data.shield += data.maxHp;
      removeAllDebuff(data);
      report(`使用了强效神性药剂，恢复${heal(potion)}HP，获得${data.maxHp}护盾，并清除了所有负面效果`);
      return true;
    },
  },
  世界药剂: {
    canUse: true,
    battleUse: true,
    gold: 5,
    text: '流浪商人独家出售；与世界BOSS战斗时恢复全部生命值，并且每回合恢复生命上限10%的生命值，持续10回合；其他时候只恢复1%',
    // The boss check is made at the moment of use. With 5000 maximum HP the potion is worth 5000
    // against a world boss and 50 elsewhere.
    myHp: () => (isWorldBoss() ? data.maxHp : shareOfHp(0.01)),
    func(potion) {
      const healed = heal(potion);
      // Only a world boss fight adds the lasting part, a tenth of maximum HP for 10 turns, on top
      // of the immediate healing.
      if (isWorldBoss()) recover(shareOfHp(0.1), 10);
      report(`流浪商人独家出售，使用了世界药剂，恢复${healed}HP`);
      return true;
    },
  },
  灵魂碎片: { canUse: true, battleUse: true, hp: 50, weight: 0, gold: 5 },
  灵魂残骸: { canUse: true, battleUse: true, hp: 100, weight: 0, gold: 5 },
  残缺灵魂: { canUse: true, battleUse: true, hp: 200, weight: 0, gold: 5 },
  史莱姆之心: {
    canUse: true,
    battleUse: true,
    text: '恢复全部生命值，只有史莱姆-巨化和史莱姆-王者种族可以使用',
    myHp: () => Math.trunc(data.maxHp),
    // The race is checked before `drink`, because `drink` heals at once and a refusal after it
    // would come too late.
    func(heart) {
      if (!isRace('史莱姆-巨化', '史莱姆-王者')) {
        return refuse('该物品只有史莱姆-巨化和史莱姆-王者种族可以使用');
      }
      return drink(heart);
    },
  },
  巨龙之力: {
    battleUse: true,
    battleCanUseNum: 1,
    weight: 0,
    voidDust: 0,
    text: '本场战斗攻击力+100，防御力+100，每场战斗只能使用一次',
    func() {
      data.atk += 100;
      data.def += 100;
      addBattleLog('你使用了巨龙之力，攻击力+100，防御力+100');
      return true;
    },
  },
  龙魂药剂: {
    battleUse: true,
    battleCanUseNum: 1,
    weight: 0,
    voidDust: 0,
    text: '本场战斗攻击力+400，防御力+300，解除所有负面状态，恢复全部生命值，并且每回合恢复生命上限20%的生命值，持续10回合，每场战斗只能使用一次',
    func() {
      data.atk += 400;
      data.def += 300;
      removeAllDebuff(data);
      // The row defines no healing amount of its own, so the full maximum is passed directly
      // instead of going through `heal`. The debuffs are gone by then, and the recovery status is
      // added last so that the removal cannot touch it.
      battleAddHp(data, data.maxHp);
      recover(shareOfHp(0.2), 10);
      addBattleLog('你使用了龙魂药剂，攻击力+400，防御力+300，解除所有负面状态，生命值完全恢复');
      return true;
    },
  },
  风暴号角: {
    battleUse: true,
    weight: 0,
    voidDust: 0,
    text: '封印敌人7回合，使其无法使用技能；同一场战斗中每多用一次，封印减少1回合，最多使用6次',
    func: blowHorn,
  },
  风暴药剂: {
    battleUse: true,
    weight: 0,
    voidDust: 0,
    text: '解除所有负面状态',
    func: () => cleanse('你使用了风暴药剂，解除所有负面状态'),
  },
  封魔卷轴: {
    battleUse: true,
    onlyOne: true,
    weight: 0,
    voidDust: 0,
    text: '将生命值低于15%的怪物封入卷轴；再次使用时，恢复该怪物剩余的生命值，本场战斗获得它的攻击力和防御力',
    func: useSealingScroll,
  },
  血液库存: {
    battleUse: true,
    onlyOne: true,
    weight: 0,
    voidDust: 0,
    text: '饮用后本场战斗获得血液主人50%的攻击力和防御力，每场战斗只能饮用一次',
    func: drinkBlood,
  },
};

/**
 * Plain data without handlers. A dish may restore hunger, water and HP together, and a field left
 * out means the dish says nothing about that value.
 */
export const food: Rows<ElementCfg> = {
  烤肉: { canUse: true, isMeat: true, hunger: 15, voidDust: 2, gold: 10 },
  烤鱼: { canUse: true, isMeat: true, hunger: 10, voidDust: 2, gold: 10 },
  鱼汤: { canUse: true, isMeat: true, hunger: 40, water: 30, weight: 5, voidDust: 10, gold: 50 },
  蟹肉大餐: { canUse: true, isMeat: true, hunger: 20, hp: 50, weight: 5, voidDust: 20, gold: 100 },
  蘑菇煲: { canUse: true, hunger: 30, water: 15, hp: 10, weight: 5, voidDust: 10, gold: 50 },
  烤干贝: { canUse: true, isMeat: true, hunger: 10, hp: 50, weight: 2, voidDust: 10, gold: 50 },
  烤羊肉: { canUse: true, isMeat: true, hunger: 20, voidDust: 15, gold: 100 },
  烤魔兽肉: { canUse: true, isMeat: true, hunger: 30, voidDust: 10, gold: 50 },
  蜜汁血蕊: { canUse: true, isMeat: true, hunger: 20, water: 5, hp: 100, weight: 2, voidDust: 20, gold: 100 },
  亚龙肉排: { canUse: true, isMeat: true, hunger: 40, voidDust: 10, gold: 200 },
  水之精华: { canUse: true, water: 300, voidDust: 0 },
};
