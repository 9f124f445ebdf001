/*
 * Builds the record of a new character step by step and hands it to `startGame`. The record is
 * replaced first, because the later steps write into the shared `data` or read the race from it.
 * The smaller setters also serve a rebirth, which runs them on the existing record once its race
 * has been taken anew.
 */
import { createRace, raceRow } from '../character/race';
import { conf, data, diff, setData } from '../core/record';
import { saveConf, saveWorlds } from '../core/store';
import { races } from '../core/tables';
import { addItem } from '../items/bag';
import { setSuperRace } from '../races/transcend';
import { freshWorld } from '../world/generate';
import { moveInto, randomLocation } from '../world/grid';
import { blankRecord } from './blank';
import { startGame } from './play';

/** Begins a new game with that race. `useSuper` applies the player's own design of it (超脱). */
export function initGameData(raceName: string, useSuper: boolean): Promise<void> {
  setData({ ...blankRecord(), useSuper, race: createRace(raceName) });
  createWorld();
  Object.assign(conf, { hpWarning: true, hungerWarning: true, waterWarning: true, weightWarning: true });
  setSuperRace(useSuper);
  races.row(raceName).onCreate?.();
  // Runs after the race's hook: a base value the hook changes in `data.race` is still copied,
  // while one it writes straight to `data.hp` is overwritten.
  setAttributes();
  takeDeity();
  data.orderPoint = countOrderPoints();
  data.location = randomLocation();
  giveStartItems();
  saveConf();
  return startGame();
}

/** A point for each race that has seen a second playthrough. */
export const countOrderPoints = () => Object.values(conf.raceMaxOrder).filter((order) => order > 1).length;

/** Replaces all worlds by a new first one. */
export function createWorld(): void {
  moveInto(freshWorld(0));
  data.worlds = [data.world];
  saveWorlds();
}

export function setAttributes(): void {
  const { atk, def, hp, hunger, water, weight } = data.race;
  Object.assign(data, { atk, def, hp, maxHp: hp, hunger, maxHunger: hunger, water, maxWater: water });
  // The race's `weight` is a capacity; `data.weight` is the load carried, so this one goes to
  // `maxWeight`.
  data.maxWeight = weight;
}

export function takeDeity(): void {
  const { deity } = raceRow();
  if (deity) data.deitys[deity.name] = { godFavor: deity.godFavor, belief: deity.belief };
}

export function giveStartItems(): void {
  for (const { name, num } of raceRow().initItems) addItem(name, num);
  const { challenge } = data.race;
  if (conf.achievement.length && !challenge) addItem('成就礼包');
  // Both conditions must hold: a challenge race on 硬核难度 gets neither the gift nor the sensors.
  if (diff !== '扩展难度' || !challenge) return;
  for (const name of ['水之神殿感应器', '狩猎神殿感应器', '地图出口感应器']) addItem(name);
}
