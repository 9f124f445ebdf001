/*
 * Builds a table of skill stones keyed by skill name, where each row joins item data to the
 * functions that carry the skill out. Rows that hit give a damage figure through myAtk and keep
 * their side effects in preFunc, while rows used on their own work through func. These functions
 * read and change the shared player record `data` and the current enemy from `enemy()`. A true
 * result reports that the skill was carried out, false that it was not. Rows for believers test
 * the god before asking for confirmation, and change nothing until both pass.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { removeAllBuff } from '../../battle/status';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, refuse } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import type { Rows } from '../../core/tables';
import { cleanse } from '../../items/effects';
import { getAtk } from '../../items/piece';
import type { ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import { getCthulhuGodBelief } from '../../oldgods/checks';
import { afflict, announce, gain, strike } from '../shared';

/**
 * The shared defaults are spread first in a row, so a key written after the spread wins: 重击 takes
 * endurance 100 instead of the 50 from foundAttack.
 */
const found = { weight: 1, voidDust: 20, quality: 1, gold: 50 };
const foundAttack = { endurance: 50, voidDust: 20, quality: 1, gold: 250 };
const ofBeliever = { battleUse: true, gold: 0 };

/**
 * Gives true for a follower of exactly this god. Otherwise the message is shown and the result is
 * false, so a caller can simply return.
 */
const believes = (god: string): boolean =>
  getCthulhuGodBelief() === god || refuse(`只有“${god}”的信徒才能使用`);
const isSure = (skill: string) => host.confirm(`是否确认使用${skill}？`);

/** Unlike `strike`, this also counts the attack of a stone that is worn as weapon. */
const getHealing = () => (data.atk + (data.weapon ? getAtk(data.weapon) : 0)) * 2;

