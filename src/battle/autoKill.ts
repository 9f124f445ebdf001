export function startAutoKillMonster(): void {}
