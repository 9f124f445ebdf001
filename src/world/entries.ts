/*
 * Builds the flat list of entries that stand for the player's cell, computed afresh from the saved
 * record, the session and the filter settings at each call. Separate helpers gather explosives,
 * resources, listed monsters, fixed places and passers-by, and entriesHere joins them, since the
 * order of the array is the order shown. Filters for kind and name are applied while gathering,
 * darkness only at the end.
 */
import { companionIsHere } from '../companion/companion';
import { conf, data, here, isInHome } from '../core/record';
import { session } from '../core/session';
import { monsterCfgs } from '../core/tables';
import { getGuildHouse } from '../guilds/membership';
import { residentsHere } from '../residents/people';
import { cellFilter, isShown } from './cell';
import { contentsHere, isAt, terrainHere, withoutLevel } from './grid';
import { isPitchDark } from './hazards';
import { mythsHere } from './myths';
import type { CellEntry } from './types';

type Kind = CellEntry['kind'];

/**
 * The key tells entries apart where the label can't; without one, the label serves as key.
 */
const entry = (kind: Kind, label: string, key = label): CellEntry => ({ kind, label, key });
/**
 * Gives a list of one or none, so that it can be spread into a larger list. The label is worked
 * out even when nothing is there, hence the fallback for a missing companion's name.
 */
const one = (isThere: unknown, kind: Kind, label: string, key = label) =>
  isThere ? [entry(kind, label, key)] : [];

/**
 * Everything that shows on the player's cell, in its order; in the dark neither resources nor monsters do. Changes
 * nothing.
 */
export function entriesHere(): CellEntry[] {
  const { monsterList = [] } = contentsHere() ?? {};
  const explosives = explosivesHere();
  const places = data.inDungeon ? [] : placesHere();
  // Explosives follow the temple if the cell has one, and otherwise lead the whole list.
  const hasTemple = places.some(({ kind }) => kind === 'temple-map');
  const companion = one(companionIsHere(), 'edu', data.edu?.name ?? '');
  const entries = [
    ...(hasTemple ? [] : explosives),
    ...(conf.eduFirst ? companion : []),
    ...elementsHere(),
    ...one(data.inDungeon, 'leave-dungeon', '离开'),
    ...one(data.inDungeon && data.world.name !== '自制', 'reload-dungeon', '重置'),
    ...(isShown('怪物') ? monsterList.filter(passesNames).flatMap(listedMonster) : []),
    ...places.flatMap((place) => (place.kind === 'temple-map' ? [place, ...explosives] : [place])),
    ...(data.inDungeon ? [] : strangersHere()),
    ...(conf.eduFirst ? [] : companion),
  ];
  // Filtering by kind at the end also hides bosses and myths, which placesHere adds as monsters.
  return isPitchDark() ? entries.filter(({ kind }) => kind !== 'element' && kind !== 'monster') : entries;
}

/** Whether a monster or an element has one of the names that the player filters by. */
function passesNames(name: string): boolean {
  const { names } = cellFilter;
  if (!names || !conf.showEleFilter) return true;
  // An ASCII comma anywhere makes it the only separator: "a,b，c" gives "a" and "b，c". Empty parts
  // match nothing, so a lone comma hides every name.
  const wanted = names.split(names.includes(',') ? ',' : '，');
  return wanted.some((part) => part && withoutLevel(name).includes(part));
}

const explosivesHere = () =>
  Object.entries(data.buryExplosive[data.world.name]?.[here()] ?? {}).map(([name, count]) =>
    entry('explosive', `${name}*${count}`, name),
  );

/**
 * Keyed by id, as several pieces of one name can lie here.
 */
const elementsHere = () =>
  (isShown('资源') ? (contentsHere()?.elementList ?? []) : [])
    .filter(({ name }) => passesNames(name))
    .map(({ id, name, num }) => ({ ...entry('element', name, id), uses: num }));

/** A monster of the list; one without a row is not shown. */
function listedMonster(listed: string): CellEntry[] {
  const name = withoutLevel(listed);
  const row = monsterCfgs.get(name);
  if (!row) return [];
  // Endless dungeons add the level to the listed name, as in "X(LV7)". Such an entry shows the
  // dungeon's level even if showMonsterLevel is off.
  const isEndless = listed !== name;
  const level = isEndless ? data.dungeonLevel : conf.showMonsterLevel ? row.level : undefined;
  return [{ ...entry('monster', name), level, rank: row.type }];
}

const lord = (name: string): CellEntry => ({ ...entry('monster', name), rank: monsterCfgs.row(name).type });

/** What has its fixed place: exits, temple, guild, gods that were called, and the great monsters. */
function placesHere(): CellEntry[] {
  const { world, worldIndex } = data;
  // Both exits bear the name of the terrain, so only the key tells where they lead: from world 2,
  // "1" or "3".
  const exit = (tier: number) => entry('to-world', `前往${terrainHere()}`, String(tier));
  const temple = data.temples[worldIndex]?.[here()];
  const gods = Object.entries(data.cthulhuData.gods).filter(
    ([, { summon }]) => summon?.worldIndex === worldIndex && isAt(summon.location),
  );
  const places: CellEntry[] = [];
  if (isAt(data.prePoint)) places.push(exit(worldIndex - 1));
  if (isAt(data.nextPoint)) {
    // Until the world is passed, its boss stands in place of the exit onward. The name filter
    // doesn't apply to it.
    if (world.pass) places.push(exit(worldIndex + 1));
    else if (isShown('怪物')) places.push(lord(world.worldBoss));
  }
  if (temple) places.push({ ...entry('temple-map', temple.name), firstPart: temple.deity });
  if (isAt(getGuildHouse())) places.push(entry('mercenary-guild-obj', '佣兵工会'));
  for (const [god] of gods) places.push(entry('cthulhu-god', god));
  // Only monsters may follow this return; other places must be added above it.
  if (!isShown('怪物')) return places;
  for (const { name } of mythsHere()) if (passesNames(name)) places.push(lord(name));
  if (world.endBoss && terrainHere() === world.endTerrain) places.push(lord(world.endBoss));
  return places;
}

/** Who and what comes and goes: the merchant, an inspiration, treasures, residents. */
function strangersHere(): CellEntry[] {
  const { world, worldIndex } = data;
  const treasures = conf.hideTreasure ? [] : (data.treasureMaps[worldIndex] ?? []);
  const residents = isShown('NPC') ? residentsHere() : [];
  return [
    ...one(world.WanderingMerchantShop && isInHome() && isShown('NPC'), 'wandering-merchant', '流浪商人'),
    ...one(session.inspired, 'inspiration-struck', '灵感触动'),
    ...treasures.filter(({ location }) => isAt(location)).map(() => entry('excavate', '宝藏')),
    ...residents.map(({ id, name, type, camp, showCamp, task }) => ({
      ...entry('npc', showCamp ? `${name}[${camp}]` : name, id),
      firstPart: type,
      hasTask: Boolean(task.geted && !task.over),
    })),
  ];
}
