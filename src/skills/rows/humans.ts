/*
 * Provides the skill stones for the human and slime groups and merges them into one table. Human
 * spells go through `cast`, which handles spirit and chanting, before their status effects are
 * rolled; other human rows scale with HP. Slime rows run on the player's mucus: 吞噬 fills it from
 * items, and healing, corrosion and armour spend it. Costs are checked before anything changes, so
 * a refused skill takes nothing.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { hasStatus, removeStatus } from '../../battle/status';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { addItem, getNumByBag, reduceItem } from '../../items/bag';
import type { ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import { afflict, announce, chant, gain, lacks, strike } from '../shared';

/** Mages say their words first; elementalists need none. */
function cast(spirit: number): boolean {
  // Spirit is checked first and deducted last. If `chant` returns false, the cast ends here
  // without costing any spirit, and a later try can go on.
  if (data.spi < spirit) return refuse('精神不足');
  if (data.race.name === '人类-元素师') removeStatus(data, '念咒');
  else if (!chant()) return false;
  data.spi -= spirit;
  return true;
}

/**
 * A fifth of the missing HP, cut to a whole number: 350 of 1000 HP gives 130. At full HP it is 0.
 */
const getRage = () => Math.trunc((data.maxHp - data.hp) * 0.2);
const getFireball = () => strike() + data.level * 50;

const humanStones: Rows<ElementCfg> = {
  血气斩: {
    gold: 0,
    text: '造成攻击力（包含武器）+生命上限5%的伤害。',
    myAtk: () => Math.trunc(data.maxHp / 20) + strike(),
  },
  浴血奋战: {
    gold: 0,
    text: '造成等同于攻击力（包含武器）的伤害，每损失1%生命值，伤害提高3%。',
    myAtk() {
      const atk = strike();
      // Missing HP counts as a fraction times 3. A strike of 100 at half HP gives 100 + 150 = 250,
      // and at full HP the bonus is 0.
      return atk + Math.trunc(atk * (1 - data.hp / data.maxHp) * 3);
    },
  },
  狂暴治疗: {
    canUse: true,
    battleUse: true,
    gold: 0,
    text: '恢复已损失生命值的20%。',
    myHp: getRage,
    func() {
      announce(`使用了狂暴治疗，恢复${battleAddHp(data, getRage())}HP`);
      return true;
    },
  },
  寒冰箭: {
    noSuck: true,
    text: '消耗3点精神，造成攻击力（包含武器）+等级*30的伤害，35%概率使敌人冰冻1回合。需要先念咒1回合。不可吸血。',
    myAtk: () => strike() + data.level * 30,
    preFunc() {
      if (!cast(3)) return false;
      if (chance(35)) {
        afflict('冰冻');
        addBattleLog(`${enemyName()}被附加了冰冻状态。`);
      }
      return true;
    },
  },
  火球术: {
    noSuck: true,
    text: '消耗5点精神，造成攻击力（包含武器）+等级*50的伤害，50%概率使敌人燃烧3回合，每回合受到该伤害的30%。需要先念咒1回合。不可吸血。',
    myAtk: getFireball,
    preFunc() {
      if (!cast(5)) return false;
      if (chance(50)) {
        // Recomputes the full fireball, level part included, so the burn follows the whole hit: a
        // strike of 500 at level 20 makes 1500 and burns for 450.
        afflict('燃烧', { harm: Math.trunc(getFireball() * 0.3) });
        addBattleLog(`${enemyName()}被附加了燃烧状态。`);
      }
      return true;
    },
  },
};

/**
 * Checks and pays in one step. Call it before any other effect, since a false result means that
 * nothing was taken.
 */
function payMucus(price: number): boolean {
  if (data.mucus < price) return refuse('你的粘液值不足');
  data.mucus -= price;
  return true;
}

/**
 * Shared preFunc body of the corrosion skills. Payment comes first, so without enough mucus the
 * enemy keeps its defence. Only 枯朽 adds poison, which is chosen by the skill name; renaming that
 * row means changing this test too.
 */
function corrode(skill: string, price: number, def: number): boolean {
  if (!payMucus(price)) return false;
  if (skill === '枯朽') afflict('中毒', { num: 5, harm: data.level * 10 });
  enemy().def -= def;
  addBattleLog(`使用了${skill}，${enemyName()}减少了${def}点防御力`);
  return true;
}

/**
 * The smaller of level and mucus, never below 0: level 30 with 12 mucus digests 12, which heals
 * for 120.
 */
