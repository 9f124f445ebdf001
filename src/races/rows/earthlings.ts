/*
 * Supplies the earthling race line and its two awakening paths. The monk path turns kills and
 * conversions into data.merit and data.karma, which its stones then convert into damage reduction,
 * defence or awakening. The sword path crafts named tools and spends their durability on strikes,
 * marks on the enemy and buffs. The wheel stone is the longest flow: it lists the monsters on the
 * cell, prices them, asks for consent, wins a battle against each without a fight, and then
 * charges the wheels and, if they fall short, the player's life.
 */
import { tellWrath } from '../../battle/start';
import { enemyName } from '../../battle/state';
import { hasStatus, removeStatus } from '../../battle/status';
import { buffLayers } from '../../battle/statusKinds';
import { battleWin } from '../../battle/win';
import { initAttr } from '../../character/attributes';
import { unlockRace } from '../../character/race';
import { addObjHp, bestStatus } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { host } from '../../core/host';
import { markup, styled } from '../../core/markup';
import { addBattleLog, hint, msg, refuse, winMsg } from '../../core/messages';
import { conf, data, diff, getMinLevel } from '../../core/record';
import { close } from '../../core/screen';
import { monsterCfgs, type Rows } from '../../core/tables';
import { formatNumber } from '../../core/texts';
import { die } from '../../death/death';
import { getNumByBag } from '../../items/bag';
import { takeOffAbove } from '../../items/equip';
import type { ElementCfg, ElementInstance, UseContext } from '../../items/types';
import { reduceItemEndurance } from '../../items/wear';
import { chance, enemy } from '../../monsters/casting';
import { createBattleMonster, getAngryDeities } from '../../monsters/factory';
import { afflict } from '../../skills/shared';
import { timeLapses } from '../../world/clock';
import { contentsHere, isAt, terrainHere, withoutLevel } from '../../world/grid';
import { mythsHere } from '../../world/myths';
import { startOver, talentAwakening } from '../awakening';
import type { RacePack } from '../pack';
import type { RaceHooks } from '../types';

const buddhaSkills = {
  超度: stone('神性结晶', 1000),
  无量法相: stone('神性结晶', 1000),
  功德无量: stone('神性结晶', 1000),
};

const swordSkills = {
  天剑: stone('神性结晶'),
  雷剑: stone('神性结晶'),
  天雷合并: stone('神性结晶'),
  昊天镜: stone('神性结晶', 1000),
  日金轮: stone('神性结晶', 1000),
  月金轮: stone('神性结晶', 1000),
};

const artefacts = {
  天剑: createRecipesCfg({ 神性结晶: 10, 铁锭: 100, 璀璨的红宝石: 5, 虚空粉尘: 20000 }),
  雷剑: createRecipesCfg({ 神性结晶: 10, 铁锭: 100, 璀璨的紫宝石: 5, 虚空粉尘: 20000 }),
  昊天镜: createRecipesCfg({ 神性结晶: 10, 铜锭: 100, 璀璨的黄宝石: 5, 虚空粉尘: 20000 }),
  日金轮: createRecipesCfg({ 神性结晶: 10, 金锭: 100, 璀璨的绿宝石: 5, 虚空粉尘: 20000 }),
  月金轮: createRecipesCfg({ 神性结晶: 10, 金锭: 100, 璀璨的紫宝石: 5, 虚空粉尘: 20000 }),
  强化月金轮: createRecipesCfg({ 神性结晶: 100, 金锭: 1000, 璀璨的紫宝石: 50, 虚空粉尘: 200000 }),
};

const wines = {
  青果酿: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 浆果: 100 }),
  女儿红: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 神性液体: 10 }),
  竹叶青: createRecipesCfg({ 神性结晶: 10, 芦苇: 100, 龙血: 10 }),
  醉红尘: createRecipesCfg({ 神性结晶: 100, 芦苇: 100, 五彩石: 1 }),
};

const buddha = '地球人-活佛';

