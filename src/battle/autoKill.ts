export function startAutoKillMonster(): void {}
/** Opens its window; the fuller one also chooses food and medicine. Answers whether it opened. */
export const openAutoKill = (_withFood = false): boolean => false;
