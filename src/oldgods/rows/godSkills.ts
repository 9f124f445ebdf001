/*
 * Supplies the moves of the Old Gods in battle: `check` decides whether a skill may be used, and
 * `use` carries it out by changing the player's record and the live enemy directly. The rows of
 * priority 10 check `always`, so they are what a god falls back on. Some rows prepare others: the
 * shield from 宇宙之源 becomes hit points in 时空乱流, and 末日降临 leaves an attack of 0, which meets the
 * condition of 灵魂操控.
 */
import { enemyName } from '../../battle/state';
import { getAtkSpd } from '../../character/race';
import { addObjSan, reduceObjMaxSan, reduceObjSan } from '../../character/vitals';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { always, chance, drainMaxHp, enemy, isBelow, lookDown, put, tell } from '../../monsters/casting';
import type { MonsterSkill, SkillCast } from '../../monsters/types';
import { ndx, verification } from '../checks';

/** Attack speed below which 深海重压 slows the player no further. */
const slowest = -5;
/** The boss uses 灵魂操控 whenever its attack is below this, and then has at least as much. */
const leastAtk = 1000;

/** Takes sanity if the player passes a check of scholarship, else maximum sanity. */
function whisper(cast: SkillCast): void {
  const points = ndx(1, 6);
  // Without scholarship this can't succeed, because the roll is at least 1; with 30 it succeeds on
  // 1 to 30. Each lost point of maximum sanity is a point of scholarship, so failures make later
  // checks easier.
  if (verification()) {
    tell(cast, `你降低了${points}点理智`);
    reduceObjSan(points);
  } else {
    tell(cast, `你获得了${points}点克苏鲁学识`);
    reduceObjMaxSan(points);
    addObjSan(0);
  }
}

