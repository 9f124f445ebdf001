/*
 * Boss behaviour as data: check decides whether a skill can be used now, and the effect comes
 * either from an amount in getNum with side effects in getStatus, or from a use method that does
 * everything itself. The rows keep no state of their own and change the shared player record and
 * the monster behind enemy(). Statuses are the memory between actions: one skill builds up a
 * count, another tests it, spends it and so restarts the build-up. Amounts drawn from a count must
 * be taken before it is cleared, so getNum has to run before getStatus.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatus, removeAllBuff, removeAllDebuff, removeStatus } from '../../battle/status';
import { getRandom } from '../../core/chance';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { takeOffBroken } from '../../items/wear';
import {
  always,
  blow,
  chance,
  count,
  drainMaxHp,
  enemy,
  holds,
  isBelow,
  oneIn,
  ownCount,
  piercing,
  put,
  putOnSelf,
  sometimes,
  tell,
  worldBossAddAttr,
} from '../casting';
import type { MonsterSkill, SkillCast } from '../types';

/**
 * These names double as status names on the boss, so a summoned treant is nothing more than a
 * status with turns left.
 */
const treants = ['铁木树人', '紫衫树人', '黑刺树人'];
/**
 * Adds up the turns of all three kinds: 5 of one and 3 of another give 8.
 */
const countTreants = () => treants.reduce((sum, treant) => sum + ownCount(treant), 0);
const dismissTreants = () => {
  for (const treant of treants) removeStatus(enemy(), treant);
};

/** Takes off the player's weapon and armour without durability; they stay in the bag. */
function breakEquipment(cast: SkillCast): void {
  for (const [slot, name] of [['weapon', '武器'] as const, ['armor', '护甲'] as const]) {
    const piece = data[slot];
    // An empty slot and a piece marked noWear are both passed over without a message.
    if (!piece || piece.noWear) continue;
    piece.endurance = 0;
    tell(cast, `你的${name}被破坏了`);
    takeOffBroken(piece, name);
  }
}

