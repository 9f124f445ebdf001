export function clickNpc(_id: string): void {}
