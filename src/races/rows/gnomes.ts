/*
 * Defines the gnome races, the recipes they can make and the stones for buried explosives and for
 * robot mounts. Recipes are built up in layers, from powder and charges to blasting, engineering
 * and masterworks, and the final form receives them together. Buried charges live in
 * data.buryExplosive by world and cell, where 引诱 sums them up and clears them. The robot stones
 * work on data.mount: 装弹 sets its yzd flag, 地精万岁 demands it, and an attack that uses up the robot
 * calls sacrifice last among its steps on the mount.
 */
import { battleOtherAtk, reduceShield, wouldKill } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { createRecipesCfg, stone } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, hint, refuse } from '../../core/messages';
import { data, here } from '../../core/record';
import { close } from '../../core/screen';
import { elementCfgs, type Rows } from '../../core/tables';
import { wouldOutlive } from '../../death/death';
import { addItem, getNumByBag, reduceItem, reduceItemById } from '../../items/bag';
import { openBench } from '../../items/bench';
import { takeOff } from '../../items/equip';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { afflict } from '../../skills/shared';
import { isExplosive } from '../../world/explosives';
import { nuclearExplosion, tellRuin } from '../../world/ruin';
import type { RacePack } from '../pack';

const furnace = '熔炉';

/**
 * The suffixes give three ores separate keys for sulphur, while 黑火药 below asks for 硫磺 without a
 * suffix.
 */
const powder = {
  '硫磺-1': createRecipesCfg({ 铜矿: 1 }, 0, furnace),
  '硫磺-2': createRecipesCfg({ 铁矿: 1 }, 0, furnace),
  '硫磺-3': createRecipesCfg({ 金矿: 1 }, 0, furnace),
  硝酸钾: createRecipesCfg({ 纤维: 10, 木材: 1 }, 0, furnace),
  木炭: createRecipesCfg({ 木材: 1 }, 0, furnace),
  黑火药: createRecipesCfg({ 硝酸钾: 15, 木炭: 3, 硫磺: 2 }, 1, null, 20),
  强化黑火药: createRecipesCfg({ 黑火药: 3, 魔力水晶: 1 }, 1),
};

const charges = {
  劣质炸药: createRecipesCfg({ 黑火药: 3, 石头: 2, 兽皮: 1, 纤维: 2 }, 1),
  魔晶炸药: createRecipesCfg({ 黑火药: 10, 魔晶石: 5, 兽皮: 1, 纤维: 2 }, 1),
  '骨刺炸药-1': createRecipesCfg({ 强化黑火药: 5, 骨刺: 10, 大地之皮: 2, 幽灵蛛丝: 4 }, 1),
  '骨刺炸药-2': createRecipesCfg({ 强化黑火药: 5, 蜈蚣节肢: 10, 鳄鱼皮: 2, 水纹毒丝: 4 }, 1),
};

/**
 * Contains everything the base race can make plus three stronger mixtures, so awakening into
 * 地精-爆破师 loses no recipe.
 */
const blasting = {
  ...powder,
  信仰火药: createRecipesCfg({ 黑火药: 5, 信仰雕像: 5 }, 1),
  ...charges,
  魔法炸药: createRecipesCfg({ 强化黑火药: 10, 魔法宝石: 5, 灰白的皮: 3, 枯朽粘液: 5 }, 1),
  飓风炸药: createRecipesCfg({ 信仰火药: 2, 飓风魔核: 5, 飓风魔皮: 3, 染血锁环: 5 }, 1),
};

const engineering = {
  '坐骑：伐木机器人': createRecipesCfg({ 铁锭: 500, 铜锭: 300, 神性结晶: 3, 魔力之源: 5 }, 1),
  心脏起搏器: createRecipesCfg({ 雷角: 10, 铁锭: 2, 铜锭: 1 }, 1),
  空间撕裂器: createRecipesCfg({ 铁锭: 3, 铜锭: 1, 时空粉尘: 1 }, 1),
};

/**
 * The three elements made here are ingredients of the bomb further down, which takes 5, 5 and 10
 * of them.
 */
const masterworks = {
  某元素235: createRecipesCfg({ 神格: 1 }, 1),
  某元素239: createRecipesCfg({ 神格: 1, 虚空粉尘: 10000 }, 1),
  某元素241: createRecipesCfg({ 神格: 1, 龙魂宝石: 1 }, 1),
  会裂开的炸药: createRecipesCfg({ 某元素235: 5, 某元素239: 5, 某元素241: 10, 铁锭: 50, 铜锭: 20 }, 1),
  '坐骑：载弹机器人': createRecipesCfg({ 铁锭: 300, 铜锭: 200, 暴风龙眼: 3, 魔力之源: 5 }, 1),
};

