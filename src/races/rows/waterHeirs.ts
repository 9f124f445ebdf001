/*
 * Sets up the water heirs, whose skills are paid for mostly in water by the mages and in ice
 * crystals by the ice branch. The stones go through payWater, castWithWater or payCrystals, which
 * check the stock before taking from it; a false answer stops the skill before it has any effect.
 * Spells that need chanting also add stacks of 强效, which later spells read to grow stronger. The
 * pack at the end joins both sets of stones with the race rows and the statuses that they apply.
 */
import { battleAddHp } from '../../battle/damage';
import { batchKillMonster } from '../../battle/loot';
import { enemyName } from '../../battle/state';
import { getStatuNum } from '../../battle/status';
import { buffLayers, burning, spiked } from '../../battle/statusKinds';
import { addObjHunger, addObjWater } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import { monsterCfgs, type Rows } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { standing } from '../../deities/temples';
import { addItem, reduceItem } from '../../items/bag';
import { report } from '../../items/effects';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { afflict, announce, chant, gain, lacks, strike } from '../../skills/shared';
import { meetMonsters } from '../../world/cell';
import type { RacePack } from '../pack';

const waterEssence = { 水之精华: createRecipesCfg({ 水: 20 }) };

const iceRecipes = { ...waterEssence, 冰霜结晶: createRecipesCfg({ 水: 5 }) };

const waterSkills = {
  水疗术: stone('水', 1000),
  花鸟风月: stone('水', 1000),
  转换: stone('水', 1000),
  水弹: stone('水'),
  水甲: stone('水', 1000),
};

const waterMageSkills = {
  ...waterSkills,
  生生不息: stone('水', 1000),
  水龙术: stone('水'),
  源水护盾: stone('水', 1000),
};

const iceSkills = { 冰棱柱: stone('冰霜结晶'), 寒冰甲: stone('冰霜结晶', 1000), 冰封千里: stone('冰霜结晶') };

const waterMageBody = { hp: 100, water: 300, def: 2, waterUp: 20, attrPoint: 2, recipes: waterEssence };

const iceMageBody = { hp: 100, water: 150, atk: 5, waterUp: 10, attrPoint: 2, recipes: iceRecipes };

const crystal = '冰霜结晶';

/** Most stacks of 强效, which each spell adds to and which strengthens the next ones. */
const maxPower = 7;

/**
 * A price equal to the whole stock is accepted and leaves 0, so paying this way never makes the
 * water negative. The refusal text can be replaced by a skill that wants to name itself.
 */
function payWater(price: number, refusal = '水分不足'): boolean {
  if (data.water < price) return refuse(refusal);
  data.water -= price;
  return true;
}

/**
 * A tenth of the maximum, not of what is left, so the price stays the same as water runs low.
 * Rounded down: a maximum of 305 costs 30.
 */
const getTenth = () => Math.trunc(data.maxWater * 0.1);

function payCrystals(num: number): boolean {
  if (lacks(crystal, num)) return false;
  reduceItem(crystal, num);
  return true;
}

/** Chants a spell, or casts it on the next turn for its price in water. Each one strengthens the next (强效). */
function castWithWater(price: number): boolean {
  // The water is checked before chanting, so nobody spends a turn on a spell that can't be paid
  // for at that time. While chant answers false, nothing is paid and no stack is gained. The check
  // runs again on the turn of the cast, since water may have changed in between.
  if (data.water < price) return refuse('水分不足');
  if (!chant()) return false;
  data.water -= price;
  // Stops adding at 7 stacks; the spell itself still works.
  if (getStatuNum(data, '强效') < maxPower) gain('强效');
  return true;
}

/** No race makes these stones any more. */
const forgotten = (text: string): Partial<ElementCfg> => ({ canUse: true, gold: 0, text, func: () => false });

