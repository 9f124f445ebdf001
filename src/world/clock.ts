import { updateAreaTask } from '../areas/areas';
import { getNoHunger, raceRow, unlockRace } from '../character/race';
import { alarm, warning } from '../character/vitals';
import { checkAchievement } from '../codex/achievements';
import { passCompanionTime } from '../companion/companion';
import { drawFateMonth, gameDate, tellFateMonth } from '../core/calendar';
import { randomNum } from '../core/chance';
import { addMin, day, formatDate } from '../core/dates';
import { game } from '../core/game';
import { alertNews, hint, winMsg } from '../core/messages';
import { conf, data, isLent } from '../core/record';
import { redraw } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { checkdMercenaryGuild } from '../guilds/membership';
import { mercenaryGuildWorkUpdate } from '../guilds/orders';
import { checkTempStatus } from '../guilds/potions';
import { getNumByBag } from '../items/bag';
import { autoDropRubbish } from '../items/discard';
import { getAngryDeities, godWar } from '../monsters/factory';
import { makeWorldReal, verification } from '../oldgods/checks';
import { npcMove } from '../residents/daily';
import { taskOver } from '../tasks/guide';
import { changeStock } from '../trade/stock';
import { ambush } from './ambush';
import { renderMapElements } from './cell';
import { checkBuriedExplosives } from './explosives';
import { placeMissingTemples } from './generate';
import { burnTorches, stampWear, strikeLightning, wearByTime } from './hazards';
import { moveMyths } from './myths';
import { setWorldEndMap } from './ruin';
import { getCollapseChance, getWakingCost, passSteps } from './survival';

const manyEntries = 1000;
/** To carry all of these amulets at once unlocks the race 收藏家. */
const collection = ['渔夫', '打捞者', '透明人', '鹰眼', '沉眠', '铁匠', '逃离'].map(
  (name) => `护身符：${name}`,
);

interface Span {
  minutes: number;
  inBed: boolean;
  /** A new game day began within it. */
  isNewDay: boolean;
  /** Nothing more happens in it. */
  isOver: boolean;
}

/** All that time does, in its order. Steps before the advance see the old date, later ones the new. */
const steps: ((span: Span) => void)[] = [
  // These run at every call, even for 0 minutes.
  markLaterPlaythrough,
  markLostSanity,
  checkdMercenaryGuild,
  placeMissingTemples,
  warnOfFullBag,
  remindOfTasks,
  dropRubbish,
  markNoAppetite,
  unlockRaces,
  goMad,
  endIfNoTime,

  warnOfWounds,
  warnOfHunger,
  endSweetPotion,
  checkBuriedExplosives,
  ({ minutes }) => strikeLightning(minutes),
  stampWear,

  advance,
  checkTempStatus,
  passSleep,
  spareStarSpirits,
  beginDay,
  passWorldTime,

  ({ inBed }) => passSteps(inBed),
  moveMyths,
  passCompanionTime,
  burnTorches,
  // After the dark has struck, so that armour that breaks now has still protected.
  wearByTime,
  checkAchievement,
  () => renderMapElements(),

  dieOfWounds,
  ({ inBed }) => ambush(inBed),
  save,
  warning,
  celebrate,
];

/** The one clock: game time moves only here, and only because the player acts. */
export function timeLapses(minutes: number, { inBed = false } = {}): void {
  // After a fight time passes without a tap, so nothing else would draw it.
  redraw();
  const span: Span = { minutes, inBed, isNewDay: false, isOver: false };
  for (const step of steps) {
    step(span);
    if (span.isOver) return;
  }
}

function markLaterPlaythrough(): void {
  if (data.order > 1) taskOver('601');
}
function markLostSanity(): void {
  if (data.san < data.maxSan) taskOver('602');
}
function markNoAppetite(): void {
  if (getNoHunger()) taskOver('206');
}

function warnOfFullBag(): void {
  if (session.toldOfClutter || data.bag.length <= manyEntries) return;
  session.toldOfClutter = true;
  hint('如果背包或仓库物品太多导致卡顿，可以在系统使用防卡死销毁功能');
}

/** Shows the reminder with every act, but has it read out only once. */
export function remindOfTasks(): void {
  if (conf.seedTask) return;
  hint('请打开页面下方的任务页面查看引导任务', session.heardOfTasks);
  session.heardOfTasks = true;
}

