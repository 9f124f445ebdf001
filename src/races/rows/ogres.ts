/*
 * Defines the ogre races, whose skills trade in hunger: an empty stomach strengthens one attack, a
 * large hunger limit strengthens the frenzy, and stored hunger pays for healing or spells. The
 * skills feed each other through data.hunger and data.maxHunger, so the order in which a player
 * uses them changes their numbers. The mage branch builds up 狂热 with its one spell, and the stacks
 * set how often that spell hits.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatuNum } from '../../battle/status';
import { buffLayers } from '../../battle/statusKinds';
import { addObjHp, addObjHunger } from '../../character/vitals';
import { stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { elementCfgs } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { enemy } from '../../monsters/casting';
import { gain, strike } from '../../skills/shared';
import { checkRace } from '../../skills/stones';
import type { RacePack } from '../pack';

const ogreBody = { hp: 300, hunger: 200, atk: 4, def: 1, weight: 150, hpUp: 15, hungerUp: 5, weightUp: 10 };

/**
 * Replaces weight, hpUp and hungerUp of the plain ogre and keeps the rest, so hp stays 300 and
 * hunger 200.
 */
const gluttonBody = { ...ogreBody, weight: 200, hpUp: 20, hungerUp: 10, attrPoint: 2 };

const ogreSkills = { 掠食: stone('肉'), 狂暴: stone('肉', 1000), 自食: stone('肉', 1000) };

/**
 * The spread copies references, so the ogre races share the same stone entries; changing one in
 * place would change it for all of them.
 */
const gluttonSkills = { ...ogreSkills, 无尽暴食: stone('肉', 1000) };

const blastSkill = { 爆轰术: stone('肉') };

/**
 * Compares the whole name, so a base race doesn't match its awakened forms.
 */
const isExactly = (...names: string[]) => names.includes(data.race.name);

/**
 * Gives false when there is no monster, which lets 掠食 work out its damage outside a fight too.
 */
const dropsMeat = () => data.battleMonster?.items.some(({ name }) => elementCfgs.row(name).isMeat) ?? false;

/**
 * Shared by the spell's damage and by the cut to the enemy's maximum HP, so both follow one
 * formula. With a strike of 100 at level 50 it gives 600, and the cut is 120.
 */
const getBlast = () => strike() + 10 * data.level;

/** Most stacks of 狂热, each of which adds an attack to the spell. */
const maxZeal = 3;

