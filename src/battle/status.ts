import { statusDefaults } from '../core/defaults';
import { addBattleLog } from '../core/messages';
import { status } from '../core/tables';
import { isCthulhuGod } from '../oldgods/checks';
import { isPlayer, nameOf } from './state';
import type { Combatant, StatusEntry } from './types';

type Holder = Pick<Combatant, 'status'>;

const { text: _, ...fields } = statusDefaults;

/** Makes a status from its row; `own` replaces values of the row. Hooks stay in the table. */
export function getStatus(name: string, own: Partial<StatusEntry> = {}): StatusEntry {
  const { text, onGet, lost, getKeep, onReduce, getReviveHp, ...row } = status.row(name);
  const entry = { ...fields, ...row, name, ...own };
  entry.harm = Math.max(entry.harm, 0);
  return entry;
}

/** Gives a status. If it is held already, the counts are added where it stacks, else the larger one stays. */
export function addStatus(holder: Combatant | null, entry: StatusEntry): void {
  if (!holder) return;
  if (entry.name.includes('毒') && hasStatus(holder, '毒素免疫')) {
    addBattleLog(`${nameOf(holder)}免疫了${entry.name}状态`);
    return;
  }
  const held = find(holder, entry.name);
  if (!held) {
    status.get(entry.name)?.onGet?.(holder);
    holder.status.push(entry);
  } else if (entry.canAddNum) {
    held.num += entry.num;
    held.harm = Math.max(held.harm, entry.harm);
  } else {
    held.num = Math.max(held.num, entry.num);
  }
}

const find = (holder: Holder, name: string) => holder.status.find((entry) => entry.name === name);

// Hooks may change the list during a loop over it, so it is replaced, never changed in place.

export function removeStatus(holder: Combatant, name: string): void {
  if (!find(holder, name)) return;
  status.get(name)?.lost?.(holder);
  holder.status = holder.status.filter((entry) => entry.name !== name);
}

const stays = (entry: StatusEntry) => entry.noClear || entry.type === 'buff';

export function removeAllDebuff(holder: Combatant): void {
  for (const entry of [...holder.status]) if (!stays(entry)) status.get(entry.name)?.lost?.(holder);
  holder.status = holder.status.filter(stays);
}

export function removeAllBuff(holder: Combatant): void {
  holder.status = holder.status.filter((entry) => entry.noClear || entry.type !== 'buff');
}

/** Counts a status down by one, as at the end of each turn. */
export function reduceStatusNum(holder: Combatant | null, name: string): void {
  const entry = holder && find(holder, name);
  if (!entry) return;
  const row = status.get(name);
  // Asked before `onReduce`, which may take the price of staying: the last price paid still counts.
  const keep = entry.keep || row?.getKeep?.(holder);
  row?.onReduce?.(holder);
  if (!keep) {
    if (entry.num <= 1) removeStatus(holder, name);
    else entry.num--;
  }
  if (entry.type === 'rise') entry.num++;
}

export const hasStatus = (holder: Holder, name: string): boolean => find(holder, name) !== undefined;
export const getStatuNum = (holder: Holder | null, name: string): number =>
  (holder && find(holder, name)?.num) || 0;

/** Whether the holder can't use skills; an Old God always can. */
export const isSeal = (holder: Combatant): boolean =>
  holder.status.some((entry) => entry.seal) && (isPlayer(holder) || !isCthulhuGod());

/** How the damage of a 'rise' status grows with each turn, as it is stored. */
export const riseFormula = (factor: number): string => `\${baseHarm} * Math.pow(${factor}, \${num} - 1)`;

/** Damage that a status does each turn. Of a stored formula only the factor is read. */
export function getStatusHarm({ type, harm, baseHarm, calcStr, num }: StatusEntry): number {
  if (type !== 'rise') return harm;
  const factor = Number(/Math\.pow\(\s*([\d.]+)/.exec(calcStr)?.[1] ?? 1);
  return Math.trunc(baseHarm * factor ** (num - 1));
}

/** Each status held now, in order, as long as it is still held when its turn comes. */
export function* eachHeld(holder: Holder): Generator<StatusEntry> {
  for (const entry of [...holder.status]) if (holder.status.includes(entry)) yield entry;
}

/** The faster side gathers stacks; ten of them are one more action. */
export function gatherStacks(holder: Combatant, ownSpeed: number, otherSpeed: number): void {
  if (ownSpeed <= otherSpeed) return;
  addStatus(holder, getStatus('攻速积累', { num: Math.min(ownSpeed - otherSpeed, 8) }));
}

/** Pays for one more action with ten stacks. */
export function spendStacks(holder: Combatant): void {
  const stacks = find(holder, '攻速积累');
  if (!stacks) return;
  if (stacks.num === 10) removeStatus(holder, '攻速积累');
  else stacks.num -= 10;
}
