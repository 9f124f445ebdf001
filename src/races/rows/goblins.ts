/*
 * Defines the goblin races, a hook that softens the enemy's blows at the start of battle, and the
 * stones for theft, trade and dirty fighting. Theft picks from getLoot and books the result
 * through steal, which lowers the range of the same drop on the enemy, so repeated thefts and the
 * final drops draw on one stock. The two money stones share buyExp. The attack stones compute
 * damage in myAtk and use preFunc either to refuse or to roll for a status.
 */
import { enemyName } from '../../battle/state';
import { level } from '../../character/level';
import { getLevelUpExp } from '../../character/race';
import { stone } from '../../core/builders';
import { getRandom, randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { close } from '../../core/screen';
import { monsterCfgs } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { addItem, getNumByBag, reduceItem } from '../../items/bag';
import { leaveBattle, mayLeaveBattle } from '../../items/effects';
import type { DropEntry } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterType } from '../../monsters/types';
import { afflict, strike } from '../../skills/shared';
import { openGoblinExchange } from '../../trade/exchange';
import type { RacePack } from '../pack';

/**
 * Spelled out for the merchant line; 哥布林-神壕 spreads it and adds the two money stones.
 */
const merchantSkills = {
  伪装求饶: stone('魔晶石'),
  偷窃: stone('魔晶石'),
  神之手指: stone('神性结晶'),
  行商: stone('魔晶石', 1000),
};

const villainSkills = { 抽刀: stone('魔晶石'), 夺目: stone('魔晶石'), 放血: stone('魔晶石') };

const merchantBody = { hp: 150, hunger: 70, water: 70, atk: 5, attrPoint: 2 };

const villainBody = { hp: 100, atk: 5, hpUp: 5, atkUp: 1, attrPoint: 2 };

/**
 * Hit points above the maximum count as unhurt too. On failure it shows the message and yields
 * false, so it can serve directly as a preFunc.
 */
const isUnhurt = (): boolean => enemy().hp >= enemy().maxHp || refuse('只能在怪物满血时使用');

/** The enemy's own drops, each once; without those that any monster may have, and without divine power. */
function getLoot(): DropEntry[] {
  // The names come from the monster's table row, while the entries come from the live enemy, whose
  // ranges may already have been lowered by theft.
  const own = new Set(monsterCfgs.row(enemy().name).items.map(({ name }) => name));
  const found = new Map<string, DropEntry>();
  for (const drop of enemy().items) {
    if (!own.has(drop.name) || found.has(drop.name)) continue;
    if (drop.name.endsWith('神力精华') || drop.name.includes('神话之力')) continue;
    // The entry itself is stored, not a copy, because steal finds it again by identity. For
    // repeated names the first entry is kept.
    found.set(drop.name, drop);
  }
  return [...found.values()];
}

/** What is stolen is no longer there to be dropped. */
function steal(drop: DropEntry, num: number): void {
  addItem(drop.name, num);
  // The range may fall below zero: taking 2 from a range of 1 to 3 leaves -1 to 1. Both theft
  // stones allow for that. A new object is built, so the original entry keeps its numbers.
  const rest = { ...drop, minNum: drop.minNum - num, maxNum: drop.maxNum - num };
  enemy().items = enemy().items.map((entry) => (entry === drop ? rest : entry));
}

const stealPrice: Record<MonsterType, number> = { '': 1, 精英: 2, 传说: 3, 神话: 5 };

function buyExp(gold: number): void {
  data.gold = parseFloat2Fiexd(data.gold - gold);
  // The experience must be added before level runs, so that the level check sees it.
  data.exp += gold;
  level();
}

