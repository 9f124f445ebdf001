/*
 * Holds the skill stones of two groups, goblin and dragon, and merges them into one table. The
 * goblin rows steal from the enemy's drop list, trade gold for experience or punish an enemy at
 * full HP; the dragon rows add fear, burning and lost defence. Theft runs from getLoot, which
 * picks the eligible drops, to steal, which moves the amount into the bag and lowers the enemy's
 * own entry. Damage comes from myAtk, while preFunc holds the conditions and side effects, and
 * both work on the shared `data` and `enemy()`.
 */
import { enemyName } from '../../battle/state';
import { hasStatus } from '../../battle/status';
import { level } from '../../character/level';
import { getLevelUpExp } from '../../character/race';
import { getRandom, randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { close } from '../../core/screen';
import { monsterCfgs, type Rows, races } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { addItem, getNumByBag, reduceItem } from '../../items/bag';
import { leaveBattle } from '../../items/effects';
import type { DropEntry, ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterType } from '../../monsters/types';
import { openGoblinExchange } from '../../trade/exchange';
import { afflict, strike } from '../shared';

/**
 * Uses >= so that an enemy whose HP is above its maximum still counts as unhurt.
 */
const isUnhurt = (): boolean => enemy().hp >= enemy().maxHp || refuse('只能在怪物满血时使用');

/** What the enemy has of its own, once each: neither what every monster may drop nor divine power. */
function getLoot(): DropEntry[] {
  // Only names listed in the monster's own configuration row qualify, so drops added to this enemy
  // from elsewhere are skipped. Of several entries with one name the first is kept.
  const own = new Set(monsterCfgs.row(enemy().name).items.map(({ name }) => name));
  const found = new Map<string, DropEntry>();
  for (const drop of enemy().items) {
    if (!own.has(drop.name) || found.has(drop.name)) continue;
    if (drop.name.endsWith('神力精华') || drop.name.includes('神话之力')) continue;
    found.set(drop.name, drop);
  }
  // These are the very objects from the enemy's list, not copies. `steal` depends on that, since
  // it finds its entry by identity.
  return [...found.values()];
}

/** What is stolen is no longer there to be dropped. */
function steal(drop: DropEntry, num: number): void {
  addItem(drop.name, num);
  // Both ends of the range drop by the stolen number: 1 to 3 becomes -1 to 1 after taking 2. The
  // bounds can fall below zero, so the callers test for an amount above 0 before stealing.
  const rest = { ...drop, minNum: drop.minNum - num, maxNum: drop.maxNum - num };
  // Builds a new list and leaves the old entry object unchanged. Copying `drop` before calling
  // this would make the comparison fail, and the loot would stay on the enemy.
  enemy().items = enemy().items.map((entry) => (entry === drop ? rest : entry));
}

const stealPrice: Record<MonsterType, number> = { '': 1, 精英: 2, 传说: 3, 神话: 5 };

/**
 * Exchanges gold for experience one to one. The caller must have checked that there is enough
 * gold. `level` comes last because it has to see the new experience.
 */
function buyExp(gold: number): void {
  data.gold = parseFloat2Fiexd(data.gold - gold);
  data.exp += gold;
  level();
}

const goblinStones: Rows<ElementCfg> = {
  偷袭: {
    gold: 0,
    text: '只能在怪物满血时使用，造成攻击力（包含武器）3倍的伤害。',
    myAtk: () => strike(3),
    preFunc: isUnhurt,
  },
  伪装求饶: {
    battleUse: true,
    gold: 0,
    text: '只能在怪物满血时使用，让它放你离开，战斗结束。',
    func() {
      if (!isUnhurt() || !host.confirm('是否确认使用伪装求饶？')) return false;
      msg('对方无视了你，把你放走了');
      leaveBattle();
      return true;
    },
  },
  偷窃: {
    battleUse: true,
    text: '随机偷取怪物的1个掉落物，可能失败。对普通、精英、传说、神话怪物分别消耗1、2、3、5个技能石。',
    func({ name }) {
      if (enemy().noTouqie) return refuse('当前目标不能偷窃');
      const need = stealPrice[enemy().type];
      if (getNumByBag(name) < need) return refuse(`技能石不足，需要${need}个`);
      // Takes all but one of the price here: for a 传说 monster the price is 3, so 2 go and 1 stays
      // in the bag. This happens before the roll, so a failed theft still costs these stones.
      if (need > 1) reduceItem(name, need - 1);
      const drop = getRandom(getLoot());
      // An empty loot list gives no drop, and a roll of 0 or less means nothing was stolen. A drop
      // of 0 to 1 can therefore fail, while one of 1 to 2 can't.
      if (drop && randomNum(drop.minNum, drop.maxNum) > 0) {
        steal(drop, 1);
        addBattleLog(`你使用了偷窃，偷到了1个${drop.name}`);
      } else addBattleLog('你使用了偷窃，但是什么也没偷到');
      return true;
    },
  },
  神之手指: {
    battleUse: true,
    gold: 0,
    text: '必定偷到怪物的一种掉落物，数量随机。',
    func() {
      if (enemy().noTouqie) return refuse('当前目标不能偷窃');
      // Entries already emptied by earlier thefts are filtered out first. That keeps the range 1
      // to maxNum valid below and lets the theft succeed whenever anything is left.
      const drop = getRandom(getLoot().filter(({ maxNum }) => maxNum > 0));
      if (!drop) return refuse('目标身上已经没有任何物品了');
      const num = randomNum(1, drop.maxNum);
      steal(drop, num);
      addBattleLog(`你使用了神之手指，偷到了${num}个${drop.name}`);
      return true;
    },
  },
  行商: {
    canUse: true,
    gold: 0,
    text: '打开自己的交易页面，不限量购买当前地图出售的所有商品，卖出价为原价的一半。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('在副本中不能使用');
      openGoblinExchange();
      close('item-use-win');
      return true;
    },
  },
  金钱至上: {
    canUse: true,
    gold: 0,
    text: '用金币补足升级所需的经验，提升1级，每点经验1金币。',
    func() {
      // Experience beyond the requirement gives 0 instead of a negative price, which would
      // otherwise hand out gold. With 500 needed and 380 owned, the price is 120.
      const need = Math.max(getLevelUpExp() - data.exp, 0);
      // The test for no gold is separate because a price of 0 would pass the second comparison
      // even with an empty purse.
      if (data.gold <= 0 || data.gold < need) return refuse('金币不足');
      buyExp(need);
      return true;
    },
  },
  金钱万岁: {
    canUse: true,
    gold: 0,
    text: '将30%的金币变为经验。至少需要10000金币。',
    func() {
      if (data.gold < 10_000) return refuse('金币不足');
      // The fraction is cut off, so 12345 gold turns 3703 into experience.
      buyExp(Math.trunc(data.gold * 0.3));
      return true;
    },
  },
  抽刀: {
    gold: 0,
    text: '只能在怪物满血时使用，造成攻击力（包含武器）20倍的伤害。',
    myAtk: () => strike(20),
    preFunc: isUnhurt,
  },
  夺目: {
    text: '造成攻击力（包含武器）0.8倍的伤害，10%概率使敌人目盲，命中率降低70%，直到战斗结束。等级每比敌人高1级，概率提高5%。',
    myAtk: () => strike(0.8),
    preFunc() {
      // Only a level advantage counts: level 30 against 26 gives 10 + 5 * 4 = 30%, and a lower
      // level keeps the basic 10%.
      if (chance(10 + 5 * Math.max(data.level - enemy().level, 0))) {
        afflict('目盲', { num: 1, keep: true, reduceHitRate: 70 });
        addBattleLog(`${enemyName()}被附加了目盲状态。`);
      }
      return true;
    },
  },
  放血: {
    text: '造成等同于攻击力（包含武器）的伤害，10%概率使敌人流血，受到生命上限20%的伤害，最高为等级*100。',
    myAtk: () => strike(),
    preFunc() {
      if (chance(10)) {
        // The cap matters for enemies with a lot of HP: 20% of 100000 would be 20000, but at level
        // 50 the harm stops at 5000.
        const harm = Math.min(Math.trunc(enemy().maxHp * 0.2), data.level * 100);
        afflict('流血', { num: 1, harm });
        addBattleLog(`${enemyName()}被附加了流血状态。`);
      }
      return true;
    },
  },
  疯狂连击: {
    text: '造成等同于攻击力（包含武器）的伤害，30%概率使敌人眩晕1回合。',
    myAtk: () => strike(),
    preFunc() {
      if (chance(30)) {
        afflict('眩晕');
        addBattleLog(`${enemyName()}被附加了眩晕状态。`);
      }
      return true;
    },
  },
};

