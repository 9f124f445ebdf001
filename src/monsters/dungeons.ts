import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { msg, refuse, says } from '../core/messages';
import { data } from '../core/record';
import { saveWorlds } from '../core/store';
import { dungeons, monsterCfgs } from '../core/tables';
import { addItem, getNumByBag, reduceItem } from '../items/bag';
import { addLuck, getLuck } from '../items/drops';
import type { DropEntry } from '../items/types';
import { timeLapses } from '../world/clock';
import { mayPass } from '../world/forecast';
import { moveInto, setShowMap } from '../world/grid';
import { blankWorld } from '../world/saved';
import { toWorld } from '../world/travel';
import { getCommItems } from './factory';
import { inEndlessDungeon } from './scaling';

/** Minutes of one way, in or out. */
export const wayMin = 5;
const fare = '时空碎片';
const endlessNotice =
  '该副本为无限副本，死亡时不会真的死亡，会直接离开副本，打怪不掉落物品，离开副本时一并结算。具体说明见图鉴-说明-副本';
const resetQuestion =
  '是否确认重置该副本？需要消耗1个时空碎片。重置的效果完全等同于：你点击了离开副本，并从传送门重新进入了副本';

/** Enters a dungeon, a world of one cell; the real world is kept in `data.worlds`. */
export function toDungeon(name: string): void {
  enter(name, wayMin);
}

function enter(name: string, minutes: number): void {
  const dungeon = dungeons.get(name);
  if (!dungeon) return;
  if (!data.inDungeon) data.worlds[data.worldIndex] = data.world;
  if (!data.dungeonLog && dungeon.type === 2) says(endlessNotice);
  moveInto({
    ...blankWorld(),
    name,
    level: [1, 999_999_999_999],
    worldBoss: '无',
    map: [[dungeon.map]],
  });
  Object.assign(data, { inDungeon: true, dungeonKilled: [], dungeonLog: true, location: [0, 0] });
  saveWorlds();
  msg(`进入[${name}]`);
  arrive(minutes);
}

/** Looks around, and lets the time of the way pass. */
function arrive(minutes: number): void {
  setShowMap();
  timeLapses(minutes);
}

/** Leaves the dungeon and returns home, where all dungeons are entered. */
export function leaveDungeon(): void {
  if (leave()) arrive(wayMin);
}

function leave(): boolean {
  if (!data.inDungeon) return false;
  if (inEndlessDungeon()) getType2DungeonItems();
  data.dungeonKilled = [];
  data.dungeonLevel = 1;
  if (!toWorld(data.worldIndex, { takesTime: false })) return false;
  const { location } = data.world.home;
  if (location.length) data.location = [...location];
  return true;
}

/** Leaves after a tap, and after a question if the time of the way may be deadly. */
export function clickLeaveDungeon(): void {
  if (mayPass(wayMin)) leaveDungeon();
}

/** Leaves and enters the dungeon again. The time of both ways passes inside, where no monster attacks. */
export function reloadDungeon(): void {
  if (!getNumByBag(fare)) return void refuse(`缺少${fare}`);
  if (!mayPass(2 * wayMin) || !host.confirm(resetQuestion)) return;
  reduceItem(fare, 1);
  const { name } = data.world;
  if (leave()) enter(name, 2 * wayMin);
}

/** Who leaves an endless dungeon is healed, and gets its monster's drops, better with each level beaten. */
function getType2DungeonItems(): void {
  data.hp = data.maxHp;
  const [monster] = data.dungeonKilled;
  const beaten = data.dungeonLevel - 1;
  if (!beaten || !monster) return;
  data.killedLevels[monster] = Math.max(data.killedLevels[monster] ?? 0, beaten);
  const won = getReward(monster, beaten - 1).flatMap(({ name, minNum, maxNum, attr, showName }) => {
    const num = randomNum(minNum, maxNum);
    if (num <= 0) return [];
    addItem(name, num, attr);
    return `${showName || name}*${num}`;
  });
  const place = `你在${data.world.name}中`;
  msg(won.length ? `${place}获得了：${won.join()}` : `${place}什么也没有获得`);
}

function getReward(monster: string, higher: number): DropEntry[] {
  const { items, type, level } = monsterCfgs.row(monster);
  const own = new Set(items.map(({ name }) => name));
  const luck = getLuck();
  return [...items, ...getCommItems(type, level + 5 * higher)].map((drop) =>
    addLuck(own.has(drop.name) ? { ...drop, maxNum: drop.maxNum + 2 * higher } : drop, luck),
  );
}
