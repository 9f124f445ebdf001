import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { close } from '../core/screen';
import { save } from '../core/store';

/** How much of his luck and of his experience bonus the player lets count; 0 lets all of it count. */

export function saveEffectiveLuck(value: number): void {
  data.effectiveLuck = Math.trunc(value);
  close('effective-luck-win');
  save();
  winMsg('设置成功');
}

export function saveEffectiveExp(value: number): void {
  data.effectiveExp = Math.trunc(value);
  close('effective-exp-win');
  save();
  winMsg('设置成功');
}
