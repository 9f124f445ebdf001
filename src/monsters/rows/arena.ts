/*
 * Builds the table of arena bosses, in which each row mixes plain numbers with small functions
 * that the battle calls. These functions hold no state of their own: they read and change the
 * player in `data` and the foe from `enemy()`, so they need a running battle. `check` decides on a
 * skill, `getNum` gives its amount, and `getStatus` or `use` carries out the rest. What must last
 * from one cast to the next is kept as layers of a status, or in the enemy's `marks` and
 * `oldAttrs`.
 */
import { battleAddHp } from '../../battle/damage';
import { getStatus, removeStatus } from '../../battle/status';
import { drop } from '../../core/builders';
import { getRandom } from '../../core/chance';
import { data } from '../../core/record';
import { getCthulhuScholarship, verification } from '../../oldgods/checks';
import {
  always,
  blow,
  chance,
  count,
  drainMaxHp,
  enemy,
  holds,
  ownCount,
  piercing,
  put,
  putOnSelf,
  tell,
} from '../casting';
import type { MonsterRow, SkillCast } from '../types';

/**
 * The shared values come first and `own` last, so a row can override any of them.
 */
const boss = (own: MonsterRow): MonsterRow => ({
  type: '神话',
  level: 100,
  noOneKill: true,
  noTouqie: true,
  ...own,
});

/** Lowers the player's defence; what it doesn't cover is taken off the maximum hit points. */
function corrode(cast: SkillCast): void {
  // 12 layers make 120 acid. Against a defence of 50 that leaves 0 defence, and the other 70 come
  // off the maximum hit points.
  const acid = count('粘液') * 10;
  if (data.def >= acid) {
    data.def -= acid;
    tell(cast, `你的防御力降低了${acid}`);
  } else {
    const rest = acid - data.def;
    data.def = 0;
    drainMaxHp(rest);
    tell(cast, `你的防御力变为了0，并降低了${rest}生命上限`);
  }
  // Both branches spend the layers, so the skill's check needs ten new ones before it can pass
  // again.
  removeStatus(data, '粘液');
}

/**
 * Serves both as the cap in `gatherDust` and as the threshold from which `passTime` ages the
 * player.
 */
const mostDust = 100;

/** Adds layers of time dust; each raises the boss by a share of the attributes that it had before the first. */
function gatherDust(cast: SkillCast, most = 3): void {
  // With 98 layers held and 3 wanted, only 2 are added; at the cap nothing happens, not even a log
  // line.
  const layers = Math.min(most, mostDust - ownCount('时间尘埃'));
  if (layers <= 0) return;
  const god = enemy();
  // Stored once per enemy, so layers add up evenly instead of compounding: from 1000 attack each
  // layer gives 20, however many came before. Negative values count as 0, or a layer would weaken
  // the boss.
  god.oldAttrs.sjzsAttr ??= { maxHp: god.maxHp, atk: Math.max(god.atk, 0), def: Math.max(god.def, 0) };
  const { maxHp = 0, atk = 0, def = 0 } = god.oldAttrs.sjzsAttr;
  const life = Math.trunc(maxHp * 0.03 * layers);
  god.maxHp += life;
  battleAddHp(god, life);
  god.atk += Math.trunc(atk * 0.02 * layers);
  god.def += Math.trunc(def * 0.02 * layers);
  tell(cast, `给自己附加了${layers}层时间尘埃`);
  putOnSelf('时间尘埃', { num: layers });
}

/**
 * The order matters: a layer gained here can complete the hundred and age the player in the same
 * attack, while a time stop returns early and so spares him the ageing.
 */
function passTime(cast: SkillCast) {
  if (ownCount('时间尘埃') < mostDust && chance(15)) gatherDust(cast, 1);
  if (chance(20)) {
    tell(cast, '你被附加了时间停止状态');
    return getStatus('时间停止');
  }
  if (ownCount('时间尘埃') >= mostDust) {
    tell(cast, '你被附加了衰老效果');
    // Works on the current values, so repeated ageing compounds: 1000 becomes 950, then 902.
    for (const attr of ['maxHp', 'atk', 'def'] as const) data[attr] = Math.trunc(data[attr] * 0.95);
    data.hp = Math.min(data.hp, data.maxHp);
  }
  return null;
}

