/*
 * Defines one battle skill for each monster tag, as rows of hooks that read and change the current
 * enemy and the player's record `data`. Rows of type 'start' or 'every' run `use` directly,
 * without asking `check`. The others compete for the enemy's turn: `checkUseSkill` tries them by
 * falling priority, and the first whose `check` passes has its `getNum` worked out. A row with
 * `order: 2` stays unused until the second playthrough unless `data.dlcMonsterAllSkill` is set.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatus } from '../../battle/status';
import { reduceObjSan } from '../../character/vitals';
import { getDayOrNight } from '../../core/calendar';
import { data } from '../../core/record';
import { ndx } from '../../oldgods/checks';
import { blow, chance, enemy, lookDown, piercing, put, putOnSelf, tell } from '../casting';
import type { MonsterSkill } from '../types';

type TagSkill = Partial<MonsterSkill> & { name: string };

/**
 * Filters anew on each call, so a skill sees the player's statuses as they are at that moment.
 */
const harmful = () => data.status.filter(({ harm }) => harm > 0);
/**
 * 7 gives 3, and a negative attribute gives 0, so the enemy is never weakened by it.
 */
const halfOf = (value: number) => Math.max(Math.trunc(value / 2), 0);

/** Tag → the skill of every monster that has it. */
export const tagSkillRows: Record<string, TagSkill> = {
  魔物: {
    name: '魔力激荡',
    priority: 10,
    order: 2,
    text: '20%概率使用，造成2倍攻击力的伤害。',
    check: () => chance(20),
    getNum: blow(2),
  },
  史莱姆: {
    name: '自我吸收',
    type: 'berserk',
    priority: 20,
    order: 2,
    text: '生命值不高于50%且防御力大于0时，有20%概率使用，恢复10倍防御力的HP，防御力变为0。',
    // The dice come last, so they are rolled only when the skill could work. With 101 maximum hit
    // points the limit is 50. Since `use` sets the defence to 0, the skill can't repeat until
    // something raises it again.
    check: () => enemy().def > 0 && enemy().hp <= Math.trunc(enemy().maxHp / 2) && chance(20),
    use(cast) {
      // The healing is worked out from the defence, so this must run before the defence is
      // cleared.
      tell(cast, `防御力变为0，恢复了${battleAddHp(enemy(), enemy().def * 10)}血量`);
      enemy().def = 0;
    },
  },
  人型生物: {
    name: '战斗智慧',
    type: 'start',
    order: 2,
    text: '战斗开始时使用，玩家获得捉摸不透状态，命中率降低15%，持续整场战斗。',
    use(cast) {
      put('捉摸不透', { num: 1, keep: true });
      tell(cast, '你被附加了捉摸不透状态。');
    },
  },
  哥布林: {
    name: '涂毒攻击',
    priority: 10,
    order: 2,
    text: '20%概率使用，造成1倍攻击力的伤害，并造成中毒效果，每回合造成攻击力50%的伤害，持续3回合。',
    check: () => chance(20),
    getNum: blow(1),
    // The harm is fixed when the status is made: attack 25 gives 12 a turn.
    getStatus: () => getStatus('中毒', { harm: Math.trunc(enemy().atk / 2) }),
  },
  野兽: {
    name: '啃咬',
    priority: 10,
    order: 2,
    text: '15%概率使用，造成1.5倍攻击力的伤害，并造成放血效果，治疗效果降低75%，持续3回合。',
    check: () => chance(15),
    // Rounded down: attack 15 strikes for 22.
    getNum: () => Math.trunc(enemy().atk * 1.5),
    getStatus: () => getStatus('放血'),
  },
  巨型生物: {
    name: '超重击',
    priority: 10,
    order: 2,
    text: '10%概率使用，造成2倍攻击力的伤害，无视防御。',
    check: () => chance(10),
    getNum: piercing(2),
  },
  污染: {
    name: '生命污染',
    type: 'berserk',
    priority: 10,
    order: 2,
    text: '10%概率使用，玩家的生命上限变为和当前生命值相同；玩家满血时，改为减少相当于怪物攻击力的生命上限。',
    check: () => chance(10),
    use(cast) {
      // At full health the other branch would change nothing, hence this one: 100 of 100 against
      // attack 30 becomes 70 of 70. A player at 40 of 100 ends at 40 of 40, which counts as full
      // health next time.
      if (data.hp === data.maxHp) {
        data.maxHp -= enemy().atk;
        data.hp = data.maxHp;
        tell(cast, `你的生命上限降低了${enemy().atk}`);
      } else {
        data.maxHp = data.hp;
        tell(cast, '你的生命上限变为了和当前生命值相同');
      }
    },
  },
  傀儡: {
    name: '重组',
    type: 'start',
    order: 2,
    text: '战斗开始时使用，将一半的防御力转为攻击力。',
    use(cast) {
      // Held in a constant because both attributes change by it: defence 15 gives 7 to the attack
      // and keeps 8.
      const moved = Math.trunc(enemy().def / 2);
      enemy().atk += moved;
      enemy().def -= moved;
      tell(cast, '将一半的防御力转为了攻击力。');
    },
  },
  不死族: {
    name: '亡者之躯',
    type: 'start',
    order: 2,
    text: '战斗开始时使用，获得亡者之躯状态，死亡后复活一次，恢复一半生命值，防御力变为0。',
    use(cast) {
      putOnSelf('亡者之躯');
      tell(cast, '为自己附加了亡者之躯状态');
    },
  },
  魔兽: {
    name: '魔法攻击',
    priority: 10,
    order: 2,
    text: '20%概率使用，造成1倍攻击力的伤害，无视防御。',
    check: () => chance(20),
    getNum: piercing(1),
  },
  元素生物: {
    name: '元素风暴',
    type: 'start',
    order: 2,
    text: '战斗开始时使用，玩家获得元素风暴状态，每回合受到怪物等级3倍的伤害，持续整场战斗。',
    use(cast) {
      put('元素风暴', { num: 1, keep: true, harm: enemy().level * 3 });
      tell(cast, '你被附加了元素风暴状态。');
    },
  },
  幽灵: {
    name: '灵魂吸取',
    type: 'start',
    order: 2,
    text: '战斗开始时使用，增加50%吸血。',
    use(cast) {
      enemy().suck += 50;
      tell(cast, '增加了50%吸血');
    },
  },
  植物: {
    name: '光合作用',
    type: 'start',
    order: 2,
    text: '白天战斗开始时使用，获得恢复状态，每回合恢复等级5倍的HP，持续整场战斗。',
    use(cast) {
      // Returns before the message, so at night nothing is announced.
      if (getDayOrNight() !== '日') return;
      putOnSelf('恢复', { num: 1, keep: true, addHp: enemy().level * 5 });
      tell(cast, '给自己附加了恢复状态');
    },
  },
  兽人: {
    name: '狂化',
    type: 'berserk',
    priority: 100,
    order: 2,
    text: '生命值不高于30%时使用，攻击力翻倍，防御力减半，只能使用一次。',
    // The mark lives on the monster and is saved with it, so a reloaded battle still remembers the
    // use. The limit isn't rounded: of 105 hit points, 31 passes and 32 doesn't.
    check: () => !enemy().marks.kh && enemy().hp <= enemy().maxHp * 0.3,
    use(cast) {
      enemy().marks.kh = 1;
      enemy().atk *= 2;
      enemy().def = Math.trunc(enemy().def / 2);
      tell(cast, '攻击力翻倍，防御力减半');
    },
  },
  龙: {
    name: '龙威',
    type: 'berserk',
    priority: 100,
    order: 2,
    text: '10%概率使用，眩晕玩家，持续2回合。',
    check: () => chance(10),
    use(cast) {
      put('眩晕', { num: 2 });
      tell(cast, '你被附加了眩晕状态');
    },
  },
  神: {
    name: '神权',
    priority: 10,
    order: 2,
    text: '5%概率使用，造成1倍攻击力的伤害，再加上玩家身上所有持续伤害的总和；玩家没有持续伤害时，附加神权状态，每回合造成1倍攻击力的伤害，持续10回合。',
    check: () => chance(5),
    // The sum starts at the attack, so without harmful statuses it is a plain blow. Attack 50 with
    // harms of 10 for 3 turns and 5 for 2 gives 90.
    getNum: () => harmful().reduce((sum, { harm, num }) => sum + harm * num, enemy().atk),
    // This status is harmful itself, so while the player has it, a later use counts its remaining
    // harm instead of adding another.
    getStatus: () => (harmful().length ? null : getStatus('神权', { harm: enemy().atk, num: 10 })),
  },
  旧日支配者: {
    name: '精神侵蚀',
    type: 'start',
    text: '战斗开始时使用，玩家降低1D6点理智。',
    use(cast) {
      const lost = ndx();
      // First, for it may be his last.
      tell(cast, `你降低了${lost}点理智`);
      reduceObjSan(lost);
    },
  },
  古神: {
    name: '秩序掌控',
    type: 'start',
    text: '战斗开始时使用，攻击力、防御力和生命上限增加玩家对应属性的一半。',
    use(cast) {
      // The names follow the order of the list: attack, defence, hit points.
      const [atk, def, hp] = [data.atk, data.def, data.maxHp].map(halfOf);
      enemy().atk += atk;
      enemy().def += def;
      enemy().maxHp += hp;
      // Raised together with the maximum, so the enemy really has the added hit points.
      enemy().hp += hp;
      tell(cast, `攻击力增加${atk}，防御力增加${def}，生命上限增加${hp}`);
    },
  },
  外神: {
    name: '超越宇宙',
    type: 'start',
    text: '战斗开始时使用，玩家获得不可直视状态，命中率降低70%，持续整场战斗。',
    use(cast) {
      put('不可直视');
      tell(cast, '你被附加了不可直视状态，命中率降低70%');
    },
  },
  克系神: {
    name: '高位压制',
    type: 'every',
    priority: 5,
    text: '战斗开始时和每回合结束时使用，玩家的攻速低于怪物，攻击力、防御力和生命上限不能超过怪物的初始属性，等级不能超过100级。',
    use(cast) {
      lookDown();
      // Level 120 becomes 100 and lower ones stay. As an 'every' skill it runs again after each
      // turn, which also catches levels gained during the battle.
      data.level = Math.min(data.level, 100);
      tell(cast, '你感受到一股沉重的压力');
    },
  },
};
