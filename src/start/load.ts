import { addObjHp } from '../character/vitals';
import { gameDay } from '../core/calendar';
import { getRandom } from '../core/chance';
import { host } from '../core/host';
import { alertWin } from '../core/messages';
import { isObject } from '../core/reading';
import { conf, data, isLent, setConf, setData } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { shareSlotNames } from '../core/slots';
import { load, loadConf, loadWorlds, saveConf, saveWorlds, whenSaved } from '../core/store';
import { allMapList, deitys, mapConfig, races } from '../core/tables';
import { getFirstName } from '../core/texts';
import { endStart, openSlot } from '../core/thisPage';
import { moveMark } from '../death/revival';
import { freshWorld, placeMissingTemples, placeTemples } from '../world/generate';
import { mapNum, moveInto, xnum, ynum } from '../world/grid';
import { addMyths } from '../world/myths';
import type { Location, MapCfg, World } from '../world/types';
import { startGame, startGuard, stopStart } from './play';
import { areWorlds, getRace, isGame, lacksAttributes, wholeConf, wholeGame } from './whole';

/** A game that hangs the page has done so by this time after its start. */
const provingTime = 2000;

/** The maps of games from versions in which each tier had only one. */
const firstMaps = ['孤岛', '地底', '半岛', '大陆', '死地', '战场', '帝国', '龙谷', '神界'];

/** Loads the slot and goes on with its game, or offers the races for a new one. */
export async function startSelectRace(): Promise<void> {
  await startGuard(openGame);
  // The game counts as sound once it has been drawn and written without hanging the page.
  host.later(() => whenSaved(endStart), provingTime);
}

async function openGame(): Promise<void> {
  setConf(wholeConf(await loadConf()));
  shareSlotNames(conf);
  if (conf.closeFestival) session.festival = null;

  if (!(await openSlot(tryAgain))) {
    session.damaged = true;
    stopStart();
    return;
  }
  const stored = await load();
  if (stored === 'unreadable' || Array.isArray(stored)) {
    session.damaged = true;
    open('start-warning');
    return;
  }
  close('start-warning');
  const race = getRace({ ...stored });
  if (!races.has(race)) {
    alertWin(`你的种族[${race}]在本游戏中不存在，请先更新游戏。更新后仍然这样，再前往系统中删档重玩`);
    stopStart();
    return;
  }
  if (!isGame(stored)) {
    session.isInit = true;
    open('init-plot');
    return;
  }
  await goOn(stored);
}

/** Asks whether to open a game that has hung the page at several starts in a row. */
const tryAgain = () =>
  host.confirm(
    `存档${conf.savedName.split('-')[1]}连续几次没能打开。点“取消”打开系统，可以切换到别的存档，或者还原备份；点“确定”再试一次。它不会被删除。`,
  );

async function goOn(stored: Record<string, unknown>): Promise<void> {
  const worlds = stored.worlds ?? (await loadWorlds());
  if (!areWorlds(worlds)) {
    session.damaged = true;
    setData(wholeGame(stored, []));
    host.alert(
      '你的地图文件已损坏，请立刻点击打开系统页面，点击存档还原，将存档还原到上一次自动备份，否则你的地图信息和家里所有东西都会丢失',
    );
    stopStart();
    return;
  }
  setData(wholeGame(stored, worlds));
  if (stored.worlds) saveWorlds();
  repair(stored);
  await startGame({ useSuper: data.useSuper, respec: lacksAttributes(stored) });
}

/** Brings a game of any earlier version up to date. */
function repair(stored: Record<string, unknown>): void {
  giveMaps();
  restoreCurrentWorld(stored);
  takeBackMount();
  countPlaythrough();
  repairMaps();
  repairMark();
  findExits();
  if (!data.inDungeon) addMyths();
  addTemples();
}

function giveMaps(): void {
  if (data.maps.length) return;
  data.maps = firstMaps.slice(0, data.worlds.length + 1).map((name) => ({ ...allMapList.row(name) }));
}

const hasGrid = ({ map }: World) => map.length === ynum && map.every((row) => row.length === xnum);

/** A world whose cells were lost is made again. */
function restoreCurrentWorld({ world }: Record<string, unknown>): void {
  findCurrentWorld();
  if (data.inDungeon || (isObject(world) && world.mapElements && hasGrid(data.world))) return;
  rebuild(data.worldIndex, gameDay());
  saveWorlds();
}

