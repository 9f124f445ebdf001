/*
 * Looks over the live `data` for values that can't be right and puts usable ones in their place,
 * then counts play time and reports automatic kills. Cores are converted before the bag is
 * checked, so the weight worked out there no longer includes them.
 */
import { raceRow } from '../character/race';
import { getTimeText } from '../core/dates';
import { host } from '../core/host';
import { alertWin, refuse } from '../core/messages';
import { data, diff, inBattle, isRace } from '../core/record';
import { redraw } from '../core/screen';
import { session } from '../core/session';
import { getFestival } from '../festivals/calendar';
import { getNumByBag, reduceItem, weigh } from '../items/bag';
import { changeClothes, putOn, takeOff } from '../items/equip';

/** Once a second: mends what a fault elsewhere has broken, and counts. It never saves. */
export function debugBag(): void {
  mendGold();
  returnToCalendar();
  convertCores();
  mendReduction();
  mendSpeed();
  checkBag();
  countTime();
  showTally();
}

function mendGold(): void {
  // Catches NaN and infinity, but a negative amount passes.
  if (Number.isFinite(data.gold)) return;
  alertWin(
    '发现你的金币变成了错误的值，已经为你修复。你可以回忆一下刚才干了什么，然后跟作者反馈，帮助作者找到出现这个情况的原因',
  );
  data.gold = 0;
}

/** Ends a festival that a hyper elf has chosen, if the character is none. */
function returnToCalendar(): void {
  if (!host.flag('myFestival') || isRace('超维精灵')) return;
  host.setFlag('myFestival', null);
  session.festival = getFestival();
}

function convertCores(): void {
  const cores = getNumByBag('变异核心');
  if (!cores) return;
  data.variationNum += cores;
  reduceItem('变异核心', cores);
  refuse('已自动将你背包中的变异核心转为变异值');
}

/** Outside a battle, cuts the damage reduction to what equipment, patriarchs and race really give. */
function mendReduction(): void {
  const isFighting = inBattle();
  if (!isFighting && data.suck < 0) data.suck = 0;
  // Sums of fractions drift: 0.1 + 0.2 gives 0.30000000000000004, which becomes 0.3 here.
  data.reduceHart = Math.round(data.reduceHart * 100) / 100;
  if (isFighting || data.reduceHart <= 0) return;
  const pieces = [data.weapon, data.armor, data.patriarchEnchantWeapon, data.patriarchEnchantArmor];
  // With pieces of 0.1 and 0.05 and a race's own 0.1 the limit is 0.25: a value of 0.4 is cut to
  // it, one of 0.2 stays.
  const most = pieces.reduce((sum, piece) => sum + (piece?.defProp ?? 0), raceRow().ownReduction ?? 0);
  data.reduceHart = Math.min(data.reduceHart, Math.round(most * 100) / 100);
}

function mendSpeed(): void {
  const { mount } = data;
  if (data.spd >= 0 || (data.spd === -30 && mount?.name === '坐骑：雷霆巨蜥')) return;
  changeClothes(() => {
    takeOff('mount');
    // Set while the mount is off, so that putting it on again starts from the race's own speed.
    data.spd = raceRow().ownSpeed ?? 0;
    if (mount) putOn('mount', mount);
  });
}

function checkBag(): void {
  let changed = false;
  for (const entry of data.bag) {
    if (Number.isFinite(entry.quantity)) continue;
    // Must come before the filter below, which would drop NaN, since NaN > 0 is false.
    entry.quantity = 1;
    changed = true;
  }
  for (const slot of ['weapon', 'armor'] as const) {
    const worn = data[slot];
    // Worn pieces stay listed in the bag, so one whose id is missing there is taken off.
    if (!worn || data.bag.some((entry) => entry.id === worn.id)) continue;
    takeOff(slot);
    changed = true;
  }
  if (data.bag.some((entry) => entry.quantity <= 0)) {
    data.bag = data.bag.filter((entry) => entry.quantity > 0);
    changed = true;
  }
  const { weight } = data;
  weigh();
  if (changed || weight !== data.weight) redraw();
}

/** Old saves never counted their time. */
export const getPlayTime = () =>
  data.startTime ? `游戏时长（${diff}）：${getTimeText(data.startTime)}` : '该存档无法计算游戏时长';

function countTime(): void {
  // Adds one second in milliseconds for each run; a record without a start value stays uncounted.
  if (data.startTime) data.startTime += 1000;
}

/** Tells once what automatic fights have killed. */
function showTally(): void {
  const kills = Object.entries(session.autoKillMonsterCount);
  if (!session.stopAutoKillMonster || !kills.length) return;
  refuse(`本次自动打怪统计：${kills.map(([monster, count]) => `${monster}*${count}`).join('、')}`);
  // Emptying the tally is what keeps the next run from telling it again.
  session.autoKillMonsterCount = {};
}