export const ogres: RacePack = {
  races: {
    食人魔: {
      ...ogreBody,
      text: '只吃肉（不恢复饥饿的食物不受限制），饥饿消耗翻倍。',
      initItems: [
        { name: '肉', num: 10 },
        { name: '烤肉', num: 10 },
      ],
      skills: ogreSkills,
      get: '吃掉100个哥布林之心',
    },
    '食人魔-暴食': {
      ...gluttonBody,
      godRace: '食人魔-暴君',
      text: '食人魔一次觉醒种族，对掉落肉类的敌人使用“掠食”时，伤害翻倍。',
      skills: gluttonSkills,
    },
    '食人魔-暴君': {
      ...gluttonBody,
      text: '食人魔-暴食二次觉醒种族，可以进入铁血状态，吸血翻倍。',
      skills: { ...gluttonSkills, 铁血: stone('肉', 1000) },
    },
    '食人魔-双头法师': {
      ...ogreBody,
      attrPoint: 2,
      godRace: '食人魔-血法师',
      text: '食人魔一次觉醒种族，克制了自己的饥饿，两个头可以各施法一次。',
      skills: blastSkill,
    },
    '食人魔-血法师': {
      ...ogreBody,
      attrPoint: 2,
      text: '食人魔-双头法师二次觉醒种族，“爆轰术”还会降低敌人的生命上限，数值为该技能石攻击力的20%。',
      skills: blastSkill,
    },
  },
  hooks: {
    battleNote: () => `[饥饿：${formatNumber(data.hunger)}/${formatNumber(data.maxHunger)}]`,
    getNeeds: () => ({ hunger: 1 }),
  },
  stones: {
    掠食: {
      gold: 0,
      text: '造成攻击力（包含武器）+已消耗饥饿/5的伤害。',
      myAtk() {
        // Counts hunger already used up: a limit of 200 with 50 left adds 30. The doubling below
        // takes in the strike as well as this bonus.
        const atk = strike() + Math.trunc((data.maxHunger - data.hunger) / 5);
        return isExactly('食人魔-暴食', '食人魔-暴君') && dropsMeat() ? atk * 2 : atk;
      },
    },
    狂暴: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '攻击力提高饥饿上限/5，防御力降低饥饿上限/10，持续到战斗结束。每场战斗只能使用一次。',
      // Both amounts come from the limit, not from current hunger: 200 gives 40 attack and takes
      // 20 defence. After 自食 has raised the limit, the same skill gives more.
      func() {
        const atk = Math.trunc(data.maxHunger / 5);
        const def = Math.trunc(data.maxHunger / 10);
        data.atk += atk;
        data.def -= def;
        addBattleLog(`你使用了狂暴，攻击力增加${atk}，防御力减少${def}`);
        return true;
      },
    },
    自食: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '吃掉自己的肉：消耗生命上限20%的生命值，恢复其1/3的饥饿，饥饿上限提高其2/3，持续到战斗结束。每场战斗只能使用一次。',
      func() {
        if (!inBattle()) return refuse('只能在战斗中使用，请丢弃该技能石重新制造');
        // With 300 maximum HP the price is 60, so the player needs at least 61 and can't die of
        // it. The meat is then 20 and the hunger limit grows by 40.
        const price = Math.trunc(data.maxHp * 0.2);
        if (data.hp <= price) return refuse('生命值不足');
        data.hp -= price;
        const meat = Math.trunc(price / 3);
        data.maxHunger += 2 * meat;
        // Comes after the limit has grown, so the meal is added against the new limit.
        addObjHunger(data, meat);
        addBattleLog('你吃了自己的肉！');
        return true;
      },
    },
    无尽暴食: {
      battleUse: true,
      canUse: true,
      gold: 0,
      text: '消耗所有饥饿，每点恢复2HP。在战斗中使用时，饥饿上限提高消耗的饥饿，持续到战斗结束。',
      myHp: () => (checkRace('无尽暴食') ? data.hunger * 2 : 0),
      func() {
        if (data.hunger <= 0) return refuse('饥饿值不足');
        // The limit and the healing both read data.hunger, so it may be cleared only after them.
        // With 80 of 200 hunger in a fight, the limit becomes 280, 160 HP are healed and hunger
        // ends at 0, which in turn makes 掠食 stronger.
        if (inBattle()) data.maxHunger += data.hunger;
        battleAddHp(data, data.hunger * 2);
        data.hunger = 0;
        return true;
      },
    },
    铁血: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '吸血翻倍，包含武器和护甲的吸血，持续到战斗结束。每场战斗只能使用一次。',
      func() {
        // Adds the sum of all three sources to the player's own value. Own 5, weapon 3 and armour
        // 2 make 10, so the own value becomes 15, and together with the gear that is 20.
        data.suck += (data.weapon?.suck ?? 0) + (data.armor?.suck ?? 0) + data.suck;
        addBattleLog('你进入了铁血状态');
        return true;
      },
    },
    爆轰术: {
      noSuck: true,
      gold: 0,
      text: '消耗等级/5点饥饿，造成攻击力（包含武器）+等级*10的伤害。同一场战斗中每使用一次，攻击次数+1，最多4次。不可吸血。',
      myAtk: getBlast,
      getAtkNum: () => 1 + getStatuNum(data, '狂热'),
      preFunc() {
        // Rounded down, so below level 5 the spell is free.
        const price = Math.trunc(data.level / 5);
        if (data.hunger < price) return refuse('你的饥饿值不足');
        data.hunger -= price;
        if (isExactly('食人魔-血法师')) {
          enemy().maxHp -= Math.trunc(getBlast() * 0.2);
          // Adds nothing by itself; it runs after maxHp has dropped, so addObjHp works with the
          // lowered limit.
          addObjHp(enemy(), 0);
        }
        return true;
      },
      atkAfter() {
        // Stops at maxZeal, so getAtkNum goes from 1 up to 4 and no further.
        if (getStatuNum(data, '狂热') < maxZeal) gain('狂热');
      },
    },
  },
  statuses: {
    狂热: { ...buffLayers, text: '你念咒的速度越来越快' },
  },
};