/** Skills of the five deity bosses, of the world bosses and of the creator. */
export const bossSkills: Rows<MonsterSkill> = {
  根系缠绕: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并使玩家被缠绕，持续4回合。',
    check: always,
    getNum: blow(1),
    // put acts on the player at once, so void drops its result; rows that return getStatus(...)
    // instead leave the attaching to the caller.
    getStatus: () => void put('缠绕'),
  },
  根系束缚: {
    type: 'berserk',
    priority: 99,
    text: '玩家的缠绕达到10回合时使用，清除缠绕，并束缚玩家，持续2回合。',
    check: () => count('缠绕') >= 10,
    use(cast) {
      // Clearing the count that 根系缠绕 built up keeps this check from holding again at the next
      // action.
      removeStatus(data, '缠绕');
      put('束缚', { num: 2 });
      tell(cast, '你被束缚了');
    },
  },
  寄生种子: {
    priority: 10,
    text: '1/5概率使用，造成0.5倍攻击力的伤害，并在玩家身上种下种子，持续10回合。',
    check: () => oneIn(5),
    getNum: blow(0.5),
    getStatus: () => void put('种子'),
  },
  种子爆发: {
    type: 'berserk',
    priority: 10,
    text: '玩家身上有种子时，有1/5概率使用，消耗种子，直接减少玩家2倍攻击力的HP，并造成放血效果，持续10回合。',
    // The seed is tested first, so the one-in-five roll is made only while the player carries one.
    check: () => holds('种子') && oneIn(5),
    use(cast) {
      put('放血', { num: 10 });
      removeStatus(data, '种子');
      // Taken straight from hp instead of going through getNum: with 300 attack the player loses
      // 600.
      const harm = enemy().atk * 2;
      data.hp -= harm;
      tell(cast, `对你造成${harm}伤害`);
    },
  },

  丛林守卫: {
    type: 'berserk',
    normalAtk: true,
    text: '代替普通攻击使用，随机召唤一种树人，持续5回合，玩家每次攻击后受到攻击力50%的伤害。',
    check: always,
    use(cast) {
      const treant = getRandom(treants)!;
      // The harm is fixed from the attack at the moment of summoning, rounded down: 301 attack
      // gives 150 a hit.
      putOnSelf(treant, { num: 5, returnHarm: Math.trunc(enemy().atk / 2) });
      tell(cast, `召唤出了${treant}`);
    },
  },
  生命摄取: {
    type: 'berserk',
    priority: 20,
    text: '有树人且生命值低于50%时，有1/5概率使用，牺牲所有树人，树人每剩余1回合，恢复0.5%的HP。',
    check: () => countTreants() > 0 && isBelow(0.5) && oneIn(5),
    use(cast) {
      // Must be worked out while the treants still stand. With 10000 maximum HP and 8 turns left
      // in total it is 10000 * 0.005 * 8 = 400.
      const healed = Math.trunc(enemy().maxHp * 0.005 * countTreants());
      dismissTreants();
      battleAddHp(enemy(), healed);
      tell(cast, `恢复了${healed}HP`);
    },
  },
  树人自爆: {
    priority: 20,
    text: '有树人且生命值低于30%时，有1/5概率使用，牺牲所有树人，树人每剩余1回合，造成0.5倍攻击力的伤害。',
    check: () => countTreants() > 0 && isBelow(0.3) && oneIn(5),
    getNum: () => enemy().atk * countTreants() * 0.5,
    // Dismissal waits until getNum has counted the turns; done earlier, the blow would be zero.
    getStatus: () => void dismissTreants(),
  },

  山岭之力: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并附加山岭状态，持续2回合；10%概率改为眩晕玩家1回合，清除山岭，并增加100攻击力，山岭每有1回合，概率增加10%。',
    check: always,
    getNum: blow(1),
    getStatus() {
      // The odds feed on earlier failures: a failed roll adds 山岭, and 3 turns of it make the next
      // chance 40%. A success clears it, which brings the chance back to 10%.
      if (!chance(10 + 10 * count('山岭'))) return void put('山岭');
      removeStatus(data, '山岭');
      put('眩晕');
      enemy().atk += 100;
    },
  },
  山岭爆发: {
    priority: 99,
    text: '玩家的山岭达到7回合时使用，清除山岭，造成3倍攻击力的伤害。',
    check: () => count('山岭') >= 7,
    getNum: blow(3),
    getStatus: () => void removeStatus(data, '山岭'),
  },
  巨石阵: {
    type: 'berserk',
    priority: 10,
    text: '玩家有山岭状态时，有1/5概率使用，清除山岭，并封印玩家，持续回合数为山岭的2倍。',
    check: () => count('山岭') > 0 && oneIn(5),
    use(cast) {
      // The length is read before the status goes: 3 turns of 山岭 become 6 turns of 封印, while the
      // reverse order would give 0.
      put('封印', { num: 2 * count('山岭') });
      removeStatus(data, '山岭');
      tell(cast, '你被封印了');
    },
  },

  地突刺: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，获得大地状态，持续3回合，并造成流血效果，每回合造成500点伤害，持续3回合；流血达到10回合时，再造成放血效果，持续3回合。',
    check: always,
    getNum: blow(1),
    getStatus() {
      putOnSelf('大地');
      put('流血', { harm: 500 });
      // Counted after the new 流血 is on, so this hit's own turns help to reach 10. 流血 is not
      // cleared, and the condition can hold again at the next hit.
      if (count('流血') >= 10) put('放血');
    },
  },
  大地铠甲: {
    type: 'berserk',
    priority: 99,
    text: '大地状态达到10回合时使用，清除大地，增加100防御力。',
    check: () => ownCount('大地') >= 10,
    use(cast) {
      enemy().def += 100;
      removeStatus(enemy(), '大地');
      tell(cast, '增加了100防御力');
    },
  },
  遁地: {
    type: 'berserk',
    priority: 20,
    text: '生命值低于50%且玩家没有丢失目标时，有30%概率使用，使玩家丢失目标，命中率降低100%，直到地脉融合。',
    check: () => isBelow(0.5) && !holds('丢失目标') && chance(30),
    use(cast) {
      // 99 turns stand for "until 地脉融合", which removes the status long before it could run out.
      put('丢失目标', { num: 99 });
      tell(cast, '遁入大地中');
    },
  },
  地脉融合: {
    type: 'recover',
    priority: 99,
    text: '玩家丢失目标时使用，清除丢失目标状态，恢复20%的HP。',
    // This check has a side effect: it uses up the status, so a second call returns false. It
    // should be asked only when a true answer leads straight to the heal.
    check() {
      if (!holds('丢失目标')) return false;
      removeStatus(data, '丢失目标');
      return true;
    },
    getNum: () => Math.trunc(enemy().maxHp * 0.2),
  },

  生命剥削: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力加玩家生命上限0.1%的伤害，并附加1层生命剥削，每层再增加玩家生命上限0.1%的伤害。',
    check: always,
    // The + 1 makes the first hit count without any layer. With 20000 maximum HP, 4 layers add
    // 20000 * 0.001 * 5 = 100 to the attack; the layer from this hit counts from the next one on.
    getNum: () => enemy().atk + Math.trunc(data.maxHp * 0.001 * (count('生命剥削') + 1)),
    getStatus: () => void put('生命剥削'),
  },
  生命解放: {
    type: 'berserk',
    priority: 99,
    text: '生命值不高于70%时使用，每损失200点HP，增加1点攻击力，生命上限降为当前HP，并获得1层生命积累。',
    check: () => enemy().hp <= enemy().maxHp * 0.7,
    use(cast) {
      const monster = enemy();
      // Needs the old maximum, so it comes before maxHp is lowered. At 6900 of 10000 HP the gain
      // is trunc(3100 / 200) = 15. Afterwards hp equals maxHp, and the boss must lose another 30%
      // before the check holds again.
      const gain = Math.trunc((monster.maxHp - monster.hp) / 200);
      monster.atk += gain;
      monster.maxHp = monster.hp;
      putOnSelf('生命积累');
      tell(cast, `增加了${gain}攻击力`);
    },
  },
  生命转移: {
    priority: 10,
    text: '10%概率使用，造成1倍攻击力的伤害，减少玩家相当于生命之神攻击力30%的生命上限，每层生命积累再增加10%，每层生命之种再增加1倍；恢复减少量20倍的HP，并获得1层生命之种，每层生命积累再多1层。',
    check: () => chance(10),
    getNum: blow(1),
    getStatus(cast) {
      const gathered = ownCount('生命积累');
      // With 1000 attack, 2 layers of 生命积累 and 1 of 生命之种 this is trunc(1000 * 0.5) * 2 = 1000, and
      // the heal is 20000. The new 生命之种 is added last and so doesn't enlarge its own cast.
      const drained = Math.trunc(enemy().atk * (0.3 + 0.1 * gathered)) * (ownCount('生命之种') + 1);
      drainMaxHp(drained);
      battleAddHp(enemy(), 20 * drained);
      tell(cast, `恢复${20 * drained}的生命值，你的生命值上限减少了${drained}`);
      putOnSelf('生命之种', { num: 1 + gathered });
    },
  },

  世界之力: {
    normalAtk: true,
    text: '代替普通攻击使用，造成1倍攻击力的伤害，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: always,
    getNum: blow(1),
    getStatus: () => void worldBossAddAttr(),
  },
  蹦跶: {
    priority: 10,
    text: '1/3概率使用，造成1.5倍攻击力的伤害，10%概率造成眩晕效果，持续1回合，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(3),
    getNum: blow(1.5),
    getStatus(cast) {
      worldBossAddAttr();
      // sometimes builds a status function, which is called here by hand because the attribute
      // gain has to happen whatever the roll gives.
      return sometimes(10, '眩晕')(cast);
    },
  },
  岩浆爆: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，并造成燃烧效果，每回合造成攻击力50%的伤害，持续3回合，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus(cast) {
      // The burn is set before the attack rises, so 1000 attack gives 500 a turn, unaffected by
      // this cast's own gain.
      put('燃烧', { harm: Math.trunc(enemy().atk * 0.5) });
      worldBossAddAttr();
      tell(cast, '你获得了燃烧状态');
    },
  },
  水融合: {
    type: 'recover',
    priority: 10,
    text: '10%概率使用，恢复2倍攻击力的HP。',
    // For a recover skill the result of blow(2) is the amount healed, not damage.
    check: () => chance(10),
    getNum: blow(2),
  },
  压制: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，使玩家的攻击力和防御力降低10%，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus(cast) {
      // Repeated casts compound on the reduced value: 100 becomes 90, then 81.
      data.atk = Math.trunc(data.atk * 0.9);
      data.def = Math.trunc(data.def * 0.9);
      tell(cast, '你攻击力和防御力减少了10%');
      worldBossAddAttr();
    },
  },
  重爪撕裂: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，玩家生命值低于50%时，造成放血效果，持续3回合，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus() {
      worldBossAddAttr();
      // At half HP or more nothing is returned, and no status follows.
      if (data.hp < data.maxHp * 0.5) return getStatus('放血');
    },
  },
  大裂解术: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，破坏玩家穿戴的武器和护甲，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus(cast) {
      worldBossAddAttr();
      breakEquipment(cast);
    },
  },
  天之剑: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力加玩家已损失HP50%的伤害，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    // Hurts more the weaker the player is: 200 attack against a player at 400 of 1000 HP gives 400
    // + 300 = 700.
    getNum: () => enemy().atk * 2 + Math.trunc((data.maxHp - data.hp) * 0.5),
    getStatus: () => void worldBossAddAttr(),
  },
  圣光净化: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，清除玩家的增益状态和自身的负面状态，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus(cast) {
      worldBossAddAttr();
      removeAllBuff(data);
      removeAllDebuff(enemy());
      tell(cast, '');
    },
  },
  力量吞噬: {
    priority: 10,
    text: '1/5概率使用，造成2倍攻击力的伤害，攻击力提高玩家的自身攻击力，再提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    getNum: blow(2),
    getStatus(cast) {
      // The player's attack is added before the percentage gain, so that gain is taken from the
      // larger sum.
      enemy().atk += data.atk;
      worldBossAddAttr();
      tell(cast, `攻击力提高了${data.atk}`);
    },
  },
  灵魂收割: {
    priority: 10,
    text: '1/5概率使用，造成1倍攻击力加玩家生命上限10%的伤害，无视防御，并提高自身10%攻击力和5%防御力，最少各提高10点。',
    check: () => oneIn(5),
    // piercing(1) returns a function, hence the second pair of brackets; the share of maximum HP
    // is added on top.
    getNum: () => piercing(1)() + Math.trunc(data.maxHp * 0.1),
    getStatus: () => void worldBossAddAttr(),
  },

  仁慈: {
    type: 'berserk',
    text: '每次行动都会使用，直接减少玩家相当于生命上限5%的HP，并获得1层愤怒，每层愤怒再多减少5%。',
    check: always,
    use(cast) {
      // Uses the layers from before this action: 1000 maximum HP and 2 layers cost 1000 * 0.05 * 3
      // = 150, and the next use costs 200.
      const lost = Math.trunc(data.maxHp * 0.05 * (ownCount('愤怒') + 1));
      data.hp -= lost;
      putOnSelf('愤怒');
      tell(cast, `你的生命值减少了${lost}`);
    },
  },
};
