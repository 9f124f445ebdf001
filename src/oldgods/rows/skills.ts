/*
 * Gives the creatures of the Old Gods their skills. Attacks answer their damage in `getNum` and a
 * lasting effect in `getStatus`, while rows of type berserk act on both sides through `use`. Some
 * `getStatus` methods also do work of their own, such as draining attack, and answer null when no
 * status is left to hand over. Checks against scholarship or sanity tie the fight to the player's
 * state of mind, and marks on the enemy keep a skill to one use.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { getStatus, removeStatus } from '../../battle/status';
import { reduceObjSan } from '../../character/vitals';
import { randomNum } from '../../core/chance';
import { addBattleLog } from '../../core/messages';
import { data } from '../../core/record';
import { type Rows, terrainElements } from '../../core/tables';
import { die } from '../../death/death';
import {
  always,
  blow,
  chance,
  count,
  drainMaxHp,
  enemy,
  holds,
  isBelow,
  ownCount,
  put,
  putOnSelf,
  sometimes,
  tell,
} from '../../monsters/casting';
import type { MonsterSkill } from '../../monsters/types';
import { terrainHere } from '../../world/grid';
import { getCthulhuScholarship, ndx, verification } from '../checks';

/**
 * Reads the enemy's attack at the time of the call, so earlier gains count. Fractions are cut off:
 * 0.3 of 155 is 46.
 */
const share = (rate: number) => Math.trunc(enemy().atk * rate);
/** Reward dice that the player's scholarship gives him in checks. */
const insight = () => Math.trunc(getCthulhuScholarship() / 10);

const maxVines = 5;
/** Turns after which 制造旧日 takes effect. */
const makingTurns = 10;

function burrow(): void {
  // The new layer goes on first, so it already counts in the cut below. Each hit cuts what the
  // last one left: from 10,000 the maximum falls to 9900, then by 2% to 9702, then by 3% to 9410.
  put('寄生虫', { harm: share(0.3) });
  // The limit of 1 keeps the maximum from going below zero beyond 100 layers.
  const eaten = Math.min(count('寄生虫') * 0.01, 1);
  data.maxHp = Math.trunc(data.maxHp * (1 - eaten));
  data.hp = Math.min(data.hp, data.maxHp);
}

function pray(): void {
  const monster = enemy();
  // Set before the check, so that a prayer without an answer also uses up the only try.
  monster.marks.berserk = 1;
  // The roll never exceeds 100, so a monster with an attack of 100 or more is always answered.
  if (!verification({ attr: monster.atk, isSecret: true })) {
    monster.atk = share(1.5);
    addBattleLog(`${enemyName()}使用了祈祷之语，虽然没有获得回应，但是依旧陷入了亢奋中，攻击提高50%。`);
    return;
  }
  putOnSelf('邪恶赐福', { num: 3, addHp: Math.trunc(monster.maxHp * 0.3) });
  monster.atk *= 2;
  const points = ndx(3, 6);
  addBattleLog(
    `${enemyName()}使用了祈祷之语，获得了未知存在的回应，攻击翻倍，并获得邪恶赐福。你听见了未知的低语，理智减少${points}`,
  );
  reduceObjSan(points);
}

/** Adds a layer of 制造旧日; the tenth costs the player sanity and hit points. */
function makeTheOld(): void {
  putOnSelf('制造旧日');
  if (ownCount('制造旧日') < makingTurns) return;
  // Clears all layers, so the count starts anew and the creature can be made again ten uses later.
  removeStatus(enemy(), '制造旧日');
  const points = ndx(1, 100);
  addBattleLog(
    `${enemyName()}制造出了无法描述的生物，你的理智减少了${points}，该生物对你造成了${100 * points}伤害`,
  );
  data.hp -= 100 * points;
  reduceObjSan(points);
}

function swapBodies(): void {
  enemy().marks.thst = 1;
  // With sanity 60 the target is 12. Scholarship 25 gives 2 reward dice, so the lowest of three
  // rolls must be 12 or less to save the player.
  if (verification({ attr: data.san, diff: 5, dice: insight(), isSecret: true })) {
    addBattleLog(`${enemyName()}试图和你互换身体，但是你强大的意志使你免疫了本次控制`);
    return;
  }
  addBattleLog(`${enemyName()}和你互换了身体，你死亡了`);
  die(`${enemyName()}杀死了你`);
}

