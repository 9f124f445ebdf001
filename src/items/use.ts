import { raceRow } from '../character/race';
import { addObjHp, addObjWater, warning } from '../character/vitals';
import { refuse, winMsg } from '../core/messages';
import { conf, data, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { die } from '../death/death';
import { taskOver } from '../tasks/guide';
import { getBagItemById, reduceItemById, weigh } from './bag';
import { isEquipment, isWorn, mayWear, toggleWorn, whyForbidden } from './equip';
import { isSkillStone } from './piece';
import type { ElementInstance, UseContext } from './types';

/** A number for "the whole stack". */
export const all = 999_999;

/** The bag entry that the item window shows. */
const chosen = { id: '' };

/** Shows a bag entry in the item window. */
export function clickBagItem(piece: ElementInstance): void {
  chosen.id = piece.id;
  open('item-use-win');
}

export const getChosenItem = () => getBagItemById(chosen.id);

const isOgreFood = (piece: ElementInstance) =>
  !piece.hunger || !isRace('食人魔') || elementCfgs.row(piece.name).isMeat;

interface ItemButton {
  label: string;
  num: number;
}

/** What the item window offers for a piece: to use one, ten or all of it, or to put it on or off. */
export function getUseButtons(piece: ElementInstance): ItemButton[] {
  if (piece.canUse) {
    if (!isOgreFood(piece)) return [];
    const one = { label: `使用(${piece.quantity})`, num: 1 };
    if (elementCfgs.row(piece.name).func || piece.name.startsWith('图纸')) return [one];
    return [
      one,
      { label: '使用10个', num: 10 },
      ...(conf.hideUseAll ? [] : [{ label: '使用全部', num: all }]),
    ];
  }
  if (!isEquipment(piece)) return [];
  // Checked first, so that any worn piece can be taken off: a set may have put on a broken one.
  if (isWorn(piece)) return [{ label: piece.isMount ? '落地' : '卸下', num: 1 }];
  if (isSkillStone(piece) || (piece.endurance ?? 0) <= 0 || !mayWear(piece)) return [];
  return [{ label: piece.isMount ? '乘骑' : '装备', num: 1 }];
}

/** Whether a piece does nothing but feed. */
const isMereFood = ({ name, hp, hunger, water }: ElementInstance) =>
  Boolean(hunger || water) && !hp && !elementCfgs.row(name).func;

/** Why the character has no use for a piece that others eat or wear; empty if that isn't the reason. */
export function whyUseless(piece: ElementInstance): string {
  if (piece.canUse) {
    if (!isOgreFood(piece)) return '你的种族只吃肉';
    return isMereFood(piece) && !data.maxHunger && !data.maxWater ? '你不需要吃喝' : '';
  }
  return !isEquipment(piece) || isSkillStone(piece) || mayWear(piece) ? '' : whyForbidden(piece);
}

/** The body weight that a mountain giant can reach; others have none. */
const getMaxBodyWeight = () => data.maxWeight * raceRow().maxBodyWeightRate;

/** How many of an item that feeds or heals are of use now; 0 when nothing is lacking. */
function countNeeded(piece: ElementInstance, num: number): number {
  const lacks: number[] = [];
  const { hp, hunger, water } = piece;
  if (hp && !piece.isInlay && data.hp < data.maxHp) lacks.push((data.maxHp - data.hp) / hp);
  const cap = getMaxBodyWeight();
  if (hunger && cap) {
    if (data.bodyWeight >= cap) data.bodyWeight = cap;
    else lacks.push((cap - data.bodyWeight) / hunger);
  } else if (hunger && data.hunger < data.maxHunger) lacks.push((data.maxHunger - data.hunger) / hunger);
  if (water && data.water < data.maxWater) lacks.push((data.maxWater - data.water) / water);
  if (!lacks.length) return 0;
  return Math.min(num, Math.max(1, ...lacks.map(Math.ceil)));
}

/** Food beyond his hunger makes a mountain giant heavier. */
function eat(hunger: number): void {
  const { fattening } = raceRow();
  if (fattening) {
    const excess = Math.max(data.hunger + hunger - data.maxHunger, 0);
    data.bodyWeight = Math.min(data.bodyWeight + excess * fattening, getMaxBodyWeight());
    weigh();
  }
  data.hunger = Math.min(data.hunger + hunger, data.maxHunger);
}

function restore({ hp, hunger, water, isInlay }: ElementInstance, num: number): void {
  if (hp && !isInlay) addObjHp(data, hp * num);
  if (hunger || water) taskOver('206');
  if (hunger) eat(hunger * num);
  if (water) addObjWater(data, water * num);
}

/** Learns what a blueprint teaches. */
function learn(equipment: string): boolean {
  if (data.forgeRecipes.includes(equipment)) {
    winMsg(`你已经会打造[${equipment}]了`, { isKept: false });
    return false;
  }
  taskOver('301');
  data.forgeRecipes.push(equipment);
  winMsg(`你学会了打造[${equipment}]`);
  return true;
}

const isFoodOrMedicine = ({ hp, hunger, water, isInlay }: ElementInstance) =>
  Boolean((hp && !isInlay) || hunger || water);

/** Uses so many of a bag entry: equipment goes on or off, everything else does what it does. */
export function useItem(id: string, num = 1): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  if (isEquipment(piece)) {
    toggleWorn(piece);
    return;
  }
  const { func } = elementCfgs.row(piece.name);
  const ctx: UseContext = { deathDecided: false };
  // `func` runs once, whatever the count, so only one unit is spent.
  let count = func ? 1 : Math.min(num, piece.quantity);
  const before = session.floating.at(-1);
  if (func) {
    if (!func(piece, ctx) || session.isDie) return;
  } else if (isFoodOrMedicine(piece)) {
    count = countNeeded(piece, count);
    if (!count) {
      refuse('你不需要使用这个');
      return;
    }
  }
  // What it has told is worth more than that it was used: small phones show one message.
  const hasTold = session.floating.at(-1) !== before;
  restore(piece, count);
  if (piece.getForgeRate) {
    if (!learn(piece.getForgeRate)) return;
  } else winMsg(`使用了[${piece.name}]*${count}`, { isOldest: hasTold });

  if (reduceItemById(id, count)) close('item-use-win');
  warning();
  if (data.hp > 0) save();
  else if (!ctx.deathDecided) {
    die(`使用${piece.name}导致你死亡`);
  }
}
