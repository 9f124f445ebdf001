import { getAreaName } from '../areas/land';
import { spendDrug } from '../character/level';
import { raceRow, unlockRace } from '../character/race';
import { gameDay } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { getTimeWords } from '../core/dates';
import { host } from '../core/host';
import { guarded, msg, refuse, reportError, says } from '../core/messages';
import { data, diff, isRace, readCell } from '../core/record';
import { close, open } from '../core/screen';
import { save, saveWorlds, whenSaved } from '../core/store';
import { mapConfig } from '../core/tables';
import { parseFloat2Fiexd } from '../core/texts';
import { isOverloaded, reduceItemByAll } from '../items/bag';
import { getHeld } from '../items/pay';
import { taskOver } from '../tasks/guide';
import { renderMapElements } from './cell';
import { timeLapses } from './clock';
import { speakFinds } from './finds';
import { mayPass } from './forecast';
import { freshWorld } from './generate';
import { contentsHere, isExplored, moveInto, setShowMap, terrainAt } from './grid';
import { tellMyths } from './myths';
import type { CellKey, Location } from './types';

/** Game minutes of one step. */
const moveMin = 60;

const longestCover = 3000;
/** Game minutes of a look around in another world. */
export const arrivalMin = 30;

/**
 * Moves the player to another world; with `takesTime` he also looks around there. False if that failed and
 * was undone. An error after the arrival undoes nothing.
 */
export function toWorld(tier: number, { takesTime = true } = {}): boolean {
  if (tier > 0) taskOver('401');
  open('loading');
  host.later(() => close('loading'), longestCover);
  const hasMoved = changeWorld(tier);
  if (hasMoved) {
    guarded(() => arrive(takesTime));
    // Even after an error on arrival, since the game record names this world from now on.
    saveWorlds();
  }
  whenSaved(() => close('loading'));
  return hasMoved;
}

function changeWorld(tier: number): boolean {
  const { worldIndex, world, inDungeon } = data;
  const before = { ...data, worlds: [...data.worlds], maps: [...data.maps], temples: { ...data.temples } };
  try {
    if (!inDungeon) data.worlds[worldIndex] = world;
    Object.assign(data, { inDungeon: false, dungeonKilled: [], dungeonLevel: 1 });
    enter(tier, tier > worldIndex);
    return true;
  } catch (error) {
    Object.assign(data, before);
    reportError(error);
    return false;
  }
}

function enter(tier: number, goingUp: boolean): void {
  data.worldIndex = tier;
  // The list has no gaps.
  for (let lower = 0; lower <= tier; lower++) data.worlds[lower] ??= freshWorld(lower);
  const world = data.worlds[tier];
  const { nextPoint, prePoint } = world;
  moveInto(world);
  const exit = goingUp ? prePoint : (nextPoint ?? prePoint);
  data.location = [...exit!];
  msg(`进入[${world.name}]`);
}

function arrive(takesTime: boolean): void {
  if (takesTime) {
    setShowMap();
    timeLapses(arrivalMin);
  }
  if (data.showMythDay === gameDay()) tellMyths();
}

/** Whether the difficulty leads that far; says so where it doesn't. */
export function mayEnter(tier: number): boolean {
  if (diff !== '新人难度' || tier <= 1) return true;
  says('新人难度不能进入第三个地图以及之后的地图');
  return false;
}

/** A tap on an exit of the cell. */
export function clickWorldExit(tier: number): void {
  if (mayEnter(tier) && mayPass(arrivalMin)) toWorld(tier);
}

/** Makes the land of this world anew. Explored cells, the home and the myth monsters stay. */
export function dazaibian(): void {
  const { worldIndex, world } = data;
  const { showMap, home, pass, mythMonster } = world;
  delete data.temples[worldIndex];
  moveInto({ ...freshWorld(worldIndex), showMap, home, pass, mythMonster });
  data.worlds[worldIndex] = data.world;
}

/** Another map takes this one's place; the exits that lead here bear its name. */
export function changeMap(): void {
  const tier = data.worldIndex;
  const map = getRandom(mapConfig[tier].filter(({ name }) => name !== data.world.name));
  if (!map) return;
  data.maps[tier] = { ...map };
  const exits = [
    [data.worlds[tier - 1], data.worlds[tier - 1]?.nextPoint],
    [data.worlds[tier + 1], data.worlds[tier + 1]?.prePoint],
  ] as const;
  for (const [world, exit] of exits) if (exit) world.map[exit[1]][exit[0]] = map.name;
  dazaibian();
  saveWorlds();
}

/** The name that the player reads on a cell. */
export const getCellName = (cell: Location) => (!data.inDungeon && getAreaName(cell)) || terrainAt(cell);

/** Deletes what was dropped on the cell where the player stands now. */
function clearLosts(): void {
  const contents = contentsHere();
  if (contents) contents.losts = [];
}

function getStepMinutes(): number {
  if (isRace('亡灵族')) return 30;
  const minutes = isRace('树人') ? moveMin * 2 : moveMin;
  return data.spd ? Math.trunc(minutes / (1 + parseFloat2Fiexd(data.spd / 100))) : minutes;
}

/** Walks to a neighbouring cell; `cell` is empty beyond the edge of the grid. */
export function moveToNeighbour(cell: CellKey | ''): void {
  if (data.inDungeon) return void refuse('副本内不能移动');
  if (!cell) return;
  let minutes = getStepMinutes();
  if (isOverloaded()) {
    if (isRace('亡灵族') || data.runStatus.力量药剂 > 0)
      minutes *= 1 + Math.trunc(data.weight / data.maxWeight);
    else if (!raceRow().teleports) return void refuse('太重了，无法移动');
  }
  if (data.runStatus.敏捷药剂 > 0) minutes = Math.trunc(minutes / 2);
  if (!mayPass(minutes, { act: `花${getTimeWords(minutes * 60_000).replace('时0分钟', '时')}走这一步` }))
    return;
  taskOver('201');
  spendDrug('力量药剂');
  data.location = readCell(cell);
  clearLosts();
  close('home');
  msg(`前往了[${getCellName(data.location)}]`);
  spendDrug('敏捷药剂');
  setShowMap();
  timeLapses(minutes);
  speakFinds();
}

/** Teleports to an explored cell for one 小型传送阵, which star spirits don't need. False if it can't be. */
export function teleportTo(cell: CellKey): boolean {
  const target = readCell(cell);
  if (!isExplored(...target)) return refuse('只能传送已显示的地图');
  if (!raceRow().teleports) {
    if (!getHeld('小型传送阵')) return refuse('需要消耗1个小型传送阵');
    reduceItemByAll('小型传送阵', 1);
    if (randomNum() <= 1) unlockRace('断肠人', '恭喜你解锁了断肠人！');
  }
  clearLosts();
  data.location = target;
  const flag = data.world.mapFlags[cell] ? '🚩' : '';
  msg(`传送到了[${flag}${getCellName(target)}]`);
  setShowMap();
  renderMapElements();
  speakFinds();
  save();
  return true;
}
