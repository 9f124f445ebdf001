export function clickCthulhuGod(_name: string): void {}