const monkStones: Rows<ElementCfg> = {
  超度: {
    battleUse: true,
    text: '敌人的生命上限降低攻击力+防御力，降到0时超度成功，直接赢得战斗。等级高于敌人时获得1点功德，否则获得3点；高于敌人10级以上时没有功德。',
    func() {
      const monster = enemy();
      // A negative defence counts as 0, so it never weakens the effect. With 300 attack and 200
      // defence the enemy's maximum falls by 500 per use.
      monster.maxHp -= data.atk + Math.max(data.def, 0);
      addObjHp(monster, 0);
      addBattleLog('恭请南无大慈大悲地藏王菩萨慈悲护持');
      if (monster.maxHp > 0) return true;
      // A player at level 50 gets 1 merit for a level 45 monster, 3 for one of level 50 or higher,
      // and nothing for level 40 or lower. The battle is won in each case.
      if (data.level - monster.level < 10) {
        data.merit += data.level > monster.level ? 1 : 3;
        msg(`你超度了${enemyName()}`);
      }
      return 'win';
    },
  },
  无量法相: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '每100点功德增加1%减伤，每1点善业再增加1%，最高20%，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      // Without positive merit the result is 0, however much karma there is. Otherwise 750 merit
      // and 5 karma give 7 + 5 = 12, stored as 0.12; from 20 upward the cap applies.
      const num = data.merit > 0 ? Math.min(Math.trunc(data.merit / 100) + data.karma, 20) : 0;
      data.reduceHart += num / 100;
      addBattleLog(`使用了无量法相，增加${num}%减伤`);
      return true;
    },
  },
  轮回: {
    canUse: true,
    text: '等级变为当前周目的最低等级，经验清空，每降低1级获得1点功德。至少需要20级。',
    func() {
      const lowest = getMinLevel();
      // Below the lowest level of a later playthrough it would take merit away.
      if (data.level < 20 || data.level < lowest) return refuse('等级不足');
      // Has to precede startOver(), which resets the level this difference is taken from. Level 60
      // with a lowest level of 1 earns 59 merit.
      data.merit += data.level - lowest;
      startOver();
      // Gear too high for the new level comes off before initAttr() recalculates, so it no longer
      // counts towards the attributes.
      takeOffAbove(lowest);
      initAttr();
      return true;
    },
  },
  功德无量: {
    canUse: true,
    text: '消耗100点功德，获得1点善业，恢复所有生命值、饥饿、水分和理智，防御力提高1点。',
    func() {
      if (data.merit < 100) return refuse('功德不足');
      data.merit -= 100;
      data.karma++;
      bestStatus();
      data.san = data.maxSan;
      // Raises defence at once. For 地球人-活佛 the new karma point also counts in onInitAttr, where it
      // adds to attack as well the next time attributes are recalculated.
      data.def++;
      return true;
    },
  },
  功德圆满: {
    canUse: true,
    text: '觉醒为地球人-活佛。需要90级、200点善业，并且背包中有神格（不消耗）。',
    func() {
      if (diff === '扩展难度') return refuse('扩展难度无法使用该技能！');
      if (data.level < 90) return refuse('至少90级才可以使用！');
      if (data.karma < 200) return refuse('善业不足');
      // Only ownership is tested; nothing is taken from the bag.
      if (!getNumByBag('神格')) return refuse('你需要神格来感悟');
      talentAwakening(buddha);
      winMsg('恭喜你完成了二次觉醒！');
      return true;
    },
  },
};

type Sword = '天剑' | '雷剑';

/** The first tool of that name with enough durability; refuses if the bag has none. */
function findTool(name: string, need = 1): ElementInstance | false {
  // A piece without a durability value counts as 0 and is passed over. The durability must sit in
  // one piece: two swords with 5 points each do not satisfy a need of 10.
  const tool = data.bag.find((piece) => piece.name === name && (piece.endurance ?? 0) >= need);
  return tool ?? refuse(`你的身上没有携带耐久度足够的${name}`);
}

/**
 * Finds and wears down the tool in one step. On false findTool() has already told the player why,
 * so callers just return.
 */
