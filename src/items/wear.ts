import { stopAutomation } from '../battle/state';
import { raceRow } from '../character/race';
import { checkMonthName } from '../core/calendar';
import { randomNum } from '../core/chance';
import { addBattleLog, msg, winMsg } from '../core/messages';
import { data } from '../core/record';
import { getBagItemById, getBagItemByName, reduceItemById } from './bag';
import { layAside } from './equip';
import { getShowName, isSkillStone } from './piece';
import type { ElementInstance } from './types';

const isBroken = (piece: ElementInstance) => (piece.endurance ?? 0) <= 0;

function lose(piece: ElementInstance, points: number): void {
  piece.endurance = (piece.endurance ?? 0) - points;
}

function tellBroken(piece: ElementInstance): void {
  const text = `${getShowName(piece)}损坏了`;
  addBattleLog(text);
  msg(text);
}

/** One durability off a carried tool. */
export function reduceEndurance(name: string): void {
  const tool = getBagItemByName(name);
  if (!tool || tool.noWear) return;
  lose(tool, 1);
  if (!isBroken(tool)) return;
  reduceItemById(tool.id);
  msg(`${name}损坏了`);
}

/** Durability off an item that a skill spends. */
export function reduceItemEndurance(piece: ElementInstance, num = 1): void {
  lose(piece, num);
  if (!isBroken(piece)) return;
  tellBroken(piece);
  reduceItemById(piece.id, piece.quantity);
}

/** Takes a broken piece off and stops automatic fights, which would go on without it. */
export function takeOffBroken(piece: ElementInstance, kind: '武器' | '护甲'): void {
  stopAutomation(`因为${kind}耐久不足停止自动打怪`);
  if (data.weapon?.id === piece.id) layAside('weapon');
  if (data.armor?.id === piece.id) layAside('armor');
}

function breakWorn(piece: ElementInstance, kind: '武器' | '护甲'): void {
  takeOffBroken(piece, kind);
  if (isSkillStone(piece)) reduceItemById(piece.id);
  tellBroken(piece);
}

/** Takes durability off a worn piece as time passes. If it breaks, a message says so, as there is no battle log. */
export function decay(piece: ElementInstance, points: number): void {
  lose(piece, points);
  if (!isBroken(piece)) return;
  piece.endurance = 0;
  takeOffBroken(piece, piece.isArmor ? '护甲' : '武器');
  winMsg(`${getShowName(piece)}因腐朽而损坏，已自动卸下`);
}

/** One durability off a weapon or an attack stone; `must` takes it even from what never wears. */
export function reduceWeaponEndurance(id: string, { must = false } = {}): ElementInstance | undefined {
  const weapon = getBagItemById(id);
  if (!weapon || raceRow().sparesEquipment) return weapon;
  if (weapon.noWear && !must && weapon.name !== '灵魂威慑' && !isSkillStone(weapon)) return weapon;
  lose(weapon, 1);
  if (isBroken(weapon)) breakWorn(weapon, '武器');
  return weapon;
}

function getArmorLoss(): number {
  if (checkMonthName('腐蚀之月') && randomNum() <= 50) return 2;
  if (checkMonthName('牢固之月') && randomNum() <= 50) return 0;
  return 1;
}

export function reduceArmorEndurance(id: string): ElementInstance | undefined {
  const armor = getBagItemById(id);
  if (!armor || armor.noWear || raceRow().sparesEquipment) return armor;
  lose(armor, getArmorLoss());
  if (isBroken(armor)) breakWorn(armor, '护甲');
  return armor;
}
