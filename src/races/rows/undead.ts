/*
 * Sets up the undead and lich races, with the skill stones and the win hook that earn and spend
 * the counter data.soul. A won battle runs onWin, which lets gainSoul add souls and then heals the
 * player. Three stones hand their price and limits to slaughter, which pays and kills in bulk. The
 * battle stones check that they may be used, take their price in souls or experience, and answer
 * 'win' where the enemy is to fall at once. The lich rows spread lichBody first, so a row's own
 * fields win over the shared ones.
 */
import { batchKillMonster } from '../../battle/loot';
import { enemyName } from '../../battle/state';
import { changePoints } from '../../character/level';
import { getLevelUpExp } from '../../character/race';
import { addObjHp } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { addBattleLog, msg, refuse, winMsg } from '../../core/messages';
import { data, isRace } from '../../core/record';
import type { Rows } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { healAll, onceABattle } from '../../death/death';
import { marksWork, setReviveMark } from '../../death/revival';
import { report } from '../../items/effects';
import type { ElementCfg } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { BattleMonster, MonsterType } from '../../monsters/types';
import { afflict, strike } from '../../skills/shared';
import { checkRace } from '../../skills/stones';
import { meetMonsters } from '../../world/cell';
import { noHunger, type RacePack } from '../pack';
import type { RaceCfg } from '../types';

/**
 * The undead row and, through lichBody, the lich rows share these recipes, so an edit here reaches
 * them all.
 */
const soulRecipes = {
  灵魂碎片: createRecipesCfg({ 肉: 5 }),
  灵魂残骸: createRecipesCfg({ 魔兽肉: 5 }),
  残缺灵魂: createRecipesCfg({ 亚龙肉: 5 }),
};

/**
 * Runs as onCreate of 亡灵族 and 巫妖 only. The awakened rows don't have it, so they don't empty the
 * counter that a lich brings along.
 */
const noSouls = () => {
  data.soul = 0;
};

const undeadRace: Rows<RaceCfg> = {
  亡灵族: {
    ...noHunger,
    hp: 300,
    weight: 300,
    hpUp: 20,
    weightUp: 20,
    text: '无法觉醒。击杀怪物后恢复怪物生命上限的20%。不知疲倦，在地图上移动一格只需要30分钟。可以超重移动，负重每超过一倍（不足一倍按一倍算），移动时间增加一倍。每击杀一只等级不低于自身等级-10的怪物，获得1个灵魂。',
    initItems: [{ name: '灵魂碎片', num: 10 }],
    skills: { 死魂灵: stone('灵魂碎片') },
    recipes: soulRecipes,
    get: '在生命祭坛制造“灵魂标记：亡灵族”，使用后解锁，使用“灵魂标记：巫妖”会同时解锁亡灵族',
    onCreate: noSouls,
  },
};

const lichBody: Partial<RaceCfg> = {
  ...noHunger,
  hp: 250,
  weight: 200,
  atk: 5,
  hpUp: 15,
  weightUp: 10,
  recipes: soulRecipes,
  // A function, not a fixed string, so that the note shows the count at the moment it is asked
  // for.
  battleNote: () => `[灵魂：${formatNumber(data.soul)}]`,
};

const soulMasterSkills = {
  巫妖学识: stone('灵魂碎片', 1000),
  灵魂打击: stone('灵魂碎片'),
  制造命匣: stone('灵魂碎片'),
  灵魂屠戮: stone('灵魂碎片'),
};

/** Souls that 巫妖-死亡主宰 pays to revive, and the attack and defence that he gains by it. */
const deathPrice = 300;

