import type { BattleTile } from '../battle/tiles';
import type { StatusCfg } from '../battle/types';
import type { Rows } from '../core/tables';
import type { ElementCfg, RecipeCfg } from '../items/types';
import type { RaceCfg, RaceHooks } from './types';

/** Everything about a family of races. */
export interface RacePack {
  races: Rows<RaceCfg>;
  /** What all its races do. */
  hooks?: RaceHooks;
  /** Its skill stones by their skill: 重击 stands for the item 技能石：重击. */
  stones?: Rows<ElementCfg>;
  statuses?: Rows<StatusCfg>;
  /** Its other items, which are listed behind those of everybody. */
  items?: Rows<ElementCfg>;
  recipes?: Record<string, RecipeCfg>;
  hears?: RaceEars;
}

/** Handlers of a family. They are called whatever race the player has, so each has to check that itself. */
export interface RaceEars {
  /** A battle has opened, the enemy's first strike included. */
  battleStarted?(name: string): void;
  /** The tiles of a battle are about to be shown. */
  battlePageRendered?(tiles: BattleTile[]): void;
  /** A tile is tapped, and hasn't done anything yet. */
  battleButton?(id: string): void;
  /** The enemy was beaten, though it may live on; `name` is missing if there was no enemy. */
  battleWon?(name: string | undefined): void;
  battleLogLine?(line: string): void;
}

/** Attributes of a race that neither eats nor drinks. */
export const noHunger = { noHunger: true, hunger: 0, water: 0, hungerUp: 0, waterUp: 0 };
