import { getNoHunger, raceRow, unlockRace } from '../character/race';
import { getMonthShift } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { msg, winMsg } from '../core/messages';
import { data, getMinLevel } from '../core/record';
import { session } from '../core/session';
import { elementCfgs, goods, monsterCfgs, terrainElements } from '../core/tables';
import { distinct } from '../core/texts';
import { addItem, getBagItemByName, getNumByBag } from '../items/bag';
import { addLuck, getLuck, rollDrop } from '../items/drops';
import { getShowName } from '../items/piece';
import type { DropEntry, ElementCfg } from '../items/types';
import { reduceEndurance } from '../items/wear';
import { taskOver } from '../tasks/guide';
import type { GoodsCategory } from '../trade/types';
import { timeLapses } from './clock';
import { contentsHere, getPalette } from './grid';
import { getNeedWaterAndHungerByMin } from './survival';
import type { Resource } from './types';

/** Game minutes of one exploration. */
export const searchMin = 30;

/** Levels above the best of a map from which its resources can be swept. */
const sweepLevels = 5;
/** What a sweep leaves to a character: points of hunger and water, or hit points. */
const keptFood = 10;
const keptHp = 50;

const isRod = ({ needItem }: ElementCfg) => needItem[0] === '鱼竿';
const findTool = ({ needItem }: ElementCfg) => needItem.find((tool) => getBagItemByName(tool));

/** Costs time only; what is found is what time brings. */
export function exploreCell(): void {
  taskOver('203');
  timeLapses(searchMin);
}

/** The tool with which an element is taken now, none for a bare hand, and the minutes; null without the tool that it needs. */
export function getGatherWay({ name }: Resource): { tool?: string; minutes: number } | null {
  const row = elementCfgs.row(name);
  const tool = findTool(row);
  if (tool || !row.needItem.length) return { tool, minutes: row.time };
  return row.canHand ? { minutes: row.time * 2 } : null;
}

/** Gathers once from an element of the cell. */
export function gatherElement(id: string): void {
  const element = contentsHere()?.elementList.find((piece) => piece.id === id);
  if (!element) return;
  const { name } = element;
  const row = elementCfgs.row(name);
  if (name === '树木') taskOver('104');
  const way = getGatherWay(element);
  if (!way) return void msg(`缺少工具:${row.needItem.join()}`, { isKept: false });
  const { tool, minutes } = way;
  if (tool) {
    reduceEndurance(tool);
    if (tool.includes('镐')) taskOver('105');
  }
  data.safeRun = false;

  const gained: string[] = [];
  const rounds = (isRod(row) && getFishing()?.rounds) || 1;
  for (let round = 0; round < rounds; round++) {
    for (const drop of row.getItem) gained.push(...rollGatherDrop(drop, isRod(row)));
  }
  useUp(element);
  if (gained.length) msg(`采集${name},获得：${gained.join()}`);
  else msg('什么也没采集到', { isKept: false });
  session.festival?.onGathered?.(row.time);
  timeLapses(minutes);
}

/** One use less; the last one takes the element away. */
function useUp(element: Resource): void {
  element.num--;
  if (element.num > 0) return;
  const { name } = element;
  data.gathered[name] = (data.gathered[name] || 0) + 1;
  if (name === '草丛') taskOver('103');
  if (name === '浆果丛' && data.gathered[name] >= 1000) unlockRace('精灵', '恭喜你解锁精灵种族！');
  const contents = contentsHere()!;
  contents.elementList = contents.elementList.filter((piece) => piece !== element);
}

const count = (name: string, num: number) =>
  `${getShowName({ name, showName: elementCfgs.row(name).showName })}*${num}`;

const getFishing = () => raceRow().fishing;

/** One yield of one use, in words; every second fish gets away. */
function rollGatherDrop(drop: DropEntry, withRod: boolean): string[] {
  const { name, minNum, maxNum } = addLuck(drop, getLuck());
  const month = getMonthShift('gathered');
  const extra = withRod && getNumByBag('护身符：渔夫') && randomNum() <= 20 ? 1 : 0;
  const num = randomNum(minNum + month, maxNum + month + extra);
  const isCaught = num > 0 && (!withRod || (!getFishing()?.missesFish && randomNum() <= 50));
  if (!isCaught) return withRod ? missFish() : [];
  if (withRod) data.noFish = 0;
  addItem(name, num);
  return [count(name, num)];
}

