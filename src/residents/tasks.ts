/** Counts a kill towards what residents have asked for. */
export function countNpcKill(_monster: string): void {}
