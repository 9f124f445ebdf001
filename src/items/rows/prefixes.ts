/*
 * Exports a table of prefixes that holds no entries.
 */
import type { Prefix } from '../types';

export const prefixes: Record<string, Prefix> = {};
