/*
 * Gives human-like opponents their attacks, heals and tricks, as rows with a check and either an
 * amount plus status or a use method. Several rows work as sequences in which a status on the
 * player or a mark on the monster records how far things have gone; the longest runs from 隐匿
 * through the four rows built by ambush. Damage that depends on current hit points or layers is
 * computed in getNum, and getStatus then changes those values, so the two must run in that order.
 * trickOrTreat is the one effect that reaches into the player's bag.
 */
import { getStatus, removeStatus } from '../../battle/status';
import { getRandom, randomNum } from '../../core/chance';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { getBagItemByName, reduceItemById } from '../../items/bag';
import { isWorn } from '../../items/equip';
import { getShowName } from '../../items/piece';
import {
  always,
  blow,
  chance,
  enemy,
  holds,
  isBelow,
  ownCount,
  piercing,
  put,
  putOnSelf,
  sometimes,
  tell,
} from '../casting';
import type { MonsterSkill, SkillCast } from '../types';

/** Races on which monster hunters draw their silver sword. */
const hunted = ['亡灵族', '巫妖', '吸血鬼', '影魔', '蜥蜴人', '食人魔', '操脑蛛', '污染者', '魅魔'];

/**
 * A function and not a constant, so the harm follows the monster's attack at the time of the cast:
 * 250 attack gives 50 a turn. 火焰法印 uses the same numbers for its burn.
 */
const bleeding = () => ({ num: 5, harm: Math.trunc(enemy().atk * 0.2) });

/** An attack that needs a status on the player, and replaces it with the next one. */
const ambush = (
  text: string,
  needs: string,
  leaves: string | null,
  getNum: () => number,
): Partial<MonsterSkill> => ({
  priority: 99,
  text,
  // The needed status is the whole link between steps: 目标隐匿 allows 闷棍, whose status allows 断筋,
  // then 割喉, then 背刺.
  check: () => holds(needs),
  getNum,
  getStatus() {
    // Without this removal the same step would remain possible. 背刺 passes null, so the chain ends
    // with none of its statuses left by it.
    removeStatus(data, needs);
    return leaves ? getStatus(leaves, { num: 1 }) : null;
  },
});

/** Takes a sweet from the bag, or without one any piece that isn't worn. */
function trickOrTreat(cast: SkillCast): void {
  const sweet = getBagItemByName('万圣节糖果');
  // Worn pieces are filtered out only in this fallback. If nothing remains, loot is undefined and
  // the branch below ends the trick with a message.
  const loot = sweet ?? getRandom(data.bag.filter((piece) => !isWorn(piece)));
  if (!loot) {
    tell(cast, '但是你什么也没有');
    return;
  }
  reduceItemById(loot.id);
  // The excuse is added only when another piece had to stand in for the sweet.
  const reason = sweet ? '' : '因为你没有糖果，所以';
  tell(cast, `${reason}拿走了你背包中的一个${getShowName(loot)}`);
}

