import { statusDefaults } from '../core/defaults';
import { status } from '../core/tables';
import type { Combatant, StatusEntry } from './types';

export const getStatus = (name: string, own: Partial<StatusEntry> = {}): StatusEntry => ({
  ...statusDefaults,
  ...status.row(name),
  name,
  ...own,
});
export function addStatus(_holder: Combatant | null, _entry: StatusEntry): void {}
export function removeStatus(_holder: Combatant, _name: string): void {}
export function removeAllDebuff(_holder: Combatant): void {}
export function removeAllBuff(_holder: Combatant): void {}
export function removeAllStatus(_holder: Combatant): void {}
export function reduceStatusNum(_holder: Combatant | null, _name: string, _final = false): void {}
export const hasStatus = (holder: Pick<Combatant, 'status'>, name: string): boolean =>
  holder.status.some((entry) => entry.name === name);
export const getStatuNum = (holder: Pick<Combatant, 'status'> | null, name: string): number =>
  holder?.status.find((entry) => entry.name === name)?.num ?? 0;
export const isSeal = (_holder: Combatant): boolean => false;
