import { lacksBody, raceRow } from '../character/race';
import { addObjHp } from '../character/vitals';
import { refuse } from '../core/messages';
import { data, isRace } from '../core/record';
import { close } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { getBagItemById } from './bag';
import { getAllSkill, getAtk, getShowName } from './piece';
import type { ElementInstance, EquipSet, EquipSlot } from './types';

const slots: EquipSlot[] = ['weapon', 'armor', 'bagEquip', 'mount'];

export const isEquipment = (piece: ElementInstance) =>
  piece.isWeapon || piece.isArmor || piece.isMount || piece.addWeight !== 0;

/** Where a piece is worn. */
export function getSlot(piece: ElementInstance): EquipSlot {
  if (piece.isWeapon) return 'weapon';
  if (piece.isArmor) return 'armor';
  return piece.addWeight ? 'bagEquip' : 'mount';
}

export const isWorn = (piece: Pick<ElementInstance, 'id'>) =>
  slots.some((slot) => data[slot]?.id === piece.id);

/** Whether the character's race can wear a piece. */
export const mayWear = (piece: ElementInstance): boolean =>
  piece.isMount || piece.name === '灵魂威慑' || (raceRow().mayWear?.(piece) ?? true);

/** Adds without rounding errors, so that taking a piece off removes exactly what it had given. */
const addFraction = (value: number, change: number) => Math.round((value + change) * 1e9) / 1e9;

/** Adds a piece's values to the character, or subtracts them; also in `selfAttrs`, restored when a battle ends. */
function apply(slot: EquipSlot, piece: ElementInstance, sign: 1 | -1): void {
  const before = data.selfAttrs;
  if (slot === 'bagEquip') {
    data.maxWeight += sign * piece.addWeight;
    return;
  }
  data.maxHp += sign * piece.hp;
  if (before) before.maxHp += sign * piece.hp;
  if (slot === 'mount') {
    data.maxWeight += sign * piece.weightUp;
    data.spd += sign * piece.spd;
    if (before) before.spd += sign * piece.spd;
    return;
  }
  const def = Math.trunc(piece.def * (raceRow().defFactor ?? 1));
  data.def += sign * def;
  data.reduceHart = addFraction(data.reduceHart, sign * piece.defProp);
  if (slot === 'armor') data.atk += sign * getAtk(piece);
  if (!before) return;
  before.def += sign * def;
  before.reduceHart = addFraction(before.reduceHart, sign * piece.defProp);
  if (slot === 'armor') before.atk += sign * piece.atk;
}

/** What the worn pieces add to the maximum of hit points. */
export const getWornHp = (): number =>
  [data.weapon, data.armor, data.mount].reduce((sum, piece) => sum + (piece?.hp ?? 0), 0);

/** Empties a slot, even if the piece in it has left the bag. */
export function takeOff(slot: EquipSlot): void {
  const piece = data[slot];
  if (!piece) return;
  data[slot] = null;
  apply(slot, piece, -1);
  addObjHp(data, 0);
  if (slot === 'mount') elementCfgs.row(piece.name).changeEquip?.(piece, false);
}

/** Takes pieces off and puts others on without a loss of hit points in between: only the final maximum cuts them. */
export function changeClothes(change: () => void): void {
  const { hp } = data;
  change();
  data.hp = Math.min(Math.max(data.hp, hp), data.maxHp);
}

/** Why the race can't wear a piece, and what it can do instead. */
export function whyForbidden(piece: ElementInstance): string {
  if (piece.addWeight && lacksBody()) return '操纵怪物后才能装备背包';
  const use = isRace('蜥蜴人') && !piece.addWeight ? '，可以用来先祖附魔' : '';
  return `你的种族不能装备[${getShowName(piece)}]${use}`;
}

/** Puts a piece on in place of what is worn there; answers false when race or level forbid it. */
export function putOn(slot: EquipSlot, piece: ElementInstance): boolean {
  if (!mayWear(piece)) return refuse(whyForbidden(piece));
  const hasLevel = slot === 'weapon' || slot === 'armor';
  if (hasLevel && piece.level > data.level) return refuse('未达到装备等级');
  if (hasLevel && data.dlcAccDecay) piece.timeLapses = data.date.getTime();
  changeClothes(() => {
    takeOff(slot);
    data[slot] = piece;
    apply(slot, piece, 1);
  });
  data.equipList[data.selecEquip][slot] = piece;
  if (slot === 'mount') elementCfgs.row(piece.name).changeEquip?.(piece, true);
  return true;
}

/** Takes off what isn't to be worn any more: the active set forgets it, too. */
export function layAside(slot: EquipSlot): void {
  takeOff(slot);
  data.equipList[data.selecEquip][slot] = null;
}

/** Puts a piece on, or takes it off when that very piece is worn. */
export function toggleWorn(piece: ElementInstance): void {
  const slot = getSlot(piece);
  taskOver('107');
  if (data[slot]?.id === piece.id) layAside(slot);
  else if (!putOn(slot, piece)) return;
  close('item-use-win');
  save();
}

export const getWorn = (): EquipSet => ({
  weapon: data.weapon,
  armor: data.armor,
  bagEquip: data.bagEquip,
  mount: data.mount,
});

export function takeAllOff(): void {
  for (const slot of slots) takeOff(slot);
}

/** Takes off the weapon and the armour that are above a level; answers whether any was. */
export function takeOffAbove(level: number): boolean {
  const high = (['weapon', 'armor'] as const).filter((slot) => (data[slot]?.level ?? 0) > level);
  high.forEach(takeOff);
  return high.length > 0;
}

/** Puts on the pieces of a set that are still in the bag. */
export function putAllOn(set: EquipSet): void {
  for (const slot of slots) {
    const piece = set[slot] && getBagItemById(set[slot].id);
    if (piece) putOn(slot, piece);
  }
}

/**
 * Changes a piece, worn or not: a worn one comes off for it and is put on again, so that the
 * character gets the difference. It stays off when the character's level has become too low for it.
 */
export function changePiece(piece: ElementInstance, change: () => void): void {
  const slot = slots.find((name) => data[name]?.id === piece.id);
  if (!slot) {
    change();
    return;
  }
  changeClothes(() => {
    takeOff(slot);
    change();
    putOn(slot, piece);
  });
}

/** Whether a worn piece grants that skill; says so when none does. */
export function hasEquipSkill(skill: string): boolean {
  const worn = [data.weapon, data.armor, data.mount];
  return (
    worn.some((piece) => piece && getAllSkill(piece).includes(skill)) ||
    refuse(`你没有穿戴携带了【${skill}】技能的装备`)
  );
}

/** Changes to another of the three sets. */
export function selectEquip(index: number): void {
  if (index === data.selecEquip) return;
  changeClothes(() => {
    takeAllOff();
    data.selecEquip = index;
    putAllOn(data.equipList[index]);
  });
  save();
}
