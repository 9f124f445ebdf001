/*
 * Describes attacks, breaths, heals, transformations and curses as rows that pair a check with an
 * amount and a status, or with a use method. Helpers at the top cover repeated patterns: change
 * for transformations, startStatus for effects applied at the start of battle, and shared status
 * rolls. Everything works on the player record and on the monster behind enemy(), whose changed
 * attack or defence feeds later skills. skillClones lets one row serve under further names,
 * including rows that stand in professionSkills such as 风刃 and 陨石术.
 */
import { enemyName } from '../../battle/state';
import { addStatus, getStatus, removeStatus } from '../../battle/status';
import { getRandom } from '../../core/chance';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import {
  always,
  blow,
  chance,
  count,
  drainMaxHp,
  enemy,
  holds,
  isBelow,
  isChanged,
  isFirstAction,
  oneIn,
  piercing,
  put,
  putOnSelf,
  sometimes,
  tell,
} from '../casting';
import { prefixName } from '../names';
import type { MonsterSkill, SkillCast } from '../types';

/**
 * num is the amount of the blow that carries the status, so a hit of 450 causes a bleeding of 45 a
 * turn. Such a callback needs getNum to have run first.
 */
const bleeding = sometimes(10, '流血', ({ num }) => ({ harm: Math.trunc(num * 0.1) }));
const stun = sometimes(10, '眩晕');

/** A transformation at low hit points; not repeated while its name stands before the enemy's. */
const change = (share: number, text: string, become: () => string): Partial<MonsterSkill> => ({
  type: 'berserk',
  priority: 99,
  text,
  check: (cast) => isBelow(share) && !isChanged(cast),
  use(cast) {
    // The prefix is what isChanged looks for later. It is built from cast.name because a row can
    // run under a copy's name, as 深渊降临 does under 夯涛.
    prefixName(enemy(), `${cast.name}·`);
    // become makes the changes and returns the text, so the transformation takes place while the
    // arguments of tell are evaluated.
    tell(cast, become());
  },
});

/**
 * Rounds after multiplying: 105 at a rate of 1.3 becomes 136. It works on the current values, so a
 * second call compounds with the first.
 */
function raise(rate: number): void {
  enemy().atk = Math.trunc(enemy().atk * rate);
  enemy().def = Math.trunc(enemy().def * rate);
}

/** Puts several statuses on the player, and perhaps 封印 and 冰冻 besides. */
function breatheAll(): null {
  // These are put on one by one because a getStatus method can return only a single status.
  for (const name of ['燃烧', '中毒', '生命流逝']) put(name, { harm: 120 });
  put('目盲', { num: 5 });
  let notes = '';
  if (chance(30)) {
    put('封印', { num: 2 });
    notes += '，你被封印了';
  }
  // Tested before this breath adds its own 刺骨, so the breath that brings the count to 15 doesn't
  // freeze yet; the next one does, if the count still stands.
  if (count('刺骨') >= 15) {
    // Emptying the count means that the next freeze has to be built up from nothing.
    removeStatus(data, '刺骨');
    put('冰冻');
    notes += '，你被冰冻了';
  } else {
    put('刺骨');
  }
  // Written straight to the log because this function takes no cast; the skill's name is therefore
  // part of the text.
  addBattleLog(`${enemyName()}使用了五彩龙息，给你附加了大量负面状态${notes}`);
  // Everything is already on the player, so nothing is left for the caller to attach.
  return null;
}

/**
 * Returns the use method for a row of type start. The status is created anew at each cast, and
 * with keep set, num: 1 does not limit it: the rows describe it as lasting the whole battle.
 */
const startStatus = (name: string, own: Parameters<typeof getStatus>[1]) => (cast: SkillCast) => {
  addStatus(data, getStatus(name, own));
  tell(cast, `你被附加了${name}状态。`);
};