const liches: Rows<RaceCfg> = {
  巫妖: {
    ...lichBody,
    text: '获得经验后不会自动升级，而是储存起来，由你决定何时升级，最多储存升级所需经验的10倍。击杀怪物后恢复怪物生命上限的20%。每击杀一只等级不低于自身等级-10的怪物，获得1个灵魂。',
    initItems: [{ name: '灵魂碎片', num: 10 }],
    skills: {
      巫妖学识: stone('灵魂碎片', 1000),
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      亡灵天灾: stone('灵魂碎片'),
    },
    get: '在生命祭坛制造“灵魂标记：巫妖”，使用后解锁，或者亡灵族使用“巫妖生态研究笔记”解锁',
    onCreate: noSouls,
  },
  '巫妖-魂师': {
    ...lichBody,
    attrPoint: 2,
    godRace: '巫妖-灵魂主宰',
    text: '巫妖一次觉醒种族，保留击杀怪物后的恢复。每次击杀获得3个灵魂，不受怪物等级限制。',
    skills: soulMasterSkills,
  },
  '巫妖-灵魂主宰': {
    ...lichBody,
    attrPoint: 2,
    text: '巫妖-魂师二次觉醒种族，可以让自己控制的灵魂在敌人身边爆炸。',
    skills: { ...soulMasterSkills, 灵魂爆炸: stone('灵魂碎片') },
  },
  '巫妖-死神': {
    ...lichBody,
    attrPoint: 2,
    godRace: '巫妖-死亡主宰',
    text: '巫妖一次觉醒种族，保留击杀怪物后的恢复和灵魂。使用灵魂打击时，怪物的生命上限降低，数值等于你的攻击力（包含护甲，不包含武器）。',
    skills: {
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      灵魂收割: stone('灵魂碎片', 1000),
      灵魂提取: stone('魔晶石'),
    },
  },
  '巫妖-死亡主宰': {
    ...lichBody,
    attrPoint: 2,
    text: '巫妖-死神二次觉醒种族，保留巫妖-死神的特性。在战斗中死亡时，如果灵魂不少于300个，则消耗300个灵魂满血复活，攻击力和防御力各提高300点，每场战斗一次。',
    skills: {
      灵魂打击: stone('灵魂碎片'),
      制造命匣: stone('灵魂碎片'),
      灵魂收割: stone('灵魂碎片'),
      灵魂提取: stone('魔晶石'),
    },
    // Exactly 300 souls are enough; with fewer, nothing is answered and nothing paid. The payment
    // stands inside the callback, so it happens only if onceABattle runs it. With 450 souls, 150
    // remain, and attack and defence rise by 300 each. The healing is done by healAll while the
    // log line is put together, so dropping that line would drop the healing too.
    outlives() {
      if (data.soul < deathPrice) return;
      return onceABattle('wyswzz', () => {
        data.soul -= deathPrice;
        data.atk += deathPrice;
        data.def += deathPrice;
        addBattleLog(`你是死亡的主宰，你在死亡中获得力量：生命值恢复${healAll()}，攻击力和防御力+300`);
      });
    },
  },
};

/** Kills, for souls, the monsters that `times` explorations would meet. Answers how many; null if refused. */
function slaughter(
  skill: string,
  price: number,
  times: number,
  types: MonsterType[],
  levelAbove = 0,
): number | null {
  // The `|| null` turns the falsy answer of refuse into null, so that callers can tell a refusal
  // from a hunt that killed 0 monsters. Both checks come before the price is taken.
  if (data.soul < price) return refuse('灵魂不足') || null;
  if (data.inDungeon) return refuse('在副本中不可使用') || null;
  // The level limit is inclusive: at level 50 with levelAbove 10, monsters up to level 60 count.
  // The price is due even if nothing passes this filter.
  const met = meetMonsters(
    times,
    ({ type }, level) => types.includes(type) && level <= data.level + levelAbove,
  );
  data.soul -= price;
  // The kills happen inside this template: batchKillMonster does the work and gives the text for
  // the message.
  winMsg(`你使用了${skill}，${batchKillMonster(met)}`);
  return met.length;
}

/** An attack that ignores the enemy's defence. */
const pierce = (rate: number) => strike(rate) + Math.max(data.battleMonster?.def ?? 0, 0);

/** Chance of 灵魂提取 in percent, and the number by which the level is divided for the souls gained. */
const souls: Record<MonsterType, { rate: number; share: number }> = {
  '': { rate: 20, share: 10 },
  精英: { rate: 10, share: 5 },
  传说: { rate: 5, share: 2 },
  神话: { rate: 0, share: 1 },
};

/**
 * Answers true, or whatever refuse answers after telling the player. It needs a current enemy, so
 * it is called from battle stones only.
 */