const gnomeBody = { hp: 100, hunger: 50, water: 50 };

const mineSkills = { 埋雷: stone('木炭', 1000), 引诱: stone('纤维', 1000) };

const gnomeStones: Rows<ElementCfg> = {
  埋雷: {
    canUse: true,
    gold: 0,
    text: '在当前格子埋藏炸药，关闭窗口前不限次数。每次时间流逝时，这一格每埋有1个炸药，就有1%概率被怪物触发，全部白白炸掉。',
    func() {
      // Checked before any window changes, so a refusal leaves the item window open.
      if (!data.bag.some(isExplosive)) return refuse('你背包中没有炸药');
      close('item-use-win');
      openBench('select-explosive-win');
      return true;
    },
  },
  引诱: {
    battleUse: true,
    gold: 0,
    text: '将敌人引到埋藏的炸药上并全部引爆，造成炸药总攻击力30%~60%的伤害，无视防御。伤害达到敌人生命上限的一半时，使敌人眩晕3回合。',
    func() {
      // The empty fallbacks let an unused world or cell end in the refusal below. The later write
      // to cells therefore happens only when cells is the stored object, not a temporary one.
      const cells = data.buryExplosive[data.world.name] ?? {};
      const buried = Object.entries(cells[here()] ?? {});
      if (!buried.length) return refuse('这里没有埋藏炸药');
      // Three charges of 100 attack and one of 500 make 800, so the harm is rolled between 240 and
      // 480.
      const power = buried.reduce((sum, [name, num]) => sum + elementCfgs.row(name).atk * num, 0);
      if (power <= 0) return refuse('这里没有埋藏炸药或炸药总伤害小于等于0');
      const harm = randomNum(Math.trunc(0.3 * power), Math.trunc(0.6 * power));
      // The cell is emptied only after both refusals, so a failed attempt keeps the charges.
      cells[here()] = {};
      enemy().hp -= reduceShield(enemy(), harm);
      addBattleLog(`你引爆了埋藏的炸药，${enemyName()}受到了${harm}伤害`);
      // The rolled harm is compared, not the amount returned by reduceShield. With 1001 maximum
      // hit points, 500 is enough.
      if (harm >= Math.trunc(enemy().maxHp / 2)) afflict('眩晕', { num: 3 });
      // Reports the kill to the caller, since the hit points were lowered directly here.
      return enemy().hp <= 0 ? 'win' : true;
    },
  },
};

const bomb = '会裂开的炸药';

const bombAtk = 10_000_000;

/**
 * Tests name and not showName, so a robot renamed by 装弹 is still recognised. Without a mount the
 * player gets the refusal.
 */
const drives = (robot: string): boolean =>
  Boolean(data.mount?.name.endsWith(robot)) || refuse(`必须驾驶${robot}时才能使用`);

/** The damage that the player himself takes from a lumber robot that rams the enemy. */
const getRecoil = () => Math.trunc((data.mount?.endurance ?? 0) * 0.2);

/** Asks before an explosion that would kill the player himself, or take more from him. */
function mayIgnite(harm: number, ruin: string[] = []): boolean {
  // A deadly blow counts as a loss only if wouldOutlive is false as well.
  const dies = wouldKill(harm) && !wouldOutlive();
  const losses = dies ? ['你自己会被炸死', ...ruin] : ruin;
  // With nothing to lose, no question is asked and the attack goes ahead.
  return !losses.length || host.confirm(`${losses.join('，')}，是否确认引爆？`);
}

/** Uses up the ridden robot, without the explosion of one that is destroyed. */
function sacrifice(): void {
  // The robot is kept in a variable because its id is still needed after takeOff has dealt with
  // the mount slot.
  const robot = data.mount;
  if (!robot) return;
  takeOff('mount');
  reduceItemById(robot.id);
}

/** Stones that need a certain robot as mount, but no certain race. */
const forRiders: Partial<ElementCfg> = { fitsRace: () => true };

