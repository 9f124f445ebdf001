import { randomNum } from '../core/chance';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { addItem } from '../items/bag';
import { getLuck } from '../items/drops';
import { timeLapses } from './clock';
import { mayPass } from './forecast';
import { isAt } from './grid';
import type { TreasureEntry } from './types';

const digMin = 5;
/** Chance in percent, raised by one for each point of luck, and the item; of two items either. */
const finds: [number, string, string?][] = [
  [1, '武器固化卷轴', '护甲固化卷轴'],
  [5, '万能武器打孔石', '万能护甲打孔石'],
  [10, '耐磨珠宝'],
  [20, '溶解药水'],
  [50, '锻造笔记'],
];

/** The treasures known on this map, or on all others, from left to right. */
export const getTreasures = (isLocal: boolean): TreasureEntry[] =>
  Object.entries(data.treasureMaps)
    .filter(([tier]) => (Number(tier) === data.worldIndex) === isLocal)
    .flatMap(([, list]) =>
      list.toSorted(
        (one, other) => one.location[0] - other.location[0] || one.location[1] - other.location[1],
      ),
    );

/** Digs up one treasure of the player's cell. */
export function digTreasure(): void {
  const treasures = data.treasureMaps[data.worldIndex] ?? [];
  const place = treasures.findIndex(({ location }) => isAt(location));
  if (place < 0 || !mayPass(digMin)) return;
  treasures.splice(place, 1);
  const luck = getLuck();
  const found: string[] = [];
  for (const [chance, item, other] of finds) {
    if (randomNum() - luck <= chance) found.push(other && randomNum() > 50 ? other : item);
  }
  found.push('牵引卷轴');
  for (const item of found) addItem(item);
  winMsg(`你通过藏宝图找到了：${found.join('、')}`);
  timeLapses(digMin);
}
