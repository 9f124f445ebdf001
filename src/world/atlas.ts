import { gameDay } from '../core/calendar';
import { host } from '../core/host';
import { msg, winMsg } from '../core/messages';
import { data, isRace } from '../core/record';
import { open, redraw } from '../core/screen';
import { save } from '../core/store';
import { taskOver } from '../tasks/guide';
import { getPalette, isExplored } from './grid';
import type { CellKey } from './types';

/** Whether the maps show where the myth monsters roam. */
export const seesMyths = () => data.showMythDay === gameDay() || isRace('栖鸦');

/** Opens the map, and writes into the log where the places are that matter. */
export function openWorldMap(): void {
  logPlaces();
  taskOver('202');
  open('map-win');
  redraw('map-win');
}

function logPlaces(): void {
  const palette = getPalette();
  data.map.forEach((row, y) => {
    row.forEach((terrain, x) => {
      if (!palette.includes(terrain) && isExplored(x, y) && terrain !== '末地') {
        msg(`${terrain}的坐标位于：${x},${y}`);
      }
    });
  });
  const { home, npcs, mythMonster } = data.world;
  if (home.location.length) {
    const chosen = npcs?.find(({ name }) => name === '神圣选民');
    if (chosen && isExplored(...chosen.location)) msg(`神圣选民为：${chosen.location.join()}`);
    msg(`家的坐标为：${home.location.join()}`);
  }
  if (seesMyths()) for (const { name, location } of mythMonster) msg(`${name}的坐标为：${location.join()}`);
}

/** Asks for the text of a cell's flag; an empty one takes the flag away. */
export function addMapFlag(cell: CellKey | null): void {
  if (!cell) return void winMsg('请选择要标记的位置');
  const { mapFlags } = data.world;
  const text = host.prompt('请输入你要标注的内容(把内容全部删掉就可以删除该标记了)', mapFlags[cell] ?? '');
  if (text === null) return;
  if (text) mapFlags[cell] = text;
  else delete mapFlags[cell];
  save();
  openWorldMap();
}