const getDigestible = () => Math.max(Math.min(data.level, data.mucus), 0);

const slimeStones: Rows<ElementCfg> = {
  吞噬: {
    canUse: true,
    gold: 0,
    text: '吞噬背包中所有的粘液和史莱姆精华，每个粘液获得1点粘液值，每个史莱姆精华获得5点。',
    func() {
      for (const [name, worth] of [
        ['粘液', 1],
        ['史莱姆精华', 5],
      ] as const) {
        // The count is read before the items go, as it sets both the gain and the number removed.
        // Three 粘液 and two 史莱姆精华 give 3 + 10 = 13. Items that aren't owned are not passed to
        // reduceItem.
        const num = getNumByBag(name);
        data.mucus += num * worth;
        if (num) reduceItem(name, num);
      }
      return true;
    },
  },
  消化: {
    canUse: true,
    battleUse: true,
    gold: 0,
    text: '消耗粘液值恢复生命值，每点恢复10HP，一次消耗的粘液值不超过你的等级。',
    myHp: () => getDigestible() * 10,
    func() {
      if (data.mucus <= 0) return refuse('你没有粘液值了');
      // Kept in a variable so that the healing and the payment use the same number. The full
      // amount is spent, whatever battleAddHp reports.
      const need = getDigestible();
      announce(`你使用了消化，恢复${battleAddHp(data, need * 10)}HP`);
      data.mucus -= need;
      return true;
    },
  },
  腐蚀: {
    gold: 0,
    text: '消耗5点粘液值，造成攻击力（包含武器）0.8倍的伤害，敌人的防御力降低5点。',
    myAtk: () => strike(0.8),
    preFunc: () => corrode('腐蚀', 5, 5),
  },
  强酸腐蚀: {
    gold: 0,
    text: '消耗20点粘液值，造成等同于攻击力（包含武器）的伤害，敌人的防御力降低10点。',
    myAtk: () => strike(),
    preFunc: () => corrode('强酸腐蚀', 20, 10),
  },
  强酸护甲: {
    battleUse: true,
    gold: 0,
    text: '消耗30点粘液值，防御力提高10点，并且99回合内，敌人每回合受到等同于你的等级的伤害。',
    func() {
      if (!payMucus(30)) return false;
      data.def += 10;
      // The level is read at the moment of use, so levelling up later doesn't raise the harm of
      // this status.
      gain('强酸', { num: 99, returnHarm: data.level });
      addBattleLog('使用了强酸护甲，防御力+10，获得强酸状态');
      return true;
    },
  },
  枯朽: {
    gold: 0,
    text: '消耗50点粘液值，造成等同于攻击力（包含武器）的伤害，敌人的防御力降低，数值等于你的等级，并中毒5回合，每回合受到等级*10的伤害。',
    myAtk: () => strike(),
    // The level is read inside the arrow function, so each use takes the current one and not the
    // level at load time.
    preFunc: () => corrode('枯朽', 50, data.level),
  },
  分裂: {
    canUse: true,
    gold: 0,
    text: '消耗30%生命上限的生命值和1个神性结晶，获得1个史莱姆之心。',
    func() {
      const need = Math.trunc(data.maxHp * 0.3);
      // Equality is refused too, so HP stays above zero: with a maximum of 1000 the cost is 300,
      // and 301 HP leaves 1.
      if (data.hp <= need) return refuse('无法使用分裂，HP不足');
      if (lacks('神性结晶')) return false;
      data.hp -= need;
      reduceItem('神性结晶');
      addItem('史莱姆之心');
      return true;
    },
  },
  王者护卫: {
    battleUse: true,
    gold: 0,
    text: '召唤护卫作战10回合，敌人每回合受到使用次数*等级*5的伤害，你的防御力降低，数值等于你的等级。',
    func() {
      const { marks } = enemy();
      // Counts the uses against this enemy. At level 10 the third use returns 3 * 10 * 5 = 150
      // harm, and by then defence has dropped by 30.
      marks.wzhw = (marks.wzhw || 0) + 1;
      data.def -= data.level;
      // The old status is removed first so that the new one starts with its own 10 turns and the
      // higher harm.
      if (hasStatus(data, '护卫')) removeStatus(data, '护卫');
      gain('护卫', { num: 10, returnHarm: marks.wzhw * data.level * 5 });
      addBattleLog('一批史莱姆护卫加入战场');
      return true;
    },
  },
};

export const humans: Rows<ElementCfg> = { ...humanStones, ...slimeStones };
