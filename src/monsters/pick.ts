import { getRandom } from '../core/chance';
import { data, getLevelNow } from '../core/record';
import { monsterCfgs, terrainArray, terrainElements } from '../core/tables';
import type { MonsterType } from './types';

/** Every monster of a map's terrains, once for each terrain it lives on. */
export const getMonsterListByMapName = (map = data.world.name): string[] =>
  (terrainArray.get(map) ?? []).flatMap((terrain) => Object.keys(terrainElements.row(terrain).monster));

/** Whether a monster is an ordinary one: no gem giant, no final boss, none of a festival or of the Old Gods. */
export function isCommon(name: string): boolean {
  const { isFestival, cthulhuMonster } = monsterCfgs.row(name);
  const { finalBoss } = data.maps[data.worldIndex];
  return !name.includes('宝石巨人') && name !== finalBoss && !isFestival && !cthulhuMonster;
}

const ranks: MonsterType[] = ['', '精英', '传说', '神话'];

/**
 * A monster of this map that matches a resident's rank, or the next higher one: it lends the resident its
 * strength, or is what he wants hunted. A hunt takes neither humans nor what guards the map's end.
 */
export function getNpcRandomMonster(
  { rank }: { rank: MonsterType },
  { isPrey = false } = {},
): string | undefined {
  const { worldBoss, level } = data.maps[data.worldIndex];
  const [low, high] = level.map(getLevelNow);
  const fits = (name: string) => {
    const row = monsterCfgs.row(name);
    if (!isCommon(name) || row.level < low || row.level > high || (isPrey && row.human)) return false;
    return !isPrey || (name !== worldBoss && row.type !== '神话');
  };
  const all = getMonsterListByMapName().filter(fits);
  const byRank = ranks
    .slice(ranks.indexOf(rank))
    .map((type) => all.filter((name) => monsterCfgs.row(name).type === type));
  return getRandom(byRank.find((names) => names.length) ?? all);
}