function useTool(name: string): boolean {
  const tool = findTool(name);
  if (tool) reduceItemEndurance(tool);
  return Boolean(tool);
}

/** Damage of the swords, from the player's own attack without the weapon's. */
const slash = (rate: number) => Math.trunc(data.atk * rate) * (hasStatus(data, '蔷薇') ? 2 : 1);

/**
 * Builds the matching pair of sword stones. One name serves as the tool in the bag, the stone and
 * the status on the enemy, so the three must be renamed together. The tool is paid for before any
 * status is applied, so a missing sword leaves no mark. Under 神游 the other sword's mark is added
 * too, and a single strike then meets the status condition of 天雷合并.
 */
const sword = (own: Sword, other: Sword): Partial<ElementCfg> => ({
  noSuck: true,
  text: `消耗${own}1点耐久，造成攻击力（不包含武器）3倍的伤害，并使敌人获得${own}状态10回合。不可吸血。`,
  myAtk: () => slash(3),
  preFunc() {
    if (!useTool(own)) return false;
    afflict(own);
    if (hasStatus(data, '神游')) afflict(other);
    return true;
  },
});

const wheels = ['月金轮', '强化月金轮'];

/** Everything that prowls on this cell, in the order in which it is shown. */
function getPrey(): string[] {
  // The position of a name in the result matters, because getPrice() pairs angry deities with it
  // by index. A cell without contents simply adds nothing. The end boss counts only on its own
  // terrain, and the world boss only at nextPoint while world.pass is not set.
  const { world, nextPoint } = data;
  const names = [
    ...(contentsHere()?.monsterList ?? []).map(withoutLevel),
    ...mythsHere().map(({ name }) => name),
    ...(world.endBoss && terrainHere() === world.endTerrain ? [world.endBoss] : []),
    ...(isAt(nextPoint) && !world.pass ? [world.worldBoss] : []),
  ];
  // The list keeps a festival's monster that has gone with its festival.
  return names.filter((name) => monsterCfgs.has(name));
}

const isImmune = (name: string) => monsterCfgs.row(name).noOneKill;

/** The durability that it takes: a point for 100 of their hit points, tenfold for those immune to it. */
function getPrice(prey: string[]): number {
  // Each comes in place of one monster; once beaten, it has forgotten the player.
  const deities = getAngryDeities();
  const costs = prey.map((name, i) => monsterCfgs.row(deities[i] ?? name).hp * (isImmune(name) ? 10 : 1));
  // Rounded up once, on the total: two monsters with 120 and 130 hit points cost 3 points, not 2 +
  // 2. An empty list costs 0.
  return Math.ceil(costs.reduce((sum, cost) => sum + cost, 0) / 100);
}

/** Kills monsters without a fight. */
function reap(prey: string[]): void {
  for (const name of prey) {
    // battleWin() receives no monster, so the current one has to be placed in data before each
    // call. No time passes per kill because driveWheels() lets it pass once for the whole sweep.
    data.battleMonster = createBattleMonster(name);
    battleWin({ noSoul: true, passTime: 0, canDistort: false });
  }
}

/** Pays with the durability of the wheels; each point that they lack costs the player 100 hit points. */
function payWheels(points: number): void {
  let rest = points;
  // filter() builds a separate array, so the loop is not disturbed if a wheel leaves the bag while
  // it is being worn down.
  for (const wheel of data.bag.filter(({ name }) => wheels.includes(name))) {
    if (!rest) return;
    // Wheels are drained one after another in bag order. A price of 30 against wheels with 10 and
    // 15 points leaves 5 unpaid, which costs 500 hit points.
    const paid = Math.min(rest, wheel.endurance ?? 0);
    reduceItemEndurance(wheel, paid);
    rest -= paid;
  }
  data.hp -= rest * 100;
}

/**
 * Everything up to the second question only reads, so cancelling there costs nothing. After that
 * the order is fixed: clear the flag, kill, pay, then look at whether the player survived.
 */
