/*
 * Turns the consumables of monsters into skills of two shapes: own for those that act through use,
 * missile for those thrown at the player for a fixed amount. Both look up a mark on the monster
 * before use and set it when the item is spent, so the supply lives on the monster and not in
 * these rows. potion and essence are special cases of own that fill in the condition and the heal.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatus, removeAllDebuff } from '../../battle/status';
import type { Rows } from '../../core/tables';
import { enemy, ownCount, put, putOnSelf, sometimes, tell } from '../casting';
import type { MonsterSkill, SkillCast } from '../types';

/** Higher than that of any skill: the monster uses its items first. */
const priority = 100;

/** Each item is used once at most; the monster drops what it hasn't used. */
const mark = ({ name }: SkillCast) => `${name}_mk` as const;
/**
 * A mark that was never set reads as undefined, which counts as still left.
 */
const isLeft = (cast: SkillCast) => !enemy().marks[mark(cast)];
const spend = (cast: SkillCast) => {
  enemy().marks[mark(cast)] = 1;
};

const lacking = () => enemy().maxHp - enemy().hp;
/**
 * Rounded down: 0.1 of 2505 is 250. An essence with that share waits until more than 260 HP are
 * missing.
 */
const shareOf = (share: number) => Math.trunc(enemy().maxHp * share);

/** An item that the monster uses on itself. */
const own = (level: number, check: () => boolean, use: (cast: SkillCast) => void): Partial<MonsterSkill> => ({
  type: 'berserk',
  priority,
  level,
  // The mark is tested first, so a spent item never reaches its own condition.
  check: (cast) => isLeft(cast) && check(),
  use(cast) {
    spend(cast);
    // Calls the parameter of own, not this method: a shorthand method is not in scope under its
    // own name.
    use(cast);
  },
});

/** Heals at once, and so much a turn for a while. */
const potion = (level: number, lack: number, healing: number, addHp: number, num: number) =>
  own(
    level,
    () => lacking() > lack && !ownCount('恢复'),
    (cast) => {
      // The heal itself happens inside this message, since battleAddHp both heals and returns the
      // amount to print. Dropping the line would drop the heal.
      tell(cast, `恢复${battleAddHp(enemy(), healing)}HP`);
      putOnSelf('恢复', { addHp, num });
    },
  );

/** Heals a share of the maximum hit points, by `least` at least. */
const essence = (level: number, share: number, least: number) =>
  own(
    level,
    () => lacking() > shareOf(share) + 10,
    (cast) => tell(cast, `恢复${battleAddHp(enemy(), Math.max(least, shareOf(share)))}HP`),
  );

/**
 * Unlike the attacks built with blow, the amount does not grow with the monster's attack.
 */
const missile = (
  level: number,
  num: number,
  getStatus: NonNullable<MonsterSkill['getStatus']>,
): Partial<MonsterSkill> => ({
  priority,
  level,
  check: isLeft,
  getNum: () => num,
  getStatus(cast) {
    // Spent here because a missile has no use method; it is gone even if the status roll then
    // fails.
    spend(cast);
    return getStatus(cast);
  },
});

/** Items that monsters may carry (rule set `dlcMonsterItem`), each with the lowest level of its carriers. */
export const carriedItems: Rows<MonsterSkill> = {
  微效治疗药剂: potion(1, 40, 20, 10, 2),
  弱效治疗药剂: potion(11, 80, 50, 25, 3),
  中效治疗药剂: potion(21, 180, 100, 70, 4),
  大地之心: own(
    21,
    () => !ownCount('大地之心'),
    (cast) => {
      enemy().def += 50;
      putOnSelf('大地之心');
      tell(cast, '增加了50防御');
    },
  ),
  高效治疗药剂: potion(41, 410, 200, 200, 5),
  强效治疗药剂: potion(61, 710, 300, 400, 6),
  龙血药剂: potion(71, 1310, 600, 700, 7),
  哥布林心脉精华: essence(21, 0.1, 100),
  魔蛟心脉精华: essence(31, 0.3, 800),
  狂暴心脉精华: own(
    31,
    () =>
      !ownCount('狂暴') &&
      !ownCount('虚弱') &&
      (lacking() > Math.max(200, shareOf(0.15)) + 10 || lacking() > shareOf(0.3) + 10),
    (cast) => {
      putOnSelf('狂暴');
      const healed = battleAddHp(enemy(), Math.max(200, shareOf(0.15)));
      tell(cast, `恢复${healed}HP，获得狂暴状态`);
    },
  ),
  神性药剂: essence(51, 0.5, 3000),
  强效神性药剂: own(
    71,
    () => enemy().hp <= shareOf(0.1),
    (cast) => {
      // One value serves for both shield and heal; the shield is added to what the monster already
      // has.
      const { maxHp } = enemy();
      enemy().shield += maxHp;
      removeAllDebuff(enemy());
      tell(cast, `恢复${battleAddHp(enemy(), maxHp)}HP，获得${maxHp}护盾，并清除了所有负面效果`);
    },
  ),
  巨龙之力: own(
    71,
    () => true,
    (cast) => {
      // The condition is constantly true, so only the mark keeps the bonus from being taken again.
      enemy().atk += 100;
      enemy().def += 100;
      tell(cast, '攻击力+100，防御力+100');
    },
  ),
  龙魂药剂: own(
    71,
    () => !ownCount('恢复'),
    (cast) => {
      enemy().atk += 400;
      enemy().def += 300;
      removeAllDebuff(enemy());
      enemy().hp = enemy().maxHp;
      // With 5000 maximum HP this gives 1000 a turn for 10 turns, on top of the full heal.
      putOnSelf('恢复', { addHp: shareOf(0.2), num: 10 });
      tell(cast, '攻击力+400，防御力+300，解除所有负面状态，生命值完全恢复');
    },
  ),
  风暴号角: own(
    61,
    () => true,
    (cast) => {
      // Built with own, yet the status lands on the player.
      put('封印', { num: 7 });
      tell(cast, '你被封印了');
    },
  ),
  风暴药剂: own(
    61,
    () => enemy().status.some(({ type }) => type !== 'buff'),
    (cast) => {
      tell(cast, '解除所有负面状态');
      removeAllDebuff(enemy());
    },
  ),

  巫毒药剂: missile(1, 30, () => getStatus('中毒', { harm: 10, num: 5 })),
  魔晶炸弹: missile(10, 100, sometimes(30, '眩晕')),
  火焰爆弹: missile(20, 200, () => getStatus('燃烧', { harm: 50, num: 3 })),
  潮汐珠宝: missile(20, 200, () => {
    // The shield goes to the monster, and null means that the player gets no status.
    enemy().shield += 20;
    return null;
  }),
  飞雷矛: missile(30, 300, sometimes(30, '麻痹')),
  石化炸弹: missile(30, 300, sometimes(30, '石化')),
  幽灵猛毒: missile(40, 100, () => getStatus('中毒', { harm: 300, num: 3 })),
  病毒吹箭: missile(40, 100, () => getStatus('中毒', { harm: 300, num: 3 })),
  尸毒飞镖: missile(50, 300, () => getStatus('中毒', { harm: 500, num: 3 })),
  神性炸弹: missile(
    60,
    500,
    sometimes(50, '眩晕', () => ({ num: 2 })),
  ),
  神性爆弹: missile(
    70,
    1000,
    sometimes(50, '眩晕', () => ({ num: 3 })),
  ),
};