/** The magician's four endings. */
const endings: ((cast: SkillCast) => void)[] = [
  (cast) => {
    put('悲剧', { harm: Math.trunc(data.maxHp * 0.05) });
    tell(cast, '触发了悲剧效果，给你附加了悲剧状态');
  },
  (cast) => {
    // With 50000 hit points lost, the boss is due 5000 and gains 50 attack. The gain follows this
    // computed tenth, not the amount that `battleAddHp` reports.
    const tenth = Math.trunc((enemy().maxHp - enemy().hp) * 0.1);
    const gain = Math.trunc(tenth * 0.01);
    enemy().atk += gain;
    tell(cast, `触发了戏谑效果，恢复了${battleAddHp(enemy(), tenth)}生命值，增加了${gain}攻击力`);
  },
  (cast) => {
    // Must be taken before the next line lowers the maximum, or it would be 0. An unhurt player
    // loses nothing.
    const taken = data.maxHp - data.hp;
    data.maxHp = data.hp;
    enemy().maxHp += taken;
    tell(cast, `触发了欢喜效果，生命值上限增加${taken}，并将你的生命值上限变为和当前生命值相等`);
  },
  (cast) => {
    if (verification()) {
      const healed = battleAddHp(data, getCthulhuScholarship() * 100);
      tell(cast, `触发了破灭效果，但你通过了检定，生命值恢复${healed}`);
    } else {
      // Has no lower limit, so defence can fall below 0; `piercing` and `getOffer` count such a
      // value as 0.
      data.def -= data.maxSan;
      tell(cast, `触发了破灭效果，你没通过检定，防御力降低了${data.maxSan}`);
    }
  },
];

const onlyHere = '(仅用于本次战斗中的金钱判定)';

/** How much attack and defence the boss can buy from the player: a share as large as that of his hit points. */
function getOffer() {
  // At 600 of 1000 hit points, 500 attack and 200 defence give an offer of 300 and 120, priced at
  // 42000.
  const share = data.hp / data.maxHp;
  const atk = Math.max(Math.trunc(data.atk * share), 0);
  const def = Math.max(Math.trunc(data.def * share), 0);
  return { atk, def, price: (atk + def) * 100 };
}

/**
 * Adds to a tally on the enemy, which `getMoneyBlow` counts as the player's money; `data.gold`
 * itself stays unchanged.
 */
function payPlayer(money: number): void {
  enemy().marks.addPlayerGold = (enemy().marks.addPlayerGold ?? 0) + money;
}

/**
 * The offer is fixed before anything changes, since it depends on the very attributes that are
 * taken here.
 */
function buyOut(cast: SkillCast): void {
  const { atk, def, price } = getOffer();
  payPlayer(price);
  data.atk -= atk;
  data.def -= def;
  enemy().atk += atk;
  enemy().def += def;
  data.maxHp = data.hp;
  tell(
    cast,
    `你的攻击力降低${atk}，防御力降低${def}，获得了${price}金钱${onlyHere}。你的生命上限变为和生命值完全一致了`,
  );
}

function takeRisk(cast: SkillCast): void {
  // Three layers give 60%. On a failure the player keeps his attributes and is still credited with
  // that share: 25200 of a price of 42000.
  const rate = ownCount('财阀扩张') * 20;
  if (chance(rate)) {
    tell(cast, `成功率${rate}%，判定成功，触发【强制收购】技能`);
    buyOut({ ...cast, name: '强制收购' });
  } else {
    const price = (getOffer().price / 100) * rate;
    payPlayer(price);
    tell({ ...cast, name: '【激进策略】' }, `成功率${rate}%，判定失败，你获得了${price}金钱${onlyHere}`);
  }
  removeStatus(enemy(), '财阀扩张');
}

/** The less money the player has, the harder money hits. */
function getMoneyBlow(): number {
  // At level 100 with two layers of 财富 the offer is 1200000; a player who holds 400000 takes
  // triple the attack. Holdings count as 1 at least, which keeps the division valid.
  const offer = data.level ** 3 * (1 + 0.1 * ownCount('财富'));
  const held = Math.max(data.gold + (enemy().marks.addPlayerGold ?? 0), 1);
  return Math.trunc(enemy().atk * (offer > held ? 1 + (offer - held) / held : 1));
}

