export function digTreasure(): void {}
