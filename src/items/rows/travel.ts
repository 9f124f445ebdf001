/*
 * Holds the items that move the player or the home, or point the way to a place. The uses follow
 * one pattern: refuse what is impossible, ask for consent and for the time where needed, then make
 * the change and report it. A result of false keeps the item. Steps that take game time ask
 * mayPass beforehand and call timeLapses last, except for the journey to the next map, where
 * toWorld does the moving.
 */
import { unlockRace } from '../../character/race';
import { randomNum } from '../../core/chance';
import { initDate } from '../../core/dates';
import { host } from '../../core/host';
import { msg, refuse, winMsg } from '../../core/messages';
import { data, diff } from '../../core/record';
import { close } from '../../core/screen';
import type { Rows } from '../../core/tables';
import { findTemple } from '../../deities/temples';
import { deityBack } from '../../deities/worship';
import { openStore } from '../../home/storage';
import { isCthulhuGod } from '../../oldgods/checks';
import { taskOver } from '../../tasks/guide';
import { timeLapses } from '../../world/clock';
import { mayPass } from '../../world/forecast';
import { mapNum, setShowMap } from '../../world/grid';
import { arrivalMin, mayEnter, toWorld } from '../../world/travel';
import type { Location } from '../../world/types';
import { getNumByBag, reduceItem } from '../bag';
import { decline, leadsTo, leaveBattle, mayLeaveBattle, teleport } from '../effects';
import type { ElementCfg } from '../types';

/** The home's portal leads to every plane whose coordinate was used. */
const coordinate = (plane: string, place = `${plane}位面`): Partial<ElementCfg> => ({
  canUse: true,
  quality: 2,
  text: `使用后记录${place}的坐标，可以从家里的传送门前往`,
  ...leadsTo(plane, place),
});

/**
 * The prices follow the spread because coordinate sets none. 宝石 passes its own place name; the
 * others take the default ending in 位面.
 */
export const planeCoordinates: Rows<ElementCfg> = {
  '位面坐标：深渊': { ...coordinate('深渊'), voidDust: 100, gold: 500 },
  '位面坐标：后院': { ...coordinate('后院'), voidDust: 100, gold: 500 },
  '位面坐标：宝石': { ...coordinate('宝石', '宝石晶脉'), voidDust: 100, gold: 500 },
  '位面坐标：粘液': { ...coordinate('粘液'), voidDust: 100, gold: 500 },
  '位面坐标：精英': { ...coordinate('精英'), voidDust: 0 },
  '位面坐标：传说': { ...coordinate('传说'), voidDust: 0 },
};

/** Tells the direction of a place, once a game: it works only in the first minute, and its use takes that minute. */
const sensor = (target: string, find: () => Location | null): Partial<ElementCfg> => ({
  canUse: true,
  weight: 0,
  voidDust: 0,
  gold: 0,
  text: `指出${target}的方向，消耗1个短程传送卷轴和1分钟；只能在扩展难度刚开局、还没有过去1分钟时使用，所以每次开局只能选用一种感应器`,
  func() {
    if (diff !== '扩展难度') return refuse('只能在扩展难度使用');
    // Two Date objects are never equal by ===, so their millisecond values are compared. Any
    // minute that has passed makes this fail.
    if (data.date.getTime() !== initDate.getTime()) return refuse('只能在刚开局使用');
    if (!getNumByBag('短程传送卷轴')) return refuse('缺少短程传送卷轴');
    const place = find();
    // find gives null where there is no such place; the sensor is kept, and nothing has been spent
    // yet.
    if (!place) return false;
    const [x, y] = data.location;
    const [toX, toY] = place;
    if (toX === x && toY === y) return decline('？？？你想干什么？');
    // x grows to the east and y to the south; an equal coordinate adds no word. From [5, 5] to [8,
    // 2] the answer is 东北, and to [8, 5] just 东.
    const across = toX > x ? '东' : toX < x ? '西' : '';
    const along = toY > y ? '南' : toY < y ? '北' : '';
    winMsg(`${target}位于${across}${along}方`);
    reduceItem('短程传送卷轴');
    // This minute moves the clock off initDate, which is what makes a second sensor refuse.
    timeLapses(1);
    return true;
  },
});

/** Game minutes that it takes to move the home. */
const moveMin = 60;

/**
 * An empty location array stands for having no home. The question comes before mayPass, so a
 * player who says no is not troubled with the forecast.
 */
function moveHome(): boolean {
  if (data.inDungeon) return refuse('在副本中不可使用');
  if (!data.world.home.location.length) return refuse('你还没有家');
  if (!host.confirm('是否确认把家搬到这里？') || !mayPass(moveMin)) return false;
  // A copy, so that the home does not share one array with the player's position.
  data.world.home.location = [...data.location];
  winMsg('你搬家了！');
  timeLapses(moveMin);
  return true;
}

