import { winMsg } from '../core/messages';
import { data } from '../core/record';

/** Counts a kill towards what this world's residents have asked for. */
export function countNpcKill(monster: string, tell = true): void {
  for (const { task } of data.world.npcs ?? []) {
    if (!task.geted || task.over || task.target !== monster) continue;
    task.now++;
    if (tell && task.now >= task.need) winMsg(`完成任务：${task.type}${monster}`);
  }
}
