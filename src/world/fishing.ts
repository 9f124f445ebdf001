import { raceRow, unlockRace } from '../character/race';
import { getRandom, randomNum } from '../core/chance';
import { data, getLevelNow } from '../core/record';
import { elementCfgs, goods, monsterCfgs, terrainElements } from '../core/tables';
import { distinct } from '../core/texts';
import { addItem, getNumByBag } from '../items/bag';
import { getLuck, rollDrop } from '../items/drops';
import type { GoodsCategory } from '../trade/types';
import { getPalette } from './grid';

/** What is special about the character's race with a rod in hand. */
export const getFishing = () => raceRow().fishing;

/** What a cast brings in when it catches no fish. */
export function missFish(): string[] {
  data.noFish++;
  if (data.noFish >= 5) unlockRace('钓鱼佬', '恭喜你解锁钓鱼佬种族！');
  const chance = (getFishing()?.isSure ? 100 : 30) + (getNumByBag('护身符：打捞者') ? 10 : 0);
  const found: string[] = [];
  if (randomNum() <= 1) {
    found.push(take('潮湿的爆炸物', 1));
  } else if (randomNum() <= chance) {
    const name = getRandom(getJunk());
    if (name) found.push(take(name, rollDrop({ name, minNum: 1, maxNum: 1 }, getLuck())));
  }
  const treasure = getFishing()?.findsTreasure && getRandom(goods.get(data.world.name)?.稀有物品 ?? []);
  if (treasure) found.push(take(treasure, 1));
  return found;
}

function take(name: string, num: number): string {
  addItem(name, num);
  return `${name}*${num}`;
}

/** Goods of one category that this map trades; some anglers catch all that the map yields besides. */
function getJunk(): string[] {
  const offers = goods.get(data.world.name);
  const roll = randomNum();
  const categories: GoodsCategory[] =
    roll <= 60 ? ['资源', '食物', '素材'] : roll <= 95 ? ['料理', '药品'] : ['稀有物品'];
  // Many maps lack some categories, but none its resources: who is sure to pull something out gets one of them.
  const junk = offers?.[getRandom(categories)!] ?? (getFishing()?.isSure && offers?.资源);
  if (!junk) return [];
  return distinct(getFishing()?.findsAll ? [...junk, ...getAllFinds()] : junk);
}

/** All that the map's elements yield and its monsters drop. */
function getAllFinds(): string[] {
  const rows = getPalette().flatMap((terrain) => terrainElements.get(terrain) ?? []);
  const elements = rows.flatMap((row) => Object.keys(row.elements));
  const [low, high] = data.world.level.map(getLevelNow);
  const monsters = rows
    .flatMap((row) => Object.keys(row.monster))
    .filter((name) => monsterCfgs.row(name).level >= low && monsterCfgs.row(name).level <= high);
  const { worldBoss, finalBoss, mythMonster } = data.world;
  const lords = [worldBoss, finalBoss, ...mythMonster.map(({ name }) => name)];
  return [
    ...elements.flatMap((name) => elementCfgs.row(name).getItem),
    ...[...monsters, ...lords].flatMap((name) => monsterCfgs.row(name).items),
  ].map((drop) => drop.name);
}
