/*
 * Defines the rows of explosives, ridden robots, a few battle and travel tools, and dragon eggs.
 * Rows that differ only in figures come from the builders bomb, robot and egg, which also attach
 * the shared hooks. A robot's yzd flag says whether it carries the big bomb; its weight, its
 * explosion and the damage foretold by getBlast each read that flag, so they have to agree. Hooks
 * act directly on the player's data and on the current enemy.
 */
import { battleOtherAtk, reduceShield } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { addStatus, getStatus } from '../../battle/status';
import type { Combatant } from '../../battle/types';
import { grantSkill } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { elementCfgs, type Rows } from '../../core/tables';
import { randomLocation, setShowMap } from '../../world/grid';
import { nuclearExplosion } from '../../world/ruin';
import { addItem, weigh } from '../bag';
import { heal, teleport } from '../effects';
import type { ElementCfg, ElementInstance } from '../types';

const bomb = (atk: number, weight: number): Partial<ElementCfg> => ({
  isThrow: true,
  atk,
  weight,
  voidDust: 10,
  gold: 50,
  text: '投掷时自己也会受到炸药攻击力10%的伤害；也可以埋在地下',
  // The tenth is taken from the piece's own attack, not its row's: a piece with 500 passes 50 on.
  // The log shows what battleOtherAtk answers for it.
  throwFunc(piece) {
    const harm = battleOtherAtk(piece.atk * 0.1, data);
    addBattleLog(`你受到了炸药造成的${harm}伤害`);
  },
});

/** What the bomb adds to the weight of the robot that carries it. */
const bombWeight = 2000;
const bombAtk = 10_000_000;

/** While the robot is ridden, it weighs nothing. */
function ride(robot: ElementInstance, isRidden: boolean): void {
  // Starts from the row, because the piece's own weight is 0 while ridden and can't be restored
  // from itself. A loaded 载弹机器人 comes back as 8000 + 2000 = 10000.
  robot.weight = isRidden ? 0 : elementCfgs.row(robot.name).weight + (robot.yzd ? bombWeight : 0);
  weigh();
}

/** Damage that ignores defence and damage reduction; only a shield absorbs it. */
function blast(holder: Combatant, harm: number): void {
  // The harm is cut to a whole number first, then only what reduceShield answers comes off the
  // health. There is no floor at 0 here.
  holder.hp -= reduceShield(holder, Math.trunc(harm), { sparesMount: true });
}

/**
 * Reads the row's durability, since the piece's own wears down as it takes damage for the rider.
 * With 30000 the rider is hit for 3000 and an enemy for 9000.
 */
const getForce = (robot: ElementInstance) => elementCfgs.row(robot.name).endurance ?? 0;
/** The part of its force that hits the rider. */
const recoil = 0.1;

function explode(robot: ElementInstance): void {
  const force = getForce(robot);
  const enemy = data.battleMonster;
  blast(data, force * recoil);
  // A robot can also break outside a battle; then there is no enemy and only the rider is hit.
  if (enemy) blast(enemy, force * 0.3);
  addStatus(data, getStatus('眩晕', { num: 2 }));
  addBattleLog(`你的${robot.name}已损坏，并自爆了`);
  // An empty robot is done here. What follows is the bomb's own blast, added to the robot's.
  if (!robot.yzd) return;
  const bombText = `你的${robot.name}装载的会裂开的炸药爆炸了`;
  if (enemy) {
    const harm = battleOtherAtk(bombAtk, enemy);
    addBattleLog(`${bombText}，对${enemyName()}造成了${harm}伤害`);
  }
  // The bomb goes through battleOtherAtk, not blast, so its harm is worked out apart from the
  // robot's force. The terrain is hit last, with or without an enemy.
  const harm = battleOtherAtk(bombAtk, data, { sparesMount: true });
  addBattleLog(`${bombText}，对你造成了${harm}伤害`);
  nuclearExplosion();
}

/**
 * The own fields are spread last, so a row can replace any default, hooks included.
 */
const robot = (own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  isMount: true,
  tdi: true,
  onlyOne: true,
  quality: 1,
  voidDust: 200,
  gold: 1000,
  changeEquip: ride,
  selfDes: explode,
  // Foretells what explode deals to the rider, before any reduction: 500 for an empty 载弹机器人,
  // 10000500 for a loaded one. It repeats the sums of explode, so change both together.
  getBlast: (piece) => getForce(piece) * recoil + (piece.yzd ? bombAtk : 0),
  ...own,
});