function dropRubbish(): void {
  if (!data.rubbish.length) return;
  for (const piece of data.bag.filter(({ name }) => data.rubbish.includes(name))) autoDropRubbish(piece);
}

/** Opens the races that depend on what the character is and has now. */
function unlockRaces(): void {
  if (isLent()) return;
  if (conf.godRaces.length >= 3) unlock('超维精灵');
  if (data.spd >= 50) unlock('半人马');
  if (Math.abs(data.evil) >= 1000) unlock('天使');
  if (collection.every((amulet) => getNumByBag(amulet))) unlock('收藏家');
}

const unlock = (race: string) => unlockRace(race, `恭喜你解锁${race}种族！`);

function goMad(span: Span): void {
  if (data.san > 0 && data.maxSan > 0) return;
  span.isOver = !game.die('理智或理智上限小于等于0，陷入了永恒的疯狂');
}

function endIfNoTime(span: Span): void {
  if (span.minutes) return;
  save();
  warning();
  span.isOver = true;
}

function warnOfWounds(): void {
  const hp = conf.hpWarning && data.hp < data.maxHp * conf.hpWarningHpPer;
  const share = Math.round(conf.hpWarningHpPer * 100);
  alarm({ hp }, `你的血量已不足${share}%，请注意！（可在功能中关闭血量提醒）`);
}

function warnOfHunger(): void {
  const eats = !getNoHunger();
  const hunger = eats && conf.hungerWarning && data.hunger <= 0;
  const water = eats && conf.waterWarning && data.water <= 0;
  alarm({ hunger, water }, '你的饥饿或水分已空，请注意！（可在功能中关闭饥饿和水分提醒）');
}

/** The potion ends with the first act that begins on a later day. */
function endSweetPotion(): void {
  if (!data.sweetPotion || data.sweetPotion === gameDate()) return;
  data.sweetPotion = null;
  winMsg('香甜药水已失效');
}

function advance(span: Span): void {
  const today = dayNumber();
  data.date = addMin(data.date, span.minutes);
  span.isNewDay = dayNumber() !== today;
}

const dayNumber = () => Math.floor(data.date.getTime() / day);

/** A sleep in bed counts from its end. Races that need sleep lose hit points without it, or drop dead. */
function passSleep(span: Span): void {
  const { minutes, inBed } = span;
  if (inBed) {
    data.noBed = false;
    data.sleepTime = data.date.getTime();
    return;
  }
  data.hp -= getWakingCost(minutes, data.date);
  const chance = getCollapseChance(data.date);
  if (!chance || randomNum() > Math.round(chance * 100)) return;
  if (game.die('长时间没有休息导致猝死')) return;
  // The world has its day all the same.
  beginDay(span);
  passWorldTime();
  span.isOver = true;
}

/** Star spirits need no food. Their time counts as charged, so that another race won't pay for it later. */
function spareStarSpirits(): void {
  if (raceRow().isTimeless) data.statusDate = data.date;
}

/** Once for a span, however many days it takes. */
function beginDay({ isNewDay }: Span): void {
  if (!isNewDay) return;
  mercenaryGuildWorkUpdate();
  updateAreaTask();
  keepGods();
}

/** The Old Gods who were called stay for as long as the player interests them. */
function keepGods(): void {
  const wasSafe = !getAngryDeities().length;
  for (const [god, state] of Object.entries(data.cthulhuData.gods)) {
    if (!state.summon) continue;
    if (verification({ attr: state.interest })) {
      winMsg(`${god}对你依旧有兴趣，它选择了继续留在这个世界，世界真实度+1%`);
      makeWorldReal();
    } else {
      winMsg(`${god}对你失去了兴趣，它离开了这个世界`);
      state.summon = null;
    }
  }
  if (wasSafe && getAngryDeities().length) alertNews(`没有克系神庇护你了，${godWar}`);
}

/** Each of these checks by itself whether it is due. */
function passWorldTime(): void {
  changeStock();
  npcMove();
  changeFateMonth();
  setWorldEndMap();
}

function changeFateMonth(): void {
  if (!data.dlcFateMonth || !data.monthType || data.monthType.month === formatDate(data.date, 'MM')) return;
  drawFateMonth();
  if (conf.showFateMonth) tellFateMonth();
}

function dieOfWounds(span: Span): void {
  if (data.hp > 0) return;
  game.die('时间流逝时血量归0');
  span.isOver = true;
}

function celebrate(): void {
  session.festival?.onTimePassed?.();
}
