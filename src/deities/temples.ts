import { checkMonthName } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { winMsg } from '../core/messages';
import { data, readCell } from '../core/record';
import { getNewId } from '../core/store';
import { deitys, goods, terrainElements } from '../core/tables';
import { getPalette } from '../world/grid';
import { fitsLevels } from '../world/spawn';
import type { Location } from '../world/types';
import type { DeityDemand, DeityStanding, OracleTask, Temple } from './types';

/** Divinity of a new temple. */
const templeDefaultDivinity = [10, 50] as const;
const harmless: DeityDemand = { name: '无害小动物', num: 10, godFavor: 0, belief: 0 };

const toKill = ({ name, ...terms }: DeityDemand): OracleTask => ({
  type: 'kill',
  name: `消灭${name}`,
  monster: name,
  killed: 0,
  ...terms,
});
const toGive = ({ name, ...terms }: DeityDemand): OracleTask => ({
  type: 'get',
  name: `献祭${name}`,
  item: name,
  ...terms,
});

/** Monsters of that tier's map, however rare. Their levels are those of the first playthrough. */
function getNatives(tier: number): Set<string> {
  const natives = getPalette(tier).flatMap((terrain) =>
    Object.entries(terrainElements.get(terrain)?.monster ?? {}),
  );
  const fitting = natives.filter(([, monster]) => fitsLevels(monster, data.maps[tier].level));
  return new Set(fitting.map(([name]) => name));
}

function drawGift(deity: string, tier: number): DeityDemand | undefined {
  const traded = new Set(Object.values(goods.get(data.maps[tier].name) ?? {}).flat());
  return getRandom((deitys.get(deity)?.likes ?? []).filter(({ name }) => traded.has(name)));
}

function drawPrey(deity: string, tier: number): DeityDemand {
  const natives = getNatives(tier);
  return getRandom((deitys.get(deity)?.hates ?? []).filter(({ name }) => natives.has(name))) ?? harmless;
}

/** What that deity wants on that tier: monsters killed, or items given. */
export function getTask(deity: string, tier: number): OracleTask {
  const isHunt = checkMonthName('猎杀之月') || (!checkMonthName('献祭之月') && randomNum() <= 50);
  const gift = isHunt ? undefined : drawGift(deity, tier);
  return gift ? toGive(gift) : toKill(drawPrey(deity, tier));
}

/** A temple of that deity for that tier. */
export const createTemple = (deity: string, tier: number): Temple => ({
  id: getNewId(),
  name: `${deity}神殿`,
  deity,
  task: getTask(deity, tier),
  divinity: randomNum(...templeDefaultDivinity),
});

/** The player's favour and belief with a deity. */
export function standing(deity: string): DeityStanding {
  data.deitys[deity] ??= { godFavor: 0, belief: 0 };
  return data.deitys[deity];
}

/** The cell of that deity's first temple on this world. */
export function findTemple(deity: string): Location | null {
  const temples = Object.entries(data.temples[data.worldIndex] ?? {});
  const cell = temples.find(([, temple]) => temple?.deity === deity)?.[0];
  return cell ? readCell(cell) : null;
}

/** Counts a kill towards what the oracles of all worlds want. */
export function countTempleKill(monster: string): void {
  for (const world of Object.values(data.temples)) {
    for (const temple of Object.values(world)) {
      const task = temple?.task;
      if (task?.type !== 'kill' || task.monster !== monster) continue;
      task.killed++;
      if (task.killed === task.num) winMsg(`完成任务：${task.name}`);
    }
  }
}
