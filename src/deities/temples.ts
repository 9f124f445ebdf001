import { randomNum } from '../core/chance';
import { getNewId } from '../core/store';
import type { Temple } from './types';

export const deityNames = ['水之女神', '狩猎之神'];

/** A temple of that deity for that tier. */
export const createTemple = (deity: string, _tier: number): Temple => ({
  id: getNewId(),
  name: `${deity}神殿`,
  deity,
  task: { type: 'kill', name: '', monster: '', num: 0, killed: 0, godFavor: 0, belief: 0 },
  divinity: randomNum(10, 50),
});