function startHeart(pacemaker: ElementInstance): true {
  const draw = randomNum();
  let result = '眩晕1回合';
  // The limits add up: up to 30 heals, above that up to 50 costs health, and the rest stuns. Each
  // outcome answers true, even a bad one.
  if (draw <= 30) {
    heal(pacemaker);
    result = '生命值完全恢复了';
  } else if (draw <= 50) {
    // A tenth of the maximum, not of the health left: 1234 at most costs 123.
    data.hp -= Math.trunc(data.maxHp * 0.1);
    result = '生命值降低了10%';
  } else addStatus(data, getStatus('眩晕', { num: 1 }));
  addBattleLog(`使用了心脏起搏器，${result}`);
  return true;
}

/** What gnomes mix, build and blow up. */
export const explosives: Rows<ElementCfg> = {
  硫磺: { elemental: { 金: 3 } },
  硝酸钾: { elemental: { 木: 2, 土: 1 } },
  木炭: { elemental: { 木: 1, 火: 3 } },
  黑火药: { elemental: { 火: 10, 极: 5 } },
  强化黑火药: { elemental: { 火: 20, 极: 10 } },
  信仰火药: { elemental: { 火: 30, 极: 15 } },
  劣质炸药: bomb(80, 1),
  魔晶炸药: bomb(200, 2),
  骨刺炸药: bomb(500, 3),
  魔法炸药: bomb(1200, 5),
  飓风炸药: bomb(3000, 5),
  '坐骑：伐木机器人': robot({
    endurance: 30000,
    weight: 12000,
    skills: grantSkill('启动备用模式'),
    text: '乘骑时用自己的耐久替你承受伤害，耐久耗尽后自爆：敌人受到9000点伤害，你受到3000点并眩晕2回合；乘骑时没有重量',
  }),
  心脏起搏器: {
    battleUse: true,
    battleCanUseNum: 1,
    weight: 10,
    voidDust: 100,
    gold: 500,
    text: '30%概率恢复全部生命值，20%概率失去生命上限10%的生命值，50%概率眩晕1回合，每场战斗只能使用一次',
    // getHp prefers this hook to the stored hp, so the value follows the player's maximum at that
    // moment.
    myHp: () => data.maxHp,
    func: startHeart,
  },
  空间撕裂器: {
    canUse: true,
    quality: 2,
    weight: 20,
    voidDust: 100,
    gold: 500,
    text: '立即传送到当前地图的随机位置，不能在副本中使用',
    func() {
      // Checked before anything moves, so a refusal leaves the player in place.
      if (data.inDungeon) return refuse('不能在副本中使用');
      teleport(randomLocation());
      setShowMap();
      return true;
    },
  },
  某元素235: { elemental: { 极: 30 } },
  某元素239: { elemental: { 极: 30 } },
  某元素241: { elemental: { 极: 30 } },
  会裂开的炸药: {
    elemental: { 极: 100 },
    weight: 2000,
    text: '无法投掷，埋在地下也没有伤害，只能由载弹机器人装载',
  },
  '坐骑：载弹机器人': robot({
    endurance: 5000,
    weight: 8000,
    skills: { ...grantSkill('装弹', 1000), ...grantSkill('卸弹', 1000), ...grantSkill('地精万岁') },
    text: '乘骑时用自己的耐久替你承受伤害，耐久耗尽后自爆：敌人受到1500点伤害，你受到500点并眩晕2回合，装载的炸药也会爆炸，对你造成10000000点伤害，并摧毁周围5*5的地形和家；乘骑时没有重量',
  }),
};

/**
 * The name given here, behind 坐骑：, has to be that of an existing mount item, as both the text and
 * the hatched item are built from it.
 */
const egg = (dragon: string): Partial<ElementCfg> => ({
  canUse: true,
  quality: 4,
  weight: 10,
  voidDust: 20000,
  gold: 100000,
  text: `使用后孵化出坐骑：${dragon}`,
  func() {
    addItem(`坐骑：${dragon}`);
    return true;
  },
});

export const dragonEggs: Rows<ElementCfg> = {
  金色龙蛋: egg('金龙'),
  银色龙蛋: egg('银龙'),
  青铜龙蛋: egg('青铜龙'),
  翡翠龙蛋: egg('翡翠龙'),
};
