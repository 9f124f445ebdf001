import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { conf, getLevelNow } from '../core/record';
import { save } from '../core/store';
import { taskOver } from '../tasks/guide';
import { getBagItemById, getNumByAll, getNumByBag, reduceItem, reduceItemByAll } from './bag';
import { getGear, openBench } from './bench';
import type { ElementInstance } from './types';

export const crystal = '神性结晶';
/** Crystals for new sockets, by the quality of the piece. */
export const addHoleNeed = [1, 2, 3, 5, 10];
/** Sockets that a piece can get from crystals, from a stone, and from a universal one. */
const mostByCrystal = 6;
const mostByStone = 9;
const mostByUniversalStone = 12;
/** How many sockets crystals give: the first line whose `upTo` isn't below a roll from 1 to 100. */
const crystalOdds: { upTo: number; least: number; most: number }[] = [
  { upTo: 65, least: 1, most: 2 },
  { upTo: 90, least: 3, most: 4 },
  { upTo: 100, least: 5, most: mostByCrystal },
];

interface Stone {
  name: string;
  level: number;
}
/** The highest is used first. */
const stoneLevels = [90, 80, 70, 60, 50, 40, 30, 20, 10];
const universalLevel = 1000;
/** What each level of a piece above the stone's takes from the chance, in percent. */
const lossPerLevel = 3;

export const renderAddHole = () => openBench('equip-add-hole');

export const getPunchable = (): ElementInstance[] => getGear().filter((piece) => !piece.washing);

const getStoneKind = (piece: ElementInstance) => (piece.isWeapon ? '武器打孔石' : '护甲打孔石');

/** The stone of the bag that would be used on the piece. */
export const findStone = (piece: ElementInstance): Stone | undefined =>
  stoneLevels
    .map((level) => ({ name: `${level}级${getStoneKind(piece)}`, level }))
    .find(({ name }) => getNumByBag(name));

export function findUniversalStone(piece: ElementInstance): Stone | undefined {
  const name = `万能${getStoneKind(piece)}`;
  return getNumByBag(name) ? { name, level: universalLevel } : undefined;
}

/** The chance in percent that a stone of that level fails. */
export const getPunchRisk = (piece: ElementInstance, level: number): number =>
  Math.max(0, Math.min(100, (piece.level - getLevelNow(level)) * lossPerLevel));

/** One more socket, if the stone is good enough for the piece. */
function addHole(piece: ElementInstance, level: number): void {
  const risk = getPunchRisk(piece, level);
  if (risk && randomNum(1, 100) <= risk) {
    winMsg('打孔失败');
    return;
  }
  piece.hole = [...piece.hole, null];
  taskOver('309');
  winMsg('打孔成功');
}

function punch(piece: ElementInstance, stone: Stone | undefined, most: number, kind: string): void {
  if (piece.hole.length >= most) {
    refuse('孔数已达上限');
    return;
  }
  if (!stone) {
    refuse(`${kind}不足`);
    return;
  }
  addHole(piece, stone.level);
  reduceItem(stone.name);
  save();
}

export function addHoleByStone(id: string): void {
  const piece = getBagItemById(id);
  if (piece) punch(piece, findStone(piece), mostByStone, getStoneKind(piece));
}

export function addHoleByUniversalStone(id: string): void {
  const piece = getBagItemById(id);
  if (piece) punch(piece, findUniversalStone(piece), mostByUniversalStone, `万能${getStoneKind(piece)}`);
}

/** Replaces the sockets by a random number of new ones, which may be fewer. */
export function addHoleByCrystal(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  if (piece.hole.some(Boolean)) {
    refuse('不能用神性结晶给已镶嵌的装备打孔');
    return;
  }
  const need = addHoleNeed[piece.quality];
  if (getNumByAll(crystal) < need) {
    refuse('神性结晶不足');
    return;
  }
  // More can't come out, fewer can; and a second tap on the same button is easily made.
  const question = `这件装备已有${piece.hole.length}孔，神性结晶最多打出${mostByCrystal}孔，确定重新打孔吗？`;
  if (piece.hole.length >= mostByCrystal && !host.confirm(question)) return;
  reduceItemByAll(crystal, need);
  const roll = randomNum(1, 100);
  const { least, most } = crystalOdds.find(({ upTo }) => roll <= upTo)!;
  const count = randomNum(least, most);
  piece.hole = Array(count).fill(null);
  taskOver('309');
  winMsg(`打孔成功，获得孔数：${count}`);
  if (count === mostByCrystal && !conf.noAlert6Hole) {
    host.alert('本次打出了6孔，不想要该提醒的话，可以在【功能-附加功能开关】中关闭【打出6孔提醒】');
  }
  save();
}