/** What hangs on the hook when no fish does. */
function missFish(): string[] {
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

/** Things of one category that this map trades; some anglers catch whatever the map holds. */
function getJunk(): string[] {
  const roll = randomNum();
  const categories: GoodsCategory[] =
    roll <= 60 ? ['资源', '食物', '素材'] : roll <= 95 ? ['料理', '药品'] : ['稀有物品'];
  const junk = goods.get(data.world.name)?.[getRandom(categories)!];
  if (!junk) return [];
  return distinct(getFishing()?.findsAll ? [...junk, ...getAllFinds()] : junk);
}

/** All that the map's elements yield and its monsters drop. */
function getAllFinds(): string[] {
  const rows = getPalette().flatMap((terrain) => terrainElements.get(terrain) ?? []);
  const elements = rows.flatMap((row) => Object.keys(row.elements));
  const [low, high] = data.world.level.map((level) => level + getMinLevel() - 1);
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

/** Whether the player is so far above this map that he may sweep its cells. */
export const canMopUp = () =>
  !data.inDungeon && data.level - (data.world.level[1] + getMinLevel() - 1) > sweepLevels;

/** What can be swept here with the tools at hand, and the minutes that it takes. */
export function getMopUpList(): { name: string; minutes: number }[] {
  const elements = contentsHere()?.elementList ?? [];
  return distinct(elements.map(({ name }) => name))
    .filter((name) => {
      const { mopUp, needItem } = elementCfgs.row(name);
      return mopUp && (!needItem.length || needItem.some((tool) => getNumByBag(tool)));
    })
    .map((name) => {
      const uses = elements.filter((one) => one.name === name).reduce((sum, { num }) => sum + num, 0);
      return { name, minutes: uses * elementCfgs.row(name).time };
    });
}

/** Why nothing may be swept now; empty when it may. */
function getRefusal(): string {
  if (getNoHunger()) return data.hp < data.maxHp * 0.2 ? '血量低于20%时无法扫荡' : '';
  return data.hunger <= 0 || data.water <= 0 ? '饥饿和口渴时无法扫荡' : '';
}

/** Why a sweep ends before a use that brings it to so many minutes. */
function getEnd(minutes: number): string {
  const { hunger, water } = getNeedWaterAndHungerByMin(minutes);
  if (getNoHunger()) {
    return data.hp - hunger - water < keptHp ? '采集中止，因为再采集一个将导致你的血量低到50点以下' : '';
  }
  const isShort = data.hunger - hunger < keptFood || data.water - water < keptFood;
  return isShort ? '采集中止，因为再采集一个将导致你的饥饿或水分降低到10点以下' : '';
}

/** Takes every use of every element of that name, as long as tools and health allow. */
export function mopUpElements(name: string): void {
  const refusal = getRefusal();
  if (refusal) return void winMsg(refusal);
  const row = elementCfgs.row(name);
  const total: Record<string, number> = {};
  let minutes = 0;
  let end = '';
  for (const element of contentsHere()?.elementList.filter((piece) => piece.name === name) ?? []) {
    while (element.num > 0 && !end) {
      const tool = findTool(row);
      end = getEnd(minutes + row.time) || (row.needItem.length && !tool ? '你没有工具了' : '');
      if (end) break;
      if (tool) reduceEndurance(tool);
      for (const drop of row.getItem) {
        const num = rollDrop(drop, getLuck());
        if (num <= 0) continue;
        addItem(drop.name, num);
        total[drop.name] = (total[drop.name] || 0) + num;
      }
      minutes += row.time;
      useUp(element);
    }
  }
  if (end) winMsg(end);
  if (!minutes) return;
  const entries = Object.entries(total).map(([item, num]) => `${item}*${num}`);
  winMsg(`你扫荡了${name}，获得：${entries.join('，')}`);
  timeLapses(minutes);
}
