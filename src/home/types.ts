import type { ElementInstance } from '../items/types';

export interface FacilityEntry {
  name: string;
  level: number;
}

export interface Home {
  /** Column and row; empty while the world has no home. */
  location: [number, number] | [];
  level: number;
  facilitys: FacilityEntry[];
  store: ElementInstance[];
  /** When the fire was last lit, "yyyy-MM-dd hh:mm:ss". */
  kitchenFire: string | null;
}

export interface HomeWorld {
  home: Home;
  /** The facilities in the player's order, the last used first; null until the home is first drawn. */
  myFacilitys: FacilityEntry[] | null;
}

/** What a tap on a facility does. */
export type FacilityOpener = () => void;

export type ElementalName = '金' | '木' | '水' | '火' | '土' | '极';

/** Lowest and highest sum of each element; 0 to 0 bars it. */
export type ElementalRecipe = Record<ElementalName, [number, number]>;

/** A remembered mixture: material → count. */
export type ElementalMixture = Record<string, number>;

export interface HomeRecord {
  forgeExp: number;
  /** Learned blueprints, by the name of what they make. */
  forgeRecipes: string[];
  /**
   * Pieces forged: one number where the quality is fixed (top rolls under "<name>-jp"), else a
   * number for each quality, and for top rolls under 99.
   */
  forgeCount: Record<string, number | Record<number, number>>;
  /** Qualities destroyed as soon as they are forged, "0" to "3". */
  autoDestroyEquip: string[];
}
