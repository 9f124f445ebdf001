import { battleEnd } from '../battle/end';
import { checkGodRaceName, createRace, raceRow, unlockRace } from '../character/race';
import { gameDate } from '../core/calendar';
import { initDate } from '../core/dates';
import { host } from '../core/host';
import { msg, refuse, says, winMsg } from '../core/messages';
import { conf, data, isRace } from '../core/record';
import { closeAll } from '../core/screen';
import { session } from '../core/session';
import { backupSaved, saveConf, whenSafe } from '../core/store';
import { getFirstName } from '../core/texts';
import { reduceItemById, weigh } from '../items/bag';
import { takeAllOff } from '../items/equip';
import type { ElementInstance } from '../items/types';
import { renderMonster } from '../monsters/scaling';
import { setSuperRace } from '../races/transcend';
import { lookAgain, renderMapElements } from '../world/cell';
import { randomLocation, setShowMap } from '../world/grid';
import { countPlaythrough } from './load';
import { countOrderPoints, createWorld, giveStartItems, setAttributes, takeDeity } from './newGame';
import { nameSlot } from './play';

/** They stay behind, and count for nothing until then. */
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
/** What else weighs nothing counts 1 on the way into the next playthrough. */
const noWeightItems = ['命运硬币'];
/** Attribute points that stay for ever, gained by each rebirth. */
const rebirthPoints = 5;
const reloadDelay = 3000;
/** Marks that hold a soul, which can't leave its playthrough. */
const soulMarks = ['亡灵族', '巫妖'];

/** Ends this life: in the next playthrough, or, for those who can't leave, from its start. */
export function useSagesStone(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  if (!host.confirm('是否确认使用贤者之石？')) return false;
  if (data.noBed) unlockRace('树人', '恭喜你解锁了树人！');
  return staysHere() ? beReborn() : goOn();
}

/** Only a deified one may leave, and only once. */
function staysHere(): boolean {
  if (!isRace('砾舟')) return false;
  if (!checkGodRaceName() || data.order > 1) return true;
  return !host.confirm('是否进入2周目？点是进入2周目，点否依旧在一周目重生');
}

/** The first world is made anew, and with it the calendar; every other world is gone. */
function beginWorlds(): void {
  const start = initDate.getTime();
  Object.assign(data, {
    date: initDate,
    statusDate: initDate,
    sleepTime: start,
    // What had still to come by the old calendar would keep the player waiting for years.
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
}

function beReborn(): true {
  battleEnd();
  takeAllOff();
  beginWorlds();
  data.useOrder++;
  data.race = createRace(data.race.name);
  setSuperRace();
  raceRow().onCreate?.();
  data.consumePoint -= rebirthPoints;
  Object.assign(data, {
    level: 1,
    exp: 0,
    divinity: 0,
    soul: 0,
    mucus: 0,
    san: 100,
    maxSan: 100,
    addHpPoint: 0,
    attrPoint: -data.consumePoint,
    bag: [],
    logs: [],
  });
  weigh();
  setAttributes();
  takeDeity();
  giveStartItems();
  winMsg('恭喜你重生成功');
  setShowMap();
  lookAgain();
  // With the settings goes the whole game, whatever the rule sets say.
  saveConf();
  return true;
}

const getUnitWeight = ({ name, weight }: ElementInstance) => weight || (noWeightItems.includes(name) ? 0 : 1);
const staysBehind = ({ name }: ElementInstance) => sleepItems.includes(name);

function goOn(): boolean {
  const allowed = data.race.weight;
  const taken = data.bag.filter((piece) => !staysBehind(piece));
  const carried = taken.reduce((sum, piece) => sum + piece.quantity * getUnitWeight(piece), 0);
  if (carried > allowed) {
    says(
      `你超重了，允许携带负重：${allowed}，你当前的负重：${carried}。PS：跳周目时，0负重的物品也会被视为1负重`,
    );
    return false;
  }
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
  if (data.bind && soulMarks.includes(data.bind.race)) data.bind = null;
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