/** Skills of the three Old Gods, three each. */
export const godSkills: Rows<MonsterSkill> = {
  众星归位: {
    type: 'berserk',
    priority: 99,
    text: '生命值低于20%时使用，再次压制玩家，攻击力和防御力翻倍，小于0时变为0，生命上限变为3倍，并恢复所有HP，只能使用一次。',
    check: () => isBelow(0.2) && !enemy().marks.zxgw,
    use(cast) {
      const god = enemy();
      god.marks.zxgw = 1;
      god.showName = `众星归位·${god.name}`;
      lookDown();
      // Doubling a negative value would lower it further, so -50 ends at 0 instead of -100.
      god.atk = Math.max(god.atk * 2, 0);
      god.def = Math.max(god.def * 2, 0);
      god.maxHp *= 3;
      god.hp = god.maxHp;
      tell(cast, '攻击和防御翻倍，生命上限变为3倍，并将血量回满。而你感受到了一股更沉重的压力');
    },
  },
  深海重压: {
    type: 'berserk',
    priority: 10,
    text: '其他技能没有触发时使用，玩家每失去1点理智，受到1倍攻击力的真实伤害，没有失去理智时为10倍；玩家的攻速高于-5时，攻速-1。',
    check: always,
    use(cast) {
      let slowed = '';
      if (getAtkSpd() > slowest) {
        data.atkSpd--;
        slowed = '，你的攻击速度减少了1点';
      }
      // With an attack of 200 and sanity 60 of 80 the harm is 200 * 20 = 4000; at full sanity it
      // is 200 * 10 = 2000.
      const harm = enemy().atk * (data.san < data.maxSan ? data.maxSan - data.san : 10);
      data.hp -= harm;
      tell(cast, `你的生命值减少了${harm}${slowed}`);
    },
  },
  克苏鲁的低语: {
    type: 'berserk',
    priority: 20,
    text: '10%概率使用，对玩家的克苏鲁学识进行一次检定。成功则玩家减少1D6点理智，失败则玩家减少1D6点理智上限。',
    check: () => chance(10),
    use: whisper,
  },

  时间乱流: {
    type: 'berserk',
    priority: 99,
    text: '有护盾时使用，将所有护盾变为生命上限和生命值。',
    check: () => enemy().shield > 0,
    use(cast) {
      const god = enemy();
      god.maxHp += god.shield;
      god.hp += god.shield;
      tell(cast, `生命值上限增加${god.shield}点，生命值增加${god.shield}点，并失去了所有护盾`);
      god.shield = 0;
    },
  },
  秩序主宰: {
    type: 'berserk',
    priority: 80,
    text: '生命值高于90%时使用，造成真实伤害，数值为怪物的攻击力、防御力和玩家已损失的生命值之和，怪物增加同样多的生命上限。',
    check: () => enemy().hp > enemy().maxHp * 0.9,
    use(cast) {
      const god = enemy();
      // Hit points above the maximum would make the lost part negative and reduce the harm.
      data.hp = Math.min(data.hp, data.maxHp);
      const harm = Math.max(god.atk, 0) + Math.max(god.def, 0) + (data.maxHp - data.hp);
      data.hp -= harm;
      // Only the maximum grows, so the god's share of hit points falls: 950 of 1000 becomes 950 of
      // 1700 after a harm of 700, and the check for 90% no longer passes.
      god.maxHp += harm;
      tell(cast, `生命值上限增加${harm}点，并对你造成了${harm}点真实伤害`);
    },
  },
  宇宙之源: {
    type: 'berserk',
    priority: 10,
    text: '其他技能没有触发时使用，生命上限变为当前生命值，减少的部分变为3倍的护盾，并按其10%增加防御力。',
    check: always,
    use(cast) {
      const god = enemy();
      // Taken before the maximum is overwritten. With 400 of 1000 hit points, 600 are lost: the
      // maximum becomes 400, the shield grows by 1800 and defence by 60.
      const lost = god.maxHp - god.hp;
      const def = Math.trunc(lost / 10);
      god.maxHp = god.hp;
      god.shield += 3 * lost;
      god.def += def;
      tell(cast, `生命值上限减少了${lost}点，并给自己增加了${3 * lost}点护盾，${def}点防御力`);
    },
  },

  意识同步: {
    type: 'berserk',
    priority: 10,
    text: '其他技能没有触发时使用，造成1倍攻击力的绝对真实伤害，并对玩家的克苏鲁学识进行一次检定，失败则玩家失魂，持续1回合。',
    check: always,
    use(cast) {
      const harm = enemy().atk;
      data.hp -= harm;
      const holdsOn = verification();
      if (!holdsOn) put('失魂');
      tell(cast, `对你造成了${harm}点绝对真实伤害${holdsOn ? '' : '，你的意识被影响，仿佛丢失了灵魂'}`);
    },
  },
  灵魂操控: {
    type: 'berserk',
    priority: 80,
    text: '攻击力低于1000时使用，否则有5%概率使用。攻击力至少变为1000，夺走玩家的攻击力，再翻倍，并恢复所有HP。',
    check: () => enemy().atk < leastAtk || chance(5),
    use(cast) {
      const god = enemy();
      // The order matters: an attack of 600 is first raised to 1000, then takes the player's 400,
      // and only then doubles to 2800.
      god.atk = Math.max(god.atk, leastAtk);
      if (data.atk > 0) {
        god.atk += data.atk;
        data.atk = 0;
      }
      god.atk *= 2;
      god.hp = god.maxHp;
      tell(cast, `攻击力变为${god.atk}，恢复所有生命值`);
    },
  },
  末日降临: {
    type: 'berserk',
    priority: 99,
    text: '攻击力高于玩家生命上限的10%时使用，玩家的生命上限降低，降低的数值为怪物的攻击力，并受到同样多的绝对真实伤害。怪物的生命上限至少变为攻击力的100倍，攻击力变为0。',
    check: () => enemy().atk > data.maxHp / 10,
    use({ name }) {
      const god = enemy();
      const { atk } = god;
      drainMaxHp(atk);
      data.hp -= atk;
      let grown = '';
      if (god.maxHp < atk * 100) {
        god.maxHp = atk * 100;
        grown = `，生命值上限变为${god.maxHp}`;
      }
      addBattleLog(
        `${enemyName()}使用了${name}${grown}。你的生命值上限减少${atk}点，并受到了${atk}点绝对真实伤害`,
      );
      // Last, because the drain, the harm and the new maximum all come from the attack before it
      // is spent.
      god.atk = 0;
    },
  },
};
