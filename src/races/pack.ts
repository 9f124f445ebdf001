import type { RaceCfg } from '../character/types';
import type { Rows } from '../core/tables';
import type { ElementCfg } from '../items/types';

/** Everything about a family of races. */
export interface RacePack {
  races: Rows<RaceCfg>;
  /** Its skill stones by their skill: 重击 stands for the item 技能石：重击. */
  stones?: Rows<ElementCfg>;
}

/** What a race that neither eats nor drinks has. */
export const noHunger = { noHunger: true, hunger: 0, water: 0, hungerUp: 0, waterUp: 0 };
