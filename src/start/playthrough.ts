import { battleEnd } from '../battle/end';
import { checkGodRaceName, raceRow, unlockRace } from '../character/race';
import { gameDate } from '../core/calendar';
import { initDate } from '../core/dates';
import { host } from '../core/host';
import { msg, refuse, says, winMsg } from '../core/messages';
import { conf, data, isRace } from '../core/record';
import { closeAll } from '../core/screen';
import { session } from '../core/session';
import { backupSaved, saveConf, whenSafe } from '../core/store';
import { getFirstName } from '../core/texts';
import { emptyHands, moveMark } from '../death/revival';
import { reduceItemById } from '../items/bag';
import type { ElementInstance } from '../items/types';
import { renderMonster } from '../monsters/scaling';
import { takeRace } from '../races/transcend';
import { lookAgain, renderMapElements } from '../world/cell';
import { randomLocation, setShowMap } from '../world/grid';
import { giveTorches } from '../world/hazards';
import { countPlaythrough } from './load';
import { countOrderPoints, createWorld, giveStartItems, setAttributes, takeDeity } from './newGame';
import { nameSlot } from './play';

/** Items that aren't taken into the next playthrough, and don't count towards the weight allowed for it. */
const sleepItems = [
  '贤者之石',
  '神恩口袋',
  '草木神力精华',
  '森林神力精华',
  '山脉神力精华',
  '大地神力精华',
  '生命神力精华',
  '弑神之证',
];
const staysBehind = ({ name }: ElementInstance) => sleepItems.includes(name);
/** Items that may be taken along without weight; other weightless ones count 1 each. */
const noWeightItems = ['命运硬币'];
/** Attribute points that stay for ever, gained by each rebirth. */
const rebirthPoints = 5;
const reloadDelay = 3000;

/** Whether the player bears a revival mark that is lost with the playthrough. */
const hasSoulMark = () => data.bind !== null && ['亡灵族', '巫妖'].includes(data.bind.race);

/** Begins the next playthrough; a 砾舟 that can't leave begins this one anew. */
export function useSagesStone(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  const isReborn = staysHere();
  // Nobody is asked, only to hear that he carries too much.
  const mayGo = isReborn || isLight();
  if (mayGo && !host.confirm('是否确认使用贤者之石？')) return false;
  if (data.noBed) unlockRace('树人', '恭喜你解锁了树人！');
  return mayGo && (isReborn ? beReborn() : goOn());
}

/** Whether a 砾舟 is reborn in this playthrough: it may only leave the first one, and only if deified. */
function staysHere(): boolean {
  if (!isRace('砾舟')) return false;
  const question = '是否进入2周目？点“确定”进入2周目，点“取消”依旧在一周目重生';
  return !checkGodRaceName() || data.order > 1 || !host.confirm(question);
}

/** The first world is made anew, and with it the calendar; every other world is gone. */
function beginWorlds(): void {
  const start = initDate.getTime();
  Object.assign(data, {
    date: initDate,
    statusDate: initDate,
    sleepTime: start,
    // Times of the old calendar would now lie years ahead.
    darkTime: start,
    guozhiTime: start,
    worldIndex: 0,
    maps: [],
    temples: {},
    merchantData: {},
    passAll: false,
  });
  if (data.dlcWorldEnd) data.doomsday = gameDate();
  if (data.edu) Object.assign(data.edu, { eatDay: initDate, sayDay: initDate });
  createWorld();
  data.location = randomLocation();
  // The place that the mark remembers is gone, or lies in worlds that are far too dangerous now.
  moveMark();
  giveTorches();
}

function beReborn(): true {
  battleEnd();
  emptyHands();
  beginWorlds();
  data.useOrder++;
  takeRace(data.race.name);
  raceRow().onCreate?.();
  setAttributes();
  data.consumePoint -= rebirthPoints;
  Object.assign(data, {
    attrPoint: -data.consumePoint,
    divinity: 0,
    soul: 0,
    mucus: 0,
    san: 100,
    maxSan: 100,
    logs: [],
  });
  takeDeity();
  giveStartItems();
  winMsg('恭喜你重生成功');
  setShowMap();
  lookAgain();
  // This writes the game, too, even under 手动存档.
  saveConf();
  return true;
}

const getUnitWeight = ({ name, weight }: ElementInstance) => weight || (noWeightItems.includes(name) ? 0 : 1);

/** Whether the player can take along all that he carries; says so where he can't. */
function isLight(): boolean {
  const allowed = data.race.weight;
  const taken = data.bag.filter((piece) => !staysBehind(piece));
  const carried = taken.reduce((sum, piece) => sum + piece.quantity * getUnitWeight(piece), 0);
  if (carried <= allowed) return true;
  says(
    `你超重了，允许携带负重：${allowed}，你当前的负重：${carried}。PS：跳周目时，0负重的物品也会被视为1负重`,
  );
  return false;
}

function goOn(): true {
  beginWorlds();
  for (const piece of data.bag.filter(staysBehind)) reduceItemById(piece.id, piece.quantity);
  rememberTime();
  data.order++;
  renderMonster(1);
  countPlaythrough();
  Object.assign(data, {
    orderPoint: countOrderPoints(),
    orderRole: true,
    usedGems: {},
    useEmbs: 0,
  });
  if (hasSoulMark()) data.bind = null;
  closeAll();
  setShowMap();
  renderMapElements(session.isInit);
  nameSlot();
  msg(`恭喜你进入${data.order}周目`);
  saveConf();
  backupSaved();
  says('游戏将在3秒后刷新进入下周目，请勿做其他操作，也不要退出游戏');
  host.later(() => whenSafe(host.reload), reloadDelay);
  return true;
}

/** The shortest first playthrough of each race. */
function rememberTime(): void {
  if (data.order > 1 || !data.startTime) return;
  const race = getFirstName(data.race.name);
  conf.bestPassTime[race] = Math.min(conf.bestPassTime[race] ?? Number.POSITIVE_INFINITY, data.startTime);
}