/** Skills of residents, by profession, and of two festival monsters. */
export const professionSkills: Rows<MonsterSkill> = {
  重劈: {
    priority: 10,
    text: '10%概率使用，造成3倍攻击力的伤害，自身力竭，本回合不再行动，50%概率造成骨折效果，治疗效果降低75%，持续5回合。',
    check: () => chance(10),
    getNum: blow(3),
    getStatus(cast) {
      // The exhaustion is the price of the blow and comes even when the roll for 骨折 fails.
      putOnSelf('力竭');
      return sometimes(50, '骨折', () => ({ num: 5 }))(cast);
    },
  },
  十字斩: {
    priority: 10,
    text: '30%概率使用，造成1.5倍攻击力的伤害，30%概率造成流血效果，每回合造成攻击力20%的伤害，持续5回合。',
    check: () => chance(30),
    getNum: blow(1.5),
    getStatus: sometimes(30, '流血', bleeding),
  },
  二连斩: {
    priority: 10,
    text: '玩家没有僵直状态时，有20%概率使用，造成1倍攻击力的伤害，并给玩家附加僵直状态，持续1回合。',
    // Not used while 僵直 still lasts, so the status can't be renewed by this skill before it ends.
    check: () => !holds('僵直') && chance(20),
    getNum: blow(1),
    getStatus: () => getStatus('僵直'),
  },
  戳刺: {
    priority: 10,
    text: '50%概率使用，造成2倍攻击力的伤害，30%概率造成流血效果，每回合造成攻击力20%的伤害，持续5回合。',
    check: () => chance(50),
    getNum: blow(2),
    getStatus: sometimes(30, '流血', bleeding),
  },
  践踏: {
    priority: 10,
    text: '20%概率使用，造成3倍攻击力的伤害。',
    check: () => chance(20),
    getNum: blow(3),
  },
  骑士冲锋: {
    priority: 99,
    text: '生命值不低于95%时使用，造成2.5倍攻击力的伤害，10%概率造成眩晕效果，持续1回合。',
    check: () => enemy().hp >= Math.trunc(enemy().maxHp * 0.95),
    getNum: blow(2.5),
    getStatus: sometimes(10, '眩晕'),
  },
  荣耀一击: {
    priority: 99,
    text: '生命值不高于5%时使用，将HP降到1点，造成2倍攻击力加3倍减少HP的伤害。',
    check: () => enemy().hp <= Math.trunc(enemy().maxHp * 0.05),
    // Reads hp before getStatus sets it to 1. With 300 attack and 41 HP left it is 600 + 40 * 3 =
    // 720; in the other order the second part would be 0.
    getNum: () => enemy().atk * 2 + (enemy().hp - 1) * 3,
    getStatus() {
      enemy().hp = 1;
    },
  },
  风刃: {
    priority: 10,
    text: '30%概率使用，造成1倍攻击力的伤害，并造成流血效果，每回合造成攻击力20%的伤害，持续5回合，30%概率造成放血效果，持续3回合。',
    check: () => chance(30),
    getNum: blow(1),
    getStatus(cast) {
      // Only one status can be returned, so the certain 流血 is put on directly and the possible 放血
      // is left to the result.
      put('流血', bleeding());
      return sometimes(30, '放血')(cast);
    },
  },
  雷暴术: {
    priority: 10,
    text: '30%概率使用，造成2倍攻击力的伤害，并造成麻痹效果，持续1回合。',
    check: () => chance(30),
    getNum: blow(2),
    getStatus: () => getStatus('麻痹'),
  },
  奥术飞弹: {
    priority: 99,
    text: '15%概率使用，造成0.8倍攻击力的伤害，并附加奥术飞弹状态，玩家无法行动，持续4回合，期间每次行动都会使用。',
    // The roll matters only for the first missile; while the status lasts, the check holds at
    // every action.
    check: () => holds('奥术飞弹') || chance(15),
    getNum: blow(0.8),
    // Returns null during the volley. Adding the status again would prolong it, and with a check
    // that holds as long as it lasts the volley might not end.
    getStatus: () => (holds('奥术飞弹') ? null : getStatus('奥术飞弹', { num: 4 })),
  },
  陨石术: {
    priority: 10,
    text: '5%几率使用，造成5倍伤害，无视防御',
    check: () => chance(5),
    getNum: piercing(5),
  },
  大师剑术: {
    priority: 10,
    text: '50%概率使用，造成1.5倍攻击力的伤害，无视防御。',
    check: () => chance(50),
    getNum: piercing(1.5),
  },
  火焰法印: {
    priority: 10,
    text: '30%概率使用，造成2倍攻击力的伤害，并造成燃烧效果，每回合造成攻击力20%的伤害，持续5回合。',
    check: () => chance(30),
    getNum: blow(2),
    getStatus: () => getStatus('燃烧', bleeding()),
  },
  后跳射击: {
    priority: 10,
    text: '30%概率使用，造成0.5倍攻击力的伤害，并拉开距离，玩家无法行动，持续1回合。',
    check: () => chance(30),
    getNum: blow(0.5),
    getStatus: () => getStatus('拉开距离'),
  },
  连续射击: {
    priority: 10,
    text: '20%概率使用，随机造成2到4倍攻击力的伤害。',
    check: () => chance(20),
    getNum: () => enemy().atk * randomNum(2, 4),
  },
  惊现: {
    priority: 10,
    text: '20%概率使用，造成1倍攻击力的伤害，并获得5层攻速积累。',
    check: () => chance(20),
    getNum: blow(1),
    // The layers go to the monster itself, so there is nothing to return for the player.
    getStatus: () => void putOnSelf('攻速积累', { num: 5 }),
  },
  击魂: {
    priority: 10,
    text: '10%概率使用，造成2倍攻击力的伤害，无视防御，并获得5层攻速积累。',
    check: () => chance(10),
    getNum: piercing(2),
    getStatus: () => void putOnSelf('攻速积累', { num: 5 }),
  },
  狂乱: {
    text: '没有使用其他技能时使用，造成0.5到1.5倍攻击力的伤害，并获得1层狂乱，每层狂乱再多攻击1次。',
    check: always,
    getNum() {
      const { atk } = enemy();
      let sum = 0;
      // Counts down to 0 inclusive, which makes one blow more than there are layers: with 2 layers
      // and 100 attack, three rolls between 50 and 150 are summed. The layer gained by this use
      // counts from the next one on.
      for (let i = ownCount('狂乱'); i >= 0; i--)
        sum += randomNum(Math.trunc(atk * 0.5), Math.trunc(atk * 1.5));
      return sum;
    },
    getStatus: () => void putOnSelf('狂乱'),
  },

  轻灵一击: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，30%概率使玩家反应不及，无法行动，持续1回合。',
    check: always,
    getNum: blow(1),
    getStatus: sometimes(30, '反应不及'),
  },
  光明十字: {
    normalAtk: true,
    text: '代替普通攻击使用，造成2倍攻击力的伤害，并附加烈阳状态，每回合造成生命上限5%的伤害，持续整场战斗，无法清除。',
    check: always,
    getNum: blow(2),
    // Based on the player's maximum HP, not on the monster's attack: 4000 gives 200 a turn.
    getStatus: () => getStatus('烈阳', { harm: Math.trunc(data.maxHp * 0.05) }),
  },
  黑暗强袭: {
    normalAtk: true,
    text: '代替普通攻击使用，造成2倍攻击力的伤害，80%概率造成眩晕效果，持续1回合。',
    check: always,
    getNum: blow(2),
    getStatus: sometimes(80, '眩晕'),
  },
  灵魂攻击: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍伤害，无视防御',
    check: always,
    getNum: piercing(1),
  },
  毒牙: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍伤害，并给玩家附加中毒状态，每回合造成怪物攻击力10%的伤害，持续3回合',
    check: always,
    getNum: blow(1),
    getStatus: () => getStatus('中毒', { harm: Math.trunc(enemy().atk * 0.1) }),
  },

  神恩: {
    type: 'recover',
    priority: 99,
    text: '生命值低于50%时使用，恢复所有HP。',
    check: () => isBelow(0.5),
    // The whole maximum is passed as the amount, which covers any loss.
    getNum: () => enemy().maxHp,
  },

  隐匿: {
    type: 'berserk',
    priority: 99,
    text: '玩家没有目标隐匿状态时使用，从玩家的视野中消失，玩家命中率降低100%。',
    // Looks at 目标隐匿 alone, which 闷棍 removes. During the rest of the chain this check holds as
    // well, and with equal priorities the order in the monster's list decides.
    check: () => !holds('目标隐匿'),
    use(cast) {
      put('目标隐匿');
      tell(cast, '从你的视野中消失了');
    },
  },
  力量咆哮: {
    type: 'berserk',
    priority: 99,
    text: '没有力量状态时使用，获得力量状态，攻击力翻倍。',
    // The status is the only guard against doubling the attack again.
    check: () => ownCount('力量') === 0,
    use(cast) {
      putOnSelf('力量');
      enemy().atk *= 2;
      tell(cast, '攻击力翻倍了');
    },
  },
  拔剑: {
    type: 'berserk',
    priority: 99,
    text: `拔出随身携带的银剑，攻击力提高300%，只对${hunted.join('、')}使用，只能使用一次。`,
    // The mark bj on the monster makes this a single use; the race is compared by the first part
    // that getFirstName yields.
    check: () => !enemy().marks.bj && hunted.includes(getFirstName(data.race.name)),
    use(cast) {
      enemy().marks.bj = 1;
      // Four times the attack is an increase of 300%: 100 becomes 400.
      enemy().atk *= 4;
      tell(cast, '攻击力提高了300%');
    },
  },
  来一局吗: {
    type: 'berserk',
    priority: 20,
    text: '没有人能拒绝猎魔人的牌局。生命值不高于20%时，有10%概率使用，恢复所有HP。',
    // No mark is set, so the full heal can come again whenever HP falls to a fifth and the roll
    // succeeds.
    check: () => enemy().hp <= enemy().maxHp * 0.2 && chance(10),
    use(cast) {
      enemy().hp = enemy().maxHp;
      tell(cast, '获得充分的休息，血量完全恢复');
    },
  },
  不给糖果就捣乱: {
    type: 'berserk',
    normalAtk: true,
    text: '代替普通攻击使用，拿走玩家背包中的一个万圣节糖果，没有糖果时，随机拿走一件没有穿戴的物品。',
    check: always,
    use: trickOrTreat,
  },

  闷棍: ambush(
    '玩家有目标隐匿状态时使用，造成0.5倍攻击力的伤害，无视防御，并使玩家无法行动，直到断筋。',
    '目标隐匿',
    '闷棍',
    piercing(0.5),
  ),
  断筋: ambush(
    '玩家有闷棍状态时使用，造成1倍攻击力的伤害，无视防御，并使玩家无法行动，直到割喉。',
    '闷棍',
    '断筋',
    piercing(1),
  ),
  割喉: ambush(
    '玩家有断筋状态时使用，造成2倍攻击力的伤害，无视防御，并使玩家无法使用技能，直到背刺。',
    '断筋',
    '割喉',
    piercing(2),
  ),
  背刺: ambush('玩家有割喉状态时使用，造成3倍攻击力的伤害，无视防御。', '割喉', null, piercing(3)),
};
