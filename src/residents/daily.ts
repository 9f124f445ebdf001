import { gameDate } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { data, getLevelNow } from '../core/record';
import { elementCfgs, monsterCfgs, npcCfg, terrainElements } from '../core/tables';
import type { DropEntry } from '../items/types';
import type { MonsterType } from '../monsters/types';
import { getMoveLocation } from '../world/grid';
import { fitsLevels } from '../world/spawn';
import type { TerrainCfg } from '../world/types';
import { createAnyNpc, isSole } from './people';
import { aimsAt, isRunning } from './tasks';
import type { Npc } from './types';

/** A day in the lives of this world's residents: some leave, some come, the others walk, gather and hunt. */
export function npcMove(): void {
  const { world, inDungeon } = data;
  if (inDungeon || !world.npcs || world.npcDate === gameDate()) return;
  world.npcDate = gameDate();
  world.npcs = stay(world.npcs);
  for (const npc of world.npcs) if (!isRunning(npc.task) && !isSole(npc)) live(npc, world.npcs);
  welcome(world.npcs);
}

function stay(npcs: Npc[]): Npc[] {
  const { minNum, maxNum, leaveEnterRate } = npcCfg;
  const isHeld = (npc: Npc) =>
    isRunning(npc.task) ||
    npcs.some(({ task }) => aimsAt(task, npc.id)) ||
    isSole(npc) ||
    npcs.length <= minNum;
  return npcs.filter((npc) => isHeld(npc) || (npcs.length < maxNum && randomNum(0, 100) > leaveEnterRate));
}

function live(npc: Npc, npcs: Npc[]): void {
  npc.location = getMoveLocation(npc.location);
  for (const { task } of npcs) if (aimsAt(task, npc.id)) task.target.location = [...npc.location];
  const [x, y] = npc.location;
  const terrain = terrainElements.get(data.world.map[y][x]);
  if (!terrain) return;
  if (randomNum() <= 50) gather(npc, terrain);
  else hunt(npc, terrain);
}

/** Collects all that one element of the terrain yields; what the player finds there stays. */
function gather({ items }: Npc, { elements }: TerrainCfg): void {
  const name = getRandom(Object.keys(elements));
  if (!name) return;
  const { canGather, num, getItem } = elementCfgs.row(name);
  if (canGather) for (let i = 0; i < num; i++) collect(items, getItem);
}

function hunt({ items, rank }: Npc, { monster }: TerrainCfg): void {
  const prey = getRandom(Object.keys(monster).filter((name) => npcCanKillMonster(rank, name)));
  if (prey) collect(items, monsterCfgs.row(prey).items);
}

function collect(items: Npc['items'], drops: DropEntry[]): void {
  for (const { name, minNum, maxNum } of drops) {
    const count = randomNum(minNum, maxNum);
    if (count > 0) items[name] = (items[name] ?? 0) + count;
  }
}

const prey: Record<MonsterType, MonsterType[]> = {
  '': [''],
  精英: ['', '精英'],
  传说: ['', '精英', '传说'],
  神话: ['', '精英', '传说', '神话'],
};

/** Nobody hunts above his rank, or what doesn't belong to this map's levels. */
export function npcCanKillMonster(rank: MonsterType, monster: string): boolean {
  const row = monsterCfgs.row(monster);
  const levels = data.world.level.map(getLevelNow);
  return fitsLevels(row, levels) && prey[rank].includes(row.type);
}

/** Adds residents up to the fewest that a world has; beyond that, each free place is filled by chance. */
function welcome(npcs: Npc[]): void {
  const { minNum, maxNum, leaveEnterRate } = npcCfg;
  for (let free = maxNum + 1 - npcs.length; free > 0 && npcs.length < maxNum; free--) {
    if (npcs.length < minNum || randomNum() <= leaveEnterRate) npcs.push(createAnyNpc());
  }
}
