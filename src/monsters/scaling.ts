import { game } from '../core/game';
import { data, diff, levelsPerOrder } from '../core/record';
import { session } from '../core/session';
import { dungeons, monsterCfgs, playerCustomBoss } from '../core/tables';
import { type AffixSums, rollAffix } from '../items/affixes';
import { markAffixes } from './names';
import type { BattleMonster, MonsterCfg, MonsterType } from './types';

const tierExp: Record<MonsterType, number> = { '': 1, 精英: 5, 传说: 10, 神话: 20 };
/** Its level never rises, and it is no template for other monsters. */
const harmless = '无害小动物';

export const inEndlessDungeon = () => dungeons.get(data.world.name)?.type === 2;

/** Raises the fresh monster table to the current playthrough, or a raised one by the playthroughs that have `passed`. */
export function renderMonster(passed?: number): void {
  const steps = passed ?? data.order - 1;
  const laterOrder = data.order > 1;
  const hard = diff === '硬核难度' || diff === '扩展难度';
  for (const [name, row] of monsterCfgs) {
    if (name === harmless) continue;
    const tier = tierExp[row.type];
    row.level += steps * levelsPerOrder;
    if (hard) row.exp = row.level * (laterOrder ? 15 : 5) * tier;
    else if (!laterOrder) continue;
    else row.exp += (passed ? passed * levelsPerOrder : row.level) * 10 * tier;
  }
}

const isTemplate = (name: string, row: MonsterCfg) =>
  !name.includes('宝石巨人') &&
  name !== harmless &&
  name !== '创世神' &&
  !playerCustomBoss.has(name) &&
  !row.cthulhuMonster &&
  !row.isFestival &&
  !row.isNpc &&
  !row.noOneKill;

/** The strongest monster of a tier as it was one playthrough earlier; built once, then kept. */
function getTemplate(type: MonsterType, order: number): BattleMonster | null {
  const key = `${order}${type}`;
  const known = session.orderUpMonsterTemp.get(key);
  if (known) return known;
  let top: [string, MonsterCfg] | null = null;
  for (const [name, row] of monsterCfgs) {
    if (row.type !== type || !isTemplate(name, row)) continue;
    if (!top || row.level > top[1].level) top = [name, row];
  }
  if (!top) return null;
  const template = game.createBattleMonster(top[0], { isControl: true, order: order - 1 });
  session.orderUpMonsterTemp.set(key, template);
  return template;
}

export function addAttrs(monster: BattleMonster, { atk = 0, def = 0, hp = 0, suck = 0 }: AffixSums): void {
  monster.atk += atk;
  monster.def += def;
  monster.hp += hp;
  monster.suck += suck;
}

/** Strengthens a monster for a later playthrough; the current one also stacks affixes on it. */
export function orderUp(monster: BattleMonster, order = data.order): void {
  if (order <= 1 || monster.keepAttr) return;
  const template = getTemplate(monster.type, order);
  if (template) addAttrs(monster, template);
  if (order !== data.order) return;
  const sums: AffixSums = {};
  const counts: Record<string, number> = {};
  for (let i = 1; i < order; i++) {
    const affix = rollAffix(monster.level, sums);
    counts[affix] = (counts[affix] ?? 0) + 1;
  }
  markAffixes(monster, counts);
  addAttrs(monster, sums);
}
