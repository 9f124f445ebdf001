import { unlockRace } from '../character/race';
import { getMonthShift } from '../core/calendar';
import { randomNum } from '../core/chance';
import { msg } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { elementCfgs } from '../core/tables';
import { addItem, getBagItemByName, getNumByBag } from '../items/bag';
import { addLuck, getLuck } from '../items/drops';
import { getShowName } from '../items/piece';
import type { DropEntry, ElementCfg } from '../items/types';
import { reduceEndurance } from '../items/wear';
import { taskOver } from '../tasks/guide';
import { timeLapses } from './clock';
import { entriesHere } from './entries';
import { speakFinds } from './finds';
import { getFishing, missFish } from './fishing';
import { mayPass } from './forecast';
import { contentsHere } from './grid';
import type { Resource } from './types';

/** Game minutes of one exploration. */
export const searchMin = 30;

const isRod = ({ needItem }: ElementCfg) => needItem[0] === '鱼竿';
export const findTool = ({ needItem }: ElementCfg) => needItem.find((tool) => getBagItemByName(tool));

/** Lets time pass, and tells screen readers what it has brought to the cell. */
export function exploreCell(): void {
  if (!mayPass(searchMin)) return;
  taskOver('203');
  // Monsters come and go with each exploration; all else stays.
  const known = entriesHere().filter(({ kind }) => kind !== 'monster');
  timeLapses(searchMin);
  speakFinds(known, '没有新的发现');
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
  const way = getGatherWay(element);
  if (!way) return void msg(`缺少工具:${row.needItem.join()}`, { isKept: false });
  const { tool, minutes } = way;
  if (!mayPass(minutes)) return;
  if (name === '树木') taskOver('104');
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
  if (name === '草丛' && element.num <= 0) taskOver('103');
  if (gained.length) msg(`采集${name},获得：${gained.join()}`);
  else msg('什么也没采集到', { isKept: false });
  session.festival?.onGathered?.(row.time);
  const known = entriesHere();
  timeLapses(minutes);
  speakFinds(known);
}

/** Takes a use off an element; after the last one the element is gone. */
export function useUp(element: Resource): void {
  element.num--;
  if (element.num > 0) return;
  const { name } = element;
  data.gathered[name] = (data.gathered[name] || 0) + 1;
  if (name === '浆果丛' && data.gathered[name] >= 1000) unlockRace('精灵', '恭喜你解锁精灵种族！');
  const contents = contentsHere()!;
  contents.elementList = contents.elementList.filter((piece) => piece !== element);
}

const count = (name: string, num: number) =>
  `${getShowName({ name, showName: elementCfgs.row(name).showName })}*${num}`;

/** Rolls one drop of an element and puts it into the bag; answers it in words. Half of the fish get away. */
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
