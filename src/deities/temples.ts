import { randomNum } from '../core/chance';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { getNewId } from '../core/store';
import { readCell } from '../world/grid';
import type { Location } from '../world/types';
import type { OracleTask, Temple } from './types';

export const deityNames = ['水之女神', '狩猎之神'];
/** Divinity of a new temple. */
export const templeDefaultDivinity = [10, 50] as const;

/** What a deity asks for where nothing that it hates lives. */
const noDemand = (): OracleTask => ({
  type: 'kill',
  name: '消灭无害小动物',
  monster: '无害小动物',
  num: 10,
  killed: 0,
  godFavor: 0,
  belief: 0,
});

/** A temple of that deity for that tier. */
export const createTemple = (deity: string, _tier: number): Temple => ({
  id: getNewId(),
  name: `${deity}神殿`,
  deity,
  task: noDemand(),
  divinity: randomNum(...templeDefaultDivinity),
});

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