const canTake = (): boolean => !enemy().noOneKill || refuse('该怪物免疫即死技能');

/** No race makes these stones any more. */
const forgotten = (text: string): Partial<ElementCfg> => ({ canUse: true, text, func: () => false });

/** Levels that an enemy may be below the player and still leave its soul. */
const weakBy = 10;

/**
 * The two soul masters get 3 souls whatever the levels are. For the others the gap counts: at
 * level 50, an enemy of level 40 still gives 1 soul and one of level 39 gives none. The parameter
 * hides the imported function `enemy` in here.
 */
function gainSoul(enemy: BattleMonster): void {
  const isMaster = isRace('巫妖-魂师', '巫妖-灵魂主宰');
  if (isMaster) data.soul += 3;
  else if (data.level - enemy.level <= weakBy) data.soul++;
}

export const undead: RacePack = {
  races: { ...undeadRace, ...liches },
  stones: {
    提取肉: forgotten('从5个肉中提取1个灵魂碎片。'),
    提取魔兽肉: forgotten('从5个魔兽肉中提取1个灵魂残骸。'),
    提取亚龙肉: forgotten('从5个亚龙肉中提取1个残缺灵魂。'),
    死魂灵: {
      canUse: true,
      weight: 1,
      quality: 0,
      text: '消耗100个灵魂，模拟探索当前格子10次，直接击杀遇到的普通怪物，只对等级不高于自己的怪物有效。',
      // Compared with null, not tested for truth: a hunt that found nothing answers 0, but it was
      // paid for and counts as a use.
      func: () => slaughter('死魂灵', 100, 10, ['']) !== null,
    },
    巫妖学识: {
      battleUse: true,
      canUse: true,
      gold: 0,
      text: '消耗升级所需经验的20%，恢复所有生命值。经验可以变为负数，为负数时无法使用。',
      myHp: () => data.maxHp,
      func() {
        // Only the sign is checked, not whether the price can be met, so one use may push the
        // experience below zero and block the next. If a level needs 1003, the price is 200, and
        // 50 experience becomes -150.
        if (data.exp < 0) return refuse('无法使用巫妖学识，当前经验值为负数');
        data.exp -= Math.trunc(getLevelUpExp() * 0.2);
        data.hp = data.maxHp;
        report('使用了巫妖学识，HP回满');
        return true;
      },
    },
    灵魂打击: {
      noSuck: true,
      text: '消耗10+等级*3点经验，造成攻击力（包含武器）2倍的伤害，无视防御。经验可以变为负数，为负数时无法使用。不可吸血。',
      myAtk: () => pierce(2),
      preFunc() {
        // As with 巫妖学识, debt is allowed but can't be deepened once it exists. At level 20 the
        // price is 70, so a player with 0 experience can still strike and ends at -70.
        if (data.exp < 0) return refuse('无法使用灵魂打击，当前经验值为负数');
        data.exp -= 10 + 3 * data.level;
        if (data.race.name === '巫妖-死神' || data.race.name === '巫妖-死亡主宰') {
          // Takes data.atk, not strike(), because the weapon is not to count here. A lower maximum
          // also makes a later 灵魂收割 cheaper, as its price is worked out from enemy().maxHp.
          enemy().maxHp -= data.atk;
          addObjHp(enemy(), 0);
        }
        return true;
      },
    },
    制造命匣: {
      canUse: true,
      weight: 1,
      quality: 0,
      text: '永久消耗1点属性点，在当前位置安置命匣，死亡后在这里满血复活。',
      fitsRace: () => checkRace('制造命匣'),
      func() {
        // Each check stands before changePoints, so a refusal never costs the attribute point.
        if (data.bind) return refuse('你已经设置了复活标记了。');
        if (!checkRace('制造命匣', { isTold: true }) || !marksWork()) return false;
        if (data.attrPoint < 1) return refuse('属性点不足');
        changePoints(-1);
        setReviveMark('巫妖命匣');
        winMsg('命匣安置成功！');
        return true;
      },
    },
    亡灵天灾: {
      canUse: true,
      weight: 1,
      quality: 0,
      text: '消耗200个灵魂，模拟探索当前格子20次，直接击杀遇到的普通和精英怪物，只对等级不高于自己的怪物有效。',
      func: () => slaughter('亡灵天灾', 200, 20, ['', '精英']) !== null,
    },
    灵魂屠戮: {
      canUse: true,
      weight: 1,
      quality: 0,
      text: '消耗300个灵魂，模拟探索当前格子20次，直接击杀遇到的非神话怪物，只对最多比自己高10级的怪物有效。每击杀一只返还3个灵魂，最多返还200个。',
      func() {
        const killed = slaughter('灵魂屠戮', 300, 20, ['', '精英', '传说'], 10);
        if (killed === null) return false;
        // Pays back 3 souls a kill up to 200: 50 kills return 150, while 67 would return 201 and
        // are cut to 200. The refund alone can't cover the price of 300.
        data.soul += Math.min(killed * 3, 200);
        return true;
      },
    },
    灵魂爆炸: {
      noSuck: true,
      text: '消耗1个灵魂，造成攻击力（包含武器）3倍的伤害，无视防御，30%概率使敌人眩晕1回合。不可吸血。',
      myAtk: () => pierce(3),
      preFunc() {
        // The soul is spent before the roll for the stun, so it is gone whether or not the 30%
        // comes up.
        if (data.soul < 1) return refuse('灵魂不足');
        data.soul--;
        if (chance(30)) {
          addBattleLog(`${enemyName()}被附加了眩晕状态。`);
          afflict('眩晕');
        }
        return true;
      },
    },
    灵魂提取: {
      battleUse: true,
      gold: 0,
      text: '只能对比自己低11级以上的怪物使用，直接杀死它并获得灵魂。成功率约为：普通怪物20%，精英10%，传说5%，神话0%，怪物每损失5%生命值再提高1%。灵魂数量分别为怪物等级/10、/5、/2、/1。',
      func() {
        if (!canTake()) return false;
        const { type, level, hp, maxHp } = enemy();
        // The gap must be at least 11: at level 50, level 39 is allowed and 40 is not. That lies
        // just beyond weakBy, so these are monsters for which gainSoul gives nothing to a race
        // that isn't a soul master.
        if (data.level - level < 11) return refuse('只能对小于自己10级以上的怪物使用');
        const { rate, share } = souls[type];
        // One point for each full 5% of health lost. With 400 of 1000 HP left, 60% is lost, which
        // gives 12, and a base rate of 20 becomes 32.
        const weakness = Math.trunc((((maxHp - hp) / maxHp) * 100) / 5);
        if (randomNum() >= rate + weakness) {
          addBattleLog('灵魂提取使用失败');
          // A failed attempt still answers true, unlike the refusals above: the skill was used, it
          // just didn't work.
          return true;
        }
        // Rounded down, so a level 45 monster with share 10 gives 4 souls, and one below level 10
        // gives 0 even on success.
        const num = Math.trunc(level / share);
        data.soul += num;
        msg(`你使用灵魂提取，提取到了${num}灵魂`);
        return 'win';
      },
    },
    灵魂收割: {
      battleUse: true,
      gold: 0,
      text: '直接杀死敌人，敌人每200点生命上限消耗1个灵魂。',
      func() {
        if (!canTake()) return false;
        // Rounded down: 1999 maximum HP cost 9 souls, and below 200 the skill is free. It is the
        // maximum that counts, so wounding the enemy first doesn't lower the price.
        const need = Math.trunc(enemy().maxHp / 200);
        if (data.soul < need) return refuse(`灵魂不足，需要${need}个灵魂`);
        data.soul -= need;
        return 'win';
      },
    },
  },
  hooks: {
    sheetNote: () => `(灵魂：${formatNumber(data.soul)})`,
    // leavesSoul decides about the soul only; the healing comes either way. It is 20% of the
    // enemy's maximum HP, rounded down, so 512 gives 102. The message names this computed amount,
    // not what addObjHp really added.
    onWin(enemy, leavesSoul) {
      if (leavesSoul) gainSoul(enemy);
      const healed = Math.trunc(enemy.maxHp * 0.2);
      addObjHp(data, healed);
      msg(`你吸取了${enemyName()}的灵魂，恢复了${healed}HP`);
    },
  },
};
