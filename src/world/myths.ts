import { gameDay } from '../core/calendar';
import { day } from '../core/dates';
import { winMsg } from '../core/messages';
import { data, isRace } from '../core/record';
import { getMoveLocation, isAt, isExit, randomCell, randomLocation } from './grid';
import type { MythMonster } from './types';

/** Game days that a killed roaming myth monster stays away. */
export const mythMonsterRebirthDay = 10;

/** Myth monsters that roam this world now. */
export const livingMyths = () => data.world.mythMonster.filter(({ deathTime }) => deathTime === null);
/** Those on the player's cell. */
export const mythsHere = () => livingMyths().filter(({ location }) => isAt(location));

/** Whether the maps show where they are. */
export const seesMyths = () => data.showMythDay === gameDay() || isRace('栖鸦');

/** Tells where they are. */
export function tellMyths(): void {
  const places = livingMyths().map(({ name, location }) => `${name}：坐标${location.join()}`);
  winMsg(places.join('，') || '当前地图没有存活的神话怪');
}

/** Brings those that belong to this world's map and aren't there yet. */
export function addMyths(): void {
  const { mythMonster } = data.world;
  for (const name of data.maps[data.worldIndex].mythMonster) {
    if (mythMonster.some((myth) => myth.name === name)) continue;
    mythMonster.push({ name, location: randomLocation(), day: gameDay(), deathTime: null });
  }
}

/** The world's myth monsters roam, or wait for their return. */
export function moveMyths(): void {
  if (data.inDungeon) return;
  addMyths();
  const today = gameDay();
  for (const myth of data.world.mythMonster) moveOrReviveMyth(myth, today);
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
