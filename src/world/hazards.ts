import { addDieLog } from '../character/vitals';
import { getRandom, randomNum } from '../core/chance';
import { msg, says, winMsg } from '../core/messages';
import { data } from '../core/record';
import { dungeonEggs } from '../core/tables';
import { addItem, getBagItemById } from '../items/bag';
import { decay, reduceArmorEndurance, reduceEndurance } from '../items/wear';
import { isAt, randomLocation } from './grid';

const hour = 3_600_000;
/** Game minutes from one flash of lightning to the next. */
const lightningMin = 10;

/** What a blow of nature leaves of its strength; it hits every character in proportion. */
function sufferBlow(share: number): number {
  const strength = Math.trunc(data.maxHp * share);
  const damage = Math.max(Math.trunc(strength * (1 - data.reduceHart) - data.def), 0);
  data.hp -= damage;
  return damage;
}

/** Lightning falls on random cells, and sometimes on the player. */
export function strikeLightning(minutes: number): void {
  const strikes = Math.trunc(minutes / lightningMin);
  if (!data.dlcDragonKnight || !strikes) return;
  let hits = 0;
  for (let i = 0; i < strikes; i++) if (isAt(randomLocation())) hits++;
  if (hits) {
    for (let i = 0; i < hits; i++) sufferBlow(0.3 + data.worldIndex * 0.05);
    let text = `你被雷电击中了${hits}次`;
    const egg = randomNum() <= hits * (data.worldIndex + 1) * 2 && getRandom(dungeonEggs);
    if (egg) {
      addItem(egg);
      text += '，获得了一颗龙蛋';
    }
    winMsg(text);
    if (!data.hideLeipiAlert) says(text);
  }
  if (data.hp <= 0) addDieLog('你被雷劈死了');
}

const worn = ['weapon', 'armor'] as const;

/** What is worn decays from the moment at which it was put on, or first seen. */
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

/** A point an hour; what is made to last loses one in twelve. */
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

/** Points of light that the bag holds. */
export const countTorches = () =>
  data.bag.reduce((sum, { name, endurance }) => (name === '火把' ? sum + (endurance ?? 0) : sum), 0);

/** Every hour of darkness costs a torch's point, or a blow from what lives in it. */
export function burnTorches(): void {
  if (!data.dlcKeepDark) return;
  const wasAlive = data.hp > 0;
  let light = countTorches();
  for (; data.date.getTime() > data.darkTime + hour; data.darkTime += hour) {
    if (light > 0) {
      reduceEndurance('火把');
      light--;
    } else {
      msg(`你被黑暗维度的怪物攻击了，受到${sufferBlow(0.3)}伤害`);
      if (data.armor) reduceArmorEndurance(data.armor.id);
    }
  }
  if (wasAlive && data.hp <= 0) addDieLog('你被黑暗维度的怪物杀死了');
}
