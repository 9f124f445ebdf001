/*
 * Builds the table of skills that depend on what the player wears or rides, along with a few tied
 * to race or to owned mounts. Attack rows compute damage in myAtk and test the requirement in
 * preFunc before applying a status, so a missing weapon or mount leaves the enemy untouched. Rows
 * with func make their checks first and then change the shared player record. State that has to
 * last between two uses in one battle is kept in the enemy's marks.
 */
import { changePoints } from '../../character/level';
import { checkGodRaceName } from '../../character/race';
import { host } from '../../core/host';
import { addBattleLog, refuse, says } from '../../core/messages';
import { data } from '../../core/record';
import { elementCfgs, type Rows } from '../../core/tables';
import { reduceItemById } from '../../items/bag';
import { cleanse } from '../../items/effects';
import { hasEquipSkill, isWorn, takeOff } from '../../items/equip';
import type { ElementCfg } from '../../items/types';
import { reduceWeaponEndurance } from '../../items/wear';
import { chance, enemy } from '../../monsters/casting';
import { afflict, gain, strike } from '../shared';

/** Only the weapon's row counts: one that was enchanted with the skill gives the stone, but can't use it. */
const wields = (skill: string): boolean =>
  Boolean(data.weapon && elementCfgs.row(data.weapon.name).skills?.[skill]) ||
  refuse('必须装备了带有该技能的武器时才能使用');
/**
 * Compares the full item name, prefix included, so callers pass only the part after "坐骑：". With no
 * mount the comparison fails and the refusal is shown.
 */
const rides = (mount: string): boolean =>
  data.mount?.name === `坐骑：${mount}` || refuse(`必须乘骑${mount}才能使用`);

const nightmare = '坐骑：虚无梦魇';

