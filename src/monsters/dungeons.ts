export function toDungeon(_name: string): void {}
export function leaveDungeon(): void {}
export function reloadDungeon(): void {}
