import { getNoHunger } from '../character/race';
import { winMsg } from '../core/messages';
import { data, getLevelNow } from '../core/record';
import { elementCfgs } from '../core/tables';
import { distinct } from '../core/texts';
import { addItem, getNumByBag } from '../items/bag';
import { getLuck, rollDrop } from '../items/drops';
import { reduceEndurance } from '../items/wear';
import { timeLapses } from './clock';
import { mayPass } from './forecast';
import { findTool, useUp } from './gather';
import { contentsHere } from './grid';
import { getNeedWaterAndHungerByMin } from './survival';
import type { Resource } from './types';

/** Resources can be swept by players who are more than so many levels above their map. */
const sweepLevels = 5;
/** A sweep stops before hunger or water fall below this, or the hit points of those who never eat. */
const keptFood = 10;
const keptHp = 50;

/** Whether the player is so far above this map that he may sweep its cells. */
export const canMopUp = () => !data.inDungeon && data.level - getLevelNow(data.world.level[1]) > sweepLevels;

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

/** Why a sweep has to stop before it takes so many minutes; empty while it may go on. */
function getEnd(minutes: number): string {
  const { hunger, water } = getNeedWaterAndHungerByMin(minutes);
  const harm = getNoHunger()
    ? data.hp - hunger - water < keptHp && '血量低到50点以下'
    : (data.hunger - hunger < keptFood || data.water - water < keptFood) && '饥饿或水分降低到10点以下';
  return harm ? `采集中止，因为再采集一个将导致你的${harm}` : '';
}

/** How many of so many uses a sweep may take, and why no more. */
function findLimit(uses: number, time: number): [allowed: number, end: string] {
  for (let taken = 0; taken < uses; taken++) {
    const end = getEnd((taken + 1) * time);
    if (end) return [taken, end];
  }
  return [uses, ''];
}

/** Takes every use of every element of that name, as long as tools and health allow. */
export function mopUpElements(name: string): void {
  const refusal = getRefusal();
  if (refusal) return void winMsg(refusal);
  const row = elementCfgs.row(name);
  const elements = contentsHere()?.elementList.filter((piece) => piece.name === name) ?? [];
  const uses = elements.flatMap((element) => Array<Resource>(element.num).fill(element));
  const [allowed, limit] = findLimit(uses.length, row.time);
  if (allowed && !mayPass(allowed * row.time)) return;
  let end = limit;
  let minutes = 0;
  const total: Record<string, number> = {};
  for (const element of uses.slice(0, allowed)) {
    const tool = findTool(row);
    if (row.needItem.length && !tool) {
      end = '你没有工具了';
      break;
    }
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
  if (end) winMsg(end);
  if (!minutes) return;
  const entries = Object.entries(total).map(([item, num]) => `${item}*${num}`);
  winMsg(`你扫荡了${name}，获得：${entries.join('，')}`);
  timeLapses(minutes);
}
