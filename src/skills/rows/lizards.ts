/*
 * Provides the lizard and vampire skill stones as one merged table. The lizard rows open the
 * ancestral enchanting window, turn its enchantments into battle strength, craft a potion and
 * summon ghost bugs. The vampire row ends a fight by storing a copy of the weakened enemy in an
 * item.
 */
import { addBattleLog, msg, refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import { elementCfgs, type Rows } from '../../core/tables';
import { addItem, reduceItem } from '../../items/bag';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { getEnchantment } from '../../races/ancestors';
import { afflict, lacks } from '../shared';

/** Half of what both enchantments give. */
const getFury = (attr: 'atk' | 'def') =>
  Math.trunc(((getEnchantment('利爪')?.[attr] ?? 0) + (getEnchantment('鳞片')?.[attr] ?? 0)) * 0.5);

const lizardStones: Rows<ElementCfg> = {
  先祖附魔: {
    canUse: true,
    text: '用武器附魔利爪，用护甲附魔鳞片，获得它们的攻击力、防御力、减伤、生命值和吸血。装备会消失，新的附魔会替换旧的。',
    func() {
      close('item-use-win');
      open('patriarch-enchant');
      return true;
    },
  },
  先祖狂暴: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '攻击力和防御力提高利爪和鳞片附魔的50%，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      // Both enchantments are summed before halving and cut off once: 51 and 30 give 40. An
      // enchantment that isn't there counts as 0.
      const atk = getFury('atk');
      const def = getFury('def');
      data.atk += atk;
      data.def += def;
      addBattleLog(`你使用了先祖狂暴，攻击增加${atk}，防御增加${def}`);
      return true;
    },
  },
  制造传承药剂: {
    canUse: true,
    text: '消耗25个哥布林心脉精华和3个神性结晶，制造1瓶传承药剂。',
    func() {
      // Both materials are checked before either is removed, so a shortage of the second doesn't
      // cost the first.
      if (lacks('哥布林心脉精华', 25) || lacks('神性结晶', 3)) return false;
      reduceItem('哥布林心脉精华', 25);
      reduceItem('神性结晶', 3);
      addItem('传承药剂');
      return true;
    },
  },
  幽灵虫: {
    isWeapon: true,
    onlyOne: true,
    endurance: 1000,
    weight: 5,
    text: '召唤啃食灵魂的幽灵虫，敌人10回合内每回合受到200点伤害，本场战斗中每多召唤一次，伤害提高200点。',
    preFunc() {
      const { marks } = enemy();
      // The count is kept on the enemy and starts at 0 for a new one. The harm grows with it, so
      // the third summon passes 600 per turn.
      marks.ylc = (marks.ylc || 0) + 1;
      afflict('幽灵虫', { num: 10, harm: 200 * marks.ylc });
      addBattleLog('你召唤了1只幽灵虫');
      return true;
    },
  },
};

const vampireStones: Rows<ElementCfg> = {
  抽取血液: {
    battleUse: true,
    text: '怪物生命值低于5%时才能使用，抽干它的血液并储存起来，直接赢得战斗。不能在副本中使用。',
    func() {
      const { name, hp, maxHp, atk, def, noOneKill } = enemy();
      if (noOneKill) return refuse('该怪物不受此技能影响');
      if (data.inDungeon) return refuse('不能在副本中使用');
      // Exactly 5% is still too much: with a maximum of 2000, 100 HP is refused and 99 is
      // accepted.
      if (hp >= maxHp * 0.05) {
        winMsg('怪物血量低于5%时才能使用');
        return false;
      }
      // The deep clone freezes the monster as it is now, so later changes to the live enemy don't
      // reach the stored blood. It accepts plain data only: structuredClone throws on a function
      // inside the enemy.
      addItem('血液库存', 1, {
        monster: { ...structuredClone(enemy()) },
        showName: `血液：${name}`,
        text: `${elementCfgs.row('血液库存').text}。抽取血液时怪物攻击力：${atk}，防御力：${def}`,
      });
      msg('抽取血液成功');
      // Returns 'win' instead of true, because this use is meant to end the battle as a victory
      // and doesn't do so itself.
      return 'win';
    },
  },
};

export const lizards: Rows<ElementCfg> = { ...lizardStones, ...vampireStones };
