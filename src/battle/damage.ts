import { raceRow } from '../character/race';
import { getMonthShift } from '../core/calendar';
import { randomNum } from '../core/chance';
import { addBattleLog } from '../core/messages';
import { data, inBattle, isRace } from '../core/record';
import { elementCfgs, status } from '../core/tables';
import { parseFloat2Fiexd } from '../core/texts';
import { reduceItemById } from '../items/bag';
import { takeOff } from '../items/equip';
import { getShowName, getWeaponAtk } from '../items/piece';
import { reduceArmorEndurance } from '../items/wear';
import { isPlayer, nameOf, stopAutomation } from './state';
import { hasStatus } from './status';
import type { Combatant, Spread } from './types';

/** Share of its durability below which a mount may soon break. */
const nearlyBroken = 0.2;

/** Whether the mount may soon break, and take its rider with it. */
export function isDeadlyMount(): boolean {
  const { mount, hp, shield } = data;
  if (!mount?.tdi) return false;
  const { endurance, getBlast } = elementCfgs.row(mount.name);
  const isWorn = (mount.endurance ?? 0) < (endurance ?? 0) * nearlyBroken;
  return isWorn && (getBlast?.(mount) ?? 0) >= hp + shield;
}

/** What a question or the log says of such a mount. */
export const tellDeadlyMount = (): string => `${getShowName(data.mount!)}快要损坏了，它的自爆会炸死你`;

/** Lets the mount take the damage, if it is one that protects; answers what is left for the player. */
function reduceMount(harm: number): number {
  const { mount } = data;
  if (!mount?.tdi) return harm;
  const endurance = mount.endurance ?? 0;
  if (harm < endurance) {
    mount.endurance = endurance - harm;
    if (isDeadlyMount()) {
      addBattleLog(tellDeadlyMount());
      stopAutomation('因为坐骑快要损坏停止自动打怪');
    }
    return 0;
  }
  takeOff('mount');
  reduceItemById(mount.id);
  elementCfgs.row(mount.name).selfDes?.(mount);
  return harm - endurance;
}

/** What mount and shield let through. A mount doesn't protect from damage that it did itself. */
export function reduceShield(holder: Combatant, harm: number, { sparesMount = false } = {}): number {
  const rest = isPlayer(holder) && !sparesMount ? reduceMount(harm) : harm;
  const absorbed = Math.min(holder.shield, rest);
  if (absorbed <= 0) return rest;
  holder.shield -= absorbed;
  return rest - absorbed;
}

/** Healing is cut in battle, by the strongest cut alone. */
function getRecoverCut(holder: Combatant): number {
  if (!inBattle()) return 0;
  const ofRace = isPlayer(holder) && isRace('树人') ? 0.9 : 0;
  return holder.status.reduce((cut, { reduceRecover }) => Math.max(cut, reduceRecover), ofRace);
}

/** Heals; answers the healing after its cut, whether or not there was that much to heal. */
export function battleAddHp(holder: Combatant, num: number): number {
  const full = Math.max(num, 0);
  const healed = Math.trunc(full - full * getRecoverCut(holder));
  holder.hp = Math.min(holder.hp + healed, holder.maxHp);
  return healed;
}

/** What defence and damage reduction let through of damage other than attacks. */
const getOtherHarm = (atk: number, holder: Combatant): number =>
  parseFloat2Fiexd(atk * (1 - (isPlayer(holder) ? data.reduceHart : 0)) - holder.def);

/** Damage other than attacks, such as explosions. Answers the hit points lost; the caller settles deaths. */
export function battleOtherAtk(atk: number, holder: Combatant = data, { sparesMount = false } = {}): number {
  const harm = getOtherHarm(atk, holder);
  if (harm <= 0) return 0;
  const lost = parseFloat2Fiexd(reduceShield(holder, harm, { sparesMount }));
  holder.hp -= lost;
  if (isPlayer(holder) && data.armor && atk * 2 > data.armor.def) reduceArmorEndurance(data.armor.id);
  return lost;
}

/** Whether `battleOtherAtk` of that strength would take all hit points of the player, if it spares his mount. */
export const wouldKill = (atk: number): boolean => getOtherHarm(atk, data) >= data.hp + data.shield;

/**
 * Rolls the damage of an attack between `low` and `high` times its strength; some fate months widen that.
 * With `isBest` it is always the highest, but a random number is drawn all the same.
 */
export function rollBlow(atk: number, low: number, high: number, isBest = false): number {
  const shift = getMonthShift('spread');
  const most = Math.trunc(atk * (high + shift));
  return randomNum(isBest ? most : Math.trunc(atk * (low - shift)), most);
}

/** The range of a plain attack by either side, in shares of its strength. */
export const getSpread = (): Spread => raceRow().spread ?? [0.8, 1.2];

/** Rolls the damage of a plain attack by the player, before the enemy's defence. */
export const rollPlayerAtk = (atk: number): number =>
  rollBlow(atk, ...getSpread(), hasStatus(data, '飞龙在天'));

/** The largest share of an attack's damage that can be reduced, in this playthrough. */
export const getReduceCap = (): number => Math.max(parseFloat2Fiexd(1 - (data.order - 1) * 0.05), 0);

/** The attack that skills start from: the player's and the weapon's, plus the enemy's defence if it `pierces`. */
export function getBaseAtk({
  otherAtk = 0,
  playerAtk = true,
  weaponAtk = true,
  pierces = false,
  rate = 1,
} = {}): number {
  let atk = otherAtk;
  if (playerAtk) atk += data.atk;
  if (weaponAtk) atk += getWeaponAtk();
  if (pierces) atk += Math.max(data.battleMonster?.def ?? 0, 0);
  return Math.trunc(atk * rate);
}

/** Lets statuses prevent or undo a death. Called at 0 hit points, before anything else may save a life. */
export function preDie(holder: Combatant): void {
  const lasting = holder.status.find((entry) => entry.noDie);
  if (lasting && holder.maxHp >= 1) {
    holder.hp = 1;
    addBattleLog(`${lasting.name}让${nameOf(holder)}抗拒了死亡的到来`);
  }
  const reviving = holder.status.find((entry) => entry.revive);
  if (!reviving) return;
  holder.hp = 0;
  const healed = battleAddHp(holder, status.get(reviving.name)?.getReviveHp?.(holder) ?? 0);
  addBattleLog(`${nameOf(holder)}因为【${reviving.name}】状态复活了，并恢复了${healed}HP`);
  holder.status = holder.status.filter((entry) => !entry.revive);
}