const robotStones: Rows<ElementCfg> = {
  启动备用模式: {
    ...forRiders,
    noSuck: true,
    gold: 0,
    text: '需要乘骑伐木机器人。让它撞向敌人并自爆，造成等同于剩余耐久的伤害，使敌人眩晕3回合，自己受到剩余耐久20%的伤害。不可吸血。',
    myAtk: () => data.mount?.endurance ?? 0,
    preFunc: () => drives('伐木机器人') && mayIgnite(getRecoil()),
    // The recoil must be worked out while the robot is still ridden: 500 endurance gives 100, but
    // without a mount getRecoil yields 0.
    atkAfter() {
      afflict('眩晕', { num: 3 });
      battleOtherAtk(getRecoil(), data, { sparesMount: true });
      sacrifice();
    },
  },
  地精万岁: {
    ...forRiders,
    noSuck: true,
    gold: 0,
    text: '需要乘骑已装弹的载弹机器人。引爆会裂开的炸药，对敌人和自己造成10000000点伤害，并摧毁周围5*5的地形。不能在副本中使用。不可吸血。',
    myAtk: () => bombAtk,
    // The refusals come first and the question last, so the player is not asked to confirm an
    // explosion that cannot happen.
    preFunc() {
      if (data.inDungeon) return refuse('不能在副本中使用');
      if (!drives('载弹机器人')) return false;
      if (!data.mount?.yzd) return refuse('你驾驶的载弹机器人未装弹');
      return mayIgnite(bombAtk, tellRuin());
    },
    atkAfter() {
      // The returned amount is kept for the log, as it need not equal bombAtk.
      const harm = battleOtherAtk(bombAtk, data, { sparesMount: true });
      sacrifice();
      addBattleLog(`你受到了${bomb}造成的${harm}伤害`);
      nuclearExplosion();
    },
  },
  装弹: {
    ...forRiders,
    canUse: true,
    gold: 0,
    text: '需要乘骑载弹机器人。装载1个会裂开的炸药。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('不能在副本中使用');
      // drives already fails without a mount; the second test lets TypeScript treat data.mount as
      // present below.
      if (!drives('载弹机器人') || !data.mount) return false;
      if (data.mount.yzd) return refuse('你驾驶的载弹机器人已装弹');
      if (!getNumByBag(bomb)) return refuse(`你背包中没有${bomb}`);
      const danger =
        '机器人的耐久一旦耗尽，炸药就会爆炸：你会死亡，周围5*5的地形、家和家里的所有东西都会被摧毁';
      if (!host.confirm(`${danger}，是否确认装弹？`)) return false;
      // Nothing changes until the bomb is in the bag and the player has agreed. The flag then
      // stands for the bomb taken from the bag, and 卸弹 reverses both.
      Object.assign(data.mount, { yzd: true, showName: '载弹机器人-已装弹' });
      reduceItem(bomb);
      hint('装弹完成');
      return true;
    },
  },
  卸弹: {
    ...forRiders,
    canUse: true,
    gold: 0,
    text: '需要乘骑载弹机器人。卸下装载的会裂开的炸药。',
    func() {
      if (!drives('载弹机器人') || !data.mount) return false;
      if (!data.mount.yzd) return refuse('你驾驶的载弹机器人未装弹');
      Object.assign(data.mount, { yzd: false, showName: null });
      addItem(bomb);
      hint('卸弹完成');
      return true;
    },
  },
};

/**
 * Both first awakenings name the same godRace. 地精-工程师 alone has no mine skills, and the shared
 * final form brings them back.
 */
export const gnomes: RacePack = {
  races: {
    地精: {
      ...gnomeBody,
      text: '可以在熔炉制作硫磺、木炭和硝酸钾，在工作台制作黑火药和各种地精科技。商会不喜欢地精，次元交易所的价格为原来的10倍。',
      skills: mineSkills,
      recipes: { ...powder, ...charges },
      get: '钓鱼时，如果没钓到鱼，则有1%几率获得“潮湿的爆炸物”，使用后解锁地精种族',
    },
    '地精-爆破师': {
      ...gnomeBody,
      attrPoint: 2,
      godRace: '地精-爆破工程师',
      text: '地精一次觉醒种族，能制作更强的炸药。',
      skills: mineSkills,
      recipes: blasting,
    },
    '地精-工程师': {
      ...gnomeBody,
      attrPoint: 2,
      godRace: '地精-爆破工程师',
      text: '地精一次觉醒种族，放弃炸药，专攻工程。',
      recipes: engineering,
    },
    '地精-爆破工程师': {
      ...gnomeBody,
      attrPoint: 2,
      text: '地精-爆破师和地精-工程师共同的二次觉醒种族，集两家之长。',
      skills: mineSkills,
      recipes: { ...blasting, ...engineering, ...masterworks },
    },
  },
  stones: { ...gnomeStones, ...robotStones },
};
