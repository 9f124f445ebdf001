/*
 * Sets up the vampire races and the stone with which two of them store an enemy's blood. The race
 * hooks move data.suck up and down by fixed steps that have to cancel out, while 抽取血液 wins the
 * battle and puts a copy of the enemy into the bag.
 */
import { stone } from '../../core/builders';
import { msg, refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import { elementCfgs } from '../../core/tables';
import { addItem } from '../../items/bag';
import { enemy } from '../../monsters/casting';
import { noHunger, type RacePack } from '../pack';

const bloodSkill = { 抽取血液: stone('纤维', 1000) };

export const vampires: RacePack = {
  races: {
    吸血鬼: {
      ...noHunger,
      text: '天生拥有20%的吸血，吸血不会降低自己的生命上限。',
      initItems: [
        { name: '草药膏', num: 10 },
        { name: '微效治疗药剂', num: 10 },
      ],
      get: '在战斗中攻击时，触发200%的吸血时解锁',
      // Assigns instead of adding, so the later steps start from a known 20.
      onCreate() {
        data.suck = 20;
      },
    },
    '吸血鬼-刀锋战士': {
      ...noHunger,
      attrPoint: 2,
      godRace: '吸血鬼-收割者',
      text: '吸血鬼一次觉醒种族，抽取濒死怪物的血液，战斗中饮用可以获得它一半的攻击力和防御力。',
      skills: bloodSkill,
    },
    '吸血鬼-收割者': {
      ...noHunger,
      attrPoint: 2,
      text: '吸血鬼-刀锋战士二次觉醒种族，一场战斗中可以多次饮用血液，从第二次开始，每次获得血液20%的攻击力和防御力。',
      skills: bloodSkill,
    },
    '吸血鬼-伯爵': {
      ...noHunger,
      attrPoint: 2,
      godRace: '吸血鬼-亲王',
      text: '吸血鬼一次觉醒种族，天生的吸血提高到80%。',
      onToRace() {
        data.suck += 60;
      },
      onLeaveRace() {
        data.suck -= 60;
      },
    },
    '吸血鬼-亲王': {
      ...noHunger,
      attrPoint: 2,
      text: '吸血鬼-伯爵二次觉醒种族，天生的吸血提高到120%。',
      onToRace() {
        data.suck += 40;
      },
      onLeaveRace() {
        // Undoes both awakenings at once, the 60 of 吸血鬼-伯爵 and the 40 of this race: 20, 80, 120,
        // then back to 20. Change one step and this sum must follow.
        data.suck -= 100;
      },
    },
  },
  stones: {
    抽取血液: {
      battleUse: true,
      text: '怪物生命值低于5%时才能使用，抽干它的血液并储存起来，直接赢得战斗。不能在副本中使用。',
      func() {
        const { name, hp, maxHp, atk, def, noOneKill } = enemy();
        if (noOneKill) return refuse('该怪物不受此技能影响');
        if (data.inDungeon) return refuse('不能在副本中使用');
        if (hp >= maxHp * 0.05) {
          winMsg('怪物血量低于5%时才能使用');
          return false;
        }
        // Stores a deep copy, so later changes to the living enemy don't reach the blood. The text
        // likewise keeps the attack and defence of this moment.
        addItem('血液库存', 1, {
          monster: { ...structuredClone(enemy()) },
          showName: `血液：${name}`,
          text: `${elementCfgs.row('血液库存').text}。抽取血液时怪物攻击力：${atk}，防御力：${def}`,
        });
        msg('抽取血液成功');
        return 'win';
      },
    },
  },
};