/** By how much a stronger kind is harder to cow. */
const courage: Record<MonsterType, number> = { '': 1, 精英: 2, 传说: 3, 神话: 5 };

/**
 * Decides by race name and monster kind. A race name without "-" may target kinds up to courage 2,
 * which is 普通 and 精英. With "-" and a godRace in its row, kinds up to 3 are allowed, so only 神话 is
 * refused. With "-" and no godRace there is no limit.
 */
function canCow(type: MonsterType): boolean {
  const { name, godRace } = races.row(data.race.name);
  if (!name.includes('-') && courage[type] > 2) return refuse('只能对普通和精英怪物使用');
  return !(name.includes('-') && godRace && courage[type] > 3) || refuse('不能对神话怪物使用');
}

/**
 * The harm per turn is 30% of the given hit, cut to a whole number: 205 gives 61. The length isn't
 * passed, so it is left to `afflict`.
 */
const burn = (atk: number) => afflict('燃烧', { harm: Math.trunc(atk * 0.3) });

const dragonStones: Rows<ElementCfg> = {
  龙威: {
    battleUse: true,
    gold: 0,
    text: '使敌人畏缩，直到战斗结束都无法行动。成功率为你比敌人高出的等级，对精英、传说、神话怪物分别除以2、3、5。巨龙只能对普通和精英怪物使用，一次觉醒后还能对传说怪物使用，二次觉醒后没有限制。',
    func() {
      // The refusals come before the roll, so an enemy that is already cowed or immune isn't
      // rolled for at all.
      const { type, noOneKill } = enemy();
      if (hasStatus(enemy(), '畏缩')) return refuse('对方已经是畏缩状态了');
      if (noOneKill) return refuse('该怪物不受此技能影响');
      if (data.inDungeon) return refuse('不能在副本中使用');
      if (!canCow(type)) return false;
      // The level lead is divided by the kind's courage and cut off: level 40 against a 精英 of
      // level 25 gives 15 / 2, so 7%. A failed roll still returns true, unlike the refusals above.
      if (chance(Math.trunc((data.level - enemy().level) / courage[type]))) {
        afflict('畏缩');
        addBattleLog(`你使用了龙威，${enemyName()}畏缩了`);
      } else addBattleLog(`你使用了龙威，${enemyName()}没有受到影响`);
      return true;
    },
  },
  烈焰: {
    noSuck: true,
    text: '造成攻击力（包含武器）2倍的伤害，并使敌人燃烧3回合，每回合受到该伤害的30%。不可吸血。',
    myAtk: () => strike(2),
    preFunc() {
      burn(strike(2));
      addBattleLog(`${enemyName()}被附加了燃烧状态。`);
      return true;
    },
  },
  凋零: {
    noSuck: true,
    text: '造成攻击力（包含武器）1.5倍的伤害，敌人的防御力降低15点。不可吸血。',
    myAtk: () => strike(1.5),
    preFunc() {
      // Repeated uses add up, and nothing here stops defence from going below zero.
      enemy().def -= 15;
      addBattleLog(`你使用了凋零，${enemyName()}减少了15防御`);
      return true;
    },
  },
  三色龙息: {
    noSuck: true,
    text: '造成攻击力（包含武器）1.5倍的伤害，使敌人燃烧3回合，每回合受到该伤害的30%，防御力降低15点，30%概率使敌人冰冻1回合。不可吸血。',
    myAtk: () => strike(1.5),
    preFunc() {
      burn(strike(1.5));
      enemy().def -= 15;
      // The roll is kept in a variable because both the status and the wording of the log depend
      // on the same result.
      const frozen = chance(30);
      if (frozen) afflict('冰冻');
      addBattleLog(
        `你使用了三色龙息，${enemyName()}被附加了燃烧状态，减少了15防御${frozen ? '，并且被冰冻了' : ''}`,
      );
      return true;
    },
  },
};

/**
 * The dragon rows are spread last, so they would replace a goblin row of the same name.
 */
export const goblins: Rows<ElementCfg> = { ...goblinStones, ...dragonStones };