/** A new world for that tier; home and the beaten gatekeeper are taken over. Its myths have moved on `day`. */
function rebuild(tier: number, day: string | null = null): void {
  const old = data.worlds[tier] ?? data.world;
  // Its temples stood on the old grid.
  delete data.temples[tier];
  const world = { ...freshWorld(tier), home: old.home, pass: old.pass };
  for (const myth of world.mythMonster) myth.day = day;
  data.worlds[tier] = world;
  if (tier === data.worldIndex && !data.inDungeon) moveInto(world);
}

/** Takes away a mount that the game no longer has, and the hit points that it gave. */
function takeBackMount(): void {
  if (data.mount?.name !== '坐骑：水之女神') return;
  data.maxHp -= 10_000;
  addObjHp(data, 0);
  data.mount = null;
}

/** Notes the highest playthrough in the settings, over all races and for this one. */
export function countPlaythrough(): void {
  if (isLent()) return;
  const race = getFirstName(data.race.name);
  if (conf.maxOrder >= data.order && (conf.raceMaxOrder[race] ?? 0) >= data.order) return;
  conf.maxOrder = Math.max(conf.maxOrder, data.order);
  conf.raceMaxOrder[race] = Math.max(conf.raceMaxOrder[race] ?? 0, data.order);
  saveConf();
}

/** Makes sure that each tier has one of its own maps, and that each world belongs to its map; else makes it anew. */
function repairMaps(): void {
  let repaired = data.maps.length > mapNum || data.worlds.length > mapNum;
  data.maps.length = Math.min(data.maps.length, mapNum);
  data.worlds.length = Math.min(data.worlds.length, mapNum);
  for (const [tier, map] of data.maps.entries()) {
    if (mapConfig[tier].some(({ name }) => name === map?.name)) continue;
    data.maps[tier] = { ...getRandom<MapCfg>(mapConfig[tier])! };
    repaired = true;
  }
  data.worlds = data.worlds.filter(
    (world, tier) => data.worlds.findIndex(({ name }) => name === world.name) === tier,
  );
  findCurrentWorld();
  for (const [tier, world] of data.worlds.entries()) {
    if (data.maps[tier]?.name === world.name && hasGrid(world)) continue;
    rebuild(tier);
    repaired = true;
  }
  if (!repaired) return;
  saveWorlds();
  host.alert(
    '检测到你的地图已损坏，已经为你自动修复，修复后地图相当于完全重置了，但是会保留你这个地图的家和通关情况',
  );
}

/**
 * Earlier versions took a mark along into the next playthrough as it was: it led to a world that the player hasn't
 * reached yet, among monsters that would kill him at once.
 */
function repairMark(): void {
  if (data.bind && !data.worlds[data.bind.index]) moveMark();
}

/** Finds the place of the running world among all worlds, and puts it there instead of an older copy. */
function findCurrentWorld(): void {
  const place = data.worlds.findIndex(({ name }) => name === data.world.name);
  data.worldIndex = Math.min(place >= 0 ? place : data.worldIndex, data.worlds.length - 1);
  if (data.inDungeon) return;
  if (place >= 0) data.worlds[place] = data.world;
  data.world = data.worlds[data.worldIndex];
  data.map = data.world.map;
}

/** Finds lost exits again: on the grid an exit bears the name of the map to which it leads. */
function findExits(): void {
  for (const [tier, world] of data.worlds.entries()) {
    world.nextPoint ??= findCell(world, data.maps[tier + 1]?.name);
    world.prePoint ??= findCell(world, data.maps[tier - 1]?.name);
  }
  if (data.inDungeon) return;
  data.nextPoint ??= data.world.nextPoint;
  data.prePoint ??= data.world.prePoint;
}

function findCell({ map }: World, terrain: string | undefined): Location | null {
  const y = map.findIndex((row) => terrain !== undefined && row.includes(terrain));
  return y < 0 ? null : [map[y].indexOf(terrain!), y];
}

/** Adds temples to games that are older than the deities, or than one of them. */
function addTemples(): void {
  const unknown = [...deitys.keys()].filter((name) => !data.deitys[name]);
  if (unknown.length) {
    for (const [tier, world] of data.worlds.entries()) placeTemples(tier, world.map, unknown);
    saveWorlds();
  }
  placeMissingTemples();
}
