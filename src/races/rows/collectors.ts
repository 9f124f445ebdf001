/*
 * Lets collectors fight with the contents of their bag. 兴奋打击 counts the kinds of items and leaves
 * them there, while 宝石强化 uses up gems for attack and defence. Both recognise a gem by its name
 * alone, through `isGem`.
 */
import { stone } from '../../core/builders';
import { addBattleLog } from '../../core/messages';
import { data, isRace } from '../../core/record';
import { reduceItemById } from '../../items/bag';
import { canLose } from '../../items/locks';
import { strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const collectorSkills = { 兴奋打击: stone('纤维') };

const gemWorth = 20;

const isGem = (name: string) => name.includes('宝石');

/** Attack that a collector gets from each kind of item in the bag; gems count more for some of them. */
function getExcitement(): number {
  const worth = isRace('收藏家-宝石专家', '收藏家-宝石骑士') ? gemWorth : 1;
  // A set, so several pieces with one name count once. Two daggers of the same name and two kinds
  // of gem give 1 + 20 + 20 = 41 to the gem races and 3 to other collectors.
  const names = new Set(data.bag.map(({ name }) => name));
  return [...names].reduce((sum, name) => sum + (isGem(name) ? worth : 1), 0);
}

/**
 * This stone has 宝石 in its own name, so `isGem` accepts it; without the exception below, the skill
 * would use up its own stones.
 */
const empower = '技能石：宝石强化';

export const collectors: RacePack = {
  races: {
    收藏家: {
      text: '收藏家喜欢收集一切物品，众多的收藏能让他兴奋',
      skills: collectorSkills,
      get: '背包中同时存在这7个（渔夫, 打捞者, 透明人, 鹰眼, 沉眠, 铁匠, 逃离）护身符的情况下，时间流逝时自动解锁',
    },
    '收藏家-宝石专家': {
      attrPoint: 2,
      godRace: '收藏家-宝石骑士',
      text: '收藏家一次觉醒种族，对宝石情有独钟，背包中每一种名字带有“宝石”的物品，可以为兴奋打击技能提供20点攻击力',
      skills: collectorSkills,
    },
    '收藏家-宝石骑士': {
      attrPoint: 2,
      text: '收藏家-宝石专家二次觉醒种族，可以使用宝石增强自己',
      skills: { ...collectorSkills, 宝石强化: stone('纤维', 1000) },
    },
    '收藏家-驯兽大师': {
      attrPoint: 2,
      godRace: '收藏家-御兽宗师',
      text: '收藏家一次觉醒种族，对坐骑有着独特的捕捉技巧，捕捉坐骑时不限制缰绳品质，且100%捕捉成功',
      skills: collectorSkills,
    },
    '收藏家-御兽宗师': {
      attrPoint: 2,
      text: '收藏家-驯兽大师二次觉醒种族，死亡时坐骑不会逃跑，神话坐骑也不会替死。',
      skills: collectorSkills,
    },
  },
  stones: {
    兴奋打击: {
      gold: 0,
      text: '收藏家种族技能，背包中每有一种物品，该技能造成的伤害+1。计算种类时只按原始名称计算，例如带词缀的利齿匕首和白板利齿匕首，是同一种物品',
      myAtk: () => strike() + getExcitement(),
      preFunc: () => true,
    },
    宝石强化: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '收藏家-宝石骑士种族技能，消耗背包中所有没有锁定、名字带有宝石的物品，每消耗一种物品（同名的多个物品只算1种），攻击力增加2%，防御力增加1%。每场战斗只能使用一次',
      func() {
        // Collected into a new array first, so removing pieces from the bag doesn't disturb the
        // loop.
        const gems = data.bag.filter(
          (piece) => isGem(piece.name) && piece.name !== empower && canLose(piece),
        );
        const kinds = new Set(gems.map(({ name }) => name)).size;
        for (const gem of gems) reduceItemById(gem.id, gem.quantity);
        // Both gains come from the values before the skill. Three kinds turn 1000 attack into 1060
        // and 500 defence into 515; with no gems both gains are 0.
        const atk = Math.trunc(data.atk * kinds * 0.02);
        const def = Math.trunc(data.def * kinds * 0.01);
        data.atk += atk;
        data.def += def;
        addBattleLog(`你使用了宝石强化，你的攻击力增加了${atk}，防御力增加了${def}`);
        return true;
      },
    },
  },
};
