/*
 * Defines the hunter races and their stones, which find prey, open fights with it or spend belief
 * in the hunting god. Both branches build on the same basic skills; one adds the lair stones, the
 * other factors for defence and a forge. Stones that open a fight go through their refusals first,
 * then pay if they have a price, and call startBattle last. The sniping stone goes on from there
 * and hits the enemy directly, outside the normal attack.
 */
import { mayFight, startBattle } from '../../battle/start';
import { enemyName, renderBattlePage } from '../../battle/state';
import { stunned } from '../../battle/statusKinds';
import { battleWin } from '../../battle/win';
import { createRecipesCfg, stone } from '../../core/builders';
import { gameDay } from '../../core/calendar';
import { getRandom } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { terrainElements } from '../../core/tables';
import { standing } from '../../deities/temples';
import { addItem, reduceItem } from '../../items/bag';
import { enemy } from '../../monsters/casting';
import { afflict, lacks, strike } from '../../skills/shared';
import { getPalette } from '../../world/grid';
import { livingMyths } from '../../world/myths';
import { fitsLevels } from '../../world/spawn';
import type { RacePack } from '../pack';

const huntSkills = {
  永恒追猎: createRecipesCfg({ 魔晶石: 10 }),
  荣耀追猎: createRecipesCfg({ 魔晶石: 10 }),
  狩猎神罚: stone('魔晶石'),
  神话狙杀: stone('魔晶石', 1000),
};

/**
 * Everything in huntSkills plus the two lair stones; a change to huntSkills reaches the tracker
 * branch as well.
 */
const lairSkills = { ...huntSkills, 精英巢穴: stone('魔晶石'), 传说领地: stone('魔晶石') };

/**
 * Key under which standing() finds the belief that two of the stones spend.
 */
const god = '狩猎之神';

/** Elite monsters that live anywhere in this world, each once. */
function getElites(): string[] {
  // A set, because the same monster can be listed under several terrains and would otherwise be
  // drawn more often by getRandom.
  const elites = new Set<string>();
  for (const terrain of getPalette()) {
    // A terrain without a row or without monsters falls back to an empty object and adds nothing.
    for (const [name, monster] of Object.entries(terrainElements.get(terrain)?.monster ?? {})) {
      if (monster.type === '精英' && fitsLevels(monster, data.world.level)) elites.add(name);
    }
  }
  return [...elites];
}

/**
 * Needs a running battle, since it works on enemy(). The caller checks inBattle() first.
 */
function snipe(): void {
  // The higher of the two counts: if strike(10) gives 5000 and the enemy has 30000 maximum hit
  // points, the harm is 15000.
  const harm = Math.max(strike(10), enemy().maxHp / 2);
  enemy().hp -= harm;
  addBattleLog(`你使用了神话狙杀，对${enemyName()}造成了${harm}伤害`);
  // Sealed before the page is drawn, so the drawing already starts from the new state.
  afflict('封印', { num: 1, keep: true });
  renderBattlePage();
  // The hit points were lowered by hand above, so a kill has to be noticed by hand too.
  if (enemy().hp <= 0) battleWin();
}

/**
 * Returns true so that both lair stones can pass it on as their own result.
 */
function find(plane: string): boolean {
  addItem(plane);
  winMsg(`获得${plane}`);
  return true;
}