/** Skills of what lives on the maps, from goblins to dragons, and of the two deities. */
export const mapSkills: Rows<MonsterSkill> = {
  横扫: {
    priority: 10,
    text: '1/3概率使用，造成1.5倍攻击力的伤害，有10%几率造成眩晕效果，持续1回合。',
    check: () => oneIn(3),
    getNum: blow(1.5),
    getStatus: stun,
  },
  腐蚀: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害。',
    check: () => oneIn(5),
    getNum: blow(2),
  },
  撕咬: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，10%概率造成流血效果，每回合造成伤害，数值为这一击的10%（防御前），持续3回合。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus: bleeding,
  },
  冲锋: {
    priority: 10,
    text: '生命值不低于95%时使用，造成2倍攻击力的伤害，10%概率造成流血效果，每回合造成伤害，数值为这一击的10%（防御前），持续3回合。',
    // Depends only on HP, so it can be used again at each action until the monster has been hurt
    // enough: with 1000 maximum HP, down to 950.
    check: () => enemy().hp >= Math.trunc(enemy().maxHp * 0.95),
    getNum: blow(2),
    getStatus: bleeding,
  },
  灵魂尖啸: {
    priority: 10,
    text: '1/5概率使用，造成1.5倍攻击力的伤害，无视防御，有10%几率造成眩晕效果，持续1回合。',
    check: () => oneIn(5),
    getNum: piercing(1.5),
    getStatus: stun,
  },
  大漩涡: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，并获得5层攻速积累。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus: () => void putOnSelf('攻速积累', { num: 5 }),
  },
  血肉转移: {
    priority: 10,
    text: '1/5概率使用，造成1倍伤害，无视防御，并减少玩家相当于怪物当前攻击力的生命上限。',
    check: () => oneIn(5),
    getNum: piercing(1),
    // Takes the attack as it stands now, so earlier boosts to the monster also cost the player
    // more maximum HP.
    getStatus: () => void drainMaxHp(enemy().atk),
  },
  绝命冲锋: {
    priority: 99,
    text: '生命值低于10%时使用，造成2倍攻击力的伤害，10%概率造成流血效果，每回合造成伤害，数值为这一击的10%（防御前），持续3回合。',
    check: () => enemy().hp < Math.trunc(enemy().maxHp * 0.1),
    getNum: blow(2),
    getStatus: bleeding,
  },
  龙息: {
    priority: 10,
    text: '1/10概率使用，造成3倍攻击力的伤害，30%概率造成燃烧效果，每回合造成伤害，数值为这一击的20%（防御前），持续3回合。',
    check: () => oneIn(10),
    getNum: blow(3),
    getStatus: sometimes(30, '燃烧', ({ num }) => ({ harm: Math.trunc(num * 0.2) })),
  },
  黑暗冲击: {
    priority: 10,
    text: '1/5概率使用，造成1倍攻击力的伤害，无视30%防御。',
    check: () => oneIn(5),
    // Adds back the share of defence to be ignored. With 500 attack and 200 defence it gives 560;
    // taking off 200 leaves 360, the same as 500 minus 70% of the defence.
    getNum: () => enemy().atk + data.def * 0.3,
  },
  灵魂穿刺: {
    priority: 10,
    text: '1/5概率使用，造成1倍攻击力的伤害，无视防御，10%概率造成眩晕效果，持续1回合。',
    check: () => oneIn(5),
    getNum: piercing(1),
    getStatus: stun,
  },
  疯狂屠杀: {
    priority: 10,
    text: '1/5概率使用，造成1.5倍攻击力的伤害。',
    check: () => oneIn(5),
    getNum: blow(1.5),
  },
  神啊: {
    priority: 99,
    text: '生命值低于10%时使用，造成3倍攻击力的伤害。',
    check: () => isBelow(0.1),
    getNum: blow(3),
  },
  躲藏: {
    priority: 10,
    text: '1/5概率使用，造成0.5倍攻击力的伤害，并使玩家丢失目标，命中率降低100%，持续2回合。',
    check: () => oneIn(5),
    getNum: blow(0.5),
    // Opens the way for 刺杀, whose check asks for this status.
    getStatus: () => getStatus('丢失目标', { num: 2 }),
  },
  刺杀: {
    priority: 99,
    text: '玩家丢失目标时使用，造成2倍攻击力的伤害。',
    // The status is left in place, so the attack can be repeated for as long as it lasts.
    check: () => holds('丢失目标'),
    getNum: blow(2),
  },
  寒冰毒牙: {
    priority: 10,
    text: '1/5概率使用，造成1.5倍攻击力的伤害，20%概率造成冰冻效果，持续1回合。',
    check: () => oneIn(5),
    getNum: blow(1.5),
    getStatus: sometimes(20, '冰冻'),
  },
  神圣裁决: {
    priority: 99,
    text: '玩家生命值低于15%时使用，造成100倍攻击力的伤害。',
    // Judged by the player's HP, not the monster's: against 2000 maximum HP it needs fewer than
    // 300.
    check: () => data.hp < data.maxHp * 0.15,
    getNum: blow(100),
  },
  地狱火: {
    priority: 10,
    text: '1/7概率使用，造成2倍攻击力的伤害，并造成燃烧效果，每回合造成200点伤害，持续3回合。',
    check: () => oneIn(7),
    getNum: blow(2),
    getStatus: () => getStatus('燃烧', { harm: 200 }),
  },
  暴风雪: {
    priority: 10,
    text: '1/7概率使用，造成2倍攻击力的伤害，并造成冰冻效果，持续1回合。',
    check: () => oneIn(7),
    getNum: blow(2),
    getStatus: () => getStatus('冰冻'),
  },
  毒咬: {
    priority: 10,
    text: '1/7概率使用，造成2倍攻击力的伤害，并造成中毒效果，每回合造成100点伤害，持续3回合。',
    check: () => oneIn(7),
    getNum: blow(2),
    getStatus: () => getStatus('中毒', { harm: 100 }),
  },
  巨龙格斗术: {
    priority: 10,
    text: '1/5概率使用，造成3倍攻击力的伤害，并造成流血效果，每回合造成300点伤害，持续3回合。',
    check: () => oneIn(5),
    getNum: blow(3),
    getStatus: () => getStatus('流血', { harm: 300 }),
  },

  沙尘暴: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并附加沙尘状态，命中率降低30%，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus: () => getStatus('沙尘'),
  },
  圣光灼烧: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并造成灼烧效果，每回合造成300点伤害，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus: () => getStatus('灼烧', { harm: 300 }),
  },
  火龙息: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1.5倍攻击力的伤害，并造成燃烧或灼烧效果，每回合造成200点伤害，持续3回合。',
    check: always,
    getNum: blow(1.5),
    // The list is a literal with two entries, so getRandom has something to return and the
    // assertion holds.
    getStatus: () => getStatus(getRandom(['燃烧', '灼烧'])!, { harm: 200 }),
  },
  冰龙息: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1.5倍攻击力的伤害，并附加刺骨状态，每回合造成100点伤害，持续4回合；刺骨达到6回合时，改为造成冰冻效果，持续1回合。',
    check: always,
    getNum: blow(1.5),
    getStatus() {
      // At a count of 5 another 刺骨 is added; from 6 on it is traded for 冰冻 and the build-up starts
      // again.
      if (count('刺骨') < 6) return getStatus('刺骨', { harm: 100 });
      removeStatus(data, '刺骨');
      return getStatus('冰冻');
    },
  },
  毒龙息: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1.5倍攻击力的伤害，并造成中毒效果，每回合造成200点伤害，持续3回合。',
    check: always,
    getNum: blow(1.5),
    getStatus: () => getStatus('中毒', { harm: 200 }),
  },
  死亡龙息: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1.5倍攻击力的伤害，使玩家防御力降低5，并附加生命流逝状态，每回合造成200点伤害，持续3回合。',
    check: always,
    getNum: blow(1.5),
    getStatus() {
      // The loss is flat and adds up with each breath: ten of them cost 50 defence.
      data.def -= 5;
      return getStatus('生命流逝', { harm: 200 });
    },
  },
  五彩龙息: {
    normalAtk: true,
    text: '代替普通攻击使用，造成2倍攻击力的伤害，并附加燃烧、中毒、生命流逝（每回合各造成120点伤害，持续3回合）、目盲（5回合）和刺骨（4回合），30%概率封印2回合；刺骨达到15回合时，改为冰冻1回合。',
    check: always,
    getNum: blow(2),
    getStatus: breatheAll,
  },

  治愈: {
    type: 'recover',
    priority: 10,
    text: '生命值低于50%时，有1/3概率使用，恢复1.5倍攻击力的HP。',
    // HP is tested before the roll, and blow(1.5) is here the amount healed: 200 attack restores
    // 300.
    check: () => isBelow(0.5) && oneIn(3),
    getNum: blow(1.5),
  },
  同化: {
    type: 'recover',
    priority: 20,
    text: '生命值低于30%时，有1/5概率使用，恢复2倍攻击力的HP。',
    check: () => isBelow(0.3) && oneIn(5),
    getNum: blow(2),
  },
  荣耀加身: {
    type: 'recover',
    priority: 99,
    text: '生命值低于2%时使用，恢复50%的HP。',
    check: () => isBelow(0.02),
    getNum: () => enemy().maxHp / 2,
  },
  大地庇佑: {
    type: 'recover',
    priority: 10,
    text: '1/8概率使用，恢复2倍攻击力的HP。',
    check: () => oneIn(8),
    getNum: blow(2),
  },
  不死之身: {
    type: 'recover',
    priority: 20,
    text: '生命值低于2000点时，有30%概率使用，恢复所有HP。',
    // An absolute limit, not a share: a monster with a maximum of 1500 meets it even at full
    // health, and then the roll alone decides.
    check: () => enemy().hp < 2000 && chance(30),
    getNum: () => enemy().maxHp,
  },

  剑气爆发: change(0.3, '生命值低于30%时使用，攻击力和防御力增加30%，只能使用一次。', () => {
    // The bonus is rounded before it is added: 105 gains trunc(31.5) = 31 and becomes 136.
    enemy().atk += Math.trunc(enemy().atk * 0.3);
    enemy().def += Math.trunc(enemy().def * 0.3);
    return '攻击力和防御力增加30%。';
  }),
  为了吾神: change(0.3, '生命值低于30%时使用，攻击力和防御力增加30%，只能使用一次。', () => {
    raise(1.3);
    return '攻击力和防御力增加30%。';
  }),
  深渊降临: change(0.5, '生命值低于50%时使用，生命上限翻倍，并恢复所有HP，只能使用一次。', () => {
    // Doubled before the refill, so that hp reaches the new maximum: 1000 becomes 2000 of 2000.
    enemy().maxHp *= 2;
    enemy().hp = enemy().maxHp;
    return '生命上限翻倍，并恢复所有生命值。';
  }),
  灵魂燃烧: change(0.2, '生命值低于20%时使用，攻击力翻倍，防御力变为0，并获得50%吸血，只能使用一次。', () => {
    // Remembered before anything changes, because the message needs to know whether defence was
    // actually taken away.
    const hadDef = enemy().def > 0;
    enemy().atk *= 2;
    // Assigned, not added, so it replaces an earlier value.
    enemy().suck = 50;
    // A defence already below zero stays as it is, since setting it to 0 would raise it.
    if (hadDef) enemy().def = 0;
    return `攻击力增加100%${hadDef ? '，防御力变为0' : ''}`;
  }),
  龙神守护: change(0.3, '生命值低于30%时使用，防御力增加600，只能使用一次。', () => {
    enemy().def += 600;
    return '防御力增加600。';
  }),
  神力爆发: {
    type: 'berserk',
    priority: 99,
    text: '生命值低于20%时使用，攻击力和防御力翻倍，小于0时变为0，并将HP恢复到50%，只能使用一次。',
    // A showName of any origin blocks this, whereas rows built by change ask isChanged about their
    // own name.
    check: () => isBelow(0.2) && !enemy().showName,
    use() {
      const monster = enemy();
      prefixName(monster, '神力爆发·');
      // Doubling a negative value would push it lower, so the result stops at 0: -40 would give
      // -80 and becomes 0.
      monster.atk = Math.max(monster.atk * 2, 0);
      monster.def = Math.max(monster.def * 2, 0);
      // Sets HP outright, rounded down, so 5001 maximum HP gives 2500 however little was left.
      monster.hp = Math.trunc(monster.maxHp / 2);
      addBattleLog(
        `${enemyName()}使用了神力爆发，攻击和防御翻倍，如果攻击和防御小于0，则变为0，并将血量恢复到50%。`,
      );
    },
  },

  诅咒: {
    type: 'berserk',
    priority: 10,
    text: '1/7概率使用，玩家的攻击力和防御力各降低50。',
    check: () => oneIn(7),
    use(cast) {
      // Written into the player's record directly and repeated with every cast: three casts cost
      // 150 of each value.
      data.atk -= 50;
      data.def -= 50;
      tell(cast, '你的攻击力和防御力-50。');
    },
  },
  坚毅: {
    type: 'berserk',
    priority: 10,
    text: '1/5概率使用，攻击力和防御力各增加50。',
    check: () => oneIn(5),
    use(cast) {
      enemy().atk += 50;
      enemy().def += 50;
      tell(cast, '攻击力和防御力+50。');
    },
  },
  神圣守护: {
    type: 'berserk',
    priority: 10,
    text: '1/3概率使用，获得2000点护盾。',
    check: () => oneIn(3),
    use(cast) {
      // Adds to the shield that is left, so several casts pile up.
      enemy().shield += 2000;
      tell(cast, '获得2000护盾。');
    },
  },
  腐化: {
    type: 'berserk',
    priority: 10,
    text: '1/5概率使用，玩家的防御力降低20。',
    check: () => oneIn(5),
    use(cast) {
      data.def -= 20;
      tell(cast, '你的防御力降低20');
    },
  },
  衰老诅咒: {
    type: 'berserk',
    priority: 10,
    text: '1/7概率使用，玩家的攻击力和防御力各降低30。',
    check: () => oneIn(7),
    use(cast) {
      data.atk -= 30;
      data.def -= 30;
      tell(cast, '你的攻击和防御力降低30。');
    },
  },

  狙击: {
    priority: 99,
    text: '第一次行动时使用，造成3倍攻击力的伤害，只能使用一次。',
    check: isFirstAction,
    getNum: blow(3),
  },
  战吼: {
    type: 'berserk',
    priority: 99,
    text: '第一次行动时使用，攻击力和防御力提高20%，只能使用一次。',
    check: isFirstAction,
    use(cast) {
      // Multiplies what the monster has at its first action, so flat bonuses gained later are not
      // enlarged.
      raise(1.2);
      tell(cast, '攻击力和防御力提高20%。');
    },
  },
  战争开始: {
    type: 'berserk',
    priority: 99,
    text: '第一次行动时使用，获得血战状态，玩家每次攻击后受到300点伤害，只能使用一次。',
    check: isFirstAction,
    use(cast) {
      // The status sits on the monster but hurts the player through returnHarm, here a fixed 300
      // per attack, whereas the treants of 丛林守卫 use half the boss's attack.
      putOnSelf('血战', { num: 1, keep: true, returnHarm: 300 });
      tell(cast, '获得了血战状态。');
    },
  },

  风行者: {
    type: 'start',
    text: '战斗开始时使用，玩家获得空中目标状态，命中率降低30%，持续整场战斗。',
    use: startStatus('空中目标', { num: 1, keep: true }),
  },
  山岚之风: {
    type: 'start',
    text: '战斗开始时使用，玩家获得罡风状态，每回合受到200点伤害，持续整场战斗。',
    use: startStatus('罡风', { num: 1, keep: true, harm: 200 }),
  },
};