function driveWheels(ctx: UseContext): boolean {
  if (data.inDungeon) return refuse('在副本中不可使用');
  const held = data.bag.filter(({ name }) => wheels.includes(name));
  if (!held.length) return refuse('你的身上没有携带“月金轮”或“强化月金轮”');
  const found = getPrey();
  // data.zhc lets the sweep include monsters that are otherwise immune, at their tenfold price.
  const prey = data.zhc ? found : found.filter((name) => !isImmune(name));
  const price = getPrice(prey);
  // Adds up all wheels carried, of either kind. It is zero or negative when they cover the price,
  // and then the warning about death does not appear.
  const lack = price - held.reduce((sum, { endurance }) => sum + (endurance ?? 0), 0);
  const question = '月金轮的耐久不足，强行驱动将导致死亡，是否继续？';
  // Equality counts as deadly: 5 missing points cost 500, which leaves a player with exactly 500
  // hit points at 0.
  if (lack * 100 >= data.hp && !host.confirm(question)) return false;
  const wrath = prey.map(tellWrath).find(Boolean);
  if (wrath && !host.confirm(`${wrath}，是否继续？`)) return false;
  // The flag is good for one sweep. It is cleared after both questions, so cancelling keeps it,
  // but before the empty case, so a sweep that finds nothing uses it up.
  data.zhc = false;
  if (!prey.length) {
    winMsg(found.length ? '月金轮无法对当前怪物造成伤害' : '你找不到任何怪物');
    return true;
  }
  reap(prey);
  payWheels(price);
  // Tests the hit points that are really left instead of relying on the earlier forecast, since
  // the wins happen in between.
  if (data.hp > 0) {
    timeLapses(5);
    return true;
  }
  const end = '你强行驱动月金轮，最终耗尽了生命';
  hint(end);
  close('item-use-win', 'bag', 'home');
  // Set before die() is called, so the context already carries the decision by then.
  ctx.deathDecided = true;
  die(end);
  return true;
}

const swordStones: Rows<ElementCfg> = {
  天剑: sword('天剑', '雷剑'),
  雷剑: sword('雷剑', '天剑'),
  天雷合并: {
    noSuck: true,
    text: '敌人同时有天剑和雷剑状态时才能使用，消耗天剑和雷剑各10点耐久，造成攻击力（不包含武器）10倍的伤害，并移除这两个状态。不可吸血。',
    myAtk: () => slash(10),
    preFunc() {
      const thunder = findTool('雷剑', 10);
      // Looks for the second sword only if the first was found, so the player reads one refusal at
      // most.
      const sky = thunder && findTool('天剑', 10);
      if (!thunder || !sky) return false;
      if (!hasStatus(enemy(), '天剑') || !hasStatus(enemy(), '雷剑')) {
        return refuse('怪物身上必须同时有天剑和雷剑状态');
      }
      // Reached only when both swords and both marks are present, so neither sword is worn down
      // for a strike that does not happen. The tool's name doubles as the name of the status to
      // remove.
      for (const tool of [thunder, sky]) {
        reduceItemEndurance(tool, 10);
        removeStatus(enemy(), tool.name);
      }
      const news = '恭喜你解锁狐族！';
      // The roll is made only while the race is still locked, and the news appears only if
      // unlockRace() succeeds.
      if (!conf.races.includes('狐族') && chance(1) && unlockRace('狐族', news)) addBattleLog(news);
      return true;
    },
  },
  昊天镜: {
    battleUse: true,
    text: '消耗昊天镜1点耐久，敌人每回合受到攻击力（不包含武器）2倍的伤害，直到战斗结束。',
    func() {
      if (!useTool('昊天镜')) return false;
      // Fixed at the moment of use: 300 attack gives 600 per turn, or 1200 under 临江. Later changes
      // to attack do not alter the number handed over here.
      const harm = Math.trunc(data.atk * 2) * (hasStatus(data, '临江') ? 2 : 1);
      afflict('昊天镜', { keep: true, harm });
      addBattleLog('昊!天!镜!');
      return true;
    },
  },
  日金轮: {
    battleUse: true,
    battleCanUseNum: 1,
    text: '消耗日金轮1点耐久，增加20%减伤，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!useTool('日金轮')) return false;
      const num = hasStatus(data, '临江') ? 30 : 20;
      data.reduceHart += num / 100;
      addBattleLog(`使用了日金轮，增加${num}%减伤`);
      return true;
    },
  },
  月金轮: {
    canUse: true,
    quality: 0,
    text: '直接击杀当前格子的所有怪物，每100点怪物生命值消耗月金轮1点耐久，耐久不足时，每缺少1点消耗100HP。对免疫即死的怪物无效。不能在副本中使用。',
    func: (_piece, ctx) => driveWheels(ctx),
  },
};