export const general: Rows<ElementCfg> = {
  重击: {
    ...foundAttack,
    endurance: 100,
    text: '造成攻击力（包含武器）1.3倍的伤害。',
    myAtk: () => strike(1.3),
  },
  治愈术: {
    ...found,
    battleUse: true,
    canUse: true,
    text: '恢复攻击力（包含武器）2倍的生命值。',
    myHp: getHealing,
    func() {
      // The healing happens while the message is being built, because battleAddHp returns the
      // number to be shown. The row's myHp uses the same getHealing, which keeps the two figures
      // in step.
      announce(`使用了治愈术，恢复${battleAddHp(data, getHealing())}HP`);
      return true;
    },
  },
  灵魂鞭挞: {
    ...foundAttack,
    noSuck: true,
    text: '造成等级*10的伤害，无视防御，30%概率使敌人眩晕2回合。不可吸血。',
    // The enemy's defence is added on top to make up for what defence would take off, so level 20
    // against 50 defence gives 200 + 50 = 250. Negative defence counts as 0 and doesn't weaken the
    // hit, and without an enemy the figure is just level * 10.
    myAtk: () => data.level * 10 + Math.max(data.battleMonster?.def ?? 0, 0),
    preFunc() {
      if (chance(30)) {
        addBattleLog(`使用了灵魂鞭挞，${enemyName()}被附加了眩晕状态。`);
        afflict('眩晕', { num: 2 });
      }
      return true;
    },
  },
  晶甲守护: {
    ...found,
    battleUse: true,
    battleCanUseNum: 1,
    text: '增加15%减伤，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      // The reduction is a fraction that is added, not multiplied, so it sums with what other
      // sources have put there.
      data.reduceHart += 0.15;
      addBattleLog('使用了晶甲守护，增加15%减伤');
      return true;
    },
  },
  荒芜大地: {
    ...found,
    battleUse: true,
    battleCanUseNum: 1,
    text: '敌人每回合受到等级*3的伤害，直到战斗结束，并且防御力降低等级*2。每场战斗只能使用一次。',
    func() {
      const lost = data.level * 2;
      afflict('枯萎', { num: 1, keep: true, harm: data.level * 3 });
      // Defence has no floor here and may go below zero. At level 10 the enemy loses 20 defence
      // and the status carries 30 harm.
      enemy().def -= lost;
      addBattleLog(`使用了荒芜大地，${enemyName()}被附加了枯萎状态。并且防御力减少${lost}。`);
      return true;
    },
  },
  威吓: {
    ...found,
    battleUse: true,
    text: '重置敌人提高过的攻击力和防御力。每场战斗中，每使用一次，成功率降低10%。',
    func() {
      const { marks, startAttrs } = enemy();
      // The mark lives on the enemy, so the count belongs to this one opponent. It grows by 10 per
      // use: the first try has a 100% chance, the fourth 70%, and after ten tries the skill is
      // refused.
      const used = marks.wh || 0;
      if (used >= 100) return refuse('对方已经习惯了你的威吓');
      if (!chance(100 - used)) {
        addBattleLog(`你使用了威吓，但是${enemyName()}没有受到影响。`);
      } else if (startAttrs) {
        // Taking the lower value undoes increases but keeps reductions: with a starting attack of
        // 100, a current 150 becomes 100, while a current 80 stays 80.
        enemy().atk = Math.min(enemy().atk, startAttrs.atk);
        enemy().def = Math.min(enemy().def, startAttrs.def);
        addBattleLog(`你使用了威吓，${enemyName()}的属性被重置了。`);
      } else {
        addBattleLog('这个怪物没有读取到初始属性，无法使用威吓');
        return false;
      }
      // Reached after a success and after a failed roll alike. Only an enemy without starting
      // values leaves earlier, and so doesn't use up any chance.
      marks.wh = used + 10;
      return true;
    },
  },
  灵魂折磨: {
    ...foundAttack,
    noSuck: true,
    text: '造成等同于攻击力（包含武器）的伤害，无视防御，并使敌人痛苦3回合，受到的治疗降低75%，20%概率使敌人眩晕3回合。不可吸血。',
    // Same compensation for defence as in 灵魂鞭挞, but on top of a normal strike instead of a
    // level-based figure.
    myAtk: () => strike() + Math.max(data.battleMonster?.def ?? 0, 0),
    preFunc() {
      afflict('痛苦');
      if (chance(20)) {
        addBattleLog(`使用了灵魂折磨，${enemyName()}被附加了眩晕状态。`);
        afflict('眩晕', { num: 3 });
      }
      return true;
    },
  },
  生死转换: {
    ...found,
    battleUse: true,
    text: '防御力变为0，每失去1点防御力，增加0.5点攻击力和20点生命上限，持续到战斗结束。',
    func() {
      // Negative defence converts as 0, so it can't cost attack or maximum HP. With 41 defence the
      // attack rises by 20 (20.5 cut off) and maximum HP by 820. Current HP is left as it is.
      const def = Math.max(data.def, 0);
      const atk = Math.trunc(def * 0.5);
      data.atk += atk;
      data.maxHp += def * 20;
      data.def = 0;
      addBattleLog(`使用了生死转换，你的防御力变为0，攻击力增加${atk}，生命上限增加${def * 20}`);
      return true;
    },
  },
  圣光之心: {
    ...found,
    battleUse: true,
    battleCanUseNum: 3,
    text: '恢复所有生命值。每场战斗只能使用三次。',
    myHp: () => data.maxHp,
    func() {
      addBattleLog(`使用了圣光之心，恢复${battleAddHp(data, data.maxHp)}HP`);
      return true;
    },
  },
  洗涤: {
    battleUse: true,
    gold: 0,
    text: '清除自己的所有负面状态。',
    func: () => cleanse('你使用了洗涤，清除了所有负面状态'),
  },
  驱散: {
    battleUse: true,
    gold: 0,
    text: '清除敌人的所有正面状态。',
    func() {
      removeAllBuff(enemy());
      addBattleLog(`你使用了驱散，清除了${enemyName()}所有正面状态`);
      return true;
    },
  },
  逆转思维: {
    ...ofBeliever,
    battleCanUseNum: 1,
    text: '“古神·阿赞”的信徒才能使用。克苏鲁学识和理智上限互换，恢复所有理智，之后本场战斗中减少理智上限时，改为减少理智和100倍的生命上限。每场战斗只能使用一次。',
    func() {
      // Without this check a maximum of 100 would turn into 100 - 100 = 0, which, as the message
      // says, ends the save.
      if (data.maxSan >= 100) {
        return refuse('没有克苏鲁学识时无法使用该技能，因为用了理智上限就会变成0，直接删档了！');
      }
      if (!believes('古神·阿赞') || !isSure('逆转思维')) return false;
      gain('逆转思维');
      // Swaps the maximum with its distance from 100, so 70 becomes 30. Sanity is filled
      // afterwards because it has to match the new maximum.
      data.maxSan = 100 - data.maxSan;
      data.san = data.maxSan;
      addBattleLog(
        '你的克苏鲁学识和理智上限互换，且回满了理智，并获得了“逆转思维”状态，你的大脑拥有了独特的秩序',
      );
      return true;
    },
  },
  心灵秩序: {
    ...ofBeliever,
    text: '“古神·阿赞”的信徒才能使用。投掷1d100，不低于当前理智则恢复所有理智，否则眩晕3回合。',
    func() {
      if (!inBattle()) return refuse('战斗外无法使用');
      if (!believes('古神·阿赞') || !isSure('心灵秩序')) return false;
      const roll = randomNum();
      const told = `你使用了心灵秩序，判定结果：${roll}，`;
      // A roll equal to the current sanity already succeeds, so the lower the sanity, the better
      // the odds: at 30, a roll of 30 restores it and 29 stuns.
      if (roll >= data.san) {
        addBattleLog(`${told}你恢复所有理智`);
        data.san = data.maxSan;
      } else {
        addBattleLog(`${told}你被附加了3回合的眩晕状态`);
        gain('眩晕', { num: 3 });
      }
      return true;
    },
  },
  法则同步: {
    ...ofBeliever,
    battleCanUseNum: 1,
    text: '“外神·尼亚尔拉托提普”的信徒才能使用。敌人的攻击力和防御力变得与你相同。每场战斗只能使用一次。',
    func() {
      if (!believes('外神·尼亚尔拉托提普') || !isSure('法则同步')) return false;
      const { atk, def } = data;
      // Copies the two numbers as they are now. Later changes to the player's attack or defence
      // don't carry over to the enemy.
      Object.assign(enemy(), { atk, def });
      addBattleLog(`你使用了法则同步，${enemyName()}的攻击力变为${atk}，防御力变为${def}`);
      return true;
    },
  },
  灵魂干扰: {
    ...ofBeliever,
    battleCanUseNum: 1,
    text: '“旧日支配者·克苏鲁”的信徒才能使用。获得100层攻速积累，每10层可以额外行动一次。每场战斗只能使用一次。',
    func() {
      if (!believes('旧日支配者·克苏鲁') || !isSure('灵魂干扰')) return false;
      gain('攻速积累', { num: 100 });
      addBattleLog('你使用了灵魂干扰，获得了100层攻速积累状态');
      return true;
    },
  },
};
