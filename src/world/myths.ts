import { gameDay } from '../core/calendar';
import { day } from '../core/dates';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { getMoveLocation, isExit, randomCell, randomLocation } from './grid';
import type { MythMonster } from './types';

/** Game days that a killed roaming myth monster stays away. */
export const mythMonsterRebirthDay = 10;

/** The world's myth monsters roam, or wait for their return. */
export function moveMyths(): void {
  if (data.inDungeon) return;
  const today = gameDay();
  const { mythMonster } = data.world;
  for (const name of data.maps[data.worldIndex].mythMonster) {
    if (mythMonster.some((myth) => myth.name === name)) continue;
    mythMonster.push({ name, location: randomLocation(), day: today, deathTime: null });
  }
  for (const myth of mythMonster) moveOrReviveMyth(myth, today);
}

/** One step a day at most, and never onto an exit. */
function moveOrReviveMyth(myth: MythMonster, today: string): void {
  if (myth.deathTime !== null) {
    revive(myth, myth.deathTime + mythMonsterRebirthDay * day);
  } else if (myth.day !== today) {
    myth.location = getMoveLocation(myth.location, isExit);
    myth.day = today;
  }
}

function revive(myth: MythMonster, returns: number): void {
  myth.location = [-1, -1];
  if (data.date.getTime() < returns) return;
  myth.location = randomCell(data.map, (_terrain, x, y) => !isExit(x, y)) ?? myth.location;
  myth.deathTime = null;
  winMsg(`${myth.name}再次降临这个世界`);
}