const monk: RaceHooks = {
  /** Each kill costs merit. A maximum of 0 means that 超度 has won the battle without killing. */
  onWin({ maxHp }) {
    if (maxHp > 0) data.merit--;
  },
  sheetNote() {
    const [karma, points] = ['善业', formatNumber(data.karma)].map((text) => styled('red', text));
    return markup`(功德/${karma}：${formatNumber(data.merit)}/${points})`;
  },
  battleNote: () => `[功德：${formatNumber(data.merit)}]`,
};

export const earthlings: RacePack = {
  races: {
    地球人: {
      atkUp: 1,
      attrPoint: 2,
      text: '无法装备武器，投掷品的直接伤害翻倍。',
      get: '使用“回城卷轴”（不包括两种神殿回城卷）时，5%概率遭遇时空乱流，回城失败并解锁该种族',
    },
    '地球人-佛门': {
      defUp: 1,
      attrPoint: 2,
      godRace: '-1',
      text: '地球人一次觉醒种族。用“超度”渡化怪物获得功德，杀生则每次损失1点功德。每100点功德，“无量法相”增加1%减伤。无法使用神灵之力，只能通过技能“功德圆满”改变种族。',
      skills: { ...buddhaSkills, 功德圆满: stone('神性结晶'), 轮回: stone('神性结晶') },
      // Both counters start from zero on entering the path. 地球人-活佛 has no such reset, so the karma
      // gathered before the second awakening stays and feeds its onInitAttr.
      onToRace() {
        data.merit = 0;
        data.karma = 0;
      },
      ...monk,
    },
    '地球人-活佛': {
      defUp: 1,
      attrPoint: 2,
      text: '地球人-佛门功德圆满后的种族。每次重新计算属性时，每1点善业提供1点攻击力和1点防御力。',
      skills: { ...buddhaSkills, 轮回: stone('神性结晶') },
      ...monk,
      // Runs as part of recalculating attributes, so the bonus follows the current karma: 200
      // points add 200 to attack and to defence.
      onInitAttr() {
        data.atk += data.karma;
        data.def += data.karma;
      },
    },
    '地球人-蜀山': {
      atkUp: 1,
      attrPoint: 2,
      godRace: '地球人-酒剑仙',
      text: '地球人一次觉醒种族，能制造飞剑和法宝。',
      skills: swordSkills,
      recipes: artefacts,
    },
    '地球人-酒剑仙': {
      atkUp: 1,
      attrPoint: 2,
      text: '地球人-蜀山二次觉醒种族，饮酒能强化自身。\n一壶浊酒伴长风，\n醉里挥毫剑似虹。\n踏遍青山人未老，\n回头四海月明中。',
      skills: swordSkills,
      recipes: { ...artefacts, ...wines },
    },
  },
  hooks: {
    mayWear: ({ isWeapon }) => !isWeapon,
  },
  stones: { ...monkStones, ...swordStones },
  statuses: {
    昊天镜: { text: '昊!天!镜!' },
    天剑: { num: 10, type: 'buff', text: '天剑已出鞘' },
    雷剑: { num: 10, type: 'buff', text: '雷剑已出鞘' },
    临江: { ...buffLayers, text: '青果酿下肚，昊天镜和日金轮威力大增' },
    蔷薇: { ...buffLayers, text: '女儿红下肚，天剑和雷剑威力大增' },
    神游: { ...buffLayers, text: '竹叶青下肚，天剑和雷剑相互呼应' },
  },
};