export const granted: Rows<ElementCfg> = {
  毒击: {
    gold: 0,
    text: '需要装备带有该技能的武器。造成等同于攻击力（包含武器）的伤害，20%概率使敌人中毒3回合，每回合受到武器攻击力50%的伤害。',
    myAtk: () => strike(),
    preFunc() {
      if (!wields('毒击')) return false;
      // The poison uses half of the weapon's own attack, not of the whole strike: a weapon with 75
      // gives 37 per turn.
      if (chance(20)) afflict('中毒', { num: 3, harm: Math.trunc((data.weapon?.atk ?? 0) / 2) });
      return true;
    },
  },
  寒冰斩: {
    gold: 0,
    text: '需要装备带有该技能的武器。造成等同于攻击力（包含武器）的伤害，30%概率使敌人冰冻1回合。',
    myAtk: () => strike(),
    preFunc() {
      if (!wields('寒冰斩')) return false;
      if (chance(30)) afflict('冰冻');
      return true;
    },
  },
  震击: {
    weight: 0,
    noSuck: true,
    text: '需要穿戴带有该技能的装备。造成等同于攻击力（包含武器）的伤害，无视防御，额外消耗武器1点耐久。不可吸血。',
    // Adds the enemy's defence to the strike to offset it. Negative defence counts as 0, so it
    // gives no penalty.
    myAtk: () => strike() + Math.max(data.battleMonster?.def ?? 0, 0),
    preFunc() {
      if (!hasEquipSkill('震击')) return false;
      // Two points are required because the skill takes one more than an ordinary attack. A weapon
      // with a single point left couldn't pay for both.
      return (data.weapon?.endurance ?? 0) >= 2 || refuse('武器至少拥有2点耐久才能使用');
    },
    atkAfter() {
      if (data.weapon) reduceWeaponEndurance(data.weapon.id, { must: true });
    },
  },
  烈火焚城: {
    gold: 0,
    noSuck: true,
    text: '需要乘骑金龙。造成攻击力（包含武器）+等级*10的伤害，并使敌人燃烧5回合，每回合受到等级*10的伤害。不可吸血。',
    myAtk: () => data.level * 10 + strike(),
    preFunc() {
      if (!rides('金龙')) return false;
      // At level 30 each of the 5 turns carries 300 harm, the same level part that myAtk adds to
      // the strike.
      afflict('燃烧', { num: 5, harm: data.level * 10 });
      return true;
    },
  },
  净化之光: {
    battleUse: true,
    gold: 0,
    text: '需要乘骑银龙。清除自己的所有负面状态。',
    // The && keeps `cleanse` from running without the mount, and the false from `rides` becomes
    // the result.
    func: () => rides('银龙') && cleanse('你使用了净化之光，清除了所有负面状态'),
  },
  金属外壳: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '需要乘骑青铜龙。增加10%减伤，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!rides('青铜龙')) return false;
      data.reduceHart += 0.1;
      addBattleLog('使用了金属外壳，增加10%减伤');
      return true;
    },
  },
  虚幻的现实: {
    battleUse: true,
    gold: 0,
    text: '需要乘骑翡翠龙。第一次使用时记住当前生命值，第二次使用时恢复到记住的生命值。每场战斗只能使用两次。',
    func() {
      if (!rides('翡翠龙')) return false;
      const { marks } = enemy();
      if (marks.xhdxs) return refuse('本场战斗无法再次使用');
      // The first use finds no remembered value and stores the current HP; the second restores it
      // and sets the other mark, which blocks a third. Both marks sit on the enemy, so a new
      // opponent starts fresh.
      if (marks.rememberHp) {
        // Maximum HP may have dropped since the first use, so the result is capped: 800 remembered
        // with a maximum of 600 gives 600. The value is set, not added, so it can also lower HP.
        data.hp = Math.min(marks.rememberHp, data.maxHp);
        marks.xhdxs = 1;
        addBattleLog('你受到的伤害都变成了梦境');
      } else {
        marks.rememberHp = data.hp;
        addBattleLog('现实和梦境的边界模糊不清');
      }
      return true;
    },
  },
  神力爆发: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '登神的种族才能使用。攻击力和防御力翻倍，持续到战斗结束，并恢复所有生命值。每场战斗只能使用一次。',
    func() {
      if (!checkGodRaceName()) return refuse('你还没有神化');
      if (!host.confirm('是否确认使用神力爆发？')) return false;
      // The floor of 0 keeps a negative value from being doubled further down: -20 becomes 0, not
      // -40.
      data.atk = Math.max(data.atk * 2, 0);
      data.def = Math.max(data.def * 2, 0);
      data.hp = data.maxHp;
      addBattleLog('你使用了神力爆发，攻击力翻倍，防御力翻倍，生命值恢复至100%');
      return true;
    },
  },
  飞龙在天: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '需要乘骑七宿苍龙。你的伤害浮动始终取最大值，直到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!rides('七宿苍龙')) return false;
      gain('飞龙在天');
      addBattleLog('飞龙在天，此乃大吉也');
      return true;
    },
  },
  撕咬冲锋: {
    gold: 0,
    text: '需要乘骑荒芜亚龙。造成等同于攻击力（包含武器）的伤害，30%概率使敌人流血3回合，每回合受到该伤害的20%。',
    myAtk: () => strike(),
    preFunc() {
      if (!rides('荒芜亚龙')) return false;
      if (chance(30)) afflict('流血', { harm: strike(0.2) });
      return true;
    },
  },
  窃梦: {
    canUse: true,
    gold: 0,
    text: '消耗背包中所有没有锁定的虚无梦魇，包括正在乘骑的，每只获得周目*30点额外属性点。',
    func() {
      // The filter gives a separate list, so removing items from the bag in the loop below doesn't
      // disturb the iteration. Locked ones are left out and earn nothing.
      const caught = data.bag.filter(({ name, isLock }) => name === nightmare && !isLock);
      // A worn mount is taken off before its item is removed, so the player isn't left riding
      // something that is gone.
      if (caught.some(isWorn)) takeOff('mount');
      // Two unlocked mounts with an order of 3 give 2 * 3 * 30 = 180 points.
      const points = caught.length * data.order * 30;
      changePoints(points);
      says(`你窃取了世界的梦境，属性点+${points}`);
      for (const { id } of caught) reduceItemById(id);
      return true;
    },
  },
};
