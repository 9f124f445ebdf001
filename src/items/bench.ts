import { data } from '../core/record';
import { open, type ViewName } from '../core/screen';
import { elementCfgs } from '../core/tables';
import { getBagItemById } from './bag';
import { isSkillStone } from './piece';
import type { ElementInstance } from './types';

/** Windows that work on one piece of the bag: window → the id of the piece chosen in it. */
const chosen = new Map<ViewName, string>();

/** Opens such a window with nothing chosen. */
export function openBench(window: ViewName): void {
  chosen.delete(window);
  open(window);
}

export function choosePiece(window: ViewName, id: string): void {
  chosen.set(window, id);
}

/** The piece chosen in a window, as long as it is in the bag. */
export const getChosenPiece = (window: ViewName): ElementInstance | undefined =>
  getBagItemById(chosen.get(window) ?? '');

/** Weapons and armour of the bag. A bow blank that took in a weapon is neither. */
export const getGear = (): ElementInstance[] =>
  data.bag.filter((piece) => {
    const { isWeapon, isArmor } = elementCfgs.row(piece.name);
    return (isWeapon || isArmor) && !isSkillStone(piece);
  });
