export function battleUseItem(_id: string): void {}
export function throwAtk(_id: string): void {}
