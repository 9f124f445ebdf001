import { data } from '../core/record';
import { decline, teleport } from '../items/effects';
import { setShowMap } from '../world/grid';
import { findTemple } from './temples';

/** To that deity's temple on this world, in no time. False, with the reason told, when it can't be. */
export function deityBack(deity: string): boolean {
  if (data.inDungeon) return decline('在副本中不可返回神殿');
  const temple = findTemple(deity);
  if (!temple) return decline(`当前地图没有${deity}神殿`);
  teleport(temple);
  setShowMap();
  return true;
}

export function openTemple(): void {}
