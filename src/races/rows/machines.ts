/*
 * Defines the machine races and their stones, most of which are paid for in shards or cores. Such
 * a stone asks lacks() first and takes the material only after its checks have passed. Boosts for
 * one fight are added straight to data, and a mark on the enemy keeps them from being used twice
 * against it. Repairs heal through battleAddHp and, in battle, cost turns by way of a stun status.
 * One stone changes the worn armour for good, another gives up a level.
 */
import { battleAddHp } from '../../battle/damage';
import { burning, spiked, stunned } from '../../battle/statusKinds';
import { newbiePoints } from '../../character/level';
import { createRecipesCfg, stone } from '../../core/builders';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, diff, inBattle } from '../../core/record';
import { formatNumber, parseFloat2Fiexd } from '../../core/texts';
import { getBagItemById, getNumByBag, reduceItem } from '../../items/bag';
import { report } from '../../items/effects';
import { changePiece } from '../../items/equip';
import type { ElementCfg, ElementInstance } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { gain, lacks, strike } from '../../skills/shared';
import { noHunger, type RacePack } from '../pack';

/**
 * The two recipes run in opposite directions: shards into a core, and a core back into shards.
 */
const machineRecipes = {
  机械核心: createRecipesCfg({ 机械碎片: 50 }),
  机械碎片: createRecipesCfg({ 机械核心: 1 }, 0, null, 20),
};

/**
 * noHunger is spread first, so the values below it win where both have one.
 */
const machineBody = {
  ...noHunger,
  hp: 300,
  weight: 500,
  def: 1,
  hpUp: 20,
  weightUp: 10,
  recipes: machineRecipes,
};

/**
 * The later entries replace the 300 hit points and 1 defence of machineBody.
 */
const armouredBody = { ...machineBody, hp: 400, def: 2, attrPoint: 2 };

/**
 * Doesn't spread machineBody, which would bring noHunger along: this body has hunger and water of
 * its own.
 */
const combatBody = {
  hp: 300,
  hunger: 200,
  water: 200,
  weight: 300,
  atk: 5,
  hpUp: 20,
  weightUp: 10,
  attrPoint: 2,
  recipes: machineRecipes,
};

const armourSkills = {
  紧急维修: stone('机械碎片', 1000),
  大维修: stone('机械碎片', 1000),
  纳米装甲: stone('机械碎片', 1000),
  装甲涂层: stone('机械碎片', 1000),
};

const combatSkills = {
  超载攻击: stone('机械碎片'),
  大维修: stone('机械碎片', 1000),
  AT立场: stone('机械碎片', 1000),
  暴走: stone('机械碎片', 1000),
};

const shard = '机械碎片';

const core = '机械核心';

/**
 * Level 30 gives 600. Used both for myHp and for the healing itself, so the two can't drift apart.
 */
const getEmergencyRepair = () => 20 * data.level;

/** Costs as many shards as the level: every ten give 1% damage reduction, up to a limit. */
function coat(armor: ElementInstance): void {
  // An order of 1 gives a limit of 0.2, an order of 3 gives 0.3.
  const limit = parseFloat2Fiexd(0.2 + 0.05 * (data.order - 1));
  // Only full tens count: level 57 gives 0.05 and level 9 gives nothing. Level 250 would give 0.25
  // but is held at 0.2 while the order is 1.
  const gained = Math.min(parseFloat2Fiexd(Math.trunc(data.level / 10) * 0.01), limit);
  // The mark that the stone looks for before it coats a piece; without it the same armour could be
  // coated again and again.
  armor.zjtc = true;
  armor.def += data.level;
  // Goes through the helper once more, because a sum such as 0.1 + 0.2 isn't exact in floating
  // point.
  armor.defProp = parseFloat2Fiexd(armor.defProp + gained);
}

/** No race makes these stones any more. */
const forgotten = (text: string): Partial<ElementCfg> => ({ canUse: true, gold: 0, text, func: () => false });

