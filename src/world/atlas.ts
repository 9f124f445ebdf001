import { raceRow } from '../character/race';
import { host } from '../core/host';
import { msg, winMsg } from '../core/messages';
import { data, readCell } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { taskOver } from '../tasks/guide';
import { getPalette, isExplored } from './grid';
import { seesMyths } from './myths';
import { moveToNeighbour, teleportTo } from './travel';
import type { CellKey } from './types';

/** The cell chosen in the map window. */
export const atlas = { chosen: null as CellKey | null };

/** Opens the map, and writes into the log where the places are that matter. */
export function openWorldMap(): void {
  for (const place of describePlaces()) msg(place);
  taskOver('202');
  atlas.chosen = null;
  open('map-win');
}

function describePlaces(): string[] {
  const palette = getPalette();
  const places = data.map.flatMap((row, y) =>
    row.flatMap((terrain, x) =>
      !palette.includes(terrain) && isExplored(x, y) && terrain !== '末地'
        ? [`${terrain}的坐标位于：${x},${y}`]
        : [],
    ),
  );
  const { home, npcs } = data.world;
  if (home.location.length) {
    const chosen = npcs?.find(({ name }) => name === '神圣选民');
    if (chosen && isExplored(...chosen.location)) places.push(`神圣选民为：${chosen.location.join()}`);
    places.push(`家的坐标为：${home.location.join()}`);
  }
  if (seesMyths()) {
    places.push(...data.world.mythMonster.map(({ name, location }) => `${name}的坐标为：${location.join()}`));
  }
  return places;
}

/**
 * A neighbour is a step away; any other cell is chosen. Star spirits choose every cell, and go there
 * with a second tap.
 */
export function clickMapCell(cell: CellKey): void {
  const steps = raceRow().teleports ? Number.POSITIVE_INFINITY : getDistance(cell);
  if (steps === 0) return;
  if (steps === 1) {
    moveToNeighbour(cell);
    openWorldMap();
  } else if (raceRow().teleports && cell === atlas.chosen) {
    teleportToSelected();
  } else {
    atlas.chosen = cell;
  }
}

function getDistance(cell: CellKey): number {
  const [x, y] = readCell(cell);
  return Math.abs(x - data.location[0]) + Math.abs(y - data.location[1]);
}

export function teleportToSelected(): void {
  if (atlas.chosen && teleportTo(atlas.chosen)) openWorldMap();
}

/** Asks for the text of a cell's flag, the chosen one's by default; an empty text takes the flag away. */
export function addMapFlag(cell: string | null = atlas.chosen): void {
  if (!cell) return void winMsg('请选择要标记的位置');
  const { mapFlags } = data.world;
  const text = host.prompt('请输入你要标注的内容(把内容全部删掉就可以删除该标记了)', mapFlags[cell] ?? '');
  if (text === null) return;
  if (text) mapFlags[cell] = text;
  else delete mapFlags[cell];
  save();
  openWorldMap();
}
