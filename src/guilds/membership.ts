import { data } from '../core/record';

/** Makes sure that the guild's record knows this world. */
export function checkdMercenaryGuild(): void {
  const { locations, tasks } = data.mercenaryGuild;
  locations[data.worldIndex] ??= [-99, -99];
  tasks[data.worldIndex] ??= [];
}