function goHome(): boolean {
  // The 5% mishap is drawn before the home is looked up, so it can strike, and unlock 地球人, even on
  // a map without a home. The scroll is kept in that case.
  if (randomNum() <= 5) {
    winMsg('遭遇时空乱流，回城失败');
    unlockRace('地球人', '恭喜你解锁了地球人！');
    return false;
  }
  const { location } = data.world.home;
  if (!location.length) return decline('当前地图还没有安家');
  teleport(location);
  return true;
}

function goToTemple(deity: string): boolean {
  // Marks the guide's task as done before the journey, whatever deityBack then answers.
  taskOver('209');
  return deityBack(deity);
}

function goToNextWorld(): boolean {
  if (data.inDungeon) return refuse('在副本中不可使用');
  if (!data.nextPoint) return decline('已经是最后一个地图了');
  // The order matters: the first two calls only ask, while toWorld makes the move, so it must run
  // last and only if both agree.
  if (!mayEnter(data.worldIndex + 1) || !mayPass(arrivalMin) || !toWorld(data.worldIndex + 1)) return false;
  // Read after the move, so this is the name of the new map.
  winMsg(`你前往了${data.world.name}`);
  return true;
}

function showExit(): boolean {
  // The exit is missing or leads nowhere on the last map, whose index is mapNum - 1.
  if (!data.nextPoint || data.worldIndex >= mapNum - 1) return refuse('没有下一个地图了');
  winMsg(`下一个地图的入口在坐标：${data.nextPoint}`);
  setShowMap(data.nextPoint);
  return true;
}

function openStoreFromAfar(): boolean {
  if (data.inDungeon) return refuse('在副本中不可打开仓库');
  if (!data.world.home.location.length) return decline('当前地图还没有安家');
  openStore();
  // Closes the use window, so that it does not stay open along with the store.
  close('item-use-win');
  return true;
}

function slipAway(): boolean {
  // The 旧印 only has to be in the bag; it is not spent here.
  if (isCthulhuGod() && !getNumByBag('旧印')) {
    return refuse('你无法逃脱克系神的注视，除非你拥有旧印。');
  }
  if (!host.confirm('是否确认使用短程传送卷轴？') || !mayLeaveBattle()) return false;
  msg('你脱离了战斗');
  leaveBattle();
  return true;
}

export const safeWalk: Rows<ElementCfg> = {
  次元移动: {
    canUse: true,
    quality: 2,
    voidDust: 100,
    gold: 500,
    text: '使用后不会被怪物主动攻击，当进行采集或者触发战斗时失效',
    func() {
      // Only raises the flag; by the item's text it falls again when the player gathers or a
      // battle starts.
      data.safeRun = true;
      return true;
    },
  },
};

/**
 * The sensors receive functions rather than places, so temple and exit are looked up in the
 * current world at the moment of use.
 */
export const travelItems: Rows<ElementCfg> = {
  水之神殿感应器: sensor('水之女神神殿', () => findTemple('水之女神')),
  狩猎神殿感应器: sensor('狩猎之神神殿', () => findTemple('狩猎之神')),
  地图出口感应器: sensor('地图出口', () => data.nextPoint),
  水晶球: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    text: '告诉你下一个地图的入口坐标，并在地图上标出',
    func: showExit,
  },
  小型传送阵: {
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '放在背包中，可以在地图上传送到探索过的位置，每次消耗1个',
  },
  回城卷轴: {
    canUse: true,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '立即回到当前地图的家，有5%概率遭遇时空乱流而失败',
    func: goHome,
  },
  水之女神回城卷: {
    canUse: true,
    quality: 2,
    text: '立即前往当前地图的水之女神神殿',
    func: () => goToTemple('水之女神'),
  },
  狩猎之神回城卷: {
    canUse: true,
    quality: 2,
    text: '立即前往当前地图的狩猎之神神殿',
    func: () => goToTemple('狩猎之神'),
  },
  虚空行走: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '踏过虚空，立即前往下一个地图',
    func: goToNextWorld,
  },
  次元钥匙: {
    canUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '随时随地打开一次当前地图的家中仓库，不能在副本中使用',
    func: openStoreFromAfar,
  },
  次元信标: {
    canUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '将当前地图的家搬到你所在的位置，需要1小时，不能在副本中使用',
    func: moveHome,
  },
  短程传送卷轴: {
    battleUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '立即脱离战斗；面对克系神时需要拥有旧印',
    func: slipAway,
  },
};
