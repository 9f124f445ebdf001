/*
 * Defines the treant races, whose skills grow out of defence and mostly depend on having taken
 * root. In battle, 扎根 puts a lasting status on the player, and 摄取 and 抽取 refuse to work until it
 * is there. Outside battle the same skill spends an hour to heal instead. 寄生种子 needs no root and
 * leaves a status on the enemy whose harm rises.
 */
import { enemyName } from '../../battle/state';
import { hasStatus, riseFormula } from '../../battle/status';
import { addObjHp } from '../../character/vitals';
import { stone } from '../../core/builders';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle, isRace } from '../../core/record';
import { session } from '../../core/session';
import { enemy } from '../../monsters/casting';
import { afflict, gain } from '../../skills/shared';
import { timeLapses } from '../../world/clock';
import { mayPass } from '../../world/forecast';
import type { RacePack } from '../pack';

/**
 * Spread into all five forms, so awakening changes skills and attribute points but not the body.
 */
const treantBody = { hp: 300, hunger: 300, water: 300, weight: 200, atk: 2, def: 2, hpUp: 20, atkSpd: 2 };

const rootSkills = { 扎根: stone('纤维', 1000), 摄取: stone('纤维', 1000) };

const vineSkills = { ...rootSkills, 抽取: stone('纤维', 1000) };

const seedSkills = { ...rootSkills, 寄生种子: stone('纤维', 1000) };

/**
 * Defence can be pushed below zero. Without this floor, healing would turn into harm and 抽取 would
 * give the enemy health.
 */
const getDef = () => Math.max(data.def, 0);

/**
 * Shows the refusal itself, so callers only need to return false.
 */
const isRooted = (): boolean => hasStatus(data, '扎根') || refuse('必须先扎根');

/** Game minutes for which a treant takes root outside a battle. */
const rootMin = 60;

/**
 * Returns false when the skill was not used, because the player is rooted already or the hour may
 * not pass.
 */
function root(): boolean {
  if (inBattle()) {
    // The status is kept for good, so this check also stops the attack speed from dropping by 2
    // again with each use.
    if (hasStatus(data, '扎根')) return refuse('你已经扎根了');
    data.atkSpd -= 2;
    gain('扎根');
    addBattleLog('你使用了扎根，攻击速度-2');
    return true;
  }
  // Asked before any time passes, so declining changes nothing.
  if (!mayPass(rootMin)) return false;
  timeLapses(rootMin);
  // The player may have died in that hour.
  if (session.isDie) return true;
  // Worked out after the hour, so it uses the defence the player has by then: 25 defence heals
  // 250.
  const healed = getDef() * 10;
  addObjHp(data, healed);
  winMsg(`你使用了扎根，恢复了${healed}HP`);
  return true;
}

export const treants: RacePack = {
  races: {
    树人: {
      ...treantBody,
      text: '树人的攻击速度比正常种族少1点，且移动时消耗的时间翻倍。树人的水分消耗翻倍（夏天时总共是3倍而不是4倍）。战斗中树人自身的生命恢复的效果降低90%（例如喝药加100血，实际只加10点血），当身上还有其他降低生命恢复的效果时，只会取最高值，不会和其他相同效果累加',
      skills: rootSkills,
      get: '在没使用过床的情况下通关第一周目（即使用贤者之石），只有更新该种族后创建的角色才能解锁该种族',
    },
    '树人-血藤': {
      ...treantBody,
      attrPoint: 2,
      godRace: '树人-血枝',
      text: '树人一次觉醒种族，可使用根系抽取敌方的血量。',
      skills: vineSkills,
    },
    '树人-血枝': {
      ...treantBody,
      attrPoint: 2,
      text: '树人-血藤二次觉醒种族，抽取技能附加额外效果：防御力在当前基础上增加1%',
      skills: vineSkills,
    },
    '树人-寄生': {
      ...treantBody,
      attrPoint: 2,
      godRace: '树人-吞噬',
      text: '树人一次觉醒种族，可以在敌方身上播种，随着时间推移，对敌方造成的伤害会越来越高',
      skills: seedSkills,
    },
    '树人-吞噬': {
      ...treantBody,
      attrPoint: 2,
      text: '树人-寄生二次觉醒种族，寄生种子每回合的增幅提高为8%',
      skills: seedSkills,
    },
  },
  hooks: {
    getNeeds: () => ({ water: 1 }),
  },
  stones: {
    扎根: {
      battleUse: true,
      canUse: true,
      gold: 0,
      text: '树人种族技能，战斗外使用时，时间流逝1小时，恢复防御力*10的生命值；战斗内使用时，攻击速度-2，给自己附加“扎根”状态，该状态不会自动消失，已经扎根时无法使用',
      // Mirrors root, which heals nothing in battle; the factor of 10 has to be changed in both.
      myHp: () => (inBattle() ? 0 : getDef() * 10),
      func: root,
    },
    摄取: {
      battleUse: true,
      gold: 0,
      text: '树人种族技能，扎根后才能使用，恢复防御力*3的生命值，该恢复效果不会受到减少治疗效果的影响',
      myHp: () => getDef() * 3,
      // Heals three times the defence, 75 at 25 defence, and uses no turns of the root status up.
      func() {
        if (!isRooted()) return false;
        addObjHp(data, getDef() * 3);
        addBattleLog(`你使用了摄取，恢复${getDef() * 3}HP`);
        return true;
      },
    },
    抽取: {
      battleUse: true,
      gold: 0,
      text: '树人-血藤种族技能，扎根后才能使用，抽取对方的生命值，抽取量相当于自身的防御力。抽取对怪物造成的伤害为绝对伤害。',
      myHp: getDef,
      // The amount is fixed first, so healing, harm and message agree even when the defence rises
      // below. It comes straight off the enemy's hp, so the enemy's defence plays no part.
      func() {
        if (!isRooted()) return false;
        const drawn = getDef();
        addObjHp(data, drawn);
        enemy().hp -= drawn;
        const hardens = isRace('树人-血枝');
        // Builds on the current value, so repeated uses compound: 250 becomes 252, with the
        // fraction cut off.
        if (hardens) data.def = Math.trunc(data.def * 1.01);
        addBattleLog(`你使用了抽取，恢复${drawn}HP${hardens ? '，防御力增加了1%' : ''}`);
        return true;
      },
    },
    寄生种子: {
      battleUse: true,
      gold: 0,
      text: '树人-寄生种族技能，只能在对方没有寄生种子状态时使用，给敌方附加寄生状态，第一回合受到相当于玩家防御力10%的伤害，之后每回合受到的伤害在上一回合的基础上增加5%。该状态也不会自动消失。',
      // Only one seed at a time, so a growing one cannot be restarted. With 250 defence the base
      // harm is 25, and the growth factor is chosen here, when the seed is planted: 1.08 for the
      // last form, 1.05 otherwise.
      func() {
        if (hasStatus(enemy(), '寄生')) return refuse('对方已经被寄生');
        const growth = isRace('树人-吞噬') ? 1.08 : 1.05;
        afflict('寄生', { baseHarm: Math.trunc(getDef() * 0.1), calcStr: riseFormula(growth) });
        addBattleLog(`你使用了寄生种子，给${enemyName()}附加了寄生状态`);
        return true;
      },
    },
  },
  statuses: {
    扎根: { type: 'buff', keep: true, text: '扎根到地底' },
    寄生: { type: 'rise', canAddNum: true, keep: true, text: '受到的伤害会随着回合变动不断增加' },
  },
};
