import { randomNum } from '../core/chance';
import { refuse, winMsg } from '../core/messages';
import { conf, data, getMinLevel } from '../core/record';
import { save, saveExchange } from '../core/store';
import { parseFloat2Fiexd } from '../core/texts';
import { getBagItemById, reduceItemById } from '../items/bag';
import { getGear, openBench } from '../items/bench';
import { changePiece } from '../items/equip';
import { countCores } from '../items/inlays';
import { canLose } from '../items/locks';
import type { ElementInstance, WarpAffix } from '../items/types';
import { ndx } from './checks';

type WarpAttr = WarpAffix['attr'];

/** A prayer gets stronger with every ten levels of the piece, up to the top level of the playthrough. */
const levelsPerStep = 10;
const topLevel = 89;

/** The last part of the name of the core that improves each kind of affix: 远古核心：扭曲攻击… */
const cores: Record<WarpAttr, string> = {
  atk: '攻击',
  def: '防御',
  suck: '吸血',
  defProp: '减伤',
  endurance: '耐久',
  hp: '生命',
};
const attrs = Object.keys(cores) as WarpAttr[];

/** Sides of the dice for each affix; `worth` multiplies the result, once for each later playthrough. */
const dice: Record<Exclude<WarpAttr, 'defProp'>, { sides: number; worth?: number }> = {
  atk: { sides: 6, worth: 1 },
  def: { sides: 6, worth: 1 },
  suck: { sides: 4 },
  endurance: { sides: 20, worth: 3 },
  hp: { sides: 20, worth: 3 },
};

/** Whose attraction points count: this save's own, or those that all saves share. */
const getPool = (): { drawNum: number } => (data.race.challenge || data.dlcHandSave ? data : conf);
export const getDrawNum = (): number => getPool().drawNum;

function changeDrawNum(change: number): void {
  const pool = getPool();
  pool.drawNum += change;
  if (pool === conf) saveExchange();
  else save();
}

/** What may be given to the Old Gods. */
export const getSacrifices = (): ElementInstance[] =>
  data.bag.filter((piece) => piece.draw > 0 && canLose(piece));

export const getAttraction = ({ draw, quantity }: ElementInstance): number => draw * quantity;

export function sacrificeAtAltar(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  changeDrawNum(getAttraction(piece));
  reduceItemById(id, piece.quantity);
}

export const renderWarpSmelter = (): void => openBench('warp-smelter');

export const getWarpable = (): ElementInstance[] => getGear().filter(({ level }) => level >= getMinLevel());

/** How strong a prayer for the piece is: 1 to 10. */
function getSmeltLevel({ level }: ElementInstance): number {
  const least = getMinLevel();
  return Math.trunc((Math.min(level, least + topLevel) - least + 1) / levelsPerStep + 1);
}

/** Attraction points that a prayer for the piece takes. */
export const getWarpCost = (piece: ElementInstance): number =>
  getSmeltLevel(piece) ** 3 * 3 * (piece.quality + 1);

const countAffixes = (piece: ElementInstance) =>
  piece.quality + 1 + Math.max(data.order - 2, 0) + countCores(piece, '强效扭曲');

function addWarp(piece: ElementInstance, attr: WarpAttr, value: number): void {
  const sum = (piece[attr] ?? 0) + value;
  piece[attr] = attr === 'defProp' ? parseFloat2Fiexd(sum) : sum;
  if (attr === 'endurance') piece.maxEndurance = (piece.maxEndurance ?? 0) + value;
}

function rollWarp(piece: ElementInstance): WarpAffix {
  const level = getSmeltLevel(piece);
  const attr = attrs[randomNum(0, attrs.length - 1)];
  const held = countCores(piece, `扭曲${cores[attr]}`);
  if (attr === 'defProp') {
    const value = parseFloat2Fiexd((Math.trunc(level / 2) + 1 + held) / 100);
    return { attr, nums: { value, min: value, max: value } };
  }
  const { sides, worth } = dice[attr];
  const rate = worth ? worth * (data.order - 1) : 1;
  const rolled = ndx(level, sides) * rate;
  const max = level * sides * rate;
  return { attr, nums: { value: held ? max : rolled, min: level * rate, max } };
}

/** Replaces all affixes of earlier prayers with new ones. */
function warp(piece: ElementInstance): void {
  for (const { attr, nums, num = 0 } of piece.warpSmelter ?? []) addWarp(piece, attr, -(nums?.value ?? num));
  piece.warpSmelter = Array.from({ length: countAffixes(piece) }, () => rollWarp(piece));
  for (const { attr, nums } of piece.warpSmelter) addWarp(piece, attr, nums!.value);
  // The durability of the old affixes, which was just taken off, may have been used up already.
  piece.endurance = Math.max(piece.endurance ?? 0, 0);
}

export function startWarpSmelt(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) {
    refuse('请选择要扭曲的装备');
    return;
  }
  const cost = getWarpCost(piece);
  if (getDrawNum() < cost) {
    refuse('吸引值不足');
    return;
  }
  changePiece(piece, () => warp(piece));
  changeDrawNum(-cost);
  winMsg('扭曲成功');
  renderWarpSmelter();
}
