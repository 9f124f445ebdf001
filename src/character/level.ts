/** Experience for a kill; answers what was gained. */
export function addExp(_exp: number, _monsterLevel?: number): number {
  return 0;
}
/** Levels up while the experience suffices. */
export function level(_showWin = false, _handle = false): void {}
export function addAttrPoint(_attr: 'level' | 'hp' | 'hunger' | 'water' | 'weight' | 'atk' | 'def'): void {}