/** Bosses that players designed; they are fought on the stage alone. */
export const arenaBosses: Record<string, MonsterRow> = {
  永恒史莱姆: boss({
    hp: 200000,
    atk: 1000,
    def: 300,
    atkSpd: 2,
    tags: ['魔物', '史莱姆'],
    items: [drop('永恒粘液')],
    text: '每次被打碎都会重新聚拢，越分裂越粘人',
    skills: [
      {
        name: '分裂',
        type: 'berserk',
        priority: 99,
        text: '生命值不高于50%时使用，攻击力、防御力和生命上限减半，恢复所有HP，并获得1层分裂。',
        check: () => enemy().hp <= enemy().maxHp / 2,
        use(cast) {
          const slime = enemy();
          for (const attr of ['maxHp', 'atk', 'def'] as const) slime[attr] = Math.trunc(slime[attr] / 2);
          // Has to follow the loop, as it fills up to the halved maximum. The check then fails
          // until the slime has lost half of that as well.
          slime.hp = slime.maxHp;
          putOnSelf('分裂');
          tell(cast, '攻击、防御和生命上限减半，血量回满');
        },
      },
      {
        name: '强酸刑罚',
        priority: 10,
        text: '玩家的粘液达到10层时，有20%概率使用，造成3倍攻击力的伤害，清除所有粘液，每层降低玩家10点防御力，防御力不足时降低生命上限。',
        check: () => count('粘液') >= 10 && chance(20),
        getNum: blow(3),
        // `corrode` does all the work, and `void` makes plain that no status is handed back.
        getStatus: (cast) => void corrode(cast),
      },
      {
        name: '粘濡地牢',
        normalAtk: true,
        text: '代替普通攻击使用，造成1倍攻击力的伤害，无视防御，并附加2层粘液，每层分裂再多2层；有分裂时，每层分裂最多再连击1次。',
        check: always,
        getNum: piercing(1),
        // Two splits give 6 layers of 粘液. A 被连击 that the player still has is left as it is, not
        // topped up.
        getStatus() {
          const splits = ownCount('分裂');
          if (splits && !holds('被连击')) put('被连击', { num: splits });
          return getStatus('粘液', { num: (splits + 1) * 2 });
        },
      },
    ],
  }),
  星辰之神: boss({
    hp: 300000,
    atk: 1200,
    def: 100,
    tags: ['神'],
    items: [drop('星辰之核')],
    text: '星光越聚越亮，直到落下的那一刻',
    skills: [
      {
        name: '星辰威压',
        type: 'start',
        text: '战斗开始时使用，玩家获得重压状态，攻速-1，命中率降低30%，治疗效果降低30%，持续整场战斗，无法清除。',
        use(cast) {
          put('重压');
          tell(cast, '你被附加了重压状态。');
        },
      },
      {
        name: '极光',
        type: 'berserk',
        priority: 99,
        text: '生命值不高于70%且没有极光状态时使用，获得极光状态，攻速+2。',
        check: () => enemy().hp <= enemy().maxHp * 0.7 && !ownCount('极光'),
        use(cast) {
          putOnSelf('极光');
          tell(cast, '获得了极光状态，攻速+2。');
        },
      },
      {
        name: '极星凝聚',
        priority: 99,
        text: '星辰达到10层时使用，造成相当于玩家生命上限的伤害，清除极光和星辰，并获得星光状态，每回合恢复10%的HP，持续10回合。',
        check: () => ownCount('星辰') >= 10,
        getNum: () => data.maxHp,
        getStatus() {
          // Losing 极光 also blocks 集星, until the boss gains 极光 anew.
          removeStatus(enemy(), '极光');
          removeStatus(enemy(), '星辰');
          putOnSelf('星光', { addHp: Math.trunc(enemy().maxHp * 0.1), num: 10 });
          return null;
        },
      },
      {
        name: '集星',
        priority: 99,
        text: '有极光状态时使用，造成0.8倍攻击力的伤害，获得1层星辰，玩家的生命上限增加2000。',
        check: () => ownCount('极光') > 0,
        getNum: () => Math.trunc(enemy().atk * 0.8),
        getStatus() {
          putOnSelf('星辰');
          // This also feeds 极星凝聚, whose amount is the player's maximum: ten casts add 20000 to it.
          data.maxHp += 2000;
          return null;
        },
      },
    ],
  }),
  时间之神: boss({
    hp: 1000000,
    atk: 1000,
    def: 1000,
    tags: ['神'],
    items: [drop('时间残片')],
    text: '它不急，时间总站在它那一边',
    skills: [
      {
        name: '回忆',
        type: 'recover',
        priority: 99,
        text: '生命值不高于30%时使用，获得3层时间尘埃，恢复所有HP，只能使用一次。时间尘埃每层增加3%生命上限、2%攻击力和2%防御力，最多100层。',
        // This check has effects: when it passes, it has already gathered the dust and set the
        // mark that bars a second use. `getNum` therefore heals by the raised maximum.
        check(cast) {
          const { marks, hp, maxHp } = enemy();
          if (marks.hy || hp > Math.trunc(maxHp * 0.3)) return false;
          gatherDust(cast);
          marks.hy = 1;
          return true;
        },
        getNum: () => enemy().maxHp,
      },
      {
        name: '时间停止',
        type: 'berserk',
        priority: 10,
        text: '25%概率使用，玩家时间停止，持续1回合，80%概率获得3层时间尘埃。',
        check: () => chance(25),
        use(cast) {
          tell(cast, '你被附加了时间停止状态');
          put('时间停止');
          if (ownCount('时间尘埃') < mostDust && chance(80)) gatherDust(cast);
        },
      },
      {
        name: '时间流逝',
        normalAtk: true,
        text: '代替普通攻击使用，造成1.1倍攻击力的伤害，15%概率获得1层时间尘埃，20%概率使玩家时间停止，持续1回合；时间尘埃达到100层后，没有停止时间的攻击会使玩家衰老，生命上限、攻击力和防御力降低5%。',
        check: always,
        getNum: () => Math.trunc(enemy().atk * 1.1),
        getStatus: passTime,
      },
    ],
  }),
  大魔术师: boss({
    hp: 200000,
    atk: 800,
    def: 300,
    tags: ['人型生物'],
    items: [drop('魔术帷幕')],
    text: '帷幕拉开之前，没人知道今晚演哪一出',
    skills: [
      {
        name: '世上最好的魔术',
        normalAtk: true,
        text: '代替普通攻击使用，造成1倍攻击力的伤害，并随机触发一种效果。悲剧：每回合受到生命上限5%的伤害，持续2回合；戏谑：怪物恢复已损失生命值的10%，攻击力增加恢复量的1%；欢喜：玩家的生命上限变为当前生命值，减少的部分归怪物；破灭：对玩家的克苏鲁学识进行一次检定，成功则玩家恢复克苏鲁学识*100的生命值，失败则玩家的防御力降低，降低的数值为理智上限。',
        check: always,
        getNum: blow(1),
        // Picks one ending at random and runs it for its effects alone; no status is returned.
        getStatus: (cast) => void getRandom(endings)?.(cast),
      },
    ],
  }),
  财阀哥布林: boss({
    hp: 300000,
    atk: 500,
    def: 200,
    atkTime: '日',
    tags: ['人型生物', '哥布林'],
    firstAtk: true,
    items: [drop('古代金币')],
    text: '和财阀哥布林触发战斗时，财阀哥布林必然先手',
    skills: [
      {
        name: '强制收购',
        type: 'start',
        text: '战斗开始时使用，按玩家当前生命值的比例买走玩家的攻击力和防御力，每点100金钱，只用于本次战斗中的金钱判定；玩家的生命上限变为当前生命值。',
        use: buyOut,
      },
      {
        name: '激进策略',
        type: 'berserk',
        priority: 10,
        text: '有财阀扩张状态时，有10%概率使用，财阀扩张每剩余1回合，成功率增加20%。成功则触发强制收购，失败则只按成功率付钱；随后清除财阀扩张，获得1层财富。',
        check: () => ownCount('财阀扩张') > 0 && chance(10),
        use: takeRisk,
      },
      {
        name: '财可通神',
        normalAtk: true,
        text: '代替普通攻击使用，出价为玩家等级的3次方，每层财富再增加10%。玩家的金钱不低于出价时，造成1倍攻击力的伤害，低于出价时，倍数为出价除以玩家的金钱。没有财阀扩张状态时，获得该状态，持续5回合。',
        check: always,
        getNum: getMoneyBlow,
        getStatus() {
          // Only a missing status is put on, so a running one isn't renewed, and the success rate
          // in `takeRisk` depends on what is left of it.
          if (!ownCount('财阀扩张')) putOnSelf('财阀扩张');
          return null;
        },
      },
    ],
  }),
};
