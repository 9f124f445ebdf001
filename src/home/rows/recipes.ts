/*
 * Holds crafting recipes in a table that starts out empty.
 */
import type { RecipeCfg } from '../../items/types';

export const craftingRecipes: Record<string, RecipeCfg> = {};
