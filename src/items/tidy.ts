import type { ElementInstance } from './types';

/** Marks a kind as rubbish, which the clock throws away, or takes the mark back. */
export function rubbish(_name: string): void {}
export function unRubbish(_name: string): void {}
/** Drops a marked entry on the cell, but for what is locked. */
export function autoDropRubbish(_piece: ElementInstance): void {}
