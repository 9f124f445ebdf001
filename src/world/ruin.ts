import { gameDate } from '../core/calendar';
import { addDay, formatDate, readDate } from '../core/dates';
import { addBattleLog, winMsg } from '../core/messages';
import { cellKey, data } from '../core/record';
import { noHome } from '../home/saved';
import { isRunning } from '../residents/tasks';
import { lookAgain } from './cell';
import { getPalette, isAt, isExit, isInGrid, randomCell, setShowMap, setTerrain, terrainAt } from './grid';
import { emptyContents } from './saved';

/** Turns a cell into ruined land with nothing on it. */
function layWaste(x: number, y: number, terrain: '末地' | '废土'): void {
  setTerrain(x, y, terrain);
  data.world.mapElements[cellKey(x, y)] = emptyContents();
}

/** Under the rule set 世界末日 a random cell is destroyed for each day that has passed. */
export function setWorldEndMap(): void {
  if (!data.dlcWorldEnd || data.inDungeon) return;
  const today = gameDate();
  if (data.doomsday === today) return;
  const palette = getPalette();
  let hasFallen = false;
  for (
    let lost = data.doomsday ?? today;
    lost < today;
    lost = formatDate(addDay(readDate(lost), 1), 'yyyy-MM-dd')
  ) {
    const cell = randomCell(data.map, (terrain) => palette.includes(terrain));
    if (!cell) break;
    const [x, y] = cell;
    winMsg(`${data.map[y][x]}[${x},${y}]毁灭了`);
    layWaste(x, y, '末地');
    hasFallen = true;
  }
  data.doomsday = today;
  if (hasFallen) setShowMap();
}

/** Columns and rows to each side that the explosion reaches. */
const reach = 2;

const isReached = (place: number[]): boolean =>
  place.length > 0 && place.every((at, axis) => Math.abs(at - data.location[axis]) <= reach);

/** What the player would lose by an explosion where he stands, his life aside. */
export function tellRuin(): string[] {
  const { home, npcs } = data.world;
  const temples = Object.entries(data.temples[data.worldIndex] ?? {}).filter(([cell]) =>
    isReached(cell.split(',').map(Number)),
  );
  const askers = (npcs ?? []).filter(({ task, location }) => isRunning(task) && isReached(location));
  return [
    ...(isReached(home.location) ? ['你的家和仓库里的所有东西会被摧毁'] : []),
    ...temples.flatMap(([, temple]) => (temple ? `${temple.name}会被摧毁` : [])),
    ...askers.map(({ name }) => `${name}会死，你会失去他委托的任务`),
  ];
}

/** Without these nobody could go on: the exits, and the throne where the last enemy waits. */
const isLasting = (x: number, y: number) => isExit(x, y) || terrainAt([x, y]) === data.world.endTerrain;

/** Destroys everything around the player, but for what leads on. */
export function nuclearExplosion(): void {
  // A dungeon has no land to lose, and the land outside is far away.
  if (data.inDungeon) return;
  const { world, worldIndex } = data;
  const now = data.date.getTime();
  const [column, row] = data.location;
  const killed: string[] = [];
  let count = 0;
  for (let x = column - reach; x <= column + reach; x++) {
    for (let y = row - reach; y <= row + reach; y++) {
      if (!isInGrid(x, y) || isLasting(x, y)) continue;
      count++;
      const key = cellKey(x, y);
      const temple = data.temples[worldIndex]?.[key];
      if (temple) {
        killed.push(`${temple.name}被摧毁了`);
        delete data.temples[worldIndex][key];
      }
      for (const myth of world.mythMonster) {
        if (myth.deathTime !== null || !isAt(myth.location, [x, y])) continue;
        killed.push(`${myth.name}被杀死了`);
        myth.deathTime = now;
      }
      for (const npc of world.npcs ?? []) if (isAt(npc.location, [x, y])) killed.push(`${npc.name}被杀死了`);
      if (world.npcs) world.npcs = world.npcs.filter((npc) => !isAt(npc.location, [x, y]));
      if (isAt(world.home.location, [x, y])) {
        killed.push('你的家被摧毁了');
        world.home = noHome();
      }
      layWaste(x, y, '废土');
    }
  }
  const text = [`会裂开的炸药爆炸了，摧毁了${count}个地形`, ...killed].join('，');
  winMsg(text);
  addBattleLog(text);
  lookAgain();
}
