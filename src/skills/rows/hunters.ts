/*
 * Provides the hunter skill stones, which find prey on the current map, start fights with it,
 * spend the hunting god's belief or hand out items. Target searches read the current world: elites
 * come from the terrain tables, myth monsters from the world's own list. A prey must be found
 * before belief is paid and the battle is started. The direct shot in `snipe` works on the enemy
 * that this start has set up.
 */
import { startBattle } from '../../battle/start';
import { enemyName, renderBattlePage } from '../../battle/state';
import { battleWin } from '../../battle/win';
import { gameDay } from '../../core/calendar';
import { getRandom } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { redraw } from '../../core/screen';
import { type Rows, terrainElements } from '../../core/tables';
import { addItem, reduceItem } from '../../items/bag';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { getPalette } from '../../world/grid';
import { afflict, lacks, standing, strike } from '../shared';

const god = '狩猎之神';

/** Elite monsters that live anywhere in this world, each once. */
function getElites(): string[] {
  // The lower bound is widened by 10 and the upper isn't: a world of levels 30 to 50 accepts
  // elites from 20 to 50.
  const [lowest, highest] = data.world.level;
  const elites = new Set<string>();
  for (const terrain of getPalette()) {
    // Terrain without an entry or without monsters counts as empty. The set merges a monster that
    // lives in several terrains, so it isn't drawn more often.
    for (const [name, { type, level }] of Object.entries(terrainElements.get(terrain)?.monster ?? {})) {
      if (type === '精英' && level >= lowest - 10 && level <= highest) elites.add(name);
    }
  }
  return [...elites];
}

function snipe(): void {
  // Takes the higher of ten strikes' worth and half the enemy's maximum HP: 5000 against 30000 HP
  // deals 15000.
  const harm = Math.max(strike(10), enemy().maxHp / 2);
  enemy().hp -= harm;
  addBattleLog(`你使用了神话狙杀，对${enemyName()}造成了${harm}伤害`);
  afflict('封印', { num: 1, keep: true });
  renderBattlePage();
  // The damage is written straight to the enemy's HP here, so this function has to check for the
  // kill itself. The seal and the redraw come before it, while the battle is still on.
  if (enemy().hp <= 0) battleWin();
}

function find(plane: string): boolean {
  addItem(plane);
  winMsg(`获得${plane}`);
  return true;
}

export const hunters: Rows<ElementCfg> = {
  永恒追猎: {
    canUse: true,
    weight: 1,
    gold: 0,
    text: '当天在地图上显示所有神话怪物的位置。',
    func() {
      // Storing the day instead of a flag means nothing has to be reset: on another day the
      // comparison fails and the skill works again.
      if (data.showMythDay === gameDay()) return refuse('今天你正在追猎。');
      data.showMythDay = gameDay();
      winMsg('追猎开始了！');
      redraw('to-map', 'map-win');
      return true;
    },
  },
  荣耀追猎: {
    canUse: true,
    weight: 1,
    text: '找到当前地图的一只精英怪物，并向它发起攻击。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('在副本中不可使用');
      const prey = getRandom(getElites());
      // With no elite in range there is nothing to draw, and the skill is refused before a battle
      // starts.
      if (!prey) return refuse('当前地图没有精英怪物');
      startBattle(prey, true);
      return true;
    },
  },
  狩猎神罚: {
    weight: 5,
    noSuck: true,
    gold: 0,
    text: '消耗与等级同样多的狩猎之神信仰，造成攻击力（包含武器）+等级*30的伤害。不可吸血。',
    myAtk: () => strike() + 30 * data.level,
    preFunc() {
      const deity = standing(god);
      // Belief equal to the level is enough: at level 40 the cost is 40, and 39 is refused with
      // nothing taken.
      if (deity.belief < data.level) return refuse('信仰不足');
      deity.belief -= data.level;
      return true;
    },
  },
  神话狙杀: {
    canUse: true,
    gold: 0,
    text: '消耗狩猎之神的10点信仰，狙击当前地图的一只神话怪物，造成攻击力（包含武器）10倍或其生命上限50%的伤害，取较高值，并封印它的技能，直到战斗结束。不能在副本中使用。',
    func() {
      if (data.inDungeon) return refuse('在副本中不可使用');
      const deity = standing(god);
      if (deity.belief < 10) return refuse('信仰不足');
      // A deathTime of null marks a living monster, so killed ones can't be chosen.
      const prey = getRandom(data.world.mythMonster.filter(({ deathTime }) => deathTime === null));
      if (!prey) return refuse('当前地图没有存活的神话怪');
      // Paid only after a target was found, so a map without living myth monsters costs no belief.
      deity.belief -= 10;
      startBattle(prey.name, true, false, true);
      // `snipe` needs a current enemy, so it is skipped when startBattle hasn't led to a battle.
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
    func() {
      if (lacks('神性结晶', 10)) return false;
      reduceItem('神性结晶', 10);
      addItem('狩猎神甲');
      return true;
    },
  },
};
