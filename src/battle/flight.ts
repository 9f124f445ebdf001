export function runBattle(): void {}
