/*
 * Rows for items that act on the shared `data` record: they remake or swap the current map, step
 * the playthrough back, set flags, start a fight or reveal locations. Where a use can be refused,
 * the handler checks that before it changes anything, and costly uses also ask the player. A
 * handler that has taken effect answers true. The two items that replace the map both go through
 * `remakeWorld`, which accounts for the game time.
 */
import { qyjz } from '../../battle/worldBoss';
import { drawFateMonth, gameDay, tellFateMonth } from '../../core/calendar';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import { mapConfig, type Rows } from '../../core/tables';
import { renderMonster } from '../../monsters/scaling';
import { lookAgain } from '../../world/cell';
import { timeLapses } from '../../world/clock';
import { mayPass } from '../../world/forecast';
import { randomLocation } from '../../world/grid';
import { tellMyths } from '../../world/myths';
import { changeMap, dazaibian } from '../../world/travel';
import { decline, useAll } from '../effects';
import type { ElementCfg, ElementInstance } from '../types';

/** Game minutes that it takes to remake the world. */
const changeMin = 30;

/** For the rest of the day the map shows the myth monsters that roam. */
function huntMyths(): boolean {
  // The stored day is compared with today, so the item works again on a later day without anything
  // being reset.
  if (data.showMythDay === gameDay()) return decline('今天你正在追猎。');
  data.showMythDay = gameDay();
  tellMyths();
  return true;
}

function readTreasureMaps(piece: ElementInstance): boolean {
  const count = useAll(piece);
  for (let i = 0; i < count; i++) {
    // The index is drawn over `data.worlds` but also picks the name from `data.maps`, so both
    // lists must keep the same order. With 3 worlds the bounds are 0 and 2. One map can be drawn
    // repeatedly; its list is created once and then grows.
    const map = randomNum(0, data.worlds.length - 1);
    data.treasureMaps[map] ??= [];
    data.treasureMaps[map].push({ map, mapName: data.maps[map].name, location: randomLocation() });
  }
  winMsg(`你获得了${count}个宝藏的坐标`);
  return true;
}

function remakeWorld(remake: () => void): boolean {
  // Asked before the remake, so a refusal leaves the world untouched and no time passes.
  if (!mayPass(changeMin)) return false;
  remake();
  timeLapses(changeMin);
  winMsg('整个世界都发生了变化');
  return true;
}

function resetWorld(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  return host.confirm('是否确认要重置当前地图？') && remakeWorld(dazaibian);
}

/** Another map takes the place of this one, with the myth monsters that roam there. */
function takeOtherPath(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  // Needs a map of another name in the same `mapConfig` entry; otherwise the player is refused
  // before being asked.
  if (!mapConfig[data.worldIndex].some((map) => map.name !== data.world.name))
    return refuse('没有其他道路了');
  if (!host.confirm('是否确认要使用折返的心？')) return false;
  return remakeWorld(() => {
    changeMap();
    // Has to follow `changeMap`, since it fills the map that is current by then. Each monster
    // starts alive, with today as its day.
    data.world.mythMonster = data.maps[data.worldIndex].mythMonster.map((name) => ({
      name,
      location: randomLocation(),
      day: gameDay(),
      deathTime: null,
    }));
  });
}

/** They change the world around the player, or show what it hides. */
export const worldItems: Rows<ElementCfg> = {
  后悔药: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '周目数-1，怪物随之降低90级，不能在1周目使用',
    func() {
      const { order } = data;
      // Playthrough 2 is the lowest that can step back, so `data.order` never drops below 1 here.
      // The local `order` keeps the old number for the question: at 3 it offers a return to 2.
      if (order < 2) return refuse('不能在1周目使用');
      const question = `是否确认使用后悔药？你会回到${order - 1}周目，再次进入${order}周目需要新的贤者之石`;
      if (!host.confirm(question)) return false;
      data.order--;
      renderMonster(-1);
      winMsg('你使用了后悔药，周目数-1');
      lookAgain();
      return true;
    },
  },
  命运干扰: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '重新抽取本月的主题；需要开启命运之月，主题才会生效',
    func() {
      drawFateMonth();
      tellFateMonth();
      return true;
    },
  },
  神话诅咒: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使用后，在副本外战斗的下一个怪物会受到神话诅咒：HP变为5倍，攻击和防御翻倍；它自己的每种掉落物多掉5个，并掉落1个神话之力；逃跑后诅咒消失，先击败居民也一样',
    func() {
      // A single flag holds the curse, so curses can't stack: a second use is refused while it is
      // set.
      if (data.mythCurse) return refuse('你已经使用过神话诅咒了');
      data.mythCurse = true;
      winMsg('诅咒降临！！！！');
      return true;
    },
  },
  牵引卷轴: {
    canUse: true,
    quality: 3,
    voidDust: 0,
    gold: 0,
    text: '召唤当前地图的世界BOSS，立即开始战斗',
    func: () => qyjz(),
  },
  大灾变: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '重新生成当前地图，保留家、探索过的位置和神话怪；神殿和出口会换位置，居民全部换人，你做的标记会消失；不能在副本中使用',
    func: resetWorld,
  },
  折返的心: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '走上另一条路，将当前地图换成同阶的另一张地图，居民全部换人，你做的标记会消失；不能在副本中使用',
    func: takeOtherPath,
  },
  藏宝图: {
    canUse: true,
    quality: 2,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的藏宝图，每张标出一处宝藏，宝藏在你去过的地图中',
    func: readTreasureMaps,
  },
  灵魂追猎: {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '显示当前地图所有存活的神话怪的位置，持续到当天结束',
    func: huntMyths,
  },
};
