import { isGuarded } from '../areas/land';
import { meetCompanion } from '../companion/companion';
import { getDayOrNight, getMonthShift, getPassDay } from '../core/calendar';
import { randomNum } from '../core/chance';
import { day } from '../core/dates';
import { alertWin } from '../core/messages';
import { conf, data, getLevelNow, here, inBattle } from '../core/record';
import { session } from '../core/session';
import { getNewId } from '../core/store';
import { dungeons, elementCfgs, monsterCfgs, terrainElements } from '../core/tables';
import { checkdMercenaryGuild } from '../guilds/membership';
import type { TerrainMonsterCfg } from '../monsters/types';
import { verification } from '../oldgods/checks';
import { initNpc, isSole, residentsHere } from '../residents/people';
import { updateWanderingMerchant } from '../trade/pointShops';
import { contentsHere, terrainHere, withoutLevel } from './grid';
import { mythsHere } from './myths';
import { emptyContents } from './saved';
import { fitsLevels } from './spawn';
import type { MapElement, Resource, TerrainCfg } from './types';

/** The filter of the player's cell: which kinds show, and which names, with commas between them. */
export const cellFilter = { 资源: true, 怪物: true, NPC: true, names: '' };

/**
 * Decides what is on the player's cell: resources, monsters, people. Monsters are rolled anew, and an
 * inspiration may come, only if time has passed.
 */
export function renderMapElements(timePassed = true): void {
  const terrain = terrainElements.get(terrainHere());
  checkdMercenaryGuild();
  const contents = growElements(terrain);
  if (conf.eduFirst) meetCompanion();
  if (timePassed) rollMonsters(contents, terrain);
  if (data.inDungeon) offerEndlessMonsters(contents);
  if (conf.monsterSort) sortMonsters(contents);
  session.inspired = false;
  if (!data.inDungeon) {
    announceMonsters(contents);
    updateWanderingMerchant();
    if (timePassed) stirInspiration();
    initNpc();
    meetResidents();
  }
  if (!conf.eduFirst) meetCompanion();
}

/** Brings the cell up to date without new monsters, as no time has passed. */
export const lookAgain = () => renderMapElements(false);

/** Whether the player wants to see such entries. The filter counts only while it is shown. */
export const isShown = (kind: '资源' | '怪物' | 'NPC') => cellFilter[kind] || !conf.showEleFilter;

export const createResource = (name: string): Resource => ({
  id: getNewId(),
  name,
  quantity: 1,
  num: elementCfgs.row(name).num,
});

/** Makes the cell's resources on the first visit; later adds those that have grown back since. */
function growElements(terrain?: TerrainCfg): MapElement {
  const known = contentsHere();
  const contents = known ?? emptyContents();
  data.world.mapElements[here()] = contents;
  for (const [name, { num, maxNum }] of Object.entries(terrain?.elements ?? {})) {
    if (known) {
      regrow(contents, name, maxNum);
    } else {
      for (let count = randomNum(...num); count > 0; count--) contents.elementList.push(createResource(name));
      contents.renderDates[name] = data.date.getTime();
    }
  }
  return contents;
}

/** One for each period since the last, as long as no more than `maxNum` stand. */
function regrow({ elementList, renderDates }: MapElement, name: string, maxNum: number): void {
  renderDates[name] ??= data.date.getTime();
  const period = elementCfgs.row(name).day;
  if (period <= 0) return;
  while (getPassDay(renderDates[name], data.date) >= period) {
    if (elementList.filter((piece) => piece.name === name).length > maxNum) {
      renderDates[name] = data.date.getTime();
    } else {
      elementList.push(createResource(name));
      renderDates[name] += period * day;
    }
  }
}

function rollMonsters(contents: MapElement, terrain?: TerrainCfg): void {
  contents.monsterList = [];
  const bonus = getMonsterBonus();
  const isOnce = data.inDungeon && dungeons.get(data.world.name)?.type === 1;
  const sleeping = data.dlcSleepTime && !data.inDungeon && (getDayOrNight() === '日' ? '夜' : '日');
  for (const [name, monster] of Object.entries(terrain?.monster ?? {})) {
    if (isOnce && data.dungeonKilled.includes(name)) continue;
    const chance = monster.atkTime === sleeping ? 0 : monster.prob + bonus;
    if (randomNum() <= chance && fitsLevels(monster, data.world.level)) contents.monsterList.push(name);
  }
  if (!data.inDungeon && isGuarded()) contents.monsterList = [];
}

/**
 * Monsters that `times` explorations of this cell would meet, repetitions included, of those that `fits`
 * accepts; it gets a monster with its level in this playthrough.
 */
export function meetMonsters(
  times: number,
  fits: (monster: TerrainMonsterCfg & { name: string }, level: number) => boolean,
): string[] {
  const monsters = Object.entries(terrainElements.get(terrainHere())?.monster ?? {});
  const met: string[] = [];
  for (let i = 0; i < times; i++) {
    for (const [name, monster] of monsters) {
      if (randomNum() > monster.prob || !fitsLevels(monster, data.world.level)) continue;
      if (fits({ ...monster, name }, getLevelNow(monster.level))) met.push(name);
    }
  }
  return met;
}

/** What month and potion add to a monster's chance; no month lowers it in dungeons and for challenge races. */
function getMonsterBonus(): number {
  const shift = getMonthShift('monsters');
  const month = data.inDungeon || data.race.challenge ? Math.max(shift, 0) : shift;
  return month + (data.sweetPotion ? 10 : 0);
}

/** An endless dungeon keeps to the first monster that was killed there, a level higher each time. */
function offerEndlessMonsters(contents: MapElement): void {
  if (dungeons.get(data.world.name)?.type !== 2) return;
  if (data.dungeonKilled.length) contents.monsterList = [data.dungeonKilled[0]];
  contents.monsterList = contents.monsterList.map(
    (entry) => `${withoutLevel(entry)}(LV${data.dungeonLevel})`,
  );
}

/** Those killed most often first. */
function sortMonsters(contents: MapElement): void {
  const kills = (entry: string) => data.killedMonster[withoutLevel(entry)] || 0;
  contents.monsterList.sort((one, other) => kills(other) - kills(one));
}

/** Alerts the player to rare monsters, by his settings; each alert replaces the one before. */
function announceMonsters({ monsterList }: MapElement): void {
  const wanted = { 传说: conf.legendMsg, 精英: conf.eliteMsg, 神话: conf.mythMsg, '': false };
  for (const entry of monsterList) {
    const rank = monsterCfgs.get(entry)?.type;
    if (rank && wanted[rank]) alertWin(`发现${rank}怪`);
  }
  if (conf.mythMsg && isShown('怪物') && mythsHere().length) alertWin('发现神话怪');
}

function stirInspiration(): void {
  if (conf.closeSanSee || !verification({ isSecret: true })) return;
  session.inspired = true;
  if (conf.insMsg && !inBattle()) alertWin('你的灵感被触动');
}

function meetResidents(): void {
  if (!isShown('NPC')) return;
  const residents = residentsHere();
  for (const npc of residents) if (isSole(npc)) npc.showMapLocation = true;
  if (residents.length && conf.npcAlert) alertWin('发现NPC');
}