/** Skills of the creatures that serve the Old Gods. 利爪 isn't here: `fillTables` copies it from 撕咬. */
export const creatureSkills: Rows<MonsterSkill> = {
  痊愈: {
    type: 'recover',
    priority: 99,
    text: '以怪物的攻击力检定成功，且玩家的克苏鲁学识检定失败时使用，恢复10倍攻击力的HP。',
    // The player's check is rolled only if the monster's succeeds. From an attack of 100 the first
    // always does, and then scholarship alone decides: with 30 the monster may heal in 70% of
    // cases. Both are secret, so the log doesn't show rolls for a skill that isn't used.
    check: () => verification({ attr: enemy().atk, isSecret: true }) && !verification({ isSecret: true }),
    getNum: blow(10),
  },
  祈祷之语: {
    type: 'berserk',
    priority: 99,
    text: '生命值低于50%时使用，以怪物的攻击力检定。成功则攻击力翻倍，每回合恢复30%的HP，持续3回合，玩家减少3D6点理智；失败则攻击力提高50%。只能使用一次。',
    check: () => isBelow(0.5) && !enemy().marks.berserk,
    use: pray,
  },
  水行强袭: {
    priority: 99,
    text: '所在的地形有水源时使用，造成2倍攻击力的伤害，10%概率使玩家反应不及，持续1回合。',
    // Asks only whether the terrain lists water, not how much; a terrain without a row counts as
    // dry.
    check: () => '水源' in (terrainElements.get(terrainHere())?.elements ?? {}),
    getNum: blow(2),
    getStatus: sometimes(10, '反应不及'),
  },
  毒爆: {
    priority: 99,
    text: '玩家中了蛇毒时使用，造成2倍攻击力的伤害。',
    check: () => holds('蛇毒'),
    getNum: blow(2),
  },
  噬咬: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，30%概率造成蛇毒效果，每回合造成攻击力100%的伤害，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus: sometimes(30, '蛇毒', () => ({ harm: enemy().atk })),
  },
  喷吐: {
    priority: 10,
    text: '20%概率使用，造成1倍攻击力的伤害，玩家的防御力降低，降低的数值为怪物攻击力的20%，并造成中毒效果，每回合造成攻击力50%的伤害，持续10回合。',
    check: () => chance(20),
    getNum: blow(1),
    // The loss of defence happens here, outside the status, so it doesn't end with the poison and
    // adds up over several uses. The call inside reaches the imported function, not this method.
    // An attack of 500 takes 100 defence and poisons for 250 a turn.
    getStatus() {
      data.def -= share(0.2);
      return getStatus('中毒', { harm: share(0.5), num: 10 });
    },
  },
  疯狂撕咬: {
    priority: 99,
    text: '生命值低于30%时使用，造成2倍攻击力的伤害，20%概率使玩家僵直，持续1回合。',
    check: () => isBelow(0.3),
    getNum: blow(2),
    getStatus: sometimes(20, '僵直'),
  },
  钻地突袭: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并附加1层寄生虫，每回合造成攻击力30%的伤害，无法清除；每次都使玩家的生命上限再降低，每层寄生虫1%。10%概率使玩家反应不及，持续1回合。',
    check: always,
    getNum: blow(1),
    getStatus(cast) {
      burrow();
      return sometimes(10, '反应不及')(cast);
    },
  },
  适应: {
    type: 'berserk',
    priority: 10,
    text: '10%概率使用，剩余生命值每有1%，防御力增加1。',
    check: () => chance(10),
    use(cast) {
      // A whole percentage: 7550 of 10,000 hit points give 75. A healthy monster thus gains more
      // than a wounded one.
      const gain = Math.trunc((enemy().hp / enemy().maxHp) * 100);
      enemy().def += gain;
      tell(cast, `防御力增加了${gain}`);
    },
  },
  制造旧日: {
    type: 'berserk',
    normalAtk: true,
    text: '代替普通攻击使用，获得1层制造旧日。达到10层时清除，制造出无法描述的生物，玩家减少1D100点理智，每点理智再受到100点伤害。',
    check: always,
    use: makeTheOld,
  },
  践踏: {
    priority: 10,
    text: '20%概率使用，造成3倍攻击力的伤害，10%概率造成眩晕效果，持续1回合。',
    check: () => chance(20),
    getNum: blow(3),
    getStatus: sometimes(10, '眩晕'),
  },
  双重利爪: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1到2倍攻击力的伤害。',
    check: always,
    getNum: () => randomNum(enemy().atk, enemy().atk * 2),
  },
  替换身体: {
    type: 'berserk',
    priority: 99,
    text: '1%概率使用，对玩家的理智进行一次极难检定，克苏鲁学识每有10点增加1个奖励骰。失败则和玩家互换身体，玩家死亡。只能使用一次。',
    check: () => !enemy().marks.thst && chance(1),
    use: swapBodies,
  },
  缠绕: {
    priority: 10,
    text: '玩家没有被束缚时，有20%概率使用，造成1倍攻击力的伤害，并造成束缚效果，持续1到3回合。',
    check: () => !holds('束缚') && chance(20),
    getNum: blow(1),
    getStatus: () => getStatus('束缚', { num: randomNum(1, 3) }),
  },
  撕扯: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并造成放血效果，治疗效果降低75%，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus: () => getStatus('放血'),
  },
  纠缠: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，30%概率附加1层纠缠，每层使每回合的伤害增加攻击力的50%，持续整场战斗，最多5层。',
    check: always,
    getNum: blow(1),
    getStatus() {
      const vines = count('纠缠');
      // The harm is that of all layers together, not of the new one. With an attack of 200 and 2
      // layers present, the third sets it to 1.5 * 200 = 300; the fifth and last sets it to 500.
      if (vines < maxVines && chance(30)) put('纠缠', { harm: share(0.5 * (vines + 1)) });
      return null;
    },
  },
  粘液之爪: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并造成腐蚀效果，每回合造成攻击力50%的伤害，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus: () => getStatus('腐蚀', { harm: share(0.5) }),
  },
  舌笞: {
    priority: 10,
    text: '15%概率使用，造成1倍攻击力的伤害，并吸收玩家5D6点攻击力。',
    check: () => chance(15),
    getNum: blow(1),
    getStatus() {
      const drawn = ndx(5, 6);
      data.atk -= drawn;
      enemy().atk += drawn;
      addBattleLog(`${enemyName()}吸收了你${drawn}点攻击力`);
      // The attack points have already changed hands, so there is no status to hand over.
      return null;
    },
  },
  群星闪耀: {
    priority: 10,
    text: '10%概率使用，造成2到3倍攻击力的伤害。',
    check: () => chance(10),
    getNum: () => randomNum(enemy().atk * 2, enemy().atk * 3),
  },
  血肉融合: {
    type: 'berserk',
    priority: 10,
    text: '5%概率使用，玩家的生命上限降低2D6*100，怪物恢复HP，恢复的数值为降低的生命上限乘以3D6。',
    check: () => chance(5),
    use(cast) {
      // Between 200 and 1200, which the second roll multiplies by 3 to 18. The message tells what
      // `battleAddHp` answers, not the rolled product.
      const taken = ndx(2, 6) * 100;
      drainMaxHp(taken);
      const healed = battleAddHp(enemy(), taken * ndx(3, 6));
      tell(cast, `恢复了${healed}生命值，你的生命上限减少${taken}`);
    },
  },
  星空低语: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1.5倍攻击力的伤害，并对玩家的理智进行一次检定，克苏鲁学识每有10点增加1个奖励骰。失败则玩家减少1D6点理智。',
    check: always,
    getNum: () => share(1.5),
    getStatus() {
      // An ordinary check, so the target is the full sanity and not a fifth as in `swapBodies`.
      // Sanity 60 and scholarship 20 mean that the lowest of three rolls must be 60 or less.
      if (verification({ attr: data.san, dice: insight(), isSecret: true })) return null;
      const points = ndx(1, 6);
      addBattleLog(`${enemyName()}的低语让你无法承受，你的理智减少了${points}`);
      reduceObjSan(points);
      return null;
    },
  },
  触须之口: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1点到3倍攻击力的伤害。',
    check: always,
    getNum: () => randomNum(1, enemy().atk * 3),
  },
  闪烁: {
    type: 'berserk',
    priority: 10,
    text: '没有闪烁状态时，有20%概率使用，每回合恢复10%的HP，持续整场战斗。',
    check: () => !ownCount('闪烁') && chance(20),
    use(cast) {
      // The amount is fixed now as a tenth of the present maximum; a maximum that changes later
      // doesn't alter it.
      putOnSelf('闪烁', { addHp: Math.trunc(enemy().maxHp * 0.1) });
      tell(cast, '');
    },
  },
  星光: {
    priority: 10,
    text: '20%概率使用，造成2倍攻击力的伤害，并使玩家目盲，命中率降低30%，持续3回合。',
    check: () => chance(20),
    getNum: blow(2),
    getStatus: () => getStatus('目盲'),
  },
};