export const hunters: RacePack = {
  races: {
    狩猎神裔: {
      atk: 4,
      text: '狩猎之神的后裔，初始拥有狩猎之神2000点神眷和2000点信仰。攻击非神话怪物时，伤害浮动为1.2~1.5倍；攻击神话怪物时，固定为1.5倍。',
      initItems: [
        { name: '技能石：永恒追猎', num: 1 },
        { name: '狩猎之神回城卷', num: 10 },
      ],
      skills: huntSkills,
      deity: { name: '狩猎之神', godFavor: 2000, belief: 2000 },
      get: '在狩猎神殿购买“转生卷轴：狩猎神裔”，使用后解锁',
    },
    '狩猎神裔-追猎者': {
      atk: 4,
      attrPoint: 2,
      godRace: '狩猎神裔-陷阱大师',
      text: '狩猎神裔一次觉醒种族，更擅长追猎，能找到精英和传说怪物的巢穴。',
      skills: lairSkills,
    },
    '狩猎神裔-陷阱大师': {
      atk: 4,
      attrPoint: 2,
      text: '狩猎神裔-追猎者二次觉醒种族。战斗开始时，怪物的生命值变为50%，防御力降低50%，并且落入陷阱，3回合无法行动。',
      skills: lairSkills,
      // The parameter hides the imported enemy() inside this hook. Hit points are set from the
      // maximum, which itself stays as it was: 1001 becomes 500, and a defence of 75 becomes 37.
      onStartBattle(enemy) {
        enemy.hp = Math.trunc(enemy.maxHp * 0.5);
        enemy.def = Math.trunc(enemy.def * 0.5);
        afflict('陷阱', { num: 3 });
      },
    },
    '狩猎神裔-防御大师': {
      def: 1,
      defUp: 1,
      attrPoint: 2,
      godRace: '狩猎神裔-铠甲神匠',
      text: '狩猎神裔一次觉醒种族，攻击神话怪物时，伤害浮动固定为最大值。武器和护甲提供的防御力提高50%。',
      skills: huntSkills,
      defFactor: 1.5,
    },
    '狩猎神裔-铠甲神匠': {
      def: 1,
      defUp: 1,
      attrPoint: 2,
      text: '狩猎神裔-防御大师二次觉醒种族，能用神性结晶制造狩猎之神的铠甲。锻造的护甲必定是极品，但这样锻造无法完成成就“欧皇”。',
      skills: { ...huntSkills, 神甲锻造: stone('魔晶石') },
      defFactor: 1.5,
    },
  },
  hooks: {
    // Lower and upper end of the damage factor. Two equal numbers leave no spread, so myths take
    // 1.5 each time.
    blow: ({ type }) => (type === '神话' ? [1.5, 1.5] : [1.2, 1.5]),
  },
  stones: {
    永恒追猎: {
      canUse: true,
      weight: 1,
      gold: 0,
      text: '当天在地图上显示所有神话怪物的位置。',
      // Stores the day and not a flag: on the next day the stored value no longer matches, so
      // nothing has to be reset.
      func() {
        if (data.showMythDay === gameDay()) return refuse('今天你正在追猎。');
        data.showMythDay = gameDay();
        winMsg('追猎开始了！');
        return true;
      },
    },
    荣耀追猎: {
      canUse: true,
      weight: 1,
      text: '找到当前地图的一只精英怪物，并向它发起攻击。不能在副本中使用。',
      // The dungeon check comes before the search, and the fight starts only when mayFight agrees.
      func() {
        if (data.inDungeon) return refuse('在副本中不可使用');
        // An empty list of elites leaves prey without a value, which the next line turns into a
        // refusal.
        const prey = getRandom(getElites());
        if (!prey) return refuse('当前地图没有精英怪物');
        if (!mayFight(prey)) return false;
        startBattle(prey, { isPlayerFirst: true });
        return true;
      },
    },
    狩猎神罚: {
      weight: 5,
      noSuck: true,
      gold: 0,
      text: '消耗与等级同样多的狩猎之神信仰，造成攻击力（包含武器）+等级*30的伤害。不可吸血。',
      // Level 40 adds 1200 to the strike.
      myAtk: () => strike() + 30 * data.level,
      // Belief equal to the level is enough: at level 40, a belief of 40 passes and drops to 0.
      // The subtraction works on the object that standing() hands out.
      preFunc() {
        const deity = standing(god);
        if (deity.belief < data.level) return refuse('信仰不足');
        deity.belief -= data.level;
        return true;
      },
    },
    神话狙杀: {
      canUse: true,
      gold: 0,
      text: '消耗狩猎之神的10点信仰，狙击当前地图的一只神话怪物，造成攻击力（包含武器）10倍或其生命上限50%的伤害，取较高值，并封印它的技能，直到战斗结束。不能在副本中使用。',
      // Every refusal stands before the payment, so a failed attempt costs no belief.
      func() {
        if (data.inDungeon) return refuse('在副本中不可使用');
        const deity = standing(god);
        if (deity.belief < 10) return refuse('信仰不足');
        const prey = getRandom(livingMyths());
        if (!prey) return refuse('当前地图没有存活的神话怪');
        if (!mayFight(prey.name)) return false;
        deity.belief -= 10;
        startBattle(prey.name, { isPlayerFirst: true, mustAtk: true });
        // snipe() can't do without an enemy, so it runs only if startBattle has really led into a
        // battle.
        if (inBattle()) snipe();
        return true;
      },
    },
    精英巢穴: {
      canUse: true,
      weight: 1,
      gold: 0,
      text: '获得精英位面的坐标。',
      func: () => find('位面坐标：精英'),
    },
    传说领地: {
      canUse: true,
      weight: 1,
      gold: 0,
      text: '获得传说位面的坐标。',
      func: () => find('位面坐标：传说'),
    },
    神甲锻造: {
      canUse: true,
      gold: 0,
      text: '消耗10个神性结晶，锻造1件狩猎神甲。',
      // Checks for all ten crystals before taking any, then adds a single piece of armour.
      func() {
        if (lacks('神性结晶', 10)) return false;
        reduceItem('神性结晶', 10);
        addItem('狩猎神甲');
        return true;
      },
    },
  },
  statuses: {
    陷阱: { ...stunned },
  },
};
