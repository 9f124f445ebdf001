import type { CellKey } from './types';

/** To another world; false when it failed and nothing changed. */
export const toWorld = (_tier: number, _render = true): boolean => false;
export function moveToNeighbour(_cell: CellKey): void {}
export function dazaibian(): void {}
export function changeMap(): void {}