const waterStones: Rows<ElementCfg> = {
  转换: {
    canUse: true,
    text: '消耗100点水分，恢复50点饥饿。',
    func() {
      if (!payWater(100, '无法使用转换，水分不足')) return false;
      addObjHunger(data, 50);
      winMsg('使用了转换，减少100水分，恢复50饥饿');
      return true;
    },
  },
  水疗术: {
    battleUse: true,
    canUse: true,
    text: '消耗水分上限的10%，恢复等同于攻击力（包含武器）的生命值。',
    myHp: () => strike(),
    func() {
      if (!payWater(getTenth(), '无法使用水疗术，水分不足')) return false;
      report(`使用了水疗术，恢复${battleAddHp(data, strike())}HP`);
      return true;
    },
  },
  水弹: {
    noSuck: true,
    text: '消耗30点水分，造成攻击力（包含武器）1.5倍的伤害。不可吸血。',
    myAtk: () => strike(1.5),
    preFunc: () => payWater(30),
  },
  水甲: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗水分上限的10%，防御力提高，数值等于你的等级，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!payWater(getTenth())) return false;
      data.def += data.level;
      addBattleLog(`使用了水甲，防御力增加${data.level}`);
      return true;
    },
  },
  花鸟风月: {
    battleUse: true,
    canUse: true,
    text: '消耗水之女神的20点信仰，恢复1000点水分。',
    func() {
      const deity = standing('水之女神');
      if (deity.belief < 20) return refuse('信仰不足');
      deity.belief -= 20;
      addObjWater(data, 1000);
      return true;
    },
  },
  浓缩: forgotten('将水浓缩为水之精华。'),
  生生不息: {
    battleUse: true,
    canUse: true,
    text: '消耗水分恢复所有生命值，每点水分恢复100HP，水分不足时尽量恢复。',
    myHp: () => data.maxHp - data.hp,
    func() {
      const wanted = data.maxHp - data.hp;
      // Rounded up, so a started hundred costs a full point of water. Missing 250 HP needs 3 water
      // and heals 250, not 300. With only 2 water left, both are spent and 200 HP come back. At
      // full health the need is 0, and the use still succeeds.
      const need = Math.ceil(wanted / 100);
      const spent = Math.min(need, data.water);
      data.water -= spent;
      const healed = battleAddHp(data, need > spent ? spent * 100 : wanted);
      announce(`使用了生生不息，消耗了${spent}水分（剩余水分：${data.water}），恢复了${healed}生命`);
      return true;
    },
  },
  水龙术: {
    noSuck: true,
    gold: 0,
    text: '消耗300点水分，造成攻击力（包含武器）3倍的伤害。本场战斗中每念咒施法一次，倍率提高1倍，最高10倍。需要先念咒1回合。不可吸血。',
    // The cap of 7 stacks is what limits the rate to 10, as 3 + 7. Raising maxPower would raise
    // this spell and 源水护盾 together.
    myAtk: () => strike(3 + getStatuNum(data, '强效')),
    preFunc: () => castWithWater(300),
  },
  源水护盾: {
    battleUse: true,
    text: '消耗与等级同样多的水分，获得等级*40的护盾。本场战斗中每念咒施法一次，护盾提高等级*10，最高等级*100。需要先念咒1回合。',
    func() {
      if (!castWithWater(data.level)) return false;
      // Read after castWithWater, which has already added this cast's stack. That is why the base
      // is 30: the first cast counts one stack and gives level*40, or 800 at level 20, and seven
      // stacks give level*100.
      const shield = data.level * (30 + 10 * getStatuNum(data, '强效'));
      data.shield += shield;
      addBattleLog(`使用了源水护盾，获得${shield}护盾`);
      return true;
    },
  },
  深海: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗所有水分，将敌人拉入深海，每回合受到等同于消耗水分的伤害，直到战斗结束。每场战斗只能使用一次。',
    func() {
      // The mark on the enemy keeps a second 深海 from being laid over the first, and refuses before
      // any water is lost.
      if (enemy().marks.sh) return refuse('对方已在深海之中');
      enemy().marks.sh = 1;
      // Must come before the water is set to 0, because the harm of each turn is the water held
      // right now. With 500 water, that is 500 a turn.
      afflict('深海', { num: 1, keep: true, harm: data.water });
      data.water = 0;
      addBattleLog(`你将${enemyName()}拉入了深海。`);
      return true;
    },
  },
};