export const machines: RacePack = {
  races: {
    机械族: {
      ...machineBody,
      text: '内置的感应器更容易在怪物身上找到零件：机械碎片的掉落概率为20%（其他种族5%），机械核心约为1%（其他种族0.5%）。',
      initItems: [
        { name: '技能石：超载攻击', num: 1 },
        { name: '机械碎片', num: 10 },
      ],
      skills: {
        超载攻击: stone('机械碎片'),
        紧急维修: stone('机械碎片', 1000),
        大维修: stone('机械碎片', 1000),
      },
      get: '击败任意怪物都有几率掉落机械碎片和机械核心，背包中准备20个机械碎片，然后使用机械核心解锁',
    },
    '机械族-装甲': {
      ...armouredBody,
      godRace: '机械族-机械神',
      text: '机械族一次觉醒种族，用最厚的装甲，挨最狠的打。',
      skills: armourSkills,
    },
    '机械族-机械神': {
      ...armouredBody,
      text: '机械族-装甲二次觉醒种族，机械飞升。',
      skills: { ...armourSkills, 机械神降: stone('机械碎片', 1000) },
    },
    '机械族-战斗': {
      ...combatBody,
      godRace: '机械族-补全机',
      text: '机械族一次觉醒种族，没有名字的机型，需要进食和饮水。',
      skills: combatSkills,
    },
    '机械族-补全机': {
      ...combatBody,
      text: '机械族-战斗二次觉醒种族，它完成了补全人类的计划。',
      skills: { ...combatSkills, 歼星: stone('机械碎片') },
    },
  },
  hooks: {
    // Shows what is in the bag, the stock that the stones below draw on.
    battleNote: () =>
      `[碎片：${formatNumber(getNumByBag('机械碎片'))}；核心：${formatNumber(getNumByBag('机械核心'))}]`,
  },
  stones: {
    超载攻击: {
      text: '消耗等级*5的生命值，造成攻击力（包含武器）5倍的伤害，之后2回合无法行动。',
      myAtk: () => strike(5),
      preFunc() {
        const price = 5 * data.level;
        // Hit points equal to the price aren't enough, so paying can't bring the player to 0:
        // level 20 costs 100 and needs at least 101.
        if (data.hp <= price) return refuse('生命值不足');
        data.hp -= price;
        gain('超载', { num: 2 });
        return true;
      },
    },
    紧急维修: {
      battleUse: true,
      canUse: true,
      text: '消耗1个机械碎片，恢复等级*20的生命值。在战斗中使用时，下1回合无法行动。',
      myHp: getEmergencyRepair,
      func() {
        if (lacks(shard)) return false;
        reduceItem(shard);
        // The stun applies only in battle; outside, the repair costs nothing but the shard.
        if (inBattle()) gain('维修中');
        report(`使用了紧急维修，恢复${battleAddHp(data, getEmergencyRepair())}HP`);
        return true;
      },
    },
    大维修: {
      battleUse: true,
      canUse: true,
      text: '消耗20个机械碎片和1个机械核心，恢复所有生命值。在战斗中使用时，之后3回合无法行动，敌人每回合受到等级*10的伤害。',
      myHp: () => data.maxHp,
      func() {
        // Both materials are checked before either is taken, so a missing core doesn't cost 20
        // shards.
        if (lacks(shard, 20) || lacks(core)) return false;
        reduceItem(shard, 20);
        reduceItem(core);
        if (inBattle()) {
          gain('维修中', { num: 3 });
          // At level 20 the sparks return 200. They are a status separate from the stun and are
          // gained along with it.
          gain('火花', { returnHarm: 10 * data.level });
        }
        report(`使用了大维修，恢复${battleAddHp(data, data.maxHp)}HP`);
        return true;
      },
    },
    核心制造: forgotten('用机械碎片制造机械核心。'),
    核心拆卸: forgotten('将机械核心拆卸为机械碎片。'),
    纳米装甲: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '消耗与等级同样多的机械碎片，防御力提高等级*2，持续到战斗结束。每场战斗只能使用一次。',
      // Checks the mark before the shards, so a second use is refused without any cost. At level
      // 30 it takes 30 shards and gives 60 defence.
      func() {
        if (enemy().marks.nmzj) return refuse('你已经加装了纳米装甲');
        if (lacks(shard, data.level)) return false;
        enemy().marks.nmzj = 1;
        reduceItem(shard, data.level);
        data.def += 2 * data.level;
        addBattleLog(`使用了纳米装甲，增加了${2 * data.level}防御力。`);
        return true;
      },
    },
    装甲涂层: {
      canUse: true,
      text: '消耗与等级同样多的机械碎片，永久提高已装备护甲的防御力，数值等于你的等级，每10个碎片再增加1%减伤，最高20%，每多1周目上限提高5%。每件护甲只能附加一次。',
      func() {
        // Prefers the piece found in the bag under the same id and falls back to the worn object
        // itself. Without armour the result is empty and the next line refuses.
        const armor = data.armor && (getBagItemById(data.armor.id) ?? data.armor);
        if (!armor) return refuse('你没有穿戴护甲');
        if (armor.zjtc) return refuse('你穿戴的护甲已经附加了装甲涂层');
        if (lacks(shard, data.level)) return false;
        // coat is handed over as a callback, so changePiece decides when the worn piece changes.
        // The shards are taken afterwards.
        changePiece(armor, () => coat(armor));
        reduceItem(shard, data.level);
        winMsg('你的护甲增加了装甲涂层');
        return true;
      },
    },
    机械神降: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '消耗10个机械核心，攻击力和防御力提高500点，持续到战斗结束。每场战斗只能使用一次。',
      func() {
        if (enemy().marks.jxsj) return refuse('你已经使用了机械神降');
        if (lacks(core, 10)) return false;
        // Set on the enemy and not on the player, so the block ends with this opponent.
        enemy().marks.jxsj = 1;
        data.atk += 500;
        data.def += 500;
        reduceItem(core, 10);
        addBattleLog('你使用了机械神降，攻击力和防御力提高500');
        return true;
      },
    },
    AT立场: {
      battleUse: true,
      text: '消耗1个机械核心，获得等级*30的护盾。拥有护盾时无法使用。',
      func() {
        // Any shield that is left blocks the stone, so its own shields can't pile up. The addition
        // below starts from an empty shield: 900 at level 30.
        if (data.shield) return refuse('拥有护盾时无法使用该技能');
        if (lacks(core)) return false;
        reduceItem(core);
        data.shield += 30 * data.level;
        addBattleLog(`你使用了AT立场，获得${30 * data.level}护盾`);
        return true;
      },
    },
    暴走: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '生命值不高于15%且怪物不满血时才能使用。攻击力和防御力提高等级*10，获得等级*300的护盾，每回合损失等级*2的生命值，直到战斗结束。每场战斗只能使用一次。',
      func() {
        if (enemy().marks.bz) return refuse('你正处于暴走状态');
        // Exactly 15% still passes: with 1000 maximum hit points, 150 is allowed and 151 is
        // refused.
        if (data.hp > data.maxHp * 0.15) return refuse('只能在生命值低于15%时使用');
        if (enemy().hp >= enemy().maxHp) return refuse('怪物满血时无法使用');
        enemy().marks.bz = 1;
        data.atk += 10 * data.level;
        data.def += 10 * data.level;
        // Added to a shield that may already be there, unlike the stone above, which refuses in
        // that case. At level 30 this is 9000, next to 300 attack and defence.
        data.shield += 300 * data.level;
        // The price of the boost: at level 30 the status carries a harm of 60. It is built on
        // burning but typed as a buff in the statuses below.
        gain('暴走', { num: 1, keep: true, harm: 2 * data.level });
        addBattleLog('你陷入了暴走状态');
        return true;
      },
    },
    歼星: {
      noSuck: true,
      text: '消耗5个机械核心，永久降低1级，防御力降低，数值等于每级获得的属性点，造成攻击力（包含武器）20倍的伤害。不可吸血。',
      myAtk: () => strike(20),
      preFunc() {
        if (lacks(core, 5)) return false;
        // Keeps the level from falling below 1.
        if (data.level < 2) return refuse('至少需要2级才能使用');
        // Takes back as much defence as one level is worth in attribute points, including the
        // extra points of the 新人难度 difficulty.
        const def = data.race.attrPoint + (diff === '新人难度' ? newbiePoints : 0);
        // Level and defence are held in two places, which have to fall together or they would
        // disagree. selfAttrs may be absent and is then skipped.
        for (const holder of [data, data.selfAttrs]) {
          if (!holder) continue;
          holder.level--;
          holder.def -= def;
        }
        reduceItem(core, 5);
        return true;
      },
    },
  },
  statuses: {
    超载: { ...stunned },
    维修中: { ...stunned },
    火花: { ...spiked },
    暴走: { ...burning, type: 'buff' },
  },
};