/** Skill → the names of its copies. */
export const skillClones: Record<string, string[]> = {
  腐蚀: ['捍地击', '海啸', '勾魂索', '弱点狙击', '冲撞'],
  同化: ['血肉牵引', '血肉吞噬', '仙食', '生乌'],
  横扫: ['舍生斩', '帝国剑术', '盾击', '摆尾'],
  撕咬: ['不灭冲锋', '强力飞扑', '荣耀冲锋'],
  灵魂穿刺: ['元素爆弹', '沧壶'],
  灵魂尖啸: ['荣耀打击', '神翟'],
  暴风雪: ['云涛', '弦秋'],
  龙息: ['死亡一指'],
  治愈: ['生命沸腾'],
  地狱火: ['火焰风暴'],
  毒咬: ['缠咬'],
  风刃: ['弱羽'],
  狙击: ['饿撵'],
  大地庇佑: ['弄蒲'],
  灵魂燃烧: ['灭跃'],
  黑暗冲击: ['曰远'],
  神啊: ['焦蹋'],
  冰龙息: ['霜塑'],
  连续射击: ['炬栅'],
  陨石术: ['焙坷'],
  火焰法印: ['唁烬'],
  深渊降临: ['夯涛'],
  巨龙格斗术: ['镰垄'],
};
