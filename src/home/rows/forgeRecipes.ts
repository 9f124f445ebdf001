/*
 * Holds forging bills in a table that starts out empty.
 */
import type { ForgeRecipeCfg } from '../../items/types';

export const forgingBills: Record<string, ForgeRecipeCfg> = {};
