import { addExp, level } from '../character/level';
import { getMonthShift } from '../core/calendar';
import { randomNum } from '../core/chance';
import { data } from '../core/record';
import { elementCfgs, monsterCfgs } from '../core/tables';
import { countTempleKill } from '../deities/temples';
import { addItem } from '../items/bag';
import { addLuck, getLuck } from '../items/drops';
import type { DropEntry } from '../items/types';
import { createBattleMonster } from '../monsters/factory';
import { countNpcKill } from '../residents/tasks';

/** What the beaten enemy may drop, changed by the fate month and by luck. */
export function getBattleWinItems(): DropEntry[] {
  const enemy = data.battleMonster;
  if (!enemy) return [];
  const drops = data.worldReallyNum >= 100 ? [...enemy.reallyItems, ...enemy.items] : enemy.items;
  const luck = getLuck();
  const shift = getMonthShift('loot');
  if (!shift) return luck ? drops.map((drop) => addLuck(drop, luck)) : [...drops];
  const own = new Set(monsterCfgs.row(enemy.name).items.map((drop) => drop.name));
  return drops.map((drop) => {
    const by = own.has(drop.name) ? shift : 0;
    return addLuck({ ...drop, minNum: drop.minNum + by, maxNum: drop.maxNum + by }, luck);
  });
}

const isKnown = (name: string) =>
  (name.startsWith('图纸：') && data.forgeRecipes.includes(name.slice('图纸：'.length))) ||
  (name.startsWith('位面坐标：') && data.dungeon.includes(name.slice('位面坐标：'.length)));

/** Rolls the drops into the bag, except recipes and planes known already; answers a text for each item won. */
export function addKillMonsterItems(drops: DropEntry[]): string[] {
  const won: string[] = [];
  for (const { name, minNum, maxNum, attr, showName } of drops) {
    if (isKnown(name)) continue;
    const num = randomNum(minNum, maxNum);
    if (num <= 0) continue;
    data.getMonsterItemCount[name] = (data.getMonsterItemCount[name] ?? 0) + num;
    addItem(name, num, attr);
    won.push(`${elementCfgs.row(name).showName || showName || name}*${num}`);
  }
  return won;
}

export function countKill(name: string): void {
  data.killedMonster[name] = (data.killedMonster[name] ?? 0) + 1;
}

/** Adds a drop to the batch, joined with the same item unless their attributes differ. */
function merge(batch: DropEntry[], drop: DropEntry, num: number): void {
  const own = drop.attr && JSON.stringify(drop.attr);
  const same = batch.find(
    ({ name, attr }) => name === drop.name && (!own || (attr && JSON.stringify(attr) === own)),
  );
  if (same) {
    same.minNum += num;
    same.maxNum += num;
  } else batch.push({ ...drop, minNum: num, maxNum: num });
}

/** Kills monsters at once, without battles; answers a text about what that brought. */
export function batchKillMonster(names: string[]): string {
  const batch: DropEntry[] = [];
  let exp = 0;
  for (const name of names) {
    const monster = createBattleMonster(name);
    data.battleMonster = monster;
    for (const drop of getBattleWinItems()) {
      const num = randomNum(drop.minNum, drop.maxNum);
      if (num > 0) merge(batch, drop, num);
    }
    countKill(name);
    countTempleKill(name);
    countNpcKill(name, { isTold: false });
    exp += addExp(monster.exp, monster.level);
  }
  data.battleMonster = null;
  const won = addKillMonsterItems(batch);
  level();
  return `击杀了${names.length}个怪物，EXP+${exp}，获得：${won.join()}`;
}
