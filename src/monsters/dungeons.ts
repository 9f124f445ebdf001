export function toDungeon(_name: string): void {}
export function leaveDungeon(): void {}
/** Whether the player is in a dungeon without an end. */
export const inEndlessDungeon = (): boolean => false;