export const goblins: RacePack = {
  races: {
    哥布林: {
      hp: 100,
      hunger: 70,
      water: 70,
      atk: 5,
      text: '怪物总是小看哥布林：每场战斗中，在你第一次攻击或投掷之前，怪物对你造成的伤害降低30%，可以与盾牌的减伤叠加（装备龙盾时共70%）。',
      initItems: [{ name: '技能石：偷袭', num: 1 }],
      skills: {
        偷袭: stone('魔晶石'),
        伪装求饶: stone('魔晶石'),
        偷窃: stone('魔晶石'),
        神之手指: stone('神性结晶'),
      },
    },
    '哥布林-商人': {
      ...merchantBody,
      godRace: '哥布林-神壕',
      text: '哥布林一次觉醒种族，保留哥布林的减伤。可以随时打开自己的交易页面，不限量购买当前地图出售的所有商品，卖出价为原价的一半，而不是五分之一。',
      skills: merchantSkills,
    },
    '哥布林-神壕': {
      ...merchantBody,
      text: '哥布林-商人二次觉醒种族，可以用金币买到等级。',
      skills: { ...merchantSkills, 金钱至上: stone('魔晶石', 1000), 金钱万岁: stone('魔晶石', 1000) },
    },
    '哥布林-卑劣者': {
      ...villainBody,
      godRace: '哥布林-恶徒',
      text: '哥布林一次觉醒种族，保留哥布林的减伤。惯用卑劣的手段，身体脆弱，攻击性极强。',
      skills: villainSkills,
    },
    '哥布林-恶徒': {
      ...villainBody,
      text: '哥布林-卑劣者二次觉醒种族，“疯狂连击”有30%概率眩晕敌人，理论上可以无限连击。',
      skills: { ...villainSkills, 疯狂连击: stone('魔晶石') },
    },
  },
  hooks: {
    // 30% less damage, until `showGoblin` ends that with the player's first attack.
    onStartBattle() {
      data.otherReduceHart = 0.3;
    },
  },
  stones: {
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
        // The player is asked only when the enemy is unhurt, and mayLeaveBattle is consulted only
        // after a yes.
        if (!isUnhurt() || !host.confirm('是否确认使用伪装求饶？') || !mayLeaveBattle()) return false;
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
        // Takes all but one of the price here, so a price of 5 removes 4; the last one belongs to
        // the ordinary use of the stone. The check above counts the full price.
        if (need > 1) reduceItem(name, need - 1);
        const drop = getRandom(getLoot());
        // An empty loot list gives no drop, and a range that reaches 0 or below can roll a miss.
        // Either way the stone counts as used.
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
        // Exhausted drops are removed first, so the roll from 1 to maxNum below has a valid range
        // and cannot come up empty.
        const drop = getRandom(getLoot().filter(({ maxNum }) => maxNum > 0));
        if (!drop) return refuse('目标身上已经没有任何物品了');
        // Starts at 1 whatever minNum says. Rolling the full maxNum leaves an upper limit of 0,
        // which the filter excludes next time.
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
        // With 1000 needed and 800 owned, 200 is bought. If the experience already exceeds the
        // need, the floor makes the price 0 instead of paying gold back.
        const need = Math.max(getLevelUpExp() - data.exp, 0);
        // The first test matters when the need is 0, which would otherwise let an empty purse
        // through.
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
        // Cut to whole gold: 12345 gives 3703, and the minimum of 10000 gives 3000.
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
        // Level 15 against level 10 gives 35, and an enemy of higher level leaves the basic 10.
        if (chance(10 + 5 * Math.max(data.level - enemy().level, 0))) {
          afflict('目盲', { num: 1, keep: true, reduceHitRate: 70 });
          addBattleLog(`${enemyName()}被附加了目盲状态。`);
        }
        // Returned whether or not the roll succeeds, because a false would stop the attack itself.
        return true;
      },
    },
    放血: {
      text: '造成等同于攻击力（包含武器）的伤害，10%概率使敌人流血，受到生命上限20%的伤害，最高为等级*100。',
      myAtk: () => strike(),
      preFunc() {
        if (chance(10)) {
          // An enemy with 10000 maximum hit points would lose 2000, but a level 15 player is
          // capped at 1500.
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
          // Passes no options, so the length of the stun is left to the defaults of afflict.
          afflict('眩晕');
          addBattleLog(`${enemyName()}被附加了眩晕状态。`);
        }
        return true;
      },
    },
  },
};
