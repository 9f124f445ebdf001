import type { MythMonster } from './types';

/** Its daily move, or its return from the dead. */
export function moveOrReviveMyth(_monster: MythMonster): void {}
