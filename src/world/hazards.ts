import { getRandom, randomNum } from '../core/chance';
import { msg, says, winMsg } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { dungeonEggs } from '../core/tables';
import { addDieLog } from '../death/log';
import { addItem, getBagItemById } from '../items/bag';
import { canLose } from '../items/locks';
import { decay, reduceArmorEndurance, reduceEndurance } from '../items/wear';
import { isAt, randomLocation, xnum, ynum } from './grid';

const hour = 3_600_000;
/** Game minutes from one flash of lightning to the next. */
const lightningMin = 10;
const firstTorches = 5;

/** Hit points that lightning or the dark takes: a share of the maximum, less damage reduction and defence. */
function getBlow(share: number): number {
  const strength = Math.trunc(data.maxHp * share);
  return Math.max(Math.trunc(strength * (1 - data.reduceHart) - data.def), 0);
}

const countStrikes = (minutes: number) => (data.dlcDragonKnight ? Math.trunc(minutes / lightningMin) : 0);
/** Hit points that one flash takes. */
export const getFlash = () => getBlow(0.3 + data.worldIndex * 0.05);

/** Up to this chance nobody is asked about death by lightning. */
const leastRisk = 0.001;

/**
 * Chance, from 0 to 1, that the lightning of so many minutes kills a character with these hit points. Automatic fights
 * ask nobody whether he takes a risk, so it doesn't kill there.
 */
export function getLightningRisk(minutes: number, hp: number): number {
  if (!session.stopAutoKillMonster) return 0;
  const strikes = countStrikes(minutes);
  const flash = getFlash();
  if (!strikes || !flash) return 0;
  const here = 1 / (xnum * ynum);
  // Adds up the chances of exactly 0, 1, 2… hits, as long as the character survives them.
  let chance = (1 - here) ** strikes;
  let survived = 0;
  for (let hits = 0; hits * flash < hp && hits <= strikes; hits++) {
    survived += chance;
    chance *= ((strikes - hits) / (hits + 1)) * (here / (1 - here));
  }
  const risk = 1 - survived;
  return risk > leastRisk ? risk : 0;
}

/** Lightning falls on random cells, and sometimes on the player. In automatic fights it leaves him a hit point. */
export function strikeLightning(minutes: number): void {
  const strikes = countStrikes(minutes);
  if (!strikes) return;
  let hits = 0;
  for (let i = 0; i < strikes; i++) if (isAt(randomLocation())) hits++;
  if (hits) {
    const left = data.hp - hits * getFlash();
    data.hp = session.stopAutoKillMonster ? left : Math.max(left, Math.min(data.hp, 1));
    let text = `你被雷电击中了${hits}次`;
    const egg = randomNum() <= hits * (data.worldIndex + 1) * 2 && getRandom(dungeonEggs);
    if (egg) {
      addItem(egg);
      text += '，获得了一颗龙蛋';
    }
    winMsg(text);
    // Over automatic fights a dialogue would stay: the tap that closes it ends them.
    if (!data.hideLeipiAlert && session.stopAutoKillMonster) says(text);
  }
  if (data.hp <= 0) addDieLog('你被雷劈死了');
}

const worn = ['weapon', 'armor'] as const;

/** Notes for a worn weapon or armour since when it decays: `wearByTime` counts from there. */
export function stampWear(): void {
  if (!data.dlcAccDecay) return;
  const now = data.date.getTime();
  for (const slot of worn) {
    const piece = data[slot] && getBagItemById(data[slot].id);
    if (!piece) continue;
    if (piece.timeLapses === null || piece.timeLapses > now) piece.timeLapses = now;
    data[slot] = piece;
  }
}

/** A worn weapon or armour loses a point of durability an hour, with `noWear` one in twelve hours. */
export function wearByTime(): void {
  if (!data.dlcAccDecay) return;
  for (const slot of worn) {
    const piece = data[slot] && getBagItemById(data[slot].id);
    if (piece?.timeLapses == null) continue;
    const period = piece.noWear ? 12 * hour : hour;
    const points = Math.trunc((data.date.getTime() - piece.timeLapses) / period);
    piece.timeLapses += points * period;
    decay(piece, points);
  }
}

/** The durability of all torches in the bag: hours of light. Those that go as rubbish will give none. */
export const countTorches = () =>
  data.bag
    .filter((piece) => piece.name === '火把' && !(data.rubbish.includes(piece.name) && canLose(piece)))
    .reduce((sum, { endurance }) => sum + (endurance ?? 0), 0);

/** Whether the player stands in the dark without a light. */
export const isPitchDark = () => data.dlcKeepDark && !countTorches();

/** For somebody who begins anew without light: in the dark he might not live to make a torch. */
export function giveTorches(): void {
  // Who switches the dark on only later gets his then.
  data.getHuoba = data.dlcKeepDark;
  if (data.dlcKeepDark && !countTorches()) addItem('火把', firstTorches);
}

/** Hours of darkness that are over at a date and haven't been charged yet. */
const countDarkHours = (end: Date) =>
  data.dlcKeepDark ? Math.max(Math.ceil((end.getTime() - data.darkTime) / hour) - 1, 0) : 0;

/** Hit points that the dark takes until a date: a blow for each hour without light. */
export function getDarkCost(end: Date): number {
  const hours = countDarkHours(end);
  return hours && Math.max(hours - countTorches(), 0) * getBlow(0.3);
}

/** Each hour of darkness costs a torch a point of durability; without a torch a monster strikes. */
export function burnTorches(): void {
  const hours = countDarkHours(data.date);
  if (!hours) return;
  const lit = Math.min(hours, countTorches());
  const wasAlive = data.hp > 0;
  const blow = getBlow(0.3);
  data.hp -= getDarkCost(data.date);
  data.darkTime += hours * hour;
  for (let i = 0; i < lit; i++) reduceEndurance('火把');
  for (let i = lit; i < hours; i++) {
    msg(`你被黑暗维度的怪物攻击了，受到${blow}伤害`);
    if (data.armor) reduceArmorEndurance(data.armor.id);
  }
  if (wasAlive && data.hp <= 0) addDieLog('你被黑暗维度的怪物杀死了');
}