const iceStones: Rows<ElementCfg> = {
  凝水成冰: forgotten('将水凝结为冰霜结晶。'),
  冰棱柱: {
    noSuck: true,
    gold: 0,
    text: '消耗1个冰霜结晶，造成攻击力（包含武器）2倍的伤害，并使敌人刺骨2回合，每回合受到该伤害的50%。不可吸血。',
    myAtk: () => strike(2),
    preFunc() {
      if (!payCrystals(1)) return false;
      // Half of a strike worked out here, not of the damage that the blow really deals. If
      // strike(2) gives 301, the harm is 150 a turn.
      afflict('刺骨', { num: 2, harm: Math.trunc(strike(2) / 2) });
      return true;
    },
  },
  寒冰甲: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗2个冰霜结晶，防御力提高等级*1.5，敌人每回合受到等级*2的伤害，直到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!payCrystals(2)) return false;
      // Rounded down: level 25 gives 37 defence, and the status returns 50 harm. The crystals are
      // paid first, so a short stock changes neither.
      const def = Math.trunc(data.level * 1.5);
      data.def += def;
      gain('冰霜护体', { num: 1, keep: true, returnHarm: data.level * 2 });
      addBattleLog(`你使用了寒冰甲，防御力增加${def}，并给自己附加了冰霜护体状态`);
      return true;
    },
  },
  冰封千里: {
    canUse: true,
    weight: 1,
    quality: 0,
    text: '消耗30个冰霜结晶，模拟探索当前格子20次，直接击杀遇到的非神话怪物，只对生命值不高于攻击力（包含武器）20倍的怪物有效。不能在副本中使用。',
    func() {
      // Asked before payCrystals, so a refusal in a dungeon costs nothing. Once paid, the 30
      // crystals are gone even if no monster fits.
      if (data.inDungeon) return refuse('在副本中不可使用');
      if (!payCrystals(30)) return false;
      const limit = strike(20);
      // Compares the health in the monster table, inclusive of the limit, which is worked out once
      // for the whole hunt. If strike(20) gives 4000, a row with 4000 HP still falls.
      const met = meetMonsters(20, ({ name, type }) => type !== '神话' && monsterCfgs.row(name).hp <= limit);
      winMsg(`你使用了冰封千里，${batchKillMonster(met)}`);
      return true;
    },
  },
  寒冰锻造: {
    canUse: true,
    gold: 0,
    text: '消耗100个冰霜结晶，锻造1把冰皇剑。',
    func() {
      if (!payCrystals(100)) return false;
      addItem('冰皇剑');
      return true;
    },
  },
};

export const waterHeirs: RacePack = {
  races: {
    水之神裔: {
      hp: 100,
      water: 150,
      atk: 2,
      def: 2,
      waterUp: 10,
      text: '水之女神的后裔，初始拥有水之女神2000点神眷和2000点信仰。',
      initItems: [
        { name: '水', num: 20 },
        { name: '水之女神回城卷', num: 10 },
      ],
      skills: waterSkills,
      recipes: waterEssence,
      deity: { name: '水之女神', godFavor: 2000, belief: 2000 },
      get: '在水之神殿购买“转生卷轴：水之神裔”，使用后解锁',
    },
    '水之神裔-水法师': {
      ...waterMageBody,
      godRace: '水之神裔-海王',
      text: '水之神裔一次觉醒种族，精通对水的控制和运用，每念咒施法一次，“水龙术”的倍率就提高1倍。',
      skills: waterMageSkills,
    },
    '水之神裔-海王': {
      ...waterMageBody,
      text: '水之神裔-水法师二次觉醒种族，能将敌人拖入深海。',
      skills: { ...waterMageSkills, 深海: stone('水', 1000) },
    },
    '水之神裔-冰法师': {
      ...iceMageBody,
      godRace: '水之神裔-冰皇',
      text: '水之神裔一次觉醒种族，精通冰系魔法。',
      skills: iceSkills,
    },
    '水之神裔-冰皇': {
      ...iceMageBody,
      text: '水之神裔-冰法师二次觉醒种族，能将冰锻造成武器。',
      skills: { ...iceSkills, 寒冰锻造: stone('冰霜结晶') },
    },
  },
  hooks: {
    battleNote: () =>
      `[水分：${formatNumber(data.water)}(${Math.trunc((data.water / data.maxWater) * 100)}%)]`,
  },
  stones: { ...waterStones, ...iceStones },
  statuses: {
    强效: { ...buffLayers, text: '你的法术被增强了' },
    冰霜护体: { ...spiked },
    深海: { ...burning },
  },
};
